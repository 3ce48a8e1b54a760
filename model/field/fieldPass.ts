// What was set and measured for one pass of a test weld. Values stay as they were typed: "110-130", "1,2".
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { choice, flagOr, type RecordOf, record, text } from '#model/record.ts';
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
/** What a duplicated pass takes along. */
export const DUPLICATE_KEYS = [...PASS_PARAM_KEYS, 'note'] as const;
type DuplicateKey = (typeof DUPLICATE_KEYS)[number];
const PASS_TEXT_KEYS = [...DUPLICATE_KEYS, 'travel', 'lengthMm', 'arcEnergyJ', 'arcPowerW'] as const;
export type PassTextKey = (typeof PASS_TEXT_KEYS)[number];

export type Side = 'A' | 'B';

const texts = Object.fromEntries(PASS_TEXT_KEYS.map((key) => [key, text])) as Record<PassTextKey, typeof text>;

/** Lengths and speeds are in the session's units, temperatures in °C. */
const fieldPass = record({
  /** From 1, in the order of welding. */
  number: (stored) => (isFiniteNumber(stored) && stored > 0 ? Math.max(1, Math.round(stored)) : 1),
  ...texts,
  /** What it only has from another pass: nobody has typed or measured it here. */
  inherited: (stored) => DUPLICATE_KEYS.filter((key) => Array.isArray(stored) && stored.includes(key)),
  /** The pass's layer in the plan of its side, from 0. */
  layerIdx: (stored) => (isFiniteNumber(stored) && stored >= 0 ? Math.round(stored) : undefined),
  /** Nobody has planned it: it stood ready when the last one was completed. */
  opened: (stored): boolean | undefined => stored === true || undefined,
  /** Absent on side A. */
  side: choice(['B'], undefined),
  timer: normalizeTimer,
  done: flagOr(false),
  /** Stays when the pass is opened again. */
  completedAt: (stored) => (typeof stored === 'string' ? stored : undefined),
});
export interface FieldPass extends RecordOf<typeof fieldPass> {}

export function newPass(number: number, previous?: FieldPass, layerIdx?: number): FieldPass {
  return takeOver(fieldPass.make({ number, ...(layerIdx !== undefined && { layerIdx }) }), PASS_PARAM_KEYS, previous);
}

export const copiedPass = (source: FieldPass): FieldPass => takeOver(newPass(0), DUPLICATE_KEYS, source);

function takeOver(pass: FieldPass, keys: readonly DuplicateKey[], source: FieldPass | undefined): FieldPass {
  const inherited = source ? keys.filter((key) => isTyped(source[key])) : [];
  return { ...pass, ...Object.fromEntries(inherited.map((key) => [key, source?.[key]])), inherited };
}

export const isTyped = (text: string): boolean => text.trim() !== '';
export const inherits = ({ inherited }: FieldPass, key: PassTextKey): boolean => inherited.some((one) => one === key);

/**
 * The stored passes of a session. One without a number gets that of its place. Earlier versions didn't say what a pass has
 * from another one: there it is what repeats the pass before it.
 */
export function normalizePasses(stored: readonly unknown[]): FieldPass[] {
  const passes: FieldPass[] = [];
  for (const one of stored) {
    const { number, inherited } = isRecord(one) ? one : {};
    const [pass, before] = [fieldPass(one), passes.at(-1)];
    passes.push({
      ...pass,
      ...(!(isFiniteNumber(number) && number > 0) && { number: passes.length + 1 }),
      ...(!inherited && {
        inherited: PASS_PARAM_KEYS.filter((key) => isTyped(pass[key]) && pass[key] === before?.[key]),
      }),
    });
  }
  return passes;
}

export const passSide = ({ side }: FieldPass): Side => side ?? 'A';

export function withSide(pass: FieldPass, side: Side): FieldPass {
  const { side: _, ...rest } = pass;
  return side === 'B' ? { ...rest, side } : rest;
}
