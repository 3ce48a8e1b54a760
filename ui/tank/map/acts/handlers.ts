// What happens when a user does something with a thing of a drawing. They are the same for every drawing of the map.
import { segAt } from '#model/tank/numbering/segments.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { Point } from '#model/tank/plates/tankLayout.ts';
import { DOUBLE_CLICK } from '#ui/stage/doubleClick.ts';
import type {
  HoverAnchor,
  JunctionHandlers,
  MarkHandlers,
  OpeningHandlers,
  PlateHandlers,
  SeamHandlers,
} from '../../drawing/inputs.ts';
import { weldFor, weldOf } from '../state/lookups.ts';
import { type Hovered, showOnMap } from '../state/mapState.ts';
import { shownTank } from '../state/shownTank.ts';
import { editCode, NOT_MEANT } from './editActs.ts';
import { moveMark } from './markActs.ts';
import { moveOpening } from './openingActs.ts';
import { dropWeld, openOrAsk } from './weldActs.ts';

const hoverOf =
  (kind: Hovered['kind']) =>
  (key: string | null, anchor?: HoverAnchor): void =>
    showOnMap({ hover: key !== null && anchor ? { kind, key, anchor } : null });

/** The segment of a level seam at that point. */
function segmentThere(key: string, at: Point | undefined): string | undefined {
  const model = shownTank()?.model;
  if (!at || !model || seamByKey(model.layout).get(key)?.kind !== 'H') return undefined;
  return segAt(model.layout, key, at.x)?.key;
}

/** Where nobody is asked, a weld is made by a click. Whoever clicks twice means something else, and wants none. */
let making: ReturnType<typeof setTimeout> | undefined;

/** Opens the weld of a seam or segment, or makes it. */
export function openSeam(key: string, byKey = false): void {
  const now = shownTank();
  const isMade = now?.model.t.askAddWeld === false && !weldFor(now.model, key);
  clearTimeout(making);
  if (!isMade || byKey) openOrAsk(key);
  else making = setTimeout(() => shownTank()?.place.tank === now.place.tank && openOrAsk(key), DOUBLE_CLICK);
}

/** The click was the first one of two. */
export function forgetClick(): void {
  clearTimeout(making);
  showOnMap(NOT_MEANT);
}

export const seamH: SeamHandlers = {
  onHover: hoverOf('seam'),
  onClick(key, point) {
    showOnMap({ menu: null });
    const now = shownTank();
    const isWhole = now !== undefined && weldOf(now.model, key) !== undefined;
    openSeam((!isWhole && segmentThere(key, point)) || key, point === undefined);
  },
  onMenu: (key, x, y, point) =>
    showOnMap({ hover: null, menu: { key: segmentThere(key, point) ?? key, x, y, at: point } }),
  onEdit(key, x, y) {
    forgetClick();
    editCode('seam', key, x, y);
  },
  onDropWeld: (key, weldId) => void dropWeld(key, weldId),
};

export const plateH: PlateHandlers = {
  onHover: hoverOf('plate'),
  onClick: (platePanel) => showOnMap({ hover: null, platePanel }),
  onEdit: (key, x, y) => editCode('plate', key, x, y),
};

export const markH: MarkHandlers = {
  onHover: hoverOf('mark'),
  onMenu: (key, x, y) => showOnMap({ hover: null, markMenu: { key, x, y } }),
  onMove: moveMark,
};

const openJunction: JunctionHandlers['onMenu'] = (junction, x, y) =>
  showOnMap({ hover: null, menu: { key: junction.v, x, y, junction } });
export const junctionH: JunctionHandlers = { onClick: openJunction, onMenu: openJunction };

export const openingH: OpeningHandlers = {
  onEdit: (opening) => showOnMap({ hover: null, opening }),
  onMove: moveOpening,
};
