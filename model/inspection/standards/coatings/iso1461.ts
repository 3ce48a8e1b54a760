/*
 * Judges hot-dip galvanized coatings: how many articles were measured, how thick the zinc is, and
 * whether repaired spots stay within bounds. The context names the kind of article and the lot
 * size, and each evaluator looks up its minimum from these before comparing the entered value. The
 * sampling bands and thickness rows feed both the verdicts and the printed tables, so the two
 * cannot drift apart. An article that is not in the list leaves the thickness and repair checks
 * incomplete.
 */
import { bandOf, bandsOf } from '#model/bands.ts';
import { byId } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { num, pct, sel, T } from '../../check/inputs.ts';
import { atMost, combine } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { inc } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { CheckDef, CheckOutcome, PrintedTable, StandardDef, Values } from '../../check/standardDef.ts';
import { en, shareText, tr } from '../../check/told.ts';

/** Table 1: of so many articles in the lot, how many are measured. */
const SAMPLES = bandsOf([3, 3], [500, 3], [1200, 5], [3200, 8], [10000, 13], [Infinity, 20]);

/** The smallest number of articles to measure; of a small lot, all. */
export const iso1461Sample = (lot: number): number => Math.min(lot, bandOf(SAMPLES, lot)?.value ?? 0);

/** Tables 2 and 3: the smallest local and mean thickness, in µm. */
// biome-ignore format: one line is one printed row
export const ISO1461_THK = [
  { id: 's6', name: T('Çelik ≥ 6 mm', 'Steel ≥ 6 mm'), local: 70, mean: 85, table: 2 },
  { id: 's3', name: T('Çelik 3 – < 6 mm', 'Steel 3 – < 6 mm'), local: 55, mean: 70, table: 2 },
  { id: 's15', name: T('Çelik 1,5 – < 3 mm', 'Steel 1.5 – < 3 mm'), local: 45, mean: 55, table: 2 },
  { id: 's0', name: T('Çelik < 1,5 mm', 'Steel < 1.5 mm'), local: 35, mean: 45, table: 2 },
  { id: 'c6', name: T('Döküm ≥ 6 mm', 'Casting ≥ 6 mm'), local: 70, mean: 80, table: 2 },
  { id: 'c0', name: T('Döküm < 6 mm', 'Casting < 6 mm'), local: 60, mean: 70, table: 2 },
  { id: 't20', name: T('Santrifüj: dişli ≥ 20 mm çap', 'Centrifuged: threaded ≥ 20 mm dia.'), local: 45, mean: 55, table: 3 },
  { id: 't6', name: T('Santrifüj: dişli 6 – < 20 mm', 'Centrifuged: threaded 6 – < 20 mm'), local: 35, mean: 45, table: 3 },
  { id: 't0', name: T('Santrifüj: dişli < 6 mm', 'Centrifuged: threaded < 6 mm'), local: 20, mean: 25, table: 3 },
  { id: 'o3', name: T('Santrifüj: diğer ≥ 3 mm', 'Centrifuged: other ≥ 3 mm'), local: 45, mean: 55, table: 3 },
  { id: 'o0', name: T('Santrifüj: diğer < 3 mm', 'Centrifuged: other < 3 mm'), local: 35, mean: 45, table: 3 },
];

/**
 * Picks the rows of one printed table out of the common list by their `table` number, keeping
 * their order. A row given a number other than 2 or 3 would still be judged but would appear in
 * neither drawn table.
 */
const thicknessTable = (wanted: number): PrintedTable => ({
  heads: [
    T('Parça / kalınlık', 'Article / thickness'),
    T('Yerel ≥ (µm)', 'Local ≥ (µm)'),
    T('Ortalama ≥ (µm)', 'Mean ≥ (µm)'),
  ],
  rows: ISO1461_THK.filter(({ table }) => table === wanted).map(({ name, local, mean }) => [name, local, mean]),
});

