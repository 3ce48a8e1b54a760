/*
 * Covers how an inspector's input reaches a record: withEntry puts changes into it, defectsOf
 * reads the measured values as a list of defects, and isAsked picks the inputs for a kind of
 * defect.
 */
import { expect, test } from 'vitest';
import { defectsOf, isAsked, withEntry } from './checkEntry.ts';
import { emptyRecord, newCheckEntry } from './inspection.ts';

test('the first change of a check makes its entry, the next ones leave all others as they are', () => {
  const empty = emptyRecord();
  const marked = withEntry(empty, 'a', () => ({ manual: 'ok' }));
  expect(marked.checks).toMatchObject([{ checkId: 'a', manual: 'ok', values: {} }]);
  const both = withEntry(marked, 'b', () => ({ values: { t: '1' } }));
  // Compared with toBe, since the untouched entry must remain the very same object, not just an
  // equal one.
  expect(both.checks[0]).toBe(marked.checks[0]);
  const cleared = withEntry(both, 'a', () => ({ manual: undefined }));
  // Setting a member to undefined takes its key away.
  expect(cleared.checks[0]).not.toHaveProperty('manual');
  expect(cleared.checks[1]).toBe(both.checks[1]);
  // A change that alters nothing hands back the same record, so callers can tell by identity that
  // nothing happened.
  expect(withEntry(cleared, 'a', () => ({ manual: undefined }))).toBe(cleared);
});

test('what was measured before there were several defects is the first of them', () => {
  const values = { depth: '1,2' };
  expect(defectsOf(undefined)).toEqual([{}]);
  expect(defectsOf(newCheckEntry({ values }))).toEqual([values]);
  expect(defectsOf(newCheckEntry({ values, items: [] }))).toEqual([values]);
  // An empty first defect still counts, and values is then ignored.
  expect(defectsOf(newCheckEntry({ values, items: [{}, { depth: '2' }] }))).toEqual([{}, { depth: '2' }]);
});

test('scattered pits are asked about one by one', () => {
  const asked = (kind?: string) =>
    ['depth', 'rd', 'rdi', 'gap'].filter((id) => isAsked({ id }, kind === undefined ? {} : { kind }));
  expect(asked()).toEqual(['depth', 'rd']);
  expect(asked('joined')).toEqual(['depth', 'rd']);
  expect(asked('scattered')).toEqual(['depth', 'rdi', 'gap']);
});
