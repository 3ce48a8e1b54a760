/*
 * Defines the inspection of steel sand castings by eye against comparators. Each row of the level
 * table becomes one check in castingCheck, and roughness is a further check with its own five
 * levels. Both kinds end in byLevel, which compares the observed level with the ordered one by
 * their places in a list. The lists must therefore run from the least to the most severe level.
 * The printed table is made from the same rows as the checks, so the two cannot drift apart.
 */
import { type Bilingual, inBoth } from '#model/language.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { chosen, num, sel, T } from '../../check/inputs.ts';
import { judged } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { notInTable } from '../../check/missing.ts';
import type {
  CheckDef,
  CheckOutcome,
  InputDef,
  InputOption,
  PrintedTable,
  StandardDef,
  Values,
} from '../../check/standardDef.ts';

/**
 * The place in `levels` is the level less one. Where it is null the table has no comparator, and
 * castingCheck does not offer that level.
 */
interface Category {
  key: string;
  name: Bilingual;
  /** The SCRATA comparators of severity levels 1 to 4; 1 is the least severe. */
  levels: readonly (string | null)[];
}

/** Table 1 of EN 12454. */
// biome-ignore format: one line is one printed row
const EN12454_LEVELS: readonly Category[] = [
  { key: 'inclusions', name: T('Yüzey kalıntıları', 'Surface inclusions'), levels: ['B1', 'B2', 'B4', 'B5'] },
  { key: 'porosity', name: T('Gaz boşlukları', 'Gas porosity'), levels: ['C2', 'C1', 'C3', 'C4'] },
  { key: 'laps', name: T('Katlanma / soğuk birleşme', 'Laps and cold shuts'), levels: ['D1', 'D1', 'D2', 'D5'] },
  { key: 'scabs', name: T('Kabuklanma (scab)', 'Scabs'), levels: [null, null, 'E3', 'E5'] },
  { key: 'inserts', name: T('Destek / maça çivisi (insert)', 'Inserts / chaplets'), levels: [null, null, 'F1', 'F3'] },
  { key: 'welds', name: T('Kaynak bölgeleri', 'Welds'), levels: ['J1', 'J2', 'J3', 'J5'] },
];

/**
 * A row is the category name followed by its four comparators, in line with the five heads.
 */
const TABLE_1: PrintedTable = {
  heads: [T('Kategori', 'Category'), ...['1', '2', '3', '4'].map((level) => T(`Seviye ${level}`, `Level ${level}`))],
  rows: EN12454_LEVELS.map(({ name, levels }) => [name, ...levels]),
};

const cite = citesBehind(0);

/**
 * Leaves the check to the inspector's mark, with a note on what to do.
 */
const NOT_ORDERED = notInTable(T('Siparişte seviye yoksa U/D işaretleyin.', 'If no level is ordered, mark N/A.'));

/**
 * byLevel reads the values under the ids "req" and "obs", so these must stay the same in both
 * places. Both inputs offer the same levels.
 */
const levelInputs = (levels: readonly InputOption[]): InputDef[] => [
  sel('req', 'İstenen seviye', 'Required level', levels),
  sel('obs', 'Gözlenen seviye', 'Observed level', levels),
];

/** An area may be better than ordered, not worse. */
function byLevel(levels: readonly string[], { req = '', obs = '' }: Values, limit: Bilingual): CheckOutcome {
  // These are places in the offered list, not level numbers. Scabs offer only 3 and 4, at places 0
  // and 1, so 3 observed where 4 is required gives 0 <= 1 and passes. An empty or unoffered level
  // gives -1.
  const [required, observed] = [levels.indexOf(req), levels.indexOf(obs)];
  // Has to come before the comparison: with a required place of -1, every observed level would
  // count as worse and fail.
  if (required < 0) return NOT_ORDERED;
  // An equal level passes. The limit is given even while the observation is missing, so the
  // inspector sees what to look for.
  return { verdict: observed < 0 ? 'incomplete' : judged(observed <= required), limit };
}

/**
 * The key becomes part of the check's id, and stored entries are matched to checks by that id.
 * Renaming a key would leave the entries made under it uncounted.
 */
