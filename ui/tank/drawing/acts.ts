// Tells the host of a drawing what the user does with a thing.
import type { Point, SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { Thing } from '../glyphs/thing.ts';
import type { HoverAnchor, TankHandlers } from './inputs.ts';

/** In px of the window. */
export interface ActPlace {
  x: number;
  y: number;
  /** What of the drawing is pressed there (mm). */
  point?: Point | undefined;
  byKey?: boolean;
}

/** The kinds of things that tell somebody what is done with them, in one text. */
export function heardKinds({ seamH, plateH, markH, junctionH, openingH, onTol }: TankHandlers): string {
  const heard = { seam: seamH, plate: plateH, mark: markH, junction: junctionH, opening: openingH, tolerance: onTol };
  return Object.entries(heard)
    .flatMap(([kind, handlers]) => (handlers ? [kind] : []))
    .join(' ');
}

/** Upright seams have room beside them. */
const UPRIGHT: ReadonlySet<SeamKind> = new Set(['V', 'A', 'R']);
export const cardSide = (thing: Thing): HoverAnchor['side'] =>
  thing.kind === 'mark' || (thing.kind === 'seam' && UPRIGHT.has(thing.seam)) ? 'right' : 'below';

/** Without an anchor the pointer or the focus has left it. */
export function hover({ seamH, plateH, markH }: TankHandlers, thing: Thing, anchor?: HoverAnchor): void {
  const handlers = {
    seam: seamH,
    plate: plateH,
    mark: markH,
    junction: undefined,
    opening: undefined,
    tolerance: undefined,
  };
  handlers[thing.kind]?.onHover(anchor ? thing.key : null, anchor);
}

export function press(handlers: TankHandlers, thing: Thing, { x, y, point, byKey }: ActPlace): void {
  const { seamH, plateH, markH, junctionH, openingH, onTol } = handlers;
  if (thing.kind === 'seam') seamH?.onClick(thing.key, point);
  else if (thing.kind === 'plate') plateH?.onClick(thing.key);
  else if (thing.kind === 'mark') markH?.onMenu(thing.key, x, y);
  else if (thing.kind === 'junction') junctionH?.[byKey ? 'onMenu' : 'onClick'](thing.junction, x, y);
  else if (thing.kind === 'tolerance') onTol?.(thing.key);
  else if (byKey) openingH?.onEdit(thing.key);
}

/** False when it has no menu. */
export function openMenu({ seamH, markH, junctionH }: TankHandlers, thing: Thing, { x, y, point }: ActPlace): boolean {
  if (thing.kind === 'seam') seamH?.onMenu(thing.key, x, y, point);
  else if (thing.kind === 'mark') markH?.onMenu(thing.key, x, y);
  else if (thing.kind === 'junction') junctionH?.onMenu(thing.junction, x, y);
  else return false;
  return true;
}

/** Its code, or the whole record of an opening. */
export function edit({ seamH, plateH, openingH }: TankHandlers, thing: Thing, { x, y }: ActPlace): void {
  if (thing.kind === 'seam') seamH?.onEdit(thing.key, x, y);
  else if (thing.kind === 'plate') plateH?.onEdit(thing.key, x, y);
  else if (thing.kind === 'opening') openingH?.onEdit(thing.key);
}
