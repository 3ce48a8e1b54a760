// Lists of a site with several tanks.
import { expect, test } from 'vitest';
import { syncFilmIds } from '#model/tank/films/filmIds.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { projectOf, weld as tankWeld, thickTank } from '#model/tank/plan/trialWelds.ts';
import { COLUMN_BY_KEY, repairedWith } from '#model/weldlog/columns/columns.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { type ColumnMapping, keysFor } from '../mapping.ts';
import { weldLogAdapterFor } from './tankWelds.ts';
import { asked, films, planText, tanks, told, weld, welds } from './trialLists.ts';

registerTankRules();

test('a list of several tanks changes no weld of another tank that has the same number', () => {
  const ofTank = (tankId: string) => weld('V1-01', { id: tankId, tankId, line: `${tankId} Gövde K1` });
  const project = withTanks(newProject('', { welds: [ofTank('T1')] }), tanks);
  const list = 'Tank;Weld No;Weld date\nt1;V1-01;01.03.2025\nT2;V1-01;02.03.2025\nT3;V1-01;03.03.2025';
  const made = planText(list, { project, keyId: 'tankWeld' });
  expect(made).toMatchObject({ updated: 1, added: 1, skipped: [{ rowNo: 4 }] });
  expect(welds(made).map(({ tankId, date }) => [tankId, date])).toEqual([
    ['T1', '2025-03-01'],
    ['T2', '2025-03-02'],
  ]);
});

test('a list of the first tank changes no weld of a tank that is gone, unless it names its line', () => {
  const left = weld('V1-01', { unplaced: 'T0', line: 'T0 Gövde K1', date: '2025-03-01' });
  const project = withTanks(newProject('', { welds: [left] }), tanks);
  const days = (list: string, keyId: string) => welds(planText(list, { project, keyId })).map(({ date }) => date);
  expect(days('Tank;Weld No;Weld date\nT1;V1-01;02.03.2025', 'tankWeld')).toEqual(['2025-03-01', '2025-03-02']);
  const named = 'Tank;Line;Weld No;Weld date\nT1;T0 Gövde K1;V1-01;02.03.2025';
  expect(days(named, 'tankLineWeld')).toEqual(['2025-03-02']);
});

/** The second tank's weld on the seam V1-01 has another number, because the first one has a weld with that. */
const sameCodes = () => {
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
  const made = planText(list, { project: sameCodes(), keyId });
  expect(made.added).toBe(0);
  expect([...films(made), ...told(made)]).toEqual(expected);
});

test('where a list names the tanks, no key leaves them out', () => {
  const { keys } = weldLogAdapterFor(sameCodes());
  const ids = (mapping: ColumnMapping) => keysFor(keys, mapping).map(({ id }) => id);
  expect([ids({ weldNo: 0 }), ids({ weldNo: 0, unit: 1 })]).toEqual([
    ['tankLineWeld', 'tankWeld', 'lineWeld', 'weldNo'],
    ['tankLineWeld', 'tankWeld'],
  ]);
});

// biome-ignore format: a table is read by columns
test.each<[string, string[], string[]]>([
  ['equal rows',                   [],             ['OK', 'OK', 'OK']],
  ['a reject among them',          [],             ['OK', 'Red', 'OK']],
  ['some that the log has',        ['OK'],         ['Red', 'OK', 'OK']],
  ['only the reject known so far', ['Red'],        ['OK', 'Red', 'OK']],
])('each row of a long seam is a film, and none of them twice: %s', (_, known, results) => {
  const list = (rows: readonly string[]) => ['Tank;Weld No;RT result;RT report no', ...rows.map((one) => `T1;V1-01;${one};RT-80`)].join('\n');
  const take = (project: WeldLogProject, rows: readonly string[]) => {
    const made = planText(list(rows), { project, keyId: 'tankWeld' });
    return { made, project: { ...project, welds: welds(made) } };
  };
  const first = take(known.length > 0 ? take(sameCodes(), known).project : sameCodes(), results);
  const verdicts = results.map((one) => `V1-01 RT0 ${one === 'OK' ? 'accept' : 'reject'} RT-80`).sort();
  expect([films(first.made).sort(), asked(first.made), first.made.skipped]).toEqual([verdicts, ['RT.result'], []]);
  expect(films(take(first.project, results).made).sort()).toEqual(verdicts);
  // One more film of the report that has rejected a place examines no repair of it.
  const repaired = { ...first.project, welds: first.project.welds.map((one) => addRepair(one, { date: '2026-03-05' })) };
  if (results.includes('Red')) expect(films(take(repaired, [...results, 'OK']).made).join()).not.toContain('RT1');
});

test('a verdict alone, repeated on the rows of a weld, is one result', () => {
  const list = (...rows: string[]) => ['Tank;Weld No;PT result', ...rows.map((one) => `T1;V1-01;${one}`)].join('\n');
  const made = planText(list('OK', 'OK'), { project: sameCodes(), keyId: 'tankWeld' });
  expect([films(made), asked(made)]).toEqual([['V1-01 PT0 accept'], ['PT.result']]);
  expect(told(planText(list('OK', 'Red'), { project: sameCodes(), keyId: 'tankWeld' }))).toEqual([
    '2 contradictory',
    '3 contradictory',
  ]);
});

test('a repair belongs to the weld whose record has the reject of a junction film, whichever of the two is told to be repaired', () => {
  const known = (steps: string) => syncFilmIds(projectOf(thickTank(), tankWeld('V1-01', steps), tankWeld('H1', 'VT+')));
  const [rejected, open] = [known('VT+ RT+ RT+ RT-'), known('VT+ RT+ RT+')];
  const list = 'Weld No;Tamir durumu;RT result;RT report no\nV1-01;Repair OK;OK;R-3\nH1;Repair OK;OK;R-3';
  const made = planText(list, { project: rejected, keyId: 'weldNo' });
  expect(films(made).filter((film) => /^H1|R-3/.test(film))).toEqual(['V1-01 RT1 accept R-3', 'H1 VT0 accept']);
  expect(told(made)).toEqual(['3 repair', '3 RT.result', '3 RT.reportNo']);
  const repaired = (project: WeldLogProject) => {
    const [, weld = newWeld()] = project.welds;
    const context = makeCtx(project, 'tr');
    const next = COLUMN_BY_KEY.get('repair')?.set?.(weld, 'Tamir yapıldı', context);
    return [next?.repairs.length, repairedWith(weld, 'Tamir yapıldı', context)];
  };
  // Without a reject anywhere the cell records both.
  expect([rejected, open].map(repaired)).toEqual([
    [0, 'V1-01'],
    [1, undefined],
  ]);
});

test('what a saved table still waits for is no film once the tank asks for none', () => {
  const project = syncFilmIds(projectOf(thickTank(), tankWeld('V1-01', 'VT+ RT+ RT+ RT+'), tankWeld('H1', 'VT+')));
  const made = planText('Weld No;NDT sonucu;Malzeme\nH1;Bekliyor;S355', { project, keyId: 'weldNo' });
  expect(films(made).filter((film) => film.startsWith('H1'))).toEqual(['H1 VT0 accept']);
});
