// Steel pipe by nominal size and schedule.
import type { Bilingual } from '#model/language.ts';

/** In the order in which they are offered. */
// biome-ignore format: as in the table below
export const SCHEDULES = [
  '5S', '10S', '10', '20', '30', '40', 'STD', '40S', '60', '80', 'XS', '80S', '100', '120', '140', '160', 'XXS',
] as const;

export interface PipeSize {
  /** Inches: "2", "3/4" or "1-1/2". */
  nps: string;
  dn: number;
  /** Outside diameter (mm). */
  od: number;
  /** The same in inches as the standard prints it: neither is converted from the other. */
  odInches: number;
  /** Nominal wall thickness (mm) of the schedules that the size has. */
  walls: ReadonlyMap<string, number>;
}

const _ = undefined;
type Row = [nps: string, dn: number, od: number, odInches: number, ...walls: (number | undefined)[]];

// ASME B36.10M, Table 1, and for the S schedules ASME B36.19M: sizes and walls in mm.
// biome-ignore format: one line is one printed row
const ROWS: Row[] = [
   // NPS     DN     OD     in    5S   10S    10    20     30     40   STD   40S     60     80     XS    80S    100    120    140    160    XXS
  ['1/2',    15,  21.3,   0.84, 1.65, 2.11, 2.11,    _,     _,  2.77, 2.77, 2.77,     _,  3.73,  3.73,  3.73,     _,     _,     _,  4.78,  7.47],
  ['3/4',    20,  26.7,   1.05, 1.65, 2.11, 2.11,    _,     _,  2.87, 2.87, 2.87,     _,  3.91,  3.91,  3.91,     _,     _,     _,  5.56,  7.82],
  ['1',      25,  33.4,  1.315, 1.65, 2.77, 2.77,    _,     _,  3.38, 3.38, 3.38,     _,  4.55,  4.55,  4.55,     _,     _,     _,  6.35,  9.09],
  ['1-1/4',  32,  42.2,   1.66, 1.65, 2.77, 2.77,    _,     _,  3.56, 3.56, 3.56,     _,  4.85,  4.85,  4.85,     _,     _,     _,  6.35,   9.7],
  ['1-1/2',  40,  48.3,    1.9, 1.65, 2.77, 2.77,    _,     _,  3.68, 3.68, 3.68,     _,  5.08,  5.08,  5.08,     _,     _,     _,  7.14, 10.15],
  ['2',      50,  60.3,  2.375, 1.65, 2.77, 2.77,    _,     _,  3.91, 3.91, 3.91,     _,  5.54,  5.54,  5.54,     _,     _,     _,  8.74, 11.07],
  ['2-1/2',  65,    73,  2.875, 2.11, 3.05, 3.05,    _,     _,  5.16, 5.16, 5.16,     _,  7.01,  7.01,  7.01,     _,     _,     _,  9.53, 14.02],
  ['3',      80,  88.9,    3.5, 2.11, 3.05, 3.05,    _,     _,  5.49, 5.49, 5.49,     _,  7.62,  7.62,  7.62,     _,     _,     _, 11.13, 15.24],
  ['4',     100, 114.3,    4.5, 2.11, 3.05, 3.05,    _,     _,  6.02, 6.02, 6.02,     _,  8.56,  8.56,  8.56,     _, 11.13,     _, 13.49, 17.12],
  ['5',     125, 141.3,  5.563, 2.77,  3.4,  3.4,    _,     _,  6.55, 6.55, 6.55,     _,  9.53,  9.53,  9.53,     _,  12.7,     _, 15.88, 19.05],
  ['6',     150, 168.3,  6.625, 2.77,  3.4,  3.4,    _,     _,  7.11, 7.11, 7.11,     _, 10.97, 10.97, 10.97,     _, 14.27,     _, 18.26, 21.95],
  ['8',     200, 219.1,  8.625, 2.77, 3.76, 3.76, 6.35,  7.04,  8.18, 8.18, 8.18, 10.31,  12.7,  12.7,  12.7, 15.09, 18.26, 20.62, 23.01, 22.23],
  ['10',    250, 273.1,  10.75,  3.4, 4.19, 4.19, 6.35,   7.8,  9.27, 9.27, 9.27,  12.7, 15.09,  12.7,  12.7, 18.26, 21.44,  25.4, 28.58,  25.4],
  ['12',    300, 323.8,  12.75, 3.96, 4.57, 4.57, 6.35,  8.38, 10.31, 9.53, 9.53, 14.27, 17.48,  12.7,  12.7, 21.44,  25.4, 28.58, 33.32,  25.4],
  ['14',    350, 355.6,     14, 3.96, 4.78, 6.35, 7.92,  9.53, 11.13, 9.53,    _, 15.09, 19.05,  12.7,     _, 23.83, 27.79, 31.75, 35.71,     _],
  ['16',    400, 406.4,     16, 4.19, 4.78, 6.35, 7.92,  9.53,  12.7, 9.53,    _, 16.66, 21.44,  12.7,     _, 26.19, 30.96, 36.53, 40.49,     _],
  ['18',    450,   457,     18, 4.19, 4.78, 6.35, 7.92, 11.13, 14.27, 9.53,    _, 19.05, 23.83,  12.7,     _, 29.36, 34.93, 39.67, 45.24,     _],
  ['20',    500,   508,     20, 4.78, 5.54, 6.35, 9.53,  12.7, 15.09, 9.53,    _, 20.62, 26.19,  12.7,     _, 32.54,  38.1, 44.45, 50.01,     _],
  ['24',    600,   610,     24, 5.54, 6.35, 6.35, 9.53, 14.27, 17.48, 9.53,    _, 24.61, 30.96,  12.7,     _, 38.89, 46.02, 52.37, 59.54,     _],
];

