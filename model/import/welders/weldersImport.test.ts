// Lists of welders and certificates, brought into a register that knows some of them.
import { expect, test } from 'vitest';
import type { Language } from '#model/language.ts';
import { emptyQualification, type QualificationRecord } from '#model/qualification/certificate.ts';
import { continuityEntry } from '#model/qualification/continuity.ts';
import { workbookSheets } from '#model/qualification/register/workbook.ts';
import { emptyWelder, type WelderRecord } from '#model/qualification/welder.ts';
import { textToGrid } from '../cells/textTable.ts';
import type { Grid } from '../headers/headerText.ts';
import { suggestMapping } from '../mapping.ts';
import { applyPlan, type ImportPlan } from '../plan.ts';
import { planImport } from '../planImport.ts';
import { detectSettings, extractTable } from '../table.ts';
import { minimalWelders, weldersAdapter } from './weldersAdapter.ts';

/**
 * Runs whole lists through the import, from a grid of cells over the detected table and the
 * suggested mapping to the plan and the welders it leaves. Because the mapping is suggested and
 * not given, the tests also cover how headers are recognised. Results are flattened to short
 * texts, so that an expectation reads like a row. Some tests import the same data again and expect
 * no change, which is how a repeated import is held to be harmless. The fixed day decides which
 * confirmations are still to come and when a new card was issued.
 */
const TODAY = '2025-03-01';

/**
 * Finds welders by their stamp unless another key is given. The register is empty by default, so
 * that all welders are new.
 */
function plan(grid: Grid, records: readonly WelderRecord[] = [], keyId = 'stamp'): ImportPlan<WelderRecord> {
  const table = extractTable(grid, detectSettings(grid, weldersAdapter.fields));
  const mapping = suggestMapping(table, weldersAdapter);
  const work = planImport({ adapter: weldersAdapter, records, table, mapping, keyId, context: { today: TODAY } });
  // The planner works in steps. Only the value it returns at the end is the plan; what it yields
  // on the way is passed over.
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
  }
}
/**
 * The cells are parted by semicolons, which leaves the comma free for decimals such as "114,3".
 */
const planText = (text: string, ...rest: [WelderRecord[]?, string?]) => plan(textToGrid(text, ';').grid, ...rest);
const welders = (made: ImportPlan<WelderRecord>) => applyPlan(made.records, made) ?? [];
/**
 * Gives one line for each changed field, with the Turkish label and the shown text before and
 * after. An empty list means that nothing in the register would change.
 */
const changes = ({ items }: ImportPlan<WelderRecord>) =>
  items.flatMap(({ label, changes }) =>
    changes.map(({ label: { tr }, before, after }) => `${label} ${tr}: ${before} → ${after}`),
  );
/**
 * A missing thickness leaves no trace because the end is trimmed, but a missing number leaves two
 * spaces in the middle, as in "K-1  111".
 */
const certificates = (list: readonly WelderRecord[]) =>
  list.flatMap(({ stamp, qualifications }) =>
    qualifications.map(({ certNo, process, thickness = '' }) => [stamp, certNo, process, thickness].join(' ').trim()),
  );

const certificate = (certNo: string, process: string, patch: Partial<QualificationRecord> = {}) =>
  emptyQualification({ certNo, process, testDate: '2024-02-01', ...patch });
/**
 * The certificates are chosen to be hard to tell apart: two have no number and the same process,
 * and differ only in position and test day. Others hold codes that are shown in another form than
 * they are stored.
 */
const KNOWN = emptyWelder({
  ...{ id: 'w1', stamp: 'K-1', name: 'Ayşe İnce', cardNo: 'KK-2024-0003', cardIssued: '2024-01-01', notes: 'sol elli' },
  qualifications: [
    certificate('C-1', '135', {
      notes: 'x',
      backing: 'SS nb',
      continuity: [continuityEntry.make({ date: '2024-08-01' })],
    }),
    certificate('C-2', 'GTAW', {
      standard: 'ASME-IX',
      product: 'T',
      position: '6G',
      thickness: 8.5,
      progression: 'up',
    }),
    certificate('', 'MAG', { position: 'PF' }),
    certificate('', 'MAG', { position: 'PC', testDate: '2024-03-01' }),
  ],
});
/**
 * The space in the ID number matters: a later test looks for it as "12345".
 */
const OTHER = emptyWelder({ id: 'w2', stamp: 'K-2', name: 'Ali', cardNo: 'KK-2024-0004', idNo: '123 45' });

