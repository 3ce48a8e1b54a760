// Lists of welds, brought into a log that knows some of them.
import { expect, test } from 'vitest';
import type { Language } from '#model/language.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldLogToCsv } from '#model/weldlog/sheets/csv.ts';
import { weldLogSheet } from '#model/weldlog/sheets/weldLogSheet.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { textToGrid } from '../cells/textTable.ts';
import type { Grid } from '../headers/headerText.ts';
import {
  accepted,
  atOnce,
  changes,
  exam,
  films,
  plan,
  planText,
  rejected,
  repaired,
  repairs,
  states,
  tanks,
  told,
  twice,
  weld,
  welds,
} from './trialLists.fixture.ts';
import { collectWelderStamps } from './welderStamps.ts';

registerTankRules();

/**
 * Made to be hard on a round trip: the number 8 stands on two lines, so only line and number
 * together find the right weld, and links, repairs, approvals and several methods all have to
 * survive.
 */
const full = newProject('Ünite', {
  ...{ mode: 'full', approvalStages: [{ id: 'client', name: 'Müşteri', enabled: true }] },
  welds: [
    ...[...states, twice],
    weld('6', { ndtRequired: ['RT', 'UT'], ndt: [exam(0, 'accept', 'a'), exam(0, 'reject', 'b', 'UT')], repairs }),
    { ...addRepair(rejected, { cutOut: true }), id: '7', weldNo: '7' },
    weld('8', { replaces: '2', progressiveOf: '1', approval: { client: { state: 'approved' } }, clientSign: 'AY' }),
    weld('8', { id: '8b', line: 'L2', welders: 'K-1, K-2', welderRoot: 'k-1', ndtPercent: 12.5, diameter: 1.5 }),
    weld('9', { weldType: 'OTHER', shopField: 'F', pwhtRequired: 'yes', pressureTest: 'pneu', date: '2025-03-04' }),
    {
      ...repaired,
      id: '10',
      weldNo: '10',
      ndt: repaired.ndt.with(3, { ...exam(1, 'accept', 'RT-10'), date: '2025-03-06' }),
    },
    // Nobody has said what these have to pass.
    ...[accepted, repaired].map((one) => ({ ...one, id: `${one.id}b`, line: 'L3', ndtRequired: [] })),
  ],
});

/**
 * Lays the sheet out as a file would have it: title lines, an empty row, the headers, then the
 * cells with their values still typed. The import has to find the headers below the title by
 * itself.
 */
const sheetOf = (project: WeldLogProject, mode: WeldLogProject['mode'], lang: Language): Grid => {
  const { title = [], columns, rows, value } = weldLogSheet(project, mode, lang);
  const cells = rows.map((row) => columns.map(({ key }) => value?.(row, key)));
  return [...title.map((line) => [line]), [], columns.map(({ header }) => header), ...cells];
};

test.each((['basic', 'full'] as const).flatMap((mode) => (['tr', 'en'] as const).map((lang) => [mode, lang] as const)))(
  'the log itself in its %s columns brings nothing new (%s)',
  (mode, lang) => {
    // Each project goes through twice, once with typed cells and once as CSV, where numbers and
    // days are only text.
    for (const project of [full, withTanks(full, tanks)])
      for (const grid of [sheetOf(project, mode, lang), textToGrid(atOnce(weldLogToCsv(project, mode, lang))).grid]) {
        // The plan runs in the other language than the sheet, so headers and cell texts have to be
        // understood whatever language the user has chosen.
        const made = plan(grid, { project, lang: lang === 'tr' ? 'en' : 'tr' });
        expect(changes(made)).toEqual([]);
        expect(made).toMatchObject({ added: 0, updated: 0, unchanged: full.welds.length });
        expect(made.issues.filter(({ level }) => level === 'error')).toEqual([]);
      }
  },
);

