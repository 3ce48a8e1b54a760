// A branch pipe that leaves a larger pipe at 45 degrees. All that is written stands in inches.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { bboxOf, newVec } from '#model/geometry/geometry.ts';
import { area } from '#model/geometry/polygon.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { GIRTH, STRINGER } from '#model/templates/builtin/asmePipe.ts';
import type { PassPlace, RowValues } from '#model/templates/builtin/passValues.ts';
import { edgeAnchor, partsOf, place } from '#model/templates/builtin/place.ts';
import { B, T } from '#model/templates/builtin/procedure.ts';
import { markRoles, regionPasses } from '#model/templates/builtin/weldPasses.ts';
import { newNdt, type PqrRecord } from '#model/wps/pqr.ts';
import { DEMO_NDT_COMPANY } from '../firm.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { FCAW, GTAW } from './pipeJoint.ts';

/** Run pipe, branch and their connection (mm, degrees). */
const CONNECTION = {
  D: 168.3,
  T: 7.11,
  d: 114.3,
  t: 6.02,
  theta: 45,
  fit: 'setOn',
  gap: 2.4,
  prep: 'cjp',
  rootFace: 1.6,
  Lb: 60,
  count: 2,
};

/**
 * Places the connection without its weld, then builds a second, filled one that never enters the
 * document and serves only to give the outline of the weld. That outline is cut into passes by the
 * joint's grouping. The parts are taken before the passes are added, so the symbol is anchored to
 * the pipes.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  const parts = partsOf(place(doc, makeBranchJoint('long', newVec(0, 0), CONNECTION).objects));

  // The passes are the drawing's own: the connection must not draw its weld once more when it is built anew.
  const filled = makeBranchJoint('long', newVec(0, 0), { ...CONNECTION, fill: true });
  // A filled connection can hold several pass outlines; the one with the largest area is taken.
  // With none, the outline is an empty list.
  const [weld = []] = filled.objects
    .filter((o) => o.type === 'pass')
    .map(worldOutline)
    .sort((a, b) => area(b) - area(a));
  // The grouping [1, 1, 1] gives three layers of one pass, numbered 1 to 3.
  const passes = regionPasses(weld, joint.grouping, 'up');
  markRoles(passes);
  doc.objects.unshift(...passes);

  // The arrow ends beside the weld, whose passes are small: on them it would cover their numbers.
  const { minX, maxY } = bboxOf(weld);
  // The anchor is looked up from a corner of the box around the weld, which need not lie on the
  // weld itself. The rootGap repeats the 2.4 mm gap of CONNECTION and has to change with it.
  addSymbol(
    doc,
    joint,
    { anchor: edgeAnchor(parts, newVec(minX, maxY)), offset: newVec(-24, -26) },
    {
      arrowSide: { weldType: 'bevel', rootGap: 2.4, contour: 'convex' },
      modifiers: { allAround: true },
      tail: { process: 'GTAW/FCAW', text: ['CJP T-, Y-, K-'] },
    },
  );
}

/**
 * Spread after FCAW, so these values win over any of the same name there.
 */
const FLUX_CORED = { wireSpeed: '250-300', gasFlow: '40-50' };
const ROWS: readonly RowValues[] = [
  { ...GTAW('ER70S-6', '0.094', '95-115', '10-12', '2.5-3.5'), gasFlow: '18-22' },
  { ...FCAW('E71T-1C', '0.045', '160-190', '23-26', '7-9'), ...FLUX_CORED },
];
/**
 * Differs from the second row above in its last range alone, 6-8 instead of 7-9.
 */
const CAP = { ...FCAW('E71T-1C', '0.045', '160-190', '23-26', '6-8'), ...FLUX_CORED };
/**
 * Layer 0 takes the first row and layer 1 the second. Any further layer falls outside the list and
 * gets CAP, so a longer grouping needs no new rows.
 */
const rowOf = ({ layer }: PassPlace): RowValues => ROWS[layer] ?? CAP;

