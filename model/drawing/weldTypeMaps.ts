// How the weld types and processes of one standard are shown in another.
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

const exact = <T extends WeldType>(type: T): TypeMapping<T> => ({ type, approximated: false });
const nearest = <T extends WeldType>(type: T, note: string): TypeMapping<T> => ({ type, approximated: true, note });

// What the target standard has itself is shown as itself; below it stand the types that it lacks.
const ISO_TO_AWS = new Map<string, TypeMapping<AwsWeldType>>([
  ...AWS_WELD_TYPES.map((type) => [type, exact(type)] as const),
  ['steep-flanked-v', nearest('v-groove', 'AWS A2.4 dik yanaklı V sembolü içermez')],
  ['steep-flanked-bevel', nearest('bevel', 'AWS A2.4 dik yanaklı yarım V sembolü içermez')],
  ['r-spot', exact('spot')],
  ['f-spot', exact('spot')],
  ['r-seam', exact('seam')],
  ['f-seam', exact('seam')],
  ['fl-butt', nearest('edge', 'Flanşlı küt kaynak için en yakın AWS sembolü: edge')],
  ['fl-corner', nearest('edge', 'Flanşlı köşe kaynak için en yakın AWS sembolü: edge')],
  ['y-groove', nearest('v-groove', 'AWS Y oluğu için V + kök yüzü kullanır')],
  ['half-y', nearest('bevel', 'AWS yarım Y için bevel + kök yüzü kullanır')],
  ['melt-thru', nearest('back', 'Nüfuziyet için en yakın AWS sembolü: back/backing')],
]);
const AWS_TO_ISO = new Map<string, TypeMapping<IsoWeldType>>([
  ...ISO_WELD_TYPES.map((type) => [type, exact(type)] as const),
  ['spot', nearest('r-spot', 'ISO direnç/ergitme punto ayrımı yapar; proses bilinmiyor')],
  ['seam', nearest('r-seam', 'ISO direnç/ergitme dikiş ayrımı yapar; proses bilinmiyor')],
  ['back', nearest('melt-thru', 'ISO back/backing yerine nüfuziyet sembolü kullanıldı')],
  ['scarf', nearest('bevel', 'ISO 2553 scarf sembolü içermez')],
]);

// Each gives a copy, and nothing for a type that neither standard lists.
export const mapIsoToAws = (type: string): TypeMapping<AwsWeldType> | undefined => copy(ISO_TO_AWS.get(type));
export const mapAwsToIso = (type: string): TypeMapping<IsoWeldType> | undefined => copy(AWS_TO_ISO.get(type));
const copy = <T>(mapping: T | undefined): T | undefined => mapping && { ...mapping };

export function mapToStandard(type: string, standard: SymbolStandard): TypeMapping | undefined {
  return standard === 'ISO2553' ? mapAwsToIso(type) : mapIsoToAws(type);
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
