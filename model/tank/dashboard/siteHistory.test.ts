// What an inspector takes for granted, in short histories of a site that are made at random.
import { expect, test } from 'vitest';
import { rng } from '#model/demo/weldlog/random.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtMethod, WeldRecord } from '#model/weldlog/record/weld.ts';
import { followResults } from '#model/weldlog/requests/followResults.ts';
import { filmAcross, filmShown, filmsAsked, openRowsOf, otherRowsOf } from '#model/weldlog/status/openRows.ts';
import { requestRowsOf, weldsById } from '#model/weldlog/status/projectIndex.ts';
import { derivedReqOf, openExaminations, statusGates, weldStatusIn } from '#model/weldlog/status/tankGates.ts';
import {
  currentCycle,
  isClosed,
  isCutOut,
  openRejects,
  repairedIn,
  requiredMethods,
  verdictBy,
} from '#model/weldlog/status/weldStatus.ts';
import { tankById, tanksOf } from '#model/weldlog/tankViews.ts';
import { isBeforeRow } from '../films/filmAnswers.ts';
import { syncFilmIds } from '../films/filmIds.ts';
import { hasBeside } from '../films/filmMoves.ts';
import { hasLeft, junctionsAsked } from '../films/junctionFilms.ts';
import { nameAskedWelds, syncRequestMarks } from '../films/requestMarks.ts';
import { redatedResults } from '../films/toldDays.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { hasWork, isWeldedRec } from '../links/weldWork.ts';
import { generationOf, rootKey } from '../marks/extraKeys.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { knownPos, type PlannedMark } from '../marks/plannedMark.ts';
import { keepAsked } from '../plan/lostSeams.ts';
import type { OpenMark } from '../plan/markPlaces.ts';
import { dayOf, isAfterWelding, isDone, isResultOf, isSince, weldsThere } from '../plan/markResults.ts';
import { registerTankRules } from '../plan/registerTankRules.ts';
import { SLACK } from '../plan/shownPlaces.ts';
import { type TankRules, tankRulesOf } from '../plan/tankRules.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { markEntry } from '../record/entries.ts';
import { remapKey, wholeSeam } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { Act } from './siteActs.ts';
import { newSite, nextAct } from './siteTankActs.ts';

registerTankRules();

/** Run once with 200,000. */
const HISTORIES = 120;
const STEPS = 14;

/** The project as every change of the log leaves it. */
const settled = (project: WeldLogProject, before = project) =>
  syncFilmIds(
    syncRequestMarks(keepAsked(syncTankLinks(followResults(project, before), before), before), before),
    before,
  );

test('whatever is done on a site, what was examined stays what it was and proves what it shows', () => {
  for (let seed = 1; seed <= HISTORIES; seed++) expect(faultsIn(seed)).toEqual([]);
});

/** The first ones, behind what has led there. */
function faultsIn(seed: number): string[] {
  const random = rng(seed);
  const past = [settled(newSite(random))];
  const written: Written[] = [new Map()];
  const told: string[] = [];
  const junctions: Junctions = new Map();
  for (let step = 0; step < STEPS; step++) {
    if (random() < 0.05 && past.length > 1) {
      past.pop();
      written.pop();
      told.push('undo');
    }
    const before = nameAskedWelds(past.at(-1) as WeldLogProject);
    const act = nextAct(before, random, step);
    if (!act) continue;
    const after = settled(act.next, before);
    past.push(after);
    told.push(act.name);
    const seen = seenIn(after);
    // Of two reports about one film the first one keeps its number, should they ever part.
    const films = [...seen.films].flatMap(([id, { number, result }]) => (id === result ? [[number, id] as const] : []));
    const older = olderThanAsked(before, after);
    // What a user has corrected was never written on that film.
    const known = [...(written.at(-1) ?? [])].filter(
      ([number, id]) => !older.has(id) && (!act.isChoice || (seen.films.get(id)?.number ?? number) === number),
    );
    written.push(new Map([...known, ...films]));
    const faults = [
      ...faultsOf(after),
      ...(act.isChoice ? [] : [...changesBy(act, before, after), ...numbersGivenTwice(after, seen, new Map(known))]),
      ...askedTooLate(act, before, after, junctions),
      ...notTaken(before, after),
      ...elsewhere(act, after),
      ...besideLaterReject(before, after),
      ...(act.isChoice ? [] : otherAnswers(before, after)),
    ];
    if (faults.length > 0) return [`${seed}: ${told.join('; ')}`, ...faults];
  }
  return [];
}

