// How butt-welding fittings are judged by ASME B16.9.
import { bandOf } from '#model/bands.ts';
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, between, combine, digitsBeside, tolerance } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { inc, NO_NPS, notInTable } from '../../check/missing.ts';
import { pick, tolNom } from '../../check/nominal.ts';
import { percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_T, npsOf, tNom } from './b169Context.ts';
import { B169_ANG, B169_BEVEL, B169_T11_1, LEAST_WALL } from './b169Tables.ts';
import { minimumWall } from './weldingEnd.ts';

type Row = (typeof B169_T11_1)[number];

/** Judges by the row of Table 11-1 that holds for the size. */
const bySize =
  (judge: (row: Row, values: Values, context: Values) => CheckOutcome) =>
  (values: Values, context: Values): CheckOutcome => {
    // Without a row there is nothing to judge by, so the judges below may rely on getting one.
    const row = bandOf(B169_T11_1, npsOf(context));
    return row ? judge(row, values, context) : inc(NO_NPS);
  };

/** Between the largest and the smallest diameter. */
const spread = ({ dmax, dmin }: Values): number => Math.abs(size(dmax) - size(dmin));

/**
 * Ovality may use the whole width of the diameter tolerance. At NPS 4 that is 1.6 + 1.6 = 3.2 mm:
 * 115 and 111.8 pass, 115 and 111.7 do not.
 */
export const outsideDiameter = bySize(({ od: [plus, minus] }, values) =>
  combine([
    { name: 'D', out: tolerance(values, 'measured', 'nominal', plus, minus) },
    { name: T('ovallik', 'ovality'), out: atMost(spread(values), plus + minus) },
  ]),
);

export const insideDiameter = bySize(({ id }, values, context) => {
  // A typed nominal ID comes first. Otherwise OD 114.3 with t 6.02 gives 114.3 − 12.04 = 102.26,
  // and a measured 101.46 is 0.8 mm below it, within the 1.6 mm for NPS 4.
  const nominal = pick(values, 'nominal', size(values.od0) - 2 * tNom(context));
  // A blank OD or t turns the calculated value into NaN, which must be caught before it is used as
  // a nominal.
  if (nominal === null || Number.isNaN(nominal))
    return inc(T('Nominal ID ya da nominal OD + t girin.', 'Enter nominal ID, or nominal OD + t.'));
  return tolNom(values.measured, nominal, id, id);
});

export const centreToEnd = bySize(({ cte, cte3d }, values, { kind }) => {
  // 155 against 152 is 3 mm over: too much for an ordinary elbow at ±2, just allowed for a 3D
  // elbow at ±3.
  const either = kind === 'elbow3d' ? cte3d : cte;
  return combine([
    { name: 'A/B/C', out: tolerance(values, 'a', 'a0', either, either) },
    { name: 'M', out: tolerance(values, 'm', 'm0', either, either) },
  ]);
});

export const overallLength = bySize(({ e, fh }, values, { kind }) => {
  const isCap = kind === 'cap';
  // At NPS 4 a cap has ±3 mm and the other types ±2 mm, so 67 against 64 passes only as a cap.
  const either = isCap ? e : fh;
  const detail = isCap ? T('Kep: E', 'Cap: E') : T('F / H', 'F / H');
  return { ...tolerance(values, 'measured', 'nominal', either, either), detail };
});

export const return180 = bySize(({ ret }, values) => {
  // From NPS 26 the rows carry no ret. The verdict is then manual rather than incomplete, since no
  // further input could settle it.
  if (!ret)
    return notInTable(
      T(
        'Tablo 11-1’de NPS ≥ 26 dönüş dirseği toleransı yok; şartnameye göre karar verin.',
        'Table 11-1 gives no return tolerances for NPS ≥ 26; decide per specification.',
      ),
    );
  const [o, k, u] = ret;
  return combine([
    { name: 'O', out: tolerance(values, 'o', 'o0', o, o) },
    { name: 'K', out: tolerance(values, 'k', 'k0', k, k) },
    { name: 'U', out: atMost(values.u, u) },
  ]);
});

