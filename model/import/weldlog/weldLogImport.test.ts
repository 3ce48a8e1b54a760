// Lists of welds, brought into a log that knows some of them.
import { expect, test } from 'vitest';
import type { Language } from '#model/language.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldLogToCsv } from '#model/weldlog/sheets/csv.ts';
import { weldLogSheet } from '#model/weldlog/sheets/weldLogSheet.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { textToGrid } from '../cells/textTable.ts';
import type { Grid } from '../headers/headerText.ts';
import { type ColumnMapping, keysFor, suggestMapping } from '../mapping.ts';
import { applyPlan, type ImportOptions, type ImportPlan } from '../plan.ts';
import { planImport } from '../planImport.ts';
import { detectSettings, extractTable } from '../table.ts';
import { weldLogAdapterFor } from './tankWelds.ts';
import { parseWelderCell } from './welderStamps.ts';
import { otherUnitIn } from './weldLogAdapter.ts';

registerTankRules();

function atOnce<Answer>(work: Generator<void, Answer>): Answer {
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
  }
}

interface Given {
  project?: WeldLogProject;
  lang?: Language;
  options?: Partial<ImportOptions>;
  keyId?: string;
}

function plan(grid: Grid, { project = newProject(''), lang = 'tr', options, keyId = 'lineWeld' }: Given = {}) {
  const adapter = weldLogAdapterFor(project);
  const table = extractTable(grid, detectSettings(grid, adapter.fields));
  const mapping = suggestMapping(table, adapter);
  const context = { ...makeCtx(project, lang), today: '2025-05-01', knownWelders: new Set(['K-1', 'K-2']) };
  const records = project.welds;
  return atOnce(planImport({ adapter, records, table, mapping, keyId, context, options }));
}
const planText = (text: string, given?: Given) => plan(textToGrid(text, ';').grid, given);
const welds = (made: ImportPlan<WeldRecord>) => applyPlan(made.records, made) ?? [];
const changes = ({ items }: ImportPlan<WeldRecord>) =>
  items.flatMap(({ label, changes }) =>
    changes.map(({ label: { tr }, before, after }) => `${label} ${tr}: ${before} → ${after}`),
  );

const exam = (cycle: number, result: NdtResult['result'], reportNo: string, method: NdtResult['method'] = 'RT') => ({
  ...{ id: reportNo, method, cycle, result, reportNo },
});
const weld = (weldNo: string, patch: Partial<WeldRecord> = {}) =>
  newWeld({ id: weldNo, weldNo, line: 'L1', ndtRequired: ['RT'], ...patch });
const vt = (cycle: number) => ({ id: `vt${cycle}`, method: 'VT', cycle, result: 'accept' }) as const;
const repairs = [{ id: 'r1', cycle: 1, welders: 'K-1' }];
const accepted = weld('1', { ndt: [vt(0), exam(0, 'accept', 'RT-1')] });
const rejected = weld('2', { ndt: [vt(0), exam(0, 'reject', 'RT-2')] });
const waiting = weld('3', { ndt: [vt(0), exam(0, 'reject', 'RT-3')], repairs });
const repaired = weld('4', { ndt: [vt(0), exam(0, 'reject', 'RT-4'), vt(1), exam(1, 'accept', 'RT-4R')], repairs });
const states = [accepted, rejected, waiting, repaired];
const twice = weld('5', {
  ndt: [...repaired.ndt.with(3, exam(1, 'reject', 'RT-5')), vt(2), exam(2, 'accept', 'RT-6')],
  repairs: [...repairs, { id: 'r2', cycle: 2, wps: 'W-R' }],
});

const full = newProject('Ünite', {
  ...{ mode: 'full', approvalStages: [{ id: 'client', name: 'Müşteri', enabled: true }] },
  welds: [
    ...[...states, twice],
    weld('6', { ndtRequired: ['RT', 'UT'], ndt: [exam(0, 'accept', 'a'), exam(0, 'reject', 'b', 'UT')], repairs }),
    { ...addRepair(rejected, { cutOut: true }), id: '7', weldNo: '7' },
    weld('8', { replaces: '2', progressiveOf: '1', approval: { client: { state: 'approved' } }, clientSign: 'AY' }),
    weld('8', { id: '8b', line: 'L2', welders: 'K-1, K-2', welderRoot: 'k-1', ndtPercent: 12.5, diameter: 1.5 }),
    weld('9', { weldType: 'OTHER', shopField: 'F', pwhtRequired: 'yes', pressureTest: 'pneu', date: '2025-03-04' }),
  ],
});

