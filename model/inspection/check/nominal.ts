// Measured values against a nominal one that stands in a table or in the order.
import { type Band, bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { type Cell, UNKNOWN, unknownValue } from './cells.ts';
import { mm, T } from './inputs.ts';
import { tolerance } from './limits.ts';
import { notInTable } from './missing.ts';
import { signed, size } from './numbers.ts';
import type { CheckOutcome, Values } from './standardDef.ts';

/** `tolerance` for a nominal value that is a number already. */
export const tolNom = (measured: string | undefined, nominal: number, plus: number, minus: number): CheckOutcome =>
  tolerance({ measured: measured ?? '', nominal: String(nominal) }, 'measured', 'nominal', plus, minus);

/** What was entered, else what the tables say. */
export function pick(values: Values, key: string, fallback?: number | null): number | null {
  const entered = n(values[key]);
  return Number.isNaN(entered) ? (fallback ?? null) : entered;
}

/** Tells that the nominal value wasn't entered. */
export const tableNote = (nominal: number): Bilingual =>
  T(`Tablo nominali ${fx(nominal, 1, 'tr')} mm`, `Table nominal ${fx(nominal, 1, 'en')} mm`);

/** The tolerance of the order, for dimensions of which the standard gives a nominal value but no tolerance. */
export const poTolInput = mm('tol', 'Sipariş / üretici toleransı (±)', 'PO / manufacturer tolerance (±)', {
  optional: true,
  hint: T(
    'Standartta tolerans yoktur; girilirse OK/NOK hesaplanır.',
    'The standard gives no tolerance; if entered, OK/NOK is computed.',
  ),
});

/** Without a tolerance from the order, a person decides. */
export function nominalOnly(
  measured: string | undefined,
  nominal: Cell,
  poTol: string | undefined,
  what: Bilingual,
): CheckOutcome {
  if (nominal === null) {
    return notInTable(
      T(
        `${what.tr}: tabloda değer yok (DN / PN / tip kombinasyonu tabloda bulunmuyor).`,
        `${what.en}: no value in the table (DN / PN / type combination not tabulated).`,
      ),
    );
  }
  if (nominal === UNKNOWN) return unknownValue;
  const nominalText = inBoth((lang) => `Nominal ${fx(nominal, 1, lang)} mm`);
  const allowed = size(poTol);
  if (!Number.isNaN(allowed)) {
    const out = tolNom(measured, nominal, allowed, allowed);
    const source = T('tolerans siparişten (standartta yok)', 'tolerance from PO (none in the standard)');
    return {
      ...out,
      detail: inBoth((lang) =>
        [nominalText[lang], source[lang], ...(out.detail ? [out.detail[lang]] : [])].join(' · '),
      ),
    };
  }
  const limit = T(`${nominalText.tr} (standartta tolerans yok)`, `${nominalText.en} (no tolerance in the standard)`);
  const deviation = n(measured) - nominal;
  if (Number.isNaN(deviation)) return { verdict: 'manual', limit };
  const detail = inBoth((lang) => {
    const off = `${signed(deviation, lang)} mm`;
    return lang === 'tr'
      ? `Sapma ${off} · sipariş / üretici toleransıyla karşılaştırın`
      : `Deviation ${off} · compare with the PO / manufacturer tolerance`;
  });
  return { verdict: 'manual', limit, detail };
}

/** How far a measured value may lie above and below its nominal one, in mm. */
export type PlusMinus = readonly [plus: number, minus: number];

/** Judges a check whose inputs are `measured` and `nominal`. */
export const within =
  (...[plus, minus]: PlusMinus) =>
  (values: Values): CheckOutcome =>
    tolerance(values, 'measured', 'nominal', plus, minus);

/** The same, where the allowance follows the item's size. Without a size the check answers `missing`. */
export const withinBy =
  (
    sizeOf: (context: Values, values: Values) => number,
    bands: readonly Band<PlusMinus>[],
    missing: CheckOutcome = { verdict: 'incomplete' },
  ) =>
  (values: Values, context: Values): CheckOutcome => {
    const band = bandOf(bands, sizeOf(context, values));
    return band ? within(...band.value)(values) : missing;
  };

/** "±1.5" or "+3 / −0", as tables write it. */
export const plusMinusText = ([plus, minus]: PlusMinus): Bilingual =>
  inBoth((lang) => (plus === minus ? `±${fx(plus, 2, lang)}` : `+${fx(plus, 2, lang)} / −${fx(minus, 2, lang)}`));
