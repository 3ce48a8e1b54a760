// How ASTM A960 and A961 judge surfaces, remaining walls and repairs.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { inc, need } from '../../check/missing.ts';
import { percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_REPAIR } from '../../check/weldRepair.ts';

export type FittingSpec = 'a960' | 'a961';

/**
 * A blank or unknown entry counts as A960, so the rules below never meet a third case.
 */
export const specOf = ({ spec }: Values): FittingSpec => (spec === 'a961' ? 'a961' : 'a960');

/** "5 % × 12 mm" */
const shareText = (share: number, wall: number): Bilingual =>
  inBoth((lang) => `${percent(100 * share, lang)} × ${fx(wall, 2, lang)} mm`);

/** How deep seams, laps and the like may be before they must be removed. */
export function surfaceDiscontinuity(spec: FittingSpec, { depth, wact }: Values, context: Values): CheckOutcome {
  // Only A960 fittings not dimensioned to B16.11 are judged by the nominal wall. With `dim` set to
  // 'b1611' they fall through to the rule for A961, which uses the actual wall.
  if (spec === 'a960' && context.dim !== 'b1611') {
    const nominal = size(context.t);
    const missing = need(nominal, 'Bağlamda nominal et t girin.', 'Enter nominal wall t in the context.');
    if (missing) return missing;
    // A share with no fixed cap: a nominal wall of 12 mm allows 0.6 mm, and one of 40 mm allows 2
    // mm.
    const out = atMost(depth, 0.05 * nominal);
    const { tr, en } = shareText(0.05, nominal);
    const detail =
      out.verdict === 'nok'
        ? T(
            '%5 nominal et aşıldı: işlenerek / taşlanarak giderilir, kalan eti kontrol edin.',
            '5 % nominal wall exceeded: machine / grind out and check the remaining wall.',
          )
        : T(`${tr} (B16.9 / MSS-SP-43)`, `${en} (B16.9 / MSS-SP-43)`);
    return { ...out, detail };
  }
  const actual = size(wact);
  const missing = need(actual, 'O noktadaki gerçek et kalınlığını girin.', 'Enter the actual wall at the point.');
  if (missing) return missing;
  // The share governs up to 32 mm, where 5 % is exactly 1.6 mm. A wall of 20 mm allows 1 mm; one
  // of 40 mm would give 2 mm but is held to 1.6.
  const out = atMost(depth, Math.min(0.05 * actual, 1.6));
  const { tr, en } = shareText(0.05, actual);
  const detail =
    out.verdict === 'nok'
      ? T('Sınır aşıldı: işlenerek / taşlanarak giderilir.', 'Limit exceeded: machine / grind out.')
      : T(`küçüğü (${tr}; 1,6 mm)`, `lesser of (${en}; 1.6 mm)`);
  return { ...out, detail };
}

export function mechanicalMark(spec: FittingSpec, { kind, depth }: Values): CheckOutcome {
  // Testing the specification as well as the kind keeps a leftover 'fish' entry from tightening
  // the limit under A961.
  const out = atMost(depth, spec === 'a960' && kind === 'fish' ? 0.4 : 1.6);
  if (out.verdict !== 'nok') return out;
  return {
    ...out,
    detail: T(
      'Giderilmeli (işleme / taşlama); sonra kalan eti kontrol edin.',
      'Remove (machining / grinding); then check the remaining wall.',
    ),
  };
}

/** The least wall that may remain, and where it comes from. */
function leastWall(
  spec: FittingSpec,
  { tmin }: Values,
  { t }: Values,
): { min: number; source: Bilingual } | CheckOutcome {
  const specified = size(tmin);
  // An entered minimum wins over anything derived from the nominal wall. NaN means no usable
  // number was given.
  if (!Number.isNaN(specified)) return { min: specified, source: T('belirtilen en az et', 'specified minimum wall') };
  if (spec === 'a961') return inc(T('Belirtilen en az eti girin.', 'Enter the specified minimum wall.'));
  const nominal = size(t);
  const missing = need(
    nominal,
    'En az eti veya bağlamda nominal et t girin.',
    'Enter the minimum wall, or nominal wall t in the context.',
  );
  // For A960, 87.5 % of the nominal wall must remain: with `t` at 8 mm that is 7 mm.
  return missing ?? { min: 0.875 * nominal, source: shareText(0.875, nominal) };
}

export function remainingWall(spec: FittingSpec, values: Values, context: Values): CheckOutcome {
  const least = leastWall(spec, values, context);
  // A `verdict` field tells an unfinished outcome from a found minimum, so the minimum's object
  // must not gain a field of that name.
  if ('verdict' in least) return least;
  const { min, source } = least;
  const out = atLeastWithInches(values.rem, min);
  // Leaves before the detail is chosen; otherwise a blank entry would be reported as below the
  // minimum.
  if (out.verdict === 'incomplete') return out;
  const detail =
    out.verdict === 'ok'
      ? source
      : T(`${source.tr} altında: red veya kaynakla tamir`, `Below ${source.en}: reject or weld repair`);
  return { ...out, detail };
}

/** How deep a repair may go. The limits of A960 may be exceeded with the purchaser's approval, those of A961 never. */
export function repairLimits(spec: FittingSpec, values: Values, { t }: Values): CheckOutcome {
  if (values.done !== 'yes') return NO_REPAIR;
  const finished = size(values.wall);
  // The finished wall at the repair is preferred, and the nominal one from the context is the
  // fallback.
  const wall = Number.isNaN(finished) ? size(t) : finished;
  const missing = need(wall, 'Bitmiş eti veya bağlamda t girin.', 'Enter the finished wall, or t in the context.');
  if (missing) return missing;
  // A third of the wall, at most 10 mm: 12 mm allows 4, 30 mm allows 10, and 45 mm is held to 10
  // instead of 15.
  const deepest = Math.min(wall / 3, 10);
  const out = combine([
    { name: T('alan', 'area'), out: atMost(values.area, 10, { unit: '%' }) },
    { name: T('derinlik', 'depth'), out: atMost(values.depth, deepest) },
  ]);
  const limit = inBoth((lang) => {
    const [most, share] = [fx(deepest, 2, lang), fx(wall, 2, lang)];
    return lang === 'tr'
      ? `alan ≤ %10 · derinlik ≤ ${most} mm (küçüğü: %33⅓ × ${share}; 10 mm)`
      : `area ≤ 10 % · depth ≤ ${most} mm (lesser of 33⅓ % × ${share}; 10 mm)`;
  });
  if (out.verdict !== 'nok') return { ...out, limit };
  // Decided before approval is read, so an approval left in the record cannot turn an A961 failure
  // into ok.
  if (spec === 'a961') {
    return {
      verdict: 'nok',
      limit,
      detail: T('A961 sınırları mutlaktır: tamir kabul edilemez.', 'A961 limits are absolute: repair not acceptable.'),
    };
  }
  return values.approved === 'yes'
    ? {
        verdict: 'ok',
        limit,
        detail: T('Sınır aşıldı; alıcının ön onayı var.', 'Limits exceeded; prior purchaser approval given.'),
      }
    : {
        verdict: 'nok',
        limit,
        detail: T('Sınır aşıldı: alıcının ön onayı gerekir.', 'Limits exceeded: prior purchaser approval required.'),
      };
}
