// Log and register have their thicknesses in mm and their temperatures in °C. A list may have them in inches and °F, and
// says so in the cell or in the column's header.
import { MM_PER_INCH } from '#model/lengths.ts';
import { roundDecimal } from '#model/rounding.ts';
import { tempFromInput } from '#model/temperatures.ts';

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
const FAHRENHEIT: OtherUnit = {
  cell: /\d\s*(?:°\s*)?f\b/i,
  header: /°\s*f\b|\(\s*f\s*\)|fahrenheit/i,
  stored: /°\s*c\b|celsius/i,
  toStored: (value) => tempFromInput(String(value).replace(/\s*(?:°\s*)?f\b\.?/gi, ''), 'in'),
};

type OtherUnits = Readonly<Partial<Record<string, OtherUnit>>>;

/** The fields that have a unit. A weld's diameter has none here: it comes in the unit of its project. */
export const OF_WELD: OtherUnits = { thickness: INCHES, preheat: FAHRENHEIT, interpass: FAHRENHEIT };
export const OF_CERTIFICATE: OtherUnits = { thickness: INCHES, deposit: INCHES, diameter: INCHES };

/** The value as the log keeps it. The cell's own unit comes before that of its header. */
export function inStoredUnit(other: OtherUnit | undefined, value: string | number, cell: string, header = '') {
  if (!other) return value;
  const isOther =
    other.cell.test(cell) || (other.header.test(header) && ![cell, header].some((text) => other.stored.test(text)));
  return isOther ? other.toStored(value) : value;
}
