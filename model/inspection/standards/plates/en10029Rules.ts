// Whether a plate keeps the tolerances of EN 10029.
import { bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx, roundDecimal } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine } from '../../check/limits.ts';
import { inc, need, notInTable } from '../../check/missing.ts';
import { tolNom } from '../../check/nominal.ts';
import { size } from '../../check/numbers.ts';
import { rangeText } from '../../check/ranges.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import {
  EN10029_T1,
  en10029Diff,
  en10029Flat,
  en10029Length,
  en10029Thk,
  en10029Width,
  type FlatnessCase,
  LONGEST_TEXT,
} from './en10029Tables.ts';

/**
 * Each rule that uses this returns its result at once when there is one, and goes on with a usable
 * `t` otherwise.
 */
const needT = (t: number): CheckOutcome | undefined =>
  need(t, 'Bağlamda nominal kalınlık t girin.', 'Enter nominal thickness t in the context.');

/**
 * Shared by `difference` and `flatness`. `width` has its own text, because it must also ask for at
 * least 600 mm.
 */
const NO_WIDTH = inc(T('Bağlamda genişlik girin.', 'Enter width in the context.'));

/**
 * Judges the thinnest and the thickest reading against the same pair of deviations. With t = 20
 * and class A the pair is [-0.6, 1.3], so both readings must lie in 19.40 … 21.30 mm.
 */
export function thickness({ tmin, tmax }: Values, { t: ordered, cls }: Values): CheckOutcome {
  const t = size(ordered);
  const missing = needT(t);
  if (missing) return missing;
  // An unknown or blank class has index -1 in the class list and so finds no tolerance. That case
  // and a thickness without a band both end in the message below.
  const allowed = en10029Thk(cls, t);
  const band = bandOf(EN10029_T1, t);
  if (!allowed || !band) {
    return notInTable(
      T('Sınıf seçilmedi veya kalınlık 3–250 mm dışında.', 'Class not selected or thickness outside 3–250 mm.'),
    );
  }
  // `lower` is zero or negative, while `tolNom` is given the size of the downward deviation, hence
  // `-lower` in both calls.
  const [lower, upper] = allowed;
  const out = combine([
    { name: 'min', out: tolNom(tmin, t, upper, -lower) },
    { name: 'max', out: tolNom(tmax, t, upper, -lower) },
  ]);
  // Shows the class, the band and the resulting range in mm. What `combine` has to tell is
  // appended, not replaced.
  const detail = inBoth((lang) => {
    const range = `${fx(t + lower, 2, lang)} … ${fx(t + upper, 2, lang)} mm`;
    const row = `${lang === 'tr' ? 'Sınıf' : 'Class'} ${cls} · ${rangeText('t', band)[lang]} mm · ${range}`;
    return out.detail ? `${row} · ${out.detail[lang]}` : row;
  });
  return { ...out, detail };
}

/**
 * Compares the spread of the two readings with the value for thickness and width. With t = 20 and
 * w = 2400 the width falls in the second column, which gives 1.1 mm. Some rows are shorter than
 * the list of widths: t = 4 with w = 3200 has no value and is reported as not in the table.
 */
export function difference({ tmin, tmax }: Values, context: Values): CheckOutcome {
  const [t, w] = [size(context.t), size(context.w)];
  const missing = needT(t);
  if (missing) return missing;
  // Must come before the lookup, which also yields undefined for NaN; a forgotten width would then
  // be reported as a gap in the table.
  if (Number.isNaN(w)) return NO_WIDTH;
  const largest = en10029Diff(t, w);
  if (largest === undefined) {
    return notInTable(
      T('Bu kalınlık / genişlik için tabloda değer yok.', 'No table value for this thickness / width.'),
    );
  }
  // The absolute value makes the order of the two readings irrelevant.
  return atMost(Math.abs(size(tmax) - size(tmin)), largest);
}

/**
 * Allows extra width only, since the downward deviation is 0: an ordered 2400 mm may measure up to
 * 2425 mm. Edge `NK` is answered first, so it needs no width at all.
 */
export function width({ measured }: Values, { w: ordered, edge }: Values): CheckOutcome {
  if (edge === 'NK') {
    return { verdict: 'manual', limit: T('NK: anlaşmaya göre (seçenek 1)', 'NK: by agreement (option 1)') };
  }
  const w = size(ordered);
  const wider = en10029Width(w);
  // Widths below 600 mm have no band, so they get the same request as a missing one.
  if (wider === undefined) {
    return inc(T('Bağlamda genişlik (≥ 600 mm) girin.', 'Enter width (≥ 600 mm) in the context.'));
  }
  return tolNom(measured, w, wider, 0);
}

