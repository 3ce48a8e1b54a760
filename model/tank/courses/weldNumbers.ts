// When courses come or go, seams get other codes. Their welds can go on bearing these.
import { changed, edited } from '#model/change.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf, weldsOfTank } from '../links/linksOf.ts';
import { settleWelds } from '../links/settledWelds.ts';
import { seamLine } from '../links/weldFromSeam.ts';
import { type Renumbering, renumbered, renumberingFor } from '../numbering/renumbering.ts';
import { seamOrSegment } from '../numbering/segments.ts';
import { codeKey } from '../record/codes.ts';
import type { TankDefinition } from '../record/tank.ts';

/** The tank's welds that lie on a seam now and in its next state, with what both say of that. */
function seamsOfWelds(view: TankView, next: TankDefinition) {
  const { tank } = view;
  const { seamOfWeld, implicit } = linksOf(view, next);
  return [...linksOf(view, tank).seamOfWeld].flatMap(([weldId, key]) => {
    const place = seamOfWeld.get(weldId) ?? '';
    const [before, after] = [seamOrSegment(layoutOf(tank), key), seamOrSegment(layoutOf(next), place)];
    // One that has lost its seam is not meant by the code of another.
    return before && after && !implicit.has(place) ? { weldId, before, after } : [];
  });
}

/** What the welds would be called once the view's tank is the next one. */
export function renumberingBy(view: TankView, next: TankDefinition): Renumbering {
  const recoded = seamsOfWelds(view, next).flatMap(({ weldId, before, after }) =>
    before.code === after.code ? [] : { weldId, from: before.code, to: after.code },
  );
  return recoded.length === 0 ? { renames: [], conflicts: [] } : renumberingFor(recoded, rivals(view));
}

/** Where several tanks number their welds alike, those of the others stand in nobody's way. */
function rivals(view: TankView): readonly WeldRecord[] {
  const own = weldsOfTank(view, view.tank);
  const numbers = new Set(own.map(({ weldNo }) => codeKey(weldNo)));
  const isOwn = new Set(own);
  return view.welds.some((weld) => !isOwn.has(weld) && numbers.has(codeKey(weld.weldNo))) ? own : view.welds;
}

/** The view with its next tank, whose welds bear the codes of their seams as before, and name the courses on which they lie. */
export function withNumbersOf(view: TankView, next: TankDefinition): TankView {
  const known = weldsById(view);
  const lines = new Map<string, { from: string; to: string }>();
  for (const { weldId, before, after } of seamsOfWelds(view, next)) {
    const line = { from: seamLine(view.tank, before), to: seamLine(next, after) };
    // Those that were cut out there, too.
    for (let id: string | undefined = weldId; id && !lines.has(id); id = known.get(id)?.replaces) lines.set(id, line);
  }
  const welds = edited(renumbered(view.welds, renumberingBy(view, next)), (weld) => {
    const line = lines.get(weld.id);
    return line?.from === weld.line ? changed(weld, { line: line.to }) : weld;
  });
  settleWelds(welds, view.welds);
  return { ...view, tank: next, welds };
}