function castingCheck({ key, name, levels }: Category): CheckDef {
  // Drops the levels whose comparator is null but keeps the rest in order, as byLevel needs.
  const offered = ['1', '2', '3', '4'].filter((_, index) => levels[index]);
  // For porosity, "2" leads to index 1 and so to C1. An empty level leads to index -1 and gives
  // undefined.
  const comparator = (level = '') => levels[Number(level) - 1];
  return {
    id: `c.${key}`,
    label: name,
    help: T(
      'Seviye 1 en az şiddetli. Bölge, siparişte belirtilen seviyeye eşit veya daha iyiyse kabul. Kategori siparişte yoksa U/D işaretleyin.',
      'Level 1 is the least severe. An area is acceptable if equal to or better than the ordered level. If the category is not ordered, mark N/A.',
    ),
    inputs: levelInputs(offered.map((id) => ({ id, label: `${id} (${comparator(id)})` }))),
    cite: cite('EN 12454 Table 1, 5.4', 3),
    verified: true,
    figures: ['en12454-table-1'],
    evaluate: (values) => {
      const { req } = values;
      // Made before it is known whether a level was chosen. Without one the text would be
      // meaningless, but byLevel then returns NOT_ORDERED and does not use it.
      const level = `${req} (SCRATA ${comparator(req)})`;
      return byLevel(offered, values, T(`≤ seviye ${level}`, `≤ level ${level}`));
    },
  };
}

/**
 * In rising order of roughness, so that byLevel can compare by place.
 */
const ROUGHNESS = ['1', '2', '3', '4', '5'];

/**
 * The last argument is the choice that holds until another is made: required level 2 alone gives
 * the limit "≤ A2".
 */
const COMPARATOR = sel(
  'cat',
  'Karşılaştırıcı',
  'Comparator',
  [
    ['A', 'A — döküm hali', 'A — as cast'],
    ['H', 'H — taşlanmış', 'H — ground'],
    ['G', 'G — özel işlem', 'G — specially finished'],
  ],
  'A',
);

/**
 * The comparator only changes the limit text, as in "≤ H2". The verdict compares the two level
 * numbers, so both are meant for the same comparator.
 */
const roughness = (values: Values): CheckOutcome =>
  byLevel(
    ROUGHNESS,
    values,
    inBoth(() => `≤ ${chosen(COMPARATOR, values)}${values.req}`),
  );

/**
 * Inspections store this id to find their standard again. The name under `tables` must equal the
 * one in the `figures` of the level checks.
 */
export const EN_12454: StandardDef = {
  id: 'en12454',
  code: 'EN 12454 / EN 1370',
  title: T(
    'Çelik kum dökümlerde görsel muayene ve yüzey pürüzlülüğü (karşılaştırıcılarla)',
    'Visual examination and surface roughness of steel sand castings (comparators)',
  ),
  edition: '1998 / 1996',
  regime: 'EN',
  families: ['casting', 'valve'],
  status: 'ready',
  pdf: 'EN/TAHRIBATSIZ MUAYENELER/GÖRSEL TEST/EN 12454.pdf',
  scope: T(
    'SCRATA / BNIF karşılaştırıcıları; kabul seviyesi siparişte kategori başına belirtilir. Kabuk, hassas ve kokil dökümler kapsam dışı.',
    'SCRATA / BNIF comparators; acceptance level per category in the order. Shell, investment and precision castings excluded.',
  ),
  context: [],
  checks: [
    {
      id: 'c.light',
      label: T(
        'Muayene koşulu: ≥ 350 lx, büyüteçsiz, eğitimli personel',
        'Conditions: ≥ 350 lx, no magnifier, trained personnel',
      ),
      inputs: [num('lx')('lx', 'Aydınlatma', 'Illumination')],
      cite: cite('EN 12454 5.2', 3),
      verified: true,
      // The limit itself passes: 350 is ok, while 349,9, written with a comma, is not.
      evaluate: ({ lx }) => atLeast(lx, 350, 'lx'),
    },
    ...EN12454_LEVELS.map(castingCheck),
    {
      id: 'c.rough',
      label: T('Yüzey pürüzlülüğü (EN 1370, karşılaştırıcı)', 'Surface roughness (EN 1370, comparator)'),
      help: T(
        'SCRATA A = döküm hali, H = taşlanmış, G = özel işlem; seviye 1–5. Karşılaştırıcıyla aynı veya daha düzgünse kabul. EN 1370 sayısal Ra vermez.',
        'SCRATA A = as cast, H = ground, G = specially finished; levels 1–5. Acceptable if the same as or smoother than the comparator. EN 1370 gives no numeric Ra.',
      ),
      inputs: [COMPARATOR, ...levelInputs(ROUGHNESS.map((id) => ({ id, label: id })))],
      cite: cite('EN 1370 4.4', 3),
      verified: true,
      evaluate: roughness,
    },
    ...generalChecks(),
  ],
  tables: { 'en12454-table-1': TABLE_1 },
};
