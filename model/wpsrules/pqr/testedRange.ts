// Thickness and diameter of the procedure's materials against the range that the test piece of its PQR covers.
import type { Language } from '#model/language.ts';
import type { Cited, CitedMinimum, LengthRange } from '#model/qualification/citedRange.ts';
import { rangeText } from '#model/qualification/rangeText.ts';
import { numText } from '#model/rounding.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { governingMaterials, inMm, namedLengths } from '../testPiece.ts';
import { inWords, type Messages, type RuleFinding } from '../wpsRule.ts';

/** The table behind the range is in mm, or in the input's own unit. */
export type TableUnit = 'mm' | 'in';

const DIGITS = { mm: 2, in: 3 };
/** What a length and its double may lose on their way through the other unit. */
const ROUNDING = { mm: 0.05, in: 0.002 };

interface Covered extends LengthRange, Cited {
  /** A condition of its own that raises the lower end. */
  least?: CitedMinimum | undefined;
}

/**
 * Nothing where the PQR doesn't name its test piece: then the materials themselves are taken for it. Of unequal parts each
 * has its range, which `rangeOf` knows, unless one of them governs.
 */
export function outsideTested(
  input: WpsRuleInput,
  of: 'thickness' | 'diameter',
  { min: thinnest, max = Infinity, citation, least }: Covered,
  unit: TableUnit,
  rangeOf?: (thickness: number) => (LengthRange & Partial<Cited>) | null,
): RuleFinding[] {
  const { imperial, pqr, governing } = input;
  const tested = pqr?.[of];
  if (!tested) return [];
  const min = Math.max(thinnest, least?.min ?? 0);
  const inTable = (length: number) => (unit === 'mm' ? inMm(length, imperial) : length);
  const parts = rangeOf && !governing ? (pqr.thicknesses ?? []).slice(1) : [];
  const ranges = [
    { tested, min, max, citation },
    ...parts.flatMap((part) => {
      const range = rangeOf?.(inTable(part));
      return range ? { citation, ...range, tested: part, max: range.max ?? Infinity } : [];
    }),
  ];
  const beyond = (length: number, range: { min: number; max: number }) =>
    Math.max(range.min - length, length - range.max) - ROUNDING[unit];
  const isOutside = (length: number) => length > 0 && ranges.every((range) => beyond(length, range) > 0);
  const compared = of === 'thickness' ? governingMaterials(input) : input.materials;
  const outside = new Map<number, string | undefined>();
  for (const material of compared) {
    const length = namedLengths(material[of], imperial).map(inTable).find(isOutside);
    if (length !== undefined && !outside.has(length)) outside.set(length, material.id);
  }
  const written = (length: number) => (lang: Language) => `${numText(length, lang, DIGITS[unit])} ${unit}`;
  return [...outside].map(([length, rowId]) => {
    const nearest = ranges.reduce((best, range) => (beyond(length, range) < beyond(length, best) ? range : best));
    return {
      ruleId: `pqr-${of}-change`,
      severity: 'error',
      field: `materials.${of}`,
      ...(rowId && { rowId }),
      params: () => ({
        ...inWords('value', written(length)),
        ...inWords('pqr', written(inTable(nearest.tested))),
        ...inWords('range', (lang) =>
          rangeText(nearest.min, nearest.max === Infinity ? undefined : nearest.max, unit, lang, DIGITS[unit]),
        ),
      }),
      citation: least && length < min && length >= thinnest ? least.citation : nearest.citation,
    };
  });
}

export const PQR_RANGE_MESSAGES = {
  'pqr-thickness-change': {
    tr: "Malzeme kalınlığı {value}, PQR'daki {pqr} test parçasının kapsamı dışında ({range}). Bu kalınlık için ayrı yeterlilik (PQR) gerekir.",
    en: 'Material thickness {value} is outside the range of the {pqr} test piece on the PQR ({range}). A separate qualification (PQR) is needed for this thickness.',
  },
  'pqr-diameter-change': {
    tr: "Dış çap {value}, PQR'daki {pqr} çaplı test parçasının kapsamı dışında ({range}). Bu çap için ayrı yeterlilik (PQR) gerekir.",
    en: 'Outside diameter {value} is outside the range of the test piece of {pqr} diameter on the PQR ({range}). A separate qualification (PQR) is needed for this diameter.',
  },
} satisfies Messages;
