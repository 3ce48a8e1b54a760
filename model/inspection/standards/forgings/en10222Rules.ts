// What EN 10222-1 asks of the papers and the tests of forgings.
import { inBoth } from '#model/language.ts';
import { fx, roundDecimal } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, judged, SLACK } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { inc } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_REPAIR } from '../../check/weldRepair.ts';

/**
 * An empty requirement counts as 3.1, the default of the form. 'none' is a received value like the
 * others and fails, whereas an empty field is only incomplete.
 */
export function documentType({ req, got }: Values): CheckOutcome {
  const required = req || '3.1';
  const limit = inBoth(() => `EN 10204 ${required}`);
  if (!got) return { verdict: 'incomplete', limit };
  // Equality settles every pair except one: 3.2 received where 3.1 was required goes on to the
  // manual answer. The reverse, 3.1 for a required 3.2, fails here.
  if (required !== '3.1' || got !== '3.2') return { verdict: judged(got === required), limit };
  return {
    verdict: 'manual',
    limit,
    detail: T(
      '3.2, istenen 3.1’den kapsamlı; siparişe göre kabul edin.',
      '3.2 exceeds the required 3.1; accept per PO.',
    ),
  };
}

/** Table 2: the largest mass of a test unit in kg, by the group of the steel. */
const TEST_UNITS = { a: { ind: 1000, batch: 6000 }, other: { ind: 500, batch: 3000 } };

export function testUnitMass({ kind, kg }: Values, { grp }: Values): CheckOutcome {
  // A missing group falls back to 'a', so 6000 kg passes as a batch with an empty context.
  const { ind, batch } = TEST_UNITS[grp === 'other' ? 'other' : 'a'];
  return atMost(kg, kind === 'ind' ? ind : batch, { unit: 'kg' });
}

const LEAST_SHARE = 0.7;
/**
 * An empty list would give NaN, which fails the comparison with the specified mean.
 */
const meanOf = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

interface ImpactResult {
  verdict: 'ok' | 'nok' | 'retest';
  mean: number;
  /** How many test pieces decided. */
  count: number;
}

/** Energies in J. Three more test pieces may follow a first set that failed; then all six count. */
export function en10222Impact(spec: number, first: readonly number[], retest: readonly number[] = []): ImpactResult {
  // SLACK keeps an energy exactly on the limit from counting as below it through floating-point
  // error in products such as 0.7 × 27.
  const below = (values: readonly number[], least: number) => values.filter((value) => value < least - SLACK).length;
  // The mean and both counts must hold together. With 27 J specified, 30, 30 and 24 pass: the mean
  // is 28, one value is below 27 and none is below 18.9.
  const passes = (values: readonly number[], lower: number, farLower: number) =>
    meanOf(values) >= spec - SLACK && below(values, spec) <= lower && below(values, LEAST_SHARE * spec) <= farLower;
  const result = (verdict: ImpactResult['verdict'], values: readonly number[]) => ({
    verdict,
    mean: meanOf(values),
    count: values.length,
  });
  // The first set may have one value below the specified mean but none below 70 %. With 40 J
  // specified, 50, 50 and 27 fail despite a mean of 42.3, because 27 is under 28.
  if (passes(first, 1, 0)) return result('ok', first);
  // An unfinished retest decides nothing, so the mean and count stay those of the first set.
  if (retest.length < 3) return result('retest', first);
  // The retest adds to the first set and doesn't replace it: 28, 27, 19 and three times 30 give
  // 164 / 6 = 27.3 J and pass.
  const all = [...first, ...retest.slice(0, 3)];
  return result(passes(all, 2, 1) ? 'ok' : 'nok', all);
}

