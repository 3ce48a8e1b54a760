import { expect, test } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { makeCtx } from '../columns/weldColumn.ts';
import { newProject, type WeldLogProject } from '../record/project.ts';
import { newWeld, type WeldRecord } from '../record/weld.ts';
import { weldStatus } from '../status/weldStatus.ts';
import { withTanks } from '../tankViews.ts';
import { byNumber } from './byNumber.ts';
import { pasteCells } from './pasteCells.ts';
import { withExam } from './toldFilm.ts';

test('a block falls on the cells beside and below, and what a cell can not read stays out', () => {
  const welds = ['W-1', 'W-2'].map((weldNo) => newWeld({ id: weldNo, weldNo, line: 'L1', diameter: 4 }));
  const block = {
    lines: [
      ['5.3.2026', 'WPS-7', 'k-1', '6'],
      ['dün', 'WPS-8', '', 'altı'],
      ['', 'WPS-9', 'k-3', '2'],
    ],
    ids: ['W-2'],
    columns: ['date', 'wps', 'welders', 'diameter', 'thickness'],
    areWelders: () => true,
  };
  const log = newProject('A', { welds });
  const { project, taken, left } = pasteCells(log, { ...block, grows: true }, makeCtx(log, 'tr'));
  expect(project.welds.map((one) => [one.weldNo, one.date, one.wps, one.welders, one.diameter])).toEqual([
    ['W-1', '', '', '', 4],
    ['W-2', '2026-03-05', 'WPS-7', 'K-1', 6],
    ['W-3', '', 'WPS-8', '', null],
    ['W-4', '', 'WPS-9', 'K-3', 2],
  ]);
  expect([taken, left]).toEqual([
    10,
    [
      { line: 2, text: 'dün' },
      { line: 2, text: 'altı' },
    ],
  ]);
  const filtered = pasteCells(log, { ...block, grows: false }, makeCtx(log, 'tr'));
  expect([filtered.project.welds.length, filtered.taken, filtered.left.length]).toEqual([2, 4, 6]);
});

// biome-ignore format: a table
test.each([
  ['diameter',    '168,3 mm',   4,       1],
  ['diameter',    '6"',         6,       0],
  ['welders',     'Ali Kaya',   'K-1',   1],
  ['vt',          'bakılmadı',  'Kabul', 1],
  ['ndtResult',   'görülmedi',  'Kabul', 1],
  ['ndtResult',   'NOK',        'Red',   0],
  ['ndtRequired', 'RT + XY',    'RT',    1],
  ['ndtPercent',  '200',        10,      1],
  ['repair',      '',           'Yok',   0],
  ['ndtRequired', '',           'RT',    0],
  ['vt',          '',           'Kabul', 0],
])('%s takes of "%s" only what it can read', (column, text, shown, left) => {
  const ndt = (['VT', 'RT'] as const).map((method) => ({ id: method, method, cycle: 0, result: 'accept' as const }));
  const weld = newWeld({ id: 'w', diameter: 4, welders: 'K-1', ndtRequired: ['RT'], ndtPercent: 10, ndt });
  const log = newProject('A', { welds: [weld] });
  const context = makeCtx(log, 'tr');
  const areWelders = (typed: string) => /\d/.test(typed);
  const pasted = pasteCells(log, { lines: [[text]], ids: ['w'], columns: [column], grows: false, areWelders }, context);
  const [next = weld] = pasted.project.welds;
  expect([COLUMN_BY_KEY.get(column)?.get(next, context), pasted.left.length]).toEqual([shown, left]);
});

test.each([
  ['Red', 'RT-1 reject'], // the column as it was copied
  ['Kabul', 'RT-1 reject, accept'],
  ['Red\tRT-1\t05.01.2026', 'RT-1 reject'], // the film that is there
  ['Red\tRT-2\t08.01.2026', 'RT-1 reject, RT-2 reject'],
  ['Kabul\tRT-2', 'RT-1 reject, RT-2 accept'],
])('what is pasted after a repair is the film of the repair, unless it is the one before: %j', (line, films) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1', date: '2026-01-05' } as const;
  const log = newProject('A', { welds: [newWeld({ id: 'w', ndt: [film], repairs: [{ id: 'r', cycle: 1 }] })] });
  const columns = ['RT.result', 'RT.reportNo', 'RT.date', 'RT.defects'];
  const block = { lines: [line.split('\t')], ids: ['w'], columns, grows: false, areWelders: () => true };
  const [weld] = pasteCells(log, block, makeCtx(log, 'tr')).project.welds;
  expect(weld?.ndt.map(({ reportNo = '', result }) => `${reportNo} ${result}`.trim()).join(', ')).toBe(films);
});

