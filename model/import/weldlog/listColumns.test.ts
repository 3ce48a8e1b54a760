// What the columns and words of a list mean.
import { expect, test } from 'vitest';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { textToGrid } from '../cells/textTable.ts';
import { changes, plan, planText, told, welds } from './trialLists.fixture.ts';
import { parseWelderCell } from './welderStamps.ts';
import { otherUnitIn } from './weldLogAdapter.ts';

// Stands outside the tests because Vitest runs their bodies only after the module has loaded: the
// rules are registered before the first list is planned.
registerTankRules();

// A word for a pass labels the stamps after it; Sıcak and Dolgu both end in fill. Once there is a
// label, a stamp before it is dropped, as W10 is, and a repeated stamp is listed once. A hyphen
// parts two whole stamps, but in W-12 it belongs to the stamp.
test.each([
  ['Kök: W12 Dolgu: W15', { list: 'W12/W15', root: 'W12', fill: 'W15' }],
  ['kök=w12, dolgu=w15/w16 Kapak: W12', { list: 'W12/W15/W16', root: 'W12', fill: 'W15/W16', cap: 'W12' }],
  ['W10 Sıcak: W3', { list: 'W3', fill: 'W3' }],
  ['w12 + w15, W12', { list: 'W12/W15' }],
  ['W12-W15', { list: 'W12/W15' }],
  ['W-12', { list: 'W-12' }],
])('welders %j', (text, read) => expect(parseWelderCell(text)).toEqual(read));

test('welders with a column for each role stand in the one column of the log too', () => {
  // The rows are the three cases of joining: two stamps, the same stamp in both roles, which is to
  // appear once, and no stamp, which gives an empty text.
  const text = 'Hat No;Kaynak No;Kök kaynakçı;Dolgu kaynakçı\nL1;1;K-1;K-2\nL1;2;K-1;K-1\nL1;3;;';
  const made = planText(text);
  expect(welds(made).map(({ welders }) => welders)).toEqual(['K-1/K-2', 'K-1', '']);
  const project = newProject('', { welds: welds(made) });
  expect(changes(planText(text, { project }))).toEqual([]);
  // Each replace changes its first match only: the second weld gets K-3 for its fill, the third
  // K-4 for its root. With one role filled, the joined text has no slash.
  const later = planText(text.replace('K-1;K-1', 'K-1;K-3').replace('3;;', '3;K-4;'), { project });
  expect(welds(later).map(({ welders }) => welders)).toEqual(['K-1/K-2', 'K-1/K-3', 'K-4']);
});

test('a number that can’t be typed into the log can’t be imported either', () => {
  // The first weld breaks the limits: no size is negative, and a percentage ends at 100. The
  // second has their allowed counterparts, with 100 as the limit itself and a decimal comma in
  // 7,1.
  const made = planText('Kaynak No;Çap;Kalınlık;NDT %;Kaynak tipi\n1;-4;-7,1;120;BW\n2;4;7,1;100;BW');
  expect(welds(made).map(({ diameter, thickness, ndtPercent }) => [diameter, thickness, ndtPercent])).toEqual([
    [null, null, null],
    [4, 7.1, 100],
  ]);
  // The header is row 1, so the first weld is told as row 2. Refused values are told as the list
  // wrote them, comma included.
  expect(made.issues.map(({ rowNo, value }) => `${rowNo} ${value}`)).toEqual(['2 -4', '2 -7,1', '2 120']);
});

test('thicknesses in inches and temperatures in °F are kept in mm and °C', () => {
  const kept = (text: string) =>
    welds(planText(text)).map(({ thickness, preheat }) => [thickness, preheat].filter(Boolean).join(' · '));
  // 0.280 × 25.4 = 7.112 is kept as 7.11, and (50 − 32) × 5 / 9 = 10. A unit in the cell outranks
  // that of the header: 7.11 mm is not multiplied, and 10 °C keeps its text.
  expect(kept('Weld No;Thickness (in);Preheat (°F)\n1;0.280;50\n2;7.11 mm;10 °C')).toEqual([
    '7.11 · 10',
    '7.11 · 10 °C',
  ]);
  // Here the unit of the cell alone decides: 3/8 × 25.4 = 9.525 becomes 9.53, and 200 °F becomes
  // 93.3. The bare numbers below them are taken as mm and °C.
  expect(kept('Weld No;Thickness;Preheat\n1;3/8";200 °F\n2;7.11;10')).toEqual(['9.53 · 93.3', '7.11 · 10']);
});

test('the header of the sizes may name the other unit', () => {
  const told = (unit: 'in' | 'mm') =>
    ['Çap (mm)', 'DN', 'Çap (inç)', 'Size (in)', 'OD'].filter((header) => otherUnitIn(header, unit));
  // DN counts as a metric size although it names no millimetres. OD names no unit, so it is in
  // neither answer.
  expect([told('in'), told('mm')]).toEqual([
    ['Çap (mm)', 'DN'],
    ['Çap (inç)', 'Size (in)'],
  ]);
});

