// The seams of storage tanks, from the sizes of tank and plates.
import type { Bilingual } from '#model/language.ts';
import type { CalcSource } from '../calcSource.ts';
import { roundUp } from '../roundUp.ts';

/** In m, the slope in degrees. */
export interface TankSizes {
  /**
   * The outline of the shell. It gives the length around, π·D, and in circularPlateSeams the round
   * floor or roof that the strips must cover.
   */
  diameter: number;
  height: number;
  plateWidth: number;
  plateLength: number;
  /** The number of like tanks. */
  count?: number | undefined;
  bottom?: boolean;
  roof?: boolean;
  /**
   * Read only when there is a roof. Missing, zero or negative counts as flat, and anything above
   * 45 counts as 45.
   */
  roofSlopeDeg?: number | undefined;
}

interface TankSeam {
  id: string;
  label: Bilingual;
  joint: Bilingual;
  /** In m, for one tank. */
  length: number;
  /**
   * How many separate seams add up to the length. Their lengths may differ, as those of the strips
   * in a round floor do.
   */
  pieces: number;
}

export interface TankSeams {
  courses: number;
  platesPerCourse: number;
  /** How high the top course is. */
  lastCourse: number;
  /**
   * These lengths are for one tank, while total is already multiplied by count. Multiplying total
   * again would count the tanks twice.
   */
  seams: TankSeam[];
  /** The length of all seams of all tanks. */
  total: number;
  count: number;
  source: CalcSource;
}

const TANK_SOURCE: CalcSource = {
  title: 'API 650 / EN 14015',
  ref: { tr: 'Kabuk sac dizilimi', en: 'Shell plate layout' },
  note: {
    tr: 'Geometrik hesap: kat sayısı = ⌈H / sac eni⌉, kattaki sac sayısı = ⌈πD / sac boyu⌉. Standartlar dikey dikişlerin katlar arasında şaşırtılmasını ister (API 650 5.1.5.2); şaşırtma toplam boyu değiştirmez. Taban ve çatı düz plan olarak yaklaşık hesaplanır; gerçek sac planına göre düzeltin.',
    en: 'Geometric calculation: courses = ⌈H / plate width⌉, plates per course = ⌈πD / plate length⌉. The codes require vertical seams to be staggered between courses (API 650 5.1.5.2); staggering does not change the total length. Bottom and roof are approximated as a flat plan; correct them to the actual plate layout.',
  },
};

const LAP = { tr: 'Köşe (bindirme)', en: 'Fillet (lap)' };
/**
 * Undefined, NaN, Infinity, zero and negative values all fail, so an unfilled field can't reach a
 * division. As a type guard it also narrows the optional sizes to numbers.
 */
const isPositive = (value: number | undefined): value is number =>
  value !== undefined && Number.isFinite(value) && value > 0;

