/*
 * Checks what `pasteCells` takes from pasted text, what it leaves out and what it reports as left.
 * The tests go through `paste`, which builds a project and a block from short strings and hands
 * back the new project, whether it is still the same object, and the left texts. They cover single
 * cells, a first line that does not fit, and films after a repair or a cut-out.
 */
import { expect, test } from 'vitest';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { makeCtx } from '../columns/weldColumn.ts';
import { newProject } from '../record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '../record/weld.ts';
import { pasteCells } from './pasteCells.ts';

/** Pastes lines of cells, parted by "|", onto welds. */
function paste(welds: readonly WeldRecord[], columns: string, ...lines: string[]) {
  const log = newProject('A', { welds });
  const block = {
    lines: lines.map((line) => line.split('|')),
    ids: welds.map(({ id }) => id),
    columns: columns.split(' '),
  };
  // Stands in for the caller's check: a text with a digit is a stamp, so `K-1` passes and `Ali
  // Kaya` does not.
  const areWelders = (text: string) => /\d/.test(text);
  const { project, left } = pasteCells(log, { ...block, areWelders }, makeCtx(log, 'tr'));
  // Left texts read as line and text, with lines counted from 1.
  return { project, isSame: project === log, left: left.map(({ line, text }) => `${line} ${text}`) };
}

test('each cell falls on its weld; what can not be read or has no row stays out, and is named', () => {
  const welds = ['W-1', 'W-2'].map((weldNo) => newWeld({ id: weldNo, weldNo, diameter: 4 }));
  // `dün` and `altı` can't be read, but they are not on the first line, so the rest is still
  // taken. The third line has no weld: its text is named, its blanks are not.
  const lines = ['5.3.2026|WPS-7|k-1|6', 'dün|WPS-8||altı', '|WPS-9||'];
  const { project, left } = paste(welds, 'date wps welders diameter', ...lines);
  expect(project.welds.map((one) => [one.weldNo, one.date, one.wps, one.welders, one.diameter])).toEqual([
    ['W-1', '2026-03-05', 'WPS-7', 'K-1', 6],
    ['W-2', '', 'WPS-8', '', 4],
  ]);
  expect(left).toEqual(['2 dün', '2 altı', '3 WPS-9']);
});

// Only texts that their column can't read are named. `WPS` over `wps` could be a procedure and
// goes unnamed, yet it is not written either, since one strange text on the first line stops the
// whole paste.
test.each([
  ['vt', ['VT sonucu', 'Kabul'], ['1 VT sonucu']], // a heading
  ['wps welders diameter', ['WPS|Kaynakçı|Çap', 'W1|K-1|6'], ['1 Kaynakçı', '1 Çap']],
  ['pmiRequired', ['PMI gerekli mi', 'Evet'], ['1 PMI gerekli mi']],
  ['vt wps', ['WPS-7|Kabul', 'WPS-8|Red'], ['1 WPS-7']], // of the columns beside these
])('under %s, %j begins elsewhere: nothing is taken', (columns, lines, named) => {
  const { isSame, left } = paste([newWeld({ id: 'a' }), newWeld({ id: 'b' })], columns, ...lines);
  expect([isSame, left]).toEqual([true, named]);
});

// These refusals are `closed` and not `unread`, so even on the first line they don't stop the
// paste. The dash counts as nothing written, not as a date that can't be read.
test('what nobody can type does not keep the rest of its line out', () => {
  const { project, left } = paste([newWeld({ id: 'a' })], 'repair wps repairWps date', 'Yapıldı|WPS-7|R-1|-');
  expect([project.welds[0]?.wps, left]).toEqual(['WPS-7', ['1 Yapıldı', '1 R-1', '1 -']]);
});

// biome-ignore format: a table
test.each([
  ['diameter',    '168,3 mm',   4,       1],
  ['diameter',    '6"',         6,       0],
  ['welders',     'Ali Kaya',   'K-1',   1],
  ['vt',          'bakılmadı',  'Kabul', 1],
  ['ndtResult',   'NOK',        'Red',   0],
  ['ndtRequired', 'RT + XY',    'RT',    1],
  ['ndtPercent',  '200',        10,      1],
  ['repair',      'Kesildi',    'Yok',   1], // asked about where it is typed
  ['vt',          '',           'Kabul', 0],
  ['RT.reportNo', '-',          'R-1',   0],
  ['pmiVerdict',  '',           'Kabul', 0],
  ['weldNo',      '7',          '007',   0],
])('%s takes of "%s" only what it can read, and a blank takes no finding away', (column, text, shown, left) => {
  // Both methods have a verdict and a report beforehand, so a blank or a dash that took one away
  // would show.
  const ndt = (['VT', 'RT'] as const).map((method) => ({ id: method, method, cycle: 0, result: 'accept' as const, reportNo: 'R-1' }));
  const weld = newWeld({ id: 'w', weldNo: '007', diameter: 4, welders: 'K-1', ndtRequired: ['RT'], ndtPercent: 10, ndt, pmiVerdict: 'accept' });
  const pasted = paste([weld], column, text);
  const [next = weld] = pasted.project.welds;
  // Read back through the column, as the log shows it. `7` over `007` counts as the same number:
  // the weld keeps its zeros and nothing is left.
  expect([COLUMN_BY_KEY.get(column)?.get(next, makeCtx(pasted.project, 'tr')), pasted.left.length]).toEqual([shown, left]);
});

const film: NdtResult = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1', date: '2026-01-05' };

/** The cycles of the films, with their reports and verdicts. */
const filmsOf = ([weld]: readonly WeldRecord[]) =>
  weld?.ndt.map(({ cycle, reportNo = '', result }) => `${cycle} ${reportNo} ${result}`).join(', ');

// The cells of one method are judged together. In the second case `Red` is what the film already
// says, but `RT-2` is not its report, so the whole line goes to a film of cycle 1.
test.each([
  ['Red|RT-1|05.01.2026', '0 RT-1 reject'], // as it was copied
  ['Red|RT-2|08.01.2026', '0 RT-1 reject, 1 RT-2 reject'],
  ['Kabul|RT-2|08.01.2026', '0 RT-1 reject, 1 RT-2 accept'],
])('what is pasted after a repair is the film of the repair, unless it is the one that is there: %j', (line, films) => {
  const weld = newWeld({ id: 'w', ndtRequired: ['RT'], ndt: [film], repairs: [{ id: 'r', cycle: 1 }] });
  const { project } = paste([weld], 'RT.result RT.reportNo RT.date', line);
  expect(filmsOf(project.welds)).toBe(films);
  // Pasted once more, the line matches the film that is there by now, and no further one is added.
  expect(filmsOf(paste(project.welds, 'RT.result RT.reportNo RT.date', line).project.welds)).toBe(films);
});

test('a weld that was cut out keeps what was found out about it', () => {
  const cut = newWeld({ id: 'cut', ndt: [film], repairs: [{ id: 'r', cycle: 1, cutOut: true }] });
  const { isSame, left } = paste([cut], 'ndtResult', 'Kabul');
  // The refused text leaves the weld unwritten, so the same project object comes back.
  expect([isSame, left]).toEqual([true, ['1 Kabul']]);
});
