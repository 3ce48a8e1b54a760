// Welds of the log and seams of the tank: opened, created, linked, and asked for.
import { changed, changedIn } from '#model/change.ts';
import { dayStamp } from '#model/days.ts';
import { applyDefaults, defaultsFor } from '#model/tank/defaults/weldDefaults.ts';
import { linkSeam } from '#model/tank/links/seamEdits.ts';
import { suggestHeats, weldFromSeam } from '#model/tank/links/weldFromSeam.ts';
import { addRequestMarks } from '#model/tank/marks/addedMarks.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { addWeldsToRequest, suggestedMethods } from '#model/weldlog/requests/addWelds.ts';
import { createRequest, requestsOfDay } from '#model/weldlog/requests/requestList.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankOfWeld } from '#model/weldlog/tankViews.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { explain, reasonNow } from '#ui/records/access/useAccess.ts';
import { requestNoFor } from '#ui/records/weldLogStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { seamOf, segParent, weldFor, weldOf } from '../state/lookups.ts';
import { showOnMap } from '../state/mapState.ts';
import { changeProject, setTank, shownTank, type TankNow, tankNow } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** Opens the weld of a seam or segment. Where there is none, it asks whether there shall be one. */
export function openOrAsk(key: string): void {
  showOnMap({ hover: null });
  const model = shownTank()?.model;
  const seam = model && seamOf(model, key);
  if (!seam) return;
  const weld = weldFor(model, key);
  const why = reasonNow('weldlog', 'add') ?? reasonNow('tank', 'edit');
  if (weld) showOnMap({ drawer: weld.id });
  else if (why) explain(why);
  else if (model.t.askAddWeld === false) addToLog(key);
  else showOnMap({ askAdd: { key, code: seam.code } });
}

/** Creates the weld of a seam or segment and opens it. `noAsk`: from now on nobody is asked before. */
export function addToLog(key: string, noAsk = false): void {
  const now = shownTank();
  if (!now) return;
  const made = weldOf(now.model, key); // by a colleague, while this one was being asked
  if (made) {
    showOnMap({ drawer: made.id });
    return;
  }
  const id = newWeld().id;
  const isAdded = changeProject(now.place, (view, model) => {
    const seam = seamOf(model, key);
    if (!seam || weldOf(model, key)) return view;
    const { t, layout } = model;
    const weld = newWeld({ ...weldFromSeam(t, layout, seam, view.welds), id });
    const welds = [...view.welds, applyDefaults(weld, defaultsFor(t, seam.kind)).weld];
    const tank = linkSeam(t, key, id);
    return { ...view, welds, tank: noAsk ? changed(tank, { askAddWeld: false }) : tank };
  });
  const weld = isAdded && findWeld(tankNow(now.place), id);
  if (!weld) return;
  showToast(textsNow(TEXTS).weldAdded(weld));
  showOnMap({ drawer: id });
}

const findWeld = (now: TankNow | undefined, id: string) => now && weldsById(now.view).get(id);

/** Links a weld to a seam or segment. It leaves the seam that it was on before. */
export async function dropWeld(key: string, weldId: string): Promise<void> {
  const text = textsNow(TEXTS);
  const before = shownTank();
  const seam = before && seamOf(before.model, key);
  if (!seam || !findWeld(before, weldId)) return;
  const other = weldOf(before.model, key);
  if (other?.id === weldId) return;
  const { title, ...question } = text.replaceWeld;
  if (other && !(await confirm({ title: title(seam), ...question }))) return;

  const isLinked = changeProject(before.place, (view, model) => {
    const [weld, target] = [weldsById(view).get(weldId), seamOf(model, key)];
    if (!weld || !target || tankOfWeld(view, weld)?.id !== model.t.id) return view;
    return {
      ...view,
      welds: changedIn(view.welds, weldId, suggestHeats(weld, model.layout, target) ?? {}),
      tank: linkSeam(model.t, key, weldId),
    };
  });
  const weldNo = findWeld(before, weldId)?.weldNo ?? '';
  if (isLinked) showToast(text.weldLinked({ weldNo, code: seam.code }));
}

/** The weld stays in the log. A segment that is welded with its seam loses the weld with it. */
export function unlinkWeld(key: string): void {
  const now = shownTank();
  if (!now) return;
  setTank(now.place, (tank, model) =>
    linkSeam(tank, weldOf(model, key) ? key : (segParent(model, key) ?? key), undefined),
  );
}

/** Asks for the examination of the seam's weld today. */
export async function addToRequest(key: string): Promise<void> {
  const now = shownTank();
  const weld = now && weldFor(now.model, key);
  if (!weld) return;
  const day = dayStamp();
  const allocated = requestsOfDay(now.view, day).length > 0 ? '' : await requestNoFor(now.place.project, day);

  let requestNo: string | undefined;
  let told = 'requested' as 'requested' | 'repaired' | 'onRequest';
  const isAdded = changeProject(now.place, (view, model) => {
    const present = weldsById(view).get(weld.id);
    if (!present) return view;
    const known = requestsOfDay(view, day).at(-1);
    const { project, request } = known
      ? { project: view, request: known }
      : createRequest(view, day, { no: allocated });
    requestNo = request.no;
    const methods = suggestedMethods(present, view);
    // Under the weld's own place, which may be the whole seam of the segment that was clicked.
    const place = model.links.seamOfWeld.get(weld.id);
    const tank = place ? addRequestMarks(model.t, place, methods, request.no) : model.t;
    const added = addWeldsToRequest(project, request.id, [weld.id]);
    if (added === project) told = 'onRequest';
    else if (weldsById(added).get(weld.id) !== present) told = 'repaired';
    return changed(added, { tank });
  });
  if (requestNo && (isAdded || told === 'onRequest'))
    showToast(textsNow(TEXTS)[told]({ weldNo: weld.weldNo, no: requestNo }));
}
