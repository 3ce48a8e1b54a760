import type { CheckDef, CheckOutcome, Values, Verdict } from './standardDef.ts';

/** From best to worst. */
export const RANK: Record<Verdict, number> = { na: 0, ok: 1, manual: 2, incomplete: 3, nok: 4 };

export const applies = (check: CheckDef, context: Values): boolean => check.applies?.(context) ?? true;

/** Checks of one among several specifications: under the others they don't apply. */
export const onlyWhen = (holds: (context: Values) => boolean, checks: readonly CheckDef[]): CheckDef[] =>
  checks.map((check) => ({ ...check, applies: (context) => holds(context) && applies(check, context) }));

/** One check that stumbles over what was typed must not take the others down. */
export function outcomeOf(check: CheckDef, values: Values, context: Values): CheckOutcome {
  try {
    if (!applies(check, context)) return { verdict: 'na' };
    return check.evaluate?.(values, context) ?? { verdict: 'manual' };
  } catch {
    return { verdict: 'incomplete' };
  }
}