/**
 * A missing or blank article counts as 's6', the same default the select offers. An unknown id
 * such as 'constructor' finds no row, so callers must check the result before reading a limit from
 * it.
 */
const articleOf = ({ article }: Values) => byId(ISO1461_THK, article || 's6');

/**
 * Reads the measured count from the check and the lot size from the context, and needs the second
 * before it can state a limit.
 */
function sample({ n }: Values, context: Values): CheckOutcome {
  const lot = size(context.lot);
  // Written as a negated comparison so that NaN is caught too: `lot < 1` would be false for NaN
  // and let it through. A lot of 0 also ends here, with a request to enter the size.
  if (!(lot >= 1)) return inc(T('Bağlamda parti büyüklüğünü girin.', 'Enter the lot size in the context.'));
  // The band gives 3 for a lot of 2, but no more than the lot can be measured, so the minimum is
  // 2. A lot of 500 needs 3, and one of 501 already needs 5.
  const min = iso1461Sample(lot);
  // The limit comes after the spread so that it replaces any wording from `atLeast`. It is stated
  // even when nothing was counted yet: a lot of 10000 shows "≥ 13 articles" with an incomplete
  // verdict.
  return { ...atLeast(n, min), limit: T(`≥ ${min} parça`, `≥ ${min} articles`) };
}

/**
 * Makes the evaluator for one column of the thickness list, so the local and mean checks differ
 * only in the word passed in.
 */
const thickness =
  (which: 'local' | 'mean'): CheckDef['evaluate'] =>
  ({ v }, context) => {
    const article = articleOf(context);
    if (!article) return { verdict: 'incomplete' };
    // The computed key takes either `local` or `mean` as the minimum. For 's3' and 'local' that is
    // 55 from Table 2, so an entry of 54,9 fails against "≥ 55 µm (Table 2)".
    const { [which]: min, table } = article;
    return { ...atLeast(v, min), limit: T(`≥ ${min} µm (Tablo ${table})`, `≥ ${min} µm (Table ${table})`) };
  };

/** Repaired areas: all of them in %, each in cm², and how many µm they bear more than the coating around them. */
const RENOVATION = { total: 0.5, each: 10, more: 30 };

/**
 * Puts three separate limits into one verdict. Only the thickness depends on the article; area
 * shares and single areas have the same bounds for every kind.
 */
function renovation({ total, each, thk }: Values, context: Values): CheckOutcome {
  const article = articleOf(context);
  if (!article) return { verdict: 'incomplete' };
  // The repair must exceed the local minimum, not the mean one. For the default 's6' that is 70 +
  // 30 = 100 µm, so 100 passes and 99 fails.
  const coating = atLeast(thk, article.local + RENOVATION.more, 'µm');
  // All three entries may be left blank, and a blank single area does not keep the others from
  // giving ok. An unfinished thickness is reduced to its bare verdict, so nothing else from
  // `atLeast` reaches the combined answer.
  return combine([
    { name: T('toplam', 'total'), out: atMost(total, RENOVATION.total, { unit: '%' }) },
    { name: T('tek', 'single'), out: atMost(each, RENOVATION.each, { unit: 'cm²' }) },
    { name: T('kalınlık', 'thickness'), out: coating.verdict === 'incomplete' ? { verdict: 'incomplete' } : coating },
  ]);
}

const cite = citesBehind(2);
const micrometres = num('µm');
/**
 * Shared by the three repair inputs, since a repair can be judged on those that were entered.
 */
const optional = { optional: true };

/**
 * The context ids `article` and `lot` are the keys the evaluators read, and the keys of `tables`
 * must match ids in the checks' `figures`. In the sampling table a band whose upper end equals its
 * value prints "all": that is the first, up to 3 articles with 3 measured.
 */