/**
 * What run and branch have in common. Thickness and diameter are texts in inches that must agree
 * with the millimetres of CONNECTION: 0.280 is 7.11 and 6.625 is 168.3 for the run, 0.237 is 6.02
 * and 4.500 is 114.3 for the branch.
 */
const pipe = (designation: string, thickness: string, diameter: string) => ({
  designation,
  group: 'I',
  reMax: '245',
  product: 'Boru (T)',
  thickness,
  diameter,
});

/**
 * A function, so that each call of branch gets lists and test entries of its own and no two
 * documents share them.
 */
const tests = (): Partial<PqrRecord> => ({
  labReport: 'LAB-2024-0611',
  tensile: [T('T1', '19.0', '7.0', '58.9', 'BM, sünek'), T('T2', '19.1', '7.0', '57.8', 'BM, sünek')],
  bend: [B('RB1', 'root', '4T'), B('RB2', 'root', '4T'), B('FB1', 'face', '4T'), B('FB2', 'face', '4T')],
  ndt: [
    newNdt({ method: 'VT', report: 'VT-24-0610', result: 'pass' }),
    newNdt({ method: 'UT', report: `UT-24-0611 · ${DEMO_NDT_COMPANY}`, result: 'pass' }),
  ],
  macro: { result: 'pass', note: 'Topuk, yan ve burun kesitlerinde tam nüfuziyet' },
  remarks: '6GR test parçası değil; lateral birleşim demosu (Form J-2 kısa).',
});

/**
 * Negative numbers count back from the day of building, and their order tells the story: created
 * at -12, qualified at -10, the procedure dated -9, last changed at -4. Sizes stand here as
 * written text and don't follow CONNECTION by themselves: s1 is the branch wall, s2 the wall of
 * the run.
 */
export const branch = (): DemoJoint => ({
  key: 'branch',
  name: 'Kurt ağzı dal birleşimi 45 derece',
  standard: 'AWSA2.4',
  units: 'inFrac',
  tags: ['boru', 'dal', 'kurt ağzı', 'lateral', 'AWS', 'inç', 'PQR'],
  created: -12,
  changed: -4,
  view: { w: 160, h: 140 },
  grouping: [1, 1, 1],
  shared: true,
  draw,
  procedure: {
    form: 'aws-wps',
    date: -9,
    joint: { ...GIRTH, weldType: 'HV' },
    size: {
      s1: '0.237',
      s2: '0.280',
      note: 'Tubular T-Y-K CJP (D1.1 Bölüm 10), θ = 45°, ağız açısı yerel dihedral açıya göre',
    },
    materials: [pipe('API 5L Gr.B (ana boru)', '0.280', '6.625'), pipe('API 5L Gr.B (dal)', '0.237', '4.500')],
    qualification: { impactRequired: false, pwht: false },
    gas: { shielding: 'C1', shieldingName: '%100 CO2 (FCAW) · Argon (GTAW)', flow: '40-50' },
    filler: {
      designation: 'A5.18 ER70S-6 (GTAW) · A5.20 E71T-1C (FCAW)',
      brand: 'Demo Tel E',
      size: '3/32″ · 0.045″',
      batch: 'F-24-0930',
    },
    tungsten: { type: 'WC20', dia: '0.094″' },
    technique: { ...STRINGER, maxWeaveWidth: '0.625″', contactTube: '0.75″', cleaning: 'Pasolar arası tel fırça' },
    thermal: { preheatMin: '10', interpassMax: '290', measurement: 'Termokalem' },
  },
  rowOf,
  qualification: {
    date: -10,
    variables: {
      process: 'GTAW/FCAW',
      preheat: '10',
      interpass: '290',
      group: 'I',
      thickness: '0.280',
      diameter: '6.625',
      position: '6G',
    },
    polarity: 'DCEN (GTAW) / DCEP (FCAW)',
    record: tests(),
  },
});
