// Where a header alone doesn't tell what a column of a list of welders is, its cells and the other columns do.
import { fold } from '#model/search.ts';
import { parseDateValue } from '../cells/dates.ts';
import { foldName } from '../cells/words.ts';
import { assign, type ColumnMapping, freeColumns } from '../mapping.ts';
import { type ParsedTable, textsIn } from '../table.ts';

/** The register's own list of welders counts their certificates. */
const COUNTED = ['durumenkotu', 'statusworst'];
/** Its list of confirmations says until when each of them holds. */
const CONFIRMED = ['6ay', '6months'];
const NOTES = ['not', 'notes'];

/** In a list of certificates a bare "Not" is that of the certificate, and in one of confirmations no day is that of a test. */
export function settled(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const headed = (names: readonly string[]) => columns.find(({ raw }) => names.includes(foldName(raw)));
  if (headed(COUNTED)) return assign(assign(mapping, 'certNo', null), 'status', null);
  if (headed(CONFIRMED)) return assign(assign(mapping, 'examiner', null), 'lastConfirm', mapping.testDate ?? null);
  const note = headed(NOTES);
  const isOfCertificate = mapping.certNo !== undefined && mapping.certNotes === undefined;
  return note && isOfCertificate ? assign(mapping, 'certNotes', note.index) : mapping;
}

const OF_WELDERS = /kaynakci|welder|operat|damga|stamp|muhur|sembol|symbol/;

/**
 * A number of the personnel office is none that stands on welds. The stamps may be in another column that is named after welders
 * and hardly repeats a value.
 */
export function doubts(mapping: ColumnMapping, table: ParsedTable) {
  const stamp = freeColumns(table, mapping).find(({ raw, index }) => {
    const texts = OF_WELDERS.test(fold(raw)) ? textsIn(table, index) : [];
    const isNumbering = texts.length > 1 && new Set(texts).size > 0.8 * texts.length;
    return isNumbering && texts.every((text) => /\d/.test(text) && parseDateValue(text) === '');
  });
  return { stamp };
}
