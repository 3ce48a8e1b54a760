// AWS D1.1, Table 6.12: what a welder's plate test covers. Lengths are in mm or in inches, those that come back too.
import { workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { isPositive, tableRow } from '../citedRange.ts';
import { isEswEgw } from '../codes/awsProcesses.ts';
import type { TestItem } from '../testTexts.ts';
import { T6_12 } from './clauses.ts';
import { type AwsLengths, atMost, awsLengths, awsRangeText, below, qty } from './lengths.ts';
import { type AwsTestedRange, awsTestsText, type Footnote, specimens, VT } from './tests.ts';

/** Between the parts of a skewed T-joint, in degrees. Without a maximum there is no upper limit. */
interface Angles {
  min: number;
  max?: number;
}
export interface WelderPlateRange extends AwsTestedRange {
  /** None for electroslag and electrogas welding. */
  dihedral?: Angles;
}

const OVER_30: Angles = { min: 30 };
const FROM_60: Angles = { min: 60, max: 135 };

const thicknessText = (min: number, max: number | undefined, imperial: boolean): Bilingual => {
  const range = awsRangeText(min, max, imperial);
  return { tr: `Kapsanan kalınlık ${range.tr}`, en: `Thickness qualified ${range.en}` };
};
function anglesText({ min, max }: Angles): Bilingual {
  const [tr, en] =
    max === undefined ? [`${min}° ve üzeri`, `${min}° and over`] : [`${min}° ile ${max}° arası`, `${min}° to ${max}°`];
  return { tr: `Çarpık T bağlantıda kapsanan açı ${tr}`, en: `Skewed T dihedral angle qualified ${en}` };
}

const RADIOGRAPHY = {
  tr: 'Eğme testleri yerine test parçasının radyografik muayenesi yapılabilir (dipnot a)',
  en: 'Radiographic examination of the test coupon may be substituted for the bend tests (footnote a)',
};
const SIDE_BENDS_ALLOWED: Footnote = {
  letter: 'b',
  tr: 'Yüz ve kök eğme yerine yan eğme yapılabilir (dipnot b)',
  en: 'A side bend may replace each face and root bend (footnote b)',
};
const OTHER_WELDS: Footnote = {
  letter: 'c',
  tr: 'Her kalınlıktaki köşe, kısmi nüfuziyetli oluk, tapa ve yarık kaynağını da kapsar (dipnot c)',
  en: 'Also qualifies any fillet, PJP groove, plug or slot weld on any thickness (footnote c)',
};
const SKEWED_JOINTS: Footnote = {
  letter: 'd',
  tr: 'Çarpık bağlantılardaki oluk kaynaklarında kalınlık sınırsızdır (dipnot d)',
  en: 'Thickness is unlimited for groove welds in skewed joints (footnote d)',
};

interface GrooveRow {
  holds: (T: number, lengths: AwsLengths) => boolean;
  tests: readonly TestItem[];
  /** The thickest base metal, as a multiple of T; none: no upper limit. */
  times?: number;
  footnotes: readonly Footnote[];
  label: Bilingual;
}
const SIDE_BENDS = specimens('side-bend', 2);
const FACE_AND_ROOT_BEND = [specimens('face-bend', 1), specimens('root-bend', 1)];

// biome-ignore format: one line is one printed row
const GROOVE_ROWS: readonly GrooveRow[] = [
  { holds: (T, { i38 }) => atMost(T, i38), tests: [VT, ...FACE_AND_ROOT_BEND], times: 2, footnotes: [SIDE_BENDS_ALLOWED, SKEWED_JOINTS], label: { tr: '"3/8 in (10 mm)" oluk satırı', en: 'groove row "3/8 in (10 mm)"' } },
  { holds: (T, { i1 }) => below(T, i1),    tests: [VT, SIDE_BENDS],            times: 2, footnotes: [SKEWED_JOINTS],                     label: tableRow('3/8 < T < 1 in (10 < T < 25 mm)') },
  { holds: () => true,                     tests: [VT, SIDE_BENDS],                      footnotes: [OTHER_WELDS],                       label: tableRow('1 in (25 mm) ve üzeri', '1 in (25 mm) or over') },
];

/** The range of a groove weld test, by the thickness of its plate. */
export function welderGrooveRange(T: number | undefined, imperial = false, process = ''): WelderPlateRange | null {
  const lengths = awsLengths(imperial);
  const min = lengths.i18;
  if (!isPositive(T)) return null;
  if (isEswEgw(process)) return below(T, min) ? null : eswGrooveRange(T, imperial);
  if (below(T, lengths.least38)) return null;
  const { tests, times, footnotes, label } = GROOVE_ROWS.find(({ holds }) => holds(T, lengths)) as GrooveRow;
  const max = times && times * T;
  return {
    min,
    max,
    dihedral: OVER_30,
    tests,
    notes: footnotes.map(({ letter }) => letter),
    citation: () => {
      const tested = qty(T, imperial);
      return workedCitation(
        T6_12,
        {
          tr: `Kaynakçı plaka oluk testi, ${label.tr}, T = ${tested.tr}`,
          en: `Welder plate groove test, ${label.en}, T = ${tested.en}`,
        },
        thicknessText(min, max, imperial),
        anglesText(OVER_30),
        awsTestsText(tests),
        ...footnotes,
        RADIOGRAPHY,
      );
    },
  };
}

function eswGrooveRange(T: number, imperial: boolean): WelderPlateRange {
  const { i18: min, i112 } = awsLengths(imperial);
  const unlimited = !below(T, i112);
  const max = unlimited ? undefined : T;
  const tests = [SIDE_BENDS];
  return {
    min,
    max,
    tests,
    notes: ['esw', 'c'],
    citation: () => {
      const tested = qty(T, imperial);
      const label = unlimited
        ? tableRow('1-1/2 in (38 mm)')
        : tableRow('1-1/2 in (38 mm) altı', 'under 1-1/2 in (38 mm)');
      return workedCitation(
        T6_12,
        {
          tr: `Elektrocüruf/elektrogaz (ESW/EGW) ${label.tr}, T = ${tested.tr}`,
          en: `Electroslag/electrogas (ESW/EGW) ${label.en}, T = ${tested.en}`,
        },
        thicknessText(min, max, imperial),
        awsTestsText(tests),
      );
    },
  };
}

// biome-ignore format: one line is one printed row
const FILLET_OPTIONS = {
  1: { tests: [VT, specimens('macro', 1), specimens('fillet-break', 1)], dihedral: FROM_60, tr: 'Köşe Seçenek 1 satırı (Şekil 6.23, 1/2 in (12 mm) plaka)',                       en: 'Fillet Option 1 row (Fig. 6.23, 1/2 in (12 mm) plate)' },
  2: { tests: [VT, specimens('root-bend', 2)],                           dihedral: FROM_60, tr: 'Köşe Seçenek 2 satırı (Şekil 6.24, 3/8 in (10 mm) plaka)',                       en: 'Fillet Option 2 row (Fig. 6.24, 3/8 in (10 mm) plate)' },
  3: { tests: [VT, specimens('macro', 1)],                               dihedral: OVER_30, tr: 'Köşe Seçenek 3 satırı (Şekil 6.25, 1/8 in (3 mm) ve üzeri, her çapta boru)', en: 'Fillet Option 3 row (Fig. 6.25, 1/8 in (3 mm) and over, any diameter pipe)' },
};

/** The range of a fillet weld test, by the option that it followed. */
export function welderFilletRange(option: keyof typeof FILLET_OPTIONS, imperial = false): WelderPlateRange {
  const { tests, dihedral, ...row } = FILLET_OPTIONS[option];
  const min = awsLengths(imperial).i18;
  return {
    min,
    max: undefined,
    dihedral,
    tests,
    notes: [],
    citation: () =>
      workedCitation(T6_12, row, thicknessText(min, undefined, imperial), anglesText(dihedral), awsTestsText(tests)),
  };
}
