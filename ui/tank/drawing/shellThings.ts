// What of the developed shell can be pointed at, the lowest first.
import { courseState } from '#model/tank/erection/effectiveErection.ts';
import { junctions } from '#model/tank/numbering/junctions.ts';
import { seamByKey, segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutPlate, LayoutSeam, SeamKind } from '#model/tank/plates/tankLayout.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { JunctionThing, PlateThing, Thing, ToleranceThing } from '../glyphs/thing.ts';
import { clashing, PLATE_LOOK } from '../look/plateLook.ts';
import type { TankPicture, TolMarker } from './inputs.ts';
import { markThings } from './markThings.ts';
import { openingThings } from './openingThings.ts';
import { longSeamThings, seamThing } from './seamThings.ts';
import type { Texts } from './texts.ts';

/** The arrow keys go along the courses, and along the seams between them. */
const courseRow = (course = 0): number => 2 * course + 1;
/**
 * Rows count from the bottom: 0 is the weld SB, course 0 has row 1, the seam above it row 2,
 * course 1 row 3. An undefined course counts as course 0.
 */
const rowAbove = (course = 0): number => courseRow(course) + 1;

/**
 * The order of the list is the order of the layers, so moving an entry changes what covers what.
 * Plates come first, since everything else lies on them; films and tolerance points come last,
 * over the seams.
 */
export function shellThings(inputs: TankPicture, text: Texts): readonly Thing[] {
  const { layout, tolPoints = [], showMarks } = inputs;
  const { courses, shellHeight } = layout;
  const seams = layout.seams.filter(({ view }) => view === 'shell');
  const of = (kind: SeamKind) => seams.filter((seam) => seam.kind === kind);
  // Searches all seams of the layout, whatever their view, and lays them at the given y instead of
  // at their own points: SB at 0, RS at the height of the shell.
  const end = (kind: SeamKind, y: number, row: number) =>
    layout.seams
      .filter((seam) => seam.kind === kind)
      .flatMap((seam) => longSeamThings(inputs, seam, y, { row, width: 4 }));
  // Needs the courses sorted upwards by y0. With courses beginning at 0 and 2400, a point at
  // exactly 2400 belongs to the upper one. Below the first course nothing is found, and the row is
  // 1.
  const rowAt = (_: number, y: number) => courseRow(courses.findLast(({ y0 }) => y0 <= y)?.phys);
  // Without courses there is no uppermost one to give RS its row, so RS is left out.
  return [
    ...layout.plates.filter(({ view }) => view === 'shell').map((plate) => plateThing(inputs, plate)),
    ...openingThings(inputs, 'shell', text, rowAt),
    ...of('H').flatMap((seam) => longSeamThings(inputs, seam, seam.pts[0]?.y ?? 0, { row: rowAbove(seam.course) })),
    ...end('SB', 0, 0),
    ...(courses.length > 0 ? end('RS', shellHeight, rowAbove(courses.at(-1)?.phys)) : []),
    ...of('V').map((seam) => seamThing(inputs, seam, { row: courseRow(seam.course) })),
    ...of('N').map((seam) => seamThing(inputs, seam, { row: courseRow(seam.course), width: 2.4, unfiltered: true })),
    ...of('P').map((seam) => seamThing(inputs, seam, { row: courseRow(seam.course), width: 2.8, unfiltered: true })),
    ...junctionThings(inputs, text),
    ...(showMarks ? seams.flatMap((seam) => films(inputs, seam)) : []),
    ...tolPoints.map((point) => toleranceThing(point, rowAt(point.x, point.y))),
  ];
}

function plateThing({ t, layout, er, conflicts }: TankPicture, plate: LayoutPlate): PlateThing {
  const { key, code, length, width, thickness, zone, course = 0, closure, rects = [] } = plate;
  const state = courseState(er, course);
  // A patch looks like a patch whatever its course is doing. A closure plate stands out once its
  // course is past planned; until then it looks planned like its neighbours.
  const look = zone === 'patch' ? 'patch' : closure && state !== 'planned' ? 'closure' : state;
  const patch = zone === 'patch' ? t.patches?.find(({ id }) => tankKey.patchPlate(id) === key) : undefined;
  // Round patches are recognised by their circular seam, whose circle becomes the shape. Any other
  // plate, also a patch without such a seam, is drawn from its boxes.
  const circle = patch && seamByKey(layout).get(tankKey.patchSeam(patch.id, 'circle'))?.circle;
  return {
    ...{ kind: 'plate', id: `plate:${key}`, key, name: `${code} ${length}×${width}×${thickness}` },
    shape: circle ? { form: 'disc', circle } : { form: 'boxes', boxes: rects },
    row: courseRow(course),
    look: clashing(PLATE_LOOK[look], conflicts.has(key)),
  };
}

function junctionThings({ layout }: TankPicture, text: Texts): JunctionThing[] {
  const [seams, segments] = [seamByKey(layout), segmentByKey(layout)];
  return junctions(layout).map((junction) => {
    // Both ends that meet at a horizontal seam get the same row: the top of course 0 has
    // rowAbove(0) = 2, the bottom of course 1 has courseRow(1) - 1 = 2.
    const { id, v, h, seg, x, y, end } = junction;
    const vertical = seams.get(v);
    // Prefers the segment, whose code is more exact, and falls back to the whole seam where no
    // segment is given or found.
    const horizontal = (seg !== undefined && segments.get(seg)) || seams.get(h);
    const codes = `${vertical?.code ?? ''} × ${horizontal?.code ?? ''}`;
    // The circle has no radius, as a junction is a mere point. Its room is the length of the
    // vertical seam, 0 if that is unknown.
    return {
      ...{ kind: 'junction', id: `junction:${id}`, key: id, junction, room: vertical?.length ?? 0 },
      ...{ name: text.junction({ codes }), hint: text.junctionHint({ codes }) },
      shape: { form: 'disc', circle: { cx: x, cy: y, r: 0 } },
      row: end === 'top' ? rowAbove(vertical?.course) : courseRow(vertical?.course) - 1,
    };
  });
}

/**
 * Films of V and P seams are reached in the row of their course, those of H seams in the row above
 * it. Other kinds get no films here.
 */
const films = (inputs: TankPicture, seam: LayoutSeam) =>
  seam.kind === 'V' || seam.kind === 'P'
    ? markThings(inputs, seam, courseRow(seam.course))
    : seam.kind === 'H'
      ? markThings(inputs, seam, rowAbove(seam.course), inputs.layout.courses[seam.course ?? 0]?.height)
      : [];

/**
 * The row comes from the caller, because the marker knows its coordinates but not its course.
 */
const toleranceThing = ({ id, x, y, ok, label }: TolMarker, row: number): ToleranceThing => ({
  ...{ kind: 'tolerance', id: `tolerance:${id}`, key: id, name: label, hint: label, ok, row },
  shape: { form: 'disc', circle: { cx: x, cy: y, r: 0 } },
});