export const stubEnd = bySize(({ stub }, values) => {
  if (!stub)
    return notInTable(
      T('Tablo 11-1’de NPS ≥ 26 stub end toleransı yok.', 'Table 11-1 gives no stub-end tolerances for NPS ≥ 26.'),
    );
  const [g, r, lap] = stub;
  // Plus comes before minus in these calls, so G and R may only be smaller than nominal and the
  // lap only thicker.
  return combine([
    { name: 'G', out: tolerance(values, 'g', 'g0', 0, g) },
    { name: 'R', out: tolerance(values, 'r', 'r0', 0, r) },
    { name: T('bindirme', 'lap'), out: tolerance(values, 'lap', 'lap0', lap, 0) },
  ]);
});

/**
 * Finds its own row instead of going through bySize, because the angularity table is banded
 * differently: NPS 14 to 16 stands alone here but falls within 10 to 18 there.
 */
export function angularity({ q, p }: Values, context: Values): CheckOutcome {
  const row = bandOf(B169_ANG, npsOf(context));
  if (!row) return inc(NO_NPS);
  return combine([
    { name: 'Q', out: atMost(q, row.q) },
    { name: 'P', out: atMost(p, row.p) },
  ]);
}

export function wallThickness(values: Values, context: Values): CheckOutcome {
  const tmin = minimumWall(values, context);
  if (Number.isNaN(tmin)) return inc(NO_T);
  const out = atLeastWithInches(values.measured, tmin);
  // With a minimum wall from the order, the plain limit is enough. Without one, the text below
  // also shows how the limit came about.
  if (!Number.isNaN(size(values.tmin))) return out;
  const digits = digitsBeside(size(values.measured), tmin);
  // Only the text is rounded. 0.875 × 6.02 = 5.2675 is told as 5.27, yet a measured 5.2675 passes.
  const limit = inBoth(
    (lang) => `≥ ${fx(tmin, digits, lang)} mm (${percent(100 * LEAST_WALL, lang)} × ${fx(tNom(context), 2, lang)})`,
  );
  return { ...out, limit };
}

export function weldingBevel({ ang, rf, up }: Values, context: Values): CheckOutcome {
  const t = tNom(context);
  if (Number.isNaN(t)) return inc(NO_T);
  // Anything but 'aus' takes the 5 mm limit. At exactly 3 mm an austenitic end is no longer below
  // its limit, so its bevel is judged.
  const bevelled = B169_BEVEL.squareBelow[context.mat === 'aus' ? 'aus' : 'cs'];
  if (t < bevelled) {
    const limit = T(
      `t < ${bevelled} mm: düz kesim veya hafif pah (üretici seçimi)`,
      `t < ${bevelled} mm: square cut or slightly chamfered (manufacturer’s option)`,
    );
    return { verdict: 'manual', limit };
  }
  // Exactly 22 mm is still a plain bevel and a typed upper angle is ignored; at 22.01 mm it
  // counts, and 13° fails against 7.5 to 12.5°.
  const isCompound = t > B169_BEVEL.compoundAbove;
  const out = combine([
    { name: T('açı', 'angle'), out: between(ang, ...B169_BEVEL.angle, '°') },
    { name: T('kök', 'root'), out: between(rf, ...B169_BEVEL.root, 'mm') },
    ...(isCompound ? [{ name: T('üst açı', 'upper angle'), out: between(up, ...B169_BEVEL.upper, '°') }] : []),
  ]);
  return {
    ...out,
    detail: isCompound
      ? T(`Bileşik ağız (t > ${B169_BEVEL.compoundAbove} mm)`, `Compound bevel (t > ${B169_BEVEL.compoundAbove} mm)`)
      : T('Düz ağız', 'Plain bevel'),
  };
}
