// The templates from which plates and seams get their codes, unless a numbering scheme or a user gives them others.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { closedRecord, type Reader, type RecordOf } from '#model/record.ts';
import { filledTextOr, ownTextOr } from './memberReaders.ts';

const codes = closedRecord({
  plate: filledTextOr('T{c}-{n}'),
  vertical: filledTextOr('V{c}-{n}'),
  horizontal: filledTextOr('H{h}'),
  hSegment: filledTextOr('{H}-{n}'),
  annularPlate: filledTextOr('A{n}'),
  annularSeam: filledTextOr('A-{n}'),
  bottomPlate: filledTextOr('B{n}'),
  bottomSeam: filledTextOr('B-{n}'),
  /** Bottom plates that the ring cuts off. */
  sketchPlate: filledTextOr('SK{n}'),
  sketchSeam: filledTextOr('SK-{n}'),
  annularBottom: filledTextOr('AB'),
  shellBottom: filledTextOr('SB'),
  roofPlate: filledTextOr('R{n}'),
  roofSeam: filledTextOr('R-{n}'),
  roofShell: filledTextOr('RS'),
  nozzle: filledTextOr('N-{tag}-{k}'),
  /** The ending of the closure plate's code; may be empty. */
  closureSuffix: ownTextOr('C'),
  /** The digits of {n}. */
  pad: (stored): number => (isFiniteNumber(stored) ? Math.min(4, Math.max(1, Math.round(stored))) : 2),
});
export interface TankCodes extends RecordOf<typeof codes> {}
export const normalizeCodes: Reader<TankCodes> = (stored) => codes(isRecord(stored) ? stored : undefined);
export const DEFAULT_CODES: TankCodes = codes(undefined);

export interface CodeValues {
  /** The number of the course, as users see it. */
  c?: number;
  n?: number;
  /** The number of a horizontal seam. */
  h?: number;
  /** The code of a horizontal seam. */
  H?: string;
  /** The tag of the opening. */
  tag?: string;
  /** Which weld of an opening. */
  k?: number;
}

const PLACEHOLDER = /\{(c|n|h|H|tag|k)\}/g;

/** The code that a template gives. A value that is missing leaves nothing; {n} has at least `pad` digits. */
export function fmtCode(template: string, values: CodeValues, pad: number): string {
  // A function fills in each value as it is: in a text, "$&" would stand for the placeholder.
  return template.replace(PLACEHOLDER, (_, name: keyof CodeValues) => {
    const value = String(values[name] ?? '');
    return name === 'n' && value !== '' ? value.padStart(pad, '0') : value;
  });
}

/** The text by which codes and weld numbers are compared: " sb - 01" and "SB-01" are one. */
export const codeKey = (code: string | undefined): string =>
  (code ?? '').toLocaleUpperCase('tr').replaceAll(/\s+/g, '');
