// An elbow and a flange, each welded to its pipe. The passes are drawn at the flange only.
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import type { Part } from '#model/drawing/objects.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { ARGON, carbonFiller, GIRTH, PLAIN, STRINGER } from '#model/templates/builtin/asmePipe.ts';
import type { PassPlace, RowValues } from '#model/templates/builtin/passValues.ts';
import { edgeAnchor, notes, partsOf, passesOf, place } from '#model/templates/builtin/place.ts';
import { fillGrooves, markRoles } from '#model/templates/builtin/weldPasses.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { GTAW, PURGE, SMAW } from './pipeJoint.ts';

/**
 * Both fittings take this pipe, so their ends match. The thickness 6.02 and diameter 114.3 in the
 * materials below are written by hand and belong to this size.
 */
const PIPE = { nps: '4', sch: '40' };

/**
 * Parts that belong to no fitting have no role and drop out.
 */
const ofRole = (parts: readonly Part[], role: string) => parts.filter(({ fitting }) => fitting?.role === role);

/**
 * Places both fittings, fills the groove at the flange in a document of its own, then points a
 * symbol at each weld. Both symbols name the same procedure.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  const elbow = partsOf(place(doc, makeFitting('elbow90LR', newVec(-135, 0), PIPE).objects));
  const flange = partsOf(place(doc, makeFitting('flangeWN', newVec(150, 0), PIPE).objects));

  // The grooves of a drawing are filled all at once, so the one at the flange is looked at alone.
  const weld = createDocument(joint.standard);
  // Only the pipe and the flange that meet at this weld go in. They are the same part objects as
  // in the drawing, not copies.
  weld.objects = [...ofRole(flange, 'pipeT'), ...ofRole(flange, 'flangeT')];
  fillGrooves(weld, joint.grouping);
  const passes = passesOf(weld);
  markRoles(passes);
  // The helper document is dropped after this, so the passes have to move into the drawing;
  // fillRows runs on that document once draw is done.
  doc.objects.unshift(...passes);

  // Sets the weld symbol at the right end of a fitting's pipe, where the weld lies.
  const point = (fitting: readonly Part[], offset: Vec) => {
    const pipe = ofRole(fitting, 'pipeT');
    const ends = pipe.flatMap(worldEdges).flatMap(({ name, a, b }) => (name === 'top' ? [a, b] : []));
    // Both ends of each top edge are compared, so it does not matter which way an edge runs.
    // Without a top edge the origin stands in.
    const end = ends.reduce((right, one) => (one.x > right.x ? one : right), ends[0] ?? newVec(0, 0));
    // Half a millimetre back from the end, the point lies on the pipe's top edge and not on its
    // corner.
    const anchor = edgeAnchor(pipe, newVec(end.x - 0.5, end.y), ['top']);
    addSymbol(
      doc,
      joint,
      { anchor, offset },
      {
        arrowSide: { weldType: 'v-groove', angle: 75, rootGap: 2, contour: 'convex' },
        modifiers: { allAround: true },
        tail: { process: 'GTAW/SMAW' },
      },
    );
  };
  point(elbow, newVec(-20, -22));
  point(flange, newVec(-20, -26));
  notes(doc, newVec(40, 125), ['Paso sırası dirsek alın kaynağında da aynıdır (tipik).'], { 1: false, 2: true });
}

/**
 * The index is the layer: the root first, then the second layer.
 */
const ROWS: readonly RowValues[] = [
  { ...GTAW('ER70S-2', '2.4', '90-110', '10-12', '5-7'), polarity: 'DCEP' },
  SMAW('E7018', '2.5', '75-95', '21-24', '8-11'),
];
const FILL = SMAW('E7018', '3.2', '100-130', '22-25', '10-14');
/**
 * The grouping [1, 1, 2] gives layers 0 to 2. Layer 2, with passes 3 and 4, has no entry in ROWS
 * and takes FILL, as would any further layer.
 */
const rowOf = ({ layer }: PassPlace): RowValues => ROWS[layer] ?? FILL;

/**
 * No qualification is given, so demoDrawing skips writeQualification for this drawing. The
 * revision is left out too and becomes '0'.
 */
export const elbowFlange = (): DemoJoint => ({
  key: 'elbowFlange',
  name: 'Dirsek 90 ve WN flanş',
  standard: 'AWSA2.4',
  units: 'mm',
  tags: ['boru', 'dirsek', 'flanş', 'bağlantı parçası', 'ASME'],
  created: -15,
  changed: -3,
  view: { w: 200, h: 140 },
  grouping: [1, 1, 2],
  shared: false,
  draw,
  procedure: {
    form: 'asme-wps',
    date: -12,
    joint: GIRTH,
    size: { s1: '6.02', note: 'ASME B16.25: 37,5°, kök yüzü 1,6 mm, aralık 2 mm' },
    materials: [
      {
        designation: 'ASTM A106 Gr.B (boru)',
        group: 'P1 Gr1',
        reMax: '240',
        product: 'Boru (T)',
        thickness: '6.02',
        diameter: '114.3',
      },
      {
        designation: 'ASTM A105 (flanş) · A234 WPB (dirsek)',
        group: 'P1 Gr2',
        reMax: '250',
        product: 'Dövme / bağlantı parçası',
        thickness: '6.02',
        diameter: '114.3',
      },
    ],
    qualification: PLAIN,
    gas: { ...ARGON, ...PURGE },
    filler: { ...carbonFiller('2,4 · 2,5 · 3,2'), brand: 'Demo Tel C / Demo Elektrot D' },
    tungsten: { type: 'WC20', dia: '2.4' },
    technique: { ...STRINGER, cleaning: 'Taşlama ve tel fırça' },
    thermal: { preheatMin: '10', interpassMax: '315', measurement: 'Temas termometresi' },
  },
  rowOf,
});
