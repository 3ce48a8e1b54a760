// A branch pipe that stands on a larger pipe, to ASME B31.3.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart, type ShapePart } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { localEdges } from '#model/drawing/parts/partEdges.ts';
import { bboxOf, clean, newVec, type Vec } from '#model/geometry/geometry.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { fixedText } from '#model/rounding.ts';
import { ARGON, ASME, CERIATED, COMBINED, carbonFiller, carbonPipe, PLAIN, STRINGER } from './asmePipe.ts';
import type { DrawnJoint } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { arc, GTAW, SMAW } from './passValues.ts';
import { edgeAnchor, partsOf, place } from './place.ts';
import { regionPasses } from './weldPasses.ts';

/** Run pipe and branch: diameter and wall (mm). */
const [D, T, d, t] = [219.1, 8.18, 114.3, 6.02];
/** Throat of the fillet weld that covers the groove. */
const COVER = Math.min(0.7 * t, 6);

/** So much of the run pipe's wall is drawn beyond the branch. */
const SHOWN = 50;

function drawBranch(doc: DrawingDocument): DrawnJoint {
  const numbers = { D, T, d, t, gap: 2.4, rootFace: 1.6, Lb: 35 };
  const { objects } = makeBranchJoint('long', newVec(0, 0), numbers);
  const farWall = objects.find((o) => isPart(o) && o.branch?.role === 'chordBottom');
  const measuresFarWall = (o: DrawingObject) => o.type === 'dimension' && o.refs.some(({ obj }) => obj === farWall?.id);
  const drawn = objects.filter((o) => o !== farWall && !measuresFarWall(o));
  const walls = drawn.filter((o) => o.type === 'shape').filter((o) => o.branch?.role.startsWith('chordTop'));
  for (const wall of walls) shorten(wall, drawn);
  const parts = partsOf(place(doc, drawn));

  // The passes are the template's own: the connection must not draw its weld once more when it is built anew.
  const filled = makeBranchJoint('long', newVec(0, 0), { ...numbers, fill: true });
  const [toe = [], heel = []] = filled.objects
    .filter((o) => o.type === 'pass')
    .map(worldOutline)
    .sort((a, b) => bboxOf(a).minX - bboxOf(b).minX);
  doc.objects.unshift(...[toe, heel].flatMap((weld) => regionPasses(weld, [1, 1, 2], 'up')));

  // The arrow ends beside the weld, whose passes are small: on them it would cover their numbers.
  const { maxX, maxY } = bboxOf(heel);
  const bore = Math.max(...walls.flatMap(worldOutline).map(({ y }) => y));
  return { arrow: edgeAnchor(parts, newVec(maxX, maxY)), notesAt: newVec(3, bore + 16) };
}

/** Moves the cut end of a wall towards the branch, and the dimension beside it too. */
function shorten(wall: ShapePart, objects: readonly DrawingObject[]): void {
  const side = wall.branch?.role === 'chordTopR' ? 1 : -1;
  const outer = localEdges(wall).filter(({ name }) => name === 'outer');
  const [near, end] = [
    Math.min(...wall.pts.map(({ x }) => side * x)),
    Math.max(...outer.flatMap(({ a, b }) => [side * a.x, side * b.x])),
  ];
  const surplus = end - (near + SHOWN);
  if (surplus <= 0) return;
  const isAtEnd = ({ x }: Vec) => side * x > near + SHOWN - 8;
  wall.pts = wall.pts.map((p) => (isAtEnd(p) ? newVec(clean(p.x - side * surplus), p.y) : p));
  for (const o of objects) {
    if (o.type === 'dimension' && o.refs.every(({ obj }) => obj === wall.id)) {
      // It is stored from the middle of the wall, which moves by half.
      o.offset = clean(o.offset - (Math.sign(o.offset) * surplus) / 2);
    }
  }
}

export const asmeBranch4on8: JointTemplate = {
  ...ASME,
  id: 'asme-branch-4on8',
  title: { tr: 'Dal birleşimi set-on 4″ / 8″ · 90°', en: 'Set-on branch 4″ on 8″ · 90°' },
  description: {
    tr: 'A106 Gr.B Sch 40, tam nüfuziyetli oturtma dal + kapak köşe kaynağı (B31.3 Şekil 328.5.4D). Kurt ağzı açınımı çizimden alınır.',
    en: 'A106 Gr.B Sch 40, full-penetration set-on branch + cover fillet (B31.3 Fig. 328.5.4D). Fish-mouth development from the drawing.',
  },
  tags: ['boru', 'dal', 'set-on', 'kurt ağzı', 'ASME B31.3', 'ASME IX', 'GTAW', 'SMAW'],
  view: { w: 150, h: 110 },
  draw: drawBranch,
  symbol: {
    arrowSide: { weldType: 'bevel', rootGap: 2.4, contour: 'convex' },
    modifiers: { allAround: true },
    tail: { process: 'GTAW/SMAW', text: ['B31.3 Şekil 328.5.4D'] },
    offset: newVec(44, -18),
  },
  notes: [
    'Set-on dal: ağız açısı yerel dihedral açıya göre, kök aralığı 1,6–3,2 mm',
    `Kapak köşe kaynağı tc ≥ min(0,7·Tb; 6 mm) = ${fixedText(COVER, 'tr', 1)} mm (ASME B31.3 Şekil 328.5.4D)`,
    'Takviye gereksinimi ASME B31.3 304.3 ile ayrıca hesaplanır',
    'Kesit A–A (detay): paso sırası topuk ve burunda aynı; tam kesit ve açınım dal parametrelerinden',
    COMBINED,
  ],
  procedure: {
    number: 'ŞB-ASME-04',
    form: 'asme-wps',
    joint: {
      type: 'BW+FW',
      weldType: 'HV',
      position: '6G',
      layers: 'multi',
      sides: 'single',
      penetration: 'full',
      backing: 'no',
      rootGouging: 'no',
    },
    size: {
      a: fixedText(COVER, 'en', 1),
      s1: String(t),
      s2: String(T),
      note: 'Set-on dal, tam nüfuziyet + kapak köşe kaynağı (B31.3 Şekil 328.5.4D)',
    },
    materials: [
      carbonPipe(String(T), String(D), ' 8″ Sch 40 (ana boru)'),
      carbonPipe(String(t), String(d), ' 4″ Sch 40 (dal)'),
    ],
    qualification: PLAIN,
    gas: ARGON,
    filler: carbonFiller('2,4 (GTAW) · 2,5 / 3,2 (SMAW)'),
    tungsten: CERIATED,
    technique: { ...STRINGER, maxWeaveWidth: '10', cleaning: 'Taşlama ve tel fırça' },
    thermal: { preheatMin: '10', interpassMax: '315', measurement: 'Temas termometresi' },
    rows: {
      A: [
        GTAW('ER70S-2', '2.4', arc('90-110', '10-12', '5-7')),
        SMAW('E7018', '2.5', arc('70-90', '21-24', '8-11')),
        SMAW('E7018', '3.2', arc('100-125', '22-25', '9-13')),
      ],
    },
  },
};
