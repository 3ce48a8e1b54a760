// Lists as sites keep them. Each must come out as a person reads it.
import { expect, test } from 'vitest';
import type { CellValue } from '#model/workbook.ts';
import { guessDateOrder } from './cells/dates.ts';
import { decodeBytes } from './cells/decodeBytes.ts';
import { parseByType } from './cells/parse.ts';
import { textToGrid } from './cells/textTable.ts';
import type { ImportField } from './headers/importField.ts';
import { suggestMapping } from './mapping.ts';
import { detectSettings, extractTable, type ImportSheet } from './table.ts';
import { WELDER_FIELDS } from './welders/welderFields.ts';
import { WELDLOG_FIELDS } from './weldlog/weldFields.ts';

/** The fields that have a column, then the rows as these fields read them. */
function asRead(sheet: Omit<ImportSheet, 'name'>, fields: readonly ImportField[]): string[] {
  // Nothing is set by hand here: the header, the first data row and the skipping of hidden parts
  // come from detectSettings, so a wrong guess there changes the expected lines as well. The name
  // can stay empty because extractTable takes only hiddenRows and hiddenCols from the sheet.
  const table = extractTable(sheet.grid, detectSettings(sheet.grid, fields), { name: '', ...sheet });
  const mapping = suggestMapping(table, { fields });
  // Walks the table's columns and not the fields, so the keys in the first expected line stand in
  // the order of the sheet. A column without a field is dropped here, which is why "Boya Tarihi"
  // and "Atölye" leave no trace in their case.
  const columns = table.columns.flatMap(({ index }) => {
    const field = fields.find(({ key }) => mapping[key] === index);
    // The order of day and month is guessed for each column from all its cells, and is day first
    // when the guess yields nothing. In the English history sheet 12/25/2024 can only be month
    // first, so 01/05/2025 below it must come out as 2025-01-05.
    return field
      ? [{ field, index, dateOrder: guessDateOrder(table.rows.map(({ cells }) => cells[index])) ?? 'dmy' }]
      : [];
  });
  // rowNo is the row's number in the sheet and is not counted anew, so a gap shows that rows were
  // left out. The list of two pages goes from 3 to 6 because the second page's title and header
  // are rows 4 and 5.
  const lines = table.rows.map(({ rowNo, cells }) => {
    const texts = columns.map(({ field, index, dateOrder }) => {
      const read = parseByType(field.type, cells[index], { dateOrder });
      // A cell that can't be read prints just like an empty one, and its row is kept either way.
      // The diameter 10/12 of W3 comes out as "8: W3 |  | K1".
      return read.ok ? read.text : '';
    });
    // An empty last cell still leaves its bar and a blank, so expected lines such as "3: W1 | L1 |
    // " end in a space that must not be trimmed.
    return `${rowNo}: ${texts.join(' | ')}`;
  });
  return [columns.map(({ field }) => field.key).join(' '), ...lines];
}

/**
 * The Z makes it midnight UTC on every machine. Without it the text would be read as local time
 * and the day could shift.
 */
const day = (text: string) => new Date(`${text}T00:00Z`);
/**
 * Makes one byte of each character. The NUL in front of the first list moves Ç from 0 to 1, so
 * that "> 0" holds for all twelve letters; the second search has no NUL and gives the place in the
 * list of bytes. Ş is found at 2, then at 1, and becomes 0xde. Other characters keep their own
 * code, which fits into a byte only up to 255.
 */
const old = (text: string) =>
  Uint8Array.from(text, (sign) =>
    '\0ÇŞĞİÖÜçşğıöü'.indexOf(sign) > 0
      ? ([0xc7, 0xde, 0xd0, 0xdd, 0xd6, 0xdc, 0xe7, 0xfe, 0xf0, 0xfd, 0xf6, 0xfc]['ÇŞĞİÖÜçşğıöü'.indexOf(sign)] ?? 0)
      : sign.charCodeAt(0),
  );

