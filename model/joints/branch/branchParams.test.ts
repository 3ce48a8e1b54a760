import { expect, test } from 'vitest';
import { normalizeBranch, type RawBranch } from './branchParams.ts';

const DEFAULTS = {
  D: 114.3,
  T: 6,
  d: 60.3,
  t: 4,
  theta: 90,
  e: 0,
  fit: 'setOn',
  gap: 1.5,
  prep: 'cjp',
  a: 4,
  rootFace: 1,
  groove: null,
  cutRef: 'outer',
  Lb: 66.33,
  fill: false,
  count: 1,
};

// biome-ignore format: a table is read by columns
test.each<[name: string, raw: RawBranch, changed: RawBranch, warnings?: string[]]>([
  ['nothing is given',             {},                                            {},                                ],
  ['texts are no numbers',         { D: '200', d: '1/2', groove: '45', fill: 1 }, {},                                ],
  ['numbers that are none',        { D: NaN, t: Infinity, theta: null },          {},                                ],
  ['a branch wider than the pipe', { d: 200 },                                    { d: 114.3, Lb: 125.73 }, ['dClamped']],
  ['one that does not fit in',     { d: 114.3, fit: 'setIn' },                    { d: 99.2, Lb: 109.12, fit: 'setIn' }, ['setInTooBig']],
  ['the default under a thin pipe', { D: 40 },                                    { D: 40, d: 40, Lb: 44 }           ],
  ['an offset beyond the pipe',    { e: -100 },                                   { e: -27 }, ['eClamped']           ],
  ['an offset beyond the bore',    { e: 100, fit: 'setIn' },                      { e: 19.45, fit: 'setIn' }, ['eClamped']],
  ['half the wall stays unwelded', { prep: 'pjp', t: 1 },                         { prep: 'pjp', t: 1, rootFace: 0.5 }],
  ['a root face beyond the wall',  { rootFace: 50 },                              { rootFace: 3.8 }                  ],
  ['unknown choices',              { prep: 'x', cutRef: 'x', fit: 'x' },          {}                                 ],
  ['limits',                       { groove: 5, theta: 10, count: 0.2, Lb: 1, gap: -1, a: 99 },
                                                                 { groove: 10, theta: 30, count: 1, Lb: 5, gap: 0, a: 40 }],
])('%s', (_, raw, changed, warnings = []) => {
  const { p, warnings: raised } = normalizeBranch(raw);
  const expected = Object.entries({ ...DEFAULTS, ...changed }).map(([name, value]) => [
    name,
    typeof value === 'number' ? expect.closeTo(value, 6) : value,
  ]);
  expect(p).toEqual(Object.fromEntries(expected));
  expect(raised).toEqual(warnings);
  // What was limited once is not limited again.
  expect(normalizeBranch(p)).toEqual({ p, warnings: [] });
});
