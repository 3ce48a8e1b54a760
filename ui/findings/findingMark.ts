import { worst } from '#model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';

const MARK = { error: { invalid: true }, warning: { warn: true }, info: {} };

/** The members of an entry that outline it, in the colour of what was found about its value. A note has none. */
export function findingMark(findings: readonly Finding[]): { invalid?: boolean; warn?: boolean } {
  return MARK[worst(findings) ?? 'info'];
}