test('a film of a later day than the repair examines the repair, though the reject before has no number', () => {
  for (const date of [{}, { date: '2026-01-05' }]) {
    const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', ...date } as const;
    const weld = newWeld({ id: 'w', ndt: [film], repairs: [{ id: 'r', cycle: 1, date: '2026-01-06' }] });
    const told = withExam(weld, 'RT', { result: 'reject', reportNo: 'RT-2', date: '2026-01-08' });
    expect([told.ndt[0], told.ndt[1]?.cycle, weldStatus(told)]).toEqual([film, 1, 'repairRequired']);
    // Another method had examined it before.
    expect(withExam(weld, 'UT', { result: 'accept', date: '2026-01-05' }).ndt[1]?.cycle).toBe(0);
  }
});

test('a method beside a result is that of the result, and takes no other off what is asked for', () => {
  const vt = { id: 'v', method: 'VT', cycle: 0, result: 'accept' } as const;
  const weld = newWeld({ id: 'w', ndtRequired: ['RT', 'PT'], ndt: [vt] });
  const cut = { ...weld, id: 'cut', repairs: [{ id: 'r', cycle: 1, cutOut: true }] };
  const log = newProject('A', { welds: [weld, cut] });
  const columns = ['ndtRequired', 'ndtPercent', 'ndtResult'];
  const lines = [
    ['RT', '', 'Kabul'],
    ['RT', '', 'Kabul'],
  ];
  const block = { lines, ids: ['w', 'cut'], columns, grows: false, areWelders: () => true };
  const { project, left } = pasteCells(log, block, makeCtx(log, 'tr'));
  expect(project.welds).toMatchObject([
    { ndtRequired: ['RT', 'PT'], ndt: [vt, { method: 'RT', result: 'accept' }] },
    cut,
  ]);
  expect(left).toEqual([{ line: 2, text: 'Kabul' }]); // it is history
});

test.each([
  ['Kabul\tRT-2', 'RT-1 reject, RT-2 accept', 'repairRequired'],
  ['Kabul\tRT-1', 'RT-1 accept', 'ndtPending'],
  ['Bekliyor\tRT-1', 'RT-1 reject', 'repairRequired'],
  ['\t\tKabul\tTamir yapıldı', 'RT-1 reject', 'repairRequired'], // a paste records no repair
])('a pasted line is about the film that it names: %j', (line, films, status) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1' } as const;
  const log = newProject('A', { welds: [newWeld({ id: 'w', ndt: [film] })] });
  const columns = ['RT.result', 'RT.reportNo', 'ndtResult', 'repair'];
  const block = { lines: [line.split('\t')], ids: ['w'], columns, grows: false, areWelders: () => true };
  const [weld = newWeld()] = pasteCells(log, block, makeCtx(log, 'tr')).project.welds;
  expect(weld.ndt.map(({ reportNo = '', result }) => `${reportNo} ${result}`).join(', ')).toBe(films);
  expect(weldStatus(weld)).toBe(status);
});

// biome-ignore format: a table is read by columns
test.each([
  ['sorted in the sheet',            ['W2 L1 b', 'W1 L1 a'],   'W1 a, W2 b, W1 '],
  ['of another line',                ['W1 L2 c', 'W2 L1 b'],   'W1 , W2 b, W1 c'],
  ['new ones, over a weld with films', ['W8 L1 x', 'W9 L1 y'], 'W1 , W9 y, W1 , W8 x'],
])('each line goes to the weld that it names: %s', (_, lines, shown) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'accept' } as const;
  const welds = [
    newWeld({ id: '1', weldNo: 'W1', line: 'L1', ndt: [film] }),
    newWeld({ id: '2', weldNo: 'W2', line: 'L1' }),
    newWeld({ id: '3', weldNo: 'W1', line: 'L2' }),
  ];
  const log = newProject('A', { welds });
  const columns = ['weldNo', 'line', 'spool'];
  const block = { lines: lines.map((line) => line.split(' ')), ids: ['1', '2'], columns, grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block), makeCtx(log, 'tr'));
  expect(project.welds.map(({ weldNo, spool }) => `${weldNo} ${spool}`).join(', ')).toBe(shown);
});

