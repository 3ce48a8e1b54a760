import { expect, test } from 'vitest';
import { jsonParts } from './jsonParts.ts';

const record = (place: number) => ({ rk: `wl.weld|p/${place}`, d: { id: place, note: 'Işıl “İş”' }, rev: 1 });
const many = Array.from({ length: 400 }, (_, place) => record(place));

test.each([
  [{ seq: 5, records: many }, 3],
  [{ seq: 5, entries: many.slice(0, 150), more: true }, 2],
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