/**
 * The key is the test's title, the first string the text of the list, and the rest what asRead
 * must return: the field keys, then a line for each row that is kept. The inner spreads only group
 * short lines. In "marks for what stands above", row 3 takes L1 and K1 from row 2, and row 4 takes
 * K1 from row 3 as already filled in, so a mark below a mark works too.
 */
const TEXTS: Readonly<Record<string, readonly [text: string, ...read: string[]]>> = {
  'titles and a gap': [
    'ABC Rafineri;;\n;;\nKaynak No;Hat No;Tarih\n1;L-100;05.03.2024\n2;L-100;06.03.2024',
    ...['weldNo line date', '4: 1 | L-100 | 2024-03-05', '5: 2 | L-100 | 2024-03-06'],
  ],
  'a title block with labels and values': [
    'Proje:;ABC;Tarih:;01.03.2024\nMüşteri:;XYZ;Rev:;2\nKaynak No;İzometri;Çap;Kaynak Tarihi\n1;A-1;4";05.03.2024',
    ...['weldNo line diameter date', '4: 1 | A-1 | 4 | 2024-03-05'],
  ],
  'a header over two rows': [
    'Kaynak;;;RT;;;Not\nNo;Tarih;Kaynakçı;Rapor No;Tarih;Sonuç;\nW1;01.02.2024;A1;R-1;03.02.2024;Kabul;x',
    'weldNo date welders RT.reportNo RT.date RT.result note',
    '3: W1 | 2024-02-01 | A1 | R-1 | 2024-02-03 | Kabul | x',
  ],
  'groups that are more than a word': [
    'Kaynak Bilgileri;;RT Muayenesi;;UT Muayenesi;\nKaynak No;Hat No;Rapor No;Sonucu;Rapor No;Sonucu\nW1;L1;R-1;OK;U-1;NOK',
    'weldNo line RT.reportNo RT.result UT.reportNo UT.result',
    '3: W1 | L1 | R-1 | OK | U-1 | NOK',
  ],
  'methods in full, months by name': [
    'Kaynak;;;Radyografik Muayene;;\nNo;Et Kal. (mm);Tarih;Rapor No;Tarih;Sonuç\nW1;7,11;5 Mart 2024;R-1;06-Mar-24;KABUL',
    'weldNo thickness date RT.reportNo RT.date RT.result',
    '3: W1 | 7.11 | 2024-03-05 | R-1 | 2024-03-06 | KABUL',
  ],
  'groups within groups': [
    'Kaynak;;Muayene;;;\n;;RT;;UT;\nNo;Hat;Rapor No;Sonuç;Rapor No;Sonuç\n1;L1;R1;OK;U1;OK',
    'weldNo line RT.reportNo RT.result UT.reportNo UT.result',
    '4: 1 | L1 | R1 | OK | U1 | OK',
  ],
  'cells merged down, as they are filled': [
    'Kaynak No;Hat No;Kaynakçı;Kaynakçı;Kaynakçı\nKaynak No;Hat No;Kök;Dolgu;Kapak\nW1;L1;A;B;C\nW2;L1;A;B;C',
    ...['weldNo line welderRoot welderFill welderCap', '3: W1 | L1 | A | B | C', '4: W2 | L1 | A | B | C'],
  ],
  'an English history sheet': [
    [
      'WELD HISTORY RECORD;;;;;;Doc. No: QC-001',
      'LINE NO.;JOINT NO.;SIZE (INCH);WELDER ID;;DATE OF WELDING;VISUAL',
      ';;;ROOT;CAP;;RESULT',
      '6"-P-1001;1;6;W-01;W-02;12/25/2024;ACC',
      '6"-P-1001;2;1 1/2;W-01;W-02;01/05/2025;REJ',
    ].join('\n'),
    'line weldNo diameter welderRoot welderCap date vt',
    '4: 6"-P-1001 | 1 | 6 | W-01 | W-02 | 2024-12-25 | ACC',
    '5: 6"-P-1001 | 2 | 1.5 | W-01 | W-02 | 2025-01-05 | REJ',
  ],
  'two languages in two rows': [
    'Kaynak No;Hat No;Tarih;Sonuç\nWeld No;Line No;Date;Result\nW1;L1;;OK\nW2;L1;02.02.2024;OK',
    ...['weldNo line date ndtResult', '3: W1 | L1 |  | OK', '4: W2 | L1 | 2024-02-02 | OK'],
  ],
  'two languages, the lower one known less': [
    'Kaynak No;Hat No;Tarih;Sonuç;Malzeme\nWeld No;Line No;Date;Outcome;Stuff\nW1;L1;;OK;P235GH',
    ...['weldNo line date ndtResult material', '3: W1 | L1 |  | OK | P235GH'],
  ],
  'two languages in one cell': [
    '"Kaynak No\nWeld No";Hat No / Line No;Kaynak Tarihi (Weld Date)\nW1;L1;01.02.2024',
    ...['weldNo line date', '2: W1 | L1 | 2024-02-01'],
  ],
  'a first weld of which little is known': [
    'Kaynak No;Hat No;Tarih;Muayene\nW1;L1;;RT\nW2;L1;02.02.2024;RT',
    ...['weldNo line date ndtRequired', '2: W1 | L1 |  | RT', '3: W2 | L1 | 2024-02-02 | RT'],
  ],
  'marks that repeat the header': [
    'Kaynak No;RT;PT;VT\nW1;RT;;VT\nW2;RT;PT;VT',
    ...['weldNo RT.result PT.result vt', '2: W1 | RT |  | VT', '3: W2 | RT | PT | VT'],
  ],
  'days, results and marks of other things': [
    [
      'Kaynak;Kaynakçı;Gözle Muayene;;Boya Tarihi;Atölye',
      'No;No;Tarih;Sonuç;;',
      'W1;K1;05.03.2024;OK;07.03.2024;X',
      'W2;K1;05.03.2024;NOK;07.03.2024;X',
    ].join('\n'),
    ...['weldNo welders vt', '3: W1 | K1 | OK', '4: W2 | K1 | NOK'],
  ],
  'pages with their own heads': [
    [
      ...['Kaynak Listesi;;Sayfa 1/2', 'Kaynak No;Hat No;Tarih', 'W1;L1;'],
      ...['Kaynak Listesi;;Sayfa 2/2', 'Kaynak No;Hat No;Tarih', 'W2;L1;02.02.2024'],
    ].join('\n'),
    ...['weldNo line date', '3: W1 | L1 | ', '6: W2 | L1 | 2024-02-02'],
  ],
  'sums and signatures': [
    'Weld No,Line,Size\n1,L1,4\nSub total,1 weld,4\n2,L2,6\nL2 TOPLAMI,1 AD.,6\nToplam 2 kaynak,,10\n,,\nHazırlayan,Onaylayan,\nAli,Veli,',
    ...['weldNo line diameter', '2: 1 | L1 | 4', '4: 2 | L2 | 6'],
  ],
  'a weld that is still to be made': [
    'Hat No;Kaynak No;Çap;Tarih\nL1;1;4;05.03.2024\nL1;2;4;05.03.2024\nL1;3;4;05.03.2024\nL1;3A;;\nL1;4;4;06.03.2024',
    ...['line weldNo diameter date', '2: L1 | 1 | 4 | 2024-03-05', '3: L1 | 2 | 4 | 2024-03-05'],
    ...['4: L1 | 3 | 4 | 2024-03-05', '5: L1 | 3A |  | ', '6: L1 | 4 | 4 | 2024-03-06'],
  ],
  'titles, signers and notes between the rows': [
    [
      ...['Kaynak No;Çap;Kaynakçı', 'HAT: L-1;;', 'W1;4;K1', 'W2;4;K1', 'Hazırlayan:;Kontrol:;Onay:', 'Ali;Veli;Can'],
      ...['HAT: L-2;;', 'W3;10/12;K1', 'W4;1 1/2;K1', 'W5;4;K1', 'NOT: Tamirler ayrı listede;;'],
    ].join('\n'),
    ...['weldNo diameter welders', '3: W1 | 4 | K1', '4: W2 | 4 | K1'],
    ...['8: W3 |  | K1', '9: W4 | 1.5 | K1', '10: W5 | 4 | K1'],
  ],
  'a title that names a method, and a legend below': [
    [
      'RADYOGRAFİK MUAYENE RAPORU;;RT 2026/15;;',
      'No;Hat;Kaynak No;Çap;Kaynakçı',
      ...['1;L1;7;4;K1', '2;L1;8;4;K1', ';;;;', 'Kısaltmalar;;;;', 'OK;Uygun;;;', 'NOK;Uygun değil;;;'],
    ].join('\n'),
    ...['line weldNo diameter welders', '3: L1 | 7 | 4 | K1', '4: L1 | 8 | 4 | K1'],
  ],
  'a second table below, and a header of which one row is merged cells only': [
    [
      ...['Kaynak No;Hat;Kök;;Görsel', 'Kaynak No;Hat;Sol;Sağ;Görsel'],
      ...['W1;L1;K1;K2;OK', 'W2;L1;K1;K2;OK', 'W3;L1;K3;K2;NOK', 'W4;L2;K1;;OK'],
      ...['Kaynakçı;Adet;Tamir;;', 'K1;3;0;;', 'Muayene eden: A. Can;;Tarih: 05.03.2024;;'],
    ].join('\n'),
    'weldNo line vt',
    ...['3: W1 | L1 | OK', '4: W2 | L1 | OK', '5: W3 | L1 | NOK', '6: W4 | L2 | OK'],
  ],
  'a result for each method, in two languages': [
    'Kaynak No;RT Sonucu / RT Result;PT Sonucu / PT Result\n1;OK;\n2;OK;NOK',
    ...['weldNo RT.result PT.result', '2: 1 | OK | ', '3: 2 | OK | NOK'],
  ],
  'marks for what stands above': [
    `Kaynak No;Hat;Kaynakçı\n1;L1;K1\n2;'';''\n3;L2;-"-`,
    ...['weldNo line welders', '2: 1 | L1 | K1', '3: 2 | L1 | K1', '4: 3 | L2 | K1'],
  ],
  'short words': [
    'İzo. No;Kyn. No;Kyn. Tar.;Göz Muay.;RT Rpt. No\nA;1;05.03.2024;OK;R-1\nA;2;05.03.2024;OK;R-1',
    ...['line weldNo date vt RT.reportNo', '2: A | 1 | 2024-03-05 | OK | R-1', '3: A | 2 | 2024-03-05 | OK | R-1'],
  ],
  'numbered columns': [
    'Sıra;Kaynak No;Hat;Çap\n(1);(2);(3);(4)\n1;W1;L1;4\n2;W2;L1;4',
    ...['weldNo line diameter', '3: W1 | L1 | 4', '4: W2 | L1 | 4'],
  ],
  'columns of one name': ['Kaynak No;Tarih;Tarih\nW1;05.03.2024;06.03.2024', ...['weldNo date', '2: W1 | 2024-03-05']],
  'tabs, and days written year first': [
    'Weld ID\tISO\tThk\tWelder(s)\tDate\n101\tA-1\t3.91\tX1,X2\t2024/03/05',
    ...['weldNo line thickness welders date', '2: 101 | A-1 | 3.91 | X1,X2 | 2024-03-05'],
  ],
  'bars, and decimal commas': [
    'Kaynak No|Kalınlık (mm)|Kaynak Tarihi\n1|7,11|5.3.24 14:30',
    ...['weldNo thickness date', '2: 1 | 7.11 | 2024-03-05'],
  ],
  'a first line for spreadsheet programs': [
    'sep=;\nKaynak No;Hat No\n1;L1\n2;L1',
    ...['weldNo line', '3: 1 | L1', '4: 2 | L1'],
  ],
  'no header': [
    'W1;L1;05.03.2024;OK\nW2;L1;06.03.2024;OK',
    'date ndtResult',
    '1: 2024-03-05 | OK',
    '2: 2024-03-06 | OK',
  ],
  'a header in a language that no field knows': [
    'Сварка;Линия;Дата;Метод\nW1;L1;05.03.2024;RT\nW2;L1;06.03.2024;RT\nW3;L2;06.03.2024;UT',
    ...['date ndtRequired', '2: 2024-03-05 | RT', '3: 2024-03-06 | RT', '4: 2024-03-06 | UT'],
  ],
};

