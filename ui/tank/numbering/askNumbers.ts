import { renumberingBy, withNumbersOf } from '#model/tank/courses/weldNumbers.ts';
import type { Renumbering } from '#model/tank/numbering/renumbering.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { askChoice } from '#ui/feedback/askQueue.ts';
import { lanCan } from '#ui/records/access/rights.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** So many are told one by one. */
const SHOWN = 4;

/** `follow`: the welds get the codes that their seams have in the tank's next state. */
export type Numbers = 'follow' | 'keep';

/** On one line: a code is not broken at its hyphen. */
const unbroken = (text: string) => text.replaceAll('-', '-\u2060').replaceAll(' ', '\u00a0');

const possible = ({ renames, conflicts }: Renumbering) => {
  const skipped = new Set(conflicts.map(({ weldId }) => weldId));
  return renames.filter(({ weldId }) => !skipped.has(weldId));
};

/** Asks what becomes of the numbers of welds whose seams get other codes. Null: the user wants none of it. */
export async function askNumbers(view: TankView, next: TankDefinition): Promise<Numbers | null> {
  const renumbering = renumberingBy(view, next);
  const renames = possible(renumbering);
  if (renames.length === 0 || !lanCan('weldlog', 'edit')) return 'keep';
  const text = textsNow(TEXTS).numbers;
  const listed = renames.slice(0, SHOWN).map(({ from, to }) => unbroken(`${from} → ${to}`));
  const taken = renumbering.conflicts.slice(0, SHOWN).map(({ to }) => to);
  const [first] = renames;
  const hint = [
    listed.join(' · ') + (renames.length > SHOWN ? ' …' : ''),
    taken.length > 0 && textsNow(TEXTS).change.conflicts({ codes: taken.join(', ') }),
  ];
  const answer = await askChoice({
    title: text.title,
    label: text.label({ count: renumbering.renames.length }),
    lang: currentLanguage(),
    options: [
      { value: 'follow', label: text.follow({ count: renames.length }), hint: hint.filter(Boolean).join(' · ') },
      { value: 'keep', label: text.keep, hint: text.keepHint({ from: first?.from ?? '', to: first?.to ?? '' }) },
    ],
  });
  return answer as Numbers | null;
}

/** The view with its next tank, and what is to be told of the numbers of its welds. */
export function withNumbers(view: TankView, next: TankDefinition, numbers: Numbers): { view: TankView; note: string } {
  const text = textsNow(TEXTS).numbers;
  const renumbering = renumberingBy(view, next);
  const followed = numbers === 'follow' ? possible(renumbering).length : 0;
  const kept = renumbering.renames.length - followed;
  const notes = [followed > 0 && text.followed({ count: followed }), kept > 0 && text.kept({ count: kept })];
  return {
    view: numbers === 'follow' ? withNumbersOf(view, next) : { ...view, tank: next },
    note: notes.flatMap((note) => (note ? ` ${note}` : [])).join(''),
  };
}
