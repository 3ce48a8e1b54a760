// What a certificate covers, told twice: as values to compare a production weld with, and as lines for people.
import type { Citation } from '#model/citation.ts';
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import type { QualifiedFNumber } from '../asme/welderFNumbers.ts';
import type { Progression, QualificationRecord, WeldKind } from '../certificate.ts';
import { isPositive, type LengthRange } from '../citedRange.ts';
import { rangeText } from '../rangeText.ts';
import { processesOf } from './welderIssue.ts';

/** All of a certificate that its range follows from. */
export const TESTED = [
  'standard',
  'process',
  'product',
  'weld',
  'position',
  'thickness',
  'deposit',
  'diameter',
  'supplementaryFillet',
  'fillerGroup',
  'fillerType',
  'backing',
  'layerTechnique',
  'layers',
  'progression',
  'manualRange',
] as const satisfies readonly (keyof QualificationRecord)[];
export type TestedWeld = Pick<QualificationRecord, (typeof TESTED)[number]>;

/** The rules that a range follows; "manual" takes what is written on the certificate. */
export type RangeSystem = 'ISO' | 'ASME' | 'AWS' | 'manual';

/** Lengths are in mm. Null: not known, or the rules don't speak of it. */
export interface RangeCoverage {
  system: RangeSystem;
  processes: readonly string[];
  weldTypes: readonly WeldKind[];
  /** ISO: deposited thickness; ASME: weld metal; AWS: plate. */
  grooveThickness: LengthRange | null;
  /** Material thicknesses for fillet welds. */
  filletThickness: LengthRange | null;
  /** Outside. */
  pipeDiameter: LengthRange | null;
  plate: boolean;
  // What a plate test under ISO 9606-1 covers of pipes, by outside diameter.
  rotatingPipeMinD: number | null;
  fixedPipeMinD: number | null;
  /** Positions are codes of ISO 6947, or the letters F, H, V, O. */
  posSystem: 'ISO' | 'LETTER';
  groovePositions: readonly string[];
  /** ASME: for pipe of 610 mm and under. */
  groovePipePositions: readonly string[] | null;
  filletPositions: readonly string[];
  /** ISO: "FM1" to "FM6". */
  fillerGroups: readonly string[] | null;
  fNumbers: readonly QualifiedFNumber[] | null;
  /** ISO 9606-1, Table 11: "ss nb". */
  backing: readonly string[] | null;
  /** ISO 9606-1: coverings, or types of wire. */
  fillerTypes: readonly string[] | null;
  progression: Progression | null;
}

export function emptyCoverage(tested: TestedWeld, system: RangeSystem): RangeCoverage {
  const { process, weld, product, progression = null } = tested;
  return {
    system,
    processes: [process.trim()],
    weldTypes: [weld],
    grooveThickness: null,
    filletThickness: null,
    pipeDiameter: null,
    plate: product !== 'T',
    rotatingPipeMinD: null,
    fixedPipeMinD: null,
    posSystem: system === 'ISO' || system === 'manual' ? 'ISO' : 'LETTER',
    groovePositions: [],
    groovePipePositions: null,
    filletPositions: [],
    fillerGroups: null,
    fNumbers: null,
    backing: null,
    fillerTypes: null,
    progression,
  };
}

const LABELS = {
  process: { tr: 'Proses', en: 'Process' },
  product: { tr: 'Ürün', en: 'Product' },
  weld: { tr: 'Kaynak türü', en: 'Weld type' },
  thickness: { tr: 'Kalınlık', en: 'Thickness' },
  fillet: { tr: 'Köşe kaynağı kalınlığı', en: 'Fillet thickness' },
  diameter: { tr: 'Boru dış çapı', en: 'Pipe outside diameter' },
  positions: { tr: 'Pozisyonlar', en: 'Positions' },
  filletPositions: { tr: 'Köşe pozisyonları', en: 'Fillet positions' },
  filler: { tr: 'Dolgu grubu', en: 'Filler group' },
  fillerType: { tr: 'Dolgu türü', en: 'Filler type' },
  backing: { tr: 'Altlık / kaynak ayrıntısı', en: 'Backing / weld details' },
  layers: { tr: 'Katman', en: 'Layers' },
  progression: { tr: 'Düşey ilerleme', en: 'Vertical progression' },
};

export interface RangeItem {
  key: keyof typeof LABELS;
  label: Bilingual;
  value: Bilingual;
  citations: readonly Citation[];
}

/** One text serves both languages. */
export function rangeItem(
  key: RangeItem['key'],
  value: string | Bilingual,
  { label = LABELS[key], cited }: { label?: Bilingual; cited?: Citation | undefined } = {},
): RangeItem {
  return {
    key,
    label,
    value: typeof value === 'string' ? { tr: value, en: value } : value,
    citations: cited ? [cited] : [],
  };
}

export interface QualifiedRange {
  tested: TestedWeld;
  coverage: RangeCoverage;
  /** Written when they are shown: a register is searched by the coverage alone. */
  items: () => RangeItem[];
  notes: readonly Bilingual[];
}

/** What a certificate covers in one respect. */
interface RangePart {
  covers?: Partial<RangeCoverage>;
  items: () => RangeItem[];
  notes?: readonly Bilingual[];
}
export type RangeRule = (tested: TestedWeld) => RangePart;

/** Each process has its own thickness. */
const SEVERAL_PROCESSES = {
  tr: 'Birden çok proses yazılı; kaynaklar bu sertifikayla karşılaştırılamaz. Her prosesi kendi kalınlığıyla ayrı sertifika olarak girin; sertifika no aynı kalabilir.',
  en: 'Several processes are written here, so welds can’t be compared with this certificate. Enter each process as a certificate of its own, with its own thickness; the number may stay the same.',
};

/** The range by a book of rules, with the lines in their order. */
export const rangeBy =
  (system: RangeSystem, ...rules: RangeRule[]) =>
  (tested: TestedWeld): QualifiedRange => {
    const parts = rules.map((rule) => rule(tested));
    return {
      tested,
      coverage: Object.assign(emptyCoverage(tested, system), ...parts.map(({ covers }) => covers)),
      items: () => parts.flatMap(({ items }) => items()),
      notes: [
        ...(processesOf(tested).length > 1 ? [SEVERAL_PROCESSES] : []),
        ...parts.flatMap(({ notes = [] }) => notes),
      ],
    };
  };

/** "3–20 mm", "unlimited"; a dash for none. */
export function rangeLabel(range: LengthRange | null, lang: Language): string {
  if (range === null) return '—';
  if (range.min <= 0 && range.max === undefined) return lang === 'tr' ? 'sınırsız' : 'unlimited';
  return rangeText(range.min, range.max, 'mm', lang);
}

export const rangeValue = (range: LengthRange | null): Bilingual => inBoth((lang) => rangeLabel(range, lang));

/** With the value that was tested: "3–20 mm (s = 10 mm)". */
export const testedRange = (
  range: LengthRange | null,
  symbol: string,
  tested: number | undefined,
  more?: Bilingual | undefined,
): Bilingual =>
  inBoth((lang) => {
    if (range === null || !isPositive(tested)) return '—';
    return `${rangeLabel(range, lang)} (${symbol} = ${numText(tested, lang)} mm${more ? `, ${more[lang]}` : ''})`;
  });

/** What was deposited; certificates without it tell the thickness of the material. */
export const depositOf = ({ deposit, thickness }: TestedWeld): number | undefined =>
  [deposit, thickness].find(isPositive);
