// A request and the results that it has brought say the same, whichever of them is corrected.
import { type Change, changed, changedIn, edited } from '#model/change.ts';
import { joined } from '#model/sheetTable.ts';
import { verdictText } from '../columns/columnKinds.ts';
import { editRequest, editWelds } from '../edits/projectEdits.ts';
import { isSameNo } from '../keys.ts';
import type { NdtRequest, NdtRequestItem } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtResult, WeldRecord } from '../record/weld.ts';
import { completedBy, filmShown, filmsAsked, filmsBefore, mayAnswer, resultOfRow } from '../status/openRows.ts';
import { requestRowsOf, weldsById } from '../status/projectIndex.ts';
import { currentCycle } from '../status/weldStatus.ts';
import { tanksOf } from '../tankViews.ts';

/** The results that answer a row, by its id. */
const answersIn = ({ ndt }: WeldRecord): ReadonlyMap<string, NdtResult> =>
  new Map(ndt.flatMap((one) => (one.requestItemId ? [[one.requestItemId, one]] : [])));

/** What a row says as long as nobody has found anything. */
export const NO_ANSWER = {
  result: '',
  reportNo: undefined,
  defects: undefined,
  location: undefined,
  resultNote: undefined,
  left: undefined,
} as const;

/** What can stand in a row before its verdict. */
export const BEFORE_VERDICT = ['reportNo', 'resultNote'] as const;

/** What a result says in its row. Without one the row is open. */
function answerOf(found: NdtResult | undefined): Change<NdtRequestItem> {
  if (!found) return { ...NO_ANSWER, done: '' };
  const { method, cycle, result, reportNo, defects, location, note } = found;
  const told = { method, cycle, reportNo, defects, location, resultNote: note };
  return result === 'pending' ? { ...told, result: '', left: BEFORE_VERDICT } : { ...told, result, left: undefined };
}

/** A row of a repair that is gone asks for the weld as it is now: an answer about that repair would reach no weld. */
const cycleOf = ({ cycle }: NdtRequestItem | NdtResult, weld: WeldRecord): number =>
  Math.min(cycle, currentCycle(weld));

/** The films that an edit of the log has entered in place of a row's answer. The row shows one of them. */
function filmsEntered(old: WeldRecord, weld: WeldRecord, item: NdtRequestItem, shown: string) {
  const known = new Map(old.ndt.map(({ id, result }) => [id, result]));
  const isNew = (one: NdtResult) => !one.requestItemId && known.get(one.id) !== one.result && mayAnswer(one, item);
  const films = weld.ndt.filter(isNew);
  return films.some(({ id }) => id === shown) ? films : [];
}

/** What a row says before the verdict is the film's, once one says it, and about no other. */
const givenTo = (films: readonly NdtResult[], { reportNo, resultNote }: NdtRequestItem): Change<NdtRequestItem> => ({
  reportNo: films.some((one) => isSameNo(one.reportNo, reportNo)) ? undefined : reportNo,
  resultNote: films.some(({ note }) => note === resultNote) ? undefined : resultNote,
});

const hasResult = ({ ndt }: WeldRecord, id: string): boolean => ndt.some((one) => one.id === id);

/** Once the film that a row has shown is gone, none takes its place that answers another row. */
function filmsOfOthers(before: WeldLogProject, weld: WeldRecord, item: NdtRequestItem): string[] {
  const rows = requestRowsOf(before, weld.id).map((row) => row.item);
  const shownIn = (row: NdtRequestItem | undefined) => row && filmShown(before, row)?.id;
  const lost = shownIn(rows.find(({ id }) => id === item.id));
  const films = weld.ndt.filter(({ method }) => method === item.method);
  if (!lost || films.some(({ id, result }) => id === lost && result !== 'pending')) return [];
  const answers = new Set(rows.map(shownIn));
  return films.flatMap(({ id }) => (id !== lost && answers.has(id) && !item.known?.includes(id) ? id : []));
}

/** The project after an edit: the rows whose results are different now say what these say. */
export function followResults(edit: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const completed = new Map<string, WeldRecord>();
  const corrected = new Map<string, NdtRequestItem>();
  for (const weld of edit.welds.filter((one, at) => one !== before.welds[at])) {
    const old = weldsById(before).get(weld.id);
    if (!old || (old.ndt === weld.ndt && old.repairs === weld.repairs)) continue;
    const [was, is] = [answersIn(old), answersIn(weld)];
    let { ndt } = weld;
    const gone: readonly (string | undefined)[] = old.ndt.flatMap(({ id }) => (hasResult(weld, id) ? [] : id));
    // A row is open again when its own answer is deleted, or the film that a tank has stored for it, whatever else was there.
    const isDeleted = (item: NdtRequestItem) =>
      gone.includes(resultOfRow(old, item)?.id) ||
      tanksOf(before).some((tank) => gone.includes(filmsAsked(tank).get(item.id)?.result));
    const left = filmsBefore(weld).filter((id) => hasResult(old, id));
    for (const { item } of requestRowsOf(edit, weld.id)) {
      const others = filmsOfOthers(before, weld, item);
      const answer = is.get(item.id);
      // A film of another method is not what the row has asked for. It may answer another one.
      const found = answer === was.get(item.id) || answer?.method === item.method ? answer : undefined;
      if (answer && !found) ndt = changedIn(ndt, answer.id, { requestItemId: undefined });
      // A row whose own answer was taken back says so already.
      const isNews = found !== was.get(item.id) && (answer || item.result !== '');
      const isBegun = item.result === '' && Boolean(item.reportNo || item.resultNote);
      const shown = isBegun ? filmShown(edit, item)?.id : undefined;
      const films = shown ? filmsEntered(old, weld, item, shown) : [];
      // Of several films nobody can tell which one the number is about, and it may be older than a repair.
      const [film] = films.length === 1 && films[0]?.cycle === item.cycle ? films : [];
      // Where the row has shown another film before, the number may be that one's.
      const isFirst = film && (filmShown(before, item)?.id ?? film.id) === film.id;
      if (isFirst) ndt = edited(ndt, (one) => (one.id === film.id ? completedBy(item, one) : one));
      const taken = ndt.filter(({ id }) => id === shown || films.some((one) => one.id === id));
      const next = changed(item, {
        ...(isBegun && givenTo(taken, item)),
        ...(isNews && answerOf(found)),
        cycle: cycleOf((isNews && found) || item, weld),
        ...(others.length > 0 && { known: [...(item.known ?? []), ...others] }),
        ...(gone.length > 0 && isDeleted(item) && { known: left }),
      });
      if (next !== item) corrected.set(item.id, next);
    }
    completed.set(weld.id, changed(weld, { ndt }));
  }
  const next = editWelds(edit, completed.keys(), (weld) => completed.get(weld.id) ?? weld);
  if (corrected.size === 0) return next;
  return withRows(next, (item) => corrected.get(item.id) ?? item);
}