// Each entry is spread into the title, which replaces %s, and the array of strings. The whole list
// is compared, so a column too many or a sum taken for a weld fails just as a wrong value does.
test.each(Object.entries(TEXTS))('%s', (_, [text, ...read]) =>
  expect(asRead(textToGrid(text), WELDLOG_FIELDS)).toEqual(read),
);

test('a list of an old Turkish program', () => {
  // The list goes in as bytes, so the decoding must be right before a header can be recognised.
  // The quoted note contains the separator and has to stay one cell, and the line break after the
  // last row must not add a row.
  const { text } = decodeBytes(old('KAYNAKÇI;ÇAP;İZOMETRİ;AÇIKLAMA\r\nIşık;4,5;ŞG-1;"kök; dolgu"\r\n'));
  expect(asRead(textToGrid(text), WELDLOG_FIELDS)).toEqual([
    'welders diameter line note',
    '2: Işık | 4.5 | ŞG-1 | kök; dolgu',
  ]);
});

test('a workbook with hidden parts and days of all kinds', () => {
  // The rows differ in length, and a cell beyond a row's end counts as empty. '001' is text and
  // keeps its zeros, while 4.5 is a number. The serial day 45_356 and the Date above it are both 5
  // March 2024. The third column has neither header nor value and is left out of the table; the
  // last one stays for its single "not", but no field takes it.
  const grid: CellValue[][] = [
    ...[['ABC'], [], ['Kaynak No', 'Sistem', null, 'Kaynak Tarihi', 'NDT %', null]],
    ...[
      ['001', 'x', null, day('2024-03-05'), '12.5%', 'not'],
      [2, 'x', null, 45_356],
      [3, 'x', null, '07.03.2024'],
    ],
    [4.5, 'x', null, '2024-03-08'],
  ];
  // Hidden rows and columns count from 0, the printed numbers from 1. So hiddenRows [5] is sheet
  // row 6, the weld 3, and the lines go from 5 to 7; hiddenCols [1] takes out "Sistem".
  expect(asRead({ grid, hiddenRows: [5], hiddenCols: [1] }, WELDLOG_FIELDS)).toEqual([
    ...['weldNo date ndtPercent', '4: 001 | 2024-03-05 | 12.5', '5: 2 | 2024-03-05 | ', '7: 4.5 | 2024-03-08 | '],
  ]);
});

