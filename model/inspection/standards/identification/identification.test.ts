/*
 * Checks the computed verdicts of the two standards for certificates and alloys, and which SP-25
 * checks appear for a given product. The verdict rows run through a shared helper that answers one
 * check by its id, and the product rows filter the checks with applies.
 */
import { expect, test } from 'vitest';
import { applies } from '../../check/outcome.ts';
import { answering, type Case } from '../judging.fixture.ts';
import { API_RP578 } from './api578.ts';
import { EN_10204 } from './en10204.ts';
import { MSS_SP25 } from './sp25.ts';

const certificate = answering(EN_10204);
const alloy = answering(API_RP578);

test.each<Case>([
  ['doc.type', { received: '3.2' }, {}, 'ok', '≥ 3.1'],
  ['doc.type', { received: '2.2' }, {}, 'nok', '≥ 3.1'],
  ['doc.type', {}, {}, 'incomplete', '≥ 3.1'],
  ['doc.type', { received: '3.1' }, { required: '' }, 'incomplete', '≥ ?'],
])('certificates: %s of %o in %o', (id, values, context, ...told) => {
  // Only as many parts are compared as the row lists, so a row may stop after the verdict, as the
  // one with '-1' rejects does.
  expect(certificate(id, values, context).slice(0, told.length)).toEqual(told);
});

test.each<Case>([
  ['pmi.lot', { rej: '0', tested: '5', lot: '20' }, {}, 'ok', 'rejects = 0', ' · extent 25 %'],
  ['pmi.lot', { rej: '0', tested: '5', lot: '0' }, {}, 'ok', 'rejects = 0', ''],
  ['pmi.lot', { rej: '1' }, {}, 'nok', 'rejects = 0', 'Lot suspect: extended inspection'],
  ['pmi.lot', { rej: '-1' }, {}, 'incomplete'],
])('alloys: %s of %o', (id, values, context, ...told) => {
  expect(alloy(id, values, context).slice(0, told.length)).toEqual(told);
});

/**
 * These checks set no condition and so appear even for an empty product. The list leaves out
 * gen.marking, which SP-25 filters from the general checks.
 */
const ALWAYS = ['sp25.mfr', 'sp25.method', 'sp25.origin', 'gen.po', 'gen.mtc', 'gen.visual', 'gen.protect'];

test.each([
  ['fl.steel', ['fl7.mat', 'fl7.rating', 'fl7.temp', 'fl7.size', 'fl7.rj', 'fl7.b16']],
  ['v.gray', ['v16.marks', 'sp25.noweld', 'sp25.flow', 'sp25.omit']],
  ['th.plug', ['sp25.omit']],
  ['fl.mfronly', []],
  ['', []],
])('a product %j bears its own marks', (product, own) => {
  // The expected lists are complete, so a check that appears for the wrong product fails the test
  // just as a missing one does. Sorting both sides keeps the order of the checks out of the
  // comparison.
  const asked = MSS_SP25.checks.filter((check) => applies(check, { product })).map(({ id }) => id);
  expect(asked.toSorted()).toEqual([...ALWAYS, ...own].toSorted());
});