test.each<Language>(['tr', 'en'])('the sheets of the register itself bring nothing new (%s)', (lang) => {
  // The lines of a title are put above the headers, so the table must also be found when it
  // doesn't start in the first row.
  for (const { title = [], columns, rows, value } of workbookSheets([KNOWN, OTHER], TODAY, lang, 'Liste')) {
    const cells = rows.map((row) => columns.map(({ key }) => value?.(row, key)));
    const made = plan([...title.map((line) => [line]), columns.map(({ header }) => header), ...cells], [KNOWN, OTHER]);
    expect(changes(made)).toEqual([]);
    expect(made).toMatchObject({ added: 0, updated: 0 });
  }
});

// biome-ignore format: a table is read by columns
test.each<[string, string, string[]]>([
  ['one number for two processes', 'Damga;Sertifika No;Proses;Kalınlık\nK-1;C-9;141;5\nK-1;C-9;135;6\nK-1;c 9;GTAW;7', ['K-1 C-9 141 7', 'K-1 C-9 135 6']],
  ['the other process comes first', 'Damga;Sertifika No;Proses\nK-1;C-1;141\nK-1;C-1;135', ['K-1 C-1 135', 'K-1 C-1 141']],
  ['a known number is corrected', 'Damga;Sertifika No;Proses\nK-1;c 1;136', ['K-1 C-1 136']],
  ['no number, one of the process', 'Damga;Proses;Kalınlık\nK-1;135;9', ['K-1 C-1 135 9']],
  ['no number, two tests', 'Damga;Proses;Test tarihi\nK-1;111;01.02.2024\nK-1;111;02.02.2024', ['K-1 C-1 135', 'K-1  111', 'K-1  111']],
  ['neither number nor process', 'Damga;Standart;Kalınlık\nK-1;ISO 9606-1;5', ['K-1 C-1 135']],
  ['a new one under ASME IX', 'Damga;Sertifika No;Standart\nK-1;C-7;ASME IX', ['K-1 C-1 135', 'K-1 C-7 GMAW']],
])('%s', (_, text, expected) => {
  // Only C-1 is kept, so that a row with no certificate number has just one certificate it could
  // mean.
  const register = [{ ...KNOWN, qualifications: KNOWN.qualifications.slice(0, 1) }];
  const next = welders(planText(text, register));
  // The case with C-9 lists only the new certificates, so the untouched C-1 is put in front. Its
  // third row, "c 9" with GTAW, is the 141 certificate again and raises its thickness from 5 to 7.
  const left = text.includes('C-9') ? ['K-1 C-1 135', ...expected] : expected;
  expect(certificates(next)).toEqual(left);
  // The second import of the same text must leave everything as it is, even where its rows say 5
  // first and 7 later.
  expect(changes(planText(text, next))).toEqual([]);
});

test('what a row says of the welder and of the certificate', () => {
  // The first row fills nearly everything, the second has mostly unreadable cells, and the third
  // asks for the card that the first has just taken. With a certificate number in the list, the
  // bare "Not" belongs to the certificate.
  const text = [
    'Damga;Ad Soyad;TC Kimlik No;Kart No;Sertifika No;Proses;Ürün;Kaynak türü;Pozisyon;Uzatma;Son onay;Not;Standart',
    'K-1;Ayşe Işık;1 2;KK-2025-0010;C-1;135;boru;alın;PF;9.3 c;01.02.2025;sertifikanın notu;EN ISO 9606-1:2017',
    'K-3;Can;;kk 2024 0004;;;x;fillet;;d;;;EN 287',
    'K-4;;;KK-2025-0010;;;;;;;;;',
  ].join('\n');
  const made = planText(text, [KNOWN, OTHER]);
  // The second welder is K-2 from the register, whom no row names.
  const [first, , third, fourth] = welders(made) as WelderRecord[];
  // The welder's own note survives, the old card moves to the history with today as its last day,
  // and the confirmation is added to the earlier one instead of replacing it.
  expect(first).toMatchObject({
    ...{ name: 'Ayşe Işık', idNo: '1 2', cardNo: 'KK-2025-0010', cardIssued: TODAY, notes: 'sol elli' },
    cardHistory: [{ cardNo: 'KK-2024-0003', reason: 'manual', until: TODAY }],
    qualifications: [
      {
        ...{ product: 'T', weld: 'BW', position: 'PF', revalidation: 'c', notes: 'sertifikanın notu' },
        continuity: [{ date: '2024-08-01' }, { date: '2025-02-01', kind: 'confirm', evidence: 'Excel' }],
      },
      ...[{}, {}, {}],
    ],
  });
  // K-3 is still added as a welder. Its row has neither a number nor a process, so the readable
  // "fillet" alone makes no certificate.
  expect([third?.cardNo, third?.qualifications, fourth?.cardNo]).toEqual([undefined, [], undefined]);
  // Rows are counted with the header as row 1. The refused card comes after the unreadable cells
  // of its row, although its column stands before theirs.
  expect(made.issues.map(({ rowNo, value, error }) => `${rowNo} ${value}: ${error.en}`)).toEqual([
    '3 EN 287: unrecognised standard',
    '3 x: P or T expected',
    '3 d: a, b or c expected',
    '3 kk 2024 0004: card no used by another welder (K-2); skipped',
    '4 KK-2025-0010: card no used by another welder (K-1); skipped',
  ]);
});

