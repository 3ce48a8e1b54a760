// How fittings of EN 10253-2 are judged.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { type Allowance, allowed } from '../../check/allowance.ts';
import { T } from '../../check/inputs.ts';
import { atMost, between, combine, judged, SLACK, tolerance } from '../../check/limits.ts';
import { inc } from '../../check/missing.ts';
import { tolNom } from '../../check/nominal.ts';
import { percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { en10253Table19, reinforcement, wallTolerance } from './en10253Tables.ts';

const NO_D = inc(T('Bağlamda D girin.', 'Enter D in the context.'));
const NO_T = inc(T('Bağlamda T girin.', 'Enter T in the context.'));

/**
 * Serves both as the condition of the seam checks and as the switch for the wall tolerance. A
 * missing manufacture counts as not welded.
 */
export const isWelded = ({ mfg }: Values): boolean => mfg === 'welded';

/** Judges by the wall thickness, once it is known. */
const byWall =
  (judge: (values: Values, t: number) => CheckOutcome) =>
  (values: Values, context: Values): CheckOutcome => {
    const t = size(context.t);
    // A missing T ends here with a hint, so the wrapped judges can calculate with t without
    // testing it.
    return Number.isNaN(t) ? NO_T : judge(values, t);
  };

/** How far the inside diameter may be off. */
export const INSIDE = { share: 0.01, min: 0.5, max: 5 } satisfies Allowance;

export function insideDiameter(values: Values): CheckOutcome {
  const nominal = size(values.nominal);
  if (Number.isNaN(nominal)) return { verdict: 'incomplete' };
  // One percent of the nominal, held between 0.5 and 5 mm: 40 gives 0.5 and not 0.4, 300 gives 3,
  // 600 gives 5 and not 6.
  const either = allowed(INSIDE, nominal);
  return tolerance(values, 'measured', 'nominal', either, either);
}

/** Up to this D, in mm, the ends may be as oval as the tolerance of the diameter lets them. */
export const SMALL_D = 273;

/**
 * Small ends are left to the user, since their limit is the diameter tolerance and not a
 * percentage. The elbow body skips that branch and gets 4 % whatever D is.
 */
export function ovality({ dmax, dmin, loc }: Values, context: Values): CheckOutcome {
  const d = size(context.d);
  if (Number.isNaN(d)) return NO_D;
  const isBody = loc === 'body';
  if (!isBody && d <= SMALL_D) {
    const limit = T(`çap toleransı içinde (D ≤ ${SMALL_D})`, `within diameter tolerance (D ≤ ${SMALL_D})`);
    return { verdict: 'manual', limit };
  }
  // D 610 itself still gets 2 %. A difference of 12 mm at D 610.1 is 1.97 % and fails against 1 %.
  const end = d > 610 ? 1 : 2;
  const most = isBody ? 4 : end;
  const limit = inBoth((lang) => `≤ ${percent(most, lang)}`);
  // The absolute value makes swapped diameters harmless. A blank one gives NaN, which the next
  // line turns into 'incomplete' with the limit still told.
  const found = (100 * Math.abs(size(dmax) - size(dmin))) / d;
  if (!Number.isFinite(found)) return { verdict: 'incomplete', limit };
  const detail = inBoth((lang) => `${lang === 'tr' ? 'Ovallik' : 'Ovality'} ${percent(found, lang)}`);
  // The slack lets a value on the limit pass despite floating-point error: 616.1 − 603.9 at D 610
  // is meant to be exactly 2 %.
  return { verdict: judged(found <= most + SLACK), limit, detail };
}

export function wallAtEnd({ measured }: Values, context: Values): CheckOutcome {
  const [d, t] = [size(context.d), size(context.t)];
  // The sum is NaN as soon as one of the two is, so a single test covers both.
  if (Number.isNaN(d + t)) return inc(T('Bağlamda D ve T girin.', 'Enter D and T in the context.'));
  return tolNom(measured, t, ...wallTolerance(d, t, isWelded(context)));
}

export function formDimensions(values: Values, context: Values): CheckOutcome {
  const row = en10253Table19(size(context.d));
  if (!row) return NO_D;
  // The gap skips column h, which is printed in the table but not judged.
  const [fglw, bz, c, , p] = row;
  // Blank dimensions do not hold back the others: P alone is enough for a verdict. P 3 fails at D
  // 114.3, where 2 is allowed, and passes at 114.4, where it is 4.
  return combine([
    { name: 'F/G/L/W', out: tolerance(values, 'fglw', 'fglw0', fglw, fglw) },
    { name: 'B/Z', out: tolerance(values, 'bz', 'bz0', bz, bz) },
    { name: 'C', out: tolerance(values, 'cc', 'cc0', c, c) },
    { name: 'P', out: atMost(values.p, p) },
  ]);
}

export function squareness({ x }: Values, context: Values): CheckOutcome {
  const d = size(context.d);
  // One percent of D but at least 1 mm, so the floor holds up to D 100; D 200 allows 2 mm.
  return Number.isNaN(d) ? NO_D : atMost(x, Math.max(1, 0.01 * d));
}

/** Bevels of walls from one thickness to the other, in mm; the angle is in degrees. */
export const BEVEL = { from: 3, upTo: 22, angle: [30, 35], root: [0.8, 2.4] } as const;

export const bevel = byWall(({ ang, rf }, t) => {
  // Both ends of the range are judged: T 3 and T 22 get angle and root limits, 2.9 and 22.1 go to
  // the user.
  if (t < BEVEL.from) return { verdict: 'manual', limit: T('düz kesim / hafif pah', 'square cut / slight chamfer') };
  if (t > BEVEL.upTo) return { verdict: 'manual', limit: T('anlaşmaya göre', 'as agreed') };
  return combine([
    { name: T('açı', 'angle'), out: between(ang, ...BEVEL.angle, '°') },
    { name: T('kök', 'root'), out: between(rf, ...BEVEL.root, 'mm') },
  ]);
});

/** Deeper imperfections are ground out. */
export const SHALLOW = { share: 0.05, min: 0.5, max: 3 } satisfies Allowance;

export const imperfection = byWall(({ depth, dressed, rem, tmin }, t) => {
  const most = allowed(SHALLOW, t);
  const limit = inBoth((lang) => {
    const text = `> ${fx(most, 2, lang)} mm`;
    return lang === 'tr' ? `${text} ise taşlanır` : `dress if ${text}`;
  });
  const told = (verdict: 'ok' | 'nok', detail: Bilingual): CheckOutcome => ({ verdict, limit, detail });
  // Comes before the depth so that dressing cannot excuse a wall that is too thin: 6.9 left of 7
  // fails even when dressed. With a blank field the comparison is false and the test is skipped.
  if (size(rem) < size(tmin))
    return told('nok', T('Kalan et en az etin altında: kusur (defect).', 'Remaining wall below minimum: defect.'));
  const found = atMost(depth, most);
  // Passing and incomplete outcomes keep their verdict but get the grinding text as limit; only
  // too deep a flaw goes on to the dressed question.
  if (found.verdict !== 'nok') return { ...found, limit };
  return dressed === 'yes'
    ? told('ok', T('Taşlanarak giderildi.', 'Dressed out.'))
    : told('nok', T('Taşlanarak giderilmeli.', 'Must be dressed out.'));
});

/**
 * The share of T decides up to T 12.8, where it reaches 1.6; at T 8 the limit is 1 mm.
 */
const roundedScore = byWall(({ depth }, t) => atMost(depth, Math.min(1.6, 0.125 * t)));

/**
 * A sharp bottom fails before T is asked for, so it needs no depth and no context.
 */
export const score = (values: Values, context: Values): CheckOutcome =>
  values.bottom === 'sharp'
    ? { verdict: 'nok', limit: T('keskin dipli çizik kusurdur', 'sharp-bottomed score is a defect') }
    : roundedScore(values, context);

export const seamReinforcement = byWall((values, t) => {
  const most = reinforcement(t);
  if (!most) return NO_T;
  return combine([
    { name: T('iç', 'inside'), out: atMost(values.int, most.inside) },
    { name: T('dış', 'outside'), out: atMost(values.ext, most.outside) },
  ]);
});

/**
 * Half a millimetre on top of the fixed 1 mm at T 10, which gives 1.5.
 */
export const seamOffset = byWall(({ v }, t) => atMost(v, t / 20 + 1));
