// For tests: what people do on a site with tanks, one act at a time, chosen at random. Here stands what they do with welds and
// their results, in `siteTankActs.ts` what they do with the tanks.
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import { duplicateWelds, removeWelds, replaceWeld } from '#model/weldlog/edits/weldList.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtMethod, newWeld, type Verdict, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addWeldsToRequest } from '#model/weldlog/requests/addWelds.ts';
import { askedAnew, isRowInDoubt, updateRequestItem } from '#model/weldlog/requests/answers.ts';
import { carryOver, carryOverSuggestions } from '#model/weldlog/requests/carryOver.ts';
import { removeRequest, removeRequestItem } from '#model/weldlog/requests/removal.ts';
import { createRequest } from '#model/weldlog/requests/requestList.ts';
import { filmShown, openRowsOf } from '#model/weldlog/status/openRows.ts';
import { needsRepair } from '#model/weldlog/status/tankGates.ts';
import { addRepair, addResult, editRepair, editResult } from '#model/weldlog/status/weldResults.ts';
import { currentCycle } from '#model/weldlog/status/weldStatus.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { linkSeam } from '../links/seamEdits.ts';
import { addRequestMarks } from '../marks/addedMarks.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import type { CourseMapping } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

/**
 * One step of a random history. The test settles `next` against the project before it and compares
 * the two. The optional fields own up to what the act means to change, or say where a film must
 * lie afterwards. An act that moves a weld to another seam without naming it in `weld` is
 * therefore reported as a fault.
 */
export interface Act {
  name: string;
  /**
   * The project straight after the act, before requests, links and marks have followed it. An act
   * needn't bring those into line itself.
   */
  next: WeldLogProject;
  /** The weld that it places itself, or several. */
  weld?: string | readonly string[];
  /** The result of the film that it gives another place, or the key of its mark before it is taken. */
  film?: string | undefined;
  /** It moves that film along its seam. */
  isAlong?: true;
  /** It says which film is which: they change places and numbers. */
  isChoice?: true;
  /** A new result says of which film it tells. */
  named?: { film: string; mark: PlannedMark };
  /** Where the courses of a tank have gone. */
  moved?: { tank: string; mapping: CourseMapping };
}

export interface Site {
  project: WeldLogProject;
  /** Texts of today come after those of all days before. */
  today: string;
  /**
   * Several acts hand it a list that may turn out empty, and then treat undefined as nothing to
   * do, although the type doesn't say so. An entry that stands in a list twice is a weight:
   * `[today, today, '2026-03-01']` gives today in two of three cases if the choice is even.
   */
  pick<One>(from: readonly One[]): One;
  tank: TankDefinition;
  /** One of the last welds. */
  weld: WeldRecord;
}

/** Undefined when there is nothing to do it with. */
export type DoAct = (site: Site) => Act | undefined;

/**
 * Shared by all kinds of ids and not reset between histories, so no two ids of a run are alike:
 * after `w0000001` comes `n0000002`. An act that is given up has used up its ids all the same. The
 * zeros in front keep the ids of one kind in the order of their making when they are sorted as
 * text.
 */
let count = 0;
export const newId = (kind: string) => `${kind}${String(++count).padStart(7, '0')}`;

/**
 * The tank is found by identity, not by its id. It has to be the very object that
 * `tanksOf(project)` gives, or the edit reaches no tank and the project goes on without it.
 */