/** What is wrong whatever has led there. */
function faultsOf(project: WeldLogProject): string[] {
  const faults = settled(project) === project ? [] : ['not settled'];
  for (const tank of tanksOf(project)) {
    const { plan, links } = tankRulesOf(project, tank);
    for (const weld of links.bySeam.values()) {
      const isHeld = (statusGates(project).get(weld.id)?.reasons.length ?? 0) > 0;
      // An open row of a request is told of beside the weld.
      const isTold = isHeld || openExaminations(project, weld).length + openRowsOf(project, weld).length > 0;
      if (/pending/i.test(weldStatusIn(project, weld)) && !isTold)
        faults.push(`${weld.weldNo} waits, and nobody can see for what`);
      // A segment may have got a weld of its own since a film of the whole seam was rejected there.
      const isOwn = ({ resultId, twin }: PlannedMark) => weld.ndt.some(({ id }) => id === resultId || id === twin);
      const isOpenFilm = (mark: PlannedMark) =>
        mark.method === 'RT' && !isDone(mark.status) && (weldsThere(links, mark).includes(weld) || isOwn(mark));
      const isListed = [...plan.marks, ...plan.asked].some(isOpenFilm);
      if (waitsForFilm(project, weld) && !isListed) faults.push(`${weld.weldNo} waits for a film that is on no list`);
      if (!isClosed(weldStatusIn(project, weld)) || weld.repairs.some(({ cutOut }) => cutOut)) continue;
      const asked = requestRowsOf(project, weld.id).filter(({ request: { date: day }, item }) => {
        const isSince = weld.ndt.some(
          ({ method, id, date = '' }) => method === item.method && (date >= day || !item.known?.includes(id)),
        );
        return item.result === '' && !isSince && !filmAcross(project, { ...item, done: '' });
      });
      if (asked.length > 0) faults.push(`${weld.weldNo} is accepted without what a request asks for`);
      if (leftRejected(weld) > 0) faults.push(`${weld.weldNo} is accepted with a rejected film`);
      if (weld.ndt.some(({ result }) => result === 'pending')) faults.push(`${weld.weldNo} is accepted too soon`);
    }
    faults.push(...unlikeNew(project, tank));
    faults.push(...unlistedRejects(tankRulesOf(project, tank)));
    faults.push(...notInLog(tankRulesOf(project, tank)));
    faults.push(...askedBeside(tank, plan.marks));
    faults.push(...awayFromOpening(tank, tankRulesOf(project, tank)));
    faults.push(...askedThoughTaken(tank, tankRulesOf(project, tank)));
    faults.push(...askedThoughReported(project, tank));
    const films = plan.marks.filter((mark) => isFilm(mark) && mark.resultId);
    const results = films.flatMap(({ resultId, again = [] }) => [resultId, ...again]);
    if (new Set(results).size < results.length) faults.push('one result is that of two films');
    if (new Set(films.map(({ filmId }) => filmId)).size < films.length) faults.push('two films bear one number');
    for (const { junction, seam, seg = '', hSeam, result, status, filmId } of films) {
      const welds = junction && hSeam ? [links.bySeam.get(seam), links.bySeam.get(seg) ?? links.bySeam.get(hSeam)] : [];
      const isOld = welds.some((weld) => weld && result?.date && !weld.ndt.includes(result) && weld.date > result.date);
      if (isOld && status === 'accept') faults.push(`${filmId} is older than a weld of its junction`);
    }
  }
  return faults;
}

/** A film of which only the verdict is missing may be one that nobody has asked for, and so may all those of fillet welds. */
const waitsForFilm = (project: WeldLogProject, weld: WeldRecord): boolean =>
  isWeldedRec(weld) &&
  /^[VHAP]/.test(derivedReqOf(project, weld)?.seam ?? '') &&
  weld.ndt.every(({ method, result }) => method !== 'RT' || result !== 'pending') &&
  openExaminations(project, weld).includes('RT');

/** Films that are a share of all seams of one thickness: how many there are says the tank as it is now, not what it was. */
function unlikeNew(project: WeldLogProject, tank: TankDefinition): string[] {
  const { standard } = tank;
  // A seam that was examined as a whole under another standard may do without spots.
  const whole = new Set(
    tankRulesOf(project, tank).plan.marks.flatMap(({ seam, extent, method }) =>
      extent === 'full' && isFilmMethod(method) ? seam : [],
    ),
  );
  const sharesOf = (one: TankDefinition, except: ReadonlySet<string> = new Set()) => {
    const { plan, layout } = tankRulesOf(project, one);
    return plan.marks
      .filter(({ role = '', seam }) => ['h3m', 'h60m', 'add30m', 'enPct'].includes(role) && !except.has(seam))
      .map(({ role, seam }) => {
        const { kind, thickness = 0 } = seamByKey(layout).get(seam) ?? {};
        return `${role} ${kind} ${standard === 'EN14015' ? thickness > 13 : thickness}`;
      })
      .sort()
      .join(', ');
  };
  const { markState: _, ...asNew } = tank;
  const [now, then] = [sharesOf(tank), sharesOf(asNew)];
  return now === then || now === sharesOf(asNew, whole) ? [] : [`asks for ${now}, a new tank for ${then}`];
}

