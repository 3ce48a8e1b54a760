// A mapping as it is kept for the next list of the same layout.
import { foldName } from './cells/words.ts';
import type { ImportField } from './headers/importField.ts';
import { type ColumnMapping, mappedFields } from './mapping.ts';
import type { ImportOptions } from './plan.ts';
import type { ParsedColumn, TableSettings } from './table.ts';

export interface SavedMapping {
  /** The column, by its name, of each field. */
  fields: Record<string, string>;
  keyId: string;
  settings: TableSettings;
  options: ImportOptions;
  /** ISO 8601, UTC. */
  savedAt: string;
}

/** The same for all tables with these headers, whatever their order. */
export function headerSignature(columns: readonly ParsedColumn[]): string {
  const names = [...new Set(columns.map(({ raw }) => foldName(raw)).filter(Boolean))].sort();
  return `${names.length}-${djb2(names.join('|')).toString(36)}`;
}

function djb2(text: string): number {
  let hash = 5381;
  for (let at = 0; at < text.length; at++) hash = (Math.imul(hash, 33) + text.charCodeAt(at)) >>> 0;
  return hash;
}

const colKey = ({ raw, name, letter }: ParsedColumn): string => (raw === '' ? `#${letter}` : foldName(name));

export function serializeMapping(
  mapping: ColumnMapping,
  columns: readonly ParsedColumn[],
  rest: Pick<SavedMapping, 'keyId' | 'settings' | 'options'>,
): SavedMapping {
  const fields = mappedFields(mapping).flatMap((field) => {
    const column = columns.find(({ index }) => index === mapping[field]);
    return column ? [[field, colKey(column)]] : [];
  });
  return { fields: Object.fromEntries(fields), ...rest, savedAt: new Date().toISOString() };
}

/** What of it this table and these fields still have. */
export function restoreMapping(
  saved: Pick<SavedMapping, 'fields'>,
  columns: readonly ParsedColumn[],
  fields: readonly ImportField[],
): ColumnMapping {
  const open = new Set(columns);
  const found = Object.entries(saved.fields).flatMap(([field, key]) => {
    const column = [...open].find((column) => colKey(column) === key);
    if (!column || !fields.some((known) => known.key === field)) return [];
    open.delete(column);
    return [[field, column.index]];
  });
  return Object.fromEntries(found);
}
