import { useEffect, useState } from 'react';
import type { ImportPlan } from '#model/import/plan.ts';
import { type PlanInput, planImport } from '#model/import/planImport.ts';
import { unhurried } from '#ui/page/unhurried.ts';

/** Ends when nobody waits for the answer any more. */
function* wanted<Answer>(work: Generator<void, Answer>, isOver: () => boolean): Generator<void, Answer | undefined> {
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
    if (isOver()) return undefined;
    yield;
  }
}

interface Made<Item> {
  input: object;
  plan?: ImportPlan<Item>;
  error?: unknown;
}

/**
 * What the import will do, worked out beside the page. While a new plan is made the last one stays, and `isOld` says so.
 * Without an input nothing is made, and nothing forgotten.
 */
export function usePlan<Item extends object, Context, Own>(
  input: PlanInput<Item, Context, Own> | undefined,
): { plan: ImportPlan<Item> | undefined; isOld: boolean; error: unknown } {
  const [made, setMade] = useState<Made<Item>>();
  const isOld = input !== undefined && made?.input !== input;
  useEffect(() => {
    if (!input || !isOld) return;
    let isOver = false;
    unhurried(wanted(planImport(input), () => isOver)).then(
      (plan) => plan && setMade({ input, plan }),
      (error) => !isOver && setMade({ input, error }),
    );
    return () => {
      isOver = true;
    };
  }, [input, isOld]);
  return { plan: made?.plan, isOld, error: made?.error };
}
