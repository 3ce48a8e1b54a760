// What an imported list can tell of a weld: the columns of the log, and how a first repair came out.
import type { Bilingual } from '#model/language.ts';
import { parseMethods } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnGroup, WeldColumn } from '#model/weldlog/columns/weldColumn.ts';
import { looksLikeProcess } from '../cells/processes.ts';
import { headerScores } from '../headers/headerScores.ts';
import { type ImportField, withNumbers } from '../headers/importField.ts';
import { COLUMN_NAMES } from './columnNames.ts';
import { METHODS } from './films.ts';

const GROUPS: Readonly<Record<ColumnGroup | 'repairRt', Bilingual>> = {
  id: { tr: 'Kimlik', en: 'Identification' },
  weld: { tr: 'Kaynak', en: 'Welding' },
  material: { tr: 'Malzeme', en: 'Material' },
  heat: { tr: 'Isıl işlem / test', en: 'Heat treatment / tests' },
  ndt: { tr: 'NDT', en: 'NDT' },
  repair: { tr: 'Tamir', en: 'Repair' },
  repairRt: { tr: 'Tamir sonrası RT (R1)', en: 'Repair RT (R1)' },
  test: { tr: 'Basınç testi', en: 'Pressure test' },
  sign: { tr: 'Onay / not', en: 'Sign-off / notes' },
};

/** How lists write a method out in full. */
const IN_FULL: Readonly<Record<string, readonly string[]>> = {
  RT: ['radyografik', 'radyografi', 'radiographic', 'radiography', 'röntgen', 'x-ray'],
  UT: ['ultrasonik', 'ultrasonic', 'ultrason'],
  PT: ['penetrant', 'sıvı penetrant', 'dye penetrant', 'LPI', 'DPI', 'DPT', 'LPT'],
  MT: ['manyetik', 'magnetic', 'manyetik parçacık', 'magnetic particle', 'MPI'],
};

/** What lists call the columns of any method, after its name. */
// biome-ignore format: one line is one column
const OF_METHOD: Readonly<Record<string, readonly string[]>> = {
  result:   ['', 'sonucu', 'durum', 'status', 'durumu', 'a/r', 'acc/rej', 'kabul/red', 'test result', 'test sonucu', 'muayene sonucu', 'inspection result', 'evaluation', 'değerlendirme', 'muayene', 'muayenesi', 'testi', 'testing', 'inspection', 'examination', 'kontrol', 'kontrolü', 'kontrol sonucu', 'film sonucu', 'film result'],
  reportNo: ['rapor', 'report', 'rep no', 'report number', 'rapor numarası', 'test report no', 'muayene rapor no', 'rap no', 'report #'],
  date:     ['tarihi', 'test date', 'test tarihi', 'muayene tarihi', 'inspection date', 'çekim tarihi'],
  defects:  ['kusur', 'defect', 'defects', 'defect type', 'hata tipi', 'hata türü', 'kusur tipi', 'kusur türü', 'hata'],
};

/** "RT rapor no" is "radyografik rapor no" too. */
function namesOfMethod({ key, label }: WeldColumn): string[] {
  const [method = '', field] = key.split('.');
  if (!field) return [];
  const names = (OF_METHOD[field] ?? []).map((name) => `${method} ${name}`.trim());
  const all = [label.tr, label.en, ...names];
  return [...names, ...(IN_FULL[method] ?? []).flatMap((name) => all.map((one) => one.replace(method, () => name)))];
}

const SIZES = `8, 8", 8'', 1 1/2, DN200`;
const HINTS: Readonly<Record<string, Bilingual>> = {
  weldNo: { tr: 'Benzersiz anahtar; zorunlu', en: 'Unique key; required' },
  line: {
    tr: 'Kaynak no ile birlikte anahtar (aynı no farklı hatlarda olabilir)',
    en: 'Key together with weld no (numbers repeat across lines)',
  },
  welders: { tr: 'W12/W15, W12+W15 veya "Kök: W12 Dolgu: W15"', en: 'W12/W15, W12+W15 or "Root: W12 Fill: W15"' },
  ndtRequired: { tr: 'RT, UT, PT, MT … (RT+PT)', en: 'RT, UT, PT, MT … (RT+PT)' },
  diameter: { tr: `Proje birimiyle: ${SIZES} → sayı`, en: `In project unit: ${SIZES} → number` },
};

const VALUE_HINTS: Readonly<Record<string, ImportField['valueHint']>> = {
  date: 'date',
  ndtRequired: 'method',
  ndtResult: 'verdict',
  process: 'process',
};

