// Cells that are pasted into the log, and what the wizard proposes for those that are a list.
import { expect, test, vi } from 'vitest';
import { applyPlan } from '#model/import/plan.ts';
import { planImport } from '#model/import/planImport.ts';
import { pastedList, withLinesOf } from '#model/import/weldlog/pastedList.ts';
import { weldLogAdapter } from '#model/import/weldlog/weldLogAdapter.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { atOnce } from '#ui/page/unhurried.ts';
import { type ImportSession, openLoaded } from './session.ts';

// A storage that holds nothing, so no mapping kept from earlier can steer the sessions opened
// below.
vi.stubGlobal('localStorage', { getItem: () => null });

/**
 * Stands on weld 2 from the start. The lists further down bring RT results, so +U1 has to outlast
 * each of those imports.
 */
const film = { id: 'n', method: 'UT', cycle: 0, result: 'accept', reportNo: 'U1' } as const;
/**
 * 001 is written with zeros while some lists say 1, so matching has to see past them. The ids
 * equal the numbers.
 */
const LOG = newProject('A', {
  welds: ['001', '2', '3'].map((weldNo) =>
    newWeld({ id: weldNo, weldNo, line: 'L1', spool: 'S', ndt: weldNo === '2' ? [film] : [] }),
  ),
});
const contextOf = (project: WeldLogProject) => ({ ...makeCtx(project, 'tr'), knownWelders: new Set<string>() });

/** Pastes lines of cells, parted by "|", at a row of the log. */
function listIn(project: WeldLogProject, columns: string, lines: readonly string[], row = 0) {
  // One id for each pasted line, but fewer where the log ends: two lines at row 2 get the single
  // id '3', which is how the cases with more lines than rows come about.
  const ids = project.welds.slice(row, row + lines.length).map(({ id }) => id);
  const block = { lines: lines.map((line) => line.split('|')), ids, columns: columns.split(' ') };
  return pastedList(project, block, contextOf(project));
}

// biome-ignore format: a table is read by columns
test.each<[string, boolean, string, string[], number?]>([
  ['rows come back',                 false, 'weldNo line wps',  ['1|L1|A', '2||B', '3|L1|']],
  ['a line is filled in',            false, 'weldNo spool',     ['001|', '2|S']],
  ['the same numbers on another line', true, 'weldNo line',     ['001|L2', '2|L2']],
  ['another order',                  true,  'weldNo wps',       ['2|A', '001|B']],
  ['more than there are rows',       true,  'weldNo wps',       ['3|A', '4|B'], 2],
  ['a line without its number',      true,  'weldNo wps',       ['001|A', '|B']],
  ['verdicts come in',               false, 'weldNo vt UT.result', ['001|OK|OK', '2|OK|Kabul']],
  ['another film than is there',     true,  'weldNo UT.result UT.reportNo', ['001|OK|U2', '2|Red|U2']],
  ['numbers alone',                  false, 'weldNo line',      ['7', '8', '9']],
  ['numbers alone, too many',        true,  'weldNo',           ['3', '4'], 2],
  ['nothing of numbers',             false, 'wps date',         ['A|5.3.2026', 'B|', 'C|', 'D|']],
  ['a header of its own',            true,  'spool date',       ['Liste', 'Joint No|Welder', '2|K-1']],
  ['verdicts where lines stand',     true,  'weldNo line spool', ['001|Kabul|R1', '2|Ret|R2']],
  ['verdicts where numbers stand',   true,  'weldNo line',      ['Kabul|R1', 'Ret|R1']],
  ['lines that are single letters',  false, 'weldNo spool',     ['1|S', '2|S']],
  ['the header of a column',         true,  'weldNo',           ['Kaynak No', '001']],
])('%s: a list is %s', (_, isList, columns, lines, row) => {
  // Undefined means that the cells are plain values for the rows they were pasted on; otherwise
  // pastedList returns the grid of a list.
  expect(listIn(LOG, columns, lines, row) !== undefined).toBe(isList);
});