/** The rows of requests that show another film than the one that was taken for them, whatever became of that. */
function otherAnswers(before: WeldLogProject, after: WeldLogProject): string[] {
  const results = new Map(after.welds.flatMap(({ ndt }) => ndt.map((one) => [one.id, one] as const)));
  const taken = new Map(tanksOf(before).flatMap((tank) => [...filmsAsked(tank)]));
  return before.requests.flatMap(({ date: day, items }) =>
    items.flatMap((item) => {
      const film = filmShown(before, item);
      if (film?.id !== taken.get(item.id)?.result) return [];
      const row = requestRowsOf(after, item.weldId).find((one) => one.item.id === item.id)?.item;
      const now = row && filmShown(after, row);
      if (!film || !now || now.id === film.id || row.cycle !== item.cycle) return [];
      // Somebody has answered it where it was carried over.
      if (otherRowsOf(after, row).some((other) => other.item.id === now.requestItemId)) return [];
      const known = results.get(film.id);
      const isCorrected =
        known && (known.method !== film.method || known.cycle !== film.cycle || known.result === 'pending');
      // Its right day may show that it was taken before anybody asked.
      const isOlder = known?.date !== film.date && (known?.date ?? day) < day;
      return isCorrected || isOlder ? [] : [`a row was answered by ${film.id}, and shows ${now.id}`];
    }),
  );
}

/** The films for an opening that don't show it. One that was taken or asked for before that was moved may lie off its middle. */
function awayFromOpening(tank: TankDefinition, { plan, layout }: TankRules): string[] {
  const [{ elevation, size } = { elevation: 0, size: 0 }] = tank.openings;
  return plan.marks.flatMap(({ key, seam, filmId, pos = 0, film = 0, status, moved, role }) => {
    const { pts: [start] = [], length = 0 } = seamByKey(layout).get(seam) ?? {};
    if (!/^auto:os:V.*:RT$/.test(key) || !role || moved || status === 'dismissed' || !start) return [];
    const at = Math.min(length, Math.max(0, elevation - start.y));
    const most = markEntry(tank, key).taken ? (film - size) / 2 + 10 : 0;
    return Math.abs(pos - at) > most ? [`${filmId} is ${status} at ${pos}, away from its opening at ${at}`] : [];
  });
}

/** The rejected films of butt welds that no film on the list tells of. Those of a whole length are told of by one. */
function unlistedRejects({ plan, links, layout }: TankRules): string[] {
  const rejected = [...plan.marks, ...plan.asked].filter(({ status }) => status === 'reject' || status === 'dismissed');
  // A film stays at its junction when one of the two welds that have reported it proves to lie elsewhere: of what that one has
  // reported its own record tells.
  const left = plan.marks.flatMap((mark) => (mark.twin && !isResultOf(links, mark, mark.twin) ? mark.twin : []));
  const listed = new Set([
    ...rejected.flatMap(({ resultId, twin, again = [] }) => [resultId, twin, ...again]),
    ...left,
  ]);
  return [...links.bySeam].flatMap(([key, weld]) => {
    const { kind = '' } = seamByKey(layout).get(wholeSeam(key)) ?? {};
    const isWhole = rejected.some(
      ({ seam, extent, method }) => seam === wholeSeam(key) && extent === 'full' && isFilmMethod(method),
    );
    if (isWhole || isCutOut(weld) || !['V', 'H', 'A', 'P'].includes(kind)) return [];
    const unlisted = openRejects(weld).filter(({ id, method }) => isFilmMethod(method) && !listed.has(id));
    return unlisted.map(({ id }) => `${id} is rejected, and no film says so`);
  });
}

/** What the map calls accepted or repaired though the log doesn't say so of the same weld. */
function notInLog({ plan, links }: TankRules): string[] {
  const welds = new Map([...links.bySeam.values()].flatMap((weld) => weld.ndt.map(({ id }) => [id, weld] as const)));
  return plan.marks.flatMap((mark) => {
    const { method, status, resultId = '', again = [], bySegment, filmId = `${method} of ${mark.seam}` } = mark;
    const weld = welds.get(resultId);
    if (!weld || bySegment || !isDone(status)) return [];
    const results = weld.ndt.filter(({ id }) => id === resultId || again.includes(id));
    const isLeft = openRejects(weld).some(
      (one) => results.includes(one) || (!isFilmMethod(method) && one.method === method),
    );
    const isRequired = !isFilmMethod(method) && requiredMethods(weld).some((one) => one === method);
    const isOpen = isRequired && verdictBy(weld, method as NdtMethod, currentCycle(weld)) !== 'accept';
    const isShown = weld.repairs.every((_, at) =>
      repairedIn(weld, at + 1).every(
        (reject) => !results.includes(reject) || results.some((one) => one.result === 'accept' && one.cycle > at),
      ),
    );
    return isLeft || isOpen || !isShown ? [`${filmId} is ${status}, and the log says something else`] : [];
  });
}

