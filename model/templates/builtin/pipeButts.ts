// Girth welds of pipes, drawn as a section through the upper wall.
import { newVec } from '#model/geometry/geometry.ts';
import { ARGON, ASME, CERIATED, COMBINED, carbonFiller, carbonPipe, GIRTH, PLAIN, STRINGER } from './asmePipe.ts';
import { pipeButt } from './drawnJoints.ts';
import type { JointTemplate } from './jointTemplate.ts';
import { arc, GTAW, type RowValues, SMAW } from './passValues.ts';

/**
 * The layers [1, 1, 1, 2] make 5 passes, but there are only three rows: the root takes the GTAW
 * row, the second layer SMAW 2.5, the third SMAW 3.2, and the fourth, with two passes, falls back
 * to the last row. In the drawing the wall's middle lies at 168.3 / 4 − (168.3 − 7.11) / 2 =
 * −38.52, so the outer surface is at −42.075 and the axis at +42.075. The symbol's 75° is twice
 * the bevel of 37.5°; nothing derives one from the other, so they change together, as do the sizes
 * repeated in notes and procedure.
 */
const asmePipe6in: JointTemplate = {
  ...ASME,
  id: 'asme-pipe-6in',
  title: {
    tr: 'Boru alın 6″ Sch 40 A106 Gr.B · GTAW + SMAW · 6G',
    en: 'Pipe butt 6″ Sch 40 A106 Gr.B · GTAW + SMAW · 6G',
  },
  description: {
    tr: 'P-No 1, ASME B16.25 ağız 37,5°. GTAW ER70S-2 kök, SMAW E7018 sıcak paso / dolgu / kapak; 5 paso, %5 RT, PWHT yok.',
    en: 'P-No 1, ASME B16.25 bevel 37.5°. GTAW ER70S-2 root, SMAW E7018 hot pass / fill / cap; 5 passes, 5% RT, no PWHT.',
  },
  tags: ['boru', 'alın', 'V', 'ASME B31.3', 'ASME IX', 'GTAW', 'SMAW', '6G'],
  view: { w: 150, h: 110 },
  draw: pipeButt(
    'singleV',
    'A106 Gr.B 6″ Sch 40',
    { od: 168.3, t: 7.11, w: 50, gap: 3, angle: 37.5, rootFace: 1.6 },
    [1, 1, 1, 2],
    -44,
  ),
  symbol: {
    arrowSide: { weldType: 'v-groove', angle: 75, rootGap: 3, contour: 'convex' },
    modifiers: { allAround: true },
    tail: { process: 'GTAW/SMAW' },
    ndt: { arrow: ['RT'], percent: 5 },
    offset: newVec(18, -18),
  },
  notes: [
    'Boru Ø168,3 × 7,11 mm (NPS 6 Sch 40) · ağız ASME B16.25: 37,5° ± 2,5°, kök yüzü 1,6 mm, aralık 2,5–3,2 mm',
    'Kök GTAW (ER70S-2), sıcak paso + dolgu + kapak SMAW E7018 (F4)',
    'ASME B31.3 Normal akışkan: %5 rastgele RT · PWHT gerekmez (P-No 1, t < 19 mm)',
    COMBINED,
  ],
  procedure: {
    number: 'ŞB-ASME-01',
    form: 'asme-wps',
    joint: GIRTH,
    size: { s1: '7.11', note: 'ASME B16.25 ağız; açık kök, altlık yok' },
    materials: [carbonPipe('7.11', '168.3')],
    qualification: PLAIN,
    gas: { ...ARGON, backing: 'Yok' },
    filler: carbonFiller('2,4 (GTAW) · 2,5 / 3,2 (SMAW)'),
    tungsten: CERIATED,
    technique: {
      ...STRINGER,
      maxWeaveWidth: '10',
      oscillation: 'Dolgu / kapakta en fazla 3 × elektrot çapı',
      cleaning: 'Taşlama ve tel fırça; kök iç yüzden taşlanmaz',
    },
    thermal: {
      preheatMin: '10',
      interpassMax: '315',
      preheatMaintenance: 'Gerekmez',
      measurement: 'Temas termometresi / termokalem',
    },
    rows: {
      A: [
        GTAW('ER70S-2', '2.4', arc('90-110', '10-12', '5-7')),
        SMAW('E7018', '2.5', arc('70-90', '21-24', '8-11')),
        SMAW('E7018', '3.2', arc('100-130', '22-25', '10-14')),
      ],
    },
  },
};

/**
 * Three layers of one pass and two rows: the root is GTAW, and passes 2 and 3 both take the
 * E9015-B9 row. Heat treatment is said in two places that don't follow from each other:
 * qualification.pwht, and the pwht section, whose 'yes' replaces the 'no' that fillProcedure puts
 * in first. The temperature 730–775 °C also stands in the description, the symbol's tail and the
 * notes, so a change has to reach them all. The material is written out in full, and as the only
 * one it stands for both sides of the joint.
 */
