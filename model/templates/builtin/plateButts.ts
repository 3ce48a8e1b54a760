// Butt joints of plates to ISO 15614-1, with symbols to ISO 2553.
import { newVec } from '#model/geometry/geometry.ts';
import { butt } from './drawnJoints.ts';
import type { JointTemplate, Procedure } from './jointTemplate.ts';
import { arc, MAG, type RowValues, wireArc } from './passValues.ts';

/**
 * Spread first in each template below. Without "as const" the values would widen to string and no
 * longer fit the unions of JointTemplate. The unit also sets the grid step, 2 for mm.
 */
const PLATE = { category: 'plate', badge: 'ISO 15614-1', standard: 'ISO2553', units: 'mm' } as const;

/**
 * The weld type is missing because it depends on the groove; each procedure adds its own.
 * rootGouging is more than a text on the form: buildTemplate reads it when it marks the roles of
 * the passes.
 */
const ONE_SIDE = {
  type: 'BW',
  position: 'PA',
  layers: 'multi',
  sides: 'single',
  penetration: 'full',
  backing: 'no',
  rootGouging: 'no',
} as const;
/**
 * Only the number of sides changes. Gouging stays 'no', so a joint that is gouged has to say so
 * itself.
 */
const BOTH_SIDES = { ...ONE_SIDE, sides: 'double' } as const;

/**
 * Apart from the STRINGER that the pipe joints import from asmePipe.ts; a change here doesn't
 * reach them.
 */
const STRINGER = { bead: 'stringer', electrodes: 'single' } as const;
/** With impact and hardness tests. */
const TESTED: Procedure['qualification'] = {
  level: 2,
  impactRequired: true,
  impactTested: true,
  hardnessRequired: true,
  pwht: false,
};

/**
 * The thickness is a text for the form and isn't tied to the t that is drawn; both are given by
 * hand and have to agree.
 */
const steel = (thickness: string, note = '') => ({
  designation: 'S355J2+N (EN 10025-2)',
  group: '1.2',
  reMax: '355',
  product: 'Levha (P)',
  thickness,
  note,
});

/**
 * The diameter and the arc values are left to the rows, as they change from layer to layer.
 */
const ELECTRODE: RowValues = { process: '111', filler: 'E 42 4 B 42 H5', polarity: 'DC+', gasFlow: '' };

/**
 * The layers [1, 1, 2, 2] give passes 1, 2, 3–4 and 5–6, and the four rows match them one to one:
 * TIG for the root, then electrodes of 3.2, 4.0 and 4.0, the cap with a little less current. The
 * bevel of 30° on each plate makes the 60° of the symbol. The number of the procedure isn't in the
 * tail here, because buildTemplate adds it.
 */
const isoPlateV12: JointTemplate = {
  ...PLATE,
  id: 'iso-plate-v12',
  title: {
    tr: 'Tek V levha alın t = 12 · 141 + 111',
    en: 'Single-V plate butt t = 12 · 141 + 111',
  },
  description: {
    tr: 'S355J2+N, 60° tek V, PA. TIG (141) kök, bazik elektrot (111) dolgu ve kapak; 6 paso, Seviye 2, darbe −20 °C.',
    en: 'S355J2+N, 60° single V, PA. TIG (141) root, basic electrode (111) fill and cap; 6 passes, Level 2, impact −20 °C.',
  },
  tags: ['levha', 'alın', 'tek V', 'ISO 15614-1', '141', '111'],
  depth: 150,
  view: { w: 140, h: 90 },
  draw: butt(
    'singleV',
    'S355J2+N t12',
    { t: 12, w: 55, gap: 2, angle: 30, rootFace: 2 },
    { A: [1, 1, 2, 2] },
    newVec(-35, 25),
  ),
  symbol: {
    arrowSide: { weldType: 'v-groove', angle: 60, rootGap: 2, rootFace: 2, contour: 'convex' },
    otherSide: { weldType: 'melt-thru', contour: 'convex' },
    tail: { process: '141/111', exc: 'ISO 5817 B' },
    offset: newVec(-18, -18),
  },
  notes: [
    'Ağız: α 60°, b 2 mm, c 2 mm (ISO 9692-1, tek taraftan tam nüfuziyet)',
    'Kök: 141 (TIG), dolgu / kapak: 111 bazik elektrot — PA',
    'Elektrot kurutma üretici föyüne göre (tipik 350 °C · 2 sa), 120–150 °C bekletme',
    'Pasolar arası ≤ 250 °C · Kabul: ISO 5817 B, VT + RT/UT',
  ],
  procedure: {
    number: 'ŞB-ISO-01',
    form: 'iso-wps',
    joint: { ...ONE_SIDE, weldType: 'V' },
    size: { s1: '12', note: 'α = 60°, b = 2 mm, c = 2 mm (ISO 9692-1)' },
    materials: [steel('12', 'Normalize')],
    qualification: TESTED,
    rowMode: 'pass',
    gas: { shielding: 'I1', shieldingName: 'Argon %99,99 (yalnız 141 kök)', flow: '8-10' },
    filler: {
      designation: 'ISO 636-A W 42 5 W3Si1 (141) · ISO 2560-A E 42 4 B 42 H5 (111)',
      size: '2,4 (141) · 3,2 / 4,0 (111)',
    },
    tungsten: { type: 'WC20', dia: '2.4' },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '12',
      oscillation: 'Kök düz; dolgu ve kapakta en fazla 3 × elektrot çapı salınım',
      cleaning: 'Kaynak öncesi taşlama; pasolar arası tel fırça / taşlama',
      backGouging: 'Yok (tek taraftan tam nüfuziyet)',
    },
    thermal: {
      preheatMin: '20',
      interpassMax: '250',
      preheatMaintenance: 'Nem varsa alev ile kurutma',
      measurement: 'Temas termometresi, ağızdan 75 mm (EN ISO 13916)',
    },
    rows: {
      A: [
        {
          process: '141',
          filler: 'W 42 5 W3Si1',
          wireDia: '2.4',
          polarity: 'DC−',
          gasFlow: '8-10',
          ...arc('90-110', '10-12', '5-7'),
        },
        { ...ELECTRODE, wireDia: '3.2', ...arc('100-130', '21-24', '10-14') },
        { ...ELECTRODE, wireDia: '4.0', ...arc('140-170', '22-25', '14-18') },
        { ...ELECTRODE, wireDia: '4.0', ...arc('140-160', '22-25', '13-17') },
      ],
    },
  },
};