/** The films that a rule asks for where an accepted one lies for which it has no other use. */
const askedBeside = (tank: TankDefinition, marks: readonly PlannedMark[]): string[] =>
  marks
    .filter(isFilm)
    .flatMap(({ key, role, parent, status, auto, seam, pos = 0, junction = false, bound, filmId }) => {
      // The film that was taken for it comes back once the numbers of its welds are put right. A reject that was deleted may be
      // entered again: the films that were taken beside it wait for that.
      if (!role || parent || status !== 'due' || !auto || hasLeft(tank, key) || hasBeside(tank, key)) return [];
      const most = bound ? 10 : 250; // one for an opening has to show that
      const isThere = (one: PlannedMark) =>
        one.seam === seam && Boolean(one.junction) === junction && Math.abs((one.pos ?? 0) - pos) < most;
      const isSpare = (one: PlannedMark) => one.auto && !one.role && !one.unplaced && generationOf(one.key) === 0;
      // What was taken once more where the film of a rule lies proves nothing besides.
      const isRepeat = ({ seam: on, pos: at = 0 }: PlannedMark) =>
        marks.some((one) => one.role && one.resultId && one.seam === on && Math.abs((one.pos ?? 0) - at) < SLACK);
      const known = marks.find((one) => one.status === 'accept' && isSpare(one) && isThere(one) && !isRepeat(one));
      return known ? [`${filmId} is asked for on ${known.filmId}`] : [];
    });

/** The rows of requests that stay open though their film is accepted, on whichever weld of its junction it was reported. */
function askedThoughReported(project: WeldLogProject, tank: TankDefinition): string[] {
  const { plan, links } = tankRulesOf(project, tank);
  return plan.marks.flatMap((mark) => {
    const { rows = [] } = markEntry(tank, mark.key).taken ?? {};
    if (!mark.junction || !isDone(mark.status)) return [];
    return weldsThere(links, mark).flatMap((weld) => {
      const open = weld ? openRowsOf(project, weld).filter(({ item }) => rows.includes(item.id)) : [];
      const isAsked = plan.asked.some(
        ({ source, status, covered }) => status === 'due' && !covered && rows.includes(source.row ?? ''),
      );
      return open.length > 0 || isAsked ? [`${weld?.weldNo} is still asked for ${mark.filmId}`] : [];
    });
  });
}

/** The films of junctions that are asked for though the one that was taken for them, after their welds, lies nowhere. */
function askedThoughTaken(tank: TankDefinition, { plan, links }: TankRules): string[] {
  const films = plan.marks.filter((mark) => mark.role !== 'defect' && !mark.moved && isFilm(mark));
  const lost = films.filter((mark) => mark.result && !mark.role && mark.unplaced);
  const open = films.filter(({ auto, junction, status }) => auto && junction && status === 'due');
  const isBeside = (film: PlannedMark) =>
    plan.marks.some(({ key, resultId }) => resultId && rootKey(key) === film.key && key !== film.key);
  return open.flatMap((mark) => {
    const isMeant = ({ key }: PlannedMark) => {
      const { was } = markEntry(tank, key).taken ?? {};
      return was?.key === mark.key && was.junction && (was.pos === 0) === (mark.pos === 0); // the same end of the seam
    };
    const film = lost.find((one) => isMeant(one) && !isBeside(one) && isAfterWelding(links, mark, one.resultId ?? ''));
    return film ? [`${mark.filmId} is asked for, and ${film.filmId} lies nowhere`] : [];
  });
}

/** How many rejected places can't all have been accepted since: after a repair each result is about one of them. */
const leftRejected = ({ ndt, repairs }: WeldRecord): number =>
  [0, ...repairs.map(({ cycle }) => cycle)].reduce((open, cycle) => {
    const films = ndt.filter((one) => one.cycle === cycle && isFilmMethod(one.method));
    const count = (verdict: string) => films.filter(({ result }) => result === verdict).length;
    return Math.max(count('reject'), cycle === 0 ? 0 : open - count('accept'));
  }, 0);

/** The ids of the results by what was ever written on their films. */
type Written = ReadonlyMap<string, string>;