/** A bare "Yöntem" is either of these. */
const SUITS: Readonly<Record<string, ImportField['suits']>> = {
  process: looksLikeProcess,
  ndtRequired: (text) => parseMethods(text).length > 0 || /^\s*vt\s*$/i.test(text), // VT is always asked for
};

/** What else changes with a value. The RT of the first repair has fields of its own. */
const FILLS: Readonly<Record<string, readonly string[]>> = {
  welders: ['welderRoot', 'welderFill', 'welderCap'],
  welderRoot: ['welders'],
  welderFill: ['welders'],
  welderCap: ['welders'],
  ndtResult: ['ndtRequired'],
  // A list of results names the examination of each.
  ndtRequired: ['vt', ...METHODS.map((method) => `${method}.result`)],
  repair: ['vt', 'ndtResult'],
};

/** Also those that are picked from a list, such as the methods. */
const CHOSEN: readonly WeldColumn['editor'][] = ['select', 'methods'];

function fieldOf(column: WeldColumn): ImportField {
  const { key, label, type, group, level, editor } = column;
  const [hint, valueHint, fills] = [HINTS[key], VALUE_HINTS[key], FILLS[key]];
  const kind = type ?? (CHOSEN.includes(editor) ? 'enum' : undefined);
  return {
    ...{
      key,
      label,
      aliases: withNumbers([...(COLUMN_NAMES[key] ?? []), ...namesOfMethod(column)]),
      group: GROUPS[group],
    },
    ...(kind && { type: kind }),
    ...(key === 'weldNo' && { required: true }),
    ...(SUITS[key] && { suits: SUITS[key] }),
    ...(level === 'full' && { advanced: true }),
    ...(hint && { hint }),
    ...(valueHint && { valueHint }),
    ...(fills && { fills }),
  };
}

const repairField = (
  key: string,
  tr: string,
  en: string,
  type: ImportField['type'],
  aliases: readonly string[],
): ImportField => ({
  ...{ key, label: { tr, en }, aliases, group: GROUPS.repairRt, advanced: true, fills: ['repair'] },
  ...(type && { type }),
});

// biome-ignore format: one line is one field
const REPAIR_FIELDS: readonly ImportField[] = [
  repairField('R1.RT.reportNo', 'Tamir RT rapor no', 'Repair RT report no', undefined, ['repair rt report no', 'tamir rt rapor no', 'tamir film rapor no', 'r1 rt rapor no', 'repair rt rapor no', 'repair report no', 'tamir rapor no']),
  repairField('R1.RT.date', 'Tamir RT tarihi', 'Repair RT date', 'date', ['repair rt date', 'tamir rt tarihi', 'r1 date', 'r1 rt tarihi', 'repair date?', 'tamir tarihi?']),
  repairField('R1.RT.result', 'Tamir RT sonuç', 'Repair RT result', 'enum', ['repair rt result', 'tamir rt sonuç', 'tamir film sonucu', 'r1 result', 'r1 rt sonuç', 'repair result', 'tamir sonucu', 'tamir sonrası rt sonucu']),
  repairField('R1.RT.defects', 'Tamir RT kusur', 'Repair RT defects', undefined, ['repair rt defects', 'tamir rt hata', 'tamir hata yeri']),
  repairField('R1.welders', 'Tamir kaynakçısı', 'Repair welder', undefined, ['repair welder', 'repaired by', 'tamir eden', 'tamiri yapan', 'repair welder no', 'repair welder id', 'tamir kaynakçı no', 'r welder', 'r.welder', 'tamir kaynakçısı', 'tamir kaynakçı', 'repair rt r.welder', 'repair rt tamir kaynakçısı']),
];

/** The columns that the log's own sheets have, and nobody can type. */
export const READ_ONLY: readonly WeldColumn[] = COLUMNS.filter(({ set }) => !set);

export const WELDLOG_FIELDS: readonly ImportField[] = [
  ...COLUMNS.filter(({ set }) => set).map(fieldOf),
  ...REPAIR_FIELDS,
];

export const VERDICT_FIELDS: ReadonlySet<string> = new Set(
  WELDLOG_FIELDS.map(({ key }) => key).filter((key) => /^vt$|result$|verdict$/i.test(key) && key !== 'hardnessResult'),
);

/** How well a header names a field: 0 where it says nothing of it. */
export const scoreOf = (header: string, field: string): number =>
  headerScores(header, WELDLOG_FIELDS).get(WELDLOG_FIELDS.findIndex(({ key }) => key === field)) ?? 0;
