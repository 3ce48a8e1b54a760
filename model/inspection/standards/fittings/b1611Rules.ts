// How forged fittings are judged by ASME B16.11: each value by the row of its size and the column of its class.
import { inBoth, type Language } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { byCells, type Cell, cellIn, rowFor, UNKNOWN, unknownValue } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import { atMost, between, combine } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { notInTable } from '../../check/missing.ts';
import { tolNom } from '../../check/nominal.ts';
import { size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { kindIn } from './b169Context.ts';
import { B1611_T4, B1611_T5, B1611_T6, type SwClass, type SwColumn, type ThdClass } from './b1611Tables.ts';

const SW_CLASSES: readonly SwClass[] = ['3000', '6000', '9000'];
const THD_CLASSES: readonly ThdClass[] = ['2000', '3000', '6000'];

/**
 * The answer when class or size is outside the table altogether; NO_CELL is for a known class and
 * size that do not go together.
 */
const NO_SW = notInTable(
  T('Soket kaynaklı: Class 3000 / 6000 / 9000 ve NPS ⅛–4.', 'Socket-welding: Class 3000 / 6000 / 9000 and NPS ⅛–4.'),
);
const NO_THD = notInTable(
  T('Dişli: Class 2000 / 3000 / 6000 ve NPS ⅛–4.', 'Threaded: Class 2000 / 3000 / 6000 and NPS ⅛–4.'),
);
const NO_CELL = notInTable(
  T(
    'Bu NPS / sınıf tabloda yok (standart fitting değil).',
    'This NPS / class is not in the table (not a standard fitting).',
  ),
);

/** The three tables have the same sizes. */
const sizeOf = ({ nps }: Values): string | undefined => rowFor(B1611_T4.rows, nps ?? '')?.[0];

type Judge = (values: Values, context: Values) => CheckOutcome;

/**
 * Makes a Table 4 rule from two parts: the columns to read and the judgement on their cells. The
 * cells arrive in the order in which the columns are named, and all are plain numbers, so a
 * changed order would swap minimum and maximum without a type error.
 */
const socket =
  (
    columns: (cls: SwClass, context: Values) => readonly SwColumn[],
    judge: (values: Values, context: Values) => (...cells: number[]) => CheckOutcome,
  ): Judge =>
  (values, context) => {
    // Looked up rather than cast, so that a class such as '2000' becomes undefined and ends in
    // NO_SW.
    const cls = SW_CLASSES.find((known) => known === context.cls);
    const nps = sizeOf(context);
    if (!cls || !nps) return NO_SW;
    return byCells(B1611_T4, nps, columns(cls, context), NO_CELL, judge(values, context));
  };

/**
 * Unlike `socket`, this only settles class and size. The rule reads the cells itself, because the
 * kind decides between Table 5 and Table 6.
 */
const threaded =
  (judge: (cls: ThdClass, nps: string, values: Values, context: Values) => CheckOutcome): Judge =>
  (values, context) => {
    const cls = THD_CLASSES.find((known) => known === context.cls);
    const nps = sizeOf(context);
    return cls && nps ? judge(cls, nps, values, context) : NO_THD;
  };

/** "12.5 mm" */
const lengthText = (cell: Cell, lang: Language): string => {
  // Both special cells must be dealt with before `fx`, which needs a number: an unknown one is
  // shown as '?', an empty one as a dash.
  if (cell === UNKNOWN) return UNKNOWN;
  return cell === null ? '—' : `${fx(cell, 1, lang)} mm`;
};

/** Against a nominal length of the table, which the detail names. */
const againstNominal =
  (measured: string | undefined, letter: string) =>
  (nominal: number, either: number): CheckOutcome => ({
    ...tolNom(measured, nominal, either, either),
    detail: inBoth((lang) => `Nominal ${letter} ${lengthText(nominal, lang)}`),
  });

/**
 * B is the same in all classes, but D is not, and a missing D cell leaves the whole check without
 * limits. In the tests D = 53.4 fails against 51.7–53.3 while B = 61.2 passes on its lower limit.
 */
export const socketBore = socket(
  (cls) => ['B min', 'B max', `D min ${cls}`, `D max ${cls}`],
  ({ b, d }) =>
    (bMin, bMax, dMin, dMax) =>
      combine([
        { name: 'B', out: between(b, bMin, bMax, 'mm') },
        { name: 'D', out: between(d, dMin, dMax, 'mm') },
      ]),
);

export const socketWall = socket(
  (cls) => [`C avg ${cls}`, `C min ${cls}`, `G ${cls}`],
  ({ cavg, cmin, g }) =>
    (average, thinnest, body) =>
      combine([
        { name: T('C ort.', 'C avg.'), out: atLeastWithInches(cavg, average) },
        { name: T('C en az', 'C min.'), out: atLeastWithInches(cmin, thinnest) },
        { name: 'G', out: atLeastWithInches(g, body) },
      ]),
);

export const socketDepth = socket(
  () => ['J'],
  ({ j }) =>
    (least) =>
      atLeastWithInches(j, least),
);

const isElbow45 = kindIn('elbow45');
const isHalf = kindIn('half');
const isCap = kindIn('cap');
/**
 * The kinds whose main dimensions are in Table 6, caps included; test `isCap` separately where
 * they differ.
 */
const isCoupling = kindIn('coupling', 'half', 'cap');

export const centreToSocket = socket(
  (cls, context) => [isElbow45(context) ? `A 45° ${cls}` : `A 90° ${cls}`, '±A'],
  ({ a }) => againstNominal(a, 'A'),
);

/**
 * Column and letter both depend on `isHalf` and must agree. For NPS 2 a coupling of 23 mm passes
 * against E = 19 ± 4, and a half coupling of 44 mm fails against F = 41 ± 2.
 */
export const layingLength = socket(
  (_, context) => (isHalf(context) ? ['F', '±F'] : ['E', '±E']),
  ({ l }, context) => againstNominal(l, isHalf(context) ? 'F' : 'E'),
);

export const capEnd = socket(
  (cls) => [`K ${cls}`],
  ({ k }) =>
    (least) =>
      atLeastWithInches(k, least),
);

/** The width of the socket's flat end, as a share of the thinnest socket wall. */
export const FLAT_SHARE = 0.75;

export const socketFlat = socket(
  (cls) => [`C min ${cls}`],
  ({ w }) =>
    (thinnest) =>
      atLeastWithInches(w, FLAT_SHARE * thinnest),
);

/** How far the axes may lie apart, in mm: of socket and bore, and of opposite sockets. */
export const OFF_CENTRE = { bore: 0.8, opposite: 1.5 };

export const concentricity = ({ sb, ss }: Values): CheckOutcome =>
  combine([
    { name: T('soket–delik', 'socket–bore'), out: atMost(sb, OFF_CENTRE.bore) },
    { name: T('soket–soket', 'socket–socket'), out: atMost(ss, OFF_CENTRE.opposite) },
  ]);

/** Over this length, in mm, an axis may be 1 mm off. It counts as measured when nobody enters another one. */
export const AXIS_LENGTH = 200;

export function axisAlignment({ dev, len }: Values): CheckOutcome {
  // `||` and not `??`, because a blank length gives NaN, which `??` would keep. It also replaces a
  // length of 0, which would allow no deviation at all.
  const length = size(len) || AXIS_LENGTH;
  const detail = T(
    `1,0 mm / ${AXIS_LENGTH} mm × ${fx(length, 0, 'tr')} mm`,
    `1.0 mm / ${AXIS_LENGTH} mm × ${fx(length, 0, 'en')} mm`,
  );
  // The allowed 1 mm grows with the length: 300 / 200 gives 1.5 mm.
  return { ...atMost(dev, length / AXIS_LENGTH), detail };
}

export const threadedWall = threaded((cls, nps, { g }, context) => {
  if (!isCap(context)) return byCells(B1611_T5, nps, [`G ${cls}`], NO_CELL, (least) => atLeastWithInches(g, least));
  // Table 6 starts at Class 3000. Leaving here also narrows `cls` to the two classes that the
  // column name below can use.
  if (cls === '2000') return NO_CELL;
  return byCells(B1611_T6, nps, [`G ${cls}`], NO_CELL, (least) => ({
    ...atLeastWithInches(g, least),
    detail: T('Tablo 6 kep uç eti', 'Table 6 cap end wall'),
  }));
});

/**
 * B and L2 depend on the size alone, but a class outside the threaded ones is still refused by
 * `threaded`.
 */
export const threadLength = threaded((_, nps, { b, l2 }) =>
  byCells(B1611_T5, nps, ['B', 'L2'], NO_CELL, (perfect, useful) =>
    combine([
      { name: 'B', out: atLeastWithInches(b, perfect) },
      { name: 'L2', out: atLeastWithInches(l2, useful) },
    ]),
  ),
);

/** The standard gives the main dimensions without tolerances. */
function nominals(first: string, one: Cell, second: string, other: Cell): CheckOutcome {
  const limit = inBoth((lang) => {
    const text = `nominal ${first} ${lengthText(one, lang)} · ${second} ${lengthText(other, lang)}`;
    return `${text}, ${lang === 'tr' ? 'tolerans yok' : 'no tolerance'}`;
  });
  // `limit` comes after the spread so that the size that is known still shows beside the '?'. An
  // empty cell is not unknown: a Class 6000 cap of NPS ⅛ reads 'P — · D 22 mm' and has no detail.
  return one === UNKNOWN || other === UNKNOWN ? { ...unknownValue, limit } : { verdict: 'manual', limit };
}

/**
 * Reads Table 6 for couplings, half couplings and caps, and Table 5 for the rest. The entered
 * values are ignored, so the verdict is 'manual' on each path.
 */
export const mainDimensions = threaded((cls, nps, _, context) => {
  if (isCoupling(context)) {
    if (cls === '2000') {
      return notInTable(T('Tablo 6’da Class 2000 manşon / kep yok.', 'Table 6 has no Class 2000 couplings / caps.'));
    }
    const d = cellIn(B1611_T6, nps, `D ${cls}`);
    return isCap(context)
      ? nominals('P', cellIn(B1611_T6, nps, `P ${cls}`), 'D', d)
      : nominals('W', cellIn(B1611_T6, nps, 'W'), 'D', d);
  }
  const h = cellIn(B1611_T5, nps, `H ${cls}`);
  return isElbow45(context)
    ? nominals('C', cellIn(B1611_T5, nps, `C ${cls}`), 'H', h)
    : nominals('A', cellIn(B1611_T5, nps, `A ${cls}`), 'H', h);
});
