// ASME IX, Table QW-461.9: the positions that a welder's test covers.
import { workedCitation } from '#model/citation.ts';
import type { Cited } from '../citedRange.ts';
import type { PositionLetter } from '../codes/positionCodes.ts';
import { asmeLetters, testPos } from '../codes/positionNames.ts';
import { QW461_9 } from './clauses.ts';

interface Row {
  /** Groove welds in plate, and in pipe over 24 in. (610 mm). */
  groovePlate: readonly PositionLetter[];
  /** Groove welds in pipe of 24 in. (610 mm) and under. */
  groovePipe: readonly PositionLetter[];
  fillet: readonly PositionLetter[];
}
export interface AsmePositionCoverage extends Row, Cited {
  notes: readonly string[];
}

type PrintedRow = [groovePlate: string, groovePipe: string, fillet: string];
const letters = (printed: string) => [...printed] as PositionLetter[];

const table = (rows: Record<string, PrintedRow>): Readonly<Record<string, Row>> =>
  Object.fromEntries(
    Object.entries(rows).map(([test, [groovePlate, groovePipe, fillet]]) => [
      test,
      { groovePlate: letters(groovePlate), groovePipe: letters(groovePipe), fillet: letters(fillet) },
    ]),
  );

// biome-ignore format: one line is one printed row
const PLATE_GROOVE = table({
  '1G':       ['F',    'F',  'FH'],
  '2G':       ['FH',   'FH', 'FH'],
  '3G':       ['FV',   'F',  'FHV'],
  '4G':       ['FO',   'F',  'FHO'],
  '3G+4G':    ['FVO',  'F',  'FHVO'],
  '2G+3G+4G': ['FHVO', 'FH', 'FHVO'],
});
// biome-ignore format: one line is one printed row
const PLATE_FILLET = table({
  '1F':       ['', '', 'F'],
  '2F':       ['', '', 'FH'],
  '3F':       ['', '', 'FHV'],
  '4F':       ['', '', 'FHO'],
  '3F+4F':    ['', '', 'FHVO'],
});
// biome-ignore format: one line is one printed row
const PIPE_GROOVE = table({
  '1G':       ['F',    'F',    'FH'],
  '2G':       ['FH',   'FH',   'FH'],
  '5G':       ['FVO',  'FVO',  'FHVO'],
  '6G':       ['FHVO', 'FHVO', 'FHVO'],
  '2G+5G':    ['FHVO', 'FHVO', 'FHVO'],
});
// biome-ignore format: one line is one printed row
const PIPE_FILLET = table({
  '1F':       ['', '', 'F'],
  '2F':       ['', '', 'FH'],
  '2FR':      ['', '', 'FH'],
  '4F':       ['', '', 'FHO'],
  '5F':       ['', '', 'FHVO'],
});

const NOTE_3 = {
  name: 'Note 3',
  tr: 'Not 3: boru için dış çap 2 7/8 in. (73 mm) ve üzeri',
  en: 'Note 3: for pipe, outside diameter 2 7/8 in. (73 mm) and over',
};
const NOTE_4 = {
  name: 'Note 4',
  tr: "Not 4: çap sınırları QW-452.3, QW-452.4 ve QW-452.6'ya göredir",
  en: 'Note 4: diameter limits per QW-452.3, QW-452.4 and QW-452.6',
};

const TESTS = {
  'plate-groove': { rows: PLATE_GROOVE, note: NOTE_3, tr: 'plaka oluk testi', en: 'plate groove test' },
  'plate-fillet': { rows: PLATE_FILLET, note: NOTE_3, tr: 'plaka köşe testi', en: 'plate fillet test' },
  'pipe-groove': { rows: PIPE_GROOVE, note: NOTE_4, tr: 'boru oluk testi', en: 'pipe groove test' },
  'pipe-fillet': { rows: PIPE_FILLET, note: NOTE_4, tr: 'boru köşe testi', en: 'pipe fillet test' },
};
export type AsmeTest = keyof typeof TESTS;

/** A position in the way the rows are named: "4g and 3g" is "3G+4G". A slash is no separator here. */
const rowName = (position: string): string =>
  position
    .toUpperCase()
    .replace(/\s/g, '')
    .split(/AND|[&,+]/)
    .filter(Boolean)
    .sort()
    .join('+');

/** What a test position like "3G" or "3G + 4G" covers; none when the table has no such test. */
export function qw4619Positions(position: string, test: AsmeTest): AsmePositionCoverage | null {
  const { rows, note } = TESTS[test];
  const name = rowName(position);
  const row = rows[name];
  return row === undefined ? null : { ...row, notes: [note.name], citation: () => citationOf(name, row, test) };
}

function citationOf(name: string, { groovePlate, groovePipe, fillet }: Row, test: AsmeTest) {
  const { tr, en, note } = TESTS[test];
  return workedCitation(
    QW461_9,
    { tr: `${tr}, ${testPos(name, 'tr')} satırı`, en: `${en}, row ${testPos(name, 'en')}` },
    {
      tr: `Kapsanan pozisyonlar: oluk kaynağı, plaka ve 24 in. (610 mm) üstü boru → ${asmeLetters(groovePlate, 'tr')}; oluk kaynağı, 24 in. (610 mm) ve altı boru → ${asmeLetters(groovePipe, 'tr')}; köşe kaynağı → ${asmeLetters(fillet, 'tr')}`,
      en: `Positions qualified: groove welds, plate and pipe over 24 in. (610 mm) → ${asmeLetters(groovePlate, 'en')}; groove welds, pipe 24 in. (610 mm) and under → ${asmeLetters(groovePipe, 'en')}; fillet welds → ${asmeLetters(fillet, 'en')}`,
    },
    note,
  );
}
