// Lists that tell of examinations and repairs.
import { expect, test } from 'vitest';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import type { ImportPlan } from '../plan.ts';
import {
  accepted,
  asked,
  changes,
  exam,
  films,
  planText,
  rejected,
  repaired,
  told,
  twice,
  vt,
  waiting,
  weld,
  welds,
} from './trialLists.ts';

registerTankRules();

/** What the log knows of each weld: its day, what it has to pass, and each result with its report and day. */
const known = (made: ImportPlan<WeldRecord>) =>
  welds(made).map(({ weldNo, date, ndtRequired, ndt }) =>
    [
      [weldNo, date, ndtRequired.join('+')].join(' '),
      ...ndt.map(({ method, result, reportNo, date: day }) => [method, result, reportNo, day].join(' ')),
    ].join(' · '),
  );

// biome-ignore format: a table is read by columns
test.each<[string, string, string, string]>([
  ['in Turkish',               'Kaynak No;Yöntem;Sonuç;Rapor No;Tarih',          '1;RT;Kabul;L1;01.04.2026', 'RT accept L1 2026-04-01'],
  ['in English',               'Weld No;Method;Result;Report No;Date',           '1;RT;REJ;L1;01.04.2026',   'RT reject L1 2026-04-01'],
  ['of another method',        'Kaynak No;Yöntem;Sonuç;Rapor No;Tarih',          '1;PT;Kabul;P1;01.04.2026', 'PT accept P1 2026-04-01'],
  ['of VT',                    'Kaynak No;Yöntem;Sonuç;Rapor No;Tarih',          '1;VT;Kabul;V1;01.04.2026', 'VT accept V1 2026-04-01'],
  ['with the sizes',           'Kaynak No;Çap;Yöntem;Sonuç;Rapor No;Tarih',      '1;8;RT;Kabul;L1;01.04.2026', 'RT accept L1 2026-04-01'],
  ['with the day of the film', 'Kaynak No;Yöntem;Sonuç;Rapor No;Çekim Tarihi',   '1;UT;Kabul;U1;01.04.2026', 'UT accept U1 2026-04-01'],
  ['without a method',         'Kaynak No;Sonuç;Rapor No;Tarih',                 '1;Kabul;L1;01.04.2026',    'RT accept L1 2026-04-01'],
  ['with it in the header',    'Kaynak No;RT sonuç;Rapor No;Tarih',              '1;Kabul;L1;01.04.2026',    'RT accept L1 2026-04-01'],
  ['before its result',        'Kaynak No;Yöntem;Sonuç;Rapor No;Tarih',          '1;RT;;L1;01.04.2026',      'RT pending L1 2026-04-01'],
])('a list of results brings their reports and days, and leaves the day of welding: %s', (_, header, row, film) => {
  const text = `${header}\n${row}`;
  const project = newProject('', { welds: [weld('1', { line: '', date: '2026-03-01' })] });
  const made = planText(text, { project, keyId: 'weldNo' });
  expect([known(made), told(made)]).toEqual([[`1 2026-03-01 RT · ${film}`], expect.not.arrayContaining(['2 date'])]);
  expect(made.updated).toBe(1);
  const again = planText(text, { project: { ...project, welds: welds(made) }, keyId: 'weldNo' });
  expect(again).toMatchObject({ added: 0, updated: 0 });
});

test('a list that tells of welding, too, keeps its day for that, and nobody’s report is told', () => {
  const log = planText('Kaynak No;Kaynakçı;Yöntem;Sonuç;Rapor No;Tarih\n1;K-1;RT;Kabul;L1;01.04.2026');
  expect(known(log)).toEqual(['1 2026-04-01 RT · RT accept  ']);
  const project = newProject('', { welds: [weld('1', { line: '', ndtRequired: ['RT', 'PT'] })] });
  const unclear = planText('Kaynak No;Sonuç;Rapor No\n1;Kabul;L1', { project });
  expect(told(unclear)).toEqual(['2 exam.reportNo']);
  expect(known(unclear)).toEqual(['1  RT+PT · RT accept   · PT accept  ']);
});

