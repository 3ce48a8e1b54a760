// A 1-inch pipe in a coupling, welded in two passes. All that is written stands in inches.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { makeNote } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { lerp, newVec, type Vec } from '#model/geometry/geometry.ts';
import { makeSpecialJoint } from '#model/joints/special/specialJoints.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { ARGON, STRINGER } from '#model/templates/builtin/asmePipe.ts';
import type { PassPlace, RowValues } from '#model/templates/builtin/passValues.ts';
import { addLoose, edgeAnchor, partsOf, place } from '#model/templates/builtin/place.ts';
import { polyPass } from '#model/templates/builtin/weldPasses.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { GTAW } from './pipeJoint.ts';

/** The leg of the fillet weld: 1.25 times the pipe's wall (mm). */
const LEG = 5.7;
/** The root pass reaches so far along both legs. */
const ROOT = 0.62;

/**
 * Places the ready-made joint and draws its fillet as two passes. No sizes are handed to
 * makeSpecialJoint, so LEG does not shape the fillet: it only feeds the symbol and the procedure
 * and has to agree with the joint.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  const parts = partsOf(place(doc, makeSpecialJoint('socket').objects));
  const ofRole = (role: string) => parts.filter(({ fitting }) => fitting?.role === role);
  const edgesOf = (role: string, edge: string) =>
    ofRole(role)
      .flatMap(worldEdges)
      .filter(({ name }) => name === edge);

  const fillets = ofRole('filletT');
  // The whole fillet is switched off under key 2, where the passes take its place. The other flags
  // are kept, and the part itself stays in the document.
  for (const fillet of fillets) fillet.visible = { ...fillet.visible, 2: false };
  const outline = fillets.flatMap(worldOutline);
  doc.objects.unshift(...filletPasses(outline));

  // The leftmost point of the fillet is its toe on the pipe; 0.3 mm to the right of it the anchor
  // still lies under the weld. The height comes from the pipe's top edge. Math.min of no points is
  // Infinity, so the joint must have a fillet.
  const toe = newVec(Math.min(...outline.map(({ x }) => x)) + 0.3, edgesOf('pipeT', 'top')[0]?.a.y ?? 0);
  addSymbol(
    doc,
    joint,
    { anchor: edgeAnchor(ofRole('pipeT'), toe, ['top']), offset: newVec(-18, -16) },
    {
      arrowSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'convex' },
      modifiers: { allAround: true },
      tail: { process: 'GTAW', text: ['ASME B31.3 Şekil 328.5.2C'] },
    },
  );
  // One note for each shoulder of the coupling, fixed to the middle of that edge.
  for (const { a, b } of edgesOf('bodyT', 'shoulder')) {
    addLoose(
      doc,
      makeNote({
        anchor: edgeAnchor(ofRole('bodyT'), lerp(a, b, 0.5), ['shoulder']),
        offset: newVec(16, -20),
        text: 'Montaj boşluğu 1/16″ (1,6 mm)\nBoru dibe dayandırılıp geri çekilir',
        size: 's',
      }),
    );
  }
}

/**
 * Splits the triangle of the fillet into a root pass and a covering pass. The outline must begin
 * with the corner, followed by the ends of the two legs; with fewer points there are no passes. On
 * a leg of 5.7 mm the root reaches 0.62 · 5.7 ≈ 3.5 mm and fills 0.62² ≈ 38 % of the area.
 */
function filletPasses([corner, a, b]: readonly Vec[]) {
  if (!corner || !a || !b) return [];
  const [rootA, rootB] = [lerp(corner, a, ROOT), lerp(corner, b, ROOT)];
  const root = polyPass([corner, rootA, rootB], 1, 0).map((pass) => ({ ...pass, role: 'root' as const }));
  // The four points go round the rest of the triangle in order, so the outline does not cross
  // itself, and it shares the edge from rootA to rootB with the root pass. The last two arguments
  // are pass 2 and layer 1, which rowOf reads.
  return [...root, ...polyPass([rootA, a, b, rootB], 2, 1)];
}

const rowOf = ({ layer }: PassPlace): RowValues =>
  layer === 0
    ? GTAW('ER70S-2', '0.094', '80-100', '10-12', '2-3')
    : GTAW('ER70S-2', '0.094', '90-115', '10-12', '2.5-3.5');

/**
 * The grouping [1, 1] must match the two passes made by hand in filletPasses. The leg z is worked
 * out from LEG, 5.7 / 25.4 = 0.224, while the wall of 0.179 is typed in. There is no qualification
 * record: the qualification within the procedure is only a section of it.
 */
export const socket = (): DemoJoint => ({
  key: 'socket',
  name: 'Soket kaynağı 1 inç',
  standard: 'AWSA2.4',
  units: 'inFrac',
  tags: ['boru', 'soket', 'SW', 'köşe', 'ASME', 'inç'],
  created: -8,
  changed: -6,
  view: { w: 120, h: 90 },
  grouping: [1, 1],
  shared: false,
  draw,
  procedure: {
    form: 'asme-wps',
    date: -7,
    joint: { type: 'FW', position: '5F', layers: 'multi', sides: 'single', penetration: 'partial', rootGouging: 'no' },
    size: {
      z: (LEG / MM_PER_INCH).toFixed(3),
      s1: '0.179',
      note: 'Cx ≥ 1,09·t (ASME B31.3); soket dibinde 1/16″ boşluk',
    },
    materials: [
      {
        designation: 'ASTM A106 Gr.B 1″ Sch 80',
        group: 'P1 Gr1',
        reMax: '240',
        product: 'Boru (T)',
        thickness: '0.179',
        diameter: '1.315',
      },
      {
        designation: 'ASTM A105 3000# soket manşon (B16.11)',
        group: 'P1 Gr2',
        reMax: '250',
        product: 'Dövme',
        thickness: '0.250',
        diameter: '1.315',
      },
    ],
    qualification: { impactRequired: false, pwht: false },
    gas: { ...ARGON, shielding: 'Argon %99,99' },
    filler: { designation: 'SFA 5.18 ER70S-2', brand: 'Demo Tel C', size: '3/32″', fNo: '6', aNo: '1' },
    tungsten: { type: 'WC20', dia: '0.094″' },
    technique: { ...STRINGER, cleaning: 'Paslanmaz tel fırça' },
    thermal: { preheatMin: '10', interpassMax: '315', measurement: 'Temas termometresi' },
  },
  rowOf,
});
