// What the columns that fill no field tell of a certificate: that its test was failed, or until when it is valid.
import { oncePerText } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import type { RowValues } from '../adapter.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { testVerdict } from '../cells/verdicts.ts';
import { type ColumnMapping, freeColumns } from '../mapping.ts';
import { type ParsedColumn, type ParsedTable, textsIn } from '../table.ts';
import { readChoice } from './choices.ts';

const END = /\b(?:expir\w*|valid|validity|until|bitis\w*|gecerli\w*|son kullanma)\b/;
/** The day on which it began, or the end of something else. */
const NO_END =
  /from|start|since|baslang|itibar|onay|confirm|passport|pasaport|vis[ae]|vize|medical|saglik|eye|kimlik|kart|card/;

/** Whether the texts of a column are verdicts, some of them on those who have failed. */
function tellsFailures(table: ParsedTable, { index }: ParsedColumn): boolean {
  const verdicts = textsIn(table, index).map(testVerdict);
  return verdicts.includes('reject') && verdicts.filter(Boolean).length >= 0.7 * verdicts.length;
}

/**
 * `failed` is the verdict that speaks against a certificate, `untold` says that its test has no result yet, `remark` is a text
 * that may speak against it, `validUntil` the day on which it ends. "Suspended …" under any header is its status.
 */
export function otherColumns(mapping: ColumnMapping, table: ParsedTable): (cells: readonly CellValue[]) => RowValues {
  const { notes: _, certNotes: __, ...others } = mapping;
  const free = freeColumns(table, others);
  const ends = free.filter(({ raw }) => END.test(fold(raw)) && !NO_END.test(fold(raw)));
  const verdicts = free.filter((column) => tellsFailures(table, column));
  const texts = free.filter((column) => !verdicts.includes(column));
  const isAgainst = oncePerText(
    (text) => testVerdict(text) === 'reject' || ['suspended', 'expired'].includes(readChoice('status', text) ?? ''),
  );
  return (cells) => {
    const against = (columns: readonly ParsedColumn[]) =>
      columns.map(({ index }) => cellText(cells[index])).find(isAgainst);
    const [failed, remark] = [against(verdicts), against(texts)];
    const validUntil = ends
      .flatMap(({ index }) => parseDateValue(cells[index]) || [])
      .sort()
      .at(-1);
    const isUntold = mapping.testResult !== undefined && isBlankValue(cells[mapping.testResult]);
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
