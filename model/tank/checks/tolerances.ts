// Measurements of an erected shell, judged by the tank's standard and placed on the drawing.
import type { Vec } from '#model/geometry/geometry.ts';
import type { Bilingual } from '#model/language.ts';
import { placeAt } from '../geometry/ring.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import type { ToleranceKind, ToleranceRecord } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { API_620, API_650, EN_14015, type ToleranceLimit, type ToleranceRules } from './toleranceRules.ts';

/** In the order in which they are offered. */
export const TOL_LABEL: Readonly<Record<ToleranceKind, Bilingual>> = {
  plumb: { tr: 'Düşeylik', en: 'Plumbness' },
  round: { tr: 'Yuvarlaklık (yarıçap)', en: 'Roundness (radius)' },
  peak: { tr: 'Peaking (düşey dikiş)', en: 'Peaking (vertical joint)' },
  band: { tr: 'Banding (yatay dikiş)', en: 'Banding (horizontal joint)' },
  foundLocal: { tr: 'Temel düzlüğü (yerel)', en: 'Foundation level (local)' },
  foundTotal: { tr: 'Temel düzlüğü (tüm çevre)', en: 'Foundation level (total)' },
};

/**
 * Keyed by the standard's own type, so a standard added there does not compile until it has rules
 * here.
 */
const RULES: Readonly<Record<TankDefinition['standard'], ToleranceRules>> = {
  API650: API_650,
  EN14015: EN_14015,
  API620: API_620,
};

/** The verdict on a measured value. A kind that only a newer version knows has no clause. */
export interface ToleranceVerdict extends Partial<ToleranceLimit> {
  /** Absent where there is no limit: the measurement is for information. */
  ok?: boolean;
  standard: string;
}

/**
 * `Object.hasOwn` keeps inherited names such as "toString" from passing as kinds.
 */
const isKnown = (kind: string): kind is ToleranceKind => Object.hasOwn(TOL_LABEL, kind);

type Measurement = Omit<ToleranceRecord, 'id'>;

/**
 * Undefined both for a measurement of the whole shell and for an index that has no course; callers
 * treat the two alike.
 */
const courseOf = ({ courses }: TankLayout, { course }: Measurement) =>
  course === undefined ? undefined : courses[course];

export function evalTolerance(tank: TankDefinition, layout: TankLayout, measurement: Measurement): ToleranceVerdict {
  const { standard, limits } = RULES[tank.standard];
  // Has to come before the lookup in `limits`: an unknown kind has no function there, and calling
  // it would throw.
  if (!isKnown(measurement.kind)) return { standard };
  const course = courseOf(layout, measurement);
  const found = limits[measurement.kind]({ tank, course, height: layout.shellHeight });
  // The clause and the explanation are still handed on, but without `ok`, which the summary counts
  // as information.
  if (found.limit === undefined) return { standard, ...found };
  // The sign is dropped, so -14 fails a limit of 13 just as 14 does. The small allowance keeps a
  // value equal to the limit from failing through floating-point error.
  return { standard, ...found, ok: Math.abs(measurement.value) <= found.limit + 1e-9 };
}

/** Where it is drawn on the developed shell. */
export function tolerancePoint(tank: TankDefinition, layout: TankLayout, measurement: Measurement): Vec {
  const course = courseOf(layout, measurement);
  // The angle is spread over the length of the measured course. Without one the lowest course
  // serves, and in a shell without courses the shell length.
  const length = (course ?? layout.courses[0])?.length ?? layout.shellLength;
  const x = placeAt(measurement.angle, length);
  const { y0, height } = course ?? { y0: 0, height: layout.shellHeight };
  switch (measurement.kind) {
    case 'plumb':
      return { x, y: y0 + height };
    case 'round':
      return { x, y: RULES[tank.standard].roundAt };
    case 'peak':
      return { x, y: y0 + height / 2 };
    case 'band':
      // Banding belongs to a horizontal joint, hence the upper edge of the course. Without a
      // course no joint is named, and the middle of the shell is used.
      return { x, y: course ? y0 + height : height / 2 };
    default:
      return { x, y: 0 };
  }
}

/**
 * `ok`, `nok` and `info` add up to `total`.
 */
export interface ToleranceSummary {
  total: number;
  ok: number;
  nok: number;
  info: number;
}

export function toleranceSummary(tank: TankDefinition, layout: TankLayout): ToleranceSummary {
  const verdicts = (tank.tolerances ?? []).map((measurement) => evalTolerance(tank, layout, measurement).ok);
  // Called without an argument it counts the undefined verdicts. The strict comparison keeps those
  // apart from false.
  const count = (verdict?: boolean) => verdicts.filter((ok) => ok === verdict).length;
  return { total: verdicts.length, ok: count(true), nok: count(false), info: count() };
}
