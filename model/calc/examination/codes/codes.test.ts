/*
 * Checks the acceptance codes along the path a caller takes: a code and one of its defects are
 * looked up, the entered dimensions and options are completed, and limitOf or check works on the
 * result. The helper given does the first two steps for the tests of limits and outcomes, and
 * boundOf reduces a limit to one value that fits in a table. The big table pins the bounds at and
 * around the ends of thickness bands, where a wrong comparison would show. The later tests cover
 * the B31.3 letters, the judgement of measured values and the uniqueness of defect ids.
 */
import { expect, test } from 'vitest';
import { type AcceptanceInput, check, limitOf, optionsOf } from '../acceptance.ts';
import { ACCEPTANCE_CODES, findCode } from './codes.ts';

/**
 * The options are loosened to plain strings so that a case can name just the ones it is about, or
 * even a value that no code offers.
 */
type Entered = Partial<Omit<AcceptanceInput, 'opt'>> & { opt?: Record<string, string> };

/**
 * Returns the defect and the full input as a tuple, ready to be spread into limitOf or check. A
 * defect id that the code lacks throws, so a typing error in the table cannot pass as "no
 * criterion".
 */
function given(id: string, defectId: string, { opt, ...dimensions }: Entered) {
  const code = findCode(id);
  const defect = code.defects.find((one) => one.id === defectId);
  if (!defect) throw new Error(`${id} has no ${defectId}`);
  // NaN stands for a dimension that was not entered. The dimensions of the case are spread after
  // it and so take its place.
  const missing = { t: Number.NaN, L: Number.NaN, od: Number.NaN, s: Number.NaN };
  return [defect, { ...missing, ...dimensions, opt: optionsOf(code, opt) }] as const;
}

/** The bound, 0 where nothing is permitted, "text" where a person judges, and undefined without a criterion. */
function boundOf(...of: Parameters<typeof given>) {
  const limit = limitOf(...given(...of));
  // The ban is tested first. After it, ?? instead of || keeps a bound of 0 as a number, and the
  // text remains only where there is neither a maximum nor a minimum.
  return limit && (limit.notAllowed ? 0 : (limit.max ?? limit.min ?? 'text'));
}

const hot = { opt: { temp: 'hot' } };
const long = { opt: { weld: 'long' } };
const horizontal = { opt: { joint: 'horizontal' } };
const other = { opt: { cat: 'other' } };
/**
 * Bare options, unlike the four constants above, which already have the opt level and are spread
 * into a case.
 */
const cyclic = { load: 'cyclic', member: 'other', joint: 'other' };

// biome-ignore format: a table is read by columns
test.each<[code: string, defect: string, ...cases: [entered: Entered, bound: number | 'text' | undefined][]]>([
  ['b31.3',   'lof',         [{ t: 10 }, 38], [{ t: 10, L: 100 }, 25]],
  ['b31.3',   'rounded',     [{ t: 6 }, 1.5], [{ t: 10 }, 3.75], [{ t: 20 }, 6], [{}, 'text']],
  ['b31.3',   'undercut',    [{ t: 10 }, 1], [{ t: 10, ...long }, 0], [{ t: 10, opt: { service: 'catD' } }, 1.5]],
  ['b31.3',   'surfPor',     [{}, 0], [{ t: 4 }, 0], [{ t: 5.01 }, 'text']],
  ['b31.3',   'reinf',       [{ t: 6 }, 1.5], [{ t: 10 }, 3], [{ t: 25 }, 4], [{ t: 26 }, 5], [{ t: 10, opt: { service: 'catD', weld: 'fillet' } }, 6]],
  ['b31.1',   'vtReinf',     [{ t: 3 }, 2.5], [{ t: 3.01 }, 3], [{ t: 50 }, 6], [{ t: 60 }, 'text'], [{ t: 60, ...hot }, 4], [{ t: 25, ...hot }, 2.5]],
  ['b31.1',   'vtUndercut',  [{}, 0.8], [long, 0]],
  ['b31.1',   'rtUndercut',  [{ L: 120 }, 20], [{ L: 600 }, 50], [{}, 50], [long, 0]],
  ['api650',  'vtReinf',     [{ t: 13 }, 2.5], [{ t: 13.5 }, 3], [{ t: 30 }, 5], [{ t: 30, ...horizontal }, 6], [{}, 'text']],
  ['api620',  'vtReinf',     [{ t: 12.7 }, 2.4], [{ t: 12.8 }, 3.2], [{ t: 25.5, ...horizontal }, 6.4]],
  ['api620',  'vtUndercut',  [{}, 0.4], [horizontal, 0.8]],
  ['viii-1',  'vtReinf',     [{ t: 2.39 }, 2.5], [{ t: 2.39, ...other }, 0.8], [{ t: 2.4 }, 3], [{ t: 4.8, ...other }, 1.5], [{ t: 200 }, 8]],
  ['viii-1',  'vtUndercut',  [{ t: 5 }, 0.5], [{ t: 10 }, 0.8]],
  ['viii-1',  'spotSlag',    [{ t: 6 }, 6], [{ t: 15 }, 10], [{ t: 40 }, 19]],
  ['viii-1',  'rtRounded',   [{ t: 10 }, 2.5], [{ t: 20 }, 4]],
  ['ix',      'rtRounded',   [{ t: 2 }, 0.4], [{ t: 20 }, 3]],
  ['ix',      'rtElong',     [{ t: 10 }, 3], [{ t: 12 }, 4], [{ t: 60 }, 19]],
  ['api1104', 'esi',         [{}, 50], [{ od: 60.3 }, 50], [{ od: 48.3, t: 5 }, 15], [{ od: 48.3 }, 'text']],
  ['api1104', 'isi',         [{}, 3], [{ od: 48.3, t: 5 }, 2.5]],
  ['api1104', 'ifAgg',       [{}, 25], [{ L: 200 }, 16], [{ L: 300 }, 25]],
  ['api1104', 'accum',       [{}, 50], [{ L: 400 }, 32], [{ L: 1000 }, 50]],
  ['api1104', 'pore',        [{ t: 8 }, 2], [{ t: 20 }, 3]],
  ['api1104', 'utVr',        [{ t: 4 }, 4], [{}, 6]],
  ['api1104', 'vtUc',        [{ t: 4 }, 0.5], [{ t: 10 }, 0.8]],
  ['aws-d1.1', 'undersize',  [{ s: 5 }, 2], [{ s: 6 }, 2.5], [{ s: 7.9 }, 2.5], [{ s: 8 }, 3], [{ t: 10 }, 'text']],
  ['aws-d1.1', 'undercut',   [{ t: 20 }, 1], [{ t: 25 }, 2], [{ opt: { load: 'cyclic' } }, 0.25], [{ opt: cyclic }, 1]],
  ['aws-d1.1', 'piping',     [{}, 0], [{ opt: { joint: 'other' } }, 10], [{ opt: cyclic }, 2.5]],
])('%s, %s', (code, defect, ...cases) => {
  for (const [entered, bound] of cases) {
    // Bounds come from products and quotients, so a tiny floating-point difference is allowed. The
    // word 'text' and undefined must match exactly.
    const expected = typeof bound === 'number' ? expect.closeTo(bound, 9) : bound;
    // The entered values stand on both sides so that a failure shows which case of the row it was.
    expect([entered, boundOf(code, defect, entered)]).toEqual([entered, expected]);
  }
});

