// How the gasket face of an ASME flange is judged: the same rules in B16.5 and B16.47, each with its own table.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx, roundTo } from '#model/rounding.ts';
import { byHand } from '../../check/byHand.ts';
import { mm, num, T } from '../../check/inputs.ts';
import { atMost, between, combine, SLACK, tblLimit } from '../../check/limits.ts';
import { inc, notInTable } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import type { CheckCite, CheckDef, CheckOutcome, InputDef, Values } from '../../check/standardDef.ts';
import { en, spanText, tr } from '../../check/told.ts';

/** Permissible imperfections in mm. */
export interface Imperfections {
  /** Largest radial projection while it is no deeper than the bottom of the serrations. */
  a: number;
  /** Largest radial projection when it is deeper. */
  b: number;
  /**
   * Largest depth allowed to an imperfection that goes deeper than the serrations. It is judged
   * together with `b`: in `face.deep` the measured depth is held against this value and the radial
   * projection against `b`.
   */
  depth: number;
}

/**
 * What sets one standard apart from the other. The checks below take their limits, citations and
 * figure from here, so a new table needs no new rules, except where `finish` asks for `std`.
 */
export interface FaceTable {
  /**
   * More than a label: it goes into the text of the limits, and `finish` branches on it for small
   * male/female and tongue/groove faces.
   */
  std: 'B16.5' | 'B16.47';
  /** Its name in running text. */
  name: Bilingual;
  /** Nothing for a size that the table doesn't have. */
  row: (context: Values) => Imperfections | undefined;
  /**
   * Id of the figure that the two imperfection checks list, ahead of the shared 'flange-radial'.
   */
  figure: string;
  tableCite: CheckCite;
  imperfCite: CheckCite;
  finishCite: CheckCite;
}

/**
 * Facings whose imperfections are judged by the table. A flat face (FF) is not among them, so the
 * shallow, deep and spacing checks don't apply to it, although `finish` does judge it as serrated.
 */
const isSerratedTable = ({ facing }: Values) => facing === 'RF' || facing === 'LMF';
/**
 * Facings that take the smoother finish and no serration pitch. LMF is left out on purpose of the
 * rules below: it counts as serrated everywhere in this module.
 */
const isSmoothFace = ({ facing }: Values) => facing === 'SMF' || facing === 'TG';

const LOCATION: InputDef = {
  id: 'loc',
  label: T('Konum (saat / not)', 'Location (clock / note)'),
  kind: 'text',
  optional: true,
};
/**
 * Shared by the shallow and the deep check. Both judges read it under the id 'radial', so the id
 * can't change here alone. The spacing check has its own input with the same id, because there it
 * means the largest of the measured projections.
 */
const RADIAL = mm('radial', 'Radyal uzunluk', 'Radial projection');
const DEFECT = { item: T('kusur', 'imperfection') };

/** One of the table's two columns, when the size stands in it. */
const byRow =
  ({ row }: FaceTable, column: 'A' | 'B', judge: (limits: Imperfections, values: Values) => CheckOutcome) =>
  (values: Values, context: Values): CheckOutcome => {
    // The size comes from the context, not from the entered values, because it holds for the whole
    // flange. The order of the answers matters: first no size chosen, then a size without a row,
    // and only then a judgement, so `judge` can count on having limits.
    const { nps } = context;
    if (!nps) return inc(T('NPS seçin.', 'Select NPS.'));
    const limits = row(context);
    if (!limits) {
      return notInTable(T(`NPS ${nps} bu baskının tablosunda yok.`, `NPS ${nps} is not in this edition's table.`));
    }
    // The detail is spread in last and therefore replaces one that `judge` may have set. It names
    // the column, so that the reader can find the limit in the printed table.
    return { ...judge(limits, values), detail: T(`NPS ${nps} → sütun ${column}`, `NPS ${nps} → column ${column}`) };
  };

/** Neighbouring imperfections are at least this many radial projections apart. */
const APART = 4;

