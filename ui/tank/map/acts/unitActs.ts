// The tanks of a project as wholes, and the roof of one.
import { changed } from '#model/change.ts';
import { defaultRoof } from '#model/tank/record/roof.ts';
import { tankWeldCount } from '#model/weldlog/tankViews.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { allows } from '#ui/records/access/rights.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { setTank, shownTank, tankNow } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** Asks for the new tag of the tank that is shown. */
export async function renameUnit(): Promise<void> {
  // The right is checked before anything is asked: without it, or with no tank shown, now is
  // undefined and no dialog opens.
  const now = allows('tank', 'edit') ? shownTank() : undefined;
  if (!now) return;
  const { tag } = now.model.t;
  const typed = await askText({ ...textsNow(TEXTS).renameUnit, lang: currentLanguage(), defaultValue: tag });
  const next = typed?.trim();
  // A cancelled dialog, a blank entry and the old tag all end here without a write. The place was
  // taken before the dialog opened, so the new tag goes to the tank that was asked about,
  // whichever is shown by now.
  if (next && next !== tag) setTank(now.place, (tank) => changed(tank, { tag: next }));
}

/**
 * Turkish capitals, so "i" becomes "İ" and "ı" becomes "I". A typed " tk-5 " equals the tag
 * "TK-5", while "ti-5" becomes "Tİ-5" and does not equal "TI-5".
 */
const inCapitals = (tag: string) => tag.trim().toLocaleUpperCase('tr');

/** Removes the tank that is shown. One with welds goes only when its tag is typed. */
export async function removeUnit(): Promise<void> {
  const now = allows('tank', 'delete') ? shownTank() : undefined;
  if (!now || !(await isAgreed(now.model.t.tag, tankWeldCount(now.view, now.model.t)))) return;
  const { activeId, removeTank } = useWeldLog.getState();
  // The answer may come late. removeTank is given the tank's id without its project, so the
  // project must still be the active one and the tank still in it.
  if (activeId === now.place.project && tankNow(now.place)) removeTank(now.place.tank);
}

async function isAgreed(tag: string, { welds, linked }: ReturnType<typeof tankWeldCount>): Promise<boolean> {
  const text = textsNow(TEXTS);
  // With no welds and no links a plain yes is enough. Otherwise the tag has to be typed.
  if (welds + linked === 0) {
    const { title, ok } = text.removeEmptyUnit;
    return confirm({ title: title({ tag }), ok, danger: true });
  }
  const { title, label, mistyped } = text.removeUnit;
  const typed = await askText({ title, label: label({ tag, welds, links: linked }), lang: currentLanguage() });
  // Null means the dialog was cancelled, which ends quietly. A wrong tag, an empty one included,
  // is answered with a toast.
  if (typed === null) return false;
  const isTag = inCapitals(typed) === inCapitals(tag);
  if (!isTag) showToast(mistyped, true);
  return isTag;
}

/** A cone that fits the tank. */
export function addRoof(): void {
  const now = shownTank();
  // A roof that is already there is kept, so a second call does not replace its figures.
  if (now) setTank(now.place, (tank) => changed(tank, { roof: tank.roof ?? defaultRoof(tank.diameter) }));
}

export async function removeRoof(): Promise<void> {
  const now = allows('tank', 'edit') ? shownTank() : undefined;
  if (!now) return;
  const { title, text, ok } = textsNow(TEXTS).removeRoof;
  // With null as its roof the tank counts as roofless: the toolbar offers the addition again and
  // addRoof fills in a default one.
  if (await confirm({ title, text, ok, danger: true })) setTank(now.place, (tank) => changed(tank, { roof: null }));
}
