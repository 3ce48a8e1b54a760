/*
 * Checks how a test weld's passes are renumbered, layered and filled in when its plan, one of its
 * passes or its standard changes. Most cases start from two shared sessions and compare a short
 * text of sides, numbers and layers. Sharing them works because the plan functions return new
 * sessions and leave the given one as it was.
 */
import { expect, test } from 'vitest';
import type { FieldPass } from './fieldPass.ts';
import { passSide } from './fieldPass.ts';
import { type FieldSession, newSession } from './fieldSession.ts';
import {
  duplicatePass,
  insertPass,
  rebuildPlan,
  removePass,
  setPassSide,
  setPassValue,
  setSideOrder,
} from './passPlan.ts';
import { changeSessionStandard } from './sessionStandard.ts';

/** "A1.1 A2.2": side, number, and the layer from 1. */
const shown = ({ passes }: FieldSession) =>
  passes
    .map((pass) => `${passSide(pass)}${pass.number}${pass.layerIdx === undefined ? '' : `.${pass.layerIdx + 1}`}`)
    .join(' ');
/**
 * Writes straight into one pass, past setPassValue: no later pass takes the value over, and the
 * pass's list of inherited parameters stays as it was.
 */
const with_ = (session: FieldSession, number: number, patch: Partial<FieldPass>): FieldSession => ({
  ...session,
  passes: session.passes.map((pass) => (pass.number === number ? { ...pass, ...patch } : pass)),
});
/**
 * The numbers after the count are the passes of each layer, from the first; without them the side
 * has no layers.
 */
const plan = (count: number, ...grouping: number[]) => ({ count, grouping });
/**
 * Layers of one, two and three passes on side A.
 */
const six = rebuildPlan(newSession(), plan(6, 1, 2, 3));
/**
 * Two passes on each side, without layers, so B begins at number 3.
 */
const both = rebuildPlan(newSession(), plan(2), plan(2));

// biome-ignore format: a table is read by columns
test.each([
  ['its layers',                          six,                                                     'A1.1 A2.2 A3.2 A4.3 A5.3 A6.3'],
  ['side B after side A',                 both,                                                    'A1 A2 B3 B4'],
  ['side B first',                        rebuildPlan({ ...newSession(), plan: { passCount: 1, grouping: [], order: 'BthenA' } }, plan(1), plan(1)), 'B1 A2'],
  ['a done pass stops the shrinking',     rebuildPlan(with_(six, 4, { done: true }), plan(3)),     'A1 A2 A3 A4'],
  ['what only repeats is no own data',    rebuildPlan(with_(with_(six, 5, { current: '150' }), 6, { current: '150' }), plan(3)), 'A1 A2 A3 A4 A5'],
  ['too many passes join the last layer', rebuildPlan(newSession(), plan(4, 1, 2)),                'A1.1 A2.2 A3.2 A4.2'],
  ['side B goes but for what it holds',   rebuildPlan(with_(both, 3, { note: 'x' }), plan(2)),     'A1 A2 B3'],
  ['a pass moved to the other side',      setPassSide(six, 3, 'B'),                                'A1.1 A2.2 B3 A4.2 A5.3 A6.3'],
  ['the other side first',                setSideOrder(both, 'BthenA'),                            'B1 B2 A3 A4'],
  ['one pass of a layer removed',         removePass(six, 2),                                      'A1.1 A2.2 A3.3 A4.3 A5.3'],
  ['a layer removed with its only pass',  removePass(six, 1),                                      'A1.1 A2.1 A3.2 A4.2 A5.2'],
  ['inserted into the layer before it',   insertPass(six, 2, false),                               'A1.1 A2.2 A3.2 A4.2 A5.3 A6.3 A7.3'],
  ['inserted at the top',                 insertPass(six, 0, false),                               'A1.1 A2.1 A3.2 A4.2 A5.3 A6.3 A7.3'],
])('%s', (_, session, expected) => {
  expect(shown(session)).toBe(expected);
  // Holds also where more passes stay than were asked for: with pass 4 done, a plan for 3 leaves
  // 4, and the count has to say 4.
  expect(session.plan.passCount).toBe(session.passes.length);
});

