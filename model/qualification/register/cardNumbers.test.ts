import { expect, test } from 'vitest';
import { emptyWelder } from '../welder.ts';
import {
  assignCardNos,
  cardNoConflicts,
  finalizeWelderCardNos,
  nextCardNo,
  parseCardNo,
  replaceCardNo,
} from './cardNumbers.ts';

const TODAY = '2025-03-01';
const former = (...numbers: string[]) =>
  numbers.map((cardNo) => ({ cardNo, issued: '', until: TODAY, reason: 'renewed' as const }));
const welder = (id: string, cardNo?: string, ...history: string[]) =>
  emptyWelder({ id, cardNo, ...(history.length > 0 && { cardHistory: former(...history) }) });

test.each([
  ['kk-2025-7 ', { year: 2025, n: 7 }],
  ['KK-25-0007', null],
  ['KK-2025-0007X', null],
  ['KK-2025-1234567', null],
  [undefined, null],
])('%s', (text, no) => expect(parseCardNo(text)).toEqual(no));

test('a number that anybody has or had, or that was only given, is not the next one', () => {
  const welders = [welder('a', 'KK-2024-0031', 'KK-2025-0009')];
  expect(nextCardNo(welders, { 2025: 6 }, TODAY)).toEqual({ cardNo: 'KK-2025-0010', seq: { 2025: 10 } });
  expect(nextCardNo([], { 2025: 6 }, TODAY).cardNo).toBe('KK-2025-0007');
  expect(nextCardNo(welders, { 2025: 6 }, '2026-01-02').cardNo).toBe('KK-2026-0001');
});

// biome-ignore format: a table is read by columns
test.each([
  ['the first holder keeps it',         [welder('a', 'KK-2025-0003'), welder('b', 'kk-2025-0003')],            ['KK-2025-0003', 'KK-2025-0004']],
  ['nobody gets a colleague’s old one', [welder('a', 'KK-2025-0001'), welder('b', 'KK-2025-0002', 'KK-2025-0001')], ['KK-2025-0003', 'KK-2025-0002']],
  ['one’s own old one may come back',   [welder('a', 'KK-2025-0001', 'KK-2025-0001')],                         ['KK-2025-0001']],
  ['all without one',                   [welder('a'), welder('b', ''), welder('c', 'KK-2025-0001')],           ['KK-2025-0002', 'KK-2025-0003', 'KK-2025-0001']],
])('%s', (_, welders, numbers) => {
  const repaired = assignCardNos(welders, {}, TODAY);
  expect(repaired.welders.map(({ cardNo }) => cardNo)).toEqual(numbers);
  expect(assignCardNos(repaired.welders, repaired.seq, TODAY).welders).toBe(repaired.welders);
});

test('only new welders are numbered on import, and the last of two equal ones keeps its number', () => {
  const welders = [welder('old'), welder('a', 'X 1'), welder('b', 'x-1'), welder('c')];
  const { welders: next } = finalizeWelderCardNos(new Set(['old']), welders, { 2025: 4 }, TODAY);
  expect(next.map(({ cardNo }) => cardNo)).toEqual([undefined, 'KK-2025-0005', 'x-1', 'KK-2025-0006']);
});

test('a replaced number stays in the history, and counts as taken', () => {
  const old = emptyWelder({ id: 'a', cardNo: 'KK-2024-0005', cardIssued: '2024-02-01' });
  const renewed = replaceCardNo(old, 'KK-2025-0001', TODAY, 'renewed');
  expect(renewed).toMatchObject({
    cardNo: 'KK-2025-0001',
    cardIssued: TODAY,
    cardHistory: [{ cardNo: 'KK-2024-0005', issued: '2024-02-01', until: TODAY, reason: 'renewed' }],
  });
  expect(replaceCardNo(renewed, 'kk-2025-0001', TODAY, 'manual').cardHistory).toHaveLength(1);
  expect(cardNoConflicts([renewed, welder('b', 'kk-2024-0005')], welder('b', 'kk-2024-0005'))).toEqual([renewed]);
});
