// A file that is brought in: a workbook, or a text table of any encoding. Its first bytes tell which, not its name.
import { decodeBytes, type TextEncoding } from '#model/import/cells/decodeBytes.ts';
import { textToGrid } from '#model/import/cells/textTable.ts';
import type { ImportSheet } from '#model/import/table.ts';
import { readXlsxSheets } from '#ui/workbook/xlsx.ts';

export interface ImportFile {
  name: string;
  /** In the workbook's order; a text has one. */
  sheets: readonly ImportSheet[];
  /** What a text was read from, and how. */
  text?: { bytes: Uint8Array; encoding: TextEncoding; delimiter: string };
}

/** The endings that the system's dialog accepts. */
export const IMPORT_ACCEPT = '.xlsx,.xlsm,.xls,.csv,.txt,.tsv';

export class ImportFileError extends Error {
  readonly code: 'read' | 'empty' | 'xls';

  constructor(code: ImportFileError['code'], cause?: unknown) {
    super(code, { cause });
    this.code = code;
  }
}

const WORKBOOK = /^(xlsx|xlsm|xltx|xls)?$/;
const beginsWith = (bytes: Uint8Array, ...first: number[]) => first.every((byte, at) => bytes[at] === byte);
const isZip = (bytes: Uint8Array) => beginsWith(bytes, 0x50, 0x4b);
/** The container of old workbooks, and of new ones with a password. */
const isOle = (bytes: Uint8Array) => beginsWith(bytes, 0xd0, 0xcf, 0x11, 0xe0);
/** A picture, say, or a PDF. UTF-16 has zeros too, but none is left once it is decoded. */
const isBinary = (bytes: Uint8Array) => bytes.includes(0) && decodeBytes(bytes).text.includes('\0');

export async function readImportFile(file: Pick<File, 'name' | 'arrayBuffer'>): Promise<ImportFile> {
  const { name } = file;
  const read = (error: unknown): never => {
    throw new ImportFileError('read', error);
  };
  const bytes = new Uint8Array(await file.arrayBuffer().catch(read));
  if (bytes.length === 0) throw new ImportFileError('empty');
  const ending = /\.([^.]*)$/.exec(name.toLowerCase())?.[1] ?? '';
  if (isOle(bytes)) throw new ImportFileError(/^xls[xm]$/.test(ending) ? 'read' : 'xls');
  if (!isZip(bytes)) {
    if (isBinary(bytes)) throw new ImportFileError('read');
    return parseText(name, bytes);
  }
  if (!WORKBOOK.test(ending)) throw new ImportFileError('read');
  return { name, sheets: await readXlsxSheets(bytes).catch(read) };
}

/** What is not given is found out. */
export function parseText(name: string, bytes: Uint8Array, encoding?: TextEncoding, delimiter?: string): ImportFile {
  const decoded = decodeBytes(bytes, encoding);
  const { grid, delimiter: used } = textToGrid(decoded.text, delimiter);
  return {
    name,
    sheets: [{ name: baseName(name), grid }],
    text: { bytes, encoding: decoded.encoding, delimiter: used },
  };
}

/** Without its last ending. */
export const baseName = (name: string): string => name.replace(/\.[^.]*$/, '');
