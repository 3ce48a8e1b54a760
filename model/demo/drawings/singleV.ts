// Two plates with a V between them, welded from one side: the drawing that lies open when the demo starts.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { type PassPlace, type RowValues, wireArc } from '#model/templates/builtin/passValues.ts';
import { notes, passesOf, place } from '#model/templates/builtin/place.ts';
import { B, I, T } from '#model/templates/builtin/procedure.ts';
import { fillGrooves, markRoles } from '#model/templates/builtin/weldPasses.ts';
import { newHardness, newNdt, type PqrRecord } from '#model/wps/pqr.ts';
import { DEMO_COMPANY, DEMO_NDT_COMPANY } from '../firm.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { besideGroove, MAG } from './plateJoint.ts';

/**
 * Plates first, then passes, then their roles: each step works on what the one before has put into
 * the document. The passes come from the joint's grouping, which rowOf below must match.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  // The angle is that of one plate's bevel. The symbol and the size note give the included angle,
  // 2 × 30 = 60.
  const { objects } = makeJoint('singleV', newVec(0, 4), { t: 10, w: 45, gap: 2, angle: 30, rootFace: 2 });
  const [left, right] = objects;
  left.name = 'P265GH t10';
  right.name = 'S355J2 t10';
  place(doc, objects);
  fillGrooves(doc, joint.grouping);
  markRoles(passesOf(doc));
  // The anchor lies 10 · tan 30° − 0.6 ≈ 5.2 mm left of the plate's root end, on its top face.
  // addSymbol adds the procedure's number to the tail given here, so it is not written out.
  addSymbol(
    doc,
    joint,
    { anchor: besideGroove(left, 10, 30), offset: newVec(-16, -16) },
    {
      arrowSide: { weldType: 'v-groove', angle: 60, rootGap: 2, rootFace: 2, contour: 'convex' },
      otherSide: { weldType: 'melt-thru', contour: 'convex' },
      tail: { process: '141/135', exc: 'EXC3' },
    },
  );
  notes(doc, newVec(-46, 22), ['Kök: 141 (TIG) · Dolgu / kapak: 135 (MAG) · Pasolar arası ≤ 250 °C']);
}

/**
 * rowOf hands out this very record, not a copy. The polarity is written with a true minus sign, as
 * in the qualification below; a hyphen would make a different text.
 */
const ROOT: RowValues = {
  process: '141',
  filler: 'W3Si1',
  wireDia: '2.4',
  polarity: 'DC−',
  current: '100-120',
  voltage: '11-13',
  travel: '6-8',
  efficiency: '0.6',
  gasFlow: '8-10',
};
const SPRAY = { ...MAG, transfer: 'Sprey' };

/**
 * The grouping [1, 1, 2, 2] gives pass 1 in layer 0, pass 2 in layer 1, passes 3 and 4 in layer 2,
 * and 5 and 6 in layer 3. Passes count from 1, layers from 0. Pass 6 is picked by its number, so a
 * changed grouping moves the special case to another place or loses it.
 */
function rowOf({ pass, layer }: PassPlace): RowValues {
  if (layer === 0) return ROOT;
  if (layer === 1) return { ...MAG, transfer: 'Kısa devre', ...wireArc('5.5-6.5', '170-190', '20-22', '24-30') };
  if (layer === 2) return { ...SPRAY, ...wireArc('7-8.5', '200-220', '24-27', '26-32') };
  // So slow that its heat input lies above what was qualified: the example shows that the program finds it.
  if (pass === 6) return { ...SPRAY, ...wireArc('9-10', '220-240', '27-29', '18-22') };
  // Pass 5 stays within the qualified 1.20 kJ/mm even at its hottest: with travel in cm/min, 0.8 ·
  // 230 · 28 · 60 / 280 000 ≈ 1.10. Pass 6 exceeds it even at its coolest: 0.8 · 220 · 27 · 60 /
  // 220 000 ≈ 1.30. Keep this gap when changing either row.
  return { ...SPRAY, ...wireArc('7.5-9', '210-230', '26-28', '28-34') };
}

/**
 * What both plates share. The thickness is text and has to follow the t of 10 given to makeJoint.
 */
const plate = (designation: string, group: string, reMax: string) => ({
  designation,
  group,
  reMax,
  product: 'Levha (P)',
  thickness: '10',
  note: 'Normalize',
});

/**
 * A function, so that each drawing gets test records of its own. The hardness pairs run across the
 * weld from the P265GH plate to the S355J2 plate, and each pair becomes a record that passes. The
 * heat input in the remarks repeats the range in the qualification's variables, so the two change
 * together.
 */
