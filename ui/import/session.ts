// What the wizard knows of a file: its table, and which column fills which field. Each choice makes a new one.
import type { ImportAdapter } from '#model/import/adapter.ts';
import { isEmptyCell } from '#model/import/cells/cellText.ts';
import { dayOrderOf } from '#model/import/dayOrder.ts';
import { isGrouped } from '#model/import/grouped.ts';
import { detectDataRow } from '#model/import/headers/detectDataRow.ts';
import type { ImportField } from '#model/import/headers/importField.ts';
import {
  type ColumnMapping,
  defaultKey,
  keyUsable,
  mappedFields,
  missingRequired,
  suggestMapping,
} from '#model/import/mapping.ts';
import { DEFAULT_PLAN, type ImportOptions } from '#model/import/plan.ts';
import { headerSignature, restoreMapping } from '#model/import/savedMapping.ts';
import {
  detectSettings,
  extractTable,
  type ImportSheet,
  type ParsedTable,
  pickSheet,
  type TableSettings,
} from '#model/import/table.ts';
import type { ImportFile } from './importFile.ts';
import { type KeptMapping, loadSavedMapping } from './savedMappings.ts';

/** What the steps before the preview need to know of the records. */
export type Target = Pick<ImportAdapter<object, unknown, unknown>, 'id' | 'fields' | 'exportOnly' | 'settled' | 'keys'>;

export interface ImportSession {
  file: ImportFile;
  sheetIndex: number;
  settings: TableSettings;
  table: ParsedTable;
  /** The signature of its header. */
  signature: string;
  mapping: ColumnMapping;
  /** The mapping is that of an earlier import. */
  restored: boolean;
  keyId: string;
  options: ImportOptions;
}

const NO_SHEET: ImportSheet = { name: '', grid: [] };
export const sheetOf = ({ file, sheetIndex }: Pick<ImportSession, 'file' | 'sheetIndex'>): ImportSheet =>
  file.sheets[sheetIndex] ?? NO_SHEET;

const hasData = ({ grid }: ImportSheet) => grid.some((row) => row.some((cell) => !isEmptyCell(cell)));

/** Null when there is nothing in the file. */
export function openLoaded(file: ImportFile, target: Target): ImportSession | null {
  if (!file.sheets.some(hasData)) return null;
  return openSheet(file, pickSheet(file.sheets, target.fields), target, true);
}

/** Its header is looked for. With `asBefore`, what is hidden counts as it did in the last file of this layout. */
export function openSheet(file: ImportFile, sheetIndex: number, target: Target, asBefore = false): ImportSession {
  const sheet = sheetOf({ file, sheetIndex });
  const settings = detectSettings(sheet.grid, target.fields);
  const session = withTable({ file, sheetIndex }, settings);
  const saved = asBefore && loadSavedMapping(target.id, session.signature);
  return mapped(saved ? withTable(session, { ...settings, ...saved.settings }) : session, target);
}

type WithTable = Pick<ImportSession, 'file' | 'sheetIndex' | 'settings' | 'table' | 'signature'>;

function withTable(of: Pick<ImportSession, 'file' | 'sheetIndex'>, settings: TableSettings): WithTable {
  const sheet = sheetOf(of);
  const table = extractTable(sheet.grid, settings, sheet);
  return { ...of, settings, table, signature: headerSignature(table.columns) };
}

/** The mapping stays as long as the header does. */
export function changeSettings(session: ImportSession, settings: TableSettings, target: Target): ImportSession {
  const next = { ...session, ...withTable(session, settings) };
  const { headerRow, headerRows } = session.settings;
  const isSame =
    next.signature === session.signature && headerRow === settings.headerRow && headerRows === settings.headerRows;
  return isSame ? next : mapped(next, target);
}

export function changeHeader(
  session: ImportSession,
  header: Pick<TableSettings, 'headerRow' | 'headerRows'>,
  target: Target,
): ImportSession {
  const dataRow =
    header.headerRows === 0 ? header.headerRow : detectDataRow(sheetOf(session).grid, header, target.fields);
  return changeSettings(session, { ...session.settings, ...header, dataRow }, target);
}

/** The columns as they were mapped before, else as the headers tell. */
function mapped(of: WithTable, target: Target): ImportSession {
  const { table, signature } = of;
  const saved = loadSavedMapping(target.id, signature);
  const known = saved ? restoreMapping(saved, table.columns, target.fields) : {};
  const restored = mappedFields(known).length > 0;
  const mapping = restored ? known : suggestMapping(table, target);
  const savedKey = target.keys.find(({ id }) => id === saved?.keyId);
  const key = savedKey && keyUsable(savedKey, mapping) ? savedKey : defaultKey(target.keys, mapping, table);
  const options = {
    ...DEFAULT_PLAN,
    ...saved?.options,
    ...(key && isGrouped(table, mapping, key, target.fields) && { fillDownKeys: true }),
    parse: parseOptions(saved, table, mapping, target.fields),
  };
  return { ...of, mapping, restored, options, keyId: (key ?? target.keys[0]).id };
}

function parseOptions(
  saved: KeptMapping | undefined,
  table: ParsedTable,
  mapping: ColumnMapping,
  fields: readonly ImportField[],
): ImportOptions['parse'] {
  const dateOrder = saved?.options.parse.dateOrder ?? dayOrderOf(table, mapping, fields);
  return { ...DEFAULT_PLAN.parse, ...(dateOrder && { dateOrder }) };
}

/** Who maps by hand has no use for the note that the mapping is an old one. */
export function changeMapping(session: ImportSession, mapping: ColumnMapping, { keys }: Target): ImportSession {
  const key = keys.find(({ id }) => id === session.keyId);
  const usable = key && keyUsable(key, mapping) ? key : defaultKey(keys, mapping, session.table);
  return { ...session, mapping, restored: false, keyId: usable?.id ?? session.keyId };
}

export const STEPS = ['file', 'table', 'map', 'preview'] as const;

/** The last step that can be gone to. */
export function reachable(session: ImportSession | null, { fields, keys }: Target): number {
  if (!session) return 0;
  const { table, mapping, keyId } = session;
  if (table.columns.length === 0 || table.rows.length === 0) return 1;
  const key = keys.find(({ id }) => id === keyId);
  return missingRequired(fields, mapping).length === 0 && key && keyUsable(key, mapping) ? 3 : 2;
}
