// Joints of storage tanks to API 650; their procedures follow ASME IX.
import { newVec } from '#model/geometry/geometry.ts';
import { butt, fillets, tee } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { arc, FCAW_MM, type RowValues, wireArc } from './passValues.ts';

/**
 * Both tank joints are metric, so the units sit in the shared part. Each template spreads it first
 * and could still override a value.
 */
const TANK = { category: 'tank', badge: 'API 650 · ASME IX', standard: 'AWSA2.4', units: 'mm' } as const;
/**
 * Both templates hold this same object, so it must not be changed through one of them. It is
 * separate from the PLAIN that the pipe joints import from asmePipe.ts.
 */
const PLAIN = { impactRequired: false, hardnessRequired: false, pwht: false } as const;

/**
 * What the two electrode rows of the vertical seam have in common. Each row adds its own diameter
 * and arc values after the spread, so those win if both name the same field.
 */
const ELECTRODE: RowValues = { process: 'SMAW', filler: 'E7018', polarity: 'DCEP', gasFlow: '' };

/**
 * The angle differs by place: the drawing takes the bevel of one plate, 30°, while the symbol and
 * the size note state the included angle, 2 · 30 = 60°. Sides A and B get two passes each, which
 * are the passes 1–2 and 3–4 of the notes with the back gouging between them; the procedure
 * therefore says 'double' and rootGouging 'yes', though its rows stand under A alone. The weave
 * limit of 12 mm is three times the 4.0 mm electrode; for the 3.2 mm one the same rule gives 9.6
 * mm.
 */
const api650ShellVertical: JointTemplate = {
  ...TANK,
  id: 'api650-shell-vertical',
  title: { tr: 'Tank gövdesi düşey dikiş t = 12 · SMAW 3G', en: 'Tank shell vertical seam t = 12 · SMAW 3G' },
  description: {
    tr: 'A516 Gr.70, X ağız, E7018 yukarı doğru. Dış taraf 2 paso, taşlama ile kök oyma, iç taraf 2 paso; noktasal RT.',
    en: 'A516 Gr.70, X groove, E7018 vertical-up. Outside 2 passes, grind back-gouge, inside 2 passes; spot RT.',
  },
  tags: ['tank', 'API 650', 'gövde', 'düşey dikiş', 'X', 'ASME IX', 'SMAW', '3G'],
  depth: 150,
  view: { w: 140, h: 90 },
  draw: butt(
    'doubleV',
    'A516 Gr.70 t12',
    { t: 12, w: 55, gap: 2.5, angle: 30, rootFace: 2 },
    { A: [1, 1], B: [1, 1] },
    newVec(-55, 16),
  ),
  symbol: {
    arrowSide: { weldType: 'v-groove', angle: 60, rootGap: 2.5, contour: 'convex' },
    otherSide: { weldType: 'v-groove', angle: 60, rootGap: 2.5, contour: 'convex' },
    tail: { process: 'SMAW', text: ['Arka oyma'] },
    ndt: { both: ['RT'] },
    offset: newVec(-18, -18),
  },
  notes: [
    'API 650 gövde düşey dikişi: tam nüfuziyet, tam erime (çift taraflı alın)',
    'Dış taraf 1–2 → iç taraf taşlama ile kök oyma → 3–4 · 3G yukarı',
    'E7018 kurutma üretici föyüne göre; ısıtılmış kutudan kullanılır',
    'Radyografi API 650 muayene bölümüne göre (gövde dikiş başına noktasal RT)',
  ],
  procedure: {
    number: 'ŞB-API-01',
    form: 'asme-wps',
    joint: {
      type: 'BW',
      weldType: 'X',
      position: '3G',
      layers: 'multi',
      sides: 'double',
      penetration: 'full',
      backing: 'no',
      rootGouging: 'yes',
    },
    size: { s1: '12', note: 'X ağız α = 60° / 60°, aralık 2,5 mm, kök yüzü 2 mm' },
    materials: [
      { designation: 'ASTM A516 Gr.70', group: 'P1 Gr2', reMax: '260', product: 'Levha (P)', thickness: '12' },
    ],
    qualification: PLAIN,
    gas: { shielding: 'Yok (SMAW)', shieldingName: '—' },
    filler: { designation: 'SFA 5.1 E7018 (H4R)', size: '3,2 (kök) · 4,0 (dolgu / kapak)', fNo: '4', aNo: '1' },
    technique: {
      bead: 'weave',
      electrodes: 'single',
      maxWeaveWidth: '12',
      oscillation: 'Yukarı doğru salınım, en fazla 3 × elektrot çapı',
      cleaning: 'Cüruf her pasoda kaldırılır, tel fırça',
      backGouging: 'Taşlama ile sağlam metale kadar oyma, görsel kontrol',
    },
    thermal: {
      preheatMin: '10',
      interpassMax: '250',
      preheatMaintenance: 'Metal soğuk / nemliyse kaynak bölgesi ısıtılır (API 650)',
      measurement: 'Termokalem, ağızdan 75 mm',
    },
    rows: {
      A: [
        { ...ELECTRODE, wireDia: '3.2', ...arc('90-115', '21-24', '6-9') },
        { ...ELECTRODE, wireDia: '4.0', ...arc('120-145', '22-25', '8-12') },
      ],
    },
  },
};