/**
 * Allows extra length only: an ordered 12 000 mm may be up to 75 mm longer. Beyond the last band
 * the verdict is left to an agreement.
 */
export function length({ measured }: Values, context: Values): CheckOutcome {
  const l = size(context.l);
  const missing = need(l, 'Bağlamda uzunluk girin.', 'Enter length in the context.');
  if (missing) return missing;
  const longer = en10029Length(l);
  if (longer === undefined) {
    const limit = T(`> ${LONGEST_TEXT}: anlaşmaya göre (seçenek 4)`, `> ${LONGEST_TEXT}: by agreement (option 4)`);
    return { verdict: 'manual', limit };
  }
  return tolNom(measured, l, longer, 0);
}

/**
 * Finds the largest deviation for the class, steel type, thickness and straight-edge, then
 * compares `dev` with it.
 */
export function flatness(values: Values, context: Values): CheckOutcome {
  const [t, w, dist] = [size(context.t), size(context.w), size(values.dist)];
  const missing = needT(t);
  if (missing) return missing;
  // Whatever is not exactly `S` or `H` counts as class N or type L, so a blank context is judged
  // as N and L.
  const flat: FlatnessCase['flat'] = context.flat === 'S' ? 'S' : 'N';
  const steel: FlatnessCase['steel'] = context.steel === 'H' ? 'H' : 'L';
  // Has to precede the lookup, which returns undefined for this pair and would turn an agreement
  // into a missing table value.
  if (flat === 'S' && steel === 'H') {
    const limit = T('S sınıfı, tip H: anlaşmaya göre (seçenek 6)', 'Class S, type H: by agreement (option 6)');
    return { verdict: 'manual', limit };
  }
  // Width matters for class S alone, where 2750 mm separates the two columns. NaN would fail that
  // comparison and silently pick the narrow one.
  if (flat === 'S' && Number.isNaN(w)) return NO_WIDTH;
  const span = values.span || '1000';
  // With no span given, 1000 is used. Any value other than the two fixed spans is taken as a short
  // one and needs `dist`.
  const isShort = span !== '1000' && span !== '2000';
  const most = en10029Flat({ flat, steel, t, w, span, dist });
  if (most === undefined) {
    // A short span without `dist` also ends as undefined, so it is told apart here from a case
    // that the table does not cover.
    if (isShort && Number.isNaN(dist)) {
      return inc(T('Temas noktaları arasını girin.', 'Enter the contact point distance.'));
    }
    return notInTable(
      T(
        'Bu ölçü durumu için tabloda değer yok (ör. N sınıfında < 300 mm aralık).',
        'No table value for this case (e.g. class N spacing < 300 mm).',
      ),
    );
  }
  const measured = isShort ? T('kısa aralık', 'short span') : T(`${span} mm`, `${span} mm`);
  const detail = T(`Sınıf ${flat}, tip ${steel} · ${measured.tr}`, `Class ${flat}, type ${steel} · ${measured.en}`);
  // For a short span the limit is a share of `dist`, hence the rounding. Class N, type L, t = 20
  // and dist = 500 give min(0.01 × 500, 7) = 5 mm.
  return { ...atMost(values.dev, roundDecimal(most, 2)), detail };
}

/** A limit that is a share of the measured length or width, or of the ordered one when nothing was measured. */
function shareOf(
  value: string | undefined,
  actual: string | undefined,
  ordered: string | undefined,
  share: number,
  missing: Bilingual,
  detail: Bilingual,
): CheckOutcome {
  const measured = size(actual);
  // The measured size takes precedence; the ordered one only fills in for it.
  const whole = Number.isNaN(measured) ? size(ordered) : measured;
  return Number.isNaN(whole) ? inc(missing) : { ...atMost(value, roundDecimal(share * whole, 2)), detail };
}

/**
 * A measured length of 6000 mm allows 0.002 × 6000 = 12 mm.
 */
export const camber = ({ q, lact }: Values, { l }: Values): CheckOutcome =>
  shareOf(
    q,
    lact,
    l,
    0.002,
    T('Uzunluk girin.', 'Enter length.'),
    T('≤ %0,2 × gerçek uzunluk', '≤ 0.2 % × actual length'),
  );

/**
 * A measured width of 2500 mm allows 0.01 × 2500 = 25 mm.
 */
export const outOfSquare = ({ u, wact }: Values, { w }: Values): CheckOutcome =>
  shareOf(u, wact, w, 0.01, T('Genişlik girin.', 'Enter width.'), T('≤ %1 × gerçek genişlik', '≤ 1 % × actual width'));
