/*
 * Checks how verdicts are formed at three levels: a single check, a check with several defects,
 * and the whole inspection. Small made-up checks stand in for a real standard, with one limit of 3
 * for the value `v`. The order of precedence is what matters: a measured result outranks the
 * inspector's mark, the mark fills in where nothing was decided, and an override replaces only the
 * final verdict.
 */
import { expect, test } from 'vitest';
import { T } from '../check/inputs.ts';
import { atMost } from '../check/limits.ts';
import type { CheckDef, StandardDef } from '../check/standardDef.ts';
import { type CheckEntry, emptyRecord, newCheckEntry } from './inspection.ts';
import { effectiveOf, multiOutcomes, summarize } from './verdicts.ts';

/**
 * Without `evaluate` the standard cannot judge the check, so only the inspector's mark can settle
 * it.
 */
const check = (id: string, more: Partial<CheckDef> = {}): CheckDef => ({
  id,
  label: T(id, id),
  inputs: [],
  cite: { ref: '' },
  verified: true,
  ...more,
});
/**
 * "2" passes and "4" fails; "x" or "?" is no number and decides nothing.
 */
const measured = { evaluate: ({ v }: Readonly<Record<string, string>>) => atMost(v, 3) };
const depth = check('depth', measured);
const defects = check('defects', {
  ...measured,
  multi: { item: T('kusur', 'defect') },
  // Lets a test switch the check off through the context.
  applies: ({ facing }) => facing !== 'FF',
});
/**
 * The checkId "x" does no harm, as effectiveOf and multiOutcomes take the entry as given and do
 * not compare ids.
 */
const entry = (change: Partial<CheckEntry>) => newCheckEntry({ checkId: 'x', ...change });

// biome-ignore format: a table is read by columns
test.each<[string, CheckDef, Partial<CheckEntry> | undefined, string]>([
  ['nothing entered',                     depth,      undefined,                          'open'],
  ['a value outranks the mark',           depth,      { values: { v: '4' }, manual: 'ok' }, 'nok'],
  ['the mark counts without a value',     depth,      { values: { v: 'x' }, manual: 'ok' }, 'ok'],
  ['what nobody can measure',             check('a'), { manual: 'na' },                   'na'],
  ['nobody has looked at it',             check('a'), {},                                 'open'],
  ['the worst defect',                    defects,    { items: [{ v: '2' }, { v: '9' }] }, 'nok'],
  ['a defect that is not measured yet',   defects,    { items: [{ v: '2' }, { v: '?' }] }, 'open'],
  ['only places: the single value counts', defects,   { values: { v: '2' }, items: [{ loc: '3h', kind: 'pit' }] }, 'ok'],
])('%s: %o', (_, check, given, verdict) => expect(effectiveOf(check, given && entry(given), {}).eff).toBe(verdict));

test('defects are counted, and fall silent with their check', () => {
  // The third defect is empty: it is left out of the count but keeps its row, so that rows and
  // items stay aligned.
  const given = entry({ items: [{ v: '2' }, { v: '4' }, {}, { v: '5' }] });
  const { rows, worst } = multiOutcomes(defects, given, {});
  expect(rows.map(({ verdict }) => verdict)).toEqual(['ok', 'nok', 'incomplete', 'nok']);
  // Three of the four defects have a value, and 4 and 5 exceed the limit of 3.
  expect(worst.detail).toEqual({ tr: '3 kusurdan 2 tanesi sınır dışı', en: '2 of 3 defects out of limit' });
  const silent = multiOutcomes(defects, given, { facing: 'FF' });
  // Five outcomes: the worst one and the four rows.
  expect([silent.worst, ...silent.rows]).toEqual(Array(5).fill({ verdict: 'na' }));
});

// Each word is the mark of one check, and "-" is a check without one. Three times "na" stays open
// because "ok" needs at least one check that passed.
test.each<[marks: string, final: string]>([
  ['ok ok na', 'ok'],
  ['ok - na', 'open'],
  ['na na na', 'open'],
  ['ok nok -', 'nok'],
])('%s together: %s', (marks, final) => {
  const checks = marks.split(' ').map((_, place) => check(`c${place}`));
  const checked = marks.split(' ').map((mark, place): CheckEntry => {
    // The cast only satisfies the type; the mark may also be "nok" or "na".
    return { checkId: `c${place}`, values: {}, manual: mark === '-' ? undefined : (mark as 'ok') };
  });
  // The last entry is "nok" but belongs to no check of the standard, so it must not change the
  // result.
  const record = emptyRecord({ checks: [...checked, entry({ checkId: 'of another standard', manual: 'nok' })] });
  // summarize reads nothing but `checks` from the standard, so the rest can be left out.
  const standard = { checks } as Partial<StandardDef> as StandardDef;
  expect(summarize(record, standard)).toMatchObject({ computed: final, final });
  expect(summarize({ ...record, finalOverride: 'conditional' }, standard)).toMatchObject({
    computed: final,
    final: 'conditional',
  });
  // Without a standard all counts are zero, and zero passed checks give "open" rather than "ok".
  expect(summarize(record, undefined)).toMatchObject({ ok: 0, nok: 0, final: 'open' });
});
