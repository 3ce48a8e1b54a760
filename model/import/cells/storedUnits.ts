// Log and register have their thicknesses in mm and their temperatures in °C. A list may have them in inches and °F, and
// says so in the cell or in the column's header.
import { npsToOd } from '#model/joints/pipeSizes.ts';
import type { Bilingual } from '#model/language.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { roundDecimal } from '#model/rounding.ts';
import { tempFromInput } from '#model/temperatures.ts';
import { parseNumberValue } from './numbers.ts';
import type { CellColumn } from './parse.ts';

interface OtherUnit {
  cell: RegExp;
  header: RegExp;
  /** Names the log's own unit. */
  stored: RegExp;
  toStored(value: string | number): string | number;
}

/** A bare "in" counts in brackets or at the end only: it is a word as well. */
const INCHES: OtherUnit = {
  cell: /\d\s*(?:["″”]|''|inch|in[çc]?\b)/i,
  header: /\binch(?:es)?\b|inç|["″”]|\bin\.?\s*(?:[)\]]|$)/i,
  stored: /\bmm\b/i,
  toStored: (value) => (typeof value === 'number' ? roundDecimal(value * MM_PER_INCH, 2) : value),
};
/** A pipe of 6" is one of NPS 6, which is 168.3 mm wide. */
const PIPE_INCHES: OtherUnit = {
  ...INCHES,
  toStored: (value) => (typeof value === 'number' ? roundDecimal(npsToOd(value), 2) : value),
};
const FAHRENHEIT: OtherUnit = {
  cell: /\d\s*(?:°\s*)?f\b/i,
  header: /°\s*f\b|\(\s*f\s*\)|fahrenheit/i,
  stored: /°\s*c\b|celsius/i,
  toStored: (value) => tempFromInput(String(value).replace(/\s*(?:°\s*)?f\b\.?/gi, ''), 'in'),
};

type OtherUnits = Readonly<Partial<Record<string, OtherUnit>>>;

/** The fields that have a unit. A weld's diameter has none here: it comes in the unit of its project. */
export const OF_WELD: OtherUnits = { thickness: INCHES, preheat: FAHRENHEIT, interpass: FAHRENHEIT };
export const OF_CERTIFICATE: OtherUnits = { thickness: INCHES, deposit: INCHES, diameter: PIPE_INCHES };

const THIN: Bilingual = { tr: 'mm olarak alındı; yoksa inç mi?', en: 'taken as mm; or is it in inches?' };

/** Hardly anything that is welded is thinner than a millimetre; in inches nearly all is. */
const isThin = (value: number | null): boolean => value !== null && value > 0 && value < 1;
const hasThin = oncePerVersion((column: CellColumn) =>
  [...column.texts()].some((text) => isThin(parseNumberValue(text))),
);

/** An inch beside half an inch is no millimetre, either. */
export const doubtOfUnit = (key: string, value: string | number, column?: CellColumn): Bilingual | undefined =>
  key === 'thickness' && typeof value === 'number' && (isThin(value) || (column && hasThin(column))) ? THIN : undefined;

/** The value as the log keeps it. The cell's own unit comes before that of its header. */
export function inStoredUnit(other: OtherUnit | undefined, value: string | number, cell: string, header = '') {
  if (!other) return value;
  const isOther =
    other.cell.test(cell) || (other.header.test(header) && ![cell, header].some((text) => other.stored.test(text)));
  return isOther ? other.toStored(value) : value;
}
