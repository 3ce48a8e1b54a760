// What a test piece qualifies, as a list of lines: "Parent material thickness: 3–20 mm".
import type { Citation } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { withoutFractions } from '#model/lengths.ts';
import { qty } from '#model/qualification/aws/lengths.ts';
import type { LengthRange } from '#model/qualification/citedRange.ts';
import { isoPos } from '#model/qualification/codes/positionNames.ts';
import { type TestPiece, testLine } from '#model/qualification/testTexts.ts';
import { numText } from '#model/rounding.ts';
import type { Regime } from '#model/wps/wps.ts';
import type { RequiredTest } from '../iso15614/tests.ts';

/** Lengths are in the unit of the drawing. */
export interface ScopeInputs {
  /** Whose test it is. */
  mode: 'procedure' | 'welder';
  regime: Regime;
  imperial: boolean;
  /** Thickness of the test piece. */
  t?: number | undefined;
  /** Thickness of the deposited weld metal. */
  s?: number | undefined;
  /** Outside diameter; a plate has none. */
  D?: number | undefined;
  /** Throat of a fillet weld. */
  a?: number | undefined;
  layers?: number | undefined;
  position: string;
  process?: string | undefined;
  joint: 'BW' | 'FW';
  /** What a butt weld joins there: a branch has other tests than two plates side by side. */
  buttOf?: Exclude<TestPiece, 'FW'>;
  multiRun: boolean;
  level: 1 | 2;
  impactRequired: boolean;
  impactTested: boolean;
  hardnessRequired: boolean;
  /** Steel category of AWS D1.1, Table 5.11. */
  awsCategory?: string | undefined;
}

export type ScopeKey = 'base' | 'impactMin' | 'deposit' | 'diameter' | 'fillet' | 'positions' | 'tests' | 'preheat';

export interface ScopeLine {
  key: ScopeKey;
  value: Bilingual;
  /** Behind the value, in the unit of the inputs. */
  range?: LengthRange;
  items?: readonly Bilingual[];
  citations: readonly Citation[];
  note?: Bilingual;
  severity: 'info' | 'warning';
}

/** One line, or nothing when the inputs don't ask for it. */
export type LineMaker = (inputs: ScopeInputs) => ScopeLine | null;

export const linesOf = (makers: readonly LineMaker[], inputs: ScopeInputs): ScopeLine[] =>
  makers.flatMap((make) => make(inputs) ?? []);

type More = Partial<ScopeLine>;

export const textLine = (key: ScopeKey, value: Bilingual, citation: Citation, more?: More): ScopeLine => ({
  key,
  value,
  citations: [citation],
  severity: 'info',
  ...more,
});

export const rangeLine = (
  key: ScopeKey,
  range: LengthRange,
  imperial: boolean,
  citation: Citation,
  more?: More,
): ScopeLine => textLine(key, formatRange(range, imperial), citation, { range, ...more });

/** The thinnest material where impact properties are required. */
export function impactLine(min: number, imperial: boolean, citation: Citation): ScopeLine {
  const { tr, en } = qty(min, imperial);
  return textLine('impactMin', { tr: `en az ${tr}`, en: `min. ${en}` }, citation, { range: { min } });
}

export const NO_RANGE: Bilingual = { tr: 'Kapsam yok', en: 'No range' };

/** "3–20 mm"; "≥ 3 mm" without an upper limit, "≤ 5 mm" without a lower one. */
export function formatRange({ min, max }: LengthRange, imperial: boolean): Bilingual {
  const least = qty(min, imperial);
  if (max === undefined) return inBoth((lang) => `≥ ${least[lang]}`);
  const most = qty(max, imperial);
  return inBoth((lang) => (min <= 0 ? `≤ ${most[lang]}` : `${numText(min, lang, imperial ? 3 : 1)}–${most[lang]}`));
}

/** The number that an input field holds; of a range its upper end. Drawings in inches may have fractions. */
export function parseScopeNumber(text: string, imperial = false): number | undefined {
  const numbers = (imperial ? withoutFractions(text) : text)
    .replaceAll(',', '.')
    .split(/[-–—]/)
    .map(Number)
    .filter((value) => value > 0 && value < Infinity);
  return numbers.length > 0 ? Math.max(...numbers) : undefined;
}

export const testItem = (test: RequiredTest): Bilingual =>
  inBoth((lang) => {
    const footnote = test.note && ` (${lang === 'tr' ? 'dipnot' : 'footnote'} ${test.note})`;
    return testLine(test, lang) + (footnote ?? '');
  });

/** "PA, PB", in either language. */
export const codeList = (codes: readonly string[]): Bilingual => inBoth(() => codes.join(', '));

/** Positions of ISO 6947 with their names. */
export const isoItems = (codes: readonly string[]): Bilingual[] =>
  codes.map((code) => inBoth((lang) => isoPos(code, lang)));
