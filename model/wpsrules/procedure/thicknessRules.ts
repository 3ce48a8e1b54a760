// Which thicknesses and diameters the test piece qualifies.
import type { Citation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import { QW451_1 } from '#model/qualification/asme/clauses.ts';
import type { CitedMinimum, LengthRange } from '#model/qualification/citedRange.ts';
import { rangeText } from '#model/qualification/rangeText.ts';
import { levelText } from '#model/qualification/testTexts.ts';
import { numText } from '#model/rounding.ts';
import { qw451BaseRange, qw4036ImpactMin } from '../asme/procedureRanges.ts';
import { T7 } from '../iso15614/clauses.ts';
import { buttRange, buttRangeNone, diameterRange, filletRange } from '../iso15614/thickness.ts';
import { outsideTested, PQR_RANGE_MESSAGES } from '../pqr/testedRange.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { inMm, isFilletJoint, lengthPair, testDiameter, testPieceOf, testThickness } from '../testPiece.ts';
import { inWords, type Messages, type RuleFinding, type WpsRule } from '../wpsRule.ts';

const field = 'materials.thickness';

interface Tested {
  symbol: 'T' | 't';
  thickness: number;
  unit: 'mm' | 'in';
  /** After the range: which level gives it. */
  level?: (lang: Language) => string;
}

function rangeFinding(tested: Tested, { min, max }: LengthRange, citation: () => Citation): RuleFinding {
  const { symbol, thickness, unit, level = () => '' } = tested;
  const digits = unit === 'in' ? 3 : 2;
  return {
    severity: 'info',
    field,
    params: () => ({
      sym: symbol,
      unit,
      ...inWords('t', (lang) => numText(thickness, lang, digits)),
      ...inWords('range', (lang) => rangeText(min, max, unit, lang, digits)),
      ...inWords('lvl', level),
    }),
    citation,
  };
}

function ofAsme(input: WpsRuleInput, thickness: number): RuleFinding[] {
  if (isFilletJoint(input)) return []; // qualified in any thickness, by a fillet test as by a groove test
  const { rows, imperial } = input;
  const baseRange = (T: number) => qw451BaseRange(T, rows[0]?.process, imperial);
  const leastFor = (T: number) => (input.impactRequired ? qw4036ImpactMin(T, imperial) : null);
  const rangeOf = (T: number) => {
    const range = baseRange(T);
    return range && { ...range, min: Math.max(range.min, leastFor(T)?.min ?? 0) };
  };
  const range = baseRange(thickness);
  if (range === null) return [];
  const unit = imperial ? 'in' : 'mm';
  const least = leastFor(thickness) ?? undefined;
  return [
    rangeFinding({ symbol: 'T', thickness, unit }, range, range.citation),
    ...(least && least.min > range.min ? [impactFinding(least, unit)] : []),
    ...outsideTested(input, 'thickness', { ...range, least }, unit, rangeOf),
  ];
}

const impactFinding = ({ min, citation }: CitedMinimum, unit: 'mm' | 'in'): RuleFinding => ({
  ruleId: 'thickness-impact-min',
  severity: 'info',
  field,
  params: () => inWords('min', (lang) => `${numText(min, lang, unit === 'in' ? 3 : 2)} ${unit}`),
  citation,
});

/** The tables of ISO 15614-1 are in mm, whatever the drawing's units. */
function ofIso(input: WpsRuleInput, thickness: number): RuleFinding[] {
  const { level = 2, imperial } = input;
  const isFillet = isFilletJoint(input);
  if (level === 1 && isFillet) return [];
  const t = inMm(thickness, imperial);
  const D = level === 2 ? testDiameter(input) : undefined;
  return [
    ...(isFillet ? ofFillet(input, t) : ofButt(input, t)),
    ...(D === undefined ? [] : ofPipe(input, inMm(D, imperial))),
  ];
}

const testedMm = ({ level }: WpsRuleInput, t: number): Tested => ({
  symbol: 't',
  thickness: t,
  unit: 'mm',
  level: (lang) => ` — ${levelText(level ?? 2, level !== undefined, lang)}`,
});
const isMultiRun = ({ joint }: WpsRuleInput): boolean => joint.layers !== 'single';

function ofFillet(input: WpsRuleInput, t: number): RuleFinding[] {
  const rangeOf = (tested: number) => filletRange(tested, input.joint.throatMm, isMultiRun(input));
  const range = rangeOf(t);
  if (range === null) return [];
  const { material, citation } = range;
  return [
    rangeFinding(testedMm(input, t), material, citation),
    ...outsideTested(input, 'thickness', { ...material, citation }, 'mm', (one) => rangeOf(one)?.material ?? null),
  ];
}

function ofButt(input: WpsRuleInput, t: number): RuleFinding[] {
  const { level = 2, impactRequired, impactTested } = input;
  if (t === 0) return [];
  const impactSpecifiedNotTested = impactRequired === true && !impactTested;
  const rangeOf = (tested: number) =>
    buttRange(tested, { level, multiRun: isMultiRun(input), impactSpecifiedNotTested });
  const range = rangeOf(t);
  if (range === null)
    return [
      {
        ruleId: 'thickness-range-none',
        severity: 'warning',
        field,
        params: () => ({ unit: 'mm', ...inWords('t', (lang) => numText(t, lang)) }),
        citation: buttRangeNone(t),
      },
    ];
  const { citation, notes } = range;
  const others = otherThicknesses(input).flatMap((other) => {
    const covered = rangeOf(other);
    return covered ? rangeFinding(testedMm(input, other), covered, covered.citation) : [];
  });
  return [
    rangeFinding(testedMm(input, t), range, citation),
    ...others,
    ...(notes.includes('impact-not-tested-12')
      ? [{ ruleId: 'thickness-impact-max', severity: 'warning', field, citation } as const]
      : []),
    ...outsideTested(input, 'thickness', range, 'mm', rangeOf),
  ];
}

/** In mm, of two unequal parts that are welded end to end those beside the first. */
function otherThicknesses({ joint, pqr, materials, imperial }: WpsRuleInput): number[] {
  if (testPieceOf({ joint }) !== 'BW') return [];
  const tested = pqr?.thickness
    ? (pqr.thicknesses ?? [pqr.thickness])
    : materials.flatMap(({ thickness }) => lengthPair(thickness, imperial)?.[1] ?? []);
  return [...new Set(tested.map((one) => inMm(one, imperial)))].slice(1);
}

function ofPipe(input: WpsRuleInput, D: number): RuleFinding[] {
  const range = diameterRange(D);
  if (range === null) return [];
  return [
    {
      ruleId: 'diameter-range',
      severity: 'info',
      field: 'materials.diameter',
      params: () => ({
        unit: 'mm',
        ...inWords('D', (lang) => numText(D, lang)),
        ...inWords('min', (lang) => numText(range.min, lang)),
      }),
      citation: range.citation,
    },
    ...outsideTested(input, 'diameter', range, 'mm'),
  ];
}

const thicknessRange: WpsRule = {
  id: 'thickness-range',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: T7, ASME: QW451_1 },
  check: (input) => {
    const thickness = testThickness(input);
    if (thickness === undefined) return [];
    return input.regime === 'ASME' ? ofAsme(input, thickness) : ofIso(input, thickness);
  },
};