export const PIPE_SIZES: readonly PipeSize[] = ROWS.map(([nps, dn, od, odInches, ...walls]) => ({
  nps,
  dn,
  od,
  odInches,
  walls: new Map(
    SCHEDULES.flatMap((schedule, i) => {
      const wall = walls[i];
      return wall === undefined ? [] : [[schedule, wall]];
    }),
  ),
}));
export const NPS_LIST: readonly string[] = PIPE_SIZES.map(({ nps }) => nps);

/** Where the sizes come from, for those who read them. */
export const PIPE_SOURCE: { title: string; ref: string; note: Bilingual } = {
  title: 'ASME B36.10M / ASME B36.19M',
  ref: 'Table 1',
  note: {
    tr: 'Dış çap ve nominal et kalınlıkları. "S" serileri (5S, 10S, 40S, 80S) paslanmaz boru için B36.19M\'dendir. Birim kütle: 0,02466·(OD − t)·t kg/m (karbon çeliği, 7,85 g/cm³). İmalat toleransı (ör. ASTM A106/A312: et −%12,5) ayrıca uygulanır.',
    en: 'Outside diameter and nominal wall thickness. "S" series (5S, 10S, 40S, 80S) are from B36.19M for stainless pipe. Mass per length: 0.02466·(OD − t)·t kg/m (carbon steel, 7.85 g/cm³). Mill tolerance (e.g. ASTM A106/A312: wall −12.5 %) applies separately.',
  },
};

/** The size as people write it: "2", 'NPS 1-1/2"', "DN 80". A bare number is first taken as inches. */
export function findPipe(key: string): PipeSize | undefined {
  const [, isDn, size] = /^(?:(DN)|NPS)?\s*(.*)$/i.exec(key.replace(/["″]/g, '').trim()) ?? [];
  const inches = isDn ? undefined : PIPE_SIZES.find(({ nps }) => nps === size);
  return inches ?? PIPE_SIZES.find(({ dn }) => String(dn) === size);
}

/** "2-1/2" is 2.5. */
function inchesOf(nps: string): number {
  const [, whole = 0, part, parts] = /^(?:(\d+)-)?(\d+)\/(\d+)$/.exec(nps) ?? [];
  return part ? Number(whole) + Number(part) / Number(parts) : Number(nps);
}
const OD_OF_INCHES = new Map(PIPE_SIZES.map(({ nps, od }) => [inchesOf(nps), od]));

/** The outside diameter (mm) of a nominal size in inches; beyond the table the size itself. */
export const npsToOd = (inches: number): number => OD_OF_INCHES.get(inches) ?? inches * 25.4;

/** Lengths in mm unless named, not rounded. */
export interface PipeDimensions {
  nps: string;
  dn: number;
  od: number;
  odInches: number;
  wall: number;
  id: number;
  /** The mass of a pipe of carbon steel (kg/m). */
  massPerM: number;
  circumference: number;
  schedule: string;
}

/** None when the size has no such schedule. */
export function pipeDims(key: string, schedule: string): PipeDimensions | undefined {
  const pipe = findPipe(key);
  const wall = pipe?.walls.get(schedule);
  if (!pipe || wall === undefined) return undefined;
  const { nps, dn, od, odInches } = pipe;
  return {
    nps,
    dn,
    od,
    odInches,
    wall,
    id: od - 2 * wall,
    massPerM: 0.02466 * (od - wall) * wall,
    circumference: Math.PI * od,
    schedule,
  };
}
