// Openings that are dragged to their places.
import { changedIn } from '#model/change.ts';
import { exactText } from '#model/rounding.ts';
import { type DragTarget, movedOpening } from '#model/tank/drag/openingDrag.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { goto, showOnMap } from '../state/mapState.ts';
import { setTank, shownTank } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** To an angle, also when it was measured from a seam so far. */
export function moveOpening(id: string, target: DragTarget): void {
  const now = shownTank();
  // The opening as it was before the move; the toast below still needs its old way of being
  // placed.
  const opening = now?.model.t.openings.find((one) => one.id === id);
  // Comes before the checks, so that placing ends even if the opening no longer exists.
  showOnMap({ placing: null });
  if (!now || !opening) return;
  // Only this opening is replaced in the list, the rest of the tank is carried over.
  const isMoved = setTank(now.place, (tank) => ({
    ...tank,
    openings: changedIn(tank.openings, id, movedOpening(opening, target)),
  }));
  if (!isMoved) return;
  const text = textsNow(TEXTS);
  const { angle, elevation } = target;
  // Shell openings are told with their elevation, others with R. The note appears only if the
  // place was measured from a seam until now.
  showToast(
    text.openingMoved({
      tag: opening.tag,
      angle: exactText(angle, currentLanguage()),
      place: `${opening.zone === 'shell' ? text.elevation : 'R'} ${elevation}`,
      note: opening.pos.mode === 'seam' ? text.byAngleNow : '',
    }),
  );
}

/** Shows the opening and lets the user drag it to its place. */
export function placeOpening(id: string): void {
  const now = shownTank();
  const weld = tankKey.openingWeld(id, 1);
  // Closes the opening's panel and starts placing, which moveOpening ends when it is dropped.
  showOnMap({ opening: null, placing: id });
  // The map goes to the opening's first weld, but only if the layout has that seam.
  if (now && seamByKey(now.model.layout).has(weld)) goto(weld);
  showToast(textsNow(TEXTS).placeOpening);
}