const tests = (): Partial<PqrRecord> => ({
  labReport: 'LAB-2024-0318',
  tensile: [
    T('T1', '25.1', '10.0', '118.6', 'BM (P265GH), sünek'),
    T('T2', '25.0', '10.0', '117.3', 'BM (P265GH), sünek'),
  ],
  bend: [
    B('RB1', 'root', '40'),
    B('RB2', 'root', '40'),
    B('FB1', 'face', '40'),
    B('FB2', 'face', '40', 'Yüzeyde 0,5 mm gözenek (kabul)'),
  ],
  impact: [
    I('KV-W', 'WM', 'VWT 0/2', '-20', [86, 92, 78]),
    I('KV-H1', 'HAZ (P265GH)', 'VHT 0/1', '-20', [64, 71, 58]),
    I('KV-H2', 'HAZ (S355J2)', 'VHT 0/1', '-20', [72, 66, 80]),
  ],
  hardness: [
    ['BM P265GH', '146, 150, 152'],
    ['HAZ P265GH', '178, 186, 191'],
    ['WM', '196, 204, 199'],
    ['HAZ S355J2', '201, 212, 207'],
    ['BM S355J2', '168, 171, 165'],
  ].map(([location, values]) => newHardness({ location, values, result: 'pass' })),
  ndt: [
    newNdt({ method: 'VT', report: 'VT-24-0311 (ISO 17637)', result: 'pass' }),
    newNdt({ method: 'RT', report: `RT-24-0312 (ISO 17636-1) · ${DEMO_NDT_COMPANY}`, result: 'pass' }),
    newNdt({ method: 'UT', report: `UT-24-0313 (ISO 17640) · ${DEMO_NDT_COMPANY}`, result: 'pass' }),
  ],
  macro: { result: 'pass', note: 'Tam nüfuziyet, kök ve yan erime tamam; ISO 5817 B' },
  remarks: `Test parçası 2 × 300 × 150 × 10 mm, PA. Isı girdisi 0,50–1,20 kJ/mm. ${DEMO_COMPANY} adına düzenlenmiştir.`,
});

/**
 * Rows are kept by pass, because passes 5 and 6 share a layer but differ in their values. The two
 * materials stand in the order of the plates, left then right. The days follow the work: created
 * at −46, qualified at −40, procedure dated −30, last changed at −2. The qualification's polarity
 * names both processes and takes the place of the single one in the record.
 */
export const singleV = (): DemoJoint => ({
  key: 'singleV',
  name: 'Tek V levha alın',
  standard: 'ISO2553',
  units: 'mm',
  tags: ['levha', 'alın', 'tek V', 'ISO', 'PQR'],
  created: -46,
  changed: -2,
  depth: 120,
  view: { w: 120, h: 80 },
  grouping: [1, 1, 2, 2],
  shared: true,
  draw,
  procedure: {
    form: 'iso-wps',
    date: -30,
    revision: '1',
    rowMode: 'pass',
    joint: {
      type: 'BW',
      weldType: 'V',
      position: 'PA',
      layers: 'multi',
      sides: 'single',
      penetration: 'full',
      backing: 'no',
      rootGouging: 'no',
    },
    size: { s1: '10', note: 'b = 2 mm, c = 2 mm, α = 60° (ISO 9692-1 1.3)' },
    materials: [plate('P265GH (EN 10028-2)', '1.1', '265'), plate('S355J2+N (EN 10025-2)', '1.2', '355')],
    qualification: { level: 2, impactRequired: true, impactTested: true, hardnessRequired: true, pwht: false },
    gas: { shielding: 'M21', shieldingName: 'Ar + %18 CO2 (135) · I1 Argon (141)', flow: '15-18' },
    filler: {
      designation: 'ISO 636-A W 42 5 W3Si1 (141) · ISO 14341-A G 42 4 M21 3Si1 (135)',
      brand: 'Demo Tel A / Demo Tel B',
      size: '2,4 (141) · 1,2 (135)',
      batch: 'L-24-0718 · L-24-1102',
      fNo: '6',
      aNo: '1',
    },
    tungsten: { type: 'WC20', dia: '2.4' },
    technique: {
      bead: 'stringer',
      maxWeaveWidth: '12',
      oscillation: 'Kök ve sıcak paso düz; kapakta en fazla 3 × tel çapı salınım',
      electrodes: 'single',
      contactTube: '12-15',
      cleaning: 'Kaynak öncesi taşlama; pasolar arası tel fırça',
      backGouging: 'Yok (tek taraftan tam nüfuziyet)',
    },
    thermal: {
      preheatMin: '20',
      interpassMax: '250',
      preheatMaintenance: 'Gerekmez',
      measurement: 'Temas termometresi, ağızdan 75 mm',
    },
  },
  rowOf,
  qualification: {
    date: -40,
    variables: {
      process: '141/135',
      heatInputMin: '0.50',
      heatInputMax: '1.20',
      preheat: '20',
      interpass: '250',
      fNo: '6',
      aNo: '1',
      pNo: '1.2',
      group: '1.2',
      thickness: '10',
      position: 'PA',
    },
    polarity: 'DC− (141) / DC+ (135)',
    record: tests(),
  },
});