const sheetOf = (project: WeldLogProject, mode: WeldLogProject['mode'], lang: Language): Grid => {
  const { title = [], columns, rows, value } = weldLogSheet(project, mode, lang);
  const cells = rows.map((row) => columns.map(({ key }) => value?.(row, key)));
  return [...title.map((line) => [line]), [], columns.map(({ header }) => header), ...cells];
};
const tanks = ['T1', 'T2'].map((id) => defaultTank({ id, tag: id }));

test.each((['basic', 'full'] as const).flatMap((mode) => (['tr', 'en'] as const).map((lang) => [mode, lang] as const)))(
  'the log itself in its %s columns brings nothing new (%s)',
  (mode, lang) => {
    for (const project of [full, withTanks(full, tanks)])
      for (const grid of [sheetOf(project, mode, lang), textToGrid(atOnce(weldLogToCsv(project, mode, lang))).grid]) {
        const made = plan(grid, { project, lang: lang === 'tr' ? 'en' : 'tr' });
        expect(changes(made)).toEqual([]);
        expect(made).toMatchObject({ added: 0, updated: 0, unchanged: full.welds.length });
        expect(made.issues.filter(({ level }) => level === 'error')).toEqual([]);
      }
  },
);

test.each(['basic', 'full'] as const)('in an empty project its welds stand as they did (%s)', (mode) => {
  const made = plan(sheetOf(full, mode, 'tr'));
  const statuses = (list: readonly WeldRecord[]) => list.map((one) => `${one.weldNo} ${weldStatus(one)}`);
  expect(statuses(welds(made))).toEqual(statuses(full.welds));
  const again = plan(sheetOf(full, mode, 'tr'), { project: newProject('', { welds: welds(made) }) });
  expect(changes(again)).toEqual([]);
});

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
  ['a number alone is corrected', 'Hat No;Kaynak No;RT rapor no\nL1;5;RT-7', ['L1 / 5 RT rapor no: RT-4 · R2: RT-6 → RT-4 · R2: RT-7']],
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

const films = (made: ImportPlan<WeldRecord>) =>
  welds(made).flatMap(({ weldNo, ndt }) =>
    ndt.map(({ method, cycle, result, reportNo = '' }) => `${weldNo} ${method}${cycle} ${result} ${reportNo}`.trim()),
  );

