/*
 * Pins down how cells and text files are read: days, numbers, blanks, verdicts, welding positions,
 * delimiters and encodings. Tables of cases pair an input with its exact answer, and a day, number
 * or verdict that can't be read must come back as an empty string or null, not as an error. The
 * cases set up nothing for each other, so their order is free.
 */
import { expect, test } from 'vitest';
import { cellText, isBlankValue } from './cellText.ts';
import { guessDateOrder, isAmbiguousDate, parseDateValue } from './dates.ts';
import { decodeBytes, type TextEncoding } from './decodeBytes.ts';
import { parseNumberValue } from './numbers.ts';
import { detectDelimiter, parseDelimited } from './textTable.ts';
import { looksLikePosition, verdictOf } from './verdicts.ts';

// Day counts start from 30 December 1899 and lose their fraction, so 45000.9 is still 2023-03-15,
// while 10000 lies below the limit of 20,000 and stays a number. "12/25/2024" fails because the
// default order takes 25 as the month.
test.each([
  ['25.12.2024', '2024-12-25'],
  ['25/12/24', '2024-12-25'],
  ['2024-12-25T10:30:00Z', '2024-12-25'],
  ['25.12.2024 14:30', '2024-12-25'],
  ['12/25/2024', ''],
  ['31.02.2024', ''],
  ['1899-12-31', ''],
  ['5 Mart 2024', '2024-03-05'],
  ['05-AĞU-24 14:30', '2024-08-05'],
  ['12.Şub.2025 Çarşamba', '2025-02-12'],
  ['Tuesday, March 5, 2024', '2024-03-05'],
  ['1 Sept 2024', '2024-09-01'],
  ['31 Nisan 2024', ''],
  ['5 Marka 2024', ''],
  ['Mart 2024', ''],
  ['6 Mar 2024 R1', ''],
  ['45000', '2023-03-15'],
  [45000.9, '2023-03-15'],
  [10000, ''],
  [new Date(Date.UTC(1899, 11, 30)), ''],
  [new Date(Number.NaN), ''],
])('the day %j is %j', (cell, day) => expect(parseDateValue(cell)).toBe(day));

test('the order of day and month', () => {
  expect(parseDateValue('12/25/2024', 'mdy')).toBe('2024-12-25');
  expect(parseDateValue('05/06/2024', 'ymd')).toBe('2024-06-05');
  expect(guessDateOrder(['13/01/2024', '05/02/2024', 7])).toBe('dmy');
  expect(guessDateOrder(['05.25.24'])).toBe('mdy');
  // 13 can only be a day, so the two cells contradict each other and neither order wins.
  expect(guessDateOrder(['13/01/2024', '01/13/2024'])).toBeNull();
  // Only slashes with two different numbers up to 12 are in doubt; 05/05 is the same day either
  // way.
  expect(['03/04/2024', '5/05/2024', '05/05/2024', '13/04/2024', '03.04.2024'].map(isAmbiguousDate)).toEqual([
    ...[true, true],
    ...[false, false, false],
  ]);
});

// A lone comma is a decimal one (1.234), repeated points are grouping. The long blank text is over
// 60 signs and is turned away before a pattern searches it.
test.each([
  ['DN200', 200],
  ['Ø 219,1 mm', 219.1],
  ['1 1/2"', 1.5],
  ['1-1/2"', 1.5],
  ['1.1/2"', 1.5],
  ['1½"', 1.5],
  ['¾', 0.75],
  ['-2 3/4', -2.75],
  ['15/16', 0.9375],
  ['1.234,5', 1234.5],
  ['1,234.5', 1234.5],
  ['1,234', 1.234],
  ['1.234.567', 1_234_567],
  ["1'234.5", 1234.5],
  ['12 %', 12],
  ['%12', 12],
  ['10 sch 40', 10],
  ['+5', null],
  ['1/0', null],
  ['abc', null],
  [' '.repeat(50_000), null],
])('the number %.20j is %j', (cell, number) => expect(parseNumberValue(cell)).toBe(number));

