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

// Notes, temperatures, the optional sections and a row's length (always mm) stay as typed.
const OF_SIZE = { a: LENGTH, z: LENGTH, s1: LENGTH, s2: LENGTH };
const OF_ROW = { wireDia: LENGTH, travel: TRAVEL, wireSpeed: WIRE_SPEED };
const OF_MATERIAL = { thickness: LENGTH, diameter: LENGTH };

/** The record in the units of `to`; the very same one where both settings are metric or both inch. */
export function convertWpsUnits(wps: WpsRecord, from: Units, to: Units): WpsRecord {
  if (isInch(from) === isInch(to)) return wps;
  const direction = isInch(to) ? 'toInch' : 'toMetric';
  return {
    ...wps,
    size: converted(wps.size, OF_SIZE, direction),
    rows: wps.rows.map((row) => converted(row, OF_ROW, direction)),
    materials: wps.materials.map((material) => converted(material, OF_MATERIAL, direction)),
  };
}

function converted<Name extends string, Texts extends Record<Name, string>>(
  record: Texts,
  conversions: Record<Name, Conversion>,
  direction: keyof Conversion,
): Texts {
  const texts = (Object.keys(conversions) as Name[]).map((name) => {
    const [factor, decimals] = conversions[name][direction];
    return [name, scaleNumbersInText(record[name], factor, decimals)];
  });
  return { ...record, ...Object.fromEntries(texts) };
}
