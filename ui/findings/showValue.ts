import { fieldKey } from '../../model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '../../model/wpsrules/wpsRule.ts';

/** Marks the badge beside a value with the findings that it tells of. */
export const ofFindings = (findings: readonly Finding[]) => ({
  'data-findings': findings.map(({ field, rowId }) => fieldKey(field, rowId)).join(' '),
});

const badgeOf = ({ field, rowId }: Finding) =>
  document.querySelector<HTMLElement>(`[data-findings~="${CSS.escape(fieldKey(field, rowId))}"]`);

/** Goes to the value that a finding is about. */
export function showValue(finding: Finding): void {
  const badge = badgeOf(finding);
  const entry = badge?.parentElement?.querySelector<HTMLElement>('input, textarea, [role=combobox]') ?? badge;
  entry?.focus({ preventScroll: true });
  entry?.scrollIntoView({ block: 'center', inline: 'nearest' });
}