export const ISO_1461: StandardDef = {
  id: 'iso1461',
  code: 'EN ISO 1461',
  title: T(
    'İmal edilmiş demir ve çelik parçalarda sıcak daldırma galvaniz kaplama',
    'Hot-dip galvanized coatings on fabricated iron and steel articles',
  ),
  edition: '1999',
  regime: 'EN',
  families: ['coating'],
  status: 'ready',
  pdf: 'EN/GENEL/EN 1461-1999.pdf',
  scope: T(
    'Kaplama kalınlığı (manyetik yöntem), numune sayısı, onarım',
    'Coating thickness (magnetic method), sample size, renovation',
  ),
  context: [
    sel(
      'article',
      'Parça / kalınlık',
      'Article / thickness',
      ISO1461_THK.map(({ id, name }) => ({ id, label: name })),
      's6',
    ),
    num()('lot', 'Partideki parça sayısı', 'Articles in the lot'),
  ],
  checks: [
    {
      id: 'g.sample',
      label: T('Kontrol numunesi sayısı', 'Control sample size'),
      inputs: [num()('n', 'Ölçülen parça sayısı', 'Articles measured')],
      cite: cite('Table 1', 8),
      verified: true,
      figures: ['iso1461-table-1'],
      evaluate: sample,
    },
    {
      id: 'g.local',
      label: T('Yerel kaplama kalınlığı (en düşük referans alan)', 'Local coating thickness (lowest reference area)'),
      help: T(
        'Her referans alanda (≥ 1000 mm²) en az 5 manyetik okuma; ortalaması yerel kalınlıktır. Kenara 10 mm’den yakın ve kesme yüzeylerinde okuma alınmaz. > 2 m² parçalarda en az 3 referans alan.',
        'At least 5 magnetic readings per reference area (≥ 1000 mm²); their mean is the local thickness. No readings within 10 mm of edges or on cut surfaces. Articles > 2 m²: at least 3 reference areas.',
      ),
      inputs: [micrometres('v', 'En düşük yerel kalınlık', 'Lowest local thickness')],
      cite: cite('Table 2 / 3', 10),
      verified: true,
      figures: ['iso1461-table-2', 'iso1461-table-3'],
      evaluate: thickness('local'),
    },
    {
      id: 'g.mean',
      label: T('Ortalama kaplama kalınlığı (parça / numune)', 'Mean coating thickness (article / sample)'),
      inputs: [micrometres('v', 'Ortalama kalınlık', 'Mean thickness')],
      cite: cite('Table 2 / 3', 10),
      verified: true,
      figures: ['iso1461-table-2', 'iso1461-table-3'],
      evaluate: thickness('mean'),
    },
    {
      id: 'g.renov',
      label: T('Kaplanmamış alan onarımı', 'Renovation of uncoated areas'),
      help: T(
        tr`Onarılacak toplam alan ≤ yüzeyin ${shareText(RENOVATION.total / 100)}’i, her alan ≤ ${RENOVATION.each} cm²; onarım kaplaması ≥ yerel değer + ${RENOVATION.more} µm. Daha büyük alanlarda parça yeniden galvanizlenir (anlaşma yoksa).`,
        en`Total area to renovate ≤ ${shareText(RENOVATION.total / 100)} of the surface, each area ≤ ${RENOVATION.each} cm²; renovation coating ≥ local value + ${RENOVATION.more} µm. Larger areas: re-galvanize (unless agreed).`,
      ),
      inputs: [
        pct('total', 'Toplam alan', 'Total area', optional),
        num('cm²')('each', 'En büyük tek alan', 'Largest single area', optional),
        micrometres('thk', 'Onarım kaplaması', 'Renovation coating', optional),
      ],
      cite: { ref: '6.3' },
      verified: true,
      evaluate: renovation,
    },
    ...generalChecks(),
  ],
  tables: {
    'iso1461-table-1': {
      heads: [T('Partideki parça', 'Articles in the lot'), T('Numune', 'Sample')],
      rows: rowsBySize('n', SAMPLES, ({ upTo, value }) => [upTo === value ? T('hepsi', 'all') : value]),
    },
    'iso1461-table-2': thicknessTable(2),
    'iso1461-table-3': thicknessTable(3),
  },
};
