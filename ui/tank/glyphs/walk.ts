// The arrow keys go from one drawn thing to the next: along a row, or to what lies nearest in the row above or below.
import type { LevelOfDetail } from '../look/lod.ts';
import { centreOf, type Thing } from './thing.ts';

/** What is too small to be pressed at that level is passed over. */
export const isReached = (thing: Thing, lod: LevelOfDetail): boolean =>
  thing.kind === 'junction'
    ? lod > 0
    : thing.kind !== 'mark' || (lod > 0 && (thing.status !== 'dismissed' || lod === 2));

const placeOf = ({ shape }: Thing): number => centreOf(shape).x;

export type Step = 'ArrowLeft' | 'ArrowRight' | 'ArrowUp' | 'ArrowDown' | 'Home' | 'End';
export const isStep = (key: string): key is Step => /^(Arrow(Left|Right|Up|Down)|Home|End)$/.test(key);

/** `rising`: higher rows lie above. Undefined where the drawing ends. */
export function nextThing(things: readonly Thing[], from: Thing, step: Step, rising: boolean): Thing | undefined {
  const rows = Map.groupBy(things, ({ row }) => row);
  const along = (row: number) => (rows.get(row) ?? []).toSorted((a, b) => placeOf(a) - placeOf(b));
  const own = along(from.row);
  const at = own.findIndex(({ id }) => id === from.id);
  switch (step) {
    case 'Home':
      return own[0];
    case 'End':
      return own.at(-1);
    case 'ArrowLeft':
      return at > 0 ? own[at - 1] : undefined;
    case 'ArrowRight':
      return own[at + 1];
    default: {
      const numbers = [...rows.keys()].sort((a, b) => a - b);
      const isNext = (step === 'ArrowUp') === rising;
      const row = isNext
        ? numbers.find((number) => number > from.row)
        : numbers.findLast((number) => number < from.row);
      return row === undefined ? undefined : nearest(rows.get(row) ?? [], placeOf(from));
    }
  }
}

function nearest(things: readonly Thing[], x: number): Thing | undefined {
  const away = (thing: Thing) => Math.abs(placeOf(thing) - x);
  return things.reduce<Thing | undefined>(
    (best, thing) => (best && away(best) <= away(thing) ? best : thing),
    undefined,
  );
}
