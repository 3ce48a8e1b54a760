/*
 * Checks how stored data of unknown shape becomes an inspection file through normalizeFile. The
 * table sends single records through `read`, which wraps each one in a file and takes back the
 * first record. The other tests call normalizeFile directly for the yearly counters, for repeated
 * ids and for the promise that a sound file comes back as the same object.
 */
import { expect, test } from 'vitest';
import type { InspectionRecord } from './inspection.ts';
import { normalizeFile } from './inspectionFile.ts';

/**
 * Longer than the largest limit, the 4000 characters of a note, so any limited field that gets it
 * must cut it.
 */
const long = 'x'.repeat(5000);
/**
 * Should the record be dropped, the empty object takes its place and the row fails on its missing
 * fields.
 */
const read = (stored: object): Partial<InspectionRecord> => normalizeFile({ records: [stored] }).records[0] ?? {};

// toMatchObject compares only the fields a row names, but arrays must agree in length. So the four
// stored checks have to shrink to two: null and the entry without a checkId go, and of the items
// `[1, {}]` only the object stays.
test.each<[what: string, stored: object, read: object]>([
  ['an empty record', {}, { no: 'MM-?', family: 'flange', standardId: 'b16.5', item: { qty: '' }, checks: [] }],
  ['words of a newer version', { family: 'drone', standardId: 'x' }, { family: 'drone', standardId: 'x' }],
  [
    'numbers as texts',
    { item: { qty: 40 }, context: { nps: 6, x: null } },
    { item: { qty: '40' }, context: { nps: '6' } },
  ],
  [
    'texts too long',
    { note: long, item: { qty: long } },
    { note: long.slice(0, 4000), item: { qty: long.slice(0, 20) } },
  ],
  ['a day that was emptied', { date: '' }, { date: '' }],
  ['another decision', { finalOverride: 'maybe' }, { finalOverride: null }],
  ['an NCR number alone', { ncrNo: 'N-1' }, { ncr: { status: 'open', disposition: '', due: '' } }],
  ['an NCR of odd words', { ncr: { status: 1, disposition: 'burn' } }, { ncr: { status: 'open', disposition: '' } }],
  ['a lot whose sample is a text', { lot: { id: 'P-1', sample: '3' } }, { lot: { id: 'P-1', sample: 1, size: '' } }],
  ['a lot whose sample is below zero', { lot: { id: 'P-1', sample: -2 } }, { lot: { sample: 1 } }],
  [
    'checks',
    {
      checks: [
        null,
        { values: {} },
        { checkId: 'a', manual: 'x', note: '' },
        { checkId: 'b', manual: 'na', items: [1, {}] },
      ],
    },
    {
      checks: [
        { checkId: 'a', values: {} },
        { checkId: 'b', manual: 'na', items: [{}] },
      ],
    },
  ],
  ['files', { photos: [{ name: 'a' }, { ref: 'r' }], docs: 'x' }, { photos: [{ ref: 'r', name: 'dosya' }], docs: [] }],
])('%s', (_, stored, expected) => expect(read(stored)).toMatchObject(expected));

test('what is not there stays absent, and 200 defects are the most', () => {
  // The lot has a sample but an empty id, and the id decides whether there is a lot.
  const one = read({
    mainProject: '',
    ncrNo: '',
    lot: { id: '', sample: 2 },
    checks: [{ checkId: 'a', items: Array(250).fill({}) }],
  });
  // `in` also finds a key that holds undefined, so this asks for the key itself to be missing.
  expect(['mainProject', 'ncrNo', 'ncr', 'lot', 'finalOverride'].filter((name) => name in one)).toEqual([]);
  expect(one.checks?.[0]?.items).toHaveLength(200);
});

test('counters: four digits, not below zero, whole', () => {
  // Only 2025 survives, with 3.7 cut to 3: 2024 is below zero, 2023 is a text, and 25 and 20251 do
  // not have four digits.
  const seq = { 2025: 3.7, 2024: -1, 2023: '5', 25: 1, 20251: 1 };
  expect(normalizeFile({ seq })).toEqual({ v: 1, records: [], seq: { 2025: 3 } });
  expect(normalizeFile([])).toEqual({ v: 1, records: [], seq: {} });
});

test('a sound file is read as it is, with what a newer version wrote', () => {
  // Both records are stored with the id "a", so the reader has to give one of them another.
  const { records } = normalizeFile({ records: [{ id: 'a', lot: { id: 'P-1' }, ncrNo: 'N' }, { id: 'a' }] });
  // Built from records that were already read, so nothing is left to correct; `later` is a field
  // the reader does not know.
  const file = { v: 1, records: [{ ...records[0], later: 1 }, records[1]], seq: { 2025: 3 } };
  // toBe asks for the very same object, not an equal copy.
  expect(normalizeFile(file)).toBe(file);
  expect(new Set(records.map(({ id }) => id)).size).toBe(2); // each is found by its own id
});
