// The films on a seam as they are drawn.
import { add, dist, lerp, mul, norm, perp, sub } from '#model/geometry/geometry.ts';
import { FILM, FILM_EN } from '#model/tank/marks/films.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam, Point } from '#model/tank/plates/tankLayout.ts';
import type { MarkThing, Shape } from '../glyphs/thing.ts';
import { drawableMarks } from './drawableMarks.ts';
import type { TankPicture } from './inputs.ts';

/** A film that lies along both seams of a junction, unless its rule says how far. */
const COVER = { h: 50, v: 75 };

/** `room`: how far the next seams are (mm). */
export function markThings(inputs: TankPicture, seam: LayoutSeam, row: number, room = Infinity): MarkThing[] {
  const { key, kind, length, pts } = seam;
  const [first, last] = [pts[0], pts.at(-1)];
  // A seam without points, or one that can't be examined by now, has no films.
  if (!first || !last || !inputs.active.has(key)) return [];
  // A horizontal seam runs level for its whole length, whatever its last point is.
  const ends = { from: first, to: kind === 'H' ? { x: first.x + length, y: first.y } : last };
  const marks = drawableMarks(inputs, seam);
  // The marks share the seam evenly: four on 12000 mm have 3000 each, or less if the next seams
  // are nearer. Without marks this divides by zero, but then nothing is drawn.
  const look = { row, room: Math.min(room, length / marks.length) };
  return marks.flatMap((mark) => {
    const segment = kind === 'H' && mark.seg !== undefined ? segmentByKey(inputs.layout).get(mark.seg) : undefined;
    const { code } = segment ?? seam;
    // Only a full examination of a known segment is split into its spans. Anything else is one
    // thing on the whole seam, placed by its position.
    if (!segment || mark.extent !== 'full')
      return [thing(mark, ends, look, `${code} ${mark.method} ${mark.filmId ?? ''}`)];
    return segment.spans
      .filter(({ x0 }) => x0 < length)
      .map(({ x0, x1 }, at) => {
        // Cut off at the end of the seam: with a length of 12000, a span from 9000 to 13000 ends
        // at 12000, and one that starts at 12000 is left out.
        const span = { from: { x: x0, y: segment.y }, to: { x: Math.min(x1, length), y: segment.y } };
        // The spans share the key of their mark, so the handlers get the same one, but each needs
        // an id of its own.
        return { ...thing(mark, span, look, `${code} ${mark.method} %100`), id: `mark:${mark.key}/${at}` };
      });
  });
}

function thing(
  mark: PlannedMark,
  ends: { from: Point; to: Point },
  { row, room }: { row: number; room: number },
  name: string,
): MarkThing {
  const length = dist(ends.from, ends.to);
  // Without a position the film lies in the middle of the seam.
  const { key, seam, status, pos = length / 2, junction, orient, role, moved, filmId = '', cover = COVER } = mark;
  // Full extent goes before all else. Without a junction it is a spot; at a junction the
  // orientation decides, and without one the film covers both seams as a tee.
  const glyph =
    mark.extent === 'full' ? 'full' : !junction ? 'spot' : orient ? (orient === 'v' ? 'along' : 'across') : 'tee';
  const film = mark.film ?? (junction ? FILM_EN : FILM);
  const place = { ...ends, position: pos, film, cover, length };
  return {
    kind: 'mark',
    id: `mark:${key}`,
    ...{ key, name, row, glyph, seam, status, filmId, ...place },
    room: Math.min(length, room),
    isExtra: role === 'defect',
    isMoved: moved === true,
    shape: shapeOf(glyph, place),
  };
}

/** Where it can be pressed. */
function shapeOf(
  glyph: MarkThing['glyph'],
  {
    from,
    to,
    position,
    film,
    cover,
    length,
  }: Pick<MarkThing, 'from' | 'to' | 'position' | 'film' | 'cover' | 'length'>,
): Shape {
  if (glyph === 'full') return { form: 'line', points: [from, to] };
  // A seam of no length would divide by zero; its film then stays at the start.
  const centre = lerp(from, to, position / (length || 1));
  const along = norm(sub(to, from));
  const bar = (direction: Point, half: number) => [
    sub(centre, mul(direction, half)),
    add(centre, mul(direction, half)),
  ];
  // Half a film to each side of the centre, across the seam or along it.
  if (glyph !== 'tee') return { form: 'line', points: bar(glyph === 'across' ? perp(along) : along, film / 2) };
  // The stem of the tee points into the seam, away from the nearer end: at 6000 of 6000 mm it goes
  // 75 mm back, at 0 it goes 75 mm forward.
  const inwards = mul(along, (position >= length / 2 ? -1 : 1) * cover.v);
  return { form: 'line', points: [...bar(perp(along), cover.h), centre, add(centre, inwards)] };
}
