// Prequalified joints of structural steel to AWS D1.1.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { makePlate } from '#model/drawing/objects.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { atGroove, type DrawnJoint, fillets, inGrooves, tee } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { FCAW_MM, type RowValues, wireArc } from './passValues.ts';
import { place, plates } from './place.ts';
import { fillGrooves } from './weldPasses.ts';

/**
 * Units are left out on purpose of sharing: B-U4a shows inch fractions and the other two joints
 * millimetres, so each template sets its own. The const assertion keeps the literal types, which a
 * plain object would widen to string.
 */
const STEEL = { category: 'structural', badge: 'AWS D1.1', standard: 'AWSA2.4' } as const;
/**
 * All three templates hold this same object, not a copy, so a change made through one of them
 * would show in the others.
 */
const PREQUALIFIED = { impactRequired: false, pwht: false } as const;
/**
 * Spread first into each technique, so a template can add its own weave width or contact tube
 * distance, or override a value, by listing it afterwards.
 */
const STRINGER = { bead: 'stringer', electrodes: 'single' } as const;
/**
 * One gas for all three joints, shared by reference like the qualification above.
 */
const CO2 = { shielding: 'C1', shieldingName: '%100 CO2', flow: '18-22' };

/** Plate thickness and root opening of B-U4a: 1″ and 1/4″. */
const [INCH, OPENING] = [25.4, 6.35];

/**
 * Draws the groove with its backing strip. The objects are renamed and filtered before they are
 * placed, and the groove is filled last, because fillGrooves receives only the document and can
 * work only on what already stands in it.
 */
function drawBacked(doc: DrawingDocument): DrawnJoint {
  // A single 45° bevel without root face widens the groove by the full plate thickness, so from
  // 6.35 mm at the root it reaches 6.35 + 25.4 = 31.75 mm at the open side.
  const { objects } = makeJoint('singleHV', newVec(0, 0), { t: INCH, w: 60, gap: OPENING, angle: 45, rootFace: 0 });
  for (const plate of plates(objects)) plate.name = 'A572 Gr.50 1″';
  // The width 25.4 + 6.35 = 31.75 mm is the 1-1/4″ of the label. With the plates centred on y = 0
  // their face lies at 12.7; the strip's centre at (25.4 + 9.5) / 2 = 17.45 puts its near side at
  // 17.45 − 4.75 = 12.7 as well, so the two touch without overlap. The name is plain text and does
  // not follow these numbers.
  const backing = makePlate({
    w: INCH + OPENING,
    t: 9.5,
    y: (INCH + 9.5) / 2,
    breaks: { left: true, right: true },
    name: 'Altlık A36 3/8″ × 1-1/4″',
  });
  // Root face and root opening stand in the notes.
  const drawn = objects.filter((o) => o.type !== 'dimension' || !['b', 'c'].includes(o.label.text ?? ''));
  place(doc, [...drawn, backing]);
  // Five layers with 1 + 2 + 2 + 3 + 4 = 12 passes, the count that the description states. The
  // procedure below has five rows to go with them, so a change here touches all three places.
  fillGrooves(doc, [1, 2, 2, 3, 4]);
  // The arrow uses the first object as makeJoint lists it, before the dimensions are filtered out,
  // so it depends on the order of that list.
  return { arrow: atGroove(objects[0]), notesAt: newVec(-62, 30) };
}

/**
 * The later wireDia replaces whatever FCAW_MM holds, giving the wire in inches. The first and last
 * ranges passed to wireArc in this template are on another scale than in the metric templates, so
 * rows cannot be copied between them unconverted.
 */
const INNER_SHIELD: RowValues = { ...FCAW_MM, wireDia: '0.045' };
/**
 * The three middle rows of B-U4a are this one object; only the first and the last row have values
 * of their own.
 */
const FILL = { ...INNER_SHIELD, ...wireArc('400-475', '240-280', '26-29', '10-14') };

/**
 * OPENING feeds both the drawing and the symbol, but the thickness '1.000' and the texts are typed
 * by hand and must be kept in step with INCH. Lengths are in inches here while the temperatures
 * stay in °C: the '10' of the preheat is the 10 °C of the notes, whose bracket 3/4″ < t ≤ 1-1/2″
 * covers this 1″ plate.
 */
