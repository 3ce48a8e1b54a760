/*
 * Checks how loosely stored qualification records become tested values. `read` sets each record
 * beside a procedure with a single row, process 135 on DC+, which supplies what a record without
 * rows of its own leaves open. The tables compare whole results, so a value read by mistake fails
 * just as a missing one does. Without a regime, a record is read under ISO. The polarities are
 * also tested directly, apart from any record.
 */
import { expect, test } from 'vitest';
import type { PqrRefSection } from '#model/wps/emptySections.ts';
import type { Regime } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { pqrFromWps, testedPolarities } from './pqrValues.ts';

/** Reads a record as files of any origin hold it. */
const read = (stored: object, regime?: Regime) =>
  pqrFromWps({ pqrRef: stored as PqrRefSection, rows: [newWpsRow({ process: '135', polarity: 'DC+' })] }, regime);

// biome-ignore format: a table is read by columns
test.each<[string, object, object | undefined]>([
  ['nothing',                            { process: ' ', polarity: '', heatInputMax: '-' },          undefined],
  ['the first name that holds something', { polarity: '', currentType: 'DC' },                       { polarity: 'DC' }],
  ['blanks end the search',              { polarity: '  ', currentType: 'DC' },                      undefined],
  ['a range of heat input',              { heatInput: '0,8 – 1,6 kJ/mm' },                           { heatInputMin: 0.8, heatInputMax: 1.6 }],
  ['its own limit counts first',         { heatInput: '0,8-1,6', heatInputMax: 2 },                  { heatInputMin: 0.8, heatInputMax: 2 }],
  ['a dash is no minus sign',            { fNo: 'F-6', aNo: 'A-No. 1' },                             { fNo: 6, aNo: 1 }],
  ['a root of its own',                  { fNo: 'F6 / F4' },                                         { fNo: 6, fNos: [6, 4] }],
  ['fillers beside their group',         { fNo: '4 (E7018, E7016)' },                                { fNo: 4 }],
  ['a range of temperatures',            { preheat: '100-120', interpass: '180-250 °C' },            { preheat: 100, interpass: 250 }],
  ['a fraction of an inch',              { thickness: '3/8' },                                       { thickness: 0.375 }],
  ['no heat treatment',                  { pwht: 'Hayır' },                                          { pwht: { applied: false } }],
  ['the middle of a range',              { pwht: '580-620 °C, 60-90 min' },                          { pwht: { applied: true, temperature: 600 } }],
  ['a tolerance is no temperature',      { pwht: '600 ± 20 °C' },                                     { pwht: { applied: true, temperature: 600 } }],
  ['a holding time is no temperature',   { pwht: '2 saat' },                                         { pwht: { applied: true } }],
  ['a treatment as a record',            { pwht: { temp: '620 °C', condition: 'between' } },         { pwht: { applied: true, temperature: 620, condition: 'between' } }],
  ['backing',                            { backing: 'without' },                                     { backing: false }],
  ['a choice',                           { layers: 'multi', electrodes: 'many' },                    { layers: 'multi' }],
])('tested values: %s', (_, stored, values) => {
  // Two cases that are easy to break: a blank text is not empty, so it ends the search through the
  // names and is then trimmed to nothing. And "4 (E7018, E7016)" is split at the comma into 4 and
  // 7016; numbers from 100 up are dropped, which leaves one group and therefore no `fNos`.
  expect(read(stored)).toEqual(values);
});

// biome-ignore format: a table is read by columns
test.each<[string, Regime, string, string?]>([
  ['1.2',                    'ISO',  '1.2'],
  ['1.2 / 8.1',              'ISO',  '1.2',      '8.1'],
  ['43 / 8.1',               'ISO',  '43',       '8.1'],
  ['8 / 1',                  'ISO',  '8 / 1'], // the sub-group 8.1
  ['P1 Gr1/P8 Gr1',          'ASME', 'P1 Gr1',   'P8 Gr1'],
  ['P-No. 1 / P-No. 8',      'ASME', 'P-No. 1',  'P-No. 8'],
  ['1 / 8',                  'ASME', '1',        '8'],
  ['1/2',                    'ASME', '1/2'], // group 2 of P-Number 1
])('the groups of "%s" under %s', (group, regime, groupA, groupB) => {
  // Under ISO, "8 / 1" is joined to "8.1", a listed sub-group, and so stays whole. Under ASME a
  // slash parts two groups only with blanks on both sides or with a P after it, which "1/2" lacks.
  expect(read({ group }, regime)).toEqual({ groupA, ...(groupB && { groupB }) });
});

// Both names are filled, so the order of the search decides: ASME looks at `pNo` before `group`,
// ISO the other way round.
test('each regime has its own name for the groups', () => {
  const stored = { pNo: '1', group: '1.2' };
  expect([read(stored, 'ASME'), read(stored, 'ISO')]).toEqual([{ groupA: '1' }, { groupA: '1.2' }]);
});

test('the rows of the test, or its single values for every row', () => {
  // The text 'x' is no record and goes before the rows are counted, so the last one is layer 2,
  // not 3. Its own id wins over the counted "pqr-2".
  expect(read({ rows: [{ process: 141 }, 'x', { id: 'own' }] })?.rows).toMatchObject([
    { id: 'pqr-1', layer: '1', process: '141', current: '' },
    { id: 'own', layer: '2' },
  ]);
  // The record names no process, so that of the procedure's row stands in. Of the two polarities,
  // the row gets the one that matches its own DC+.
  expect(read({ current: '200', polarity: 'DC− / DC+' })?.rows).toMatchObject([
    { id: 'pqr-1', process: '135', current: '200', polarity: 'DC+' },
  ]);
});

test('one of several polarities is enough', () => {
  // DCEN, electrode negative, is DC− under another name, so it adds no third entry.
  expect(testedPolarities('DC− / DC+ / DCEN')).toEqual(['DC−', 'DC+']);
  expect(testedPolarities('DC/+')).toEqual(['DC+']);
  // DC alone doesn't say which pole the electrode is on, so it is left out instead of guessed.
  expect(testedPolarities('DC')).toEqual([]);
});
