// How thick the wall may be at the end that is welded: the same envelope in ASME B16.9 and B16.25.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { atMost, combine } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { inc } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import type { CheckCite, CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { NO_T, tNom } from './b169Context.ts';
import { LEAST_WALL } from './b169Tables.ts';

/** The minimum wall that was entered, else what the nominal one must have. NaN without either. */
export function minimumWall({ tmin }: Values, context: Values): number {
  // An entered value wins even when a nominal wall is known. If both are absent, NaN passes
  // through the multiplication, so callers need to test only the result.
  const entered = size(tmin);
  return Number.isNaN(entered) ? LEAST_WALL * tNom(context) : entered;
}

/** On the minimum-wall basis, or on the nominal one. */
export const envelopeLimits = (
  tmin: number,
  tnom: number,
  basis: 'min' | 'nom',
): readonly [lower: number, upper: number] => [tmin, Math.max(tmin + 4, basis === 'nom' ? 1.1 * tnom : 1.15 * tmin)];

function envelope(values: Values, context: Values): CheckOutcome {
  const tmin = minimumWall(values, context);
  const tnom = tNom(context);
  // A basis that is missing or unknown counts as the minimum-wall one, matching the default of the
  // select below.
  const basis = values.basis === 'nom' ? 'nom' : 'min';
  // The nominal wall is required only on its own basis; with tmin entered, the minimum-wall basis
  // works without it. Letting NaN through would make the upper limit NaN too.
  if (Number.isNaN(tmin) || (basis === 'nom' && Number.isNaN(tnom))) return inc(NO_T);
  // On the minimum-wall basis, tmin 10 allows 10 to 14 because tmin + 4 exceeds 11.5, while tmin
  // 30 allows up to 34.5. On the nominal basis, tmin 35 with a nominal of 40 allows up to 44.
  const [lower, upper] = envelopeLimits(tmin, tnom, basis);
  const out = combine([
    { name: T('en ince', 'thinnest'), out: atLeastWithInches(values.lo, lower) },
    { name: T('en kalın', 'thickest'), out: atMost(values.hi, upper) },
  ]);
  // Least and lower are the same number, since the envelope starts at tmin itself; the text shows
  // it once as the basis and once as the limit.
  const range = inBoth((lang) => {
    const [least, from, to] = [tmin, lower, upper].map((value) => fx(value, 2, lang));
    return `tmin ${least} mm → ${from} … ${to} mm`;
  });
  // A detail that combine already supplies takes precedence, and the range only fills the gap.
  return { ...out, detail: out.detail ?? range };
}

/**
 * May stay blank because minimumWall then falls back to the nominal wall. The label is built from
 * LEAST_WALL, so the factor shown follows the one used in the calculation.
 */
export const TMIN = mm('tmin', tr`tmin (boşsa ${LEAST_WALL} × t)`, en`tmin (blank → ${LEAST_WALL} × t)`, {
  optional: true,
});

/**
 * Guidance for the inspector only: envelope judges the two thicknesses and reads no angle, slope
 * or radius.
 */
const PROFILE = T(
  'Profil gözle veya şablonla kontrol edilir: dışta 0,5 × tmin boyunca ≤ 45°, sonra 1,5 × tmin boyunca ≤ 30°; içte eğim ≤ 1:3; yarıçaplar ≥ 0,05 × tmin; geçiş bölgesi 2 × tmin.',
  'Check the profile by eye or template: outside ≤ 45° over 0.5 × tmin, then ≤ 30° over 1.5 × tmin; inside slope ≤ 1:3; radii ≥ 0.05 × tmin; transition region 2 × tmin.',
);
/**
 * The leading space is needed, as this text is appended directly to PROFILE.
 */
const JOINED = T(
  ' İki parça birleştiriliyorsa tmin ince olan uçtur.',
  ' When two components are joined, tmin is the thinner end.',
);

/**
 * Builds the check for either standard. The choice of std changes only the help text and the
 * figure; inputs and evaluation are shared, and the caller decides through applies where the check
 * is offered.
 */
export function envelopeCheck(
  id: string,
  cite: CheckCite,
  applies: (context: Values) => boolean,
  std: 'B16.9' | 'B16.25',
): CheckDef {
  const help: Bilingual = std === 'B16.9' ? PROFILE : inBoth((lang) => PROFILE[lang] + JOINED[lang]);
  return {
    id,
    label: T('Uç geçiş zarfı — uçta et kalınlığı', 'Welding-end transition envelope — thickness at the end'),
    help,
    inputs: [
      mm('lo', 'Uçta en ince et', 'Thinnest wall at end'),
      mm('hi', 'Uçta en kalın et', 'Thickest wall at end', { optional: true }),
      TMIN,
      sel(
        'basis',
        'Zarf bazı',
        'Envelope basis',
        [
          ['min', 'En az et bazı', 'Minimum-wall basis'],
          ['nom', 'Nominal et bazı', 'Nominal-wall basis'],
        ],
        'min',
      ),
    ],
    cite,
    verified: true,
    figures: [std === 'B16.9' ? 'b169-fig-8-1' : 'b1625-fig-2-1'],
    applies,
    evaluate: envelope,
  };
}
