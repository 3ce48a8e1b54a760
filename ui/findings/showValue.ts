import { fieldKey } from '#model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';

/** Marks the badge beside a value with the findings that it tells of. */
export const ofFindings = (findings: readonly Finding[]) => ({
  'data-findings': findings.map(({ field, rowId }) => fieldKey(field, rowId)).join(' '),
});

const badgeOf = ({ field, rowId }: Finding) =>
  document.querySelector<HTMLElement>(`[data-findings~="${CSS.escape(fieldKey(field, rowId))}"]`);

/** Goes to the value that a finding is about. */
export async function showValue(finding: Finding): Promise<void> {
  const badge = badgeOf(finding) ?? (await drawnBadgeOf(finding));
  const entry = badge?.parentElement?.querySelector<HTMLElement>('input, textarea, [role=combobox]') ?? badge;
  entry?.focus({ preventScroll: true });
  entry?.scrollIntoView({ block: 'center', inline: 'nearest' });
}

/** Rows far from the screen are only room, until they come near. */
async function drawnBadgeOf(finding: Finding): Promise<HTMLElement | null> {
  for (const room of document.querySelectorAll('[data-room]')) {
    room.scrollIntoView({ block: 'center' });
    for (let frame = 0; room.isConnected && frame < 60; frame++) await new Promise(requestAnimationFrame);
    const badge = badgeOf(finding);
    if (badge) return badge;
  }
  return null;
}
