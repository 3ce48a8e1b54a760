// One hardness in the other scales, for steels that are not austenitic.
import type { CalcSource } from '../calcSource.ts';

export const HARDNESS_SCALES = ['HV', 'HBW', 'HRC', 'HRB'] as const;
export type HardnessScale = (typeof HARDNESS_SCALES)[number];

const _ = undefined;

// ASTM E140, Table 1.
// biome-ignore format: one line is one printed row
const HRC_ROWS: readonly (readonly [HRC: number, HV: number, HBW: number | undefined])[] = [
  [68, 940, _],
  [67, 900, _],
  [66, 865, _],
  [65, 832, 739],
  [64, 800, 722],
  [63, 772, 705],
  [62, 746, 688],
  [61, 720, 670],
  [60, 697, 654],
  [59, 674, 634],
  [58, 653, 615],
  [57, 633, 595],
  [56, 613, 577],
  [55, 595, 560],
  [54, 577, 543],
  [53, 560, 525],
  [52, 544, 512],
  [51, 528, 496],
  [50, 513, 481],
  [49, 498, 469],
  [48, 484, 455],
  [47, 471, 443],
  [46, 458, 432],
  [45, 446, 421],
  [44, 434, 409],
  [43, 423, 400],
  [42, 412, 390],
  [41, 402, 381],
  [40, 392, 371],
  [39, 382, 362],
  [38, 372, 353],
  [37, 363, 344],
  [36, 354, 336],
  [35, 345, 327],
  [34, 336, 319],
  [33, 327, 311],
  [32, 318, 301],
  [31, 310, 294],
  [30, 302, 286],
  [29, 294, 279],
  [28, 286, 271],
  [27, 279, 264],
  [26, 272, 258],
  [25, 266, 253],
  [24, 260, 247],
  [23, 254, 243],
  [22, 248, 237],
  [21, 243, 231],
  [20, 238, 226],
];

// ASTM E140, Table 2: HV is HBW too.
// biome-ignore format: one line is one printed row
const HRB_ROWS: readonly (readonly [HRB: number, HV: number])[] = [
  [100, 240],
  [98, 228],
  [96, 216],
  [94, 205],
  [92, 195],
  [90, 185],
  [88, 176],
  [86, 169],
  [84, 162],
  [82, 156],
  [80, 150],
  [78, 144],
  [76, 139],
  [74, 135],
  [72, 130],
  [70, 125],
  [65, 116],
  [60, 107],
];

export const HARDNESS_SOURCE: CalcSource = {
  title: 'ASTM E140 / ISO 18265',
  ref: 'Table 1, Table 2',
  note: {
    tr: 'Dönüşüm yaklaşıktır ve östenitik olmayan çelikler için geçerlidir; satırlar arasındaki değerler doğrusal enterpolasyonla bulunur. Paslanmaz ve östenitik çelikler, yüzeyi sertleştirilmiş parçalar ve demir dışı metaller için geçerli değildir. Çekme dayanımı Rm ≈ 3,3·HV yaklaşıktır (ISO 18265 Ek A, ±%10).',
    en: 'The conversion is approximate and holds for non-austenitic steels; values between rows are interpolated linearly. Not valid for stainless or austenitic steels, case-hardened surfaces or non-ferrous metals. The tensile strength Rm ≈ 3.3·HV is approximate (ISO 18265 Annex A, ±10 %).',
  },
};

type HardnessRow = { HV: number } & { [Scale in HardnessScale]?: number | undefined };

const ROWS: readonly HardnessRow[] = [
  ...HRC_ROWS.map(([HRC, HV, HBW]) => ({ HV, HBW, HRC })),
  ...HRB_ROWS.map(([HRB, HV]) => ({ HV, HBW: HV, HRB })),
].sort((one, other) => one.HV - other.HV);
const [SOFTEST = 0, HARDEST = 0] = [ROWS[0]?.HV, ROWS.at(-1)?.HV];

type Point = readonly [x: number, y: number];

const pointsOf = (from: HardnessScale, to: HardnessScale): readonly Point[] =>
  ROWS.flatMap(({ [from]: x, [to]: y }): Point[] => (x === undefined || y === undefined ? [] : [[x, y]])).sort(
    ([one], [other]) => one - other,
  );

const SLACK = 1e-9;

/** On the straight lines between the points, which are in rising order. None before the first and after the last. */
function interp(points: readonly Point[], x: number): number | undefined {
  for (const [index, [right, end]] of points.entries()) {
    const [left, start] = points[index - 1] ?? [right, end];
    if (left - SLACK <= x && x <= right + SLACK)
      return right === left ? start : start + ((end - start) * (x - left)) / (right - left);
  }
  return undefined;
}

function toHv(scale: HardnessScale, value: number): number | undefined {
  if (scale === 'HV') return SOFTEST <= value && value <= HARDEST ? value : undefined;
  return interp(pointsOf(scale, 'HV'), value);
}

export interface Hardness extends HardnessRow {
  /** The tensile strength that goes with it, in MPa. */
  rm: number;
}

/** None outside the table. A scale that doesn't reach so far is left out. */
export function convertHardness(scale: HardnessScale, value: number): Hardness | undefined {
  const HV = toHv(scale, value);
  if (HV === undefined) return undefined;
  const inScale = (to: HardnessScale) => interp(pointsOf('HV', to), HV);
  return { HV, HBW: inScale('HBW'), HRC: inScale('HRC'), HRB: inScale('HRB'), rm: 3.3 * HV };
}
