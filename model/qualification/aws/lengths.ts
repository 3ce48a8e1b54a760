// Lengths as AWS D1.1 prints them. The metric values are the code's own, not conversions: 1/2 in is 12 mm.
import { type Bilingual, inBoth } from '#model/language.ts';
import { numText } from '#model/rounding.ts';

/** A key names the inches: i112 is 1 1/2 in. A plate of 3/8 in may measure a little less: `least38`. */
// biome-ignore format: one column is one printed length
const [MM, IN] = [
  { i18: 3,     i14: 6,    least38: 9.5,  i38: 10,    i12: 12,  i1: 25, i112: 38,  i24: 600 },
  { i18: 1 / 8, i14: 0.25, least38: 0.37, i38: 0.375, i12: 0.5, i1: 1,  i112: 1.5, i24: 24 },
];
export type AwsLengths = Readonly<typeof MM>;
export const awsLengths = (imperial: boolean): AwsLengths => (imperial ? IN : MM);

/** What comes this close to a limit lies on it. */
const TOLERANCE = 1e-9;
export const atMost = (length: number, limit: number): boolean => length <= limit + TOLERANCE;
export const below = (length: number, limit: number): boolean => length < limit - TOLERANCE;

/** "12.4 mm", "0.375 in" */
export const qty = (value: number, imperial: boolean): Bilingual =>
  inBoth((lang) => `${numText(value, lang, imperial ? 3 : 1)} ${imperial ? 'in' : 'mm'}`);

/** "3 mm to 20 mm", "3 mm and over (no upper limit)" */
export function awsRangeText(min: number, max: number | undefined, imperial: boolean): Bilingual {
  const least = qty(min, imperial);
  if (max === undefined)
    return { tr: `${least.tr} ve üzeri (üst sınır yok)`, en: `${least.en} and over (no upper limit)` };
  const most = qty(max, imperial);
  return { tr: `${least.tr} ile ${most.tr} arası`, en: `${least.en} to ${most.en}` };
}
