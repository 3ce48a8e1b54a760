// A film that was taken proves its place for whatever the rules ask for there by now.
import { changed } from '#model/change.ts';
import { byText } from '#model/collation.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { generationOf, rootKey } from '../marks/extraKeys.ts';
import { FILM, isFilm } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import { knownPos, type PlannedMark } from '../marks/plannedMark.ts';
import { posOf } from '../plan/markPlaces.ts';
import { isAfterWelding, resultAt } from '../plan/markResults.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { isAnywhere } from './earlierFilms.ts';

/**
 * Once a thickness, a diameter or the standard is corrected the rules ask for films by other keys: those that lie there already get
 * them, with all that was decided about them. So does a film that was taken across a junction of which one weld is logged only now.
 */
export function withProvenMarks(tank: TankDefinition, links: TankLinks, marks: readonly PlannedMark[]): TankDefinition {
  const films = marks.filter((mark) => isFilm(mark) && !mark.parent && !mark.dismissed);
  const kept = films.filter((mark) => {
    const { taken } = markEntry(tank, mark.key);
    // Those beside a reject belong to that.
    return taken && generationOf(mark.key) === 0 && (mark.auto || isLost(mark));
  });
  // Those that have left their marks for a while may come back.
  const left = new Set(markEntries(tank).map(([, { taken }]) => taken?.was?.key));
  const open = films.filter((mark) => {
    const { taken } = markEntry(tank, mark.key);
    const isFree = !taken || (taken.result !== '' && !resultAt(links, mark, taken.result));
    return mark.auto && mark.role && mark.status === 'due' && !mark.moved && isFree && !left.has(mark.key);
  });
  const proven = new Map<string, PlannedMark>();
  for (const mark of open) {
    const [film] = kept
      .filter((one) => !proven.has(one.key) && isProof(links, one, mark))
      .sort((a, b) => distance(a, mark) - distance(b, mark) || byText(dayOf(a), dayOf(b)));
    if (film) proven.set(film.key, mark);
  }
  if (proven.size === 0) return tank;
  const given = new Set([...proven.values()].map(({ key }) => key));
  const placed = setStates(
    tank,
    kept.flatMap((film): StateChange[] => {
      const [{ taken }, mark] = [markEntry(tank, film.key), proven.get(film.key)];
      if (!taken || !mark || !isAcross(links, film, mark)) return [];
      const place = { seam: mark.seam, pos: posOf(mark), junction: true, seg: undefined, unplaced: undefined };
      return [[film.key, { taken: changed(taken, place) }]];
    }),
  );
  const entries = Object.entries(placed.markState ?? {}).flatMap(([key, entry]) => {
    const root = rootKey(key);
    return given.has(root) ? [] : [[(proven.get(root)?.key ?? root) + key.slice(root.length), entry] as const];
  });
  return { ...tank, markState: Object.fromEntries(entries) };
}

/** Of a film that no rule has asked for, only the weld is known. */
const isLost = (film: PlannedMark): boolean => film.result !== undefined && !film.role && knownPos(film) === undefined;

const isAcross = (links: TankLinks, film: PlannedMark, mark: PlannedMark): boolean =>
  mark.junction === true && isLost(film) && isAfterWelding(links, mark, film.resultId ?? '');

/** Films no more than so many lengths apart have had to make way for each other. */
const BESIDE = 2;

/** What a rule still asks for somewhere along the seam is given up only for the junction across which it lies. */
function isProof(links: TankLinks, film: PlannedMark, mark: PlannedMark): boolean {
  if (isAcross(links, film, mark)) return true;
  if (film.seam !== mark.seam || (film.role && !(isAnywhere(film) && mark.role === 'junction'))) return false;
  if (isAnywhere(mark)) return !mark.welders || film.junction || mark.junction || film.seg === mark.seg;
  return (
    !film.unplaced &&
    Boolean(film.junction) === Boolean(mark.junction) &&
    distance(film, mark) < BESIDE * (mark.film ?? FILM)
  );
}

const distance = (film: PlannedMark, mark: PlannedMark): number =>
  mark.junction && isLost(film) ? 0 : Math.abs(posOf(film) - posOf(mark));

const dayOf = ({ result }: PlannedMark): string => result?.date ?? '';