test.each(['Joint No;Line;Isı No (Heat);\n;;Parça 1;Parça 2', 'Joint No;Line;Döküm No;Şarj No 2'])(
  'the heats of both parts are found under %j',
  (head) => {
    // In the two-row header the title of the heats stands above the first part only. The empty
    // cell beside it has to count as the same group, or H-2 would be lost.
    expect(welds(planText(`${head}\n1;L1;H-1;H-2\n2;L1;H-1;H-2`))[0]).toMatchObject({ heat1: 'H-1', heat2: 'H-2' });
  },
);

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
  // The legend goes into a row above the header, which is blank where there is none. Both marks
  // stand in one column, since what K means depends on the G beside it.
  const made = planText(`${legend};;\nKaynak No;Hat;VT\n1;L1;${first}\n2;L1;${second}`);
  expect(welds(made).map(({ ndt: [one] }) => one?.result ?? '')).toEqual(results);
  // A mark that gives no verdict may not vanish: each empty result has to come with one issue.
  expect(told(made)).toHaveLength(results.filter((result) => result === '').length);
});

test('a column of sizes or thicknesses in another unit is told as a whole', () => {
  expect(told(planText('Kaynak No;Çap;Kalınlık\n1;80;7\n2;150;7\n3;50;7'))).toEqual([
    '2 diameter',
    '3 diameter',
    '4 diameter',
  ]);
  // The third cell names mm itself and is told all the same, because the doubt is about the
  // column.
  expect(told(planText('Kaynak No;Çap;Kalınlık\n1;8;0.5\n2;6;1\n3;6;1.5 mm'))).toEqual([
    '2 thickness',
    '3 thickness',
    '4 thickness',
  ]);
});

test('a schedule is no thickness', () => {
  expect(welds(planText('Joint No;Sch.\n1;40'))[0]?.thickness).toBeNull();
  // The 40 of the schedule must not take the place of the wall thickness in the column after it.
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
  // The header PMI is the same in both lists of this test. OK and NOK make it a verdict, while
  // Evet and Hayır below make it a requirement.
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
  // A header with a › becomes two rows, the group above its leaf, so that the leaf is judged
  // together with its group. The others stay in one row.
  const head = leaf ? `Joint No;Line;${group}\n;;${leaf}` : `Joint No;Line;${group}`;
  const made = planText(`${head}\n1;L1;5\n2;L1;7`);
  expect(made.fields).toEqual(['weldNo', 'line']);
});

test.each(['Painted', 'Boya yapıldı', 'Fit-up Inspection'])('a yes under %s accepts no examination', (header) => {
  expect(welds(planText(`Joint No;${header}\n1;Yes\n2;Yes`))[0]?.ndt).toEqual([]);
  // The counterpart: a column without a header is read by its cells, and there OK is an
  // acceptance. Under a header that names something else, a yes is not.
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
  // Takes one letter for each header: two headers give slice(0, 3), which is "a;b". The letters
  // last for four columns.
  const cells = 'a;b;c;d'.slice(0, headers.split(';').length * 2 - 1);
  expect(welds(planText(`Joint No;${headers}\n1;${cells}`))[0]).toMatchObject(expected);
});

test('the day of a test is not that of the weld', () => {
  const grid = textToGrid('Joint No;Radiographic Testing;\n;Date;Result\n1;05.03.2024;OK', ';').grid;
  const [made] = welds(plan(grid));
  // The date of the list goes to the examination, and that of the weld stays empty instead of
  // borrowing it.
  expect([made?.date, made?.ndt[0]]).toMatchObject(['', { method: 'RT', date: '2024-03-05', result: 'accept' }]);
});

test('columns tell by each other and by their cells what they are', () => {
  // Weld 1 comes twice under L1, so only the İzometri No tells the two apart, and it becomes the
  // line. CAP beside Dia, Kök and Dolgu is the last pass and no diameter. The X under RT makes no
  // examination.
  const passes = planText(
    'Hat No;İzometri No;Kaynak No;Dia;Kök;Dolgu;CAP;RT\nL1;A;1;8;12;14 - 15;16;X\nL1;A;2;8;12;14;16;\nL1;B;1;6;12;14;16;X',
  );
  const read = ({ line, weldNo, diameter, welderFill, welderCap, ndt }: WeldRecord) =>
    [line, weldNo, diameter, welderFill, welderCap, ndt.length].join(' ');
  expect(welds(passes).map(read)).toEqual(['A 1 8 14/15 16 0', 'A 2 8 14 16 0', 'B 1 6 14 16 0']);
});
