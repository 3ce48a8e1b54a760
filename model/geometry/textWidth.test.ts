import { beforeEach, expect, test } from 'vitest';
import { heuristicEm, measureText, setTextMeasurer, textEm, textGeneration } from './textWidth.ts';

beforeEach(() => setTextMeasurer(null));

test.each([
  ['a5', 1.11],
  ['3×50(100)', 0.56 * 6 + 0.58 + 0.68],
  ['1/2-I', 0.56 * 2 + 0.28 * 2 + 0.34],
  ['WŞA', 0.84 + 0.68 * 2],
])('without a measurer the table counts %s', (text, em) => {
  expect(textEm(text)).toBeCloseTo(em, 9);
  expect(measureText(text, 3.5)).toBeCloseTo(em * 3.5, 9);
});

test('a measurer is asked once for each text, and a new one asks again', () => {
  const asked: string[] = [];
  const measurer = (em: number) => (text: string) => {
    asked.push(text);
    return em;
  };
  setTextMeasurer(measurer(2));
  const before = textGeneration();
  expect([textEm('a5'), textEm('a5')]).toEqual([2, 2]);
  setTextMeasurer(measurer(3));
  expect(textEm('a5')).toBe(3);
  expect(asked).toEqual(['a5', 'a5']);
  expect(textGeneration()).not.toBe(before);
});

test.each([
  ['NaN', () => Number.NaN],
  ['a negative width', () => -1],
  [
    'an error',
    () => {
      throw new Error('no font');
    },
  ],
])('a measurer that gives %s leaves the text to the table', (_, measurer) => {
  setTextMeasurer(measurer);
  expect(textEm('a5')).toBe(heuristicEm('a5'));
});

test('the widths kept are limited', () => {
  let asked = 0;
  setTextMeasurer(() => {
    asked += 1;
    return 1;
  });
  for (let i = 0; i <= 4000; i += 1) textEm(`t${i}`);
  textEm('t0');
  expect(asked).toBe(4001);
  textEm('one more');
  textEm('t0');
  expect(asked).toBe(4003);
});
