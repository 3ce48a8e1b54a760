// How the weld types and processes of one standard are shown in another.
import type { Bilingual, Language } from '#model/language.ts';
import {
  AWS_WELD_TYPES,
  type AwsWeldType,
  ISO_WELD_TYPES,
  type IsoWeldType,
  type SymbolStandard,
  type WeldType,
} from './weldSymbol.ts';

export interface TypeMapping<T extends WeldType = WeldType> {
  type: T;
  /** The target standard has no such type; the nearest one stands for it. */
  approximated: boolean;
  note?: string;
}

export const isIsoType = (t: string): t is IsoWeldType => ISO_WELD_TYPES.some((type) => type === t);
export const isAwsType = (t: string): t is AwsWeldType => AWS_WELD_TYPES.some((type) => type === t);

type Entry<T extends WeldType> = { type: T; note?: Bilingual };
const exact = <T extends WeldType>(type: T): [T, Entry<T>] => [type, { type }];
const nearest = <T extends WeldType>(type: T, tr: string, en: string): Entry<T> => ({ type, note: { tr, en } });

// What the target standard has itself is shown as itself; below it stand the types that it lacks.
// biome-ignore format: a table is read by lines
const ISO_TO_AWS = new Map<string, Entry<AwsWeldType>>([
  ...AWS_WELD_TYPES.map(exact),
  ['steep-flanked-v', nearest('v-groove',
    'AWS A2.4 dik yanaklı V sembolü içermez', 'AWS A2.4 has no symbol for a steep-flanked V')],
  ['steep-flanked-bevel', nearest('bevel',
    'AWS A2.4 dik yanaklı yarım V sembolü içermez', 'AWS A2.4 has no symbol for a steep-flanked half V')],
  ['r-spot', { type: 'spot' }],
  ['f-spot', { type: 'spot' }],
  ['r-seam', { type: 'seam' }],
  ['f-seam', { type: 'seam' }],
  ['fl-butt', nearest('edge',
    'Flanşlı küt kaynak için en yakın AWS sembolü: edge', 'Nearest AWS symbol for a flanged butt weld: edge')],
  ['fl-corner', nearest('edge',
    'Flanşlı köşe kaynak için en yakın AWS sembolü: edge', 'Nearest AWS symbol for a flanged corner weld: edge')],
  ['y-groove', nearest('v-groove',
    'AWS Y oluğu için V + kök yüzü kullanır', 'AWS shows a Y groove as V + root face')],
  ['half-y', nearest('bevel',
    'AWS yarım Y için bevel + kök yüzü kullanır', 'AWS shows a half Y as bevel + root face')],
  ['melt-thru', nearest('back',
    'Nüfuziyet için en yakın AWS sembolü: back/backing', 'Nearest AWS symbol for melt-through: back/backing')],
]);
// biome-ignore format: as above
const AWS_TO_ISO = new Map<string, Entry<IsoWeldType>>([
  ...ISO_WELD_TYPES.map(exact),
  ['spot', nearest('r-spot',
    'ISO direnç/ergitme punto ayrımı yapar; proses bilinmiyor',
    'ISO tells resistance from fusion spot welds; the process is not known')],
  ['seam', nearest('r-seam',
    'ISO direnç/ergitme dikiş ayrımı yapar; proses bilinmiyor',
    'ISO tells resistance from fusion seam welds; the process is not known')],
  ['back', nearest('melt-thru',
    'ISO back/backing yerine nüfuziyet sembolü kullanıldı', 'ISO melt-through symbol used for back/backing')],
  ['scarf', nearest('bevel',
    'ISO 2553 scarf sembolü içermez', 'ISO 2553 has no scarf symbol')],
]);

// Nothing for a type that neither standard lists.
export const mapIsoToAws = (type: string, language?: Language): TypeMapping<AwsWeldType> | undefined =>
  mappingOf(ISO_TO_AWS.get(type), language);
export const mapAwsToIso = (type: string, language?: Language): TypeMapping<IsoWeldType> | undefined =>
  mappingOf(AWS_TO_ISO.get(type), language);

function mappingOf<T extends WeldType>(entry: Entry<T> | undefined, language: Language = 'tr') {
  if (!entry?.note) return entry && { type: entry.type, approximated: false };
  return { type: entry.type, approximated: true, note: entry.note[language] };
}

export function mapToStandard(type: string, standard: SymbolStandard, language?: Language): TypeMapping | undefined {
  return standard === 'ISO2553' ? mapAwsToIso(type, language) : mapIsoToAws(type, language);
}

/** ISO 4063 number and AWS abbreviation. The first pair that fits decides. */
export const PROCESS_PAIRS = [
  ['111', 'SMAW'],
  ['114', 'FCAW-S'],
  ['121', 'SAW'],
  ['131', 'GMAW'],
  ['135', 'GMAW'],
  ['136', 'FCAW-G'],
  ['137', 'FCAW-G'],
  ['141', 'GTAW'],
  ['15', 'PAW'],
  ['311', 'OFW'],
  ['21', 'RSW'],
  ['22', 'RSEW'],
  ['23', 'PW'],
  ['78', 'SW'],
] as const;

/** The process as the standard writes it; one that is not listed stays as it was typed. */
export function mapProcess(process: string, standard: SymbolStandard): string {
  const wanted = process.trim().toUpperCase();
  if (standard === 'AWSA2.4') return PROCESS_PAIRS.find(([iso]) => iso === wanted)?.[1] ?? process;
  return PROCESS_PAIRS.find(([, aws]) => aws === wanted)?.[0] ?? process;
}
