// How branch outlet fittings are judged by MSS SP-97.
import { bandOf } from '#model/bands.ts';
import { byCells, cellIn } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import { atMost, between, combine } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { inc, NO_NPS, need, notInTable } from '../../check/missing.ts';
import { tableNote, tolNom } from '../../check/nominal.ts';
import { npsValue, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import {
  type Outlet,
  SP97_A2,
  SP97_A3,
  SP97_A4,
  SP97_A5,
  SP97_A6,
  SP97_A7,
  SP97_DN,
  SP97_T1,
  sp97ATol,
} from './sp97Tables.ts';
import { npsText } from './toldSizes.ts';

/**
 * One outcome shared by the dimension rules below, for when a table gives no limit. a90 spreads it
 * into a new object before changing the verdict, so the constant itself must stay unmodified.
 */
const NO_97 = notInTable(
  T('Bu sınıf / bağlantı / NPS SP-97 tablosunda yok.', 'This class / end / NPS is not in the SP-97 table.'),
);

/**
 * Butt-weld is the fallback: a missing or unknown end is judged as 'bw', not rejected.
 */
export const endOf = ({ end }: Values): Outlet => (end === 'thd' || end === 'sw' ? end : 'bw');
export const is45 = ({ angle }: Values): boolean => angle === '45';
/**
 * The test is for falsy, so an empty string becomes STD as well as a missing class. With a socket
 * or threaded end that default finds no row in scope, since STD is listed for 'bw' alone.
 */
const classOf = ({ cls }: Values): string => cls || 'STD';

/** Judges by the DN of the outlet, once there is one. */
const byDn =
  (judge: (values: Values, context: Values, dn: number) => CheckOutcome) =>
  (values: Values, context: Values): CheckOutcome => {
    // The lookup is by exact text, so '1 1/4' gives DN 32 while '1.25' finds nothing and ends as
    // NO_NPS.
    const dn = SP97_DN.get(context.nps ?? '');
    return dn === undefined ? inc(NO_NPS) : judge(values, context, dn);
  };

/** The smallest outlet that may be as large as its run. */
const SMALLEST_FULL = 0.5;
export const TOO_SMALL = T(
  `Eşit çaplı fitting yalnız çıkış NPS ≥ ${npsText(SMALLEST_FULL)}.`,
  `Size-on-size only for outlets NPS ≥ ${npsText(SMALLEST_FULL)}.`,
);

/**
 * Judges the chosen combination from the context alone; no measurement is read. The order matters:
 * a size is needed first, then a row for end and class, and only then can the size range be
 * tested.
 */
export function scope(_: Values, context: Values): CheckOutcome {
  const nps = npsValue(context.nps);
  if (Number.isNaN(nps)) return inc(NO_NPS);
  const end = endOf(context);
  const row = SP97_T1.find(({ ends, cls }) => ends.includes(end) && cls === classOf(context));
  if (!row) {
    return notInTable(
      T('Bu sınıf bu bağlantı tipi için tanımlı değil.', 'This class is not defined for this end type.'),
    );
  }
  // This must come before the range test. STD and XS start at NPS 1/8, so a size-on-size outlet of
  // 3/8 would pass there although its "full" cell in Table A2 is empty.
  if (end === 'bw' && !is45(context) && context.fit === 'full' && nps < SMALLEST_FULL) {
    return notInTable(TOO_SMALL);
  }
  // bandOf serves here as a plain range test on the one row found: S160 runs from 1/2 to 6, so NPS
  // 8 has a row but no band.
  return bandOf([row], nps)
    ? { verdict: 'ok' }
    : notInTable(T('Tablo 1 boyut aralığı dışında.', 'Outside the Table 1 size range.'));
}

/**
 * Settles the tolerance first, because without one no nominal can be judged: a threaded outlet of
 * DN 125 stops at NO_97. An entered nominal then takes precedence over the table. Threaded, class
 * 3000, DN 25 with no nominal entered is held to 33.3 ± 1.6 mm.
 */
export const a90 = byDn(({ measured, nominal }, context, dn) => {
  const end = endOf(context);
  const either = sp97ATol(dn, end);
  if (either === undefined) return NO_97;
  const entered = size(nominal);
  if (!Number.isNaN(entered)) return tolNom(measured, entered, either, either);
  const cls = classOf(context);
  const listed =
    end === 'thd'
      ? cellIn(SP97_A3, dn, `A ${cls}`)
      : cellIn(SP97_A2, dn, `${cls} ${context.fit === 'full' ? 'full' : 'reducing'}`);
  if (typeof listed === 'number') {
    return { ...tolNom(measured, listed, either, either), detail: tableNote(listed) };
  }
  // Without a usable measurement the missing table value is reported as incomplete, keeping the
  // same explanation.
  return Number.isNaN(size(measured)) ? { ...NO_97, verdict: 'incomplete' } : NO_97;
});

/**
 * The column names stand in the order of the callback's parameters. For DN 25 in class 3000 that
 * means B of at least 12.5 and C of at most 23.
 */
export const socket90 = byDn(({ b, cc }, context, dn) =>
  byCells(SP97_A4, dn, ['B min', `C max ${classOf(context)}`], NO_97, (least, most) =>
    combine([
      { name: 'B', out: atLeastWithInches(b, least) },
      { name: 'C', out: atMost(cc, most) },
    ]),
  ),
);

export const a45 = byDn(({ a, b }, context, dn) => {
  const cls = classOf(context);
  const end = endOf(context);
  const reaches = (min: number, max: number) => between(a, min, max, 'mm');
  if (end === 'bw') {
    // The columns of Table A5 carry no class, so the class has to be tested here; otherwise S160
    // would be measured against the STD and XS limits.
    return cls === 'STD' || cls === 'XS' ? byCells(SP97_A5, dn, ['A min', 'A max'], NO_97, reaches) : NO_97;
  }
  const columns = [`A min ${cls}`, `A max ${cls}`];
  if (end === 'thd') return byCells(SP97_A6, dn, columns, NO_97, reaches);
  // 'B min' is asked for last to arrive as the third parameter, although it is the first column of
  // Table A7. DN 20 in class 6000 gives A 54 to 63.5 and B at least 12.5.
  return byCells(SP97_A7, dn, [...columns, 'B min'], NO_97, (min, max, least) =>
    combine([
      { name: 'A', out: reaches(min, max) },
      { name: 'B', out: atLeastWithInches(b, least) },
    ]),
  );
});

/**
 * The wall is compared only when need has no objection to the nominal; otherwise its outcome is
 * returned as it is.
 */
export function threadRootWall({ w, nom }: Values): CheckOutcome {
  const nominal = size(nom);
  return (
    need(nominal, 'Schedule nominal etini girin.', 'Enter the schedule nominal wall.') ?? atLeastWithInches(w, nominal)
  );
}