/** A film that is still in the log has its number for itself, unless it lies on another tank by now. */
function numbersGivenTwice(
  { welds }: WeldLogProject,
  { films, retests }: Seen,
  written: Written = new Map(),
): string[] {
  const listed = new Set(welds.flatMap(({ ndt }) => ndt.map(({ id }) => id)));
  const numbers = new Map([...written].map(([number, id]) => [id, number]));
  return [...films].flatMap(([id, film]) => {
    const { number } = film;
    const last = numbers.get(id) ?? number;
    const isSameTank = last.split(' ')[0] === number.split(' ')[0];
    if (last !== number && isSameTank && !film.isHeir && !retests.has(id))
      return [`${id} was ${last} and is ${number}`];
    const first = written.get(number) ?? id;
    if (films.get(first) === film) return []; // reported on both welds of its junction
    const isElsewhere = (films.get(first)?.number ?? number) !== number;
    // One that has moved to after a repair has the number of the place that it shows.
    return !listed.has(first) || retests.has(first) || isElsewhere ? [] : [`${number} was ${first} and is ${id}`];
  });
}

/** The junctions for which films were asked when another film was entered, by the id of its result. */
type Junctions = Map<string, ReadonlySet<string>>;

/** Films that have come to lie across a junction for which nobody had asked when they were taken. */
function askedTooLate(act: Act, before: WeldLogProject, after: WeldLogProject, junctions: Junctions): string[] {
  if (act.moved || act.isChoice) junctions.clear();
  const [old, now] = [seenIn(before), seenIn(after)];
  const known = new Set(before.welds.flatMap(({ ndt }) => ndt.map(({ id }) => id)));
  const faults: string[] = [];
  for (const { id: weldId, ndt } of after.welds)
    for (const { id } of ndt) {
      if (old.welds.get(weldId) !== now.welds.get(weldId)) junctions.delete(id);
      // Its right day may show that the junction was welded by then.
      else if (!known.has(id) || id === act.film) junctions.set(id, now.junctions);
      const [film, asked] = [now.films.get(id), junctions.get(id)];
      const [place = ''] = film?.places ?? [];
      const isNew = film?.places.length === 2 && old.films.get(id)?.places.length !== 2;
      if (isNew && asked && !asked.has(place)) faults.push(`${id} was taken before ${film.filmId} was asked for`);
    }
  return faults;
}

/** The new films of vertical welds that lie nowhere though one across their junction is still asked for. */
const notTaken = (before: WeldLogProject, after: WeldLogProject): string[] =>
  tanksOf(after).flatMap((tank) => {
    const old = tankById(before, tank.id);
    if (!old) return [];
    const { plan, links } = tankRulesOf(after, tank);
    // Of a film beside a reject its place is known as well as that of the reject.
    const taken = new Set(
      plan.marks.flatMap(({ resultId, unplaced, parent }) => (unplaced && !parent ? [] : (resultId ?? []))),
    );
    const wasDue = new Set(
      tankRulesOf(before, old).plan.marks.flatMap(({ key, status }) => (status === 'due' ? key : [])),
    );
    return plan.marks.flatMap((mark) => {
      const weld = links.bySeam.get(mark.seam);
      if (!mark.junction || mark.status !== 'due' || mark.method !== 'RT' || !weld || !wasDue.has(mark.key)) return [];
      const known =
        weldsById(before)
          .get(weld.id)
          ?.ndt.map(({ id }) => id) ?? [];
      // Who asks for another film means none from before that. What names its film is no other one.
      const { rows = [] } = markEntry(tank, mark.key).taken ?? {};
      const asked = requestRowsOf(after, weld.id).filter(({ item }) => rows.includes(item.id));
      const films = weld.ndt.filter(
        (one) => !one.location && isSince(mark.source, one) && !asked.some((row) => isBeforeRow(weld, row, one)),
      );
      const lost = films.find(
        ({ id, method, cycle, requestItemId }) =>
          method === 'RT' &&
          cycle === 0 &&
          !requestItemId &&
          !known.includes(id) &&
          !taken.has(id) &&
          isAfterWelding(links, mark, id),
      );
      return lost ? [`${lost.id} lies nowhere, and ${mark.filmId} is asked for`] : [];
    });
  });

/** A result that names its film lies there, whatever else is still to be taken. */
function elsewhere({ named }: Act, project: WeldLogProject): string[] {
  if (!named) return [];
  const { film, mark } = named;
  const marks = tanksOf(project).flatMap((tank) => tankRulesOf(project, tank).plan.marks);
  const there = marks.find(({ resultId, again }) => resultId === film || again?.includes(film));
  const isThere = there?.seam === mark.seam && Math.abs((there.pos ?? 0) - (mark.pos ?? 0)) < 1;
  return isThere ? [] : [`${film} is told of ${mark.filmId}, and is ${there?.filmId}`];
}