test('a certificate is never stored as one of another standard, nor a pipe test as one on a plate', () => {
  // K-5 has standards that aren't recognised, one of them a number of ISO. The K-6 rows have no
  // product column, so plate or pipe must follow from the other cells.
  const text = [
    'Damga;Sertifika No;Standart;Proses;Pozisyon;Çap',
    'K-5;C-1;BS 4872;141;6G;',
    'K-5;C-9;ISO 15618;141;6G;',
    'K-6;C-2;ASME IX;GTAW;6G;',
    'K-6;C-3;ISO 9606-1;141;PC;114,3',
    'K-6;C-4;ISO 9606-1;135;PF;',
  ].join('\n');
  const made = planText(text, []);
  const errors = made.issues.filter(({ level }) => level === 'error');
  const [first, second] = welders(made) as WelderRecord[];
  expect(first?.qualifications).toEqual([]);
  // An unreadable standard brings a second error on the number, since the certificate as a whole
  // is left out.
  expect(errors.map(({ rowNo, field }) => `${rowNo} ${field}`)).toEqual([
    '2 standard',
    '2 certNo',
    '3 standard',
    '3 certNo',
  ]);
  // 6G makes C-2 a pipe, the diameter of 114.3 does so for C-3 in position PC, and C-4 in PF
  // without a diameter is a plate.
  expect(second?.qualifications.map(({ certNo, product }) => `${certNo} ${product}`)).toEqual([
    'C-2 T',
    'C-3 T',
    'C-4 P',
  ]);
});

test('the position tells a fillet weld', () => {
  const [welder] = welders(planText('Stamp;Process;Position\nK-1;SMAW;3F\nK-1;GTAW;3G'));
  // 3F gives a fillet weld and 3G a butt weld, though the list has no column for it.
  expect(welder?.qualifications.map(({ weld }) => weld)).toEqual(['FW', 'BW']);
});

test('who has not passed the test has no certificate of it', () => {
  const list = 'Damga;Sertifika No;Proses;Sınav Tarihi;Sonuç';
  // The three rows stand for a pass, a failure and a result that can't be read, the last one for a
  // certificate already in the register.
  const made = planText(
    `${list}\nK-8;C-8;141;01.02.2025;Başarılı\nK-9;C-9;141;01.02.2025;Başarısız\nK-1;C-1;135;01.02.2025;?`,
    [KNOWN],
  );
  expect(certificates(welders(made).slice(1))).toEqual(['K-8 C-8 141']);
  // Compares the object itself: the row with "?" must not even bring its new test day into C-1.
  expect(welders(made)[0]).toBe(KNOWN);
  const errors = made.issues.filter(({ level }) => level === 'error');
  expect(errors.map(({ rowNo, field }) => `${rowNo} ${field}`)).toEqual(['3 testResult', '4 testResult']);
});

test('what was welded is kept in mm', () => {
  // The unit stands once in the header and otherwise in the cell, and a unit in the cell goes
  // before that of the header.
  const made = planText(
    'Stamp;Process;Thickness (in);Diameter\nK-8;SMAW;0.375;6.625"\nK-9;SMAW;10 mm;219,1\nK-10;SMAW;;2 1/2"',
  );
  const sizes = welders(made).map(({ qualifications: [one] }) => [one?.thickness, one?.diameter]);
  // 0.375 in is 9.525 mm and 6.625 in is 168.275 mm, both rounded to two places. The size 2 1/2 is
  // a nominal one with an outside diameter of 73 mm; taken as a plain length it would give 63.5.
  expect(sizes).toEqual([
    [9.53, 168.28],
    [10, 219.1],
    [undefined, 73], // NPS 2 1/2
  ]);
});

test('a confirmation is taken in, also one that is older than the last', () => {
  const made = planText('Damga;Sertifika No;Son onay\nK-1;C-1;01.05.2024', [KNOWN]);
  // The older day is put before the known one, so the entries stay in order of time and none is
  // lost.
  expect(changes(made)).toEqual(['K-1 — Ayşe İnce Son onay: 2024-08-01 → 2024-05-01, 2024-08-01']);
  expect(welders(made)[0]?.qualifications[0]?.continuity).toMatchObject([{ date: '2024-05-01' }, {}]);
});

