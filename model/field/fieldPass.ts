// What was set and measured for one pass of a test weld. Values stay as they were typed: "110-130", "1,2".
import { isFiniteNumber } from '../read.ts';
import { choice, flagOr, type RecordOf, record, text } from '../record.ts';
import { normalizeTimer } from './passTimer.ts';

/** The welding parameters. A new pass takes them from the one before it. */
export const PASS_PARAM_KEYS = [
  'process',
  'filler',
  'wireDia',
  'polarity',
  'transfer',
  'current',
  'voltage',
  'wireSpeed',
  'preheat',
  'interpass',
  'efficiency',
] as const;
export type PassParamKey = (typeof PASS_PARAM_KEYS)[number];
/** What a duplicated pass takes along. */
export const DUPLICATE_KEYS = [...PASS_PARAM_KEYS, 'note'] as const;
export const PASS_TEXT_KEYS = [...DUPLICATE_KEYS, 'travel', 'lengthMm', 'arcEnergyJ', 'arcPowerW'] as const;
export type PassTextKey = (typeof PASS_TEXT_KEYS)[number];

export type Side = 'A' | 'B';

const texts = Object.fromEntries(PASS_TEXT_KEYS.map((key) => [key, text])) as Record<PassTextKey, typeof text>;

/** Lengths and speeds are in the session's units, temperatures in °C. */
const fieldPass = record({
  /** From 1, in the order of welding. */
  number: (stored) => (isFiniteNumber(stored) && stored > 0 ? Math.max(1, Math.round(stored)) : 1),
  ...texts,
  /** Of its side's plan, from 0. */
  layerIdx: (stored) => (isFiniteNumber(stored) && stored >= 0 ? Math.round(stored) : undefined),
  /** Absent on side A. */
  side: choice(['B'], undefined),
  timer: normalizeTimer,
  done: flagOr(false),
  /** Stays when the pass is opened again. */
  completedAt: (stored) => (typeof stored === 'string' ? stored : undefined),
});
export interface FieldPass extends RecordOf<typeof fieldPass> {}

export function newPass(number: number, previous?: FieldPass, layerIdx?: number): FieldPass {
  const taken = PASS_PARAM_KEYS.map((key) => [key, previous?.[key] ?? '']);
  return fieldPass.make({ number, ...Object.fromEntries(taken), ...(layerIdx !== undefined && { layerIdx }) });
}

/** The stored passes of a session. One without a number gets that of its place. */
export const normalizePasses = (stored: readonly unknown[]): FieldPass[] =>
  stored.map((one, place) => {
    const pass = fieldPass(one);
    const number = (one as { number?: unknown } | null)?.number;
    return isFiniteNumber(number) && number > 0 ? pass : { ...pass, number: place + 1 };
  });

export const passSide = ({ side }: FieldPass): Side => side ?? 'A';

export function withSide(pass: FieldPass, side: Side): FieldPass {
  const { side: _, ...rest } = pass;
  return side === 'B' ? { ...rest, side } : rest;
}