/** The films beside a reject that turn out to be older than that, as their days or its own are corrected. */
function besideLaterReject(before: WeldLogProject, after: WeldLogProject): string[] {
  const days = new Map(before.welds.flatMap(({ ndt }) => ndt.map(({ id, date }) => [id, date] as const)));
  return tanksOf(after).flatMap((tank) => {
    const { marks } = tankRulesOf(after, tank).plan;
    return marks.flatMap(({ key, parent, result, again = [], filmId }) => {
      const reject = marks.find((one) => one.key === parent)?.result;
      const { date = '' } = result ?? {};
      const isCorrected = [result, reject].some((one) => one && days.has(one.id) && days.get(one.id) !== one.date);
      const isOlder = isCorrected && date !== '' && reject?.date && date < reject.date;
      const { resultId, pos } = markEntry(tank, key);
      const isTold = resultId ?? pos ?? result?.requestItemId ?? result?.location;
      const isRoot = marks.some((one) => one.parent === key && one.result);
      return isOlder && isTold === undefined && !isRoot && again.length === 0
        ? [`${filmId} was taken before ${reject.id} was rejected`]
        : [];
    });
  });
}

interface Film {
  filmId: string;
  places: readonly string[];
  /** With its tank. */
  number: string;
  /** The result that counts: a film of a junction may be reported on both welds. */
  result: string;
  /** Nobody has said where it lies: it may turn out to be that of a junction. */
  isLost: boolean;
  /** It was taken after the repair of a reject that is deleted, and has the place and the number of that. */
  isHeir: boolean;
  /** A reject or a request has asked for it, and not the rules from the start. */
  isAskedLater: boolean;
  /** The day on which somebody has asked for it; empty where only the rules do. */
  askedOn: string;
  /** The result of the reject beside which it lies. */
  reject?: string | undefined;
}

interface Seen {
  /** The seams of the welds, by the ids of the welds. */
  welds: Map<string, string>;
  /** What is written on each film, and on which seams it lies, by the id of its result. */
  films: Map<string, Film>;
  /** Where the rules ask for films across junctions. */
  junctions: Set<string>;
  /** The first result of the place that a film after a repair has shown. */
  retests: Map<string, string>;
  /** Which films the rows of requests are for, by the ids of the rows. */
  asked: Map<string, PlannedMark & { places: readonly string[] }>;
}

function seenIn(project: WeldLogProject, moved?: Act['moved']): Seen {
  const seen: Seen = {
    ...{ welds: new Map(), films: new Map(), junctions: new Set(), retests: new Map(), asked: new Map() },
  };
  for (const tank of tanksOf(project)) {
    const follow = (key: string) => `${tank.id} ${moved?.tank === tank.id ? remapKey(key, moved.mapping) : key}`;
    const { plan, links } = tankRulesOf(project, tank);
    for (const [weldId, key] of links.seamOfWeld) seen.welds.set(weldId, follow(key));
    for (const mark of junctionsAsked(project, tank).values())
      seen.junctions.add(placesOf(tank, mark, follow)[0] ?? '');
    for (const mark of [...plan.marks, ...plan.asked]) {
      if (!isFilm(mark)) continue;
      const places = placesOf(tank, mark, follow);
      const { rows = [] } = markEntry(tank, mark.key).taken ?? {};
      const requests = project.requests.filter(({ items }) => items.some(({ id }) => rows.includes(id)));
      if (mark.junction && (mark.source.kind === 'manual' || rows.length > 0)) seen.junctions.add(places[0] ?? '');
      for (const row of rows) seen.asked.set(row, { ...mark, places });
      if (!mark.resultId) continue;
      for (const id of mark.again ?? []) seen.retests.set(id, mark.resultId);
      if (mark.method !== 'RT') continue;
      const filmId = mark.filmId?.replace('-R1', '') ?? '';
      const film = {
        ...{ filmId, places, result: mark.resultId },
        ...{ number: `${tank.id} ${filmId}`, isLost: knownPos(mark) === undefined },
        isHeir: markEntry(tank, mark.key).taken?.deleted !== undefined,
        isAskedLater: mark.parent !== undefined || mark.source.kind !== 'rule',
        askedOn: dayOf(mark.source) || (requests[0]?.date ?? ''),
        reject: mark.parent && plan.marks.find(({ key }) => key === mark.parent)?.resultId,
      };
      for (const id of [mark.resultId, mark.twin]) if (id) seen.films.set(id, film);
    }
  }
  return seen;
}

/** A film of a junction lies on two seams. */
function placesOf(tank: TankDefinition, mark: OpenMark, follow: (key: string) => string): string[] {
  const { seam, seg, pos, junction, hSeam } = mark;
  const { kind, length, pts = [] } = seamByKey(layoutOf(tank)).get(seam) ?? {};
  const across = junction && hSeam ? [`${follow(hSeam)} ${pts[0]?.x}`] : [];
  // The weld of an opening changes its length when the size of that is corrected.
  const along = kind === 'SB' || kind === 'RS' || kind === 'N' ? seg : pos;
  return [`${follow(seam)} ${kind === 'V' && pos === length ? 'top' : along}`, ...across];
}

