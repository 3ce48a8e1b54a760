// For tests: what people do on a site with tanks, one act at a time, chosen at random.
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import { removeWelds, replaceWeld } from '#model/weldlog/edits/weldList.ts';
import { newRequest, newRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtMethod, newWeld, type Verdict, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { needsRepair } from '#model/weldlog/status/tankGates.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { addTank, newTankId, removeTank, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { addCourse, removeCourse } from '../courses/courseEdits.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { linkSeam } from '../links/seamEdits.ts';
import { addRequestMarks } from '../marks/addedMarks.ts';
import { isFilm } from '../marks/films.ts';
import { dismissMark, moveMark } from '../marks/markState.ts';
import { addUserMark } from '../marks/storedMarks.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import type { CourseMapping } from '../record/keys.ts';
import { normalizeOpening, type TankOpening } from '../record/opening.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.ts';

export interface Act {
  name: string;
  next: WeldLogProject;
  /** The weld that it places itself, if it is about one. */
  weld?: string;
  /** The result of the film that it moves. */
  film?: string | undefined;
  /** Where the courses of a tank have gone. */
  moved?: { tank: string; mapping: CourseMapping };
}

interface Site {
  project: WeldLogProject;
  /** Texts of today come after those of all days before. */
  today: string;
  pick<One>(from: readonly One[]): One;
  tank: TankDefinition;
  /** One of the last welds. */
  weld: WeldRecord;
}

let count = 0;
const newId = (kind: string) => `${kind}${String(++count).padStart(7, '0')}`;

const smallTank = (thickness: number, courses: number, over: Partial<TankDefinition>) =>
  defaultTank({
    diameter: 12_732,
    courses: Array.from({ length: courses }, (_, at) =>
      trialCourse({ thickness, plateCount: 4, startOffset: at % 2 ? 5000 : 0 }),
    ),
    ...over,
  });

export function newSite(random: () => number): WeldLogProject {
  const pick = pickBy(random);
  const over = {
    standard: pick(['API650', 'API650', 'API620', 'EN14015'] as const),
    numbering: pick(['bottom', 'top'] as const),
    build: pick(['classic', 'jacking'] as const),
  };
  return withTanks(newProject('P', { id: newId('p') }), [smallTank(pick([8, 12, 30]), pick([1, 2, 3]), over)]);
}

const pickBy =
  (random: () => number) =>
  <One>(from: readonly One[]): One =>
    from[Math.floor(random() * from.length)] as One;

/** Undefined when there is nothing to do it with. */
export function nextAct(project: WeldLogProject, random: () => number, step: number): Act | undefined {
  const pick = pickBy(random);
  const [tank, weld] = [pick(tanksOf(project)), pick(project.welds.slice(-3))];
  const site = { project, pick, tank, weld, today: `2026-03-${10 + step}` };
  const act = pick([...MOSTLY, ...MOSTLY, ...SELDOM]);
  const next = tank && (weld || act === weldSeam) ? act(site) : undefined;
  return next?.next === project ? undefined : next;
}

type DoAct = (site: Site) => Act | undefined;

const editTank = ({ project, tank }: Site, name: string, edit: (tank: TankDefinition) => TankDefinition): Act => ({
  name: `${name} ${tank.id}`,
  next: withTanks(
    project,
    tanksOf(project).map((one) => (one === tank ? edit(one) : one)),
  ),
});
const editWeld = ({ project, weld }: Site, name: string, edit: (weld: WeldRecord) => WeldRecord): Act => ({
  name: `${name} ${weld.weldNo}`,
  next: editWelds(project, [weld.id], edit),
});
const seamOf = ({ project, tank, weld }: Site) => linksOf(project, tank).seamOfWeld.get(weld.id);

const weldSeam: DoAct = (site) => {
  const { project, tank, pick, today } = site;
  const { seams, segments } = layoutOf(tank);
  const places = [...seams.filter(({ kind }) => kind === 'V' || kind === 'N'), ...segments].filter(
    ({ key }) => !linksOf(project, tank).bySeam.has(key),
  );
  if (places.length === 0) return undefined;
  const { key, code } = pick(places);
  const weld = newWeld({ id: newId('w'), weldNo: code, date: today, welders: pick(['A', 'B']), tankId: tank.id });
  const act = editTank(site, `weld ${code} on`, (one) => linkSeam(one, key, weld.id));
  return { ...act, next: { ...act.next, welds: [...project.welds, weld] }, weld: weld.id };
};

const examine =
  (method: NdtMethod, results: readonly Verdict[]): DoAct =>
  (site) => {
    const result = site.pick(results);
    return editWeld(site, `${method} ${result}`, (weld) => {
      const added = { id: newId('n'), method, cycle: weld.repairs.length, result, date: site.today };
      return { ...weld, ndt: [...weld.ndt, added] };
    });
  };

const MOSTLY: readonly DoAct[] = [
  weldSeam,
  weldSeam,
  examine('VT', ['accept']),
  examine('RT', ['accept', 'accept', 'reject', 'pending']),
  examine('RT', ['accept', 'reject']),
  (site) => (needsRepair(site.project, site.weld) ? editWeld(site, 'repair', (weld) => addRepair(weld)) : undefined),
];

const SELDOM: readonly DoAct[] = [
  function correct(site) {
    const film = site.pick(site.weld.ndt.filter(({ method }) => method === 'RT'));
    const result = film?.result === 'accept' ? 'reject' : 'accept';
    // The answer to a request does so, too: its verdict comes last.
    return editWeld(site, `correct to ${result}`, (weld) => ({
      ...weld,
      ndt: film ? [...weld.ndt.filter((one) => one !== film), { ...film, result }] : weld.ndt,
    }));
  },
  function renumber(site) {
    const weldNo = site.pick(['V1-01', 'V1-02', 'V2-01', 'H1-01', 'X']);
    return { ...editWeld(site, `to ${weldNo} renumber`, (weld) => ({ ...weld, weldNo })), weld: site.weld.id };
  },
  function remove({ project, weld }) {
    return { name: `delete ${weld.weldNo}`, next: removeWelds(project, [weld.id]) };
  },
  function unlink(site) {
    const key = seamOf(site);
    const act = editTank(site, `take ${site.weld.weldNo} off`, (tank) => linkSeam(tank, key ?? '', undefined));
    return key ? { ...act, weld: site.weld.id } : undefined;
  },
  function cutOut({ project, weld }) {
    if (!needsRepair(project, weld)) return undefined;
    const cut = editWelds(project, [weld.id], (one) => addRepair(one, { cutOut: true }));
    return { name: `cut out ${weld.weldNo}`, next: replaceWeld(cut, weld.id, '').project, weld: weld.id };
  },
  function grow(site) {
    const where = site.pick(['top', 'bottom'] as const);
    const mapping: CourseMapping = (_, index) => (where === 'top' ? index : index + 1);
    const act = editTank(site, `add a course at the ${where} of`, (tank) => addCourse(tank, where));
    return site.tank.courses.length > 3 ? undefined : { ...act, moved: { tank: site.tank.id, mapping } };
  },
  function shrink(site) {
    const gone = site.pick([...site.tank.courses.keys()]);
    const mapping: CourseMapping = (family, index) => {
      const isGone = index === gone || ((family === 'H' || family === 'HS') && index === gone - 1);
      return isGone ? undefined : index > gone ? index - 1 : index;
    };
    const act = editTank(site, `remove course ${gone} of`, (tank) => removeCourse(tank, gone, ''));
    return site.tank.courses.length < 2 ? undefined : { ...act, moved: { tank: site.tank.id, mapping } };
  },
  function opening(site) {
    const pos = { mode: 'angle', angle: site.pick([10, 100, 200, 300]) };
    const manhole = { id: newId('o'), tag: 'M1', type: 'manhole', size: 600, elevation: 900, pos };
    return editTank(site, 'add or remove the manhole of', (tank) => ({
      ...tank,
      openings: tank.openings.length > 0 ? [] : [normalizeOpening(manhole, 0) as TankOpening],
    }));
  },
  function count(site) {
    return editTank(site, 'count from the other end of', (tank) => ({
      ...tank,
      numbering: tank.numbering === 'top' ? 'bottom' : 'top',
    }));
  },
  function another({ project, pick }) {
    const id = newTankId(project);
    const tank = smallTank(8, pick([1, 2]), { id, tag: newId('T') });
    return tanksOf(project).length > 1 ? undefined : { name: `add ${id}`, next: addTank(project, tank) };
  },
  function dismantle({ project, tank }) {
    return { name: `remove ${tank.id}`, next: removeTank(project, tank.id) };
  },
  function request(site) {
    const [key, no] = [seamOf(site), newId('NDT-')];
    const row = newRequestItem({ weldId: site.weld.id });
    const act = editTank(site, `request RT of ${site.weld.weldNo} on`, (tank) =>
      addRequestMarks(tank, key ?? '', ['RT'], no, `${site.today}T08:00:00.000Z`),
    );
    const requests = [...site.project.requests, newRequest({ id: no, no, date: site.today, items: [row] })];
    return key ? { ...act, next: { ...act.next, requests } } : undefined;
  },
  function withdraw({ project }) {
    return { name: 'delete a request', next: { ...project, requests: project.requests.slice(1) } };
  },
  function askByHand(site) {
    const [key = '', pos] = [seamOf(site), site.pick([300, 700])];
    const act = editTank(site, `ask for a film on ${site.weld.weldNo} of`, (tank) =>
      addUserMark(tank, key, { extent: 'spot', pos, at: `${site.today}T08:00:00.000Z` }),
    );
    return key.startsWith('V:') ? act : undefined;
  },
  function move(site) {
    const film = site.pick(tankRulesOf(site.project, site.tank).plan.marks.filter(isFilm));
    if (!film) return undefined;
    const act = editTank(site, `move ${film.filmId} of`, (tank) =>
      moveMark(tank, film.key, film.seam, (film.pos ?? 0) + 60),
    );
    return { ...act, film: film.resultId };
  },
  function dismiss(site) {
    const film = site.pick(tankRulesOf(site.project, site.tank).plan.marks.filter(isFilm));
    return film && editTank(site, `dismiss ${film.filmId} of`, (tank) => dismissMark(tank, film.key, 'x'));
  },
];