// biome-ignore format: a table is read by columns
test.each([
  ['begun at the last row',  '3', ['W1 Kabul R1', 'W2 Red R2', 'W3 Kabul R3'], 'W1 +R1, W2 -R2, W3 +R3'],
  ['two films of one weld',  '1', ['W1 Kabul R1', 'W1 Red R2', 'W2 Kabul R1'], 'W1 +R1-R2, W2 +R1, W3 '],
  ['also of a new one',      '3', ['W4 Red R1', 'W4 Kabul R2'],                'W1 , W2 , W3 , W4 -R1+R2'],
  ['without their numbers',  '1', ['W1 Red', 'W1 Kabul'],                      'W1 -, W2 , W3 '],
  ['of one report',          '1', ['W1 Red R1', 'W1 Kabul R1'],                'W1 -R1, W2 , W3 '],
])('a list of films, %s', (_, from, lines, shown) => {
  const film = { id: 'n', method: 'VT', cycle: 0, result: 'accept' } as const;
  const log = newProject('A', { welds: ['1', '2', '3'].map((id) => newWeld({ id, weldNo: `W${id}`, ndt: [film] })) });
  const columns = ['weldNo', 'RT.result', 'RT.reportNo'];
  const ids = ['1', '2', '3'].filter((id) => id >= from).slice(0, lines.length);
  const block = { lines: lines.map((line) => line.split(' ')), ids, columns, grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block), makeCtx(log, 'tr'));
  const films = project.welds.map(({ weldNo, ndt }) => {
    const taken = ndt.filter(({ method }) => method === 'RT');
    return `${weldNo} ${taken.map(({ result, reportNo = '' }) => (result === 'reject' ? '-' : '+') + reportNo).join('')}`;
  });
  expect(films.join(', ')).toBe(shown);
});

test('the lines of one report are as many films of a long seam, and the same list once more adds none', () => {
  const log = newProject('A', { welds: [newWeld({ id: 'w', weldNo: 'W1' })] });
  const lines = ['Kabul', 'Red', 'Kabul'].map((result) => ['W1', result, 'RT-80']);
  const block = {
    lines,
    ids: ['w'],
    columns: ['weldNo', 'RT.result', 'RT.reportNo'],
    grows: true,
    areWelders: () => true,
  };
  const asked = { methods: ['RT'], percent: null, seam: 'V:0:1', text: { tr: '', en: '' } } as const;
  const paste = (to: WeldLogProject) =>
    pasteCells(to, byNumber(to, block), { ...makeCtx(to, 'tr'), reqOf: () => asked }).project;
  const once = paste(log);
  for (const { welds } of [once, paste(once)])
    expect(welds.map(({ ndt }) => ndt.map(({ result }) => result))).toEqual([['accept', 'reject', 'accept']]);
  // A line for each heat tells of one film.
  const heats = { ...block, lines: ['H1', 'H2'].map((heat) => ['W1', 'Kabul', 'RT-80', heat]) };
  const columns = [...block.columns, 'heat1'];
  const { project } = pasteCells(log, byNumber(log, { ...heats, columns }), {
    ...makeCtx(log, 'tr'),
    reqOf: () => asked,
  });
  expect(project.welds[0]?.ndt).toHaveLength(1);
});