/** The films that a corrected day shows to be older than the reject or the user that has asked for them. Their numbers stay there. */
function olderThanAsked(before: WeldLogProject, after: WeldLogProject): Set<string> {
  const results = new Map(after.welds.flatMap(({ ndt }) => ndt.map((one) => [one.id, one] as const)));
  const redated = redatedResults(after.welds, weldsById(before));
  const older = [...(redated.size > 0 ? seenIn(before).films : [])].filter(([id, { reject = '', askedOn }]) => {
    const [film, other] = [results.get(id), results.get(reject) ?? { date: askedOn }];
    return (redated.has(id) || redated.has(reject)) && film?.date && film.date < (other.date ?? '');
  });
  return new Set(older.map(([id]) => id));
}

/** What an act has changed that it does not speak of. */
function changesBy(act: Act, before: WeldLogProject, after: WeldLogProject): string[] {
  const faults: string[] = [];
  const [old, now] = [seenIn(before, act.moved), seenIn(after)];
  /** The results that have come to the other side of a repair. */
  const turned = new Set<string>();
  for (const { id: weldId, ndt } of after.welds) {
    const cycles = new Map(
      weldsById(before)
        .get(weldId)
        ?.ndt.map(({ id, cycle }) => [id, cycle]),
    );
    for (const { id, cycle } of ndt) if (cycles.has(id) && cycles.get(id) !== cycle) turned.add(id);
  }
  const isThere = (place = '') => {
    const [tankId, key = ''] = place.split(' ');
    const tank = tankById(after, tankId);
    return tank !== undefined && [...layoutOf(tank).seams, ...layoutOf(tank).segments].some((one) => one.key === key);
  };
  const hasMoved = (weldId: string) => now.welds.get(weldId) !== old.welds.get(weldId);
  // Welds whose numbers were mixed up change places when the last one is corrected.
  const meant = new Set<string>();
  const wasOn = new Map([...old.welds].map(([weldId, place]) => [place, weldId]));
  for (const weldId of [act.weld ?? []].flat())
    for (let id: string | undefined = weldId; id && !meant.has(id); id = wasOn.get(now.welds.get(id) ?? ''))
      meant.add(id);
  for (const weld of after.welds) {
    if (!hasMoved(weld.id) || meant.has(weld.id) || weld.replaces) continue;
    const [from, to] = [old.welds.get(weld.id), now.welds.get(weld.id)];
    const isFirst = !from && weldsById(before).get(weld.id)?.unplaced === undefined; // logged before its seam was drawn
    if (isThere(from) || (to && hasWork(weld) && !isFirst))
      faults.push(`${weld.weldNo} has come from ${from} to ${to}`);
  }
  const older = olderThanAsked(before, after);
  for (const weld of after.welds)
    for (const { id } of weld.ndt) {
      const [film, next] = [old.films.get(id), now.films.get(id)];
      const tankOf = ({ welds }: Seen) => welds.get(weld.id)?.split(' ')[0];
      // Of what a weld without a seam has reported only the other weld of a junction tells.
      const isAway = !now.welds.has(weld.id) || tankOf(now) !== tankOf(old);
      if (
        !film ||
        older.has(id) ||
        isAway ||
        !isThere(film.places[0]) ||
        ((turned.has(id) || id === act.film) && now.retests.has(id))
      )
        continue;
      // On a film from before somebody has asked for it the number was never written.
      if (id === act.film && !next && film.isAskedLater) continue;
      const isFound = film.isLost && next?.places.length === 2;
      const isKept =
        isFound || hasMoved(weld.id) || id === act.film || next?.places.some((place) => film.places.includes(place));
      if (next?.filmId !== film.filmId || !isKept)
        faults.push(`${id} was ${film.filmId} on ${film.places}, and is ${next?.filmId} on ${next?.places}`);
      const [from, to] = [film, next].map((one) => one?.places[0]?.split(' ')[1]);
      if (act.isAlong && id === act.film && from !== to) faults.push(`${id} was moved along ${from}, and is on ${to}`);
    }
  const results = new Map(after.welds.flatMap(({ ndt }) => ndt.map((one) => [one.id, one] as const)));
  // Of a film that both welds of a junction have reported the other report counts once this weld lies nowhere.
  const left = new Set(after.welds.flatMap(({ id, ndt }) => (now.welds.has(id) ? [] : ndt.map((one) => one.id))));
  for (const [id, film] of old.films) {
    const [known, next] = [id, now.films.get(id)?.result ?? ''].map((one) => results.get(one));
    const isOther = next && !next.requestItemId && next.reportNo !== known?.reportNo;
    if (known && !left.has(id) && film.result === id && isOther)
      faults.push(`${film.filmId} was ${id}, and is ${next.id}`);
  }
  const listed = new Set(results.keys());
  for (const [id, first] of old.retests) {
    const film = old.films.get(first);
    if (film && listed.has(id) && !listed.has(first) && now.films.get(id)?.filmId !== film.filmId)
      faults.push(`${id} was about ${film.filmId}, and is ${now.films.get(id)?.filmId}`);
  }
  for (const [id, first] of old.retests)
    if (id !== act.film && (now.retests.get(id) ?? first) !== first) faults.push(`${id} is about another place now`);

  for (const weld of after.welds) {
    const { id, weldNo, unplaced, ndt } = weld;
    const known = weldsById(before).get(id);
    const isOpen = known && known.unplaced === undefined && !isClosed(weldStatusIn(before, known));
    if (isOpen && unplaced !== undefined && !isCutOut(weld) && isClosed(weldStatusIn(after, weld)))
      faults.push(`${weldNo} is accepted since it has lost its seam`);
    for (const { item } of hasMoved(id) ? [] : requestRowsOf(after, id)) {
      const [film, next] = [old.asked.get(item.id), now.asked.get(item.id)];
      // One segment of a seam that was welded as a whole may get a weld of its own, perhaps the one at this junction.
      const tank = act.moved ? undefined : tankById(after, film?.places[0]?.split(' ')[0]);
      const isOff = film && tank && !weldsThere(tankRulesOf(after, tank).links, film).includes(weld);
      const isWhole = (!film?.junction || isOff) && old.welds.get(id)?.includes(' H:');
      if (film?.status !== 'due' || isWhole || film.key === act.film || !isThere(film.places[0])) continue;
      const answer = ndt.find(({ requestItemId, method }) => requestItemId === item.id && isFilmMethod(method));
      if (answer && known?.ndt.some((one) => one.id === answer.id)) continue; // it has waited at its place
      // The answer to another request for this weld may have shown that film: then this row asks for the next one.
      const isOfOther = ndt.some(
        ({ id: one, requestItemId }) => requestItemId && now.films.get(one)?.filmId === film.filmId,
      );
      if (!answer && isOfOther) continue;
      const isShown = !answer || [next?.resultId, next?.twin].includes(answer.id);
      const hasFollowed = next?.opening && next.filmId === film.filmId; // as long as it isn't taken
      const isKept = !next || hasFollowed || next.places.some((place) => film.places.includes(place));
      if (!isShown || !isKept) faults.push(`${weldNo} was asked for ${film.filmId}, and got ${next?.filmId}`);
    }
  }

  // On which seams a weld has lain is nowhere said.
  const stayed = before.welds.filter(({ id }) => !hasMoved(id));
  const known = new Set(stayed.flatMap(({ ndt }) => ndt.map(({ id }) => id)));
  for (const tank of tanksOf(after)) {
    const { plan, links } = tankRulesOf(after, tank);
    const isNew = tankById(before, tank.id) === undefined;
    const hasLost = tank.openings.length < (tankById(before, tank.id)?.openings.length ?? 0);
    for (const weld of hasLost ? links.bySeam.values() : []) {
      const old = weldsById(before).get(weld.id);
      if (old && isClosed(weldStatusIn(before, old)) && !isClosed(weldStatusIn(after, weld)))
        faults.push(`${weld.weldNo} is open again without its opening`);
    }
    if (isNew && Object.keys(tank.markState ?? {}).some((key) => markEntry(tank, key).dismissed))
      faults.push(`${tank.id} has got what was decided about another`);
    for (const mark of plan.marks) {
      const { key, resultId = '', result, parent, source, filmId, junction, seam, seg = '', hSeam = '' } = mark;
      if (resultId === '' || old.films.has(resultId)) continue;
      // What has shown a repair comes free once its reject is deleted or corrected.
      const isFree = turned.has(resultId) || old.retests.has(resultId);
      // The right day of a film or a reject may show that it was taken after that, or since somebody has asked for it.
      const reject = plan.marks.find(({ key }) => key === parent)?.resultId;
      const isRedated =
        act.film !== undefined && [reject, resultId].includes(act.film) && (!result || isSince(source, result));
      // Where a film of its own was deleted, one that was taken later is no film from before.
      const hadFilm = markEntry(tankById(before, tank.id) ?? tank, key).taken !== undefined;
      const isLater = !parent && hadFilm && !source.films?.includes(resultId);
      if (known.has(resultId) && !isFree && !isRedated && !isLater && (parent || source.kind === 'manual'))
        faults.push(`${resultId} was there before ${filmId} was asked for`);
      const across = links.bySeam.get(seg) ?? links.bySeam.get(hSeam);
      // The weld that it has shown may have left its seam while this one lay on none.
      const isShown = markEntry(tank, key).taken?.across !== undefined;
      if (junction && hSeam && !isShown && !(hasWork(links.bySeam.get(seam)) && hasWork(across)))
        faults.push(`${filmId} was taken across a junction that isn't welded`);
    }
  }
  return faults;
}