test('what a cell says', () => {
  expect([0.1 + 0.2, 1 / 3, true, '\u00a0a\nb ', null].map(cellText)).toEqual([
    ...['0.3', '0.333333333333', 'TRUE'],
    ...['a\nb', ''],
  ]);
  expect(['—', 'N/A', 'n.a.', '#DIV/0!', '9,05321E+11', ' ', Number.NaN].every(isBlankValue)).toBe(true);
  // Zero and false are answers, so they must not count as blank.
  expect(['0', 'yok', 0, false].some(isBlankValue)).toBe(false);
});

test.each([
  ['accept', ['OK', 'NSD', '✓', 'Kabul', 'a', 'UYGUN', 'OK (Kabul)', 'Uygun / Acceptable', 'Acc.']],
  ['reject', ['NOK', 'n.o.k.', 'Red', 'Ret', 'X', 'Uygun değil', 'Not acceptable', 'Kabul edilmedi']],
  ['reject', ['Kabul değil', 'Kabul edilemez', 'OK değil', 'Uygun görülmedi', 'Reddedildi', 'Başarısız']],
  ['pending', ['Bekliyor', 'P', 'on hold'.slice(3), 'Kabul bekliyor']],
  ['', ['?', '', 'OK - repair', 'redüksiyon', 'Ali', 'ACC/REJ', 'KABUL/RED', 'ACC/-', 'Okunamadı']],
])('verdict %j', (verdict, texts) => expect(texts.map(verdictOf)).toEqual(texts.map(() => verdict)));

test('welding positions', () => {
  expect(['PA', '6gr', 'H-L045', 'PF + PC', '2F/3G'].every(looksLikePosition)).toBe(true);
  expect(['PI', '7G', 'PA PB', ''].some(looksLikePosition)).toBe(false);
});

test('cells may hold delimiters, line breaks and quotes', () => {
  // A quote opens a quoted cell only after blanks, so the one in 8" stays text. The last line
  // break adds no empty row.
  expect(parseDelimited('\ufeffa; "b;""c""\r\nd"e;8"\r\n\r\nf\r', ';')).toEqual([
    ['a', 'b;"c"\r\nde', '8"'],
    [''],
    ['f'],
  ]);
});

// In the second case the comma gives both rows three cells, the semicolon only one row two.
// Without any split the semicolon stays.
test.each([
  ['Kaynak No;Çap\n1;4,5\n2;6,25', ';'],
  ['a,b,c\n1,"2;3",4', ','],
  ['a\tb, c\n1\t2', '\t'],
  ['a|b\n\n1|2', '|'],
  ['Kaynak', ';'],
  ['', ';'],
])('%j is parted by %j', (text, delimiter) => expect(detectDelimiter(text)).toBe(delimiter));

/**
 * One sign becomes one byte, so signs above \xff would be cut to their low byte.
 */
const bytes = (text: string) => Uint8Array.from(text, (sign) => sign.charCodeAt(0));

// A forced encoding goes before the mark, the mark before the count of zeros, which needs four
// bytes.
test.each<[string, Uint8Array, TextEncoding | undefined, TextEncoding, string]>([
  ['old Turkish', bytes('\xc7ap;\xddn\xe7;\xdeantiye;\xfd\x81'), undefined, 'windows-1254', 'Çap;İnç;Şantiye;ı\x81'],
  ['UTF-8', bytes('\xc3\x87ap'), undefined, 'utf-8', 'Çap'],
  ['a mark', bytes('\xef\xbb\xbfa'), undefined, 'utf-8', 'a'],
  ['a mark that is forced to be text', bytes('\xef\xbb\xbfa'), 'windows-1254', 'windows-1254', 'ï»¿a'],
  ['UTF-16 with a mark', bytes('\xfe\xff\0a'), undefined, 'utf-16be', 'a'],
  ['UTF-16 without one', bytes('a\0;\0b\0'), undefined, 'utf-16le', 'a;b'],
  ['too short to tell', bytes('a\0'), undefined, 'utf-8', 'a\0'],
])('bytes of %s', (_, given, forced, encoding, text) => expect(decodeBytes(given, forced)).toEqual({ text, encoding }));
