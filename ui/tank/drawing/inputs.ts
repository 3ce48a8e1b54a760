// What the drawings of a tank are given, and how they tell their host what the user does. They change nothing themselves.
import type { DragTarget } from '#model/tank/drag/openingDrag.ts';
import type { EffectiveErection } from '#model/tank/erection/effectiveErection.ts';
import type { MapState, SeamMapState } from '#model/tank/links/seamStatus.ts';
import type { MarkKind } from '#model/tank/marks/markKind.ts';
import type { RulePlan } from '#model/tank/marks/plannedMark.ts';
import type { SeamJunction } from '#model/tank/numbering/junctions.ts';
import type { Point, TankDrawing, TankLayout } from '#model/tank/plates/tankLayout.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { HoverAnchor as CardAnchor } from '#ui/kit/surfaces/placeCard.ts';
import type { LevelOfDetail } from '../look/lod.ts';

/** Where the card of a drawn thing stands, in px of the window. */
export interface HoverAnchor extends CardAnchor {
  /** The level of detail for seams: at 0 the card is a short one. */
  lod?: LevelOfDetail;
  /** There a seam has neither a menu nor an editor of its code. */
  in3d?: boolean;
}

/** Keys are those of seams, or of the segment that was drawn in place of its seam. x and y are px of the window. */
export interface SeamHandlers {
  /** Null: the pointer or the focus has left. */
  onHover(key: string | null, anchor?: HoverAnchor): void;
  /** The point (mm of the drawing) is missing where a key was pressed. */
  onClick(key: string, point?: Point): void;
  onMenu(key: string, x: number, y: number, point?: Point): void;
  /** The code is to be edited there. */
  onEdit(key: string, x: number, y: number): void;
  /** A weld was dropped on the seam, as `WELD_DRAG` carries it. */
  onDropWeld(key: string, weldId: string): void;
}

export interface PlateHandlers {
  onHover(key: string | null, anchor?: HoverAnchor): void;
  onClick(key: string): void;
  onEdit(key: string, x: number, y: number): void;
}

export interface MarkHandlers {
  onHover(key: string | null, anchor?: HoverAnchor): void;
  onMenu(key: string, x: number, y: number): void;
  /** To a whole millimetre along the seam. */
  onMove(key: string, seam: string, position: number): void;
}

export interface JunctionHandlers {
  onClick(junction: SeamJunction, x: number, y: number): void;
  onMenu(junction: SeamJunction, x: number, y: number): void;
}

export interface OpeningHandlers {
  /** The id of the one that is to catch the eye. */
  highlight?: string | undefined;
  onEdit(id: string): void;
  onMove(id: string, target: DragTarget): void;
}

/** The type under which a dragged weld carries its id. */
export const WELD_DRAG = 'application/x-vnl-weld';

export interface MapFilter {
  state: 'all' | MapState;
  kind: 'all' | MarkKind;
}
export const NO_FILTER: MapFilter = { state: 'all', kind: 'all' };

/** The element that is to be centred. Each request has a new number. */
export interface MapFocus {
  key: string;
  n: number;
}

/** A measurement on the shell (mm of the drawing). `ok` is null where there is no limit. */
export interface TolMarker extends Point {
  id: string;
  ok: boolean | null;
  label: string;
}

/** What is drawn. */
export interface TankPicture {
  t: TankDefinition;
  layout: TankLayout;
  st: ReadonlyMap<string, SeamMapState>;
  /** Keys of seams, segments and plates that share their code with another one. */
  conflicts: ReadonlySet<string>;
  /** Seams that can be examined by now. */
  active: ReadonlySet<string>;
  er: EffectiveErection;
  plan: RulePlan;
  showMarks: boolean;
  filter?: MapFilter | undefined;
  tolPoints?: readonly TolMarker[] | undefined;
}

/** Who is told what the user does. Without handlers a thing is only seen. */
export interface TankHandlers {
  seamH?: SeamHandlers | undefined;
  plateH?: PlateHandlers | undefined;
  markH?: MarkHandlers | undefined;
  junctionH?: JunctionHandlers | undefined;
  openingH?: OpeningHandlers | undefined;
  onTol?: ((id: string) => void) | undefined;
}

export interface TankViewInputs extends TankPicture, TankHandlers {
  /** When it is another one, the whole drawing is fitted into its place. */
  fitKey: string;
  /** In px. Without it the drawing is as high as its place. */
  height?: number | undefined;
  focus?: MapFocus | undefined;
}

export interface PlanViewInputs extends TankViewInputs {
  view: Exclude<TankDrawing, 'shell'>;
}
