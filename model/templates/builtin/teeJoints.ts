// T-joints of plates to ISO 15614-1, with symbols to ISO 2553.
import { newVec } from '#model/geometry/geometry.ts';
import { inGrooves, tee } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { MAG, wireArc } from './passValues.ts';

const TEE = { category: 'tee', badge: 'ISO 15614-1', standard: 'ISO2553', units: 'mm', depth: 200 } as const;
const STRINGER = { bead: 'stringer', electrodes: 'single' } as const;

const SOLID_WIRE = {
  gas: { shielding: 'M21', shieldingName: 'Ar + %18 CO2', flow: '15-18' },
  filler: { designation: 'ISO 14341-A G 42 4 M21 3Si1', size: '1,2' },
};
const SPRAY = { ...MAG, transfer: 'Sprey' };

const steel = { product: 'Levha (P)', group: '1.2', reMax: '355' };

const isoTeeFilletA5: JointTemplate = {
  ...TEE,
  id: 'iso-tee-a5',
  title: { tr: 'T birleşimi köşe kaynağı a5 · 135 · PB', en: 'T-joint fillet weld a5 · 135 · PB' },
  description: {
    tr: 'S275JR t = 10, iki taraf a5 (z ≈ 7) tek paso, MAG sprey ark Ø1,2 M21. ISO 5817 C, VT.',
    en: 'S275JR t = 10, a5 both sides (z ≈ 7) single pass, MAG spray arc Ø1.2 M21. ISO 5817 C, VT.',
  },
  tags: ['levha', 'köşe', 'T', 'a5', 'ISO 15614-1', '135'],
  view: { w: 130, h: 100 },
  draw: tee(
    { t1: 10, w: 90, t2: 10, h: 50, baseName: 'S275JR t10', stemName: 'S275JR t10' },
    inGrooves([1], [1]),
    -7,
    newVec(26, -44),
  ),
  symbol: {
    arrowSide: { weldType: 'fillet', size: { a: 5 }, contour: 'flush' },
    otherSide: { weldType: 'fillet', size: { a: 5 }, contour: 'flush' },
    tail: { process: '135' },
    offset: newVec(-20, -24),
  },
  notes: [
    'a5 iki taraf, tek paso (z ≈ 7 mm)',
    'Torç açısı ~45°, ilerleme açısı 10–15°',
    'Kabul: ISO 5817 C, VT (+ MT %10)',
  ],
  procedure: {
    ...SOLID_WIRE,
    number: 'ŞB-ISO-04',
    form: 'iso-wps',
    joint: { type: 'FW', position: 'PB', layers: 'single', sides: 'double', penetration: 'partial', rootGouging: 'no' },
    size: { a: '5', z: '7', s1: '10', s2: '10', note: 'İki taraf sürekli köşe kaynağı' },
    materials: [{ ...steel, designation: 'S275JR (EN 10025-2)', group: '1.1', reMax: '275', thickness: '10' }],
    qualification: { level: 2, impactRequired: false, hardnessRequired: false, pwht: false },
    technique: {
      ...STRINGER,
      contactTube: '15-20',
      cleaning: 'Kaynak öncesi tufal / boya taşlanır, tel fırça',
    },
    thermal: { preheatMin: '5', interpassMax: '250', measurement: 'Termokalem (EN ISO 13916)' },
    rows: { A: [{ ...SPRAY, ...wireArc('10-11.5', '260-290', '28-31', '35-45') }] },
  },
};

const FILL = { ...SPRAY, ...wireArc('8.5-10', '230-260', '27-30', '30-38') };

const isoTeeK20: JointTemplate = {
  ...TEE,
  id: 'iso-tee-k20',
  title: { tr: 'Tam nüfuziyetli T birleşimi · K ağız · 135', en: 'Full-penetration T-joint · K groove · 135' },
  description: {
    tr: 'S355J2+N gövde t = 20 / flanş t = 25, K ağız β 45°, PB. İki taraf 4’er paso, arka oyma + MT; ön tav ≥ 75 °C.',
    en: 'S355J2+N web t = 20 / flange t = 25, K groove β 45°, PB. Four passes per side, back gouge + MT; preheat ≥ 75 °C.',
  },
  tags: ['levha', 'T', 'K ağız', 'tam nüfuziyet', 'arka oyma', 'ISO 15614-1', '135'],
  view: { w: 150, h: 120 },
  draw: tee(
    {
      t1: 25,
      w: 110,
      t2: 20,
      h: 60,
      gap: 2,
      bevel: { angle: 45, rootFace: 2, shape: 'v', double: true },
      baseName: 'S355J2+N t25',
      stemName: 'S355J2+N t20',
    },
    inGrooves([1, 1, 2], [1, 1, 2]),
    -2,
    newVec(14, -56),
  ),
  symbol: {
    arrowSide: { weldType: 'bevel', angle: 45, rootGap: 2, contour: 'convex' },
    otherSide: { weldType: 'bevel', angle: 45, rootGap: 2, contour: 'convex' },
    tail: { process: '135', text: ['Arka oyma + MT'] },
    offset: newVec(-24, -30),
  },
  notes: [
    'K ağız (çift ½V): β 45°, b 2 mm, c 2 mm (ISO 9692-1)',
    'A tarafı 1–4 → B tarafı oyma + taşlama, MT → 5–8',
    'Ön tav ≥ 75 °C · pasolar arası ≤ 250 °C',
    'Kalın levhada katmanlaşma (Z kalite) kontrolü: UT',
  ],
  procedure: {
    ...SOLID_WIRE,
    number: 'ŞB-ISO-05',
    form: 'iso-wps',
    joint: {
      type: 'BW',
      weldType: 'K',
      position: 'PB',
      layers: 'multi',
      sides: 'double',
      penetration: 'full',
      backing: 'no',
      rootGouging: 'yes',
    },
    size: { s1: '20', s2: '25', note: 'T birleşiminde tam nüfuziyet, K ağız β = 45°, b = 2 mm, c = 2 mm' },
    materials: [
      { ...steel, designation: 'S355J2+N (EN 10025-2) gövde', thickness: '20' },
      { ...steel, designation: 'S355J2+N (EN 10025-2) flanş', thickness: '25' },
    ],
    qualification: { level: 2, impactRequired: true, impactTested: true, hardnessRequired: true, pwht: false },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '12',
      contactTube: '15-20',
      cleaning: 'Pasolar arası tel fırça',
      backGouging: 'Taşlama veya karbon ark ile oyma + taşlama; MT ile kontrol',
    },
    thermal: {
      preheatMin: '75',
      interpassMax: '250',
      preheatMaintenance: 'Oyma sonrası yeniden ≥ 75 °C',
      measurement: 'Temas termometresi (EN ISO 13916)',
    },
    rows: {
      A: [{ ...MAG, transfer: 'Kısa devre', ...wireArc('5-6', '160-180', '19-21', '18-24') }, FILL],
      B: [{ ...SPRAY, ...wireArc('8-9', '210-240', '26-28', '26-32') }, FILL],
    },
  },
};

export const TEE_JOINTS = [isoTeeFilletA5, isoTeeK20];
