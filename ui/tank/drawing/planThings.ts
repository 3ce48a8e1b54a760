// What of the bottom or the roof can be pointed at, the lowest first.
import { plateUnit } from '#model/tank/erection/erectionUnits.ts';
import type { LayoutPlate, LayoutSeam, PlateZone } from '#model/tank/plates/tankLayout.ts';
import { centreOf, type PlateThing, type Shape, type Thing } from '../glyphs/thing.ts';
import { clashing, PLATE_LOOK, type PlateLook } from '../look/plateLook.ts';
import type { PlanViewInputs, TankPicture } from './inputs.ts';
import { markThings } from './markThings.ts';
import { openingThings } from './openingThings.ts';
import { roundSeamThings, shapeOf } from './seamThings.ts';
import type { Texts } from './texts.ts';

/** The colours of plates that stand. */
export const ZONE_FILL: Readonly<Record<PlateZone, string>> = {
  annular: '#f1f4f8',
  bottom: '#ffffff',
  sketch: '#f7f8fa',
  roof: '#ffffff',
  bpatch: '#fff4e3',
  shell: '#ffffff',
  patch: '#ffffff',
};
const PLANNED: PlateLook = { fill: '#f7f9fa', stroke: '#b4bfcb', dash: '6 4' };

/** The arrow keys go along rows as high as this (mm). */
const ROW = 1000;
/**
 * Rounds to the nearest row: centres at 1400 and 1600 mm fall into rows 1 and 2.
 */
const rowOf = (shape: Shape): number => Math.round(centreOf(shape).y / ROW);

export function planThings(picture: TankPicture, view: PlanViewInputs['view'], text: Texts): readonly Thing[] {
  const { layout, showMarks } = picture;
  const seams = layout.seams.filter((seam) => seam.view === view);
  // Seams with a circle are kept apart so that they can come after the straight ones and so lie
  // above them.
  const [rings, lines] = [seams.filter(({ circle }) => circle), seams.filter(({ circle }) => !circle)];
  // The order of this list is the order of painting: plates, lines, rings, marks, openings. The
  // row 0 handed to roundSeamThings is only a filler; the map after it sets the row from each
  // finished shape, because one seam may yield several arcs with different centres.
  return [
    ...layout.plates.filter((plate) => plate.view === view).map((plate) => plateThing(picture, plate)),
    ...[...lines, ...rings]
      .flatMap((seam) => roundSeamThings(picture, seam, { row: 0, width: widthOf(seam) }))
      .map((thing) => ({ ...thing, row: rowOf(thing.shape) })),
    ...(showMarks
      ? lines.filter(({ kind }) => kind === 'A').flatMap((seam) => markThings(picture, seam, rowOf(shapeOf(seam))))
      : []),
    ...openingThings(picture, view, text, (_, y) => Math.round(y / ROW)),
  ];
}

const widthOf = ({ kind, circle }: LayoutSeam): number => {
  if (circle) return kind === 'N' ? 2.4 : 3.6;
  return kind === 'A' || kind === 'R' ? 3.4 : 2.4;
};

function plateThing(picture: TankPicture, plate: LayoutPlate): PlateThing {
  const { key, code, poly = [] } = plate;
  const shape = { form: 'area', points: poly } as const;
  // The look for zone and state comes first and the clash is laid over it, so a plate in conflict
  // still starts from its own look.
  const look = clashing(lookOf(picture, plate.zone), picture.conflicts.has(key));
  return { kind: 'plate', id: `plate:${key}`, key, name: code, shape, row: rowOf(shape), look };
}

function lookOf({ t, er }: TankPicture, zone: PlateZone): PlateLook {
  // A unit without an erection record counts as planned.
  const state = er.get(plateUnit(t, zone))?.state ?? 'planned';
  // Planned plates look alike in every zone, so this returns before the zone matters. After it, a
  // fitted-up plate takes the fitup fill in place of its zone's colour, while the outline still
  // follows the zone.
  if (state === 'planned') return PLANNED;
  const fill = state === 'fitup' ? PLATE_LOOK.fitup.fill : ZONE_FILL[zone];
  if (zone === 'bpatch') return { ...PLATE_LOOK.patch, fill };
  return zone === 'sketch' ? { fill, stroke: '#b7bfc9', dash: '4 2' } : { ...PLATE_LOOK.erected, fill };
}
