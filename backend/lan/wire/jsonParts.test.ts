/*
 * Joins the parts of an answer again and checks that they parse to the same body, and that there
 * are no more of them than expected.
 */
import { expect, test } from 'vitest';
import { jsonParts } from './jsonParts.ts';

const record = (place: number) => ({ rk: `wl.weld|p/${place}`, d: { id: place, note: 'Işıl “İş”' }, rev: 1 });
const many = Array.from({ length: 400 }, (_, place) => record(place));
/**
 * Two of these pass the 256 KiB of a part: five fill one after the second and one after the
 * fourth, and the fifth leaves with the end.
 */
const large = { rk: 'wl.weld|p/x', d: { note: 'x'.repeat(200_000) }, rev: 1 };

test.each([
  [{ seq: 5, records: many }, 1],
  [{ seq: 5, entries: Array.from({ length: 5 }, () => large), more: true }, 3],
  [{ records: [] }, 1],
  [{ entries: [{ rk: 'x', deleted: true }, record(1)] }, 1],
  [
    {
      results: [
        { opId: '1', status: 'ok', record: record(1) },
        { opId: '2', status: 'denied' },
      ],
      seq: 7,
    },
    1,
  ],
  [{ error: 'Yetki yok.' }, 1],
  [[], 1],
])('an answer is the JSON of its body, in few parts', (body, count) => {
  const parts = [...jsonParts(body)].map((part) => Buffer.from(part));
  expect(JSON.parse(Buffer.concat(parts).toString())).toEqual(body);
  expect(parts).toHaveLength(count);
});