test('the criterion letters of ASME B31.3 by service and weld', () => {
  // Reads the letters back from the bracket that evalCrit puts before the text, with "-" where no
  // limit or no bracket is found. The first ten defects must stand in the order of the LETTERS
  // rows. The thickness of 4 matters for surface porosity: the table above expects a ban there,
  // but plain text at 5.01.
  const lettersOf = (opt: Record<string, string>) =>
    findCode('b31.3')
      .defects.slice(0, 10)
      .map(({ id }) => /^\[(\w)\]/.exec(limitOf(...given('b31.3', id, { t: 4, opt }))?.text.en ?? '-')?.[1] ?? '-')
      .join('');
  // Without options the letters are those of normal service and a girth weld, so this also pins
  // the defaults.
  expect(lettersOf({})).toBe('ACCEGHA-KL');
  expect(lettersOf({ service: 'severe' })).toBe('AAADFAAJKL');
  // Fillet is the third character of each group: 'CA-C' gives "-" for lof, and 'IAHH' gives H for
  // undercut.
  expect(lettersOf({ service: 'catD', weld: 'fillet' })).toBe('A----HA--M');
  // The unknown service falls back to normal, while the valid weld beside it is kept.
  expect(lettersOf({ weld: 'branch', service: 'gone' })).toBe('ACCEGHA-KL');
});

test('a measured value is judged by the exact limit, not by its text', () => {
  const severe = { t: 10, opt: { service: 'severe' } };
  const outcomes = (of: Parameters<typeof given>, ...measured: number[]) =>
    measured.map((value) => check(...given(...of), value).outcome);
  expect(limitOf(...given('b31.3', 'linear', severe))?.text.tr).toMatch(/^\[F\] ≤ 3,33 mm \(Tw\/3; genişlik ≤ 2,5;/);
  // The limit is 10/3. 3.333 is above the printed 3.33 and still accepted; 3.334 exceeds the real
  // quotient.
  expect(outcomes(['b31.3', 'linear', severe], 3.333, 3.334)).toEqual(['accept', 'reject']);
  // Criterion K is a minimum, so here the smaller value is the one rejected.
  expect(outcomes(['b31.3', 'concave', severe], 10, 9.99)).toEqual(['accept', 'reject']);
  expect(outcomes(['b31.3', 'crack', severe], 0, 0.1)).toEqual(['accept', 'reject']);
  // Without a thickness there is no bound to compare with, so any measured value, even NaN, is
  // left to a person.
  expect(outcomes(['b31.3', 'rounded', {}], 0.1, Number.NaN)).toEqual(['manual', 'manual']);
  // Normal service has "-" for the finish, which is "not applicable" and neither accepted nor
  // manual.
  expect(outcomes(['b31.3', 'finish', {}], 1)).toEqual(['na']);
  expect(limitOf(...given('b31.3', 'finish', severe))).toMatchObject({ max: 12.5, unit: 'µm' });
});

// A lookup by id takes the first match, so a second defect with the same id could never be
// reached.
test('each code names its imperfections once', () => {
  for (const { id, defects } of ACCEPTANCE_CODES)
    expect([id, new Set(defects.map((defect) => defect.id)).size]).toEqual([id, defects.length]);
});
