// How far plates, shapes and bars may be ground down or welded up, by ASTM A20 and A6.
import { type Bilingual, inBoth } from '../../../language.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine, judged, SLACK } from '../../check/limits.ts';
import { fx, percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_REPAIR } from '../../check/weldRepair.ts';
import { inInches, needThickness, plUnder, u } from './astmPlateContext.ts';

const TOO_THIN = T(
  'En az kalınlığın altında: red (anlaşmayla kaynakla tamir).',
  'Below minimum thickness: reject (weld repair by agreement).',
);

/** A ground plate may be as thin as a rolled one. */
function remainingThickness(rem: string | undefined, t: number, inches: boolean, tooThin?: Bilingual): CheckOutcome {
  const under = plUnder(inches);
  const least = t - under;
  const limit = inBoth((lang) => `≥ ${fx(least, 2, lang)} mm (t − ${fx(under, 2, lang)})`);
  const left = size(rem);
  if (Number.isNaN(left)) return { verdict: 'incomplete', limit };
  const isEnough = left >= least - SLACK;
  return { verdict: judged(isEnough), limit, ...(!isEnough && tooThin && { detail: tooThin }) };
}

export function groundPlate({ rem }: Values, context: Values): CheckOutcome {
  const t = size(context.t);
  return needThickness(t) ?? remainingThickness(rem, t, inInches(context), TOO_THIN);
}

export function conditioning({ rem, depth }: Values, context: Values): CheckOutcome {
  const t = size(context.t);
  const missing = needThickness(t);
  if (missing) return missing;
  const inches = inInches(context);
  if (context.product === 'bar') {
    const limit = T(
      'kesit, izin verilen ölçü sapmaları içinde (Bölüm 12)',
      'section within the permitted dimensional variations (Section 12)',
    );
    return { verdict: 'manual', limit };
  }
  if (context.product === 'shape') {
    if (t < u(inches, 10, 3 / 8) - SLACK) return atMost(depth, u(inches, 1, 1 / 32));
    return atMost(depth, t <= u(inches, 50, 2) + SLACK ? u(inches, 2, 1 / 16) : u(inches, 3, 1 / 8));
  }
  return context.ordered === 'wt' ? thinned(rem, t, inches) : remainingThickness(rem, t, inches);
}

/** A plate that was ordered to its weight has no least thickness: its loss counts. */
function thinned(rem: string | undefined, t: number, inches: boolean): CheckOutcome {
  const cap = u(inches, 3, 1 / 8);
  const most = Math.min(0.07 * t, cap);
  const limit = inBoth((lang) => {
    const [loss, capText, least] = [fx(most, 2, lang), fx(cap, 2, lang), fx(t - most, 2, lang)];
    return lang === 'tr'
      ? `azalma ≤ ${loss} mm (küçüğü: %7 × t; ${capText} mm) → ≥ ${least} mm`
      : `reduction ≤ ${loss} mm (lesser of 7 % × t; ${capText} mm) → ≥ ${least} mm`;
  });
  const lost = t - size(rem);
  if (Number.isNaN(lost)) return { verdict: 'incomplete', limit };
  const detail = inBoth((lang) => `${lang === 'tr' ? 'Azalma' : 'Reduction'} ${fx(lost, 2, lang)} mm`);
  return { verdict: judged(lost <= most + SLACK), limit, detail };
}

export function repairLimits(values: Values, context: Values): CheckOutcome {
  if (values.done !== 'yes') return NO_REPAIR;
  const t = size(context.t);
  const missing = needThickness(t);
  if (missing) return missing;
  const inches = inInches(context);
  const { red, edge } = values;
  const area = { name: T('alan', 'area'), out: atMost(values.area, 2, { unit: '%' }) };
  const toe = u(inches, 12.5, 1 / 2);
  if (context.product === 'shape') {
    const base = size(values.tbase);
    return combine([
      area,
      { name: T('derinlik', 'depth'), out: atMost(red, Math.min(0.3 * t, u(inches, 32, 1.25))) },
      { name: T('uç', 'toe'), out: atMost(edge, Math.min(Number.isNaN(base) ? t : base, toe)) },
    ]);
  }
  if (context.product === 'bar') {
    return combine([
      area,
      { name: T('azalma', 'reduction'), out: atMost(red, 0.05 * t) },
      { name: T('lama kenarı', 'edge of flat'), out: atMost(edge, Math.min(t, toe)) },
    ]);
  }
  const share = values.a131 === 'yes' ? 0.2 : 0.3;
  const out = combine([
    area,
    { name: T('azalma', 'reduction'), out: atMost(red, share * t) },
    { name: T('kenar', 'edge'), out: atMost(edge, Math.min(t, u(inches, 25, 1))) },
  ]);
  const rule = inBoth((lang) => `${lang === 'tr' ? 'azalma' : 'reduction'} ≤ ${percent(100 * share, lang)} × t`);
  return { ...out, detail: out.detail ?? rule };
}