test('counts are held within their limits, and the only pass stays', () => {
  // Rounded first, then clamped: 250 becomes 200, 0 becomes 1 as side A keeps at least one pass,
  // and 3.6 becomes 4.
  expect([250, 0, 3.6].map((count) => rebuildPlan(newSession(), plan(count)).passes.length)).toEqual([200, 1, 4]);
  const session = newSession();
  expect(removePass(session, 1)).toBe(session);
});

test('the active pass stays the same one', () => {
  // Number 3 is the first pass of side B. It becomes 1 when B goes first, 2 when a pass before it
  // is removed and 4 when one is inserted before it.
  const active = { ...both, activePass: 3 };
  expect(
    [setSideOrder(active, 'BthenA'), removePass(active, 1), insertPass(active, 1, false)].map((one) => one.activePass),
  ).toEqual([1, 2, 4]);
});

test('a copied pass takes parameters and note, no measurement; a new one may take the parameters', () => {
  const measured = { current: '150', note: 'n', travel: '20', done: true };
  const session = with_(six, 1, measured);
  expect(duplicatePass(session, 1).passes[1]).toMatchObject({ current: '150', note: 'n', travel: '', done: false });
  // Unlike the copy, an inserted pass leaves the note behind even when it inherits.
  expect(insertPass(session, 1, true).passes[1]).toMatchObject({ current: '150', note: '', travel: '' });
});

test('a typed parameter is offered to later passes that nobody has begun', () => {
  const session = with_(with_(six, 4, { done: true }), 5, { current: '99' });
  const next = setPassValue(session, 2, 'current', '150');
  // Pass 1 lies before the typed one, 4 is done and 5 has its own value. Pass 6 still takes 150,
  // since a pass that refuses doesn't stop the later ones.
  expect(next.passes.map(({ current }) => current)).toEqual(['', '150', '150', '', '99', '150']);
  // Typing the same value again gives back the very same session.
  expect(setPassValue(next, 2, 'current', '150')).toBe(next);
  // The travel speed is measured, not a parameter, so it stays in pass 2 alone.
  expect(
    setPassValue(six, 2, 'travel', '20')
      .passes.map(({ travel }) => travel)
      .join(),
  ).toBe(',20,,,,');
});

test('a slip is mended in the passes that have it from this one, not where somebody typed the same', () => {
  // Pass 5 is typed first and hands 1500 on to 6. Typing it into 1 then fills 2 to 4, while 5
  // keeps its value as its own.
  const typed = setPassValue(setPassValue(six, 5, 'current', '1500'), 1, 'current', '1500');
  // Pass 3 had only inherited 1500, so typing 180 there mends no slip and 4 keeps 1500. The change
  // in pass 1 then reaches 2, 4 and 6, which still hold the inherited 1500.
  const mended = setPassValue(setPassValue(typed, 3, 'current', '180'), 1, 'current', '150');
  expect(mended.passes.map(({ current }) => current)).toEqual(['150', '150', '180', '150', '1500', '150']);
});

test('other rules bring other units, and the values come back', () => {
  const pass = { wireDia: '1.2', lengthMm: '300', travel: '25', wireSpeed: '8' };
  const metric = { ...with_(newSession(), 1, pass), header: { ...newSession().header, thicknessMm: '10' } };
  const inch = changeSessionStandard(metric, 'ASME');
  expect(inch.passes[0]).toMatchObject({ lengthMm: '11.81', travel: '9.84', wireSpeed: '315' });
  // The way back starts from rounded texts: 11.81 in is 299.97 mm and has to read 300 again.
  const back = changeSessionStandard(inch, 'ISO');
  expect(back).toMatchObject({ units: 'mm', header: { thicknessMm: '10' }, passes: [pass] });
  // A fraction is converted too: 3/8 in is 9.525 mm, written as 9.53.
  expect(changeSessionStandard({ ...inch, header: { ...inch.header, diameter: '3/8' } }, 'ISO').header.diameter).toBe(
    '9.53',
  );
  // Between two standards in inches no value may be touched.
  expect(changeSessionStandard(inch, 'AWS').passes).toEqual(inch.passes);
});