/** Null without one of the four sizes. */
export function tankSeams(tank: TankSizes): TankSeams | null {
  const { diameter: D, height: H, plateWidth: W, plateLength: L } = tank;
  if (![D, H, W, L].every(isPositive)) return null;
  const around = Math.PI * D;
  // A course that is cut lower still counts as one. With H = 9 and W = 2.5, 3.6 becomes 4 courses,
  // and the last is 9 − 3 · 2.5 = 1.5 high.
  const courses = roundUp(H / W);
  const platesPerCourse = roundUp(around / L);
  const flat = circularPlateSeams(D, W, L);
  const slope = isPositive(tank.roofSlopeDeg) ? Math.min(45, tank.roofSlopeDeg) : 0;

  // Each course has as many vertical seams as plates, and the heights of the courses add up to H,
  // so plates times H is exact even with a lower top course. Rings lie between courses: a single
  // course gives a length of 0.
  const seams: TankSeam[] = [
    {
      id: 'vertical',
      label: { tr: 'Kabuk dikey dikişleri', en: 'Shell vertical seams' },
      joint: { tr: 'Alın (V/X)', en: 'Butt (V/X)' },
      length: platesPerCourse * H,
      pieces: platesPerCourse * courses,
    },
    {
      id: 'circumferential',
      label: { tr: 'Kabuk çevresel (yatay) dikişleri', en: 'Shell circumferential (horizontal) seams' },
      joint: { tr: 'Alın (K/½V/X)', en: 'Butt (K/bevel/X)' },
      length: (courses - 1) * around,
      pieces: courses - 1,
    },
    {
      id: 'shellBottom',
      label: { tr: 'Kabuk–taban köşe kaynağı (iç + dış)', en: 'Shell-to-bottom fillet (inside + outside)' },
      joint: { tr: 'Köşe', en: 'Fillet' },
      length: 2 * around,
      pieces: 2,
    },
  ];
  if (tank.bottom)
    seams.push({
      id: 'bottom',
      label: { tr: 'Taban sacı dikişleri (bindirme, yaklaşık)', en: 'Bottom plate seams (lap, approx.)' },
      joint: LAP,
      ...flat,
    });
  // The flat plan is stretched by 1 / cos of the slope, at 30° by about 1.155. The number of
  // pieces stays that of the plan.
  if (tank.roof)
    seams.push(
      {
        id: 'roof',
        label: { tr: 'Çatı sacı dikişleri (yaklaşık)', en: 'Roof plate seams (approx.)' },
        joint: LAP,
        length: flat.length / Math.cos((slope * Math.PI) / 180),
        pieces: flat.pieces,
      },
      {
        id: 'roofShell',
        label: { tr: 'Çatı–kabuk birleşimi', en: 'Roof-to-shell joint' },
        joint: { tr: 'Köşe', en: 'Fillet' },
        length: around,
        pieces: 1,
      },
    );

  // Rounded to whole tanks and at least one: 2.6 becomes 3, and 0.4 becomes 1, not 0.
  const count = isPositive(tank.count) ? Math.max(1, Math.round(tank.count)) : 1;
  return {
    courses,
    platesPerCourse,
    lastCourse: H - (courses - 1) * W,
    seams,
    total: count * seams.reduce((sum, { length }) => sum + length, 0),
    count,
    source: TANK_SOURCE,
  };
}

/** The seams of a round floor or roof that is laid in parallel strips of plates, in the unit of its sizes. */
export function circularPlateSeams(
  diameter: number,
  width: number,
  plateLength: number,
): { length: number; pieces: number } {
  const seams = { length: 0, pieces: 0 };
  if (![diameter, width, plateLength].every(isPositive)) return seams;
  const rows = roundUp(diameter / width);
  const first = -(rows * width) / 2; // both edges overhang alike
  // The outer strips overhang the circle, so y can exceed the radius. Without the 0 the root would
  // be NaN and spoil the whole sum.
  const chord = (y: number) => 2 * Math.sqrt(Math.max(0, (diameter / 2) ** 2 - y ** 2));
  const add = (length: number, pieces: number) => {
    seams.length += length * pieces;
    seams.pieces += pieces;
  };
  for (let row = 0; row < rows; row++) {
    // The seam to the strip before, so the first strip has none. With a diameter of 10 and a width
    // of 3 there are 4 strips from −6, and the seams at −3, 0 and 3 are 8, 10 and 8 long.
    const along = row > 0 ? chord(first + row * width) : 0;
    if (along > 0) add(along, 1);
    // The plates are counted on the middle line of the strip. In the same example, with plates of
    // 6, the inner strips are 9.54 long and need 2 plates, so one cross seam of 3 each. The outer
    // ones, 4.36 long, need none. In all 32 in 5 pieces.
    const plates = roundUp(chord(first + (row + 0.5) * width) / plateLength);
    add(Math.min(width, diameter), Math.max(0, plates - 1));
  }
  return seams;
}
