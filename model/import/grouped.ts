// Lists that write a line or a welder once, above the rows that share it.
import type { ImportKey } from './adapter.ts';
import { cellText } from './cells/cellText.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ParsedTable } from './table.ts';

/** Whether an empty cell of the key means what stands above it. Who has no stamp but a name is another welder. */
export function isGrouped(
  { rows }: ParsedTable,
  mapping: ColumnMapping,
  { fields, relaxed = [] }: ImportKey,
  all: readonly ImportField[],
): boolean {
  const textsOf = (field: string) => {
    const column = mapping[field];
    return column === undefined ? [] : rows.map(({ cells }) => cellText(cells[column]));
  };
  /** On each line of a plant the numbers begin anew: there an empty one repeats the row above only if the line is left out, too. */
  const withLine = (texts: readonly string[]) => {
    const lines = relaxed.flatMap((field) => (mapping[field] === undefined ? [] : [textsOf(field)]));
    if (lines.length === 0 || lines.some((line) => texts.some((text, row) => text === '' && line[row]))) return texts;
    const above = lines.map(() => '');
    return texts.map((text, row) => {
      for (const [at, line] of lines.entries()) above[at] = line[row] || (above[at] ?? '');
      return text && [...above, text].join('\n');
    });
  };
  const isShared = (field: string) => {
    const texts = textsOf(field);
    const filled = (relaxed.includes(field) ? texts : withLine(texts)).filter(Boolean);
    const isOnce = new Set(filled).size === filled.length && filled.length < texts.length && texts[0] !== '';
    if (!isOnce || relaxed.includes(field)) return isOnce;
    const group = all.find(({ key }) => key === field)?.group;
    const others = all.filter((one) => one.group === group && one.key !== field).map(({ key }) => textsOf(key));
    return texts.every(
      (text, row) => text !== '' || others.every((other) => !other[row] || other[row] === other[row - 1]),
    );
  };
  const isWhole = (field: string) => relaxed.includes(field) || textsOf(field).every(Boolean);
  return fields.some(isShared) && fields.every((field) => isWhole(field) || isShared(field));
}