const asmeP91Pipe2in: JointTemplate = {
  ...ASME,
  id: 'asme-p91-2in',
  title: { tr: 'P91 boru alın 2″ Sch 80 · ön tav + PWHT', en: 'P91 pipe butt 2″ Sch 80 · preheat + PWHT' },
  description: {
    tr: 'A335 P91 (P-No 15E), GTAW ER90S-B9 kök + SMAW E9015-B9. Ön tav ≥ 200 °C, pasolar arası ≤ 300 °C, kök gazı Ar, PWHT 730–775 °C.',
    en: 'A335 P91 (P-No 15E), GTAW ER90S-B9 root + SMAW E9015-B9. Preheat ≥ 200 °C, interpass ≤ 300 °C, Ar purge, PWHT 730–775 °C.',
  },
  tags: ['boru', 'alın', 'P91', 'P-No 15E', 'PWHT', 'ASME B31.3', 'ASME IX', 'GTAW', 'SMAW'],
  view: { w: 120, h: 80 },
  draw: pipeButt(
    'singleV',
    'A335 P91 2″ Sch 80',
    { od: 60.3, t: 5.54, w: 40, gap: 2.5, angle: 37.5, rootFace: 1.6 },
    [1, 1, 1],
    -40,
  ),
  symbol: {
    arrowSide: { weldType: 'v-groove', angle: 75, rootGap: 2.5, contour: 'convex' },
    modifiers: { allAround: true },
    tail: { process: 'GTAW/SMAW', text: ['PWHT 730–775 °C'] },
    ndt: { arrow: ['RT'], percent: 100 },
    offset: newVec(16, -16),
  },
  notes: [
    'Boru Ø60,3 × 5,54 mm (NPS 2 Sch 80) · ön tav ≥ 200 °C, pasolar arası ≤ 300 °C · kök gazı Ar zorunlu',
    'Kaynak sonrası 80–100 °C’ye soğutma (martenzit dönüşümü), ardından ara vermeden PWHT',
    'PWHT 730–775 °C (ASME B31.3 Tablo 331.1.1, P-No 15E) · 60 dk · termokupl kayıtlı',
    'PWHT sonrası sertlik + %100 RT · F6 + F4 birleşik prosedür, her proses kendi PQR’ında (QW-200.4)',
  ],
  procedure: {
    number: 'ŞB-ASME-02',
    form: 'asme-wps',
    joint: GIRTH,
    size: { s1: '5.54', note: 'ASME B16.25 ağız 37,5°, kök yüzü 1,6 mm, aralık 2,5 mm' },
    materials: [
      {
        designation: 'ASTM A335 P91',
        group: 'P15E',
        reMax: '415',
        product: 'Boru (T)',
        thickness: '5.54',
        diameter: '60.3',
        note: 'P-No 15E Gr 1 · 9Cr-1Mo-V',
      },
    ],
    qualification: { ...PLAIN, hardnessRequired: true, pwht: true },
    gas: { ...ARGON, backing: 'Argon %99,99 (kök + ilk dolgu)', backingFlow: '6-10' },
    filler: {
      designation: 'SFA 5.28 ER90S-B9 (GTAW) · SFA 5.5 E9015-B9 (SMAW)',
      size: '2,4 (GTAW) · 2,5 (SMAW)',
      fNo: '6 / 4',
      aNo: '5',
    },
    tungsten: CERIATED,
    technique: {
      ...STRINGER,
      maxWeaveWidth: '8',
      oscillation: 'Düz paso; en fazla 3 × elektrot çapı',
      cleaning: 'Paslanmaz tel fırça ve taşlama; elektrotlar ısıtılmış kutuda',
    },
    thermal: {
      preheatMin: '200',
      interpassMax: '300',
      preheatMaintenance: 'Kaynak bitince 80–100 °C’ye kontrollü soğutma, ara vermeden PWHT',
      measurement: 'Termokupl + temas termometresi, kaynak ağzından 25 mm',
    },
    pwht: {
      required: 'yes',
      temp: '730-775',
      time: '60',
      heatingRate: '≤ 150 °C/sa (300 °C üstünde)',
      coolingRate: '≤ 150 °C/sa (300 °C’ye kadar)',
      method: 'Lokal elektrik direnç / indüksiyon, termokupl kayıtlı',
    },
    rows: {
      A: [
        GTAW('ER90S-B9', '2.4', arc('80-100', '10-12', '4-6')),
        SMAW('E9015-B9', '2.5', arc('65-85', '20-24', '7-10')),
      ],
    },
  },
};

/**
 * What both rows of the 304L pipe share. The wire diameter is left out because it differs, 1.6 for
 * the root and 2.0 for the cap; RowValues is partial, so the compiler doesn't ask for it. The
 * process has its ISO number here, while the GTAW helper would write 'GTAW' and 'DCEN'. The minus
 * in 'DC−' is the sign U+2212 and not a hyphen, which matters to code that compares the text.
 */
