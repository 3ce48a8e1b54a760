/*
 * Checks the verdicts of the two casting standards, one judged by comparators and one by
 * photographs. A row gives the check, the entered values and the context, then the verdict, the
 * limit and the note it should lead to. Only as many of these last three are compared as the row
 * names, so a short row says nothing about the limit or the note.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { EN_12454 } from './en12454.ts';
import { MSS_SP55 } from './sp55.ts';

const byComparators = answering(EN_12454);
const byPhotos = answering(MSS_SP55);
/**
 * Expected when no level is required, and also for level 1 of scabs, which has no comparator and
 * so is not offered.
 */
const NOT_ORDERED = 'If no level is ordered, mark N/A.';
/**
 * The limit is told with every verdict, even before anything was observed.
 */
const LIGHTER = 'Less pronounced than non-acceptable photos (c, d, e) · CTI C2 or better';

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['c.light', { lx: '349,9' }, {}, 'nok', '≥ 350 lx'],
  ['c.light', { lx: '350' }, {}, 'ok'],
  ['c.porosity', { req: '2', obs: '1' }, {}, 'ok', '≤ level 2 (SCRATA C1)'],
  ['c.porosity', { req: '2', obs: '3' }, {}, 'nok'],
  ['c.porosity', { req: '2' }, {}, 'incomplete', '≤ level 2 (SCRATA C1)'],
  ['c.porosity', { obs: '1' }, {}, 'manual', undefined, NOT_ORDERED],
  ['c.scabs', { req: '1', obs: '3' }, {}, 'manual', undefined, NOT_ORDERED],
  ['c.rough', { req: '2', obs: '2' }, {}, 'ok', '≤ A2'],
  ['c.rough', { cat: 'H', req: '2', obs: '3' }, {}, 'nok', '≤ H2'],
])('comparators: %s of %o', (id, values, context, ...told) => {
  expect(byComparators(id, values, context).slice(0, told.length)).toEqual(told);
});

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['sp55.I', { obs: 'present' }, {}, 'nok', 'None acceptable'],
  ['sp55.I', { obs: 'none' }, {}, 'ok'],
  ['sp55.IV', { obs: 'lt' }, {}, 'ok', LIGHTER],
  ['sp55.IV', { obs: 'rej' }, {}, 'nok', LIGHTER],
  ['sp55.IV', {}, {}, 'incomplete', LIGHTER],
])('photographs: %s of %o', (id, values, context, ...told) => {
  expect(byPhotos(id, values, context).slice(0, told.length)).toEqual(told);
});