test.each(['basic', 'full'] as const)('in an empty project its welds stand as they did (%s)', (mode) => {
  const made = plan(sheetOf(full, mode, 'tr'));
  // Compared by number and status, in the order of the log.
  const statuses = (list: readonly WeldRecord[]) => list.map((one) => `${one.weldNo} ${weldStatus(one)}`);
  expect(statuses(welds(made))).toEqual(statuses(full.welds));
  // The second import goes into the result of the first: a field that was lost or altered on the
  // way in would show as a change here.
  const again = plan(sheetOf(full, mode, 'tr'), { project: newProject('', { welds: welds(made) }) });
  expect(changes(again)).toEqual([]);
});

test('rows with one key are merged in their order; each film stays, and where they say otherwise the preview tells', () => {
  // The header is row 1, so the two rows of weld 1 are 2 and 3. The later welder, K-2, wins, and
  // row 2 is told because its K-1 is lost; the rejected film stays beside the accepted one.
  const rows = 'Kaynak No;Kaynakçı;RT sonuç;RT rapor no\n1;K-1;RED;RT-1\n1;K-2;KABUL;RT-1R1';
  const made = planText(rows);
  expect([welds(made)[0]?.welders, films(made)]).toEqual(['K-2', ['1 RT0 reject RT-1', '1 RT0 accept RT-1R1']]);
  expect(told(made)).toEqual(['2 welders']);
  expect(made.duplicates).toEqual([{ key: '1', rows: [2, 3] }]);
});

test('a list for a new log, as its parts belong together', () => {
  // Rows count from 2 below the header. Each row has its own trouble: a size in DN and an unknown
  // type, then an unknown stamp, method and result, then links to 6 and to 77.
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
  // DN200 keeps its number in spite of the warning, and the labels in the welder cell fill root
  // and fill besides the common list.
  expect(first).toMatchObject({
    ...{ weldNo: '5', line: 'L1', welders: 'K-1/K-2', welderRoot: 'K-1', welderFill: 'K-2', diameter: 200 },
    ...{ ndtRequired: ['RT'], weldType: 'OTHER', repairs: [{ cycle: 1 }] },
  });
  expect(
    first.ndt.map(({ method, cycle, result, reportNo = '' }) => `${method}${cycle} ${result} ${reportNo}`),
  ).toEqual(['VT0 accept ', 'RT0 reject RT-1', 'RT1 accept RT-1R']);
  expect(weldStatus(first)).toBe('repairNdtPending'); // VT is due again
  // Weld 6 on L1 names 5, which stands on both lines, and gets the one on its own. Weld 6A on L2
  // names 6, which L2 lacks, but there is only one in the log, so the line doesn't matter.
  expect([second.weldType, second.replaces, third.replaces]).toEqual(['BW', first.id, second.id]);
  // The preview shows the number, not the id that the link holds, although weld 5 is as new as the
  // link.
  expect(made.items[1]?.changes.find(({ field }) => field === 'replaces')?.after).toBe('5');
  // Row 4 is missing here for a reason: its bare 8 is not doubted, since DN200 names its unit and
  // so is no evidence against the other sizes.
  expect(made.issues.map(({ rowNo, value, error }) => `${rowNo} ${value}: ${error.tr}`)).toEqual([
    '2 DN200: çap mm ile verilmiş, proje birimi inç',
    '2 xyz: tanınmayan kaynak tipi; “Diğer” sayıldı',
    '3 K-9: kaynakçı listesinde yok: K-9',
    '3 visual: tanınmayan yöntem; yanındaki sonuç alınmaz',
    '3 ?: tanınmayan sonuç (OK / Kabul / RED / Ret … bekleniyor)',
    '5 77: bu numarada kaynak yok',
  ]);
});

