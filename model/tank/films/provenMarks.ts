// A film that was taken proves its place for whatever the rules ask for there by now.
import { changed } from '#model/change.ts';
import { distanceAround } from '../geometry/ring.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { generationOf, ownKey, rootKey } from '../marks/extraKeys.ts';
import { FILM, isFilm } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import type { OpeningStretch, PlannedMark } from '../marks/plannedMark.ts';
import { posOf } from '../plan/markPlaces.ts';
import { resultAt, weldUnder } from '../plan/markResults.ts';
import { SLACK } from '../plan/shownPlaces.ts';
import type { TankRules } from '../plan/tankRules.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { isAnywhere } from './earlierFilms.ts';
import { markAt } from './filmMoves.ts';

/**
 * Once a thickness, a diameter or the standard is corrected the rules ask for films by other keys: those that lie there already get
 * them, with all that was decided about them.
 */
export function withProvenMarks(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  marks: readonly PlannedMark[],
): TankDefinition {
  const strayed = marks.filter(({ astray }) => astray);
  if (strayed.length > 0) return withOwnKeys(tank, strayed);
  const films = filmsIn(marks);
  const kept = keptOf(tank, films);
  const astray = kept.filter(({ opening, ...film }) => opening && !isShown(film, opening));
  if (astray.length > 0) return withoutOpenings(tank, astray);
  // Those that have left their marks for a while may come back.
  const left = new Set(
    markEntries(tank).flatMap(([, { taken }]) =>
      taken?.was && !isCrossingGone(tank, layout, taken) ? taken.was.key : [],
    ),
  );
  const beside = keysBeside(tank);
  const open = films.filter((mark) => {
    const { taken } = markEntry(tank, mark.key);
    const isFree = !taken || (taken.result !== '' && !resultAt(links, mark, taken.result));
    return mark.role && mark.status === 'due' && isFree && !left.has(mark.key) && !beside.has(mark.key);
  });
  // Films of a corrected thickness may have come to stand for each other's seams.
  const crossed = kept.filter(
    (film) =>
      (film.askedOn ?? film.seam) !== film.seam &&
      kept.some(({ role, seam }) => !role && seam === film.askedOn) &&
      open.some((mark) => isProof(links, { ...film, role: undefined }, mark)),
  );
  if (crossed.length > 0) return withOwnKeys(tank, crossed);
  // A film that was taken once more at the place of another proves nothing besides.
  const places = kept.filter((film) => !open.includes(film)).toSorted((a, b) => Number(!a.role) - Number(!b.role));
  const single = places.filter(
    (film, at) =>
      film.role || !places.slice(0, at).some((one) => one.seam === film.seam && distance(one, film) < SLACK),
  );
  // The nearest ones belong together; what can lie anywhere leaves the films of certain places to these.
  const pairs = open
    .flatMap((mark) =>
      single.filter((film) => isProof(links, film, mark)).map((film) => ({ film, mark, off: distance(film, mark) })),
    )
    .sort((a, b) => Number(isAnywhere(a.mark)) - Number(isAnywhere(b.mark)) || a.off - b.off);
  const keys = new Map<string, string>();
  const proven = new Set<string>();
  for (const { film, mark } of pairs) {
    if (keys.has(film.key) || proven.has(mark.key)) continue;
    keys.set(film.key, mark.key);
    proven.add(mark.key);
  }
  return keys.size > 0 ? withKeys(tank, keys) : tank;
}

/** Without the seam across its junction a film still shows its own weld, and does for what is asked of that. */
function isCrossingGone(tank: TankDefinition, layout: TankLayout, { was, ...taken }: TakenFilm): boolean {
  return was?.junction === true && !markAt(tank, layout, was.key, { ...taken, ...was })?.hSeam;
}

/** The marks beside which films were taken: these stay, though the reject was deleted. */
const keysBeside = (tank: TankDefinition): ReadonlySet<string> =>
  new Set(markEntries(tank).flatMap(([key, { taken }]) => (taken && generationOf(key) > 0 ? rootKey(key) : [])));

function filmsIn(marks: readonly PlannedMark[]): readonly PlannedMark[] {
  const isOfUser = ({ auto, source }: PlannedMark) => !auto && source.kind !== 'request';
  return marks.filter((mark) => !isOfUser(mark) && isFilm(mark) && !mark.parent && !mark.dismissed);
}

/** Those that were taken or asked for. What lies beside a reject belongs to that. */
const keptOf = (tank: TankDefinition, films: readonly PlannedMark[]): readonly PlannedMark[] =>
  films.filter(({ key }) => markEntry(tank, key).taken && generationOf(key) === 0);