/**
 * Edits the rows after the log. Where that tells a row another verdict, or more about its reject, the result was judged in the log:
 * it stays when the row goes.
 */
function withRows(project: WeldLogProject, follow: (item: NdtRequestItem) => NdtRequestItem): WeldLogProject {
  const judged = new Map<string | undefined, string>();
  const followed = (item: NdtRequestItem): NdtRequestItem => {
    const next = follow(item);
    const isMore = (['reportNo', 'defects', 'location', 'resultNote'] as const).some(
      (member) => next[member] && next[member] !== item[member],
    );
    if (next.result !== '' && (next.result !== item.result || (next.result === 'reject' && isMore)))
      judged.set(item.id, item.weldId);
    return next;
  };
  const next = changed(project, {
    requests: edited(project.requests, (request) => changed(request, { items: edited(request.items, followed) })),
  });
  const mark = (one: NdtResult) => (judged.has(one.requestItemId) ? changed(one, { judged: true }) : one);
  return editWelds(next, new Set(judged.values()), (weld) => changed(weld, { ndt: edited(weld.ndt, mark) }));
}

/** What a row has said of a film that the log doesn't have. Its note keeps it, in both languages as on the forms. */
function lostAnswer({ result, resultNote }: NdtRequestItem): Change<NdtRequestItem> {
  const verdict = joined(' / ', verdictText(result, 'tr') || result, verdictText(result, 'en'));
  return { result: '', resultNote: joined(' · ', resultNote, `${verdict}: kaynak kaydında yok / not in the weld log`) };
}

/**
 * A row that two computers have answered at the same moment has two results. Both stay, whatever becomes of the row, and it
 * says the reject.
 */
function withOneAnswer(weld: WeldRecord): WeldRecord {
  const answers = weld.ndt.filter(({ requestItemId }) => requestItemId);
  const rows = Map.groupBy(answers, ({ requestItemId }) => requestItemId);
  if (rows.size === answers.length) return weld;
  const settled = (one: NdtResult): NdtResult => {
    const both = rows.get(one.requestItemId) ?? [];
    if (both.length < 2) return one;
    const told = both.findLast(({ result }) => result === 'reject') ?? both.at(-1);
    return changed(one, one === told ? { judged: true } : { requestItemId: undefined });
  };
  return changed(weld, { ndt: weld.ndt.map(settled) });
}

/**
 * Files of earlier versions hold rows that still say what was corrected or deleted in the log, or name a repair that is gone.
 * What was deleted and entered again by hand agrees with its row.
 */
export function withRowsCorrected(read: WeldLogProject): WeldLogProject {
  const project = changed(read, { welds: edited(read.welds, withOneAnswer) });
  return withRows(project, (stored) => {
    const weld = weldsById(project).get(stored.weldId);
    const item = weld ? changed(stored, { cycle: cycleOf(stored, weld) }) : stored;
    if (!weld || item.done !== 'yes') return item;
    const own = resultOfRow(weld, item);
    const isAgain = ({ requestItemId, method, cycle, result }: NdtResult) =>
      !requestItemId && method === item.method && cycle === item.cycle && result === item.result;
    if (!own) return item.result === '' || weld.ndt.some(isAgain) ? item : changed(item, lostAnswer(item));
    const answer = answerOf(own);
    return answer.result === item.result ? item : changed(item, answer);
  });
}

/** Its results take over what changes at its head, unless somebody has corrected them there. */
export function changeRequest(
  project: WeldLogProject,
  id: string,
  edit: (request: NdtRequest) => NdtRequest,
): WeldLogProject {
  const next = editRequest(project, id, edit);
  const [before, now] = [project, next].map(({ requests }) => requests.find((one) => one.id === id));
  if (!before || !now || (before.date === now.date && before.company === now.company)) return next;
  const rows = new Set<string | undefined>(now.items.map((item) => item.id));
  const follow = (one: NdtResult): NdtResult =>
    changed(one, {
      ...(one.requestDate === before.date && { requestDate: now.date }),
      ...((one.company ?? '') === before.company && { company: now.company || undefined }),
    });
  return editWelds(next, new Set(now.items.map(({ weldId }) => weldId)), (weld) =>
    changed(weld, { ndt: edited(weld.ndt, (one) => (rows.has(one.requestItemId) ? follow(one) : one)) }),
  );
}
