// What the columns that fill no field tell of a certificate: that its test was failed, or until when it is valid.
import { oncePerText } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import type { RowValues } from '../adapter.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { testVerdict } from '../cells/verdicts.ts';
import type { ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';
import { readChoice } from './choices.ts';

const END = /\b(?:expir\w*|valid|validity|until|bitis\w*|gecerli\w*|son kullanma)\b/;
/** The day on which it began, or the end of something else. */
const NO_END =
  /from|start|since|baslang|itibar|onay|confirm|passport|pasaport|vis[ae]|vize|medical|saglik|eye|kimlik|kart|card/;
const NOTES = ['notes', 'certNotes'];

/** Whether the texts of a column are verdicts, some of them on those who have failed. */
export function tellsFailures({ rows }: Pick<ParsedTable, 'rows'>, column: number): boolean {
  const verdicts = rows.flatMap(({ cells }) =>
    isBlankValue(cells[column]) ? [] : testVerdict(cellText(cells[column])),
  );
  return verdicts.includes('reject') && verdicts.filter(Boolean).length >= 0.7 * verdicts.length;
}

const leafOf = (header: string) => header.slice(header.lastIndexOf('›') + 1).trim();

/**
 * `failed` is the verdict that speaks against a certificate, `untold` says that its test has no result yet, `remark` is a text
 * that may speak against it, `validUntil` the day on which it ends. "Suspended …" under any header is its status.
 */
export function aside(mapping: ColumnMapping, table: ParsedTable): (cells: readonly CellValue[]) => RowValues {
  const taken = new Set(Object.entries(mapping).flatMap(([field, column]) => (NOTES.includes(field) ? [] : column)));
  const left = table.columns.filter(({ index }) => !taken.has(index));
  const ends = left.filter(({ raw }) => END.test(fold(raw)) && !NO_END.test(fold(raw)));
  // Who has passed at once has nothing under the second test.
  const result = table.columns.find(({ index }) => index === mapping.testResult);
  const results = table.columns.filter(({ raw }) => result && leafOf(raw) === leafOf(result.raw));
  const [verdicts, texts] = [true, false].map((isVerdict) =>
    left.filter(({ index }) => tellsFailures(table, index) === isVerdict),
  );
  const isAgainst = oncePerText(
    (text) => testVerdict(text) === 'reject' || ['suspended', 'expired'].includes(readChoice('status', text) ?? ''),
  );
  return (cells) => {
    const against = (columns = left) => columns.map(({ index }) => cellText(cells[index])).find(isAgainst);
    const validUntil = ends
      .flatMap(({ index }) => parseDateValue(cells[index]) || [])
      .sort()
      .at(-1);
    const [failed, remark] = [against(verdicts), against(texts)];
    const isUntold = results.length > 0 && results.every(({ index }) => isBlankValue(cells[index]));
    const [word = ''] = remark?.split(' ', 1) ?? [];
    const status = mapping.status === undefined ? readChoice('status', word) : undefined;
    return {
      ...(validUntil && { validUntil }),
      ...(failed && { failed }),
      ...(isUntold && { untold: 'yes' }),
      ...(status ? { status } : remark && { remark }),
    };
  };
}