export const editTank = (
  { project, tank }: Site,
  name: string,
  edit: (tank: TankDefinition) => TankDefinition,
): Act => ({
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
/**
 * Undefined when the weld lies on no seam of this tank, which is common, as tank and weld of a
 * site needn't belong together. The acts that need a seam give up then.
 */
const seamOf = ({ project, tank, weld }: Site) => linksOf(project, tank).seamOfWeld.get(weld.id);

const weldSeam: DoAct = (site) => {
  const { project, tank, pick, today } = site;
  const { seams, segments } = layoutOf(tank);
  // Long seams are offered plate by plate here; `weldAcross` is what welds one as a whole. A place
  // counts as free when no weld is linked to its own key.
  const places = [...seams.filter(({ kind }) => kind === 'V' || kind === 'N'), ...segments].filter(
    ({ key }) => !linksOf(project, tank).bySeam.has(key),
  );
  if (places.length === 0) return undefined;
  const { key, code } = pick(places);
  const date = pick([today, today, '2026-03-01']); // logged late
  const weld = newWeld({
    id: newId('w'),
    weldNo: code,
    date,
    welders: pick(['A', 'B']),
    tankId: tank.id,
    ndtRequired: pick([[], [], ['RT']]), // by its own record, whatever the rules ask for
  });
  const act = editTank(site, `weld ${code} on`, (one) => linkSeam(one, key, weld.id));
  // The tank already refers to the new weld, which joins the list only here. The list is built
  // from the project before the act, so anything that an edit of the tank did to the welds would
  // be lost.
  return { ...act, next: { ...act.next, welds: [...project.welds, weld] }, weld: weld.id };
};

/** The seam where the last vertical one ends, whole or plate by plate: their film lies on both. */
const weldAcross: DoAct = (site) => {
  const { project, tank, today, pick } = site;
  const { bySeam } = linksOf(project, tank);
  const { seams, segments } = layoutOf(tank);
  // The key of the vertical seam gives the course: one that starts with `V:2:` leads to `H:2`. A
  // weld that lies on no vertical seam gives `H:undefined`, which fits no seam, and so the act is
  // given up below.
  const across = `H:${/^V:(\d+):/.exec(seamOf(site) ?? '')?.[1]}`;
  const segment = segments.find(({ key, seam }) => seam === across && !bySeam.has(key));
  // Either place may be undefined because it is welded already. If that one is picked, the act is
  // given up even though the other is free.
  const place = pick([segment, segment, seams.find(({ key }) => key === across && !bySeam.has(key))]);
  if (!place) return undefined;
  const date = pick([today, today, '2026-03-01']);
  const weld = newWeld({ id: newId('w'), weldNo: place.code, date, welders: 'A', tankId: tank.id });
  const act = editTank(site, `weld ${place.code} across on`, (one) => linkSeam(one, place.key, weld.id));
  return { ...act, next: { ...act.next, welds: [...project.welds, weld] }, weld: weld.id };
};

/**
 * The verdict is picked when the act is done, not when the list of acts is built, so one entry can
 * give different verdicts.
 */
const examine =
  (method: NdtMethod, results: readonly Verdict[]): DoAct =>
  (site) => {
    const result = site.pick(results);
    return editWeld(site, `${method} ${result}`, (weld) => {
      const reportNo = newId('R');
      // The cycle is counted from the weld as it stands. A film entered after a repair thus
      // belongs to the time after that repair, while the earlier ones keep their cycle.
      const added = { id: newId('n'), method, cycle: currentCycle(weld), result, date: site.today, reportNo };
      return { ...weld, ndt: [...weld.ndt, added] };
    });
  };

export const WELD: readonly DoAct[] = [weldSeam, weldSeam, weldAcross];
export const TAKE_FILM: readonly DoAct[] = [
  examine('RT', ['accept', 'accept', 'reject', 'pending']),
  examine('RT', ['accept', 'reject']),
];
export const MOSTLY: readonly DoAct[] = [
  ...WELD,
  examine('VT', ['accept']),
  ...TAKE_FILM,
  (site) => {
    const date = site.pick([site.today, site.today, undefined]);
    const act = editWeld(site, `repair on ${date}`, (weld) => addRepair(weld, date ? { date } : {}));
    // The act is built first and dropped here if nothing on the weld needs a repair. That does no
    // harm, since edits return a new project and leave that of the site as it was.
    return needsRepair(site.project, site.weld) ? act : undefined;
  },
];

/** One of its films gets another verdict, in its place. */
const corrected =
  (from: Verdict, results: readonly Verdict[]): DoAct =>
  (site) => {
    const result = site.pick(results);
    const film = site.pick(site.weld.ndt.filter((one) => one.method === 'RT' && one.result === from));
    // The changed result keeps its place, id, cycle, day and report number; only the verdict
    // differs. Without a matching film nothing is replaced, and the next line gives the act up.
    const ndt = site.weld.ndt.map((one) => (one === film ? { ...one, result } : one));
    return film && editWeld(site, `correct ${film.id} to ${result}`, (weld) => ({ ...weld, ndt }));
  };

const filmIn = ({ weld, pick }: Site) => pick(weld.ndt.filter(({ method }) => method === 'RT'));

/** What is told of a film or a repair later than it was done. */
const LATE: readonly DoAct[] = [
  function filmOfBefore(site) {
    const { date } = filmIn(site) ?? {};
    // Made outside the edit because two calls need it: one enters the result without a verdict,
    // the other finds it again by this id and adds verdict and report.
    const id = newId('n');
    const result = site.pick(['accept', 'accept', 'reject'] as const);
    const act = editWeld(site, `RT of ${date} ${result} in the drawer`, (weld) =>
      editResult(addResult(weld, 'RT', { id, ...(date && { date }) }), id, { result, reportNo: newId('R') }),
    );
    return date ? act : undefined;
  },
  function typedVerdict(site) {
    return editWeld(
      site,
      'Kabul typed',
      (weld) => COLUMN_BY_KEY.get('RT.result')?.set?.(weld, 'Kabul', makeCtx(site.project, 'tr')) ?? weld,
    );
  },
  function typedDay(site) {
    // The day of any result of the weld, or today when it has none or the picked one bears no day.
    // The act counts only if some RT film still lacks its day, as checked at the end.
    const { date = site.today } = site.pick(site.weld.ndt) ?? {};
    const films = site.weld.ndt.filter((one) => one.method === 'RT' && !one.date);
    const act = editWeld(
      site,
      `${date} typed`,
      (weld) => COLUMN_BY_KEY.get('RT.date')?.set?.(weld, date, makeCtx(site.project, 'tr')) ?? weld,
    );
    return films.length > 0 ? act : undefined;
  },
  function cycle(site) {
    const film = filmIn(site);
    // All cycles that the weld can have: with two repairs 0, 1 and 2, without any only 0. The film
    // may be put into the cycle where it already is.
    const to = site.pick([...site.weld.repairs.keys(), site.weld.repairs.length]);
    return film && editWeld(site, `${film.id} to cycle ${to}`, (weld) => editResult(weld, film.id, { cycle: to }));
  },
  function dayOfFilm(site) {
    const film = filmIn(site);
    const date = site.pick([site.today, '2026-03-01', ...site.project.welds.flatMap((one) => one.date || [])]);
    const act = film && editWeld(site, `${film.id} was on ${date}`, (weld) => editResult(weld, film.id, { date }));
    // Naming the film lets the checks accept that its new day gives it another place.
    return act && { ...act, film: film.id };
  },
  function dayOfRepair(site) {
    const { id } = site.pick(site.weld.repairs) ?? {};
    const date = site.pick([site.today, ...site.weld.ndt.flatMap((one) => one.date ?? [])]);
    return id ? editWeld(site, `${id} was on ${date}`, (weld) => editRepair(weld, id, { date })) : undefined;
  },
  function deleteResult(site) {
    const film = filmIn(site);
    const ndt = site.weld.ndt.filter((one) => one !== film);
    return film && editWeld(site, `delete ${film.id}`, (weld) => ({ ...weld, ndt }));
  },
];

export const SELDOM: readonly DoAct[] = [
  ...LATE,
  /** The accepted ones lie beside the first reject. */
  function filmsWithRejects(site) {
    // Added one after the other, so that each result finds those before it on the weld. The order
    // matters: a reject has to be there before the accepted ones can lie beside it.
    const results = ['reject', 'accept', 'accept', 'reject'] as const;
    return editWeld(site, 'RT of two rejects', (weld) =>
      results.reduce(
        (next, result) => addResult(next, 'RT', { id: newId('n'), result, date: site.today, reportNo: newId('R') }),
        weld,
      ),
    );
  },
  corrected('accept', ['reject']),
  corrected('reject', ['accept']),
  corrected('pending', ['accept', 'reject']),
  corrected('pending', ['reject']),
  function renumber(site) {
    // The number may already belong to another weld, so this can also mix up two welds. The weld
    // is named in the act because it may change its seam with its number.
    const weldNo = site.pick(['V1-01', 'V1-02', 'V2-01', 'H1-01', 'X']);
    return { ...editWeld(site, `to ${weldNo} renumber`, (weld) => ({ ...weld, weldNo })), weld: site.weld.id };
  },
  function slideNumbers({ project, weld }) {
    const welds = project.welds.filter(({ tankId }) => tankId === weld.tankId).slice(-3);
    // Each weld takes the number of the next, and the last that of the first: V1-01, V1-02, H1-01
    // become V1-02, H1-01, V1-01. The numbers are read from the list before the act, not from
    // `last`, or the first one would be lost on the way round.
    const next = welds.reduce((last, { id }, at) => {
      const { weldNo = '' } = welds[(at + 1) % welds.length] ?? {};
      return editWelds(last, [id], (one) => ({ ...one, weldNo }));
    }, project);
    return { name: `slide the numbers of ${welds.map(({ weldNo }) => weldNo)}`, next, weld: welds.map(({ id }) => id) };
  },
  function remove({ project, weld }) {
    return { name: `delete ${weld.weldNo}`, next: removeWelds(project, [weld.id]) };
  },
  function copy({ project, weld }) {
    return { name: `copy ${weld.weldNo}`, next: duplicateWelds(project, [weld.id]) };
  },
  function unlink(site) {
    const key = seamOf(site);
    const act = editTank(site, `take ${site.weld.weldNo} off`, (tank) => linkSeam(tank, key ?? '', undefined));
    return key ? { ...act, weld: site.weld.id } : undefined;
  },
  function putOn(site) {
    const { project, tank, weld, pick } = site;
    const { key } = pick(layoutOf(tank).seams.filter(({ kind }) => kind === 'V')) ?? {};
    const act = editTank(site, `put ${weld.weldNo} on ${key} of`, (one) => linkSeam(one, key ?? '', weld.id));
    // A weld without a tank of its own counts as one of the project's tank. The seam may already
    // bear another weld, as free places aren't looked for here.
    return key && (weld.tankId ?? project.tank?.id) === tank.id ? { ...act, weld: weld.id } : undefined;
  },
  function toTank(site) {
    return {
      ...editWeld(site, `to ${site.tank.id}`, (weld) => ({ ...weld, tankId: site.tank.id })),
      weld: site.weld.id,
    };
  },
  function cutOut({ project, weld }) {
    if (!needsRepair(project, weld)) return undefined;
    // The cut is recorded before the weld is replaced, so `replaceWeld` starts from a record that
    // already says so.
    const cut = editWelds(project, [weld.id], (one) => addRepair(one, { cutOut: true }));
    return { name: `cut out ${weld.weldNo}`, next: replaceWeld(cut, weld.id, '').project, weld: weld.id };
  },
  function requestOnMap(site) {
    // The request comes first because the marks bear its number. The tank is then edited in the
    // project that holds the request, and the weld gets its row last, when the marks are there.
    const { project, request } = createRequest(site.project, site.today, { id: newId('q') });
    const key = seamOf(site);
    const act = editTank({ ...site, project }, `request RT of ${site.weld.weldNo} on`, (tank) =>
      addRequestMarks(tank, key ?? '', ['RT'], request.no, `${site.today}T08:00:00.000Z`),
    );
    return key
      ? { ...act, next: addWeldsToRequest(act.next, request.id, [site.weld.id], { method: 'RT' }) }
      : undefined;
  },
  function request({ project, weld, today, pick }) {
    const { project: next, request } = createRequest(project, today, { id: newId('q') });
    const method = pick([undefined, 'RT', 'UT', 'PT'] as const);
    const asked = addWeldsToRequest(next, request.id, [weld.id], { method });
    const carried = carryOver(next, request.id, carryOverSuggestions(next, today));
    // Both ways start from the same new request, and one is thrown away. The name speaks of the
    // weld even where open rows were carried over instead.
    return { name: `request ${method} of ${weld.weldNo}`, next: pick([asked, carried]) };
  },
  function requestAll({ project, today }) {
    const { project: next, request } = createRequest(project, today, { id: newId('q') });
    const welds = project.welds.slice(-4).filter((weld) => openRowsOf(project, weld).length === 0);
    const ids = welds.map(({ id }) => id);
    return { name: 'request RT of the last four', next: addWeldsToRequest(next, request.id, ids, { method: 'RT' }) };
  },
  function answerAll({ project, pick, today }) {
    const { id = '', items = [] } = project.requests.at(-1) ?? {};
    const rows = items.filter(({ done }) => done !== 'yes');
    const result = pick(['accept', 'accept', 'reject'] as const);
    const told = { done: 'yes', result, reportNo: newId('R') } as const;
    // Each answer builds on the project that the one before has left; starting each from `project`
    // would keep just the last. Rows marked `no` are answered as well, and all share one report
    // number.
    const next = rows.reduce((last, row) => updateRequestItem(last, id, row.id, told, today), project);
    return { name: `answer all ${result}`, next };
  },
  function answerInLog({ project, pick, today }) {
    const items = project.requests.at(-1)?.items ?? [];
    const [result, reportNo] = [pick(['accept', 'reject'] as const), newId('R')];
    // The films go into the records of the welds and name no row. The rows themselves stay open
    // here, and it is left to the settling after the act to connect them. Rows marked `no` are
    // passed over.
    const next = editWelds(
      project,
      items.flatMap(({ weldId, done }) => (done === '' ? weldId : [])),
      (weld) => {
        const film = {
          id: newId('n'),
          method: 'RT',
          cycle: currentCycle(weld),
          result,
          date: today,
          reportNo,
        } as const;
        return { ...weld, ndt: [...weld.ndt, film] };
      },
    );
    return { name: `answer all ${result} in the log`, next };
  },
  answer({ done: 'yes', result: 'accept' }),
  answer({ done: 'yes', result: 'reject' }),
  answer({ done: 'no' }),
  function withdraw({ project, pick }) {
    const { id = '', items = [] } = pick(project.requests) ?? {};
    const row = pick(items)?.id ?? '';
    return {
      name: 'take a request back',
      next: pick([removeRequest(project, id), removeRequestItem(project, id, row)]),
    };
  },
];

/**
 * A declaration and not a constant, because `SELDOM` above calls it while the module is still
 * loading.
 */
function answer(patch: object): DoAct {
  return ({ project, today, pick }) => {
    const { id = '', items = [] } = pick(project.requests) ?? {};
    // A row that is already answered can come up again, provided this answer would leave it in
    // doubt.
    const row = pick(items.filter((item) => item.done !== 'yes' || isRowInDoubt(project, item, patch)));
    if (!row) return undefined;
    const isInDoubt = isRowInDoubt(project, row, patch);
    const isAnew = isInDoubt && pick([true, false]);
    const isFirst = row.result === '' && !filmShown(project, row);
    const before = isAnew ? undefined : row.cycle;
    // When in doubt, the row is asked anew if the answer is meant for after the repair, or if it
    // already has a result or shows a film. A first answer from before the repair needs no new
    // row: it gets the cycle of the row below instead.
    const asked = isInDoubt && (isAnew || !isFirst) ? askedAnew(project, row, before) : project;
    const told = {
      ...patch,
      ...('result' in patch && { reportNo: newId('R') }),
      ...(isInDoubt && !isAnew && { cycle: row.cycle }),
    };
    // The values are joined by a comma, as in `answer yes,accept of before the repair`.
    const name = `answer ${Object.values(patch)}${isInDoubt ? ` of ${isAnew ? 'after' : 'before'} the repair` : ''}`;
    return { name, next: updateRequestItem(asked, id, row.id, told, today) };
  };
}
