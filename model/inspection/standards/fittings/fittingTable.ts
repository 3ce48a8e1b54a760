import type { Cell, SizeTable } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import type { Label } from '../../check/standardDef.ts';

const inTurkish = (column: string): string =>
  [
    ['min', 'en az'],
    ['max', 'en çok'],
    ['avg', 'ort.'],
    ['reducing', 'redüksiyonlu'],
    ['full', 'eşit çaplı'],
  ].reduce((text, [en = '', tr = '']) => text.replace(en, tr), column);

/** Its columns are named by the letters of the printed drawing, and by the class for which they hold: "D min 3000". */
export const fittingTable = <Size extends string | number, Column extends string>(
  sizes: Label,
  columns: readonly Column[],
  rows: readonly (readonly [Size, ...Cell[]])[],
): SizeTable<Size, Column> => ({
  heads: [sizes, ...columns.map((column) => T(inTurkish(column), column))],
  columns,
  rows,
});