const awsCjpBU4a: JointTemplate = {
  ...STEEL,
  id: 'aws-cjp-bu4a',
  title: { tr: 'B-U4a CJP 1″ çelik altlıklı · FCAW-G', en: 'B-U4a CJP 1″ with steel backing · FCAW-G' },
  description: {
    tr: 'Ön onaylı tam nüfuziyet: ½V α 45°, R 1/4″, f 0, kalıcı altlık. A572 Gr.50, E71T-1C, %100 CO2, 1G; 12 paso.',
    en: 'Prequalified CJP: single bevel α 45°, R 1/4″, f 0, permanent backing. A572 Gr.50, E71T-1C, 100% CO2, 1G; 12 passes.',
  },
  tags: ['levha', 'alın', 'CJP', 'ön onaylı', 'AWS D1.1', 'FCAW', 'altlık', 'inç'],
  units: 'inFrac',
  depth: 150,
  view: { w: 150, h: 100 },
  draw: drawBacked,
  symbol: {
    arrowSide: { weldType: 'bevel', angle: 45, rootGap: OPENING, contour: 'as-welded' },
    backing: { kind: 'backing', removed: false, material: 'A36' },
    tail: { process: 'FCAW-G', text: ['B-U4a'] },
    offset: newVec(-20, -20),
  },
  notes: [
    'Ön onaylı CJP B-U4a (GMAW/FCAW): R = 1/4″, α = 45°, f = 0, çelik altlık',
    'Altlık sürekli; ağız boyunca kaynaklı, kalıcı (söküm yok)',
    'Ön tav: Kategori B, 3/4″ < t ≤ 1-1/2″ → ≥ 10 °C (50 °F)',
    'Kabul: AWS D1.1 statik yük, VT + UT',
  ],
  procedure: {
    number: 'ŞB-AWS-01',
    form: 'aws-wps',
    joint: {
      type: 'BW',
      weldType: 'HV',
      position: '1G',
      layers: 'multi',
      sides: 'single',
      penetration: 'full',
      backing: 'yes',
      rootGouging: 'no',
    },
    size: { s1: '1.000', note: 'Ön onaylı B-U4a: R = 1/4″, α = 45°, f = 0, çelik altlık' },
    materials: [
      { designation: 'ASTM A572 Gr.50', group: 'II', reMax: '345', product: 'Levha (P)', thickness: '1.000' },
    ],
    qualification: PREQUALIFIED,
    gas: CO2,
    filler: { designation: 'AWS A5.20 E71T-1C', size: '0.045″ (1,2 mm)' },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '0.625″',
      oscillation: 'Düz paso; katman genişliği 5/8″ üstünde bölünür',
      contactTube: '0.75-1″',
      cleaning: 'Cüruf her pasoda kaldırılır, tel fırça',
      backGouging: 'Yok (altlıklı)',
    },
    thermal: {
      preheatMin: '10',
      interpassMax: '290',
      preheatMaintenance: '—',
      measurement: 'Termokalem, ağızdan 3″ (75 mm)',
    },
    rows: {
      A: [
        { ...INNER_SHIELD, ...wireArc('300-350', '200-230', '24-26', '8-12') },
        FILL,
        FILL,
        FILL,
        { ...INNER_SHIELD, ...wireArc('350-400', '220-250', '25-28', '10-14') },
      ],
    },
  },
};

/** Depth of the groove of BTC-P4 (mm). */
const DEPTH = 10;

/**
 * DEPTH sets the groove, the symbol and the throat together: the root face is 20 − 10 = 10 mm, and
 * the throat equals the depth because the notes give E = S for the horizontal position. In
 * vertical or overhead they give E = S − 3, which would be 7 mm, so a change of position must also
 * change the throat, the size a and the texts. The layers [1, 1, 2] make the four passes of the
 * description, while the procedure lists two rows.
 */
const awsPjpBtcP4: JointTemplate = {
  ...STEEL,
  id: 'aws-pjp-btcp4',
  title: { tr: 'BTC-P4 PJP T birleşimi · FCAW-G', en: 'BTC-P4 PJP T-joint · FCAW-G' },
  description: {
    tr: 'Ön onaylı kısmi nüfuziyet: ½V 45°, S = E = 10 mm (yatay pozisyon). A36 t = 20, E71T-1C, 2G; 4 paso.',
    en: 'Prequalified PJP: single bevel 45°, S = E = 10 mm (horizontal). A36 t = 20, E71T-1C, 2G; 4 passes.',
  },
  tags: ['levha', 'T', 'PJP', 'ön onaylı', 'AWS D1.1', 'FCAW'],
  units: 'mm',
  depth: 200,
  view: { w: 140, h: 110 },
  draw: tee(
    {
      t1: 20,
      w: 100,
      t2: 20,
      h: 60,
      bevel: { angle: 45, rootFace: 20 - DEPTH, shape: 'v' },
      baseName: 'A36 t20',
      stemName: 'A36 t20',
    },
    inGrooves([1, 1, 2]),
    3,
    newVec(-55, 16),
  ),
  symbol: {
    arrowSide: {
      weldType: 'bevel',
      angle: 45,
      rootGap: 0,
      size: { depth: DEPTH, throat: DEPTH },
      contour: 'as-welded',
    },
    tail: { process: 'FCAW-G', text: ['BTC-P4'] },
    offset: newVec(22, -26),
  },
  notes: [
    'Ön onaylı PJP BTC-P4: α = 45°, R = 0, S = 10 mm, f = 10 mm',
    'Etkin boğaz E = S (GMAW/FCAW, F ve H pozisyon); V/OH’de E = S − 3 mm',
    'Ön tav: Kategori B, t ≤ 20 mm → tablo 0 °C; şablonda ≥ 10 °C alınmıştır',
    'Kabul: AWS D1.1, VT',
  ],
  procedure: {
    number: 'ŞB-AWS-02',
    form: 'aws-wps',
    joint: {
      type: 'BW',
      weldType: 'HV',
      position: '2G',
      layers: 'multi',
      sides: 'single',
      penetration: 'partial',
      backing: 'no',
      rootGouging: 'no',
    },
    size: { a: String(DEPTH), s1: '20', s2: '20', note: 'PJP: S = 10 mm, E = 10 mm (FCAW, H pozisyon)' },
    materials: [
      { designation: 'ASTM A36 (gövde)', group: 'I', reMax: '250', product: 'Levha (P)', thickness: '20' },
      { designation: 'ASTM A36 (flanş)', group: 'I', reMax: '250', product: 'Levha (P)', thickness: '20' },
    ],
    qualification: PREQUALIFIED,
    gas: CO2,
    filler: { designation: 'AWS A5.20 E71T-1C', size: '1,2 mm' },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '16',
      contactTube: '19-25',
      cleaning: 'Cüruf her pasoda kaldırılır',
      backGouging: 'Yok (PJP)',
    },
    thermal: { preheatMin: '10', interpassMax: '290', measurement: 'Termokalem, ağızdan 75 mm' },
    rows: {
      A: [
        { ...FCAW_MM, ...wireArc('8-9', '200-230', '24-26', '25-32') },
        { ...FCAW_MM, ...wireArc('10-12', '230-270', '26-29', '30-38') },
      ],
    },
  },
};

