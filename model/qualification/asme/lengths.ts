// Lengths as ASME IX prints them. The metric values are the standard's own, not conversions: 2 7/8 in. is 73 mm.
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import { numText } from '#model/rounding.ts';

/** A key names the inches: i316 is 3/16 in. */
// biome-ignore format: one column is one printed length
const [MM, IN] = [
  { i16: 1.5,    i316: 5,      i14: 6,    i38: 10,    i12: 13,  i58: 16,    i34: 19,   i1: 25, i112: 38,  i278: 73,    i6: 150, i8: 200 },
  { i16: 1 / 16, i316: 3 / 16, i14: 0.25, i38: 0.375, i12: 0.5, i58: 0.625, i34: 0.75, i1: 1,  i112: 1.5, i278: 2.875, i6: 6,   i8: 8 },
];
export type AsmeLengths = Readonly<typeof MM>;
export const lengthsIn = (imperial: boolean): AsmeLengths => (imperial ? IN : MM);

const number = (value: number, imperial: boolean, lang: Language) => numText(value, lang, imperial ? 3 : 2);
const unit = (imperial: boolean) => (imperial ? 'in' : 'mm');

/** "12.35 mm", "0.313 in" */
export const quantity = (value: number, imperial: boolean): Bilingual =>
  inBoth((lang) => `${number(value, imperial, lang)} ${unit(imperial)}`);

/** "5–50 mm" */
export const span = (min: number, max: number, imperial: boolean): Bilingual =>
  inBoth((lang) => `${number(min, imperial, lang)}–${number(max, imperial, lang)} ${unit(imperial)}`);

/** Row labels and formulas are kept with decimal commas. */
export const enDec = (text: string): string => text.replace(/(\d),(?=\d)/g, '$1.');