test('the key decides what a row may change of the weld that it finds', () => {
  const text = 'Hat No;Spool;Kaynak No\nL9;S9;1';
  const project = newProject('', { welds: [weld('1', { line: '', spool: 'S1' })] });
  // The weld has no line, so the relaxed key finds it, and the row gives it L9.
  expect(changes(planText(text, { project }))).toEqual(['L9 / 1 Hat / İzometri No:  → L9', 'L9 / 1 Spool: S1 → S9']);
  // Here the weld stands on L1, which is not L9: the row makes a new weld.
  expect(planText(text, { project: newProject('', { welds: [weld('1')] }) })).toMatchObject({ added: 1, updated: 0 });
  // By the number alone the line is no part of the key but a value like the spool, and the row may
  // overwrite it.
  expect(changes(planText(text, { project: newProject('', { welds: [weld('1')] }), keyId: 'weldNo' }))).toEqual([
    'L9 / 1 Hat / İzometri No: L1 → L9',
    'L9 / 1 Spool:  → S9',
  ]);
});

test('welders that the register lacks are told by their stamps alone', () => {
  const rows = ['K-1, K-9', 'Osman Koç', 'Yok'].map((text, at) => ({ rowNo: at + 2, cells: [text] }));
  // A cell with two stamps gives two entries; the name and "Yok" give none.
  expect(collectWelderStamps({ rows }, { welders: 0 }).map(({ stamp }) => stamp)).toEqual(['K-1', 'K-9']);
});

test('empty cells empty their fields when they are to, and neither make nor take away examinations', () => {
  const text = 'Hat No;Kaynak No;Çap;Not;RT rapor no;Tamir RT rapor no;Tamir RT tarihi\nL1;4;;;;;';
  const project = newProject('', { welds: [{ ...repaired, diameter: 8, note: 'x' }, accepted] });
  const made = planText(text, { project, options: { emptyClears: true } });
  // The size and the note are emptied. The blank report and repair cells leave the films of weld 4
  // alone, and `accepted`, which has no row, is not touched.
  expect(changes(made)).toEqual(['L1 / 4 Çap: 8 → ', 'L1 / 4 Not: x → ']);
});

test('what is no weld of its own is left out, and told', () => {
  // "2 R1" in row 4 is read as a repair of 2, NUMUNE in row 6 is no weld, and "4 - 6" in row 7 is
  // taken as one weld with a warning.
  const list = 'Kaynak No;Çap;VT sonucu\n1;4;OK\n2;4;NOK\n2 R1;4;OK\n3;4;OK\nNUMUNE;4;OK\n4 - 6;4;OK';
  const made = planText(list);
  expect(welds(made).map(({ weldNo }) => weldNo)).toEqual(['1', '2', '3', '4 - 6']);
  expect(told(made)).toEqual(['4 repair', '6 noRecord', '7 weldNo']);
  // Where the log has such a weld, the row is about that.
  const project = newProject('', { welds: [weld('2 R1', { line: '' })] });
  // A weld that really bears the number 2 R1 goes before the reading as a repair: that row updates
  // it, and the other four are added.
  expect(planText(list, { project })).toMatchObject({ added: 4, updated: 1 });
});

test('a number that Excel has made a day is no number of a weld, and told', () => {
  const made = plan([
    ['Kaynak No', 'Çap'],
    [new Date('2026-02-01T00:00Z'), 4],
    ['1-3', 4],
  ]);
  // The refused day leaves row 2 without a key, so it is told twice. "1-3" is text and becomes a
  // weld without a warning.
  expect([made.added, told(made)]).toEqual([1, ['2 emptyKey', '2 weldNo']]);
});

test('the log’s own sheet has its welds as they are, whatever their numbers', () => {
  const project = newProject('', { welds: [weld('2'), weld('2 R1')] });
  // No project is given that could know 2 R1, so the sheet alone has to keep it from being read as
  // a repair of 2.
  expect(welds(plan(sheetOf(project, 'basic', 'tr'))).map(({ weldNo }) => weldNo)).toEqual(['2', '2 R1']);
});
