// What an imported list can tell of a weld: the columns of the log, and how a first repair came out.
import type { Bilingual } from '../../language.ts';
import { COLUMNS } from '../../weldlog/columns/columns.ts';
import type { ColumnGroup, WeldColumn } from '../../weldlog/columns/weldColumn.ts';
import type { ImportField } from '../headers/importField.ts';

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

/** Lists often tell of one side of the weld alone, or of both under the same name. */
// biome-ignore format: one line is one field
const SIDE = {
  heat: ['heat', 'heat no', 'heat number', 'material heat no', 'isı no', 'isı numarası', 'malzeme ısı no', 'şarj', 'şarj no', 'döküm', 'döküm no'],
  cert: ['mtc', 'mtr', 'cert no', 'certificate', 'certificate no', 'material certificate', 'mill certificate', 'sertifika', 'sertifika no', 'malzeme sertifikası'],
};

/** Besides those by which the column itself is known. */
// biome-ignore format: one line is one field
const ALIASES: Readonly<Record<string, readonly string[]>> = {
  weldNo:        ['joint no', 'joint number', 'weld id', 'kaynak numarası', 'kaynak no.', 'dikiş', 'weld no.', 'joint id', 'jt no', 'seam no', 'bağlantı no'],
  line:          ['hat no', 'weld map no', 'kaynak plan no', 'drawing', 'drawing number', 'izometri no', 'iso dwg', 'line number', 'çizim numarası', 'dwg', 'dwg no', 'resim no', 'boru hattı no', 'pipeline no'],
  date:          ['date welded', 'welded on', 'kaynak yapım tarihi', 'kaynatma tarihi'],
  wps:           ['welding procedure', 'welding procedure specification', 'kaynak prosedür şartnamesi', 'kpş'],
  welders:       ['welder id', 'welder', 'sicil', 'sicil no', 'kaynakçı sicil', 'welder no.', 'kaynakçı damgası', 'stamp no'],
  welderRoot:    ['root pass welder', 'welder id root', 'kök paso kaynakçısı'],
  welderFill:    ['filling welder', 'hot pass welder', 'welder id fill', 'dolgu paso kaynakçısı'],
  welderCap:     ['capping welder', 'cap pass welder', 'welder id cap', 'kapak paso kaynakçısı'],
  diameter:      ['diameter (inch)', 'çap (inç)', 'pipe size', 'boru çapı', 'od (mm)', 'nominal size', 'anma çapı', 'dış çap'],
  thickness:     ['et', 'et kal.', 'thickness (mm)', 'kalınlık (mm)', 'et kalınlığı (mm)', 'wall'],
  material:      ['material type', 'material spec', 'malzeme cinsi', 'malzeme kalitesi', 'malzeme sınıfı', 'ana malzeme', 'ana metal'],
  weldType:      ['kaynak türü', 'kaynak şekli', 'birleşim türü', 'birleştirme tipi', 'bağlantı tipi'],
  vt:            ['göz kontrol', 'gözle kontrol'],
  ndtPercent:    ['ndt percentage', 'muayene oranı'],
  ndtResult:     ['nde result', 'accept/reject', 'acc/rej', 'kabul/red', 'kabul/ret'],
  note:          ['açıklamalar', 'remarks', 'notlar', 'aciklamalar', 'comments', 'düşünceler', 'observations'],
  area:          ['zone'],
  testPackage:   ['tp no'],
  lineClass:     ['pipe class'],
  process:       ['welding proses', 'kaynak yöntemi', 'proses', 'welding process', 'weld process', 'kaynak metodu', 'kaynak usulü'],
  // Of two columns with the same name, the first tells of the one side, the second of the other.
  heat1:         [...SIDE.heat, 'heat number 1', 'part 1 heat no', 'isı numarası 1', 'şarj no 1', '1. parça ısı no', 'heat no parça 1', 'ısı no parça 1', 'döküm no parça 1'],
  heat2:         [...SIDE.heat, 'heat number 2', 'part 2 heat no', 'isı numarası 2', 'şarj no 2', '2. parça ısı no', 'heat no parça 2', 'ısı no parça 2', 'döküm no parça 2'],
  cert1:         [...SIDE.cert, 'certificate no 1'],
  cert2:         [...SIDE.cert, 'certificate no 2'],
  filler:        ['filler material', 'welding consumable', 'elektrod', 'kaynak teli', 'dolgu teli', 'ilave metal'],
  fillerBatch:   ['filler heat no', 'electrode heat no', 'electrode batch no', 'consumable batch no', 'elektrod lot no', 'elektrot lot no', 'elektrot parti no', 'elektrot şarj no', 'dolgu şarj no', 'tel şarj no', 'dolgu teli ısı no'],
  preheat:       ['preheat temperature', 'preheat temp', 'ön tavlama', 'ön tav sıcaklığı', 'ön ısıtma sıcaklığı'],
  interpass:     ['interpass temperature', 'pasolar arası sıcaklık', 'paso arası sıcaklık'],
  pwhtRequired:  ['heat treatment', 'post weld heat treatment', 'gerilim giderme'],
  pwhtReport:    ['heat treatment no', 'heat treatment report no', 'ısıl işlem no', 'ısıl işlem rapor no', 'ısıl işlem raporu'],
  pwhtDate:      ['heat treatment date', 'ısıl işlem tarihi'],
  pressureTest:  ['hydrostatic test', 'hidrotest', 'hidrostatik test'],
  pressureTestDate: ['hydrostatic test date', 'hidrotest tarihi', 'hidrostatik test tarihi'],
  pressureTestReport: ['hydrostatic test report', 'hidrotest rapor no', 'hidrostatik test rapor no'],
  qcSign:        ['kalite kontrol', 'kontrol eden'],
  clientSign:    ['işveren'],
  'RT.result':   ['RT sonuç', 'RT result', 'radyografi sonucu'],
  'RT.reportNo': ['RT rapor no', 'RT report no', 'film rapor no'],
  'RT.date':     ['RT tarihi', 'RT date', 'çekim tarihi'],
  'RT.defects':  ['RT hata sınıflandırması ve yeri', 'hata sınıflandırması ve yeri', 'RT hata', 'RT hata yeri', 'RT kusur yeri'],
};

