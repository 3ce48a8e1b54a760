// What the pass table does with a draft of the drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { passRows } from '#model/drawing/passRows.ts';
import type { PasteCounts } from '#model/pasteCounts.ts';
import { newUuid } from '#model/randomId.ts';
import { applyToGroup } from '#model/wps/wpsRowGroups.ts';
import { expandLegacyRows, type RowTextName, rowAfter, syncRows, type WpsRow } from '#model/wps/wpsRows.ts';
import { type PastedBlock, writeCells } from '#ui/kit/entry/pastedCells.ts';
import type { PassLine, RowMode } from './passLines.ts';

/** Types a value into the row, or into every row of the layer. An undo may have taken them meanwhile. */
export function setLineValue(rows: WpsRow[], mode: RowMode, key: string, member: RowTextName, value: string): void {
  const row = mode === 'pass' ? rows.find(({ id }) => id === key) : undefined;
  if (mode === 'layer') applyToGroup(rows, key, member, value);
  else if (row) row[member] = value;
}

/**
 * Writes cells of a spreadsheet from a line on; further lines are further passes. What `read` doesn't know is left out, and
 * so is a name that belongs to the drawing.
 */
export function pasteCells(
  rows: WpsRow[],
  mode: RowMode,
  lines: readonly Pick<PassLine, 'key' | 'shown'>[],
  block: PastedBlock,
  read: (member: string, text: string) => string | undefined,
): PasteCounts {
  return writeCells(block, (place, member, text) => {
    if (!isText(member)) return false;
    const value = read(member, text);
    // A new row has values of the row before it: one of these would pass for a text that can't be read.
    if (place < lines.length ? value === undefined : mode === 'layer') return false;
    while (mode === 'pass' && rows.length <= place) rows.push(rowAfter(rows.at(-1)));
    const line = lines[place] ?? { key: rows[place]?.id ?? '', shown: rows[place] };
    if (member === 'layer' && (mode === 'layer' || line.shown?.pass !== undefined)) return line.shown?.layer === value;
    setLineValue(rows, mode, line.key, member, value ?? '');
    return value !== undefined;
  });
}
const isText = (member: string): member is RowTextName => member !== 'side' && member !== 'heat';

/** The copies follow the last of them. They belong to no pass of the drawing. */
export function duplicateRows(rows: readonly WpsRow[], ids: readonly string[]): WpsRow[] {
  const copied = rows.filter(({ id }) => ids.includes(id));
  const last = rows.findLastIndex(({ id }) => ids.includes(id));
  const copies = copied.map(({ pass: _, layerIdx: __, fromTest: ___, ...row }) => ({ ...row, id: newUuid() }));
  return rows.toSpliced(last + 1, 0, ...copies);
}

/** One row for each pass of the drawing. */
export function rowsFromPasses({ wps, objects, settings }: DrawingDocument): void {
  const prefix = settings.passPrefix;
  wps.rows = syncRows(expandLegacyRows(wps.rows, prefix), passRows(objects, prefix));
}

const SEVERAL_PASSES = /\d[-–—,].*\d/;

/** Older drawings have rows for several passes: "2–3". */
export const hasLegacyRows = (rows: readonly WpsRow[]): boolean =>
  rows.some(({ pass, layer }) => pass === undefined && SEVERAL_PASSES.test(layer));