export function impact(values: Values): CheckOutcome {
  const spec = size(values.spec);
  const first = [values.k1, values.k2, values.k3].map(size);
  if ([spec, ...first].some(Number.isNaN)) return { verdict: 'incomplete' };
  // Empty retest fields drop out, so a gap in k4 to k6 leaves fewer than three values.
  const retest = [values.k4, values.k5, values.k6].map(size).filter((value) => !Number.isNaN(value));
  const limit = inBoth((lang) => {
    const [least, single] = [fx(spec, 1, lang), fx(LEAST_SHARE * spec, 1, lang)];
    return lang === 'tr'
      ? `ort. ≥ ${least} J · tek değer ≥ ${single} J (%70)`
      : `mean ≥ ${least} J · single ≥ ${single} J (70 %)`;
  });
  const { verdict, mean, count } = en10222Impact(spec, first, retest);
  const detail = inBoth((lang) => {
    const energy = `${fx(mean, 1, lang)} J`;
    if (verdict !== 'retest') {
      return lang === 'tr' ? `${count} değer ortalaması ${energy}` : `Mean of ${count} ${energy}`;
    }
    return lang === 'tr'
      ? `İlk set sağlamadı (ort. ${energy}): aynı numuneden 3 ek numune test edilebilir.`
      : `First set failed (mean ${energy}): 3 more test pieces from the same sample may be tested.`;
  });
  // 'retest' exists only inside the calculation. Outside it is nok, and the detail tells the user
  // that three more pieces may be tested.
  return { verdict: verdict === 'retest' ? 'nok' : verdict, limit, detail };
}

export function defectRemoval({ rem, min, undercut, agreed }: Values): CheckOutcome {
  // An undercut fails whatever the thickness, so it is asked first.
  if (undercut === 'yes') return { verdict: 'nok', limit: T('alt kesme olmamalı', 'no undercut') };
  const least = size(min);
  // A remaining thickness without a minimum can't be judged. With neither, there may have been no
  // defect, and the user decides.
  if (Number.isNaN(least)) {
    if (!Number.isNaN(size(rem))) return { verdict: 'incomplete' };
    return {
      verdict: 'manual',
      detail: T('Giderilmiş kusur yoksa OK işaretleyin.', 'If no defect was removed, mark OK.'),
    };
  }
  const out = atLeast(rem, least);
  if (out.verdict !== 'nok') return out;
  // The spread comes first so that the limit, such as "≥ 10 mm", survives while verdict or detail
  // is replaced.
  return agreed === 'yes'
    ? {
        ...out,
        verdict: 'manual',
        detail: T(
          'En az kalınlık altı: alıcıyla anlaşılan tamir uygulanmalı.',
          'Below minimum: repair as agreed with the purchaser.',
        ),
      }
    : { ...out, detail: T('En az kalınlık altı ve alıcı onayı yok.', 'Below minimum and no purchaser agreement.') };
}

export function weldRepair({ done, agreed }: Values): CheckOutcome {
  if (done !== 'yes') return NO_REPAIR;
  if (agreed !== 'yes') return { verdict: 'nok', limit: T('alıcı onayı gerekli', 'purchaser agreement required') };
  return {
    verdict: 'ok',
    limit: T('alıcı onaylı', 'agreed by purchaser'),
    detail: T(
      'Sertifikada tamir yeri ve kapsamını kontrol edin.',
      'Check repair extent and location on the certificate.',
    ),
  };
}

/** The standard has no acceptance class of its own. */
export function orderedTest({ ord, cls = '' }: Values): CheckOutcome {
  if (ord !== 'yes') return { verdict: 'na' };
  // A class made of blanks counts as not entered.
  const agreed = cls.trim();
  if (!agreed) return inc(T('Siparişteki kabul sınıfını girin.', 'Enter the acceptance class from the order.'));
  return { verdict: 'manual', limit: inBoth(() => agreed) };
}

export function hydrostaticStress({ stress, reh }: Values): CheckOutcome {
  const yieldStrength = size(reh);
  if (Number.isNaN(yieldStrength)) return { verdict: 'incomplete' };
  // For 355 MPa the limit is 319.5. Rounding to one decimal makes the figure compared the same as
  // the figure shown.
  return atMost(stress, roundDecimal(0.9 * yieldStrength, 1), { unit: 'MPa' });
}
