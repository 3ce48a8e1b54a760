import { foldName } from '../cells/words.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';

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
