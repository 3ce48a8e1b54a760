// A pipe in a socket-welded coupling, to ASME B31.3.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { makeNote, type ShapePart } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { lerp, newVec } from '#model/geometry/geometry.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { ARGON, ASME, CERIATED, COMBINED, carbonFiller, carbonPipe, PLAIN, STRINGER } from './asmePipe.ts';
import type { DrawnJoint } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { arc, GTAW, SMAW } from './passValues.ts';
import { addLoose, edgeAnchor, partsOf, place } from './place.ts';
import { polyPass } from './weldPasses.ts';

/** Leg of the fillet weld and wall of the pipe (mm). */
const [LEG, WALL] = [7, 5.54];
/** The root pass reaches so far along both legs. */
const ROOT = 0.6;

/**
 * Builds the coupling, then changes it in a fixed order: place puts the objects into the document,
 * partsOf hands back the parts, and only then are the fillets restyled, split into passes and
 * measured for the arrow and the note. The size '2' and schedule '80' given to makeFitting are
 * typed here, while WALL feeds only the texts and the procedure, so a new pipe size means changing
 * both.
 */
function drawSocket(doc: DrawingDocument): DrawnJoint {
  const { objects } = makeFitting('socketCoupling', newVec(0, 0), { nps: '2', sch: '80', leg: LEG });
  const parts = partsOf(place(doc, objects));
  const ofRole = (role: string) => parts.filter((part) => part.fitting?.role === role);
  // The spread keeps the other visibility entries of the fillet and switches off only the one
  // under key 2.
  for (const fillet of ofRole('filletT')) fillet.visible = { ...fillet.visible, 2: false };
  // Unshift puts the passes ahead of everything already in the list. Each fillet is split on its
  // own, and the passes of each one get the same numbers.
  doc.objects.unshift(...ofRole('filletT').flatMap((fillet) => filletPasses(fillet as ShapePart)));

  const face = ofRole('filletT').flatMap(worldOutline);
  // The toe is the leftmost point of all the fillet outlines. At least one part must have the role
  // 'filletT', since Math.min of an empty list is Infinity and the arrow would get no usable
  // place.
  const toe = Math.min(...face.map(({ x }) => x));
  const top = ofRole('pipeT')
    .flatMap(worldEdges)
    .find(({ name }) => name === 'top');
  const shoulder = ofRole('bodyT')
    .flatMap(worldEdges)
    .find(({ name }) => name === 'shoulder');
  // The note about the gap hangs on the middle of the first edge named 'shoulder'. Without such an
  // edge the joint is still drawn, just without this note.
  if (shoulder) {
    const middle = lerp(shoulder.a, shoulder.b, 0.5);
    addLoose(
      doc,
      makeNote({
        anchor: edgeAnchor(ofRole('bodyT'), middle, ['shoulder']),
        offset: newVec(16, -20),
        text: 'Montaj boşluğu ≈ 1,6 mm (1/16″)\nBoru dibe dayandırılıp geri çekilir',
        size: 's',
      }),
    );
  }
  // The arrow aims 0.3 to the right of the toe, at the height where the pipe's top edge starts. If
  // no edge is named 'top', the height falls back to 0.
  return {
    arrow: edgeAnchor(ofRole('pipeT'), newVec(toe + 0.3, top?.a.y ?? 0), ['top']),
    notesAt: newVec(-70, 40),
  };
}

/**
 * Splits the fillet triangle into a root pass and a cap pass. The first outline point must be the
 * corner that both legs share, because both cuts are measured from it.
 */
function filletPasses(fillet: ShapePart) {
  const [corner, a, b] = worldOutline(fillet);
  if (!corner || !a || !b) return [];
  // With legs of 7 mm the cuts lie 0.6 · 7 = 4.2 mm from the corner. The root triangle then takes
  // 0.6² = 36 % of the section and the cap the other 64 %.
  const [rootA, rootB] = [lerp(corner, a, ROOT), lerp(corner, b, ROOT)];
  // The cap's points run around its four sides in order, so its outline does not cross itself, and
  // it shares the edge from rootA to rootB with the root pass.
  return [...polyPass([corner, rootA, rootB], 1, 0), ...polyPass([rootA, a, b, rootB], 2, 1)];
}

/**
 * The leg satisfies the rule in the notes: 1.25 · 5.54 = 6.925 mm, just under 7. A thicker wall
 * soon breaks it, and the description repeats 7 mm as plain text that does not follow LEG. The two
 * rows under A stand in welding order, GTAW root before SMAW cap, like the two passes of
 * filletPasses.
 */
export const asmeSocket2in: JointTemplate = {
  ...ASME,
  id: 'asme-socket-2in',
  title: { tr: 'Soket kaynağı 2″ B16.11 Class 3000', en: 'Socket weld 2″ B16.11 Class 3000' },
  description: {
    tr: 'A106 Gr.B Sch 80 + A105 soket manşon. Dipte ≈ 1,6 mm boşluk, Cx = 7 mm ≥ 1,25·tn; GTAW kök + SMAW kapak, 5F.',
    en: 'A106 Gr.B Sch 80 + A105 socket coupling. ≈ 1.6 mm bottom gap, Cx = 7 mm ≥ 1.25·tn; GTAW root + SMAW cap, 5F.',
  },
  tags: ['boru', 'soket', 'SW', 'köşe', 'ASME B31.3', 'ASME B16.11', 'GTAW', 'SMAW'],
  view: { w: 130, h: 100 },
  draw: drawSocket,
  symbol: {
    arrowSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'convex' },
    modifiers: { allAround: true },
    tail: { process: 'GTAW/SMAW', text: ['ASME B31.3 Şekil 328.5.2C'] },
    offset: newVec(-18, -16),
  },
  notes: [
    `Cx = ${LEG} mm ≥ 1,25·tn (tn = ${WALL} mm) · ASME B31.3 Şekil 328.5.2C`,
    'Kök GTAW ER70S-2, kapak SMAW E7018 Ø2,5 · iki paso',
    'Kabul: ASME B31.3 Normal akışkan, VT + %5 MT/PT',
    COMBINED,
  ],
  procedure: {
    number: 'ŞB-ASME-03',
    form: 'asme-wps',
    joint: { type: 'FW', position: '5F', layers: 'multi', sides: 'single', penetration: 'partial', rootGouging: 'no' },
    size: {
      z: String(LEG),
      s1: String(WALL),
      note: 'Cx ≥ 1,25·tn; soket dibinde ≈ 1,6 mm boşluk (B31.3 Şekil 328.5.2C)',
    },
    materials: [
      carbonPipe(String(WALL), '60.3', ' 2″ Sch 80'),
      {
        designation: 'ASTM A105 soket manşon Class 3000 (B16.11)',
        group: 'P1 Gr2',
        reMax: '250',
        product: 'Dövme',
        thickness: '7',
        diameter: '60.3',
      },
    ],
    qualification: PLAIN,
    gas: ARGON,
    filler: carbonFiller('2,4 (GTAW) · 2,5 (SMAW)'),
    tungsten: CERIATED,
    technique: { ...STRINGER, cleaning: 'Taşlama ve tel fırça; soket ağzı yağdan arındırılır' },
    thermal: { preheatMin: '10', interpassMax: '315', measurement: 'Temas termometresi' },
    rows: {
      A: [GTAW('ER70S-2', '2.4', arc('80-100', '10-12', '5-7')), SMAW('E7018', '2.5', arc('70-90', '21-24', '7-10'))],
    },
  },
};
