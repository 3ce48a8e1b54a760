import type { Unstored } from '#ui/kit/entry/sharing.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

const TEXTS = texts({
  lost: { tr: 'Yazdığınız “{{text}}” kaydedilmedi. {{why}}', en: 'What you typed was not saved: “{{text}}”. {{why}}' },
});
const MOST = 120; // characters

/** Nothing stands as a dash. */
export const clipped = (text: string): string => (text.length > MOST ? `${text.slice(0, MOST - 1)}…` : text || '—');

/** Says which typed texts were not stored, and why. Empty for none. */
export function lostText(lost: readonly Unstored[]): string {
  const text = clipped(lost.map(({ text }) => text || '—').join(', '));
  return lost[0] ? textsNow(TEXTS).lost({ text, why: lost[0].why }) : '';
}