// biome-ignore format: a table is read by columns
test.each([
  ['sorted, without zeros',       ['3|L1|Kabul|R1', '1|L1|Red|R2'],                   '001 -R2, 2 +U1, 3 +R1'],
  ['two films of one weld',       ['2|L1|Kabul|R1', '2|L1|Red|R2', '3|L1|Kabul|R1'],  '001 , 2 +U1+R1-R2, 3 +R1'],
  ['merged cells',                ['2|L1|Kabul|R1', '||Red|R2', '3||Kabul|R1'],       '001 , 2 +U1+R1-R2, 3 +R1'],
  ['only the number was merged',  ['2|L1|Kabul|R1', '|L1|Red|R2', '3|L1|Kabul|R1'],   '001 , 2 +U1+R1-R2, 3 +R1'],
  ['an empty line',               ['3|L1|Kabul|R1', '|||', '4|L1|Red|'],              '001 , 2 +U1, 3 +R1, 4 -'],
  ['dashes, and another line',    ['001|L1|-|-', '2|L2|Kabul|R1'],                    '001 , 2 +U1, 3 , 2 +R1'],
])('a list finds its welds, and brings nothing the second time: %s', (_, lines, films) => {
  // Takes a paste the whole way: grid, session with the mapping it finds, plan, changed welds. The
  // project comes back as a new object, so a second round can start from the result of the first
  // while LOG stays as it is for the other cases.
  const bringIn = (project: WeldLogProject) => {
    const grid = listIn(project, 'weldNo line RT.result RT.reportNo', lines) ?? [];
    const session = openLoaded({ name: '', sheets: [{ name: '', grid }] }, weldLogAdapter) as ImportSession;
    const input = { ...session, adapter: weldLogAdapter, records: project.welds, context: contextOf(project) };
    const plan = atOnce(planImport(input));
    return { project: { ...project, welds: applyPlan(project.welds, plan) ?? [] }, news: plan.added + plan.updated };
  };
  const { project } = bringIn(LOG);
  // Welds are shown in the order of the log, new ones last. A weld without films leaves only its
  // number and a space, as '001 ' does. In the last case 2 appears twice, because the 2 on L2 is
  // another weld than the 2 on L1.
  const shown = project.welds.map(({ weldNo, ndt }) => {
    // Only 'reject' gets a minus. U1 and R1 accepted and R2 rejected read +U1+R1-R2, and a film
    // without a report number is a bare sign, as in '4 -'.
    const taken = ndt.map(({ result, reportNo = '' }) => (result === 'reject' ? '-' : '+') + reportNo);
    return `${weldNo} ${taken.join('')}`;
  });
  expect(shown.join(', ')).toBe(films);
  // The same lines are planned against the log that already holds them, which catches films that
  // would be added twice.
  expect(bringIn(project).news).toBe(0);
});

test('beside the rows of a request a list without lines is about the welds of those', () => {
  // Number 3 stands on both L1 and L2, so the number alone can't tell its line. 1 and 2 are on L1
  // only.
  const asked = ['L1/1', 'L1/2', 'L1/3', 'L2/3'].map((name) => {
    const [line = '', weldNo = ''] = name.split('/');
    return newWeld({ line, weldNo });
  });
  // Rows are parted by ';' and cells by '|', and the result is joined the same way, so empty cells
  // that were filled up show as bars at the end.
  const lined = (text: string) =>
    withLinesOf(
      asked,
      text.split(';').map((line) => line.split('|')),
      'tr',
    ).map((line) => line.join('|'));
  // The title 'RT' above the header stays as it is. 1 is found on L1 alone and gets that line. The
  // row without a number and the unknown 4 get an empty cell, and 4 is also filled up to the width
  // of the header.
  expect(lined('RT;Joint No|Result;1|ACC;|REJ;3|ACC;4')).toEqual([
    'RT',
    'Joint No|Result|Hat No',
    '1|ACC|L1',
    '|REJ|',
    '3|ACC|', // two of them
    '4||',
  ]);
  // ISO already counts as a column of lines, so nothing is added, and L9 stays although no weld
  // asked for is on it.
  expect(lined('Joint No|ISO|Result;1|L9|ACC')).toEqual(['Joint No|ISO|Result', '1|L9|ACC']);
});