test('the defects beside a result are those of its film', () => {
  const project = newProject('', { welds: [weld('1', { line: '', ndtRequired: ['UT'] })] });
  const [made] = welds(planText('Kaynak No;Sonuç;Kusur;Rapor No\n1;Red;401;U1', { project, keyId: 'weldNo' }));
  expect(made?.ndt).toMatchObject([{ method: 'UT', result: 'reject', reportNo: 'U1', defects: '401' }]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['Kaynak No;Kaynakçı;Et Kalınlığı;Sonuç;Hata;Rapor No;Muayene Tarihi',      '1;K-1;8;Red;401;L1;01.04.2026'],
  ['Kaynak No;Kaynakçı;Kaynak Tarihi;Yöntem;Sonuç;Hata;Rapor No;Çekim Tarihi', '1;K-1;01.03.2026;RT;Red;401;L1;01.04.2026'],
])('an NDT company that names the welder has its own report and day: %s', (header, row) => {
  const project = newProject('', { welds: [weld('1', { line: '', welders: 'K-1', date: '2026-03-01' })] });
  const [made] = welds(planText(`${header}\n${row}`, { project, keyId: 'weldNo' }));
  expect(made).toMatchObject({
    ...{ date: '2026-03-01', welders: 'K-1' },
    ndt: [{ method: 'RT', result: 'reject', reportNo: 'L1', defects: '401', date: '2026-04-01' }],
  });
});

test('films without the number of their weld are not left out in silence', () => {
  const text = 'Hat No;Kaynak No;RT sonuç\nL1;1;Kabul\nL1;;Red\nL2;1;Kabul';
  expect(asked(planText(text))).toContain('weldNo');
  expect(asked(planText('Hat No;Kaynak No;Not\nL1;1;a\nL1;;b'))).not.toContain('weldNo');
});

test('what was not done, or is still to be, changes nothing and is named', () => {
  const text = 'Hat No;Kaynak No;Tamir durumu;PWHT yapıldı\nL1;2;Tamir tamamlanmadı;Yapılacak\nL1;1;Kesilmedi;Eksik';
  const made = planText(text, { project: newProject('', { welds: [accepted, rejected] }) });
  expect(changes(made)).toEqual([]);
  expect(told(made)).toEqual(['2 repair', '2 pwhtDone', '3 repair', '3 pwhtDone']);
});

/** Each row adds to a log with the welds of all states, in which the first has a note. */
const LOG = newProject('', {
  diameterUnit: 'in',
  welds: [{ ...accepted, note: 'eski' }, rejected, waiting, repaired, twice],
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string[]]>([
  ['an old list with a new remark',
   'Hat No;Kaynak No;RT sonuç;RT rapor no;Not\nL1;4;Red;RT-4;Yeni',
   ['L1 / 4 Not:  → Yeni']],
  ['what the latest film says', 'Hat No;Kaynak No;RT sonuç;RT rapor no\nL1;4;OK;RT-4R', []],
  ['another report is another film',
   'Hat No;Kaynak No;RT sonuç;RT rapor no\nL1;4;Red;RT-44\nL1;2;Red;rt 02',
   ['L1 / 4 Tamir RT sonuç: Kabul → Kabul, Red', 'L1 / 4 Tamir RT rapor no: RT-4R → RT-4R, RT-44', 'L1 / 2 RT rapor no: RT-2 → rt 02']],
  ['the film after a repair',
   'Hat No;Kaynak No;VT;RT sonuç;RT rapor no\nL1;3;OK;OK;RT-3R',
   ['L1 / 3 VT sonucu: Bekliyor → Kabul', 'L1 / 3 Tamir RT sonuç:  → Kabul', 'L1 / 3 Tamir RT rapor no:  → RT-3R']],
  ['repairs without films of their own',
   'Hat No;Kaynak No;NDT sonucu;Tamir durumu\nL1;2;Red;Tamir yapıldı\nL1;3;Red;Tamir yapıldı\nL1;4;Red;Repair OK\nL1;4;Kabul;Tamir yapıldı',
   ['L1 / 2 NDT sonucu: Red → Bekliyor', 'L1 / 2 Tamir durumu: Tamir gerekli → Tamir yapıldı (R1)', 'L1 / 2 VT sonucu: Kabul → Bekliyor']],
  ['the log knows of the repair', 'Hat No;Kaynak No;Tamir\nL1;3;R1\nL1;4;Tamir gerekli', []],
  ['neither reject nor repair is taken away', 'Hat No;Kaynak No;Tamir\nL1;2;Yok\nL1;3;Yok\nL1;4;Hayır', []],
])('%s', (_, text, expected) => {
  const made = planText(text, { project: LOG });
  expect(changes(made)).toEqual(expected);
  const project = { ...LOG, welds: welds(made) };
  expect(changes(planText(text, { project }))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each<[string, string, Partial<WeldRecord>, string[]]>([
  ['a verdict after a repair is that of the repair', ';KABUL;;', waiting, ['RT0 reject RT-3', 'RT1 accept']],
  ['also where its film waits already', ';RED;RT-9;08.01.2025', { ...waiting, ndt: [exam(0, 'reject', 'RT-3'), exam(1, 'pending', 'RT-9')] }, ['RT0 reject RT-3', 'RT1 reject RT-9']],
  ['another verdict with another number is another film', ';KABUL;RT-9;', rejected, ['RT0 reject RT-2', 'RT0 accept RT-9']],
  ['an older one stands before it', ';RED;RT-0;01.01.2025', { ndt: [{ ...exam(0, 'accept', 'RT-1'), date: '2025-01-05' }] }, ['RT0 reject RT-0', 'RT0 accept RT-1']],
  ['a word under the report number is no film', ';;YOK;', { ndt: [] }, []],
  ['the film that comes with a repair has accepted that', ';KABUL;RT-2R;08.01.2025;Tamir yapıldı', rejected, ['RT0 reject RT-2', 'RT1 accept RT-2R']],
  ['unless another method had called for it', ';KABUL;RT-1;;Tamir yapıldı', { ndt: [{ ...exam(0, 'reject', 'PT-1'), method: 'PT' }] }, ['RT0 accept RT-1']],
])('%s', (_, cells, patch, expected) => {
  const text = `Hat No;Kaynak No;RT sonuç;RT rapor no;RT tarihi;Tamir\nL1;1${cells}`;
  const made = planText(text, { project: newProject('', { welds: [weld('1', { ...patch, id: '1', weldNo: '1' })] }) });
  expect(films(made).filter((film) => film.includes('RT'))).toEqual(expected.map((film) => `1 ${film}`));
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['3R1;KABUL;R-2',                  ['3 RT0 reject RT-3', '3 RT1 accept R-2'], ['2 weldNo']],
  ['3-R1;KABUL;R-2\n3 R1;RED;R-3',   ['3 RT0 reject RT-3', '3 RT1 accept R-2', '3 RT1 reject R-3'], ['2 weldNo', '3 weldNo']],
  ['3;RED;RT-3\n3R1;KABUL;R-2',      ['3 RT0 reject RT-3', '3 RT1 accept R-2'], ['3 weldNo']],
  ['3R2;KABUL;R-2',                  ['3 RT0 reject RT-3'], ['2 repair']], // there was no second repair
  ['2R1;KABUL;R-2',                  ['3 RT0 reject RT-3'], ['2 repair']], // nor any of weld 2
])('the film of a repair goes to the weld that waits for it, and is never a new weld: %j', (rows, expected, tells) => {
  const project = newProject('', { welds: [rejected, { ...waiting, ndt: [...waiting.ndt, vt(1)] }] });
  const listOf = (line: string) => `Hat No;Kaynak No;RT sonuç;RT rapor no\n${rows.replace(/^/gm, line)}`;
  const made = planText(listOf('L1;'), { project });
  expect([made.added, films(made).filter((film) => film.startsWith('3 RT'))]).toEqual([0, expected]);
  expect(told(made)).toEqual(tells);
  if (!rows.startsWith('3;')) expect(planText(listOf(';'), { project }).added).toBe(0); // on whatever line
});

test('the second of two rejected films rejects the repair', () => {
  const [made] = welds(planText('Joint No;RT-1 Result;RT-1 Report;RT-2 Result;RT-2 Report\n1;REJ;A-1;REJ;A-9'));
  expect(made && weldStatus(made)).toBe('repairRequired');
  expect(made?.ndt).toMatchObject([
    { cycle: 0, result: 'reject' },
    { cycle: 1, result: 'reject', reportNo: 'A-9' },
  ]);
});

test('a second film after an accepted one is no repair', () => {
  const list = 'Joint No;RT-1 Result;RT-1 Report;RT-2 Result;RT-2 Report\n1;ACC;A-1;ACC;A-9\n2;ACC;A-1;REJ;A-9';
  const made = planText(list);
  expect(films(made)).toEqual(['1 RT0 accept A-1', '1 RT0 accept A-9', '2 RT0 accept A-1', '2 RT0 reject A-9']);
  expect(welds(made).map(weldStatus)).toEqual(['ndtPending', 'repairRequired']); // VT is still to come
  expect(asked(made)).toContain('R1.RT.result');
  expect(changes(planText(list, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

test('nobody has repaired what "Yok" stands for', () => {
  const [made] = welds(planText('Joint No;RT result;Repair welder;Repair RT report no\n1;OK;Yok;YOK'));
  expect(made?.repairs).toEqual([]);
});
