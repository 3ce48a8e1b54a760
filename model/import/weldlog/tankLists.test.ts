// Lists of a site with several tanks.
import { expect, test } from 'vitest';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { type ColumnMapping, keysFor } from '../mapping.ts';
import { weldLogAdapterFor } from './tankWelds.ts';
import { films, planText, tanks, told, weld, welds } from './trialLists.fixture.ts';

registerTankRules();

// Row numbers count the header as row 1, so the three tanks stand on rows 2 to 4.
test('a list of several tanks changes no weld of another tank that has the same number', () => {
  const ofTank = (tankId: string) => weld('V1-01', { id: tankId, tankId, line: `${tankId} Gövde K1` });
  // Two tanks are needed here: with fewer, weldLogAdapterFor gives back the plain adapter, which
  // has no unit field.
  const project = withTanks(newProject('', { welds: [ofTank('T1')] }), tanks);
  // Tags are compared through normKey, so "t1" finds T1. T3 matches no tank, and row 4 is left
  // out.
  const list = 'Tank;Weld No;Weld date\nt1;V1-01;01.03.2025\nT2;V1-01;02.03.2025\nT3;V1-01;03.03.2025';
  const made = planText(list, { project, keyId: 'tankWeld' });
  expect(made).toMatchObject({ updated: 1, added: 1, skipped: [{ rowNo: 4 }] });
  expect(welds(made).map(({ tankId, date }) => [tankId, date])).toEqual([
    ['T1', '2025-03-01'],
    ['T2', '2025-03-02'],
  ]);
});

test('where a list names no tank, its welds are those of the one that the log shows', () => {
  const project = withTanks(newProject(''), tanks);
  // No column names a tank, so create takes T2 from shownTank, and the linker reports that
  // assumption as an issue on the unit field of row 2.
  const made = planText('Weld No\nB-2', { project, keyId: 'weldNo', shownTank: 'T2' });
  expect(welds(made)).toMatchObject([{ tankId: 'T2', weldType: 'BW' }]);
  expect(told(made)).toEqual(['2 unit']);
  const known = { project: sameCodes(), keyId: 'weldNo', shownTank: 'T2' };
  // By number the row finds T1's weld, and by seam code T2's V1-01-2. The shown tank decides
  // between the two.
  expect(films(planText('Weld No;RT result\nV1-01;Red', known))).toEqual(['V1-01-2 RT0 reject']);
});

test('a list of the first tank changes no weld of a tank that is gone, unless it names its line', () => {
  // No tank has the tag T0, so this weld counts with the first tank, and a row for T1 and V1-01
  // finds it.
  const left = weld('V1-01', { unplaced: 'T0', line: 'T0 Gövde K1', date: '2025-03-01' });
  const project = withTanks(newProject('', { welds: [left] }), tanks);
  const days = (list: string, keyId: string) => welds(planText(list, { project, keyId })).map(({ date }) => date);
  // The row gives no line, so the found weld is dropped and a second one is added beside it, hence
  // two dates.
  expect(days('Tank;Weld No;Weld date\nT1;V1-01;02.03.2025', 'tankWeld')).toEqual(['2025-03-01', '2025-03-02']);
  // The line equals that of the weld left behind, so the row means that weld and changes its date
  // in place.
  const named = 'Tank;Line;Weld No;Weld date\nT1;T0 Gövde K1;V1-01;02.03.2025';
  expect(days(named, 'tankLineWeld')).toEqual(['2025-03-02']);
});

/** The second tank's weld on the seam V1-01 has another number, because the first one has a weld with that. */
const sameCodes = () => {
  // The seam points to its weld by id, and ofTank below gives each weld the id of its tank, so the
  // two must stay equal.
  const [first, second] = tanks.map((tank) => ({ ...tank, seamData: { 'V:0:1': { weldId: tank.id } } }));
  const ofTank = (tankId: string, weldNo: string) => weld(weldNo, { id: tankId, tankId, line: `${tankId} Gövde K1` });
  return withTanks(
    newProject('', { welds: [ofTank('T1', 'V1-01'), ofTank('T2', 'V1-01-2')] }),
    [first, second].flatMap((tank) => tank ?? []),
  );
};

// biome-ignore format: a table is read by columns
test.each<[string, string, string, string[]]>([
  ['its tank',                  'tankWeld',     'Tank;Weld No;RT result\nT2;V1-01;Red',                      ['V1-01-2 RT0 reject']],
  ['its tank under another name', 'tankWeld',   'Birim;Kaynak No;RT sonucu\nT2;V1-01;Red',                   ['V1-01-2 RT0 reject']],
  ['its tank, and another line', 'tankLineWeld', 'Tank;Line;Weld No;RT result\nT2;DWG-1;V1-01;Red',           ['V1-01-2 RT0 reject', '2 line']],
  ['its line',                  'lineWeld',     'Line;Weld No;RT result\nT2 Gövde K1;V1-01;Red',              ['V1-01-2 RT0 reject']],
  ['no tank',                   'weldNo',       'Weld No;RT result\nV1-01;Red\nV1-01-2;OK',                  ['V1-01-2 RT0 accept', '2 ambiguous']],
  ['a tank that nobody knows',  'tankWeld',     'Tank;Weld No;RT result\nT3;V1-01;Red',                      ['2 emptyKey', '2 unit']],
])('the code of a seam means its weld: with %s', (_, keyId, list, expected) => {
  // No shownTank is given, so in the row without a tank V1-01 fits the welds of both tanks and is
  // ambiguous, while V1-01-2 fits one.
  const made = planText(list, { project: sameCodes(), keyId });
  expect(made.added).toBe(0);
  // Films come first, then skipped rows, then issues; the expected lists of the table keep that
  // order.
  expect([...films(made), ...told(made)]).toEqual(expected);
});

test('where a list names the tanks, no key leaves them out', () => {
  const { keys } = weldLogAdapterFor(sameCodes());
  const ids = (mapping: ColumnMapping) => keysFor(keys, mapping).map(({ id }) => id);
  // The keys lineWeld and weldNo carry "unless: unit", so they drop out once a unit column is
  // mapped. The adapter for several tanks never offers spoolWeld.
  expect([ids({ weldNo: 0 }), ids({ weldNo: 0, unit: 1 })]).toEqual([
    ['tankLineWeld', 'tankWeld', 'lineWeld', 'weldNo'],
    ['tankLineWeld', 'tankWeld'],
  ]);
});

test('a verdict alone, repeated on the rows of a weld, is one result', () => {
  const list = (...rows: string[]) => ['Tank;Weld No;PT result', ...rows.map((one) => `T1;V1-01;${one}`)].join('\n');
  const made = planText(list('OK', 'OK'), { project: sameCodes(), keyId: 'tankWeld' });
  expect(films(made)).toEqual(['V1-01 PT0 accept']);
  const later = planText(list('OK', 'Red'), { project: sameCodes(), keyId: 'tankWeld' });
  // The later row wins, and the issue falls on row 2, whose OK did not last.
  expect([films(later), told(later)]).toEqual([['V1-01 PT0 reject'], ['2 PT.result']]);
});
