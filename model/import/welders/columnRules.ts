// Where a header alone doesn't tell what a column of a list of welders is, its cells and the other columns do.
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import type { ColumnDoubts } from '../adapter.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { leadingProcess, looksLikeProcess } from '../cells/processes.ts';
import { looksLikeStamp } from '../cells/stamps.ts';
import { foldName } from '../cells/words.ts';
import { rivalOf } from '../doubts.ts';
import { headerScores } from '../headers/headerScores.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';
import { tellsFailures } from './otherColumns.ts';
import { WELDER_FIELDS } from './welderFields.ts';

/** The register's own list of welders counts their certificates. */
const COUNTED = ['durumenkotu', 'statusworst'];
const NOTES = ['not', 'notes'];

export function settled(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const headed = (...names: string[]) => table.columns.filter(({ raw }) => names.includes(foldName(raw)));
  if (headed(...COUNTED).length > 0) return assign(assign(mapping, 'certNo', null), 'status', null);
  const [note] = headed(...NOTES);
  const isOfOne = mapping.certNo !== undefined && mapping.certNotes === undefined;
  const next = note && isOfOne ? assign(mapping, 'certNotes', note.index) : mapping;
  return withFailures(withCertificate(next, table), table);
}

const OF_CERTIFICATE_NO = /sertifika|certificate|\b(cert|belge\w*|wpq\w*|wqt|ticket)\b/;
const OF_PROCESS = /pros|yontem|metod|method|\b(?:kaynak|weld|welding)\b/;
/** What else a list tells of certificates. */
const NO_NUMBER =
  /tarih|date|bitis|expir|valid|gecer|tip|type|tur|aded|count|sayi|status|durum|\bby\b|veren|kurul|body/;

/** Without a number and a process no certificate comes of a row. So a column that may be one of them is proposed. */
function withCertificate(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  if (mapping.certNo !== undefined || mapping.process !== undefined) return mapping;
  const taken = new Set(Object.values(mapping));
  const found = (header: RegExp, isOne: (text: string) => boolean) =>
    columns.find(({ raw, index }) => {
      const texts = rows.flatMap(({ cells }) => (isBlankValue(cells[index]) ? [] : cellText(cells[index])));
      const isMeant = header.test(fold(raw)) && !NO_NUMBER.test(fold(raw));
      return !taken.has(index) && isMeant && texts.length > 0 && texts.every(isOne);
    });
  const isProcess = (text: string) => looksLikeProcess(leadingProcess(text));
  const process = found(OF_PROCESS, isProcess) ?? found(/\p{L}/u, (text) => /[ ]/.test(text) && isProcess(text));
  const certNo = found(OF_CERTIFICATE_NO, (text) => /\d/.test(text) && parseDateValue(text) === '');
  const next = process ? assign(mapping, 'process', process.index) : mapping;
  return certNo ? assign(next, 'certNo', certNo.index) : next;
}

const UNCLEAR: Bilingual = {
  tr: 'başlık tanınmadı; sertifikanın bu olduğu tahmin edildi',
  en: 'the header is not known; it was guessed that this is the certificate’s',
};

const OF_WELDERS = /kaynakci|welder|operat|damga|stamp|muhur|sembol|symbol/;
const isShortStamp = (text: string) => text.length <= 12 && looksLikeStamp(text);

export function doubts(mapping: ColumnMapping, table: ParsedTable): ColumnDoubts {
  const { columns } = table;
  const isGuessed = (field: string) => {
    const column = columns.find(({ index }) => index === mapping[field]);
    const place = WELDER_FIELDS.findIndex(({ key }) => key === field);
    return column !== undefined && !headerScores(column.raw, WELDER_FIELDS).has(place);
  };
  const guessed = ['certNo', 'process'].filter(isGuessed).map((field) => [field, UNCLEAR]);
  return { ...rivalOf('stamp', OF_WELDERS, isShortStamp, mapping, table), ...Object.fromEntries(guessed) };
}

/** Where somebody has failed in a test, its column tells whether there is a certificate; of several, the last one. */
function withFailures(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const { columns } = table;
  const taken = new Set(Object.values(mapping));
  const failed = columns.findLast(({ index }) => !taken.has(index) && tellsFailures(table, index));
  return failed && mapping.testResult === undefined ? assign(mapping, 'testResult', failed.index) : mapping;
}
