// ISO 15614-1, Tables 7 to 9: the thicknesses and diameters that a procedure test covers. Lengths are in mm.
import { type Citation, workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import {
  type Cited,
  type CitedMinimum,
  type CitedRange,
  isPositive,
  type LengthRange,
  tableRow,
} from '#model/qualification/citedRange.ts';
import { rangeText } from '#model/qualification/rangeText.ts';
import { numText } from '#model/rounding.ts';
import { C_THICKNESS, T7, T8, T9 } from './clauses.ts';

/** A limit as printed: "2t", "3 mm", or both, of which the greater counts: "0,5t (min 3 mm)". */
interface Limit {
  t?: number;
  mm?: number;
}
const limitIn = ({ t: factor = 0, mm = 0 }: Limit, t: number) => Math.max(factor * t, mm);

function limitText({ t, mm }: Limit, lang: Language): string {
  const least = mm === undefined ? '' : `${numText(mm, lang)} mm`;
  if (t === undefined) return least;
  const most = `${numText(t, lang)}t`;
  return least === '' ? most : `${most} (${lang === 'tr' ? 'en az' : 'min'} ${least})`;
}

interface Row {
  /** The last thickness of the row. */
  upTo: number;
  min: Limit;
  max: Limit;
  note?: 'a';
}
interface Column extends Bilingual {
  rows: readonly Row[];
}

// biome-ignore format: one line is one printed row
const LEVEL_1: Column = { tr: 'Seviye 1 sütunu', en: 'Level 1 column', rows: [
  { upTo: 3,        min: { t: 0.5 },        max: { t: 2 } },
  { upTo: 12,       min: { mm: 1.5 },       max: { t: 2 } },
  { upTo: 40,       min: { mm: 5 },         max: { t: 2 } },
  { upTo: 150,      min: { mm: 5 },         max: { mm: 200 } },
  { upTo: Infinity, min: { mm: 5 },         max: { t: 1.33 } },
] };
// biome-ignore format: one line is one printed row
const SINGLE_RUN: Column = { tr: 'Seviye 2 tek paso sütunu', en: 'Level 2 single-run column', rows: [
  { upTo: 3,        min: { t: 0.5 },        max: { t: 2 } },
  { upTo: 12,       min: { t: 0.5, mm: 3 }, max: { t: 1.3 } },
  { upTo: 40,       min: { t: 0.5 },        max: { t: 1.1 } },
] };
// biome-ignore format: one line is one printed row
const MULTI_RUN: Column = { tr: 'Seviye 2 çok paso sütunu', en: 'Level 2 multi-run column', rows: [
  { upTo: 3,        min: { t: 0.5 },        max: { t: 2 } },
  { upTo: 12,       min: { mm: 3 },         max: { t: 2 }, note: 'a' },
  { upTo: 100,      min: { t: 0.5 },        max: { t: 2 } },
  { upTo: Infinity, min: { mm: 50 },        max: { t: 2 } },
] };

/** The label of the printed row, whichever column is read. */
function rowLabel(t: number): Bilingual {
  const ends = [3, 12, 20, 40, 100, 150];
  const at = ends.findIndex((end) => t <= end);
  if (at === 0) return tableRow('t ≤ 3');
  return tableRow(at === -1 ? 't > 150' : `${ends[at - 1]} < t ≤ ${ends[at]}`);
}

const FOOTNOTE_A = {
  cut: {
    tr: 'Darbe şartı var ama darbe testi yapılmadığı için üst sınır 12 mm (dipnot a)',
    en: 'Impact is specified but not tested, so the upper limit is 12 mm (footnote a)',
  },
  conditional: {
    tr: 'Darbe şartı varsa ve darbe testi yapılmazsa üst sınır 12 mm olur (dipnot a)',
    en: 'If impact is specified but not tested, the upper limit is 12 mm (footnote a)',
  },
};

interface ButtTest {
  level: 1 | 2;
  multiRun: boolean;
  impactSpecifiedNotTested?: boolean;
}

/** Parent material of butt welds. Its notes: "a" and "impact-not-tested-12". */
export function buttRange(
  t: number | undefined,
  { level, multiRun, impactSpecifiedNotTested }: ButtTest,
): CitedRange | null {
  if (!isPositive(t)) return null;
  const column = level === 1 ? LEVEL_1 : multiRun ? MULTI_RUN : SINGLE_RUN;
  const row = column.rows.find(({ upTo }) => t <= upTo);
  if (row === undefined) return null;
  const [min, most] = [limitIn(row.min, t), limitIn(row.max, t)];
  const isCut = level === 2 && impactSpecifiedNotTested === true && t > 3 && t <= 12 && most > 12;
  const max = isCut ? 12 : most;
  const footnote = isCut ? FOOTNOTE_A.cut : row.note && FOOTNOTE_A.conditional;
  return {
    min,
    max,
    notes: [...(row.note ? [row.note] : []), ...(isCut ? ['impact-not-tested-12'] : [])],
    citation: () =>
      workedCitation(
        T7,
        inBoth((lang) => {
          const formula = `${limitText(row.min, lang)} – ${limitText(row.max, lang)}`;
          return `${rowLabel(t)[lang]}, ${column[lang]} (${formula})`;
        }),
        materialRange(t, min, max),
        ...(footnote ? [footnote] : []),
      ),
  };
}

const materialRange = (t: number, min: number, max: number | undefined) =>
  inBoth((lang) => {
    const [tested, range] = [numText(t, lang), rangeText(min, max, 'mm', lang)];
    return lang === 'tr'
      ? `t = ${tested} mm için esas malzeme kalınlık kapsamı ${range}`
      : `For t = ${tested} mm the parent material thickness range is ${range}`;
  });

/** Why a single run in a thick piece covers nothing at level 2. */
export const buttRangeNone = (t: number) => (): Citation =>
  workedCitation(
    T7,
    inBoth((lang) => `${rowLabel(t)[lang]}, ${SINGLE_RUN[lang]} ${lang === 'tr' ? 'boş' : 'empty'} (—)`),
    {
      tr: `t = ${numText(t, 'tr')} mm tek pasolu kaynak için kalınlık kapsamı yok`,
      en: `A single-run weld with t = ${numText(t, 'en')} mm gives no thickness range`,
    },
    {
      tr: "Tek paso sütunu yalnızca 40 mm'ye kadar değer verir, daha kalın parçalar çok pasolu test ister",
      en: 'The single-run column gives values only up to 40 mm, thicker parts need a multi-run test',
    },
  );

/** From s = 20 mm on, in pieces over 20 mm. */
const THICK_DEPOSIT: readonly { upTo: number; max: Limit }[] = [
  { upTo: 40, max: { t: 2 } },
  { upTo: 100, max: { mm: 200 } },
  { upTo: 150, max: { mm: 300 } },
  { upTo: Infinity, max: { t: 1.33 } },
];

/** Deposited metal of one process in a butt weld. */
export function depositedMax(t: number | undefined, s: number | undefined): (Cited & { max: number }) | null {
  if (!isPositive(t) || !isPositive(s)) return null;
  const thick = t > 20 && s >= 20 ? THICK_DEPOSIT.find(({ upTo }) => t <= upTo)?.max : undefined;
  const max = thick ? limitIn(thick, t) : 2 * s;
  return {
    max,
    citation: () =>
      workedCitation(
        T7,
        inBoth((lang) => {
          const most = thick ? limitText(thick, lang) : '2s';
          const when = t <= 20 ? '' : `s ${thick ? '≥' : '<'} 20 mm`;
          if (lang === 'tr')
            return `${rowLabel(t).tr}, yığılan kaynak metali sütunu (${when && `${when} için `}en fazla ${most})`;
          return `${rowLabel(t).en}, deposited weld metal column (max. ${most}${when && ` for ${when}`})`;
        }),
        inBoth((lang) => {
          const [piece, deposit, most] = [t, s, max].map((length) => `${numText(length, lang)} mm`);
          return lang === 'tr'
            ? `t = ${piece} ve s = ${deposit} için yığılan metal kalınlığı en fazla ${most}`
            : `For t = ${piece} and s = ${deposit} the deposited metal thickness is at most ${most}`;
        }),
      ),
  };
}

/** The thinnest material at level 1 when impact properties are required. */
export function level1ImpactMin(t: number): CitedMinimum {
  const min = t <= 6 ? 0.5 * t : Math.min(t, 16);
  return {
    min,
    citation: () =>
      workedCitation(
        C_THICKNESS,
        { tr: 'Seviye 1, darbe şartı var', en: 'Level 1 with impact requirements' },
        {
          tr: `t = ${numText(t, 'tr')} mm için kapsanan en küçük kalınlık ${numText(min, 'tr')} mm`,
          en: `For t = ${numText(t, 'en')} mm the minimum thickness qualified is ${numText(min, 'en')} mm`,
        },
        {
          tr: 'Alt sınır kuralı: t ≥ 16 mm ise 16 mm; 6 mm < t < 16 mm ise t; t ≤ 6 mm ise 0,5t',
          en: 'Lower limit rule: 16 mm if t ≥ 16 mm; t if 6 mm < t < 16 mm; 0.5t if t ≤ 6 mm',
        },
      ),
  };
}

export interface FilletRange extends Cited {
  material: LengthRange;
  /** Null where it is not limited, or where the throat of the test is unknown. */
  throat: LengthRange | null;
}

/** Fillet welds at level 2, by the thickness and the throat of the test piece. */
export function filletRange(t: number | undefined, a?: number, multiRun = true): FilletRange | null {
  if (!isPositive(t)) return null;
  const [label, rule, material] =
    t <= 3
      ? ['t ≤ 3', { tr: '0,7t – 2t', en: '0.7t – 2t' }, { min: 0.7 * t, max: 2 * t }]
      : t < 30
        ? ['3 < t < 30', { tr: '3 mm – 2t', en: '3 mm – 2t' }, { min: 3, max: 2 * t }]
        : ['t ≥ 30', { tr: '5 mm ve üzeri', en: '5 mm and over' }, { min: 5, max: undefined }];
  const throat = !multiRun && isPositive(a) ? { min: 0.75 * a, max: 1.5 * a } : null;
  return {
    material,
    throat,
    citation: () =>
      workedCitation(
        T8,
        inBoth((lang) => `${tableRow(label)[lang]} (${rule[lang]})`),
        materialRange(t, material.min, material.max),
        multiRun ? UNRESTRICTED : throat && a ? throatRange(a, throat) : NO_THROAT,
      ),
  };
}

const UNRESTRICTED = {
  tr: 'Boğaz kalınlığı çok pasoda sınırsız',
  en: 'Throat thickness is unrestricted for multi-run',
};
const NO_THROAT = {
  tr: 'Tek pasoda boğaz kapsamı (0,75a – 1,5a) için boğaz kalınlığı a girilmedi',
  en: 'Throat thickness a was not given for the single-run throat range (0.75a – 1.5a)',
};
const throatRange = (a: number, { min, max }: LengthRange): Bilingual => ({
  tr: `Boğaz kalınlığı tek pasoda 0,75a – 1,5a, a = ${numText(a, 'tr')} mm için ${rangeText(min, max, 'mm', 'tr')}`,
  en: `Throat thickness for single run is 0.75a – 1.5a, for a = ${numText(a, 'en')} mm ${rangeText(min, max, 'mm', 'en')}`,
});

/** Outside diameters of pipes. At level 1 they are no essential variable. */
export function diameterRange(D: number | undefined, level: 1 | 2 = 2): CitedRange | null {
  if (level === 1 || !isPositive(D)) return null;
  const min = 0.5 * D;
  return {
    min,
    notes: [],
    citation: () =>
      workedCitation(
        T9,
        { tr: 'Seviye 2 çap kapsamı (0,5D ve üzeri)', en: 'Level 2 diameter range (0.5D and over)' },
        {
          tr: `D = ${numText(D, 'tr')} mm için kapsanan dış çap ${numText(min, 'tr')} mm ve üzeri, üst sınır yok`,
          en: `For D = ${numText(D, 'en')} mm the outside diameter qualified is ${numText(min, 'en')} mm and over, no upper limit`,
        },
      ),
  };
}
