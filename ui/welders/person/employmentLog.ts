import type { WelderRecord } from '#model/qualification/welder.ts';
import type { InUse } from '#ui/text/texts.ts';
import type { TEXTS } from './texts.ts';

/** When the welder came and went, and which card numbers were given up: the latest first. */
export function employmentLog(
  { employment = [], cardHistory = [] }: WelderRecord,
  text: InUse<typeof TEXTS>['log'],
): { date: string; text: string }[] {
  const moves = employment.map(({ date, kind, note }, at) => ({
    date,
    text: [kind !== 'in' ? text.out : at > 0 ? text.in : text.first, note].filter(Boolean).join(' — '),
  }));
  const cards = cardHistory.map(({ until, cardNo, reason }) => ({
    date: until,
    text: `${text.card}: ${cardNo} (${text[reason || 'manual'] ?? text.manual})`,
  }));
  // What was entered last on a day stands first.
  return [...moves, ...cards].reverse().sort((a, b) => (a.date < b.date ? 1 : a.date > b.date ? -1 : 0));
}
