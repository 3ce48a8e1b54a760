// What follows from the values of a pass while it is being welded: its time, speed and heat input.
import { isInch } from '#model/lengths.ts';
import { roundTo, shortNumber } from '#model/rounding.ts';
import { arcEnergy, measuredArcEnergy, regimeK } from '#model/wps/arcEnergy.ts';
import { rangeMiddle } from '#model/wps/typedNumbers.ts';
import type { FieldPass } from './fieldPass.ts';
import type { FieldSession } from './fieldSession.ts';
import { elapsedMs } from './passTimer.ts';

export interface PassFigures {
  elapsedMs: number;
  /** cm/min or in/min. */
  travel: number | null;
  /** Nobody typed a speed: it follows from length and time. */
  travelDerived: boolean;
  /** Thermal efficiency. */
  k: number;
  /** kJ/mm or kJ/in. */
  heat: number | null;
  /** It follows from the energy or power that the power source shows. */
  heatMeasured: boolean;
  /** The stopwatch was surely forgotten. */
  longTimer: boolean;
}

export const LONG_PASS_MS = 2 * 60 * 60 * 1000;

/** From a length in mm or inches to cm/min or in/min. */
export function travelFromMeasurement(length: number, ms: number, imperial: boolean): number | null {
  return length > 0 && ms > 0 ? (length / (imperial ? 1 : 10)) * (60_000 / ms) : null;
}

const speedDecimals = (imperial: boolean): number => (imperial ? 2 : 1);

type Session = Pick<FieldSession, 'standard' | 'units'>;

export function computePass({ standard, units }: Session, pass: FieldPass, now: number): PassFigures {
  const imperial = isInch(units);
  const elapsed = elapsedMs(pass.timer, now);
  const length = rangeMiddle(pass.lengthMm);
  const typed = rangeMiddle(pass.travel);
  const travel = typed ?? travelFromMeasurement(length ?? 0, elapsed, imperial);
  const k = regimeK(standard, pass.process, rangeMiddle(pass.efficiency));

  const energyJ = rangeMiddle(pass.arcEnergyJ);
  const measured = measuredArcEnergy({ energyJ, powerW: rangeMiddle(pass.arcPowerW), timeS: elapsed / 1000, length });
  const [volts, amps] = [rangeMiddle(pass.voltage), rangeMiddle(pass.current)];
  // At the speed as it is read and written: whoever works the heat input out from the record comes to the same.
  const speed = typed ?? roundTo(travel ?? 0, speedDecimals(imperial));
  const energy = measured ?? (volts && amps && speed ? arcEnergy(volts, amps, speed * (imperial ? 1 : 10)) : null);
  return {
    elapsedMs: elapsed,
    travel,
    travelDerived: typed === null && travel !== null,
    k,
    heat: energy === null ? null : k * energy,
    heatMeasured: measured !== null,
    longTimer: elapsed > LONG_PASS_MS,
  };
}

/** The speed as procedure records hold it: the typed text, else what follows from length and time. */
export function travelText(session: Session, pass: FieldPass, now: number): string {
  if (pass.travel.trim() !== '') return pass.travel;
  const { travel } = computePass(session, pass, now);
  return travel === null ? '' : shortNumber(travel, speedDecimals(isInch(session.units)));
}

export const longPasses = ({ passes }: Pick<FieldSession, 'passes'>, now: number): number[] =>
  passes.filter(({ timer }) => elapsedMs(timer, now) > LONG_PASS_MS).map(({ number }) => number);

export const donePassCount = ({ passes }: Pick<FieldSession, 'passes'>): number =>
  passes.filter(({ done }) => done).length;
