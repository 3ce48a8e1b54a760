// Which pass of the test a pass of the procedure is compared with.
import type { RuleRow } from '../ruleInput.ts';

/** The one with its number; without such a number the one at its place. */
export function matchPqr(pqrRows: readonly RuleRow[] = []) {
  const byPass = new Map<number, RuleRow>();
  for (const row of pqrRows) if (row.pass !== undefined && !byPass.has(row.pass)) byPass.set(row.pass, row);
  return ({ pass }: RuleRow, at: number): RuleRow | undefined =>
    (pass === undefined ? undefined : byPass.get(pass)) ?? pqrRows[at];
}
