// Arc energy and heat input of one operating point, and of the ranges of one parameter row.
import { efficiencyFor } from './processes.ts';
import { parsePair, rangeStart } from './typedNumbers.ts';
import type { Regime } from './wps.ts';

/** kJ per mm for a travel in mm/min, kJ per inch for one in in/min. */
export function arcEnergy(voltage: number, current: number, travelPerMinute: number): number | null {
  if (!(travelPerMinute > 0) || !Number.isFinite(voltage) || !Number.isFinite(current)) return null;
  return (voltage * current * 60) / (travelPerMinute * 1000);
}

/** Only ISO counts the thermal efficiency: a typed one, else that of the process. */
export function regimeK(regime: Regime, process: string, kOverride?: number | null): number {
  if (regime !== 'ISO') return 1;
  return kOverride && kOverride > 0 ? kOverride : efficiencyFor(process);
}

export interface ArcMeasurement {
  energyJ?: number | null;
  powerW?: number | null;
  timeS?: number | null;
  length?: number | null;
}

/** kJ per unit of the length, from a measured energy, else from power and time. */
export function measuredArcEnergy({ energyJ, powerW, timeS, length }: ArcMeasurement): number | null {
  if (!length || !(length > 0)) return null;
  if (energyJ && energyJ > 0) return energyJ / 1000 / length;
  return powerW && timeS && powerW > 0 && timeS > 0 ? (powerW * timeS) / 1000 / length : null;
}

export interface PointHeat {
  value: number;
  k: number;
  unit: 'kJ/mm' | 'kJ/in';
}

/** The heat input of one operating point; the travel is in mm/min or, imperial, in in/min. */
export function pointHeat(
  regime: Regime,
  process: string,
  voltage: number,
  current: number,
  travelPerMinute: number,
  kOverride?: number | null,
  imperial = false,
): PointHeat | null {
  const energy = arcEnergy(voltage, current, travelPerMinute);
  if (energy === null) return null;
  const k = regimeK(regime, process, kOverride);
  return { value: k * energy, k, unit: imperial ? 'kJ/in' : 'kJ/mm' };
}

/**
 * The heat input that typed ranges allow, as the rules judge it; the travel is in cm/min or in/min. The lower end of a
 * range of efficiencies counts for both ends: `heatInput` of a row, which forms show, has the upper one too.
 */
export function heatInputRange(
  regime: Regime,
  process: string,
  current: string,
  voltage: string,
  travel: string,
  efficiency: string,
  imperial = false,
): { min: number; max: number; k: number } | null {
  const [amps, volts, speeds] = [parsePair(current), parsePair(voltage), parsePair(travel)];
  if (!amps || !volts || !speeds) return null;
  const perMinute = imperial ? 1 : 10;
  const k = rangeStart(efficiency);
  const low = pointHeat(regime, process, volts[0], amps[0], speeds[1] * perMinute, k, imperial);
  const high = pointHeat(regime, process, volts[1], amps[1], speeds[0] * perMinute, k, imperial);
  return low && high && { min: low.value, max: high.value, k: low.k };
}