/**
 * Spread before the arc values, which MAG doesn't hold.
 */
const SPRAY = { ...MAG, transfer: 'Sprey' };
/**
 * Serves the second and third layers of both sides. Sharing one object is harmless, as fillRows
 * spreads it into a new row for each pass.
 */
const FILL = { ...SPRAY, ...wireArc('9-10.5', '240-280', '28-31', '30-40') };
/**
 * As the last row it also holds for layers beyond it: with a fifth layer drawn and no row added,
 * the fourth and the fifth would both be welded with these values.
 */
const CAP = { ...SPRAY, ...wireArc('8-9', '220-250', '27-29', '28-36') };

/**
 * Six passes on each side, 1–6 and 7–12 by the notes. As rootGouging is 'yes', buildTemplate hands
 * the lowest pass number of side B, here 7, to markRoles. That needs passes on B: without them the
 * minimum of nothing is Infinity. Side B has rows of its own because its root is welded with spray
 * transfer at 220–250 A, where the root of A has short-circuit transfer at 160–180 A; fill and cap
 * are the same.
 */
const isoPlateX25: JointTemplate = {
  ...PLATE,
  id: 'iso-plate-x25',
  title: {
    tr: 'Çift V (X) levha alın t = 25 · 135 · arka oyma',
    en: 'Double-V (X) plate butt t = 25 · 135 · back gouge',
  },
  description: {
    tr: 'S355J2+N, X ağız 60°/60°, MAG (135) M21. A tarafı 6 paso, karbon ark oyma + PT, B tarafı 6 paso. Ön tav ≥ 75 °C.',
    en: 'S355J2+N, X groove 60°/60°, MAG (135) M21. Side A 6 passes, arc-air gouge + PT, side B 6 passes. Preheat ≥ 75 °C.',
  },
  tags: ['levha', 'alın', 'X', 'çift taraflı', 'arka oyma', 'ISO 15614-1', '135'],
  depth: 150,
  view: { w: 150, h: 100 },
  draw: butt(
    'doubleV',
    'S355J2+N t25',
    { t: 25, w: 60, gap: 2, angle: 30, rootFace: 2 },
    { A: [1, 1, 2, 2], B: [1, 1, 2, 2] },
    newVec(-60, 22),
  ),
  symbol: {
    arrowSide: { weldType: 'v-groove', angle: 60, rootGap: 2, contour: 'convex' },
    otherSide: { weldType: 'v-groove', angle: 60, rootGap: 2, contour: 'convex' },
    tail: { process: '135', text: ['Arka oyma + PT'] },
    offset: newVec(-18, -18),
  },
  notes: [
    'Ağız: X (çift V) α 60° / 60°, b 2 mm, c 2 mm (ISO 9692-1)',
    'Sıra: A tarafı 1–6 → B tarafı karbon ark ile oyma + taşlama, PT → 7–12',
    'Ön tav ≥ 75 °C (oyma sonrası B tarafında da), pasolar arası ≤ 250 °C',
    'Kabul: ISO 5817 B, VT + UT (ISO 17640)',
  ],
  procedure: {
    number: 'ŞB-ISO-02',
    form: 'iso-wps',
    joint: { ...BOTH_SIDES, weldType: 'X', rootGouging: 'yes' },
    size: { s1: '25', note: 'α = 60° / 60°, b = 2 mm, c = 2 mm (ISO 9692-1, X ağız)' },
    materials: [steel('25')],
    qualification: TESTED,
    gas: { shielding: 'M21', shieldingName: 'Ar + %18 CO2', flow: '15-18' },
    filler: { designation: 'ISO 14341-A G 42 4 M21 3Si1', size: '1,2' },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '15',
      oscillation: 'Hafif salınım, en fazla 15 mm',
      contactTube: '15-20',
      cleaning: 'Pasolar arası tel fırça',
      backGouging: 'Karbon ark ile oyma, ardından taşlama; sağlam metale kadar, PT ile kontrol',
    },
    thermal: {
      preheatMin: '75',
      interpassMax: '250',
      preheatMaintenance: 'Kök oyma sonrası B tarafı kaynağından önce yeniden ≥ 75 °C',
      measurement: 'Temas termometresi / termokalem, ağızdan 75 mm (EN ISO 13916)',
    },
    rows: {
      A: [{ ...MAG, transfer: 'Kısa devre', ...wireArc('5-6', '160-180', '19-21', '20-26') }, FILL, FILL, CAP],
      B: [{ ...SPRAY, ...wireArc('8-9', '220-250', '26-28', '28-34') }, FILL, FILL, CAP],
    },
  },
};