const TIG: RowValues = { process: '141', filler: 'W 19 9 L', polarity: 'DC−', gasFlow: '8-10' };

/**
 * Without the ASME base, so category, units, badge and standard are given here. A square edge
 * needs no angle or root face, only the gap of 1.5. Two layers of one pass meet two rows, so none
 * is used twice. The melt-through on the other side replaces the null that buildTemplate starts
 * from. GIRTH and PLAIN come first in their spreads, so that the weld type 'I', the position and
 * level 2 win over what they hold. The wall's middle lies at 114.3 / 4 − (114.3 − 3.05) / 2 =
 * −27.05.
 */
const isoSs304l4in: JointTemplate = {
  category: 'pipe',
  units: 'mm',
  badge: 'ISO 15614-1',
  standard: 'ISO2553',
  id: 'iso-ss304l-4in',
  title: {
    tr: 'Paslanmaz 304L boru 4″ Sch 10S · 141 · kök gazı',
    en: 'Stainless 304L pipe 4″ Sch 10S · 141 · purge',
  },
  description: {
    tr: 'TP304L (grup 8.1), düz kesim, tam TIG W 19 9 L, kök koruma I1 (Ar), H-L045. Pasolar arası ≤ 150 °C.',
    en: 'TP304L (group 8.1), square butt, full TIG W 19 9 L, I1 (Ar) backing gas, H-L045. Interpass ≤ 150 °C.',
  },
  tags: ['boru', 'alın', 'paslanmaz', '304L', 'ISO 15614-1', '141', 'kök koruma'],
  view: { w: 110, h: 80 },
  draw: pipeButt('square', 'TP304L 4″ Sch 10S', { od: 114.3, t: 3.05, w: 40, gap: 1.5 }, [1, 1], -40),
  symbol: {
    arrowSide: { weldType: 'square', rootGap: 1.5, contour: 'convex' },
    otherSide: { weldType: 'melt-thru', contour: 'convex' },
    modifiers: { allAround: true },
    tail: { process: '141', text: ['Kök koruma: I1'] },
    offset: newVec(16, -16),
  },
  notes: [
    'Boru Ø114,3 × 3,05 mm (NPS 4 Sch 10S) · düz kesim (I) ağız, b 1,5 mm · kök + kapak 141',
    'Kök koruma gazı I1 (Ar): kaynak öncesi süpürme, O2 < %0,1 ölçülerek',
    'Pasolar arası ≤ 150 °C · paslanmaz için ayrılmış fırça / disk',
    'İç yüzey renk kabulü proje şartnamesine göre (ör. AWS D18.2)',
  ],
  procedure: {
    number: 'ŞB-ISO-06',
    form: 'iso-wps',
    joint: { ...GIRTH, weldType: 'I', position: 'H-L045' },
    size: { s1: '3.05', note: 'Düz kesim, b = 1,5 mm; kök koruma gazı ile' },
    materials: [
      {
        designation: 'ASTM A312 TP304L (1.4307)',
        group: '8.1',
        reMax: '170',
        product: 'Boru (T)',
        thickness: '3.05',
        diameter: '114.3',
      },
    ],
    qualification: { ...PLAIN, level: 2 },
    gas: { shielding: 'I1', shieldingName: 'Argon %99,99', flow: '8-10', backing: 'I1', backingFlow: '6-10' },
    filler: { designation: 'ISO 14343-A W 19 9 L (AWS ER308L)', size: '1,6 (kök) · 2,0 (kapak)' },
    tungsten: { type: 'WL15', dia: '2.4' },
    technique: {
      ...STRINGER,
      maxWeaveWidth: '6',
      cleaning: 'Aseton ile yağ alma; paslanmaz tel fırça (yalnız paslanmazda kullanılan)',
    },
    thermal: {
      preheatMin: '5',
      interpassMax: '150',
      preheatMaintenance: 'Ön tav yok; yüzey kuru',
      measurement: 'Temas termometresi (EN ISO 13916)',
    },
    rows: {
      A: [
        { ...TIG, wireDia: '1.6', ...arc('60-75', '9-11', '6-9') },
        { ...TIG, wireDia: '2.0', ...arc('70-90', '10-12', '7-10') },
      ],
    },
  },
};

/**
 * The catalogue spreads this list as it stands, so its order is the order on the screen, and the
 * socket and branch joints follow after it. The records are shared by all builds: buildTemplate
 * copies the symbol deeply and makes new rows before they enter a drawing, so code that draws must
 * not write into a record. A new pipe joint goes in here, with an id that no other list uses,
 * since the lookup stops at the first match.
 */
export const PIPE_BUTTS = [asmePipe6in, asmeP91Pipe2in, isoSs304l4in];