// biome-ignore format: a table is read by columns
test.each<[string, string, Partial<WeldRecord>, string[]]>([
  ['a verdict after a repair is that of the repair', ';KABUL;;', waiting, ['RT0 reject RT-3', 'RT1 accept']],
  ['also where its film waits already', ';RED;RT-9;08.01.2025', { ...waiting, ndt: [exam(0, 'reject', 'RT-3'), exam(1, 'pending', 'RT-9')] }, ['RT0 reject RT-3', 'RT1 reject RT-9']],
  ['or its report has the same number, and a later day', ';KABUL;RT-3;08.01.2025', { ...waiting, repairs: [{ id: 'r', cycle: 1, date: '2025-01-07' }] }, ['RT0 reject RT-3', 'RT1 accept RT-3']],
  ['the report that has rejected it proves nothing about the repair', ';KABUL;RT-3;', waiting, ['RT0 reject RT-3']],
  ['nor does it with the day of the reject', ';KABUL;RT-3;05.01.2025', waiting, ['RT0 reject RT-3']],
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

test('rows with one key are merged unasked only if they can tell of the same weld', () => {
  const list = (...rows: string[]) => ['Kaynak No;Kaynakçı;Sonuç;RT rapor no', ...rows].join('\n');
  const register = list('1;K-1;RED;RT-1', '1;K-1;KABUL;RT-1R1');
  expect(films(planText(register))).toEqual(['1 RT0 reject RT-1', '1 RT0 accept RT-1R1']);
  for (const rows of [list('1;K-1;RED', '1;K-1;KABUL'), list('1;K-1', '1;', '1;K-2')]) {
    const made = planText(rows);
    expect([made.added, new Set(made.skipped.map(({ reason }) => reason))]).toEqual([0, new Set(['contradictory'])]);
    expect(planText(rows, { options: { duplicates: 'merge' } })).toMatchObject({ added: 1, skipped: [] });
  }
});

test.each([
  ['Kök: W12 Dolgu: W15', { list: 'W12/W15', root: 'W12', fill: 'W15' }],
  ['kök=w12, dolgu=w15/w16 Kapak: W12', { list: 'W12/W15/W16', root: 'W12', fill: 'W15/W16', cap: 'W12' }],
  ['W10 Sıcak: W3', { list: 'W3', fill: 'W3' }],
  ['w12 + w15, W12', { list: 'W12/W15' }],
  ['W12-W15', { list: 'W12/W15' }],
  ['W-12', { list: 'W-12' }],
])('welders %j', (text, read) => expect(parseWelderCell(text)).toEqual(read));

test('welders with a column for each role stand in the one column of the log too', () => {
  const text = 'Hat No;Kaynak No;Kök kaynakçı;Dolgu kaynakçı\nL1;1;K-1;K-2\nL1;2;K-1;K-1\nL1;3;;';
  const made = planText(text);
  expect(welds(made).map(({ welders }) => welders)).toEqual(['K-1/K-2', 'K-1', '']);
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

test('a list for a new log, as its parts belong together', () => {
  const made = planText(
    [
      'Hat No;Kaynak No;Kaynakçı;Çap;NDT yöntemi;RT sonuç;RT rapor no;Tamir RT sonuç;Tamir RT rapor no;VT;Yerine geçtiği;Kaynak tipi',
      'L1;5;Kök: K-1 Dolgu: K-2;DN200;RT;RED;RT-1;OK;RT-1R;OK;;xyz',
      'L1;6;K-9;8";visual;?;;;;;5;',
      'L2;6A;K-1;8;RT;;;;;;6;',
      'L2;5;K-1;1 1/2;RT;;;;;;77;',
    ].join('\n'),
  );
  const [first, second, third] = welds(made) as [WeldRecord, WeldRecord, WeldRecord];
  expect(first).toMatchObject({
    ...{ weldNo: '5', line: 'L1', welders: 'K-1/K-2', welderRoot: 'K-1', welderFill: 'K-2', diameter: 200 },
    ...{ ndtRequired: ['RT'], weldType: 'OTHER', repairs: [{ cycle: 1 }] },
  });
  expect(
    first.ndt.map(({ method, cycle, result, reportNo = '' }) => `${method}${cycle} ${result} ${reportNo}`),
  ).toEqual(['RT0 reject RT-1', 'VT1 accept ', 'RT1 accept RT-1R']);
  expect(weldStatus(first)).toBe('repairOk');
  expect([second.weldType, second.replaces, third.replaces]).toEqual(['BW', first.id, second.id]);
  expect(made.items[1]?.changes.find(({ field }) => field === 'replaces')?.after).toBe('5');
  expect(made.issues.map(({ rowNo, value, error }) => `${rowNo} ${value}: ${error.tr}`)).toEqual([
    '2 DN200: çap mm ile verilmiş, proje birimi inç',
    '2 xyz: tanınmayan kaynak tipi; “Diğer” sayıldı',
    '3 K-9: kaynakçı listesinde yok: K-9',
    '3 visual: tanınmayan değer',
    '3 ?: tanınmayan sonuç (OK / Kabul / RED / Ret … bekleniyor)',
    '3 : Kaynak tipi listede yok; BW sayıldı',
    '4 : Kaynak tipi listede yok; BW sayıldı',
    '5 77: bu numarada kaynak yok',
    '5 : Kaynak tipi listede yok; BW sayıldı',
  ]);
});

test('a number that can’t be typed into the log can’t be imported either', () => {
  const made = planText('Kaynak No;Çap;Kalınlık;NDT %;Kaynak tipi\n1;-4;-7,1;120;BW\n2;4;7,1;100;BW');
  expect(welds(made).map(({ diameter, thickness, ndtPercent }) => [diameter, thickness, ndtPercent])).toEqual([
    [null, null, null],
    [4, 7.1, 100],
  ]);
  expect(made.issues.map(({ rowNo, value }) => `${rowNo} ${value}`)).toEqual(['2 -4', '2 -7,1', '2 120']);
});

test('thicknesses in inches and temperatures in °F are kept in mm and °C', () => {
  const kept = (text: string) =>
    welds(planText(text)).map(({ thickness, preheat }) => [thickness, preheat].filter(Boolean).join(' · '));
  expect(kept('Weld No;Thickness (in);Preheat (°F)\n1;0.280;50\n2;7.11 mm;10 °C')).toEqual([
    '7.11 · 10',
    '7.11 · 10 °C',
  ]);
  expect(kept('Weld No;Thickness;Preheat\n1;3/8";200 °F\n2;7.11;10')).toEqual(['9.53 · 93.3', '7.11 · 10']);
});

test('the key decides what a row may change of the weld that it finds', () => {
  const text = 'Hat No;Spool;Kaynak No\nL9;S9;1';
  const project = newProject('', { welds: [weld('1', { line: '', spool: 'S1' })] });
  expect(changes(planText(text, { project }))).toEqual(['L9 / 1 Hat / İzometri No:  → L9', 'L9 / 1 Spool: S1 → S9']);
  expect(planText(text, { project: newProject('', { welds: [weld('1')] }) })).toMatchObject({ added: 1, updated: 0 });
  expect(changes(planText(text, { project: newProject('', { welds: [weld('1')] }), keyId: 'weldNo' }))).toEqual([
    'L9 / 1 Hat / İzometri No: L1 → L9',
    'L9 / 1 Spool:  → S9',
  ]);
});

test('empty cells empty their fields when they are to, and neither make nor take away examinations', () => {
  const text = 'Hat No;Kaynak No;Çap;Not;RT rapor no;Tamir RT rapor no;Tamir RT tarihi\nL1;4;;;;;';
  const project = newProject('', { welds: [{ ...repaired, diameter: 8, note: 'x' }, accepted] });
  const made = planText(text, { project, options: { emptyClears: true } });
  expect(changes(made)).toEqual(['L1 / 4 Çap: 8 → ', 'L1 / 4 Not: x → ']);
});

test('the header of the sizes may name the other unit', () => {
  const told = (unit: 'in' | 'mm') =>
    ['Çap (mm)', 'DN', 'Çap (inç)', 'Size (in)', 'OD'].filter((header) => otherUnitIn(header, unit));
  expect([told('in'), told('mm')]).toEqual([
    ['Çap (mm)', 'DN'],
    ['Çap (inç)', 'Size (in)'],
  ]);
});

test.each(['Joint No;Line;Isı No (Heat);\n;;Parça 1;Parça 2', 'Joint No;Line;Döküm No;Şarj No 2'])(
  'the heats of both parts are found under %j',
  (head) => {
    expect(welds(planText(`${head}\n1;L1;H-1;H-2\n2;L1;H-1;H-2`))[0]).toMatchObject({ heat1: 'H-1', heat2: 'H-2' });
  },
);

/** What is told of the rows that are left out, and of those that are taken. */
const told = ({ skipped, issues }: ImportPlan<WeldRecord>) => [
  ...skipped.map(({ rowNo, reason }) => `${rowNo} ${reason}`),
  ...issues.filter(({ field }) => field !== 'weldType').map(({ rowNo, field }) => `${rowNo} ${field}`),
];

// biome-ignore format: a table is read by columns
test.each<[string, string[], string, string[]]>([
  ['zeros that Excel took away',        ['001', '010'],     '1;Red\n10;OK',         ['001 RT0 reject', '010 RT0 accept', '2 weldNo', '3 weldNo']],
  ['zeros and dashes that a clerk did', ['V3-02', 'V3-03'], 'V3 02;OK\nV3-3;Red',   ['V3-02 RT0 accept', 'V3-03 RT0 reject', '2 weldNo', '3 weldNo']],
  ['the very number comes first',       ['001', '1'],       '1;Red',                ['1 RT0 reject']],
  ['several may be meant',              ['001', '01'],      '1;Red',                ['2 ambiguous']],
  ['rows that contradict each other',   ['001'],            '1;Red\n001;OK',        ['2 contradictory', '3 contradictory']],
  ['its repair is no weld either',      ['001'],            '1;Red\n1 R1;OK',       ['001 RT0 reject', '3 repair', '2 weldNo']],
])('a number written otherwise means the weld of the log: %s', (_, numbers, rows, expected) => {
  const project = newProject('', { welds: [...numbers.map((no) => weld(no)), weld('0001', { line: 'L2' })] });
  const list = `Hat No;Kaynak No;RT sonuç\n${rows.replace(/^/gm, 'L1;')}`;
  for (const one of [project, withTanks(project, tanks)]) {
    const made = planText(list, { project: one });
    expect([...films(made), ...told(made)]).toEqual(expected);
    expect(welds(made).map(({ weldNo }) => weldNo)).toEqual([...numbers, '0001']);
  }
});

test('what is no weld of its own is left out, and told', () => {
  const list = 'Kaynak No;Çap;VT sonucu\n1;4;OK\n2;4;NOK\n2 R1;4;OK\n3;4;OK\nNUMUNE;4;OK\n4 - 6;4;OK';
  const made = planText(list);
  expect(welds(made).map(({ weldNo }) => weldNo)).toEqual(['1', '2', '3', '4 - 6']);
  expect(told(made)).toEqual(['4 repair', '6 noRecord', '7 weldNo']);
  // Where the log has such a weld, the row is about that.
  const project = newProject('', { welds: [weld('2 R1', { line: '' })] });
  expect(planText(list, { project })).toMatchObject({ added: 4, updated: 1 });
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

test('the log’s own sheet has its welds as they are, whatever their numbers', () => {
  const project = newProject('', { welds: [weld('2'), weld('2 R1')] });
  expect(welds(plan(sheetOf(project, 'basic', 'tr'))).map(({ weldNo }) => weldNo)).toEqual(['2', '2 R1']);
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string[]]>([
  ['K is an acceptance', 'K;R', ['accept', 'reject']],
  ['K beside G may be a reject', 'G;K', ['', '']],
  ['the legend tells', 'G;K\nG: Geçti K: Kaldı;', ['accept', 'reject']],
  ['what a legend gives another meaning is no verdict', 'A;X\nA: Kabul, X: başlamadı;', ['accept', '']],
  ['a count is no legend', 'Kabul;Red\nKabul: 1 Red: 1;', ['accept', 'reject']],
])('%s', (_, text, results) => {
  const [marks = '', legend = ''] = text.split('\n');
  const [first, second] = marks.split(';');
  const made = planText(`${legend};;\nKaynak No;Hat;VT\n1;L1;${first}\n2;L1;${second}`);
  expect(welds(made).map(({ ndt: [one] }) => one?.result ?? '')).toEqual(results);
  expect(told(made)).toHaveLength(results.filter((result) => result === '').length);
});

test('a column of sizes or thicknesses in another unit is told as a whole', () => {
  expect(told(planText('Kaynak No;Çap;Kalınlık\n1;80;7\n2;150;7\n3;50;7'))).toEqual([
    '2 diameter',
    '3 diameter',
    '4 diameter',
  ]);
  expect(told(planText('Kaynak No;Çap;Kalınlık\n1;8;0.5\n2;6;1\n3;6;1.5 mm'))).toEqual([
    '2 thickness',
    '3 thickness',
    '4 thickness',
  ]);
});

test('a schedule is no thickness', () => {
  expect(welds(planText('Joint No;Sch.\n1;40'))[0]?.thickness).toBeNull();
  expect(welds(planText('Joint No;Sch.;WT\n1;40;7.11'))[0]?.thickness).toBe(7.11);
});

test.each(['Göz Muayene Sonucu', 'Göz muayenesi', 'Visual Insp.'])(
  '%s is the VT, not the result of the NDT',
  (header) => {
    const [made] = welds(planText(`Joint No;${header}\n1;OK\n2;OK`));
    expect(made?.ndt.map(({ method, result }) => [method, result])).toEqual([['VT', 'accept']]);
  },
);

test('the cells tell whether a test is asked for or how it ended', () => {
  const made = planText('Joint No;PMI;Sertlik (HB)\n1;OK;187\n2;NOK;241');
  expect(welds(made)).toMatchObject([
    { pmiVerdict: 'accept', hardnessResult: '187' },
    { pmiVerdict: 'reject', hardnessResult: '241' },
  ]);
  expect(welds(planText('Joint No;PMI\n1;Evet\n2;Hayır'))).toMatchObject([
    { pmiRequired: 'yes' },
    { pmiRequired: 'no' },
  ]);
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

test('a bare accept takes no reject away, and the preview tells of it', () => {
  for (const [header, field] of [
    ['RT sonuç', 'RT.result'],
    ['Sonuç', 'ndtResult'],
  ]) {
    const made = planText(`Hat No;Kaynak No;${header}\nL1;2;KABUL`, { project: LOG });
    expect([changes(made), asked(made)]).toEqual([[], [field]]);
  }
});

test.each([
  ['Red', '03.03.2026', ['RT0 reject 9'], []],
  ['Kabul', '08.03.2026', [], ['RT.result']], // that of the weld in its place
])(
  'a film of a weld that is cut out by now is taken from before the cut, or named: %s, %s',
  (result, day, taken, left) => {
    const repairs = [{ id: 'r', cycle: 1, date: '2026-03-04', cutOut: true }];
    const project = newProject('', { welds: [weld('1', { ndt: [], repairs })] });
    const made = planText(`Hat No;Kaynak No;RT sonuç;RT rapor no;RT tarih\nL1;1;${result};9;${day}`, { project });
    expect([films(made), asked(made)]).toEqual([taken.map((film) => `1 ${film}`), left]);
  },
);

/** What the preview asks the user to look at, as it is no more than a guess. */
const asked = ({ issues }: ImportPlan<WeldRecord>) => [
  ...new Set(issues.flatMap(({ field, asks }) => (asks ? field : []))),
];

// biome-ignore format: a table is read by columns
test.each<[string, string, string[]]>([
  ['no type',                          'Joint No;Line\n1;L1', ['weldType']],
  ['no method',                        'Joint No;Joint type;Sonuç\n1;BW;OK', ['ndtResult', 'ndtRequired']],
  ['a method under an unknown header', 'Joint No;Joint type;Test Türü;Sonuç\n1;BW;UT;OK\n2;BW;MT;OK', ['ndtRequired']],
  ['a day beside an examination',      'Joint No;Joint type;Welder;VT;Tarih\n1;BW;K-1;OK;05.03.2024', ['date']],
  ['the day of a weld',                'Joint No;Joint type;Welder;Tarih\n1;BW;K-1;05.03.2024', []],
  ['a name that many things have',     'Joint No;Joint type;Class\n1;BW;A1', ['lineClass']],
  ['values without a header',          'Joint No;Joint type;\n1;BW;05.03.2024\n2;BW;06.03.2024', ['date']],
  ['a part of an examination',         'Joint No;Joint type;PT (Back Gouge)\n1;BW;OK', ['PT.result']],
  ['days that can be read in two ways', 'Joint No;Joint type;Weld Date\n1;BW;03/04/2024', ['date']],
  ['a size beside a length',           'Joint No;Joint type;Size;Length\n1;FW;8;900', ['diameter']],
  ['numbers that begin anew',          'Joint No;Joint type\n1;BW', []],
  ['numbers that begin anew in a block', 'Blok;Joint No;Joint type\nB-1;1;BW\nB-1;2;BW\nB-2;1;BW', ['line']],
  ['two rows that say otherwise',      'Joint No;Joint type;RT;RT report;Not\n1;BW;RED;1;a\n1;BW;OK;2;b', []],
])('the preview asks about %s', (_, list, fields) => expect(asked(planText(list))).toEqual(fields));

test.each([
  ...[
    'Test Malzemesi',
    'Inspection Result',
    'Test Date',
    'Lot No',
    'PMI No',
    'Company',
    'S/N',
    'RT Film No',
    'Welder Name',
  ],
  ...[
    'Kaynakçı / Tarih',
    'Kaynak Kontrol Tarihi',
    'RT Talep Tarihi',
    'Boya Kalınlığı',
    'Fit-up › Date',
    'Muayene › Tarih',
  ],
])('%s is about none of the fields', (header) => {
  const [group = '', leaf = ''] = header.split(' › ');
  const head = leaf ? `Joint No;Line;${group}\n;;${leaf}` : `Joint No;Line;${group}`;
  const made = planText(`${head}\n1;L1;5\n2;L1;7`);
  expect(made.fields).toEqual(['weldNo', 'line']);
});

test('nobody has repaired what "Yok" stands for', () => {
  const [made] = welds(planText('Joint No;RT result;Repair welder;Repair RT report no\n1;OK;Yok;YOK'));
  expect(made?.repairs).toEqual([]);
});

test.each(['Painted', 'Boya yapıldı', 'Fit-up Inspection'])('a yes under %s accepts no examination', (header) => {
  expect(welds(planText(`Joint No;${header}\n1;Yes\n2;Yes`))[0]?.ndt).toEqual([]);
  expect(welds(planText('Joint No;;Line\n1;OK;a\n2;OK;a'))[0]?.ndt).toMatchObject([{ result: 'accept' }]);
});

test.each<[string, Partial<WeldRecord>]>([
  ['Heat No', { heat1: 'a' }],
  ['Heat', { heat1: 'a' }],
  ['Isı No;Sertifika No', { heat1: 'a', cert1: 'b' }],
  ['Şarj No;Döküm No', { heat1: 'a', heat2: 'b' }],
  ['Heat No;Heat No;MTC;MTC', { heat1: 'a', heat2: 'b', cert1: 'c', cert2: 'd' }],
  ['Heat Number 2;Heat Number 1', { heat2: 'a', heat1: 'b' }],
  ['Electrode Heat No;Heat Input;Heat No', { fillerBatch: 'a', heat1: 'c' }],
  ['Malzeme Cinsi;Kaynak Metodu;Elektrod;Düşünceler', { material: 'a', process: 'b', filler: 'c', note: 'd' }],
  ['Dwg No;Root Pass;Welder ID (Cap)', { line: 'a', welderRoot: 'B', welderCap: 'C' }],
])('columns that lists call %s', (headers, expected) => {
  const cells = 'a;b;c;d'.slice(0, headers.split(';').length * 2 - 1);
  expect(welds(planText(`Joint No;${headers}\n1;${cells}`))[0]).toMatchObject(expected);
});

test('the day of a test is not that of the weld', () => {
  const grid = textToGrid('Joint No;Radiographic Testing;\n;Date;Result\n1;05.03.2024;OK', ';').grid;
  const [made] = welds(plan(grid));
  expect([made?.date, made?.ndt[0]]).toMatchObject(['', { method: 'RT', date: '2024-03-05', result: 'accept' }]);
});

test('columns tell by each other and by their cells what they are', () => {
  const passes = planText(
    'Hat No;İzometri No;Kaynak No;Dia;Kök;Dolgu;CAP;RT\nL1;A;1;8;12;14 - 15;16;X\nL1;A;2;8;12;14;16;\nL1;B;1;6;12;14;16;X',
  );
  const read = ({ line, weldNo, diameter, welderFill, welderCap, ndt }: WeldRecord) =>
    [line, weldNo, diameter, welderFill, welderCap, ndt.length].join(' ');
  expect(welds(passes).map(read)).toEqual(['A 1 8 14/15 16 0', 'A 2 8 14 16 0', 'B 1 6 14 16 0']);
});