test('a day that is still to come is no confirmation', () => {
  // The last day lies after the fixed today. Only that cell is refused, and the certificate of the
  // row is still added.
  const made = planText(
    'Damga;Sertifika No;Proses;Sınav Tarihi;6 Aylık Onay Tarihi\nK-8;C-8;141;01.02.2025;01.08.2025',
  );
  expect(welders(made)[0]?.qualifications).toMatchObject([{ certNo: 'C-8', continuity: [] }]);
  expect(made.issues).toContainEqual(expect.objectContaining({ field: 'lastConfirm', level: 'error' }));
});

test('two people who share a stamp by mistake are told, one who has two certificates is not', () => {
  const made = planText('Damga;Ad Soyad;Sertifika No\nK-7;Ali Can;C-1\nK-7;ALİ CAN;C-2\nK-7;Veli Er;C-3');
  const names = made.issues.filter(({ field }) => field === 'name');
  // "Ali Can" and "ALİ CAN" count as the same name. The warning stands at row 3, whose name gives
  // way to the other one in row 4.
  expect(names).toMatchObject([{ rowNo: 3, level: 'warning', value: 'ALİ CAN' }]);
  // The same holds for a welder already in the register: row 2 agrees with it and is then
  // overruled by row 3.
  const known = planText('Damga;Ad Soyad\nK-2;Ali\nK-2;Veli Er', [OTHER]);
  expect(known.issues).toMatchObject([{ rowNo: 2, field: 'name', level: 'warning' }]);
});

test('by a name or an ID number a welder is found as well, and keeps it', () => {
  // The company is the only change, so the stored spelling of the name stays although the list
  // writes it in capitals.
  const byName = planText('Ad Soyad;Firma\nAYŞE INCE;ABC', [KNOWN, OTHER], 'name');
  expect(changes(byName)).toEqual(['K-1 — Ayşe İnce Firma:  → ABC']);
  // Here the stamp is no key and may change, and the label already shows the new one.
  expect(changes(planText('Kimlik;Damga\n12345;K-9', [KNOWN, OTHER], 'idNo'))).toEqual(['K-9 — Ali Damga: K-2 → K-9']);
});

test('a suspended certificate stays suspended when the register comes back', () => {
  const suspended = certificate('C-1', '135', { suspended: true });
  const register = [
    emptyWelder({ stamp: 'K-1', name: 'Ayşe', qualifications: [suspended, certificate('C-2', '141')] }),
  ];
  // Both languages are tried because the state is written as a word and has to be read back from
  // it.
  for (const lang of ['tr', 'en'] as const) {
    const [sheet] = workbookSheets(register, TODAY, lang);
    const cells = sheet?.rows.map((row) => sheet.columns.map(({ key }) => sheet.value?.(row, key))) ?? [];
    const grid = [sheet?.columns.map(({ header }) => header) ?? [], ...cells];
    // Into an empty register the suspension can come only from the sheet, and C-2 beside it must
    // not catch it. Against the full register the same sheet must change nothing.
    const made = plan(grid);
    expect(welders(made)[0]?.qualifications.map((one) => Boolean(one.suspended))).toEqual([true, false]);
    expect(plan(grid, register)).toMatchObject({ unchanged: 1, issues: [] });
  }
});

test('processes may go by their names in the workshop', () => {
  // "Argon" is no process code; it is expected to come in as 141.
  const made = planText('Damga;Sertifika No;Sınav Tarihi;Kaynak Cinsi\nK-8;C-8;01.02.2025;Argon');
  expect(certificates(welders(made))).toEqual(['K-8 C-8 141']);
});

test('a name in two columns is one, also as the key', () => {
  // The surname is joined to the name before the welder is looked up. So the first row finds the
  // known welder, and the second, with the same first name, makes a new one.
  const made = planText('Adı;Soyadı;Firma\nAyşe;İnce;ABC\nAyşe;Uzun;ABC', [KNOWN], 'name');
  expect(welders(made).map(({ name, company }) => `${name} ${company}`)).toEqual(['Ayşe İnce ABC', 'Ayşe Uzun ABC']);
});

test('bare welders for stamps that nobody has', () => {
  // Two spellings of K7 make one welder, the empty stamp makes none, and "k-2" is already there as
  // K-2.
  const made = minimalWelders([' k7', 'K7', '', 'k-2'], [KNOWN, OTHER]);
  expect(made.map(({ stamp, name }) => [stamp, name])).toEqual([['K7', 'K7']]);
});