/** What was mistyped is corrected: the films that have left their marks go back to them. */
export function withFormerMarks(tank: TankDefinition, { plan, links }: TankRules): TankDefinition {
  const marks = filmsIn(plan.marks);
  const keys = new Map<string, string>();
  for (const film of keptOf(tank, marks)) {
    const former = markEntry(tank, film.key).taken?.mark;
    const mark = former === undefined ? undefined : marks.find(({ key }) => key === former);
    const isFree = mark?.role && !mark.moved && !markEntry(tank, mark.key).taken;
    if (isFree && isProof(links, { ...film, role: undefined }, mark)) keys.set(film.key, mark.key);
  }
  return keys.size > 0 ? withKeys(tank, keys) : tank;
}

/** The films stand for no mark any more, until they prove one where they lie. */
function withOwnKeys(tank: TankDefinition, films: readonly PlannedMark[]): TankDefinition {
  const keys = films.flatMap(({ key }) => {
    const { taken } = markEntry(tank, key);
    // Of one that is merely asked for the row of its request says which it is.
    return taken
      ? [[key, ownKey(taken.seam, { ...taken, result: taken.result || (taken.rows?.[0] ?? key) })] as const]
      : [];
  });
  return withKeys(tank, new Map(keys));
}

/** What is stored of these films, and of those beside them, goes to other marks. */
function withKeys(tank: TankDefinition, keys: ReadonlyMap<string, string>): TankDefinition {
  const given = new Set(keys.values());
  const entries = Object.entries(tank.markState ?? {}).flatMap(([key, entry]) => {
    const root = rootKey(key);
    return given.has(root) ? [] : [[(keys.get(root) ?? root) + key.slice(root.length), entry] as const];
  });
  const moved = { ...tank, markState: Object.fromEntries(entries) };
  return setStates(
    moved,
    [...keys].flatMap(([from, to]): StateChange[] => {
      const { taken } = markEntry(moved, to);
      const mark = taken?.mark ?? from;
      return taken ? [[to, { taken: changed(taken, { mark: mark === to ? undefined : mark }) }]] : [];
    }),
  );
}

/** An opening was moved or enlarged: its film stays where it was taken, and follows only as long as it is merely asked for. */
function withoutOpenings(tank: TankDefinition, films: readonly PlannedMark[]): TankDefinition {
  const keys = new Map<string, string>();
  const changes: StateChange[] = [];
  for (const { key, opening } of films) {
    const { taken } = markEntry(tank, key);
    const former = formerKey(key) + taken?.result;
    // It may have changed places with another film since.
    if (taken?.result) keys.set(key, markEntry(tank, former).taken ? ownKey(taken.seam, taken) : former);
    else if (taken && opening) changes.push([key, { taken: { ...taken, pos: opening.pos } }]);
  }
  return withKeys(setStates(tank, changes), keys);
}

/** What the keys of films begin with that were taken for the opening of that mark while it was elsewhere. */
const formerKey = (key: string): string => `${key}:film:`;

/** A user may have said that the film lies elsewhere than it was asked for. */
function isShown(film: Partial<PlannedMark>, { pos, size, around }: OpeningStretch): boolean {
  const most = ((film.film ?? FILM) - size) / 2 + SLACK;
  const off = (at: number) => (around ? distanceAround(at, pos, around) : Math.abs(at - pos));
  return [film, film.proposed ?? film].some((at) => off(posOf(at)) <= most);
}

/** Films no more than so many lengths apart have had to make way for each other. */
const BESIDE = 2;

/** What a rule still asks for somewhere along the seam is given up only for the junction or the opening that it shows. */
function isProof(links: TankLinks, film: PlannedMark, mark: PlannedMark): boolean {
  const { film: length = FILM, bound, opening } = mark;
  const isFree = !film.role || (isAnywhere(film) && (mark.role === 'junction' || bound));
  if (film.seam !== mark.seam || !isFree) return false;
  // Once a user has moved it, it is about that place.
  const isWhereverTaken = isAnywhere(mark) && !mark.moved;
  // Of a film without a known place only the weld is sure.
  if (isWhereverTaken && film.unplaced && weldUnder(links, film) !== weldUnder(links, mark)) return false;
  if (isWhereverTaken) return !mark.welders || film.junction || mark.junction || film.seg === mark.seg;
  if (opening && film.key.startsWith(formerKey(mark.key))) return isShown(film, opening);
  // For a film that is about one place nothing else will do than one that shows all of it.
  const most = bound ? ((film.film ?? FILM) - length) / 2 + SLACK : BESIDE * length;
  return !film.unplaced && Boolean(film.junction) === Boolean(mark.junction) && distance(film, mark) < most;
}

const distance = (film: PlannedMark, mark: PlannedMark): number => Math.abs(posOf(film) - posOf(mark));
