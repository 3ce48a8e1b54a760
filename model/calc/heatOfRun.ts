import { n } from '#model/typedNumber.ts';
import { arcEnergy, regimeK } from '#model/wps/arcEnergy.ts';

/** A run as it was typed: V, A, mm/min, or mm in s. */
export interface TypedRun {
  /** ISO 4063 number. */
  proc: string;
  regime: string;
  U: string;
  I: string;
  mode: string;
  v: string;
  len: string;
  sec: string;
  k: string;
}

/** In mm/min; NaN without one. */
export function speedOf({ mode, v, len, sec }: TypedRun): number {
  if (mode === 'speed') return n(v);
  const speed = (n(len) * 60) / n(sec);
  return Number.isFinite(speed) ? speed : Number.NaN;
}

/** Arc energy E and heat input Q in kJ/mm, with the thermal efficiency between them. */
export function heatOfRun(run: TypedRun): { E: number; Q: number; k: number } | null {
  const E = arcEnergy(n(run.U), n(run.I), speedOf(run));
  const k = regimeK(run.regime === 'ASME' ? 'ASME' : 'ISO', run.proc, n(run.k));
  return E === null ? null : { E, Q: k * E, k };
}
