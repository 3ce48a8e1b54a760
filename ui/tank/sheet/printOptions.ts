// How the sheet of a tank is printed. It is kept for all tanks, from one start to the next.
import { isRecord } from '#model/read.ts';
import type { SheetOptions } from '#model/tank/sheet/sheetLayout.ts';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';

export interface TankPrintOptions extends SheetOptions {
  /** The thicknesses of the courses stand beside the shell. */
  thk: boolean;
  /** What follows the sheet: the list of films, and the measurements. */
  films: boolean;
  tol: boolean;
}

const KEY = 'vnl.tankPrint';

export function loadOpts(): TankPrintOptions {
  const found = readStored(KEY);
  const { paper, compress, split, thk, films, tol } = isRecord(found) ? found : {};
  return {
    paper: paper === 'A2' ? 'A2' : 'A3',
    compress: compress === true,
    split: split === true,
    thk: thk === true,
    films: films !== false,
    tol: tol === true,
  };
}

export const saveOpts = (options: TankPrintOptions): void => writeStored(KEY, options);
