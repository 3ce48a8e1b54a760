// The films and other examinations that the map shows: added, moved, dismissed, brought back.
import { addRuleMark as addRule, placeAlong } from '#model/tank/marks/addedMarks.ts';
import {
  dismissMark,
  linkMarkResult,
  moveMark as move,
  resetMarkPos,
  restoreMark as restore,
  unlinkMarkResults,
} from '#model/tank/marks/markState.ts';
import type { MarkExtent, PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { ruleSourcesFor } from '#model/tank/marks/ruleSources.ts';
import { addJunctionMark, addUserMark } from '#model/tank/marks/storedMarks.ts';
import type { SeamJunction } from '#model/tank/numbering/junctions.ts';
import { weldsUnder } from '#model/tank/plan/markResults.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { Point } from '#model/tank/plates/tankLayout.ts';
import { markEntry } from '#model/tank/record/entries.ts';
import { askText, type TextQuestion } from '#ui/feedback/askQueue.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { allows } from '#ui/records/access/rights.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { numberRefusal, readNumber } from '../../wizard/parts/typedNumbers.ts';
import { markOf, markTarget } from '../state/lookups.ts';
import { setTank, shownTank, type TankNow } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** Where a point of the shell lies along the whole seam, in mm. Undefined for seams that have no such places. */
export function posAt(model: TankRuleModel, key: string, at: Point | undefined): number | undefined {
  const seam = seamByKey(model.layout).get(markTarget(model, key).seam);
  return seam && at && placeAlong(seam, at);
}

/** The tank that is shown, if the user may change it: else that is told before anything is asked. */
const tankToEdit = (): TankNow | undefined => (allows('tank', 'edit') ? shownTank() : undefined);

const ask = (question: Omit<TextQuestion, 'lang'>) => askText({ ...question, lang: currentLanguage() });

/** What was answered without the blanks around it; null when the user has cancelled. */
const askName = async (question: Pick<TextQuestion, 'title' | 'label'>): Promise<string | null> =>
  (await ask(question))?.trim() ?? null;

/** Who does it, for the record; undefined for users who don't say it. */
const who = async (): Promise<string | undefined> => (await askName(textsNow(TEXTS).who)) || undefined;

/** Adds a mark by one of the clauses that the standard offers for such seams. */
export function addRuleMark(key: string, ruleId: string, at?: Point): void {
  const now = shownTank();
  if (!now) return;
  setTank(now.place, (tank, model) => {
    const rule = ruleSourcesFor(tank).find(({ id }) => id === ruleId);
    return rule ? addRule(tank, rule, { ...markTarget(model, key), pos: posAt(model, key, at) }) : tank;
  });
}

/** `whole`: of a segment's seam, not of the segment alone. */
export async function addManualMark(key: string, extent: MarkExtent, at?: Point, whole = false): Promise<void> {
  const now = tankToEdit();
  const by = now && (await askName(textsNow(TEXTS).manualMark));
  if (!now || by == null) return;
  setTank(now.place, (tank, model) => {
    const { seam, seg } = markTarget(model, key);
    if (!seamByKey(model.layout).has(seam)) return tank;
    const pos = extent === 'spot' ? posAt(model, key, at) : undefined;
    return addUserMark(tank, seam, { extent, pos, by, seg: whole ? undefined : seg });
  });
}

export async function addJunction(junction: SeamJunction): Promise<void> {
  const text = textsNow(TEXTS);
  const now = tankToEdit();
  const by = now && (await askName(text.junctionFilm));
  if (!now || by == null) return;
  let isThere = false;
  setTank(now.place, (tank, { layout }) => {
    if (!seamByKey(layout).has(junction.v)) return tank;
    const next = addJunctionMark(tank, layout, junction, by);
    isThere = next === tank;
    return next;
  });
  if (isThere) showToast(text.hasJunctionFilm, true);
}

/** To so many millimetres along the seam. */
export function moveMark(key: string, seam: string, position: number): void {
  const text = textsNow(TEXTS);
  const now = shownTank();
  if (!now) return;
  if (!markOf(now.model, key)) showToast(text.notOfRules, true);
  else if (setTank(now.place, (tank) => move(tank, key, seam, position))) showToast(text.markMoved({ position }));
}

/** The mark stays, with the reason. */
export async function dismiss(key: string): Promise<void> {
  const now = tankToEdit();
  const reason = now && (await ask({ ...textsNow(TEXTS).dismiss, required: true }))?.trim();
  if (!now || !reason) return;
  const by = await who();
  setTank(now.place, (tank, model) => (markOf(model, key) ? dismissMark(tank, key, reason, by) : tank));
}

function changeMark(key: string, edit: (tank: TankNow['view']['tank'], key: string) => TankNow['view']['tank']): void {
  const now = shownTank();
  if (now) setTank(now.place, (tank) => edit(tank, key));
}
export const restoreMark = (key: string): void => changeMark(key, restore);
/** Where the rules had put it. */
export const resetPosition = (key: string): void => changeMark(key, resetMarkPos);
export const bindResult = (key: string, resultId: string): void =>
  changeMark(key, (tank) => linkMarkResult(tank, key, resultId));
/**
 * The films of the seam take the results of its weld in their order, but for those that have a chosen one. A junction film with a
 * result of the vertical seam keeps it: once the horizontal one is welded it would get none of these.
 */
export function bindInOrder(key: string): void {
  const now = shownTank();
  if (!now) return;
  setTank(now.place, (tank, model) => {
    const isChosen = (film: string) => Boolean(markEntry(tank, film).resultId);
    if (!isChosen(key)) return tank;
    const films = model.plan.bySeam.get(markOf(model, key)?.seam ?? '') ?? [];
    const isInTurn = (film: PlannedMark) =>
      weldsUnder(model.links, film)[0]?.ndt.some(({ id }) => id === film.resultId);
    const free = films.filter((film) => film.key === key || (!isChosen(film.key) && isInTurn(film)));
    return unlinkMarkResults(tank, ...free.map((film) => film.key));
  });
}

/** Asks to which place of its seam the mark shall go. */
export async function askPosition(key: string): Promise<void> {
  const text = textsNow(TEXTS).position;
  const now = tankToEdit();
  const mark = now && markOf(now.model, key);
  if (!mark) return;
  const lengthIn = ({ layout }: TankRuleModel) => seamByKey(layout).get(mark.seam)?.length ?? 0;
  const exact = lengthIn(now.model);
  const length = Math.round(exact);
  const typed = await ask({
    title: text.title,
    label: text.label({ length }),
    defaultValue: mark.pos === undefined ? '' : `${Math.round(mark.pos)}`,
    required: true,
    validate(answer) {
      const position = readNumber(answer, 'length');
      if (position === undefined) return numberRefusal(answer);
      return position < 0 || position > exact ? text.outside({ length }) : null;
    },
  });
  const position = typed === null ? undefined : readNumber(typed, 'length');
  if (position === undefined) return;
  const by = await who();
  setTank(now.place, (tank, model) => {
    const present = markOf(model, key);
    return present ? move(tank, key, present.seam, Math.min(position, lengthIn(model)), by) : tank;
  });
}
