// Lists that tell of examinations and repairs.
import { expect, test } from 'vitest';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair, setResult } from '#model/weldlog/status/weldResults.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import {
  accepted,
  changes,
  exam,
  films,
  planText,
  rejected,
  repaired,
  repairs,
  told,
  twice,
  vt,
  waiting,
  weld,
  welds,
} from './trialLists.fixture.ts';

registerTankRules();

// biome-ignore format: a table is read by columns
test.each<[string, string, string, string, string[]]>([
  ['with its method',             'Kaynak No;Yöntem;Sonuç;Tarih',              '1;PT;Kabul;01.04.2026',    'RT+PT', ['PT0 accept']],
  ['of several methods',          'Kaynak No;Yöntem;Sonuç',                    '1;VT+RT+PT;Red',           'RT+PT', ['RT0 reject']],
  ['of VT',                       'Kaynak No;Yöntem;Sonuç',                    '1;VT;Red',                 'RT',    ['VT0 reject']],
  ['without a method',            'Weld No;Result;Date',                       '1;REJ;01.04.2026',         'RT',    ['RT0 reject']],
  ['with its report',             'Kaynak No;RT sonuç;RT rapor no;RT tarihi',  '1;Kabul;L-1;01.04.2026',   'RT',    ['RT0 accept L-1']],
])('a list brings a result %s, and leaves the day of welding', (_, header, row, methods, expected) => {
  // The lists of this table have no column for the line, so the weld has none either. Its date
  // differs from the 01.04.2026 of the lists: a day that went to the weld by mistake would show.
  const project = newProject('', { welds: [weld('1', { line: '', date: '2026-03-01' })] });
  const made = planText(`${header}\n${row}`, { project });
  const [next] = welds(made);
  // A film reads as weld number, method with repair cycle, result and report number. The methods
  // tell that a PT result adds PT to the RT that was required, and that one Red for VT+RT+PT is
  // recorded once, on RT, and not on all three.
  expect([next?.date, next?.ndtRequired.join('+'), films(made)]).toEqual(['2026-03-01', methods, expected.map((film) => `1 ${film}`)]);
  // Most tests here end like this: the same list is read again into the log that it has made, and
  // must find nothing to change. Otherwise each import would add its films anew.
  expect(changes(planText(`${header}\n${row}`, { project: { ...project, welds: welds(made) } }))).toEqual([]);
});

test('a reject beside a repair is the one for which it was made; other tests are taken as they are', () => {
  // The weld has its reject and its repair already. The Red of the NDT has to find that reject, so
  // there are still two examinations and one repair, while the Red of the hardness is a verdict of
  // its own.
  const text = 'Kaynak No;NDT sonucu;Tamir durumu;Sertlik sonucu\n3;Red;Tamir yapıldı;Red';
  const [made] = welds(planText(text, { project: newProject('', { welds: [{ ...waiting, line: '' }] }) }));
  expect([made?.ndt.length, made?.repairs.length, made?.hardnessVerdict]).toEqual([2, 1, 'reject']);
});

test('a result of a method that nobody knows is left out, and told', () => {
  const made = planText('Kaynak No;Yöntem;Sonuç\n1;RT;Kabul\n2;Kaçak testi;Kabul\n3;RT;Kabul');
  // Rows without a method fall back on RT elsewhere, but a method that is named and not known must
  // not: weld 2 gets no film, and the issue is on the field of the method.
  expect([films(made), told(made)]).toEqual([['1 RT0 accept', '3 RT0 accept'], ['3 ndtRequired']]);
});