/**
 * Leg of the inside and outside fillets (mm). The notes want it no smaller than the thinner plate
 * and no larger than 12.5 mm; with the 8 mm bottom plate it sits exactly on the lower limit, so a
 * thicker bottom needs a larger leg. The throat '5.7' in the size is 8 · 0.707 rounded and does
 * not follow this constant.
 */
const LEG = 8;

/**
 * The tee takes the bottom plate as t1 = 8 and the shell as t2 = 12, while the size and the
 * materials name the shell first, so s1 is '12' and s2 is '8'. Swapping them would contradict the
 * drawing. The layers [1, 1] put two single passes on each side, hence layers 'multi' and two
 * rows, and the notes count them as 1–2 inside and 3–4 outside. LEG reaches the drawing, the
 * symbol and z, but the titles, descriptions and notes carry the 8 mm as text.
 */
const api650ShellBottom: JointTemplate = {
  ...TANK,
  id: 'api650-shell-bottom',
  title: { tr: 'Gövde–taban köşe kaynağı 8 mm · FCAW-G 2F', en: 'Shell-to-bottom fillet 8 mm · FCAW-G 2F' },
  description: {
    tr: 'Gövde A516 Gr.70 t = 12 / taban A36 t = 8; iç ve dış sürekli köşe kaynağı, bacak ≥ ince levha. Taraf başına 2 paso.',
    en: 'Shell A516 Gr.70 t = 12 / bottom A36 t = 8; continuous inside and outside fillets, leg ≥ thinner plate. Two passes per side.',
  },
  tags: ['tank', 'API 650', 'gövde-taban', 'köşe', 'ASME IX', 'FCAW', '2F'],
  depth: 200,
  view: { w: 170, h: 110 },
  draw: tee(
    { t1: 8, w: 140, t2: 12, h: 60, baseName: 'Taban A36 t8', stemName: 'Gövde A516 Gr.70 t12' },
    fillets(LEG, [1, 1]),
    -LEG,
    newVec(14, -52),
  ),
  symbol: {
    arrowSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'as-welded' },
    otherSide: { weldType: 'fillet', size: { leg1: LEG }, contour: 'as-welded' },
    tail: { process: 'FCAW-G' },
    offset: newVec(-24, -26),
  },
  notes: [
    'Gövde–taban: her iki yanda sürekli köşe kaynağı (API 650)',
    'Bacak ≥ ince levha kalınlığı (8 mm) ve ≤ 12,5 mm · iki paso / taraf',
    'İç taraf 1–2, dış taraf 3–4 · ilk paso sonrası sızdırmazlık için VT/PT veya vakum kutusu',
  ],
  procedure: {
    number: 'ŞB-API-02',
    form: 'asme-wps',
    joint: { type: 'FW', position: '2F', layers: 'multi', sides: 'double', penetration: 'partial', rootGouging: 'no' },
    size: {
      a: '5.7',
      z: String(LEG),
      s1: '12',
      s2: '8',
      note: 'Eşit bacaklı 8 mm köşe kaynağı, iki taraf (iç ve dış)',
    },
    materials: [
      { designation: 'ASTM A516 Gr.70 (gövde)', group: 'P1 Gr2', reMax: '260', product: 'Levha (P)', thickness: '12' },
      { designation: 'ASTM A36 (taban)', group: 'P1 Gr1', reMax: '250', product: 'Levha (P)', thickness: '8' },
    ],
    qualification: PLAIN,
    gas: { shielding: 'CO2 %100', shieldingName: 'CO2', flow: '18-22' },
    filler: { designation: 'SFA 5.20 E71T-1C', size: '1,2 mm', fNo: '6', aNo: '1' },
    technique: {
      bead: 'stringer',
      electrodes: 'single',
      contactTube: '19-25',
      cleaning: 'Cüruf her pasoda kaldırılır',
    },
    thermal: { preheatMin: '10', interpassMax: '250', measurement: 'Termokalem' },
    rows: {
      A: [
        { ...FCAW_MM, ...wireArc('9-10', '220-250', '25-27', '35-45') },
        { ...FCAW_MM, ...wireArc('9-11', '220-260', '25-28', '30-40') },
      ],
    },
  },
};

/**
 * The only export of the module: a tank joint that is not listed here stays out of reach for the
 * rest of the program.
 */
export const TANK_JOINTS = [api650ShellVertical, api650ShellBottom];
