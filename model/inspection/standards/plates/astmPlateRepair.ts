// How far plates, shapes and bars may be ground down or welded up, by ASTM A20 and A6.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine, judged, SLACK } from '../../check/limits.ts';
import { percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_REPAIR } from '../../check/weldRepair.ts';
import { inInches, type Limit, needThickness, plUnder, u } from './astmPlateContext.ts';

const TOO_THIN = T(
  'En az kalınlığın altında: red (anlaşmayla kaynakla tamir).',
  'Below minimum thickness: reject (weld repair by agreement).',
);

/** A ground plate may be as thin as a rolled one. */
function remainingThickness(rem: string | undefined, t: number, inches: boolean, tooThin?: Bilingual): CheckOutcome {
  const under = plUnder(inches);
  // A plate ordered at 20 mm must keep 19.7 mm, or 19.746 mm when the inch tolerance of 0.01 in
  // applies.
  const least = t - under;
  const limit = inBoth((lang) => `≥ ${fx(least, 2, lang)} mm (t − ${fx(under, 2, lang)})`);
  const left = size(rem);
  if (Number.isNaN(left)) return { verdict: 'incomplete', limit };
  const isEnough = left >= least - SLACK;
  // The detail appears only on failure and only if the caller gave one; groundPlate does,
  // conditioning doesn't.
  return { verdict: judged(isEnough), limit, ...(!isEnough && tooThin && { detail: tooThin }) };
}

/** How deep shapes may be ground, by their thickness. */
export const SHAPES: Record<'thin' | 'thick' | 'first' | 'second' | 'third', Limit> = {
  thin: [10, 3 / 8],
  thick: [50, 2],
  first: [1, 1 / 32],
  second: [2, 1 / 16],
  third: [3, 1 / 8],
};

/** What a plate that was ordered to its weight may lose: a share of its thickness, and never more than `most`. */
export const LOSS: { share: number; most: Limit } = { share: 0.07, most: [3, 1 / 8] };

/** Repairs by welding: the area in percent, shares of the thickness, and depths from edges and toes. */
export const WELDED = {
  area: 2,
  plate: 0.3,
  shipPlate: 0.2,
  shape: 0.3,
  bar: 0.05,
  plateEdge: [25, 1],
  shapeDepth: [32, 1.25],
  toe: [12.5, 1 / 2],
} as const;

export function groundPlate({ rem }: Values, context: Values): CheckOutcome {
  const t = size(context.t);
  return needThickness(t) ?? remainingThickness(rem, t, inInches(context), TOO_THIN);
}

/**
 * Thickness is asked for first, even for bars. After that the product picks the rule, and anything
 * but a bar or a shape is treated as a plate.
 */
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
    // The lower bound is exclusive and the upper one inclusive, with SLACK keeping values at the
    // bounds in the middle band. In SI units 8 mm allows a depth of 1 mm, 10 and 50 mm allow 2 mm,
    // and 60 mm allows 3 mm.
    if (t < u(inches, ...SHAPES.thin) - SLACK) return atMost(depth, u(inches, ...SHAPES.first));
    return atMost(
      depth,
      t <= u(inches, ...SHAPES.thick) + SLACK ? u(inches, ...SHAPES.second) : u(inches, ...SHAPES.third),
    );
  }
  return context.ordered === 'wt' ? thinned(rem, t, inches) : remainingThickness(rem, t, inches);
}

/** A plate that was ordered to its weight has no least thickness: its loss counts. */
function thinned(rem: string | undefined, t: number, inches: boolean): CheckOutcome {
  const cap = u(inches, ...LOSS.most);
  // At 20 mm the share decides, 0.07 × 20 = 1.4 mm. At 50 mm it would be 3.5 mm, so the cap of 3
  // mm takes over.
  const most = Math.min(LOSS.share * t, cap);
  const limit = inBoth((lang) => {
    const [loss, capText, least] = [fx(most, 2, lang), fx(cap, 2, lang), fx(t - most, 2, lang)];
    const share = percent(100 * LOSS.share, lang);
    return lang === 'tr'
      ? `azalma ≤ ${loss} mm (küçüğü: ${share} × t; ${capText} mm) → ≥ ${least} mm`
      : `reduction ≤ ${loss} mm (lesser of ${share} × t; ${capText} mm) → ≥ ${least} mm`;
  });
  // A blank remaining thickness makes the difference NaN, which the next line reports as
  // incomplete.
  const lost = t - size(rem);
  if (Number.isNaN(lost)) return { verdict: 'incomplete', limit };
  const detail = inBoth((lang) => `${lang === 'tr' ? 'Azalma' : 'Reduction'} ${fx(lost, 2, lang)} mm`);
  return { verdict: judged(lost <= most + SLACK), limit, detail };
}

export function repairLimits(values: Values, context: Values): CheckOutcome {
  // Stands before the thickness test, so nobody has to enter t when nothing was welded.
  if (values.done !== 'yes') return NO_REPAIR;
  const t = size(context.t);
  const missing = needThickness(t);
  if (missing) return missing;
  const inches = inInches(context);
  const { red, edge } = values;
  const area = { name: T('alan', 'area'), out: atMost(values.area, WELDED.area, { unit: '%' }) };
  const toe = u(inches, ...WELDED.toe);
  if (context.product === 'shape') {
    const base = size(values.tbase);
    // All parts are judged together. The toe limit uses the thickness at the base of the
    // depression, or t if that is blank: with t = 20 mm, a base of 9 mm limits it to 9 mm, and a
    // blank one to 12.5 mm.
    return combine([
      area,
      { name: T('derinlik', 'depth'), out: atMost(red, Math.min(WELDED.shape * t, u(inches, ...WELDED.shapeDepth))) },
      { name: T('uç', 'toe'), out: atMost(edge, Math.min(Number.isNaN(base) ? t : base, toe)) },
    ]);
  }
  if (context.product === 'bar') {
    return combine([
      area,
      { name: T('azalma', 'reduction'), out: atMost(red, WELDED.bar * t) },
      { name: T('lama kenarı', 'edge of flat'), out: atMost(edge, Math.min(t, toe)) },
    ]);
  }
  // Reached only by plates. At 20 mm a ship plate may lose 4 mm before welding, another plate 6
  // mm.
  const share = values.a131 === 'yes' ? WELDED.shipPlate : WELDED.plate;
  const out = combine([
    area,
    { name: T('azalma', 'reduction'), out: atMost(red, share * t) },
    { name: T('kenar', 'edge'), out: atMost(edge, Math.min(t, u(inches, ...WELDED.plateEdge))) },
  ]);
  const rule = inBoth((lang) => `${lang === 'tr' ? 'azalma' : 'reduction'} ≤ ${percent(100 * share, lang)} × t`);
  // A detail from combine takes precedence; the rule for the reduction only fills the gap.
  return { ...out, detail: out.detail ?? rule };
}