/**
 * Leg of both fillets (mm), just above 5/16″ = 7.94 mm. It drives the drawing, the symbol and the
 * size z. The throat a is typed separately as 8 · 0.707 ≈ 5.7, so a leg of 10 would need 7.1
 * there.
 */
const LEG = 8;

/**
 * The 20 mm flange is thicker than 3/4″ = 19.05 mm, so the notes ask for at least 5/16″, which the
 * 8 mm leg meets. One pass per side fits the single layer and the single row of the procedure.
 * Mind the order of the thicknesses: the drawing takes the flange as t1 and the web as t2, but the
 * size lists the web as s1 and the flange as s2.
 */
const awsFillet8: JointTemplate = {
  ...STEEL,
  id: 'aws-fillet-8',
  title: { tr: 'Köşe kaynağı 8 mm (5/16″) iki taraf · 2F', en: 'Fillet weld 8 mm (5/16″) both sides · 2F' },
  description: {
    tr: 'A572 Gr.50 gövde t = 16 / flanş t = 20, tek paso FCAW-G E71T-1C; en küçük köşe ölçüsü ve tek paso sınırına uygun.',
    en: 'A572 Gr.50 web t = 16 / flange t = 20, single-pass FCAW-G E71T-1C; meets minimum fillet size and single-pass limit.',
  },
  tags: ['levha', 'köşe', 'T', 'ön onaylı', 'AWS D1.1', 'FCAW'],
  units: 'mm',
  depth: 200,
  view: { w: 140, h: 110 },
  draw: tee(
    { t1: 20, w: 100, t2: 16, h: 60, baseName: 'A572 Gr.50 t20', stemName: 'A572 Gr.50 t16' },
    fillets(LEG, [1]),
    -LEG,
    newVec(12, -52),
  ),
  symbol: {
    arrowSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'as-welded' },
    otherSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'as-welded' },
    tail: { process: 'FCAW-G' },
    offset: newVec(-22, -26),
  },
  notes: [
    '8 mm (5/16″) köşe kaynağı iki taraf, tek paso (FCAW yatayda tek paso üst sınırı 3/8″)',
    'En küçük köşe kaynağı: kalın parça > 3/4″ → 5/16″ (AWS D1.1)',
    'Ön tav: Kategori B, t ≤ 20 mm → tablo 0 °C; şablonda ≥ 10 °C · Kabul: VT',
  ],
  procedure: {
    number: 'ŞB-AWS-03',
    form: 'aws-wps',
    joint: { type: 'FW', position: '2F', layers: 'single', sides: 'double', penetration: 'partial', rootGouging: 'no' },
    size: {
      a: '5.7',
      z: String(LEG),
      s1: '16',
      s2: '20',
      note: 'Eşit bacaklı 8 mm köşe kaynağı, iki taraf sürekli',
    },
    materials: [
      { designation: 'ASTM A572 Gr.50 (gövde)', group: 'II', reMax: '345', product: 'Levha (P)', thickness: '16' },
      { designation: 'ASTM A572 Gr.50 (flanş)', group: 'II', reMax: '345', product: 'Levha (P)', thickness: '20' },
    ],
    qualification: PREQUALIFIED,
    gas: CO2,
    filler: { designation: 'AWS A5.20 E71T-1C', size: '1,2 mm' },
    technique: { ...STRINGER, contactTube: '19-25', cleaning: 'Tufal / boya kaynak bölgesinden temizlenir' },
    thermal: { preheatMin: '10', interpassMax: '290', measurement: 'Termokalem' },
    rows: { A: [{ ...FCAW_MM, ...wireArc('11-13', '250-280', '27-30', '30-38') }] },
  },
};

/**
 * The templates above are private to the module, so a new joint can be reached from outside only
 * once it is listed here.
 */
export const STRUCTURAL_JOINTS = [awsCjpBU4a, awsPjpBtcP4, awsFillet8];
