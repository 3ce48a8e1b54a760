// Where a header alone doesn't tell what a column of a list of welders is, its cells and the other columns do.
import { foldName } from '../cells/words.ts';
import { rivalIn } from '../doubts.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';

/** The register's own list of welders counts their certificates. */
const COUNTED = ['durumenkotu', 'statusworst'];
const NOTES = ['not', 'notes'];

/** In a list of certificates a bare "Not" is that of the certificate. */
export function settled(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const headed = (names: readonly string[]) => columns.find(({ raw }) => names.includes(foldName(raw)));
  if (headed(COUNTED)) return assign(assign(mapping, 'certNo', null), 'status', null);
  const note = headed(NOTES);
  const isOfCertificate = mapping.certNo !== undefined && mapping.certNotes === undefined;
  return note && isOfCertificate ? assign(mapping, 'certNotes', note.index) : mapping;
}

const OF_WELDERS = /kaynakci|welder|operat|damga|stamp|muhur|sembol|symbol/;

/** A number of the personnel office is none that stands on welds. */
export const doubts = (mapping: ColumnMapping, table: ParsedTable) => ({ stamp: rivalIn(table, mapping, OF_WELDERS) });