export const THICKNESS_RULES: readonly WpsRule[] = [thicknessRange];

export const THICKNESS_MESSAGES = {
  ...PQR_RANGE_MESSAGES,
  'thickness-range': {
    tr: '{sym} = {t} {unit} kalınlığındaki test parçası, {range} esas malzeme kalınlığını kapsar{lvl}.',
    en: 'A test piece of {sym} = {t} {unit} qualifies parent material thicknesses of {range}{lvl}.',
  },
  'thickness-range-none': {
    tr: "t = {t} {unit} tek pasolu kaynak, Seviye 2'de kalınlık kapsamı vermez. Tablo 7, 40 mm üstünde yalnızca çok pasolu kaynağa kapsam verir. Çok pasolu test parçası kullanın.",
    en: 'A single-run weld with t = {t} {unit} gives no thickness range at Level 2. Above 40 mm, Table 7 gives a range for multi-run welds only. Use a multi-run test piece.',
  },
  'thickness-impact-min': {
    tr: 'Darbe şartı olduğu için kapsanan en küçük esas malzeme kalınlığı {min} olur.',
    en: 'Because impact is specified, the minimum parent material thickness qualified is {min}.',
  },
  'thickness-impact-max': {
    tr: 'Darbe şartı var ama darbe testi yapılmamış, bu yüzden üst sınır 12 mm (Tablo 7, dipnot a).',
    en: 'Impact is specified but not tested, so the upper limit is 12 mm (Table 7, footnote a).',
  },
  'diameter-range': {
    tr: 'D = {D} {unit} dış çaplı test parçası, {min} {unit} ve üzeri çapları kapsar.',
    en: 'A test piece with an outside diameter of D = {D} {unit} qualifies diameters of {min} {unit} and over.',
  },
} satisfies Messages;