test('a list of welders', () => {
  const text = [
    'KAYNAKÇI LİSTESİ',
    'Sicil No;Adı Soyadı;Şirket;Belge No;Standart;Yöntem;Sınav Tarihi;Pos.;Kalınlık;Elektrod / Tel',
    'K1;Ahmet Işık;ABC;C-1;ISO 9606-1;135;01.02.2024;PF;8;G3Si1',
    'K1;Ahmet Işık;ABC;C-2;ISO 9606-1;141;02.02.2024;H-L045;3,6;W3Si1',
  ].join('\n');
  // The title is row 1 and the header row 2, so the data starts at 3. Both rows have the stamp K1
  // and still give two lines, as reading joins nothing; telling certificates apart by number and
  // process is left to certificateLinker. 01.02.2024 is read day first, and 3,6 becomes 3.6.
  expect(asRead(textToGrid(text), WELDER_FIELDS)).toEqual([
    'stamp name company certNo standard process testDate position thickness filler',
    '3: K1 | Ahmet Işık | ABC | C-1 | ISO 9606-1 | 135 | 2024-02-01 | PF | 8 | G3Si1',
    '4: K1 | Ahmet Işık | ABC | C-2 | ISO 9606-1 | 141 | 2024-02-02 | H-L045 | 3.6 | W3Si1',
  ]);
});
