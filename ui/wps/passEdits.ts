// What the pass table does with a draft of the drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { passRows } from '#model/drawing/passRows.ts';
import { newUuid } from '#model/randomId.ts';
import { applyToGroup } from '#model/wps/wpsRowGroups.ts';
import { expandLegacyRows, type RowTextName, syncRows, type WpsRow } from '#model/wps/wpsRows.ts';
import type { RowMode } from './passLines.ts';

/** Types a value into the row, or into every row of the layer. An undo may have taken them meanwhile. */
export function setLineValue(rows: WpsRow[], mode: RowMode, key: string, member: RowTextName, value: string): void {
  const row = mode === 'pass' ? rows.find(({ id }) => id === key) : undefined;
  if (mode === 'layer') applyToGroup(rows, key, member, value);
  else if (row) row[member] = value;
}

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