// biome-ignore format: a table is read by columns
test.each([
  ['has another number', newWeld({ id: 'w', weldNo: 'V1-02-2' })],
  ['is on another line', newWeld({ id: 'w', weldNo: 'V1-02', line: 'T-02 Gövde', tankId: 't' })],
])('a line that names its tank may name the weld by the code of its seam: it %s', (_, weld) => {
  const log = withTanks(newProject('A', { welds: [weld] }), [{ ...defaultTank(), id: 't', tag: 'T-02' }]);
  const lines = [['V1-02', 'T-02', 'DWG-1', 'x']];
  const block = { lines, ids: [], columns: ['weldNo', 'unit', 'line', 'wps'], grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block, () => weld), makeCtx(log, 'tr'));
  expect(project.welds).toEqual([{ ...weld, line: 'DWG-1', wps: 'x' }]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['a report of the first row’s tank',    ['a1', 'b1', 'a2'], [['W1'], ['W2']],                 ['a1', 'a2']],
  ['rows that come back as they were',    ['a1', 'b1'],       [['W1'], ['W1']],                 ['a1', 'b1']],
  ['on no row, with a number of both',    [],                 [['W1']],                         ['']],
  ['with its tank, and with an unknown one', ['a1', 'a2'],    [['W1', 'T-02'], ['W1', 'T-03']], ['b1', '']],
])('two tanks have the same numbers: %s', (_, ids, lines, meant) => {
  const welds = ['a1', 'b1', 'a2', 'b2'].map((id) => newWeld({ id, weldNo: `W${id[1]}`, tankId: id.slice(0, 1) }));
  const tanks = ['a', 'b'].map((id, at) => ({ ...defaultTank(), id, tag: `T-0${at + 1}` }));
  const log = withTanks(newProject('A', { welds }), tanks);
  const block = { lines: lines.map((line) => [...line, '']), ids, columns: ['weldNo', 'unit'], grows: true, areWelders: () => true };
  expect(byNumber(log, block).ids.slice(0, lines.length)).toEqual(meant);
});

test('a number that begins anew in another spool is that of another weld', () => {
  const log = newProject('A', { welds: [newWeld({ id: '1', weldNo: '1', spool: 'SP-1' })] });
  const lines = ['SP-2', 'SP-3'].map((spool) => ['1', spool]);
  const block = { lines, ids: [], columns: ['weldNo', 'spool'], grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block), makeCtx(log, 'tr'));
  expect(project.welds.map(({ spool }) => spool)).toEqual(['SP-1', 'SP-2', 'SP-3']);
});

test.each([[['1', '2', '3']], [['3']]])(
  'the spool decides among welds of one number and line, pasted onto %j',
  (ids) => {
    const welds = ['S1', 'S2', ''].map((spool, at) =>
      newWeld({ id: `${at + 1}`, weldNo: spool ? '1' : '2', line: 'L', spool }),
    );
    const log = newProject('A', { welds });
    const lines = ['S2', 'S1', ''].map((spool) => ['1', 'L', spool, `of ${spool || '?'}`]);
    const columns = ['weldNo', 'line', 'spool', 'wps'];
    const block = byNumber(log, { lines, ids, columns, grows: true, areWelders: () => true });
    const { project, left } = pasteCells(log, block, makeCtx(log, 'tr'));
    expect(project.welds.map(({ spool, wps }) => `${spool} ${wps}`)).toEqual(['S1 of S1', 'S2 of S2', ' ']);
    expect(left.map(({ line, text }) => `${line} ${text}`)).toEqual(['3 1', '3 L', '3 of ?']); // it may mean both
  },
);

test('rows of which two bear one number are pasted back onto themselves', () => {
  const welds = ['1', '2'].map((id) => newWeld({ id, weldNo: 'W1', line: id === '1' ? 'L1' : '' }));
  const log = newProject('A', { welds });
  const lines = ['a', 'b'].map((spool) => ['W1', spool]);
  const block = { lines, ids: ['1', '2'], columns: ['weldNo', 'spool'], grows: true, areWelders: () => true };
  expect(byNumber(log, block)).toEqual(block);
});