test('what was not done, or is still to be, changes nothing and is named', () => {
  // The texts hold the words for a repair, a cut and a heat treatment, but deny or postpone them.
  // Found by those words alone, they would be taken as done.
  const text = 'Hat No;Kaynak No;Tamir durumu;PWHT yapıldı\nL1;2;Tamir tamamlanmadı;Yapılacak\nL1;1;Kesilmedi;Eksik';
  const made = planText(text, { project: newProject('', { welds: [accepted, rejected] }) });
  expect(changes(made)).toEqual([]);
  // Rows are counted in the list, where the header is 1 and weld 2 comes before weld 1. Every cell
  // that was left out is named, two for each weld.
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
   ['L1 / 4 RT sonuç: Red, Kabul → Red, Kabul, Red', 'L1 / 4 RT rapor no: RT-4, RT-4R → RT-4, RT-4R, RT-44', 'L1 / 2 RT rapor no: RT-2 → rt 02']],
  ['the film after a repair',
   'Hat No;Kaynak No;VT;RT sonuç;RT rapor no\nL1;3;OK;OK;RT-3R',
   ['L1 / 3 VT sonucu: Bekliyor → Kabul', 'L1 / 3 RT sonuç: Red → Red, Kabul', 'L1 / 3 RT rapor no: RT-3 → RT-3, RT-3R']],
  ['one verdict beside the report of another film',
   'Hat No;Kaynak No;NDT yöntemi;NDT sonucu;RT rapor no\nL1;2;RT;Kabul;RT-22\nL1;1;RT;Red;RT-11',
   ['L1 / 2 RT sonuç: Red → Red, Kabul', 'L1 / 2 NDT sonucu: Red → Kabul', 'L1 / 2 RT rapor no: RT-2 → RT-2, RT-22',
    'L1 / 1 RT sonuç: Kabul → Kabul, Red', 'L1 / 1 NDT sonucu: Kabul → Red', 'L1 / 1 RT rapor no: RT-1 → RT-1, RT-11']],
  ['another film under the columns of the repair',
   'Hat No;Kaynak No;Tamir RT sonuç;Tamir RT rapor no\nL1;4;Red;RT-44\nL1;5;Kabul;RT-6',
   ['L1 / 4 Tamir RT rapor no: RT-4R → RT-4R, RT-44', 'L1 / 4 Tamir durumu: Repair OK (R1) → Tamir gerekli (R1)', 'L1 / 4 Tamir RT sonuç: Kabul → Kabul, Red']],
  ['a reject that was repaired stays', 'Hat No;Kaynak No;RT sonuç;RT rapor no\nL1;4;Kabul;RT-4', []],
  ['one column for all repairs', 'Hat No;Kaynak No;Tamir;Tamir RT sonuç\nL1;5;Tamir yapıldı;Kabul', []],
  ['repairs without films of their own',
   'Hat No;Kaynak No;NDT sonucu;Tamir durumu\nL1;2;Red;Tamir yapıldı\nL1;3;Red;Tamir yapıldı\nL1;4;Red;Repair OK\nL1;4;Kabul;Tamir yapıldı',
   ['L1 / 2 NDT sonucu: Red → Bekliyor', 'L1 / 2 Tamir durumu: Tamir gerekli → Tamir yapıldı (R1)', 'L1 / 2 VT sonucu: Kabul → Bekliyor']],
  ['the log knows of the repair', 'Hat No;Kaynak No;Tamir\nL1;3;R1\nL1;4;Tamir gerekli', []],
  ['neither reject nor repair is taken away', 'Hat No;Kaynak No;Tamir\nL1;2;Yok\nL1;3;Yok\nL1;4;Hayır', []],
])('%s', (_, text, expected) => {
  const made = planText(text, { project: LOG });
  // A change reads as line and number, label, old text and new text, with the films of a weld
  // joined by commas. A Red under RT-44 is a third film beside RT-4 and RT-4R, but rt 02 is RT-2
  // in another spelling: no film is added, and only the number is rewritten.
  expect(changes(made)).toEqual(expected);
  // The second reading starts from the welds that the first one left, so what was just added has
  // to be recognised, by its report number or by the repair it belongs to.
  const project = { ...LOG, welds: welds(made) };
  expect(changes(planText(text, { project }))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each<[string, string, Partial<WeldRecord>, string[]]>([
  ['a verdict after a repair is that of the repair', ';KABUL;;', waiting, ['RT0 reject RT-3', 'RT1 accept']],
  ['another day is that of another film', ';RED;;20.01.2025;', { ...waiting, ndt: [{ ...exam(0, 'reject', 'RT-3'), date: '2025-01-02' }] }, ['RT0 reject RT-3', 'RT1 reject']],
  ['under its own number another day corrects it', ';RED;RT-3;01.01.2025;', { ...waiting, ndt: [{ ...exam(0, 'reject', 'RT-3'), date: '2025-01-02' }] }, ['RT0 reject RT-3']],
  ['of two rejects each has its day', ';RED;;01.01.2025;', { repairs: [...repairs, { id: 'r2', cycle: 2 }], ndt: [{ ...exam(0, 'reject', 'a'), date: '2025-01-01' }, { ...exam(1, 'reject', 'b'), date: '2025-01-05' }] }, ['RT0 reject a', 'RT1 reject b']],
  ['the log may have known a film without its number', ';RED;RT-3;01.01.2025;', { ...repaired, ndt: [exam(0, 'reject', ''), { ...exam(1, 'accept', ''), id: 'b' }] }, ['RT0 reject RT-3', 'RT1 accept']],
  ['a film has the day of its request, and its list that of its report', ';KABUL;RT-3;03.01.2025;', { ndt: [{ ...exam(0, 'accept', ''), date: '2025-01-02' }] }, ['RT0 accept RT-3']],
  ['an older film comes late', ';RED;RT-3;01.01.2025;Tamir gerekli', { ndt: [{ ...exam(0, 'accept', 'RT-4'), date: '2025-01-05' }] }, ['RT0 reject RT-3', 'RT0 accept RT-4']],
  ['also where its film waits already', ';RED;RT-9;08.01.2025', { ...waiting, ndt: [exam(0, 'reject', 'RT-3'), exam(1, 'pending', 'RT-9')] }, ['RT0 reject RT-3', 'RT1 reject RT-9']],
  ['also under the number of the first film', ';KABUL;RT-3;', waiting, ['RT0 reject RT-3', 'RT1 accept RT-3']],
  ['a verdict is corrected by the number of its film', ';KABUL;RT-3;', { ndt: [exam(0, 'reject', 'RT-3'), exam(0, 'accept', 'RT-4')] }, ['RT0 accept RT-3', 'RT0 accept RT-4']],
  ['another verdict with another number is another film', ';KABUL;RT-9;', rejected, ['RT0 reject RT-2', 'RT0 accept RT-9']],
  ['a word under the report number is no film', ';;YOK;', { ndt: [] }, []],
  ['a film that the log has accepted is none that the repair was made for', ';KABUL;;;R1', { ndt: [exam(0, 'reject', 'RT-3'), exam(0, 'accept', 'RT-4')] }, ['RT0 reject RT-3', 'RT1 accept RT-4']],
  ['nor one that another method was repaired for', ';KABUL;RT-3;;Tamir yapıldı', { ndt: [exam(0, 'accept', 'RT-3'), exam(0, 'reject', 'PT-3', 'PT')] }, ['RT0 accept RT-3']],
  ['a verdict that was typed over a reject is that of the film after the repair', ';KABUL;RT-4;08.01.2025;R1', { ndt: [exam(0, 'accept', 'RT-3')] }, ['RT0 reject RT-3', 'RT1 accept RT-4']],
  ['the film that comes with a repair has accepted that', ';KABUL;RT-2R;08.01.2025;Tamir yapıldı', rejected, ['RT0 reject RT-2', 'RT1 accept RT-2R']],
])('%s', (_, cells, patch, expected) => {
  // The cells begin with a semicolon and stand for result, report number, day and repair. A row
  // may end early: the cells that it lacks count as empty.
  const text = `Hat No;Kaynak No;RT sonuç;RT rapor no;RT tarihi;Tamir\nL1;1${cells}`;
  // The id and the number come after the patch, so that a whole weld such as waiting, which has
  // another number, can serve as the patch and is still found by the row of weld 1.
  const made = planText(text, { project: newProject('', { welds: [weld('1', { ...patch, id: '1', weldNo: '1' })] }) });
  // Only the RT films are compared; VT and PT may be there as well. For example, waiting has the
  // reject RT-3 and a repair. A KABUL without a number must not overwrite that reject: it becomes
  // RT1, the film after the repair.
  expect(films(made).filter((film) => film.includes('RT'))).toEqual(expected.map((film) => `1 ${film}`));
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string, string[]]>([
  ['a repair that waits for its film', 'VT;NDT sonucu;Tamir',   'OK;RED;R1', ['VT0 accept', 'RT0 reject']],
  ['no column for repairs',            'VT;NDT sonucu',         'OK;RED',    ['VT0 accept', 'RT0 reject']],
  ['a film without a number',          'VT;RT sonuç',           'OK;RED',    ['VT0 accept', 'RT0 reject']],
  ['a verdict beside the repair',      'VT;NDT sonucu;Tamir',   'OK;Kabul;Tamir yapıldı', ['VT0 accept', 'RT0 reject', 'RT1 accept']],
  ['a film that came with the repair', 'VT;RT sonuç;Tamir',     'OK;OK;Tamir yapıldı', ['VT0 accept', 'RT0 reject', 'RT1 accept']],
  ['a film for the repair',            'VT;RT sonuç;Tamir RT sonuç', 'OK;RED;OK', ['VT0 accept', 'RT0 reject', 'RT1 accept']],
])('an old list makes no examinations after a repair: %s', (_, header, row, expected) => {
  const text = `Hat No;Kaynak No;${header}\nL1;1;${row}`;
  // The weld is made by the list itself, in an empty log. What follows happens in the log
  // afterwards, while the list stays as it was.
  const [first] = welds(planText(text));
  // Fails with a plain message, and tells TypeScript that there is a weld from here on.
  if (!first) throw new Error('The list has brought no weld.');
  // Some of these lists tell of no repair. Their weld gets one here, so that all cases go on from
  // a weld with a repair; a second one would start another cycle.
  const inLog = first.repairs.length > 0 ? first : addRepair(first);
  // The state after the examinations: VT first, then RT, each accepted by way of the log's own
  // function and not by a list.
  const examined = setResult(setResult(inLog, 'VT', 'accept'), 'RT', 'accept');
  // The old list comes back at both moments, while the repair waits and after it was accepted. Its
  // RED is the reject from before the repair both times, and must not become a new one.
  for (const weld of [inLog, examined]) {
    const made = planText(text, { project: newProject('', { welds: [weld] }) });
    expect(changes(made)).toEqual([]);
  }
  const bare = (one: WeldRecord) => one.ndt.map(({ method, cycle, result }) => `${method}${cycle} ${result}`);
  // Compared without report numbers, and before the examinations were added. A repair alone brings
  // no films: without a column for repairs there are just VT0 and RT0.
  expect(bare(inLog)).toEqual(expected);
});

test('a film and the one after its repair may have one report', () => {
  const text =
    'Hat No;Kaynak No;VT;RT sonuç;RT rapor no;Tamir;Tamir RT sonuç;Tamir RT rapor no\nL1;1;OK;RED;RT-9;R1;OK;RT-9';
  const made = planText(text);
  // The report number does not tell these films apart, only the cycle does. Matched by RT-9 alone,
  // the acceptance would overwrite the reject.
  expect(films(made)).toEqual(['1 VT0 accept', '1 RT0 reject RT-9', '1 RT1 accept RT-9']);
  const project = newProject('', { welds: welds(made) });
  expect(changes(planText(text, { project }))).toEqual([]);
  // A shorter list knows only the first film. Its RED under RT-9 has to find RT0 and leave the
  // accepted RT1 with the same number alone.
  expect(changes(planText('Hat No;Kaynak No;RT sonuç;RT rapor no\nL1;1;RED;RT-9', { project }))).toEqual([]);
});

test('both films may have been rejected in one report, and a list may name it for the second one only', () => {
  const made = planText(
    'Hat No;Kaynak No;RT sonuç;RT rapor no;Tamir RT sonuç;Tamir RT rapor no\nL1;1;RED;RT-9;RED;RT-9',
  );
  // The first RED has lost its number here, and RT-9 stands with the second one. The first still
  // has to be found as the reject of cycle 0, without a new film and without losing the number in
  // the log.
  const text = 'Hat No;Kaynak No;RT sonuç;Tamir RT sonuç;Tamir RT rapor no\nL1;1;RED;RED;RT-9';
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

test('the film after a repair may have come with a list that told of no repair', () => {
  // Two rows for one weld in a list without a column for repairs: the log knows both films, but
  // not that a repair lies between them.
  const before = planText('Hat No;Kaynak No;RT sonuç;RT rapor no\nL1;1;RED;RT-1\nL1;1;KABUL;RT-4');
  const text = 'Hat No;Kaynak No;VT;RT sonuç;RT rapor no;Tamir RT sonuç;Tamir RT rapor no\nL1;1;OK;RED;RT-1;OK;RT-4';
  const made = planText(text, { project: newProject('', { welds: welds(before) }) });
  // RT-4 is there once, now in cycle 1: the film that was known is moved behind the repair and not
  // added again. The order counts in this comparison, and the new VT0 stands between the two.
  expect(films(made)).toEqual(['1 RT0 reject RT-1', '1 VT0 accept', '1 RT1 accept RT-4']);
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

test('a repair whose film was rejected is one repair, however often the list comes', () => {
  const text = 'Hat No;Kaynak No;VT;NDT sonucu;Tamir;Tamir RT sonuç\nL1;1;OK;RED;Tamir yapıldı;RED';
  const made = planText(text);
  // The rejected film belongs to the repair that was made, as RT1. It calls for another repair but
  // does not enter one, so the count stays at 1, also when the list is read again.
  expect([films(made), welds(made)[0]?.repairs.length]).toEqual([['1 VT0 accept', '1 RT0 reject', '1 RT1 reject'], 1]);
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

const CUT = addRepair(rejected, { cutOut: true });
/**
 * The film after the first repair was rejected, too, so that a second repair is due. The
 * examinations are spread into a new array, which leaves the shared waiting as it is for the other
 * tests.
 */
const REJECTED_AGAIN = { ...waiting, ndt: [...waiting.ndt, exam(1, 'reject', 'RT-9')] };
// biome-ignore format: a table is read by columns
test.each<[string, WeldRecord, string, string]>([
  ['the repair was rejected',    REJECTED_AGAIN, 'NDT sonucu;Tamir',  'RED;Tamir yapıldı'],
  ['the weld was cut out',       CUT,            'NDT sonucu;Tamir',  'RED;Repair OK'],
  ['its film was accepted',      accepted,       'VT;RT sonuç',       'Bekliyor;Bekliyor'],
  ['its film was rejected',      rejected,       'VT;NDT sonucu',     'OK;Bekliyor'],
])('an old list takes back nothing that the log has learned since: %s', (_, known, header, row) => {
  const text = `Hat No;Kaynak No;${header}\nL1;${known.weldNo};${row}`;
  // An old RED beside its repair is the first reject, though the log is further on, and Bekliyor
  // does not reset a verdict that was given. None of these rows may change a cell.
  expect(changes(planText(text, { project: newProject('', { welds: [known] }) }))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string[], string[]]>([
  ['PT sonuç;Tamir',   'OK;Repair OK', ['1 PT0 reject', '1 VT1 accept', '1 PT1 accept'], ['PT']],
  ['NDT sonucu;Tamir', 'Kabul;R1',     ['1 RT0 reject', '1 VT1 accept', '1 RT1 accept'], ['RT']],
])('a repair is about what has examined the weld: %s', (header, row, expected, required) => {
  const made = planText(`Hat No;Kaynak No;${header}\nL1;1;${row}`);
  // The list names only the good end, and the reject before it is inferred: a repair needs
  // something that it was made for. It gets the method that the result names, PT in the first
  // case, and RT where none is named. RT must not become required as well when PT has examined the
  // weld.
  expect([films(made), welds(made)[0]?.ndtRequired]).toEqual([expected, required]);
});

// biome-ignore format: a table is read by columns
test.each<[string, WeldRecord, string, string[]]>([
  ['a film',      rejected,                                          'OK;RT;Kabul;Repair OK',    ['VT0 accept', 'RT0 reject RT-2', 'VT1 accept', 'RT1 accept']],
  ['two methods', rejected,                                          'OK;RT+PT;Kabul;Repair OK', ['VT0 accept', 'RT0 reject RT-2', 'VT1 accept', 'RT1 accept', 'PT1 accept']],
  ['VT',          weld('2', { ndt: [exam(0, 'reject', '', 'VT')] }), 'OK;;;Tamir yapıldı',       ['VT0 reject', 'VT1 accept']],
])('what was accepted beside a repair leaves the reject before it as it was: %s', (_, known, row, expected) => {
  // The VT, the method and the verdict all stand beside a finished repair, so they belong to cycle
  // 1. With RT+PT the verdict counts for both methods, but no reject is made up for PT, since RT-2
  // explains the repair.
  const text = `Hat No;Kaynak No;VT;NDT yöntemi;NDT sonucu;Tamir\nL1;2;${row}`;
  const made = planText(text, { project: newProject('', { welds: [known] }) });
  expect(films(made)).toEqual(expected.map((film) => `2 ${film}`));
  expect(changes(planText(text, { project: newProject('', { welds: welds(made) }) }))).toEqual([]);
});

/**
 * RT was accepted and PT rejected. A list that tells one RED for RT+PT beside the number RT-6 must
 * find the PT reject and leave the accepted film as it is.
 */
const PT_REJECTED = weld('6', {
  ndtRequired: ['RT', 'PT'],
  ndt: [vt(0), exam(0, 'accept', 'RT-6'), exam(0, 'reject', 'PT-6', 'PT')],
});
/**
 * Here VT alone has rejected the weld, and no film exists. A repair has its reason already, so no
 * rejected RT may be added before it.
 */
const BY_VT = weld('1', { ndt: [exam(0, 'reject', '', 'VT')] });
/**
 * Both films are of cycle 0, the reject after the acceptance. A repair that is told later must not
 * move RT-8 behind it: that film was there before the reject.
 */
const REJECTED_LATER = weld('8', { ndt: [vt(0), exam(0, 'accept', 'RT-8'), exam(0, 'reject', 'RT-9')] });
/**
 * Two films with the same cycle, verdict and report number, told apart by the id that is set here.
 * A repair has to move both of them to cycle 1, and not just the first that is found.
 */
const TWO_FILMS = weld('7', { ndt: [vt(0), exam(0, 'accept', 'RT-7'), { ...exam(0, 'accept', 'RT-7'), id: 'b' }] });
// biome-ignore format: a table is read by columns
test.each<[string, WeldRecord, string, string, string, string]>([
  ['a result to come',                 weld('1', { ndtRequired: [] }), 'VT;NDT sonucu',              'OK;Bekliyor',              'ndtPending',       'VT0 accept, RT0 pending'],
  ['a repair to come',                 weld('1'),   'VT;NDT sonucu;Tamir',                           'OK;Kabul;Tamir gerekli',   'repairRequired',   'VT0 accept, RT0 reject'],
  ['one whose film is to come',        weld('1'),   'VT;RT sonuç;Tamir',                             'OK;Bekliyor;R1',           'repairRequired',   'VT0 accept, RT0 reject'],
  ['VT has accepted no repair',        rejected,    'VT;NDT yöntemi;Tamir',                          'OK;RT;R1',                 'repairRequired',   'VT0 accept, RT0 reject RT-2'],
  ['nor has PT while RT waits',        rejected,    'RT sonuç;PT sonuç;Tamir',                       'Bekliyor;OK;R1',           'repairRequired',   'VT0 accept, RT0 reject RT-2, PT0 accept'],
  ['a repair alone',                   accepted,    'Tamir',                                         'Tamir yapıldı',            'repairNdtPending', 'VT0 accept, RT0 reject, RT1 accept RT-1'],
  ['who has repaired it',              weld('1'),   'Tamir;Tamir kaynakçısı',                        'Tamir yapıldı;K-1',        'repairNdtPending', 'RT0 reject'],
  ['who had repaired what was cut out', rejected,   'Tamir;Tamir kaynakçısı',                        'Kesildi;K-1',              'cutOut',           'VT0 accept, RT0 reject RT-2'],
  ['a reject of another method',       PT_REJECTED, 'NDT yöntemi;NDT sonucu;RT rapor no',            'RT+PT;RED;RT-6',           'repairRequired',   'VT0 accept, RT0 accept RT-6, PT0 reject PT-6'],
  ['the first VT beside its repair',   repaired,    'VT;RT sonuç;Tamir',                             'RED;OK;Repair OK',         'repairOk',         'VT0 accept, RT0 reject RT-4, VT1 accept, RT1 accept RT-4R'],
  ['a repair for what VT rejected',    BY_VT,       'VT;RT sonuç;Tamir',                             'OK;OK;Repair OK',          'repairOk',         'VT0 reject, VT1 accept, RT1 accept'],
  ['one that is to come',              BY_VT,       'VT;Tamir',                                      'OK;R1',                    'repairRequired',   'VT0 accept, RT0 reject'],
  ['two films in one report',          TWO_FILMS,   'Tamir',                                         'Repair OK',                'repairOk',         'VT0 accept, RT0 reject, RT1 accept RT-7, RT1 accept RT-7, VT1 accept'],
  ['a film from before the reject',    REJECTED_LATER, 'Tamir',                                      'Tamir yapıldı',            'repairNdtPending', 'VT0 accept, RT0 accept RT-8, RT0 reject RT-9'],
  ['a second repair',                  REJECTED_AGAIN, 'RT sonuç;Tamir',                             'OK;R2',                    'repairOk',         'VT0 accept, RT0 reject RT-3, RT1 reject RT-9, VT2 accept, RT2 accept'],
  ['a repair whose film is not read',  rejected,    'RT rapor no;RT sonuç;Tamir',                    'RT-22;;Tamir yapıldı',     'repairNdtPending', 'VT0 accept, RT0 reject RT-2, RT1 pending RT-22'],
  ['a repair with its day alone',      rejected,    'RT rapor no;RT sonuç;Tamir RT tarihi;Tamir kaynakçısı', 'RT-2;Red;24.03.2026;K-5', 'repairNdtPending', 'VT0 accept, RT0 reject RT-2, RT1 pending'],
])('a weld stands as its row says: %s', (_, known, header, row, status, expected) => {
  // The row is addressed to the number of the known weld, as the welds of this table have
  // different ones.
  const text = `Hat No;Kaynak No;${header}\nL1;${known.weldNo};${row}`;
  const [made] = welds(planText(text, { project: newProject('', { welds: [known] }) }));
  if (!made) throw new Error('The weld is gone.');
  // The trim takes away the blank that is left where a film has no report number. The films stay
  // in the order of the record, so a film in the wrong place fails, too.
  const told = made.ndt.map(({ method, cycle, result, reportNo = '' }) => `${method}${cycle} ${result} ${reportNo}`.trim());
  // Status and films are checked together, since the same films may mean different things. With R1
  // and a film to come, the repair is still required. With Tamir yapıldı it has been made, and a
  // report number without a result becomes a pending film of cycle 1: RT-22 stands as RT1 pending.
  expect([weldStatus(made), told.join(', ')]).toEqual([status, expected]);
  // The weld as the row has left it must agree with that row. This matters most where a reject or
  // a cycle was inferred: a second reading may not infer it once more.
  expect(changes(planText(text, { project: newProject('', { welds: [made] }) }))).toEqual([]);
});

test.each(['3R1', '3-R1', '3 R2'])('%s is the repair of a weld, and no new one: it is left out, and told', (no) => {
  // The log has weld 3, so the number could be taken for that weld or for a new one. Either way
  // its KABUL would end up in a wrong place.
  const made = planText(`Hat No;Kaynak No;RT sonuç\nL1;${no};KABUL`, { project: newProject('', { welds: [waiting] }) });
  // Nothing is added or updated, so the verdict of the row is left out together with its number.
  // The issue is told under the repair, in row 2, the first below the header.
  expect([made.added, made.updated, told(made)]).toEqual([0, 0, ['2 repair']]);
});

test('nobody has repaired what "Yok" stands for', () => {
  // Both cells under the repair are filled, but only with the word for none, in two spellings.
  // Taken as a welder or as a report number, it would give an accepted weld a repair.
  const [made] = welds(planText('Joint No;RT result;Repair welder;Repair RT report no\n1;OK;Yok;YOK'));
  expect(made?.repairs).toEqual([]);
});
