import { deepEqual } from '../../model/deepEqual.ts';
import { oncePerVersion } from '../../model/perRecord.ts';
import { formatMessage } from '../../model/wpsrules/findings/evaluate.ts';
import type { Finding } from '../../model/wpsrules/wpsRule.ts';

/** Either language tells two findings apart: both are written from the same values. */
const said = oncePerVersion((finding: Finding) =>
  [finding.severity, finding.field, formatMessage(finding), finding.citation().detail.tr].join('\n'),
);

/** Every edit brings new findings. Whoever shows them needs to be drawn again only when they say something else. */
export const sameFindings = (before: readonly Finding[], after: readonly Finding[]): boolean =>
  before === after || deepEqual(before.map(said), after.map(said));
