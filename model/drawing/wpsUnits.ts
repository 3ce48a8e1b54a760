// The procedure record changes with the drawing's units, in the places where its numbers are lengths or speeds.
import type { Units } from './document.ts';
import { isInch, MM_PER_INCH } from './lengths.ts';
import { scaleNumbersInText } from './typedNumbers.ts';
import type { WpsRecord } from './wps.ts';

/** The factor and the decimals in either direction. */
interface Conversion {
  toInch: [factor: number, decimals: number];
  toMetric: [factor: number, decimals: number];
}
const LENGTH: Conversion = { toInch: [1 / MM_PER_INCH, 3], toMetric: [MM_PER_INCH, 2] };
/** cm/min and in/min */
const TRAVEL: Conversion = { toInch: [10 / MM_PER_INCH, 2], toMetric: [MM_PER_INCH / 10, 1] };
/** m/min and in/min */
const WIRE_SPEED: Conversion = { toInch: [1000 / MM_PER_INCH, 1], toMetric: [MM_PER_INCH / 1000, 2] };

/**
 * Changes a draft of the record to the units of `to`; nothing where both settings are metric or both inch. Notes,
 * temperatures, the optional sections and a row's length (always mm) stay as typed.
 */
export function convertWpsUnits(wps: WpsRecord, from: Units, to: Units): void {
  if (isInch(from) === isInch(to)) return;
  const convert = (text: string, { toInch, toMetric }: Conversion) =>
    scaleNumbersInText(text, ...(isInch(to) ? toInch : toMetric));
  for (const name of ['a', 'z', 's1', 's2'] as const) wps.size[name] = convert(wps.size[name], LENGTH);
  for (const row of wps.rows) {
    row.wireDia = convert(row.wireDia, LENGTH);
    row.travel = convert(row.travel, TRAVEL);
    row.wireSpeed = convert(row.wireSpeed, WIRE_SPEED);
  }
  for (const material of wps.materials) {
    material.thickness = convert(material.thickness, LENGTH);
    material.diameter = convert(material.diameter, LENGTH);
  }
}
