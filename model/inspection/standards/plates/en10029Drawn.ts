// The tables of EN 10029 as they are drawn.
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { rangeText, rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';
import {
  DIFF_W,
  EN10029_DIFF,
  EN10029_T1,
  EN10029_T2,
  EN10029_T3,
  EN10029_T4,
  EN10029_T5,
  THICKNESS_CLASSES,
  type Tolerance,
  WIDE,
} from './en10029Tables.ts';

/**
 * The sign is written by hand before the magnitude, so that a lower deviation of zero, as in class
 * C, shows no minus.
 */
const toleranceText = ([lower, upper]: Tolerance) =>
  inBoth((lang) => `${lower === 0 ? '' : '−'}${fx(-lower, 2, lang)} / +${fx(upper, 2, lang)}`);

const differences = DIFF_W.map((upTo, index) => {
  // The first band has no neighbour, so `from` is undefined and the spread below adds no key for
  // it.
  const from = DIFF_W[index - 1];
  const widths = rangeText('w', { upTo, bound: 'excluded', ...(from !== undefined && { from }) });
  return T(`Fark, ${widths.tr}`, `Difference, ${widths.en}`);
});

/**
 * Must stay in the order of the number pairs that Tables 4 and 5 spread into their rows.
 */
const STRAIGHT_EDGES = ['1000 mm', '2000 mm'];

export const EN10029_TABLES: Readonly<Record<string, PrintedTable>> = {
  'en10029-table-1': {
    heads: ['t (mm)', ...THICKNESS_CLASSES.map((cls) => T(`Sınıf ${cls}`, `Class ${cls}`)), ...differences],
    rows: rowsBySize('t', EN10029_T1, ({ value, from }) => {
      // The differences sit in a list of their own and are matched by the lower edge of the
      // thickness band, not by position. Without a match the columns are filled with null, so that
      // the row keeps its length.
      const largest = EN10029_DIFF.find((row) => row.from === from)?.value ?? [];
      return [...value.map(toleranceText), ...DIFF_W.map((_, column) => largest[column] ?? null)];
    }),
  },
  'en10029-table-2': {
    heads: [T('Genişlik w (mm)', 'Width w (mm)'), '−', '+'],
    rows: rowsBySize('w', EN10029_T2, ({ value }) => [0, value]),
  },
  'en10029-table-3': {
    heads: [T('Uzunluk l (mm)', 'Length l (mm)'), '−', '+'],
    rows: rowsBySize('l', EN10029_T3, ({ value }) => [0, value]),
  },
  'en10029-table-4': {
    heads: [
      't (mm)',
      ...(['L', 'H'] as const).flatMap((steel) =>
        STRAIGHT_EDGES.map((edge) => T(`Tip ${steel}, ${edge}`, `Type ${steel}, ${edge}`)),
      ),
    ],
    rows: rowsBySize('t', EN10029_T4, ({ value: { L, H } }) => [...L, ...H]),
  },
  'en10029-table-5': {
    heads: ['t (mm)', ...['<', '≥'].flatMap((sign) => STRAIGHT_EDGES.map((edge) => `w ${sign} ${WIDE}, ${edge}`))],
    rows: rowsBySize('t', EN10029_T5, ({ value: { narrow, wide } }) => [...narrow, ...wide]),
  },
};