/**
 * Wire speed and arc values differ between passes, so each row adds them.
 */
const SAW: RowValues = { process: '121', filler: 'S2', wireDia: '4.0', polarity: 'DC+', gasFlow: '' };

/**
 * With the root face of 6 and equal sides, each bevel is (20 − 6) / 2 = 7 deep. Gouging stays
 * 'no', so markRoles gets no pass number although there is a side B. Its first pass has the
 * highest current, 600–650 A, since it has to melt into the root of A. Mid values of that row give
 * the heat input of the description: 625 A × 33 V at 52.5 cm/min is about 2.4 kJ/mm, without an
 * efficiency factor.
 */
const isoPlateSaw20: JointTemplate = {
  ...PLATE,
  id: 'iso-plate-saw20',
  title: {
    tr: 'Tozaltı X ağız levha alın t = 20 · 121',
    en: 'Submerged-arc X-groove plate butt t = 20 · 121',
  },
  description: {
    tr: 'S355J2+N, çift Y (c = 6 mm), S2 tel Ø4,0 + bazik toz (SA AB 1). İki taraftan ikişer paso, oyma yok; ısı girdisi ≈ 2–3 kJ/mm.',
    en: 'S355J2+N, double Y (c = 6 mm), S2 wire Ø4.0 + basic flux (SA AB 1). Two passes per side, no gouging; heat input ≈ 2–3 kJ/mm.',
  },
  tags: ['levha', 'alın', 'X', 'tozaltı', 'SAW', 'ISO 15614-1', '121'],
  depth: 200,
  view: { w: 150, h: 90 },
  draw: butt(
    'doubleY',
    'S355J2+N t20',
    { t: 20, w: 60, gap: 0, angle: 30, rootFace: 6 },
    { A: [1, 1], B: [1, 1] },
    newVec(-60, 20),
  ),
  symbol: {
    arrowSide: { weldType: 'y-groove', angle: 60, rootFace: 6, contour: 'convex' },
    otherSide: { weldType: 'y-groove', angle: 60, rootFace: 6, contour: 'convex' },
    tail: { process: '121' },
    offset: newVec(-18, -18),
  },
  notes: [
    'Ağız: çift Y (X), α 60° / 60°, c 6 mm, b 0 (tozaltı için kalın kök yüzü)',
    'A tarafı 1–2, levha çevrilir, B tarafı 3–4: B kökü A kökünü eritir, oyma yok',
    'Toz: kullanım öncesi kurutma (üretici föyü), geri kazanılan toz elenir',
    'Kabul: ISO 5817 B, VT + UT (ISO 17640)',
  ],
  procedure: {
    number: 'ŞB-ISO-03',
    form: 'iso-wps',
    joint: { ...BOTH_SIDES, weldType: 'X' },
    size: { s1: '20', note: 'Çift Y: α = 60° / 60°, c = 6 mm, b = 0' },
    materials: [steel('20')],
    qualification: TESTED,
    gas: { shieldingName: 'Yok (toz altı kaynak)' },
    filler: { designation: 'ISO 14171-A S 42 4 AB S2', size: '4,0', flux: 'ISO 14174 S A AB 1 67 AC H5' },
    technique: {
      ...STRINGER,
      contactTube: '30-35',
      cleaning: 'Cüruf tamamen kaldırılır; pasolar arası tel fırça',
      backGouging: 'Yok (B kökü A kökünü eritir; makro ile doğrulanır)',
    },
    thermal: {
      preheatMin: '20',
      interpassMax: '250',
      preheatMaintenance: 'Nem varsa kurutma',
      measurement: 'Temas termometresi (EN ISO 13916)',
    },
    rows: {
      A: [
        { ...SAW, ...wireArc('1.4-1.6', '500-550', '30-32', '50-55') },
        { ...SAW, ...wireArc('1.6-1.8', '550-600', '32-34', '45-50') },
      ],
      B: [
        { ...SAW, ...wireArc('1.8-2.0', '600-650', '32-34', '50-55') },
        { ...SAW, ...wireArc('1.6-1.8', '550-600', '32-34', '45-50') },
      ],
    },
  },
};

/**
 * First in the catalogue, so isoPlateV12 opens the whole list on the screen.
 */
export const PLATE_BUTTS = [isoPlateV12, isoPlateX25, isoPlateSaw20];