/** The standard doesn't say which projection it means, the measured one or the table's limit. */
function spacing({ name, row }: FaceTable, values: Values, context: Values): CheckOutcome {
  // Both readings of the standard are worked out. With 2 mm measured and a table limit of 3 mm,
  // the gap has to reach 8 mm under one and 12 mm under the other: 7 mm is NOK, 12 mm is OK, and 9
  // mm is left to the inspector.
  const gap = size(values.gap);
  const radial = size(values.radial);
  // Without both numbers there is nothing to multiply, so the limit is given as a formula instead
  // of a length.
  if (Number.isNaN(gap) || Number.isNaN(radial)) {
    return {
      verdict: 'incomplete',
      limit: T(`≥ ${APART} × en büyük radyal izdüşüm`, `≥ ${APART} × max. radial projection`),
    };
  }
  const need = APART * radial;
  // Unlike `byRow`, this goes on when the size has no row: the measured projection stands in for
  // the limit, both needs are equal, and the manual verdict can't come up.
  const tableNeed = APART * (row(context)?.a ?? radial);
  const limit = inBoth((lang) => `≥ ${fx(need, 2, lang)} mm (${APART} × ${fx(radial, 2, lang)})`);
  // This has to come before the comparison with the table. When the measured projection is larger
  // than the table's limit, `tableNeed` is the smaller of the two, and a gap that is too short for
  // the measured value would otherwise pass.
  if (gap < need - SLACK) return { verdict: 'nok', limit };
  if (gap >= tableNeed - SLACK) return { verdict: 'ok', limit };
  const least = inBoth((lang) => fx(tableNeed, 1, lang));
  // Reached only when the gap satisfies the measured projection but not the table's limit. The
  // shown limit is the measured reading, so the detail adds the other one.
  const detail = T(
    `${name.tr} sınırına göre ≥ ${least.tr} mm; standart iki okumaya da açık, şartnameye göre elle karar verin.`,
    `Per the ${name.en} limit ≥ ${least.en} mm; the standard allows both readings, decide manually per specification.`,
  );
  return { verdict: 'manual', limit, detail };
}

/**
 * Picks the roughness range by facing. The ring joint has to be asked for first: it isn't a smooth
 * face by `isSmoothFace`, and would fall into the serrated range and be allowed 6.3 µm instead of
 * 1.6 µm.
 */
function finish({ std }: FaceTable, { ra }: Values, context: Values): CheckOutcome {
  if (context.facing === 'RTJ') {
    return {
      ...atMost(ra, 1.6, { unit: 'µm' }),
      detail: T('RTJ kanal yan duvarı ≤ 1,6 µm (63 µin)', 'RTJ groove side wall ≤ 1.6 µm (63 µin)'),
    };
  }
  // Whatever isn't SMF or TG lands here: RF, FF, LMF, and also a context in which no facing is
  // set.
  if (!isSmoothFace(context)) {
    return {
      ...between(ra, 3.2, 6.3, 'µm'),
      detail: T(
        'Dişli (konsantrik / spiral) yüzey: 3,2–6,3 µm (125–250 µin)',
        'Serrated (concentric / spiral): 3.2–6.3 µm (125–250 µin)',
      ),
    };
  }
  // Only SMF and TG get this far. For B16.47 the check gives no judgement on them; for B16.5 they
  // have an upper limit alone, with no lower one.
  if (std === 'B16.47') return { verdict: 'na' };
  return {
    ...atMost(ra, 3.2, { unit: 'µm' }),
    detail: T('Dil/oluk, küçük erkek/dişi: ≤ 3,2 µm (125 µin)', 'Tongue/groove, small male/female: ≤ 3.2 µm (125 µin)'),
  };
}

/** Recommended grooves per inch. */
const GROOVES = [45, 55] as const;
const [FEWEST, MOST] = GROOVES;
/**
 * The same range per mm, for the help text: 45 / 25.4 = 1.77 becomes 1.8, and 55 / 25.4 = 2.17
 * becomes 2.2. The verdict uses the values per inch, so this rounding doesn't touch it.
 */
const PER_MM = spanText([roundTo(FEWEST / 25.4, 1), roundTo(MOST / 25.4, 1)]);

/**
 * A recommendation can't reject a flange, so a NOK is turned into a manual decision. The other
 * verdicts pass through unchanged, and the limit text is kept in either case.
 */
function serration({ gpi }: Values): CheckOutcome {
  const out = between(gpi, ...GROOVES, '/in');
  if (out.verdict !== 'nok') return out;
  return {
    ...out,
    verdict: 'manual',
    detail: T(
      'Tavsiye aralığı dışında; şartnameye göre elle karar verin.',
      'Outside the recommended range; decide manually per specification.',
    ),
  };
}

