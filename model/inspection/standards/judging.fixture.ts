// For the tests of the standards: one check of a new record, in which only some things were entered.
import { outcomeOf } from '../check/outcome.ts';
import type { CheckOutcome, StandardDef, Values } from '../check/standardDef.ts';

export function judging({ context, checks }: StandardDef) {
  const defaults = Object.fromEntries(context.flatMap(({ id, def }) => (def === undefined ? [] : [[id, def]])));
  return (checkId: string, values: Values, entered: Values = {}): CheckOutcome => {
    const check = checks.find(({ id }) => id === checkId);
    if (!check) throw new Error(`There is no check "${checkId}".`);
    return outcomeOf(check, values, { ...defaults, ...entered });
  };
}

/** A check, what was entered, and as much of the answer as matters: verdict, limit, detail. */
export type Case = [checkId: string, values: Values, context: Values, ...told: (string | undefined)[]];

/** Verdict, limit and detail, in English. */
export function answering(standard: StandardDef) {
  const judge = judging(standard);
  return (checkId: string, values: Values, context: Values) => {
    const { verdict, limit, detail } = judge(checkId, values, context);
    return [verdict, limit?.en, detail?.en];
  };
}
