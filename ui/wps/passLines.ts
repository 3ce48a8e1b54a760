// The lines of the pass table: a row each, or the rows of a layer merged into one.
import { groupRows } from '#model/wps/wpsRowGroups.ts';
import type { WpsRow } from '#model/wps/wpsRows.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { sameFindings } from '#ui/findings/sameFindings.ts';

export type RowMode = 'pass' | 'layer';

export interface PassLine {
  /** The id of the row, or the key of its layer. */
  key: string;
  /** What the line shows. */
  shown: WpsRow;
  /** What it stands for. */
  rows: readonly WpsRow[];
  findings: readonly Finding[];
}

const NONE: readonly Finding[] = [];

export function passLines(
  rows: readonly WpsRow[],
  mode: RowMode,
  prefix: string | undefined,
  findings: readonly Finding[],
): PassLine[] {
  const byRow = Map.groupBy(findings, ({ rowId }) => rowId);
  if (mode === 'pass')
    return rows.map((row) => ({ key: row.id, shown: row, rows: [row], findings: byRow.get(row.id) ?? NONE }));
  return groupRows(rows, prefix).map(({ key, merged, rows }) => ({
    key,
    shown: merged,
    rows,
    findings: rows.flatMap(({ id }) => byRow.get(id) ?? NONE),
  }));
}

/** Whether the reader sees no difference, so that the line need not be drawn again. */
export const sameLine = (before: PassLine, after: PassLine): boolean =>
  before.key === after.key &&
  before.shown.layer === after.shown.layer &&
  before.rows.length === after.rows.length &&
  before.rows.every((row, at) => row === after.rows[at]) &&
  sameFindings(before.findings, after.findings);
