/*
 * Runs every registered standard through the same structural checks, so a new one is covered once
 * it is in the registry. Ids, defaults and tables are compared directly, while evaluators are fed
 * many contexts and entries and their answers searched for leaked programming values.
 */
import { describe, expect, test } from 'vitest';
import type { InputDef, Values } from '../check/standardDef.ts';
import { STANDARDS } from '../registry.ts';

const idsOf = (list: readonly { id: string }[]) => list.map(({ id }) => id);
const isUnique = (ids: readonly string[]) => new Set(ids).size === ids.length;

/** The same text in every field. */
const filled = (inputs: readonly InputDef[], text: string): Values =>
  Object.fromEntries(inputs.map(({ id }) => [id, text]));

/** A new record, with each choice of each select, and a size where one is asked for. */
function contextsOf(inputs: readonly InputDef[]): Values[] {
  const fresh = Object.fromEntries(inputs.map(({ id, kind, def }) => [id, def ?? (kind === 'num' ? '100' : '')]));
  // Changes one select at a time: options of 3 and 2 give 5 records, not the 6 combinations.
  const chosen = inputs.flatMap(({ id, options = [] }) => options.map((option) => ({ ...fresh, [id]: option.id })));
  // 'constructor' is a name plain objects inherit, so it exposes lookups that take any key.
  return [fresh, ...chosen, {}, ...['', 'constructor', '-1', '1e9'].map((text) => filled(inputs, text))];
}

test('no two standards share an id', () => expect(isUnique(idsOf(STANDARDS))).toBe(true));

describe.each(STANDARDS.map((standard) => [standard.id, standard] as const))('%s', (_, standard) => {
  const { checks, context, tables = {} } = standard;

  test('every id stands once, every default is offered', () => {
    const inputLists = [context, ...checks.map(({ inputs }) => inputs)];
    // Uniqueness holds per list, so two checks may both have an input `v`. Filtering makes a
    // failure show the offending lists.
    expect([checks, ...inputLists].filter((list) => !isUnique(idsOf(list)))).toEqual([]);
    const selects = inputLists.flat().filter(({ kind, def }) => kind === 'select' && def !== undefined);
    expect(selects.filter(({ def, options = [] }) => !options.some(({ id }) => id === def))).toEqual([]);
  });

  test('every check can be judged, whatever was entered', () => {
    const garbled = checks.flatMap(({ id, inputs, applies, evaluate }) =>
      contextsOf(context).flatMap((asked) => {
        // Checks that do not apply in this context, or have no evaluator, are passed over.
        if (applies?.(asked) === false || !evaluate) return [];
        const entries = [{}, ...['1', '100', '-5', 'constructor', '1,2,3'].map((text) => filled(inputs, text))];
        const texts = entries.map((values) => JSON.stringify(evaluate(values, asked)));
        // JSON writes NaN and Infinity as null, which is why null counts as a leak.
        return texts.filter((text) => /undefined|NaN|null|Infinity|object/.test(text)).map((text) => `${id}: ${text}`);
      }),
    );
    expect([...new Set(garbled)]).toEqual([]);
  });

  test('every drawn table belongs to a check, and its rows to its heads', () => {
    const figures = checks.flatMap((check) => check.figures ?? []);
    expect(Object.keys(tables).filter((id) => !figures.includes(id))).toEqual([]);
    // Only rows longer than the heads fail; shorter ones pass.
    const long = Object.entries(tables).filter(([, { heads, rows }]) => rows.some((row) => row.length > heads.length));
    expect(long).toEqual([]);
  });
});
