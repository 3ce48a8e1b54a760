// For tests: what people do with the tanks of a site.

import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import { addWeldsToRequest } from '#model/weldlog/requests/addWelds.ts';
import { updateRequestItem } from '#model/weldlog/requests/answers.ts';
import { createRequest } from '#model/weldlog/requests/requestList.ts';
import { addResult } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, isCutOut } from '#model/weldlog/status/weldStatus.ts';
import { addTank, copyTankDefinition, newTankId, removeTank, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { addCourse, removeCourse } from '../courses/courseEdits.ts';
import { filmsToChoose, withChosenFilm } from '../films/chosenFilm.ts';
import { angleAt } from '../geometry/ring.ts';
import { buildLayout } from '../layout/buildLayout.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { linkSeam } from '../links/seamEdits.ts';
import { isFilm } from '../marks/films.ts';
import { dismissMark, linkRetest, moveMark } from '../marks/markState.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { addJunctionMark, addUserMark } from '../marks/storedMarks.ts';
import { junctions } from '../numbering/junctions.ts';
import { applySchemeChange } from '../numbering/schemeChange.ts';
import { weldsThere } from '../plan/markResults.ts';
import { retestsOf } from '../plan/retests.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { markEntry } from '../record/entries.ts';
import type { CourseMapping } from '../record/keys.ts';
import { normalizeOpening, type TankOpening } from '../record/opening.ts';
import { SEQUENTIAL_DEFAULT } from '../record/scheme.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.ts';
import { type Act, type DoAct, editTank, MOSTLY, newId, SELDOM, type Site, TAKE_FILM, WELD } from './siteActs.ts';

/**
 * The circumference is about 40,000 (π × 12,732), so each of the four plates is close to 10,000
 * long. Shifting every second course by 5000, half a plate, keeps the vertical seams of
 * neighbouring courses from lining up. `over` is spread last, so it also wins over the diameter
 * and the courses.
 */
const smallTank = (thickness: number, courses: number, over: Partial<TankDefinition>) =>
  defaultTank({
    diameter: 12_732,
    courses: Array.from({ length: courses }, (_, at) =>
      trialCourse({ thickness, plateCount: 4, startOffset: at % 2 ? 5000 : 0 }),
    ),
    ...over,
  });

/**
 * API650 stands twice, so `pick` draws it half of the time and the other two a quarter each.
 */
const STANDARDS = ['API650', 'API650', 'API620', 'EN14015'] as const;

/**
 * Draws five values from `random` in a fixed order: standard, numbering, build, thickness, number
 * of courses. Reordering these picks changes which site a repeatable `random` leads to.
 */
export function newSite(random: () => number): WeldLogProject {
  const pick = pickBy(random);
  const over = {
    standard: pick(STANDARDS),
    numbering: pick(['bottom', 'top'] as const),
    build: pick(['classic', 'jacking'] as const),
  };
  return withTanks(newProject('P', { id: newId('p') }), [smallTank(pick([8, 12, 30]), pick([1, 2, 3]), over)]);
}

/**
 * Expects `random` to give values from 0 up to but not including 1: with four entries, 0.5 gives
 * index 2. An empty list gives undefined in spite of the cast, so callers that may pass one have
 * to check the result.
 */
const pickBy =
  (random: () => number) =>
  <One>(from: readonly One[]): One =>
    from[Math.floor(random() * from.length)] as One;

/** Undefined when there is nothing to do it with. */
export function nextAct(project: WeldLogProject, random: () => number, step: number): Act | undefined {
  // Each draw moves `random` on, so the order tank, weld, act, and then the picks inside the act,
  // belongs to a repeatable run.
  const pick = pickBy(random);
  // Only the last three welds are candidates, which keeps the acts on recent work. Tank and weld
  // are drawn independently, so the weld may belong to another tank, and either is undefined when
  // its list is empty.
  const [tank, weld] = [pick(tanksOf(project)), pick(project.welds.slice(-3))];
  // The step becomes the day of the month: step 5 is 2026-03-15. Steps 0 to 21 stay within March.
  const site = { project, pick, tank, weld, today: `2026-03-${10 + step}` };
  // Entries of MOSTLY are listed three times, so each is three times as likely as an entry listed
  // once.
  const act = pick([...MOSTLY, ...MOSTLY, ...MOSTLY, ...SELDOM, ...WITH_TANKS]);
  // As long as there is no weld, only the first act of MOSTLY may run, because many others read
  // `site.weld`. Without a tank no act runs at all, not even the one that adds a tank.
  const next = tank && (weld || act === MOSTLY[0]) ? act(site) : undefined;
  // Compared by identity: an act that hands back the same project object counts as nothing done.
  return next?.next === project ? undefined : next;
}

const filmsOf = ({ project, tank }: Site) => tankRulesOf(project, tank).plan.marks.filter(isFilm);
/**
 * The fallback covers a weld that is not linked to a seam of the picked tank.
 */
const seamOf = ({ project, tank, weld }: Site) => linksOf(project, tank).seamOfWeld.get(weld.id) ?? '';

/** One film is asked for on both welds of a junction, and then reported with one of them. */
const filmOfBoth: DoAct = (site) => {
  const { project, today, pick } = site;
  // Only the newest request counts. Its state tells which stage of the story comes next, so no
  // other memory is needed between calls.
  const { id: last = '', items = [] } = project.requests.at(-1) ?? {};
  // Both items must still be unanswered. Once one is answered, this branch is passed over until a
  // newer request with two open items exists.
  if (items.length === 2 && items.every(({ done }) => done === '')) {
    if (pick([true, false])) {
      const { project: next, request } = createRequest(project, today, { id: newId('q') });
      const ids = items.map(({ weldId }) => weldId);
      return { name: 'request both once more', next: addWeldsToRequest(next, request.id, ids, { method: 'RT' }) };
    }
    const result = pick(['accept', 'accept', 'reject'] as const);
    const told = { done: 'yes', result, reportNo: newId('R') } as const;
    // Only one of the two items gets the result. The other stays open on purpose, as the film
    // covers both welds.
    const next = updateRequestItem(project, last, pick(items).id, told, today);
    return { name: `answer one of two ${result}`, next };
  }
  const { links } = tankRulesOf(project, site.tank);
  // True when the newest request has a single item and the entry of this mark lists that item
  // among its rows, so the film was asked for on one weld of the junction only.
  const isAsked = (one: PlannedMark) =>
    items.length === 1 && markEntry(site.tank, one.key).taken?.rows?.includes(items[0]?.id ?? '');
  const alone = filmsOf(site).find((one) => one.junction && one.status === 'due' && isAsked(one));
  const other = alone && weldsThere(links, alone).find((weld) => weld && weld.id !== items[0]?.weldId);
  // The film is now taken on the neighbouring weld, not on the one that was asked for. The spread
  // swaps the weld and leaves the rest of the site as it was.
  if (other) return pick(TAKE_FILM)({ ...site, weld: other });
  const open = filmsOf(site).filter(({ status }) => status === 'due');
  const mark = pick(open.filter(({ junction, hSeam }) => junction && hSeam));
  // With no due film at such a junction, welding goes on instead, which can bring one about for a
  // later call.
  if (!mark) return pick(WELD)(site);
  // `weldsThere` can hold gaps where a seam has no weld yet; the empty array drops them.
  const ids = weldsThere(links, mark).flatMap((weld) => weld?.id ?? []);
  // All others there are taken first: else the request could mean one of them.
  const examined = editWelds(project, ids, (weld) => {
    // Counted for each weld separately: a weld with three due films, the chosen mark among them,
    // gets two accepted results and keeps just that mark open.
    const others = open.filter((one) => one !== mark && weldsThere(links, one).includes(weld));
    const taken = others.map((): NdtResult => {
      return { id: newId('n'), method: 'RT', cycle: 0, result: 'accept', date: today, reportNo: newId('R') };
    });
    return { ...weld, ndt: [...weld.ndt, ...taken] };
  });
  // Built on `examined`, not on `project`, or the results just added would be lost.
  const { project: next, request } = createRequest(examined, today, { id: newId('q') });
  // With welds a and b this asks for both in half of the draws, for a alone in a quarter and for b
  // alone in a quarter.
  const asked = pick([ids, ids, ids.slice(0, 1), ids.slice(1)]);
  const name = `take all others and request RT of ${asked.length} at ${mark.filmId}`;
  return { name, next: addWeldsToRequest(next, request.id, asked, { method: 'RT' }) };
};

function grow(site: Site, where: 'top' | 'bottom'): Act | undefined {
  // Maps the old index of a course to its new one. Indexes count from the bottom, so a course
  // added on top moves nothing, while one added below turns course 0 into course 1.
  const mapping: CourseMapping = (_, index) => (where === 'top' ? index : index + 1);
  const act = editTank(site, `add a course at the ${where} of`, (tank) => addCourse(tank, where));
  // A tank with four courses grows no further; the edit made above is then dropped.
  return site.tank.courses.length > 3 ? undefined : { ...act, moved: { tank: site.tank.id, mapping } };
}

function shrink(site: Site, gone: number): Act | undefined {
  const mapping: CourseMapping = (family, index) => {
    // For the families H and HS, index n lies between course n and the one above, so a removed
    // course also takes the index below it. Removing course 1 drops H 0 and H 1 but only index 1
    // of other families, and what was at 2 moves to 1.
    const isGone = index === gone || ((family === 'H' || family === 'HS') && index === gone - 1);
    return isGone ? undefined : index > gone ? index - 1 : index;
  };
  const act = editTank(site, `remove course ${gone} of`, (tank) => removeCourse(tank, gone, ''));
  // The last course is never removed.
  return site.tank.courses.length < 2 ? undefined : { ...act, moved: { tank: site.tank.id, mapping } };
}

/** The top course is removed by mistake, added again, and gets its welds back. */
const rebuildTop: DoAct = (site) => {
  const { project, tank } = site;
  // Welds of this tank that have lost their place but were not cut out. These are the ones that
  // can be put back.
  const off = project.welds.filter((weld) => weld.tankId === tank.id && weld.unplaced !== undefined && !isCutOut(weld));
  const { bySeam } = linksOf(project, tank);
  // Seams and segments without a linked weld, so that no weld is put where another already sits.
  const free = [...layoutOf(tank).seams, ...layoutOf(tank).segments].filter(({ key }) => !bySeam.has(key));
  const back = off.flatMap(({ id, weldNo }) => {
    // A weld finds its old place by number: the code of the free seam has to equal its weld
    // number.
    const seam = free.find(({ code }) => code === weldNo);
    return seam ? [{ key: seam.key, id }] : [];
  });
  if (back.length > 0) {
    // Each link is made on the tank returned by the previous one, so all of them end up in a
    // single edit.
    const act = editTank(site, `put ${back.length} welds back on`, (one) =>
      back.reduce((next, { key, id }) => linkSeam(next, key, id), one),
    );
    return { ...act, weld: back.map(({ id }) => id) };
  }
  // The story takes several calls: the top course goes, then a course is added while unplaced
  // welds wait, and a later call finds the free seams and links them.
  return off.length > 0 ? grow(site, 'top') : shrink(site, tank.courses.length - 1);
};

/**
 * Repeating an entry raises its chance. The acts that need several calls to complete are repeated,
 * the others stand once.
 */
const WITH_TANKS: readonly DoAct[] = [
  ...Array<DoAct>(12).fill(filmOfBoth), // one requests a film, the next ones report it
  (site) => grow(site, site.pick(['top', 'bottom'])),
  (site) => shrink(site, site.pick([...site.tank.courses.keys()])),
  ...Array<DoAct>(4).fill(rebuildTop),
  function opening(site) {
    const layout = layoutOf(site.tank);
    const { pts: [start] = [] } = seamByKey(layout).get(seamOf(site)) ?? {};
    // The start of the weld's seam is turned into an angle around the lowest course, so that the
    // manhole lands on that seam. A weld without a seam on this tank gives angle 10.
    const angle = start ? angleAt(start.x, layout.courses[0]?.length ?? 0) : 10; // mostly on a vertical seam
    const size = site.pick([200, 600]);
    const place = { elevation: 900, pos: { mode: 'angle', angle } };
    // The opening may well cut a seam, so this is accepted from the start.
    const manhole = { id: newId('o'), tag: 'M1', type: 'manhole', size, ...place, onSeamAccepted: true };
    return editTank(site, 'add or remove the manhole of', (tank) => ({
      ...tank,
      openings: tank.openings.length > 0 ? [] : [normalizeOpening(manhole, 0) as TankOpening],
    }));
  },
  function moveOpening(site) {
    const [by, size] = [site.pick([-600, 100, 600]), site.pick([200, 600])];
    // Height 300 is the floor: from 900, lowering by 600 gives 300, and lowering again leaves it
    // there.
    return editTank(site, `raise the manhole by ${by}, now of ${size}, of`, (tank) => ({
      ...tank,
      openings: tank.openings.map((one) => ({ ...one, elevation: Math.max(300, one.elevation + by), size })),
    }));
  },
  function correctThickness(site) {
    const thickness = site.pick([7, 8, 11, 12, 14]);
    // Zero comes twice, so correcting the whole tank is likelier: with three courses the choice is
    // among 0, 0, 1 and 2.
    const from = site.pick([0, ...site.tank.courses.keys()]);
    return editTank(site, `correct the thickness to ${thickness} from course ${from} on of`, (tank) => ({
      ...tank,
      courses: tank.courses.map((course, at) => (at < from ? course : { ...course, thickness })),
    }));
  },
  function correctStandard(site) {
    const standard = site.pick(STANDARDS);
    return editTank(site, `correct the standard to ${standard} of`, (tank) => ({ ...tank, standard }));
  },
  function count(site) {
    return editTank(site, 'count from the other end of', (tank) => ({
      ...tank,
      numbering: tank.numbering === 'top' ? 'bottom' : 'top',
    }));
  },
  function renumberByScheme(site) {
    const { project, tank, pick } = site;
    // The layout and links from before the change are handed over, so that the old numbers can be
    // told from the new ones.
    const [before, links] = [layoutOf(tank), linksOf(project, tank)];
    const next = applySchemeChange(
      { tank, welds: project.welds },
      {
        scheme: { ...SEQUENTIAL_DEFAULT, preset: pick(['sequential', 'course']), prefix: pick(['S-', 'T-']) },
        mode: pick(['rename', 'newOnly']),
        ...{ before, buildLayout, linkOf: (key: string) => links.bySeam.get(key)?.id },
      },
    );
    const act = editTank(site, 'number anew', () => next.tank);
    // `editTank` is given only the tank, so the renumbered welds have to be set here as well, or
    // tank and welds would disagree.
    return { ...act, next: { ...act.next, welds: next.welds } };
  },
  function another({ project, pick }) {
    const id = newTankId(project);
    const tag = newId('T');
    const [like] = tanksOf(project);
    const tank = pick([smallTank(8, pick([1, 2]), { id, tag }), like && copyTankDefinition(like, tag, id)]);
    // A second tank is the most there will be.
    return tanksOf(project).length > 1 || !tank ? undefined : { name: `add ${id}`, next: addTank(project, tank) };
  },
  function dismantle({ project, tank }) {
    return { name: `remove ${tank.id}`, next: removeTank(project, tank.id) };
  },
  function askByHand(site) {
    const [key, pos] = [seamOf(site), site.pick([300, 700])];
    const act = editTank(site, `ask for a film on ${site.weld.weldNo} of`, (tank) =>
      addUserMark(tank, key, { extent: 'spot', pos, at: `${site.today}T08:00:00.000Z` }),
    );
    // A film by hand is only asked for on seams whose key starts with `V:`; otherwise the prepared
    // edit is dropped.
    return key.startsWith('V:') ? act : undefined;
  },
  function askAcross(site) {
    const layout = layoutOf(site.tank);
    // Found only when the weld's seam is the `v` of a junction; otherwise there is no act.
    const junction = junctions(layout).find(({ v }) => v === seamOf(site));
    return (
      junction &&
      editTank(site, `ask for a junction film on ${site.weld.weldNo} of`, (tank) =>
        addJunctionMark(tank, layout, junction, 'AY', `${site.today}T08:00:00.000Z`),
      )
    );
  },
  function move(site) {
    const film = site.pick(filmsOf(site));
    if (!film) return undefined;
    // Moves the film by 60 along the same seam, counting from 0 when it has no position.
    const act = editTank(site, `move ${film.filmId} of`, (tank) =>
      moveMark(tank, film.key, film.seam, (film.pos ?? 0) + 60),
    );
    // A film that already has a result is named by that result, otherwise by the key of its mark.
    return { ...act, film: film.resultId ?? film.key, isAlong: true };
  },
  function dismiss(site) {
    const film = site.pick(filmsOf(site));
    if (!film) return undefined;
    const act = editTank(site, `dismiss ${film.filmId} of`, (tank) => dismissMark(tank, film.key, 'x'));
    return { ...act, film: film.key };
  },
  function listOfFilms(site) {
    const mark = site.pick(filmsOf(site).filter(({ method, status }) => method === 'RT' && status !== 'dismissed'));
    const weld = mark && weldsThere(linksOf(site.project, site.tank), mark).at(-1);
    // Left out are marks without a film number, marks that wait for a retest and welds that are
    // cut out, since a plain result could not stand for those.
    if (!weld || !mark?.filmId || mark.awaitsRetest || isCutOut(weld)) return undefined;
    const { filmId: location } = mark;
    const result = site.pick(['accept', 'accept', 'reject'] as const);
    const film = {
      id: newId('n'),
      location,
      result,
      cycle: currentCycle(weld),
      date: site.today,
      reportNo: newId('R'),
    };
    // The result goes to one weld and carries the film number as its location. No link to the mark
    // is stored here; `named` in the act tells which mark is meant.
    const next = editWelds(site.project, [weld.id], (one) => addResult(one, 'RT', film));
    return {
      name: `a list has ${film.id} ${result} as ${location} of ${site.tank.id}`,
      next,
      film: mark.key,
      named: { film: film.id, mark },
    };
  },
  function chooseFilm(site) {
    const rules = tankRulesOf(site.project, site.tank);
    const mark = site.pick(filmsOf(site));
    // The list of candidates can be empty, and then there is nothing to choose.
    const film = mark && site.pick(filmsToChoose(rules, mark));
    if (!film) return undefined;
    const act = editTank(site, `${film.id} is ${mark.filmId} of`, (tank) => withChosenFilm(tank, rules, mark, film));
    return { ...act, isChoice: true };
  },
  function chooseRepaired(site) {
    // The fallback covers a weld without retests, where `pick` gets an empty list.
    const { film, marks = [] } = site.pick(retestsOf(tankRulesOf(site.project, site.tank).plan, site.weld)) ?? {};
    const mark = site.pick(marks);
    if (!film || !mark) return undefined;
    // Ties the repeated film to one of the marks it could be about, drawn at random from the
    // candidates.
    const act = editTank(site, `${film.id} is about ${mark.filmId} of`, (tank) => linkRetest(tank, mark.key, film.id));
    return { ...act, film: film.id };
  },
];
