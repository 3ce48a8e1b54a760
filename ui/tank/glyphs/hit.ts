// Which of the drawn things lies under the pointer. Distances are pixels of the screen.
import type { Vec } from '#model/geometry/geometry.ts';
import type { Scale } from './scale.ts';
import { distanceTo, type MarkThing, type Thing } from './thing.ts';

const SEAM = 8;
const FILM = 9;
const JUNCTION = 10;
/** What is smaller can still be pressed. */
const LEAST = 10;
/** A film along a whole seam lies beside it. */
const ASIDE = 6;

/** How far from the thing a press still means it. */
function reachOf(thing: Thing, point: Vec, k: number): number {
  const { shape } = thing;
  /** The reach on a crowded place: half of a short seam is left to itself, whatever lies on it. */
  const crowded = (reach: number, room: number) => Math.min(reach, Math.max(3, (room * k) / 4));
  switch (thing.kind) {
    case 'plate':
      return 0;
    case 'seam':
      // The inside of a small circle belongs to what it surrounds.
      if (shape.form !== 'ring' || distanceTo({ ...shape, form: 'disc' }, point) > 0) return SEAM;
      return Math.min(SEAM, (shape.circle.r * k) / 2);
    case 'opening':
      return shape.form === 'disc' ? Math.max(0, LEAST - shape.circle.r * k) : 0;
    case 'junction':
      return crowded(JUNCTION, thing.room);
    case 'tolerance':
      return LEAST;
    case 'mark':
      return thing.glyph === 'full' ? ASIDE - 1 : crowded(FILM, thing.room);
  }
}

/** The point, moved as far as a film lies beside its seam. */
function aside({ from, to, length }: MarkThing, { x, y }: Vec, { k, top }: Scale): Vec {
  const way = ((top === undefined ? 1 : -1) * ASIDE) / (k * (length || 1));
  return { x: x + (to.y - from.y) * way, y: y - (to.x - from.x) * way };
}

/** The nearest one of the uppermost kind. */
export function thingAt(
  things: readonly Thing[],
  point: Vec,
  scale: Scale,
  isMeant: (thing: Thing) => boolean = () => true,
): Thing | undefined {
  let [found, least]: [Thing | undefined, number] = [undefined, 0];
  for (const thing of things.toReversed()) {
    if ((found && found.kind !== thing.kind) || !isMeant(thing)) continue;
    const from = thing.kind === 'mark' && thing.glyph === 'full' ? aside(thing, point, scale) : point;
    const away: number = distanceTo(thing.shape, from) * scale.k;
    if (away <= reachOf(thing, point, scale.k) && (!found || away < least)) [found, least] = [thing, away];
  }
  return found;
}