/** How lists write a method out in full. */
const IN_FULL: Readonly<Record<string, readonly string[]>> = {
  RT: ['radyografik', 'radyografi', 'radiographic', 'radiography', 'röntgen', 'x-ray'],
  UT: ['ultrasonik', 'ultrasonic', 'ultrason'],
  PT: ['penetrant', 'sıvı penetrant', 'dye penetrant', 'LPI', 'DPI'],
  MT: ['manyetik', 'magnetic', 'manyetik parçacık', 'magnetic particle', 'MPI'],
};

/** "RT rapor no" is "radyografik rapor no" too. */
function inFull({ key, label, aliases = [] }: WeldColumn): string[] {
  const [method = '', field] = key.split('.');
  if (!field) return [];
  const names = [label.tr, label.en, ...aliases];
  return (IN_FULL[method] ?? []).flatMap((name) => names.map((one) => one.replace(method, () => name)));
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

const VALUE_HINTS: Readonly<Record<string, ImportField['valueHint']>> = { date: 'date', ndtResult: 'verdict' };

/** What else changes with a value. The RT of the first repair has fields of its own. */
const FILLS: Readonly<Record<string, readonly string[]>> = {
  welders: ['welderRoot', 'welderFill', 'welderCap'],
  welderRoot: ['welders'],
  welderFill: ['welders'],
  welderCap: ['welders'],
  ndtResult: ['ndtRequired'],
  repair: ['vt', 'ndtResult'],
  'RT.result': ['R1.RT.result'],
  'RT.reportNo': ['R1.RT.reportNo'],
  'RT.date': ['R1.RT.date'],
  'RT.defects': ['R1.RT.defects'],
};

/** Also those that are picked from a list, such as the methods. */
const CHOSEN: readonly WeldColumn['editor'][] = ['select', 'methods'];

function fieldOf(column: WeldColumn): ImportField {
  const { key, label, type, aliases = [], group, level, editor } = column;
  const [hint, valueHint, fills] = [HINTS[key], VALUE_HINTS[key], FILLS[key]];
  const kind = type ?? (CHOSEN.includes(editor) ? 'enum' : undefined);
  return {
    ...{ key, label, aliases: [...aliases, ...(ALIASES[key] ?? []), ...inFull(column)], group: GROUPS[group] },
    ...(kind && { type: kind }),
    ...(key === 'weldNo' && { required: true }),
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
export const REPAIR_FIELDS: readonly ImportField[] = [
  repairField('R1.RT.reportNo', 'Tamir RT rapor no', 'Repair RT report no', undefined, ['repair rt report no', 'tamir rt rapor no', 'r1 rt rapor no', 'repair rt rapor no', 'repair report no', 'tamir rapor no']),
  repairField('R1.RT.date', 'Tamir RT tarihi', 'Repair RT date', 'date', ['repair rt date', 'tamir rt tarihi', 'r1 rt tarihi', 'repair date', 'tamir tarihi']),
  repairField('R1.RT.result', 'Tamir RT sonuç', 'Repair RT result', 'enum', ['repair rt result', 'tamir rt sonuç', 'r1 rt sonuç', 'repair result', 'tamir sonucu']),
  repairField('R1.RT.defects', 'Tamir RT kusur', 'Repair RT defects', undefined, ['repair rt defects', 'tamir rt hata', 'tamir hata yeri']),
  repairField('R1.welders', 'Tamir kaynakçısı', 'Repair welder', undefined, ['repair welder', 'r welder', 'r.welder', 'tamir kaynakçısı', 'tamir kaynakçı', 'repair rt r.welder', 'repair rt tamir kaynakçısı']),
];

/** Those that the log's own sheets have, and nobody can type. */
export const READ_ONLY: readonly WeldColumn[] = COLUMNS.filter(({ set }) => !set);

export const WELDLOG_FIELDS: readonly ImportField[] = [
  ...COLUMNS.filter(({ set }) => set).map(fieldOf),
  ...REPAIR_FIELDS,
];