// biome-ignore format: a table is read by columns
test.each([
  ['a new one comes first',         ['9 L1 Kabul', '1 L1 Red'],               '1L1 -, 2L1 , 3L1 , 9L1 +'],
  ['a heading',                     ['Kaynak-No Hat RT', '1 L1 Red'],         '1L1 -, 2L1 , 3L1 '],
  ['of another line',               ['1 L2 Red', '2 L2 Red'],                 '1L1 , 2L1 , 3L1 , 1L2 -, 2L2 -'],
  ['of both lines',                 ['1 L2 Red', '1 L1 Kabul'],               '1L1 +, 2L1 , 3L1 , 1L2 -'],
  ['its cells were merged',         ['2 L1 Kabul', '_ _ Red', '3 _ Kabul'],   '1L1 , 2L1 -, 3L1 +'],
  ['with an empty line',            ['1 L1 Kabul', '_ _ _', '3 L1 Kabul'],    '1L1 +, 2L1 , 3L1 +'],
  ['a weld is corrected',           ['1A L1 Kabul', '2 L1 Red'],              '1AL1 +, 2L1 -, 3L1 '],
])('a list on the rows of welds that nobody has examined yet: %s', (_, lines, shown) => {
  const welds = ['1', '2', '3'].map((id) => newWeld({ id, weldNo: id, line: 'L1', date: '2026-03-01' }));
  const log = newProject('A', { welds });
  const cells = lines.map((line) => line.split(' ').map((text) => text.replace('_', '').replace('-', ' ')));
  const block = { lines: cells, ids: ['1', '2', '3'].slice(0, lines.length), columns: ['weldNo', 'line', 'RT.result'] };
  const { project } = pasteCells(log, byNumber(log, { ...block, grows: true, areWelders: () => true }), makeCtx(log, 'tr'));
  const signOf = ({ ndt }: WeldRecord) => (ndt.some(({ result }) => result === 'reject') ? '-' : ndt.length > 0 ? '+' : '');
  expect(project.welds.map((weld) => `${weld.weldNo}${weld.line} ${signOf(weld)}`).join(', ')).toBe(shown);
});

test('a spreadsheet takes the zeros off a number', () => {
  const log = newProject('A', { welds: ['001', '010'].map((id) => newWeld({ id, weldNo: id, line: 'L' })) });
  const lines = ['10 L x', '1 L y'].map((line) => line.split(' '));
  const block = { lines, ids: ['001', '010'], columns: ['weldNo', 'line', 'wps'], grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block), makeCtx(log, 'tr'));
  expect(project.welds.map(({ weldNo, wps }) => `${weldNo} ${wps}`)).toEqual(['001 y', '010 x']);
});

// biome-ignore format: a table is read by columns
test.each([
  ['ndtResult', 'Red',      '',              'RT reject, RT accept',            1],
  ['ndtResult', 'Bekliyor', '',              'RT reject, RT accept',            1],
  ['vt',        'Kabul',    'Tamir gerekli', 'RT reject, RT accept',            2], // who has looked at the repair?
  ['vt',        'Kabul',    '',              'RT reject, RT accept, VT accept', 0],
  ['UT.result', 'Red',      '',              'RT reject, RT accept, UT reject', 0],
])('a list may be older than the repair: %s %s %s', (column, text, repair, films, count) => {
  const ndt = (['reject', 'accept'] as const).map((result, cycle) => ({ id: result, method: 'RT' as const, cycle, result }));
  const weld = newWeld({ id: 'w', weldNo: 'W', ndt, repairs: [{ id: 'r', cycle: 1, rejects: ['RT reject'] }] });
  const log = newProject('A', { welds: [weld] });
  const block = { lines: [['W', text, repair]], ids: ['w'], columns: ['weldNo', column, 'repair'] };
  const { project, left } = pasteCells(log, byNumber(log, { ...block, grows: true, areWelders: () => true }), makeCtx(log, 'tr'));
  expect(project.welds[0]?.ndt.map(({ method, result }) => `${method} ${result}`).join(', ')).toBe(films);
  expect(left).toHaveLength(count);
});

test('of two rejected films of one report the second one is named, and takes no defect of the first', () => {
  const log = newProject('A', { welds: [newWeld({ id: 'w', weldNo: 'W' })] });
  const lines = ['401', '402'].map((defect) => ['W', 'Red', 'R1', '', defect]);
  const columns = ['weldNo', 'RT.result', 'RT.reportNo', 'RT.date', 'RT.defects'];
  const block = byNumber(log, { lines, ids: ['w'], columns, grows: true, areWelders: () => true });
  const { project, left } = pasteCells(log, block, makeCtx(log, 'tr'));
  expect(project.welds[0]?.ndt).toMatchObject([{ result: 'reject', defects: '401' }]);
  expect(left.map(({ line, text }) => `${line} ${text}`)).toEqual(['2 Red', '2 R1', '2 402']);
});
