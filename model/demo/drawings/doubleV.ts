// Two thick plates with a V on both faces, welded from both sides.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { type PassPlace, type RowValues, wireArc } from '#model/templates/builtin/passValues.ts';
import { passesOf, place } from '#model/templates/builtin/place.ts';
import { B, I, T } from '#model/templates/builtin/procedure.ts';
import { fillGrooves, markRoles } from '#model/templates/builtin/weldPasses.ts';
import { newNdt, type PqrRecord } from '#model/wps/pqr.ts';
import { DEMO_NDT_COMPANY } from '../firm.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { besideGroove, MAG, MAG_FILLER, MAG_GAS } from './plateJoint.ts';

/**
 * Passes in each layer, the root layer first. Side A has 1 + 2 + 3 = 6 passes, so side B starts
 * with pass 7; that number is written by hand below and must change together with A.
 */
const LAYERS = { A: [1, 2, 3], B: [1, 2, 2] };
/** The first of the second side. */
const INTO_GOUGED_ROOT = 7;

/**
 * The order matters: the grooves are filled once the plates lie in the document, and roles are
 * marked once there are passes to mark.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  // The angle is the bevel of one plate; the symbol below states the included angle, 2 × 30 = 60.
  const { objects } = makeJoint('doubleV', newVec(0, 0), { t: 20, w: 45, gap: 2, angle: 30, rootFace: 2 });
  const [left, right] = objects;
  left.name = 'S355J2 t20';
  right.name = 'S355J2 t20';
  place(doc, objects);
  fillGrooves(doc, LAYERS.A, LAYERS.B);
  markRoles(passesOf(doc), INTO_GOUGED_ROOT);
  // Both sides of the symbol start from this record. The arrow side spreads it and adds the root
  // gap and root face.
  const groove = { weldType: 'v-groove', angle: 60, contour: 'convex' };
  // Each V is (20 − 2) / 2 = 9 mm deep, so the anchor lies 9 · tan 30° − 0.6 ≈ 4.6 mm left of the
  // plate's root end. The negative y of the offset leads upwards.
  addSymbol(
    doc,
    joint,
    { anchor: besideGroove(left, 9, 30), offset: newVec(-16, -14) },
    { arrowSide: { ...groove, rootGap: 2, rootFace: 2 }, otherSide: groove, tail: { process: '135' } },
  );
}

const SPRAY = { ...MAG, transfer: 'Sprey' };

/**
 * Layers count from 0 on each side. The last layer has to be tested first, or the test for layer >
 * 0 would take it as a filling layer. Pass 1 thus gets the short arc of the last line, passes 2
 * and 3 the filling values, 4 to 6 the cap; on side B the first layer is already sprayed.
 */
function rowOf({ layer, side }: PassPlace): RowValues {
  if (layer === LAYERS[side].length - 1) return { ...SPRAY, ...wireArc('7.5-8.5', '200-230', '26-28', '30-36') };
  if (layer > 0) return { ...SPRAY, ...wireArc('8-9.5', '220-250', '27-29', '32-40') };
  if (side === 'B') return { ...SPRAY, ...wireArc('7-8', '200-220', '25-27', '28-34') };
  return { ...MAG, transfer: 'Kısa devre', ...wireArc('5-6', '160-180', '19-21', '22-28') };
}

/**
 * These entries are spread last into the qualification record, so a number, date or laboratory
 * given here would replace the common one.
 */
const tests = (): Partial<PqrRecord> => ({
  labReport: 'LAB-2024-0402',
  tensile: [T('T1', '25.0', '20.0', '262.0', 'BM, sünek'), T('T2', '25.1', '20.0', '259.4', 'BM, sünek')],
  bend: ['SB1', 'SB2', 'SB3', 'SB4'].map((specimen) => B(specimen, 'side', '40')),
  impact: [I('KV-W', 'WM', 'VWT 0/2', '-20', [74, 81, 69]), I('KV-H', 'HAZ', 'VHT 0/1', '-20', [58, 63, 61])],
  ndt: [
    newNdt({ method: 'VT', report: 'VT-24-0401', result: 'pass' }),
    newNdt({ method: 'UT', report: `UT-24-0402 · ${DEMO_NDT_COMPANY}`, result: 'pass' }),
  ],
  macro: { result: 'pass', note: 'A ve B tarafı kökleri örtüşüyor; kök oyma izi yok' },
  remarks: 'Test parçası 2 × 300 × 150 × 20 mm. B tarafı kök oyma sonrası PT ile kontrol edildi.',
});

/**
 * The days run in the order of the work: created at −38, qualified at −32, procedure dated −24,
 * last changed at −5. Only one material is listed, so writeProcedure uses it for both plates.
 */
export const doubleV = (): DemoJoint => ({
  key: 'doubleV',
  name: 'Çift V (X) levha alın',
  standard: 'ISO2553',
  units: 'mm',
  tags: ['levha', 'alın', 'X', 'çift taraflı', 'ISO', 'PQR'],
  created: -38,
  changed: -5,
  depth: 120,
  view: { w: 120, h: 80 },
  grouping: LAYERS.A,
  groupingB: LAYERS.B,
  shared: true,
  draw,
  procedure: {
    form: 'iso-wps',
    date: -24,
    joint: {
      type: 'BW',
      weldType: 'X',
      position: 'PA',
      layers: 'multi',
      sides: 'double',
      penetration: 'full',
      backing: 'no',
      rootGouging: 'yes',
    },
    size: { s1: '20', note: 'b = 2 mm, c = 2 mm, α = 60° / 60° (ISO 9692-1 2.5.1)' },
    materials: [
      { designation: 'S355J2+N (EN 10025-2)', group: '1.2', reMax: '355', product: 'Levha (P)', thickness: '20' },
    ],
    qualification: { level: 2, impactRequired: true, impactTested: true, hardnessRequired: false, pwht: false },
    gas: MAG_GAS,
    filler: MAG_FILLER,
    technique: {
      bead: 'stringer',
      maxWeaveWidth: '15',
      electrodes: 'single',
      contactTube: '15-18',
      cleaning: 'Pasolar arası tel fırça',
      backGouging: 'Karbon ark ile oyma + taşlama, PT kontrol',
    },
    thermal: {
      preheatMin: '50',
      interpassMax: '250',
      preheatMaintenance: 'Kök oyma sonrası 50 °C',
      measurement: 'Termokalem',
    },
  },
  rowOf,
  qualification: {
    date: -32,
    variables: {
      process: '135',
      polarity: 'DC+',
      heatInputMin: '0.60',
      heatInputMax: '1.60',
      preheat: '50',
      interpass: '250',
      fNo: '6',
      aNo: '1',
      pNo: '1.2',
      group: '1.2',
      thickness: '20',
      position: 'PA',
    },
    record: tests(),
  },
});
