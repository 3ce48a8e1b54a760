// The girth weld of a 6-inch pipe, drawn as a section through its upper wall. All that is written stands in inches.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { clean, newVec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { diameterBeside } from '#model/joints/pipeJoints.ts';
import { ARGON, carbonFiller, GIRTH, PLAIN, STRINGER } from '#model/templates/builtin/asmePipe.ts';
import type { PassPlace, RowValues } from '#model/templates/builtin/passValues.ts';
import { passesOf, place } from '#model/templates/builtin/place.ts';
import { B, T } from '#model/templates/builtin/procedure.ts';
import { fillGrooves, markRoles } from '#model/templates/builtin/weldPasses.ts';
import { newNdt, type PqrRecord } from '#model/wps/pqr.ts';
import { DEMO_CLIENT, DEMO_NDT_COMPANY } from '../firm.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { GTAW, PURGE, SMAW } from './pipeJoint.ts';
import { besideGroove } from './plateJoint.ts';

/** Outside diameter and wall (mm). */
const [OD, WALL] = [168.3, 10.97];
/**
 * Like the other sizes given to the geometry this is in mm: 1.6 mm is the 1/16″ of the size note,
 * and the gap of 3.2 mm its 1/8″.
 */
const ROOT_FACE = 1.6;

/**
 * Draws the upper wall as two plates and gives them the pipe's axis, then fills the groove and
 * sets the symbol.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  // From the middle of the wall down to the pipe's axis: (168.3 − 10.97) / 2 = 78.665 mm. With OD
  // / 4 = 42.075 the walls are placed at y = −36.59, which puts the outer surface at −42.075 and
  // the axis at +42.075.
  const axisY = clean((OD - WALL) / 2);
  const sizes = { t: WALL, w: 50, gap: 3.2, angle: 37.5, rootFace: ROOT_FACE };
  // The outer surface and the axis lie as far above and below the origin.
  const { objects } = makeJoint('singleV', newVec(0, clean(OD / 4 - axisY)), sizes, 'AWSA2.4');
  const [left, right] = objects;
  // Both walls need the axis, and they get it before diameterBeside is given the left one.
  for (const wall of [left, right]) Object.assign(wall, { name: 'A106 Gr.B 6″ Sch 80', axisY });
  place(doc, [...objects, diameterBeside(left)]);
  fillGrooves(doc, joint.grouping);
  markRoles(passesOf(doc));
  // The bevel is 10.97 − 1.6 = 9.37 mm deep, so the anchor lies 9.37 · tan 37.5° − 0.8 ≈ 6.4 mm
  // left of the wall's root end. The symbol's 75 is twice the bevel of 37.5.
  addSymbol(
    doc,
    joint,
    { anchor: besideGroove(left, WALL - ROOT_FACE, 37.5, 0.8), offset: newVec(-18, -16) },
    {
      arrowSide: { weldType: 'v-groove', angle: 75, rootGap: 3.2, contour: 'convex' },
      modifiers: { allAround: true },
      tail: { process: 'GTAW/SMAW' },
      ndt: { arrow: ['RT'], percent: 100 },
    },
  );
}

/**
 * One row for each of the first three layers, by index. Wire sizes are inches as text: 0.094 is
 * 3/32″ and 0.125 is 1/8″.
 */
const ROWS: readonly RowValues[] = [
  GTAW('ER70S-2', '0.094', '90-110', '10-12', '2.5-3.5'),
  SMAW('E7018', '0.094', '80-100', '21-24', '3-4.5'),
  SMAW('E7018', '0.125', '110-130', '22-25', '4-6'),
];
const CAP = SMAW('E7018', '0.125', '105-125', '22-25', '4-5.5');
/**
 * The grouping [1, 1, 1, 2] makes five passes in layers 0 to 3. Layer 3, passes 4 and 5, lies past
 * the end of ROWS and gets CAP.
 */
const rowOf = ({ layer }: PassPlace): RowValues => ROWS[layer] ?? CAP;

/**
 * The specimens are not measured in inches: their 10.9 belongs to the wall of 10.97 mm.
 */
const tests = (): Partial<PqrRecord> => ({
  labReport: 'LAB-2024-0517',
  tensile: [T('T1', '19.1', '10.9', '99.6', 'BM, sünek'), T('T2', '19.0', '10.9', '98.4', 'BM, sünek')],
  bend: ['SB1', 'SB2', 'SB3', 'SB4'].map((specimen) => B(specimen, 'side', '38 (1-1/2″)')),
  ndt: [
    newNdt({ method: 'VT', report: 'VT-24-0515', result: 'pass' }),
    newNdt({ method: 'RT', report: `RT-24-0516 · ${DEMO_NDT_COMPANY}`, result: 'pass' }),
  ],
  macro: { result: 'pass', note: 'Kök tam nüfuziyet' },
  remarks: `6G pozisyonu. Müşteri: ${DEMO_CLIENT}.`,
});

/**
 * The unit inFrac also sets the grid step to 1/8. Sizes in the procedure are written by hand from
 * the mm above: 10.97 / 25.4 ≈ 0.432 and 168.3 / 25.4 ≈ 6.626, given as the nominal 6.625. The
 * polarity beside the variables goes into the qualification record alone, not into the reference
 * within the procedure.
 */
export const pipeV = (): DemoJoint => ({
  key: 'pipeV',
  name: 'Boru V alın 6 inç Sch 80',
  standard: 'AWSA2.4',
  units: 'inFrac',
  tags: ['boru', 'alın', 'V', 'ASME', 'inç', 'PQR'],
  created: -26,
  changed: -1,
  view: { w: 140, h: 120 },
  grouping: [1, 1, 1, 2],
  shared: true,
  draw,
  procedure: {
    form: 'asme-wps',
    date: -18,
    joint: GIRTH,
    size: { s1: '0.432', note: 'ASME B16.25: 37,5° ± 2,5°, kök yüzü 1/16″, kök aralığı 1/8″' },
    materials: [
      {
        designation: 'ASTM A106 Gr.B',
        group: 'P1 Gr1',
        reMax: '240',
        product: 'Boru (T)',
        thickness: '0.432',
        diameter: '6.625',
      },
    ],
    qualification: PLAIN,
    gas: { ...ARGON, ...PURGE },
    filler: { ...carbonFiller('3/32″ · 1/8″'), brand: 'Demo Tel C / Demo Elektrot D', batch: 'H-24-2207' },
    tungsten: { type: 'WC20', dia: '0.094″' },
    technique: { ...STRINGER, maxWeaveWidth: '0.5″', cleaning: 'Taşlama ve tel fırça' },
    thermal: { preheatMin: '10', interpassMax: '315', preheatMaintenance: '—', measurement: 'Temas termometresi' },
  },
  rowOf,
  qualification: {
    date: -22,
    variables: {
      process: 'GTAW/SMAW',
      heatInputMin: '25',
      heatInputMax: '52',
      preheat: '10',
      interpass: '315',
      fNo: '6',
      aNo: '1',
      pNo: 'P1 Gr1',
      group: 'P1 Gr1',
      thickness: '0.432',
      diameter: '6.625',
      position: '6G',
    },
    polarity: 'DCEN (GTAW) / DCEP (SMAW)',
    record: tests(),
  },
});