export const faceChecks = (table: FaceTable): CheckDef[] => [
  {
    id: 'face.shallow',
    label: T(
      'Yüzey kusuru — kanal dibini geçmeyen (radyal uzunluk)',
      'Facing imperfection — not deeper than serration bottom (radial projection)',
    ),
    help: T(
      'Radyal uzunluk: kusuru içine alan dış ve iç yarıçap farkı (yarıçaplar delik merkezinden). Diş derinliğinin yarısından sığ kusurlar red sebebi değildir.',
      'Radial projection: outer minus inner radius enclosing the imperfection (radii from bore centre). Imperfections shallower than ½ the serration depth are not cause for rejection.',
    ),
    inputs: [RADIAL, LOCATION],
    cite: table.tableCite,
    verified: true,
    figures: [table.figure, 'flange-radial'],
    multi: DEFECT,
    applies: isSerratedTable,
    evaluate: byRow(table, 'A', ({ a }, { radial }) => ({ ...atMost(radial, a), limit: tblLimit(a, table.std) })),
  },
  {
    id: 'face.deep',
    label: T(
      'Yüzey kusuru — kanal dibini geçen (derinlik ve radyal uzunluk)',
      'Facing imperfection — deeper than serration bottom (depth and radial projection)',
    ),
    help: T(
      'Derinlik ve radyal uzunluğun ikisi de B sınırını aşmamalı.',
      'Both depth and radial projection must not exceed limit B.',
    ),
    inputs: [mm('depth', 'Derinlik', 'Depth'), RADIAL, LOCATION],
    cite: table.tableCite,
    verified: true,
    figures: [table.figure, 'flange-radial'],
    multi: DEFECT,
    applies: isSerratedTable,
    evaluate: byRow(table, 'B', ({ b, depth }, values) => {
      // Depth and projection are compared separately and then combined, since meeting one limit
      // doesn't make up for exceeding the other.
      const { verdict } = combine([
        { name: 'depth', out: atMost(values.depth, depth) },
        { name: 'radial', out: atMost(values.radial, b) },
      ]);
      const most = tblLimit(b, table.std);
      return { verdict, limit: T(tr`derinlik ve radyal ${most}`, en`depth and radial ${most}`) };
    }),
  },
  {
    id: 'face.spacing',
    label: T('Komşu kusurlar arası mesafe', 'Spacing between adjacent imperfections'),
    help: T(
      `Komşu kusurlar arasında en az ${APART} × en büyük radyal izdüşüm kadar mesafe olmalı. Radyal izdüşüm: kusuru içine alan dış ve iç yarıçap farkı (yarıçaplar delik merkezinden). Standart, ölçülen izdüşümü mü yoksa ${table.name.tr} sınırını mı kastettiğini söylemez: ${APART} × ölçülen değerin altı iki okumada da NOK, ${APART} × tablo sınırı ve üstü iki okumada da OK; arada şartnameye göre siz karar verirsiniz.`,
      `Adjacent imperfections must be at least ${APART} × the maximum radial projection apart. Radial projection: outer minus inner radius enclosing the imperfection (radii from bore centre). The standard does not say whether the measured projection or the ${table.name.en} limit is meant: below ${APART} × the measured value is NOK under both readings, at or above ${APART} × the table limit is OK under both; in between you decide per specification.`,
    ),
    inputs: [
      mm('gap', 'Kusurlar arası mesafe', 'Distance between imperfections'),
      mm('radial', 'En büyük radyal izdüşüm (ölçülen)', 'Largest radial projection (measured)'),
    ],
    cite: table.imperfCite,
    verified: true,
    figures: ['flange-radial'],
    applies: isSerratedTable,
    // Bound directly instead of through `byRow`, which would refuse a size without a row before
    // the measured value is looked at.
    evaluate: (values, context) => spacing(table, values, context),
  },
  byHand(
    'face.protrusion',
    T('Diş üstünde çıkıntı (çapak, kabarma) yok', 'No protrusions above the serrations (burrs, raised metal)'),
    table.imperfCite,
  ),
  {
    id: 'face.finish',
    label: T('Yüzey pürüzlülüğü (Ra)', 'Surface finish (Ra)'),
    help: T(
      'Ra, ASME B46.1 karşılaştırma numuneleriyle görsel olarak değerlendirilir (iğneli cihaz şartı yok).',
      'Ra is judged visually against ASME B46.1 comparator standards (not by stylus instruments).',
    ),
    inputs: [num('µm')('ra', 'Ra', 'Ra')],
    cite: table.finishCite,
    verified: true,
    // There is no `applies` beside this: `finish` itself sorts the facings and answers 'na' where
    // it has no limit.
    evaluate: (values, context) => finish(table, values, context),
  },
  {
    id: 'face.serration',
    label: T('Diş sıklığı (tavsiye)', 'Serration pitch (recommended)'),
    help: T(
      tr`Standart bunu şart koşmaz, tavsiye eder ("should"): mm başına ${PER_MM} kanal (inç başına ${spanText(GROOVES)}), takım ucu yarıçapı yaklaşık 1,5 mm veya daha büyük. Aralık dışı değer kendiliğinden NOK değildir.`,
      en`The standard says "should": ${PER_MM} grooves per mm (${spanText(GROOVES)} per inch), tool nose radius about 1.5 mm or larger. Outside the range is not automatically NOK.`,
    ),
    inputs: [num('/in')('gpi', 'Diş / inç', 'Grooves / in')],
    cite: table.finishCite,
    verified: true,
    // The pitch only has a meaning on a serrated face. RF, FF and LMF remain, the same facings
    // that `finish` gives 3.2–6.3 µm.
    applies: (context) => context.facing !== 'RTJ' && !isSmoothFace(context),
    evaluate: serration,
  },
];
