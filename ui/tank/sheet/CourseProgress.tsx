/*
 * Draws the progress table of the sheet from the dashboard rows of the tank. The row height and
 * letter size are worked out first from the room and the number of parts, and they decide how many
 * rows fit. Each row then becomes six texts, set in the same columns as the header; rows beyond
 * the room are left out from the end.
 */
import type { Language } from '#model/language.ts';
import { inPercent } from '#model/rounding.ts';
import type { DashboardRow } from '#model/tank/dashboard/progressRow.ts';
import { tankDashboard } from '#model/tank/dashboard/tankDashboard.ts';
import { ERECTION_LABEL } from '#model/tank/erection/erectionUnits.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { DrawingProps } from './ShellDrawing.tsx';
import { TEXTS } from './texts.ts';
import { mm, Writing } from './Writing.tsx';

/** Where the columns begin, as shares of the width. */
const COLUMNS = [0, 0.2, 0.42, 0.56, 0.72, 0.87];

/**
 * A dash means that nothing is planned, as against 0/5, where nothing is done yet.
 */
const shared = (done: number, planned: number): string => (planned === 0 ? '—' : `${done}/${planned}`);

/**
 * The order must match `COLUMNS` and the header cells, since a cell finds its column by its index
 * alone.
 */
const cellsOf = (row: DashboardRow, language: Language): string[] => [
  row.label[language],
  row.erection ? ERECTION_LABEL[row.erection][language] : '',
  inPercent(row.welded, language),
  shared(row.ndtDone, row.ndtRequired),
  row.rtPlan === 0 ? '—' : `${row.rtPlan}/${row.rtTaken}`,
  row.approvals === 0 ? '—' : `${row.approvals}`,
];

/** A row for each part of the tank, as many as there is room for. */
export function CourseProgress({ model, sheet: { progress, minFont } }: DrawingProps) {
  const text = useTexts(TEXTS).progress;
  const language = useLanguage();
  const { byUnit } = tankDashboard(model);
  const { x, y, w, h } = progress;
  // The header counts as one more row. With h = 50, 20 rows would get 42 / 21 = 2, but a `minFont`
  // of 1.8 keeps them at 3.15.
  const height = Math.max(1.75 * minFont, Math.min(4.2, (h - 8) / (byUnit.length + 1)));
  const size = Math.max(minFont, Math.min(2.6, 0.58 * height));
  // One line goes to the header: 50 / 3.15 gives 15 lines, so 14 rows. The tiny addend keeps a row
  // that fits exactly from being lost to rounding.
  const rows = byUnit.slice(0, Math.floor(h / height + 1e-6) - 1);
  const line = (cells: readonly string[], at: number, weight?: number) =>
    cells.map((cell, column) => (
      <Writing
        // biome-ignore lint/suspicious/noArrayIndexKey: a column is nothing but its place
        key={column}
        {...{ x: x + (COLUMNS[column] ?? 0) * w + 0.6, y: y + height * (at + 0.7), text: cell, size }}
        {...(weight && { weight })}
      />
    ));
  return (
    <>
      <Writing x={x} y={y - 1.5} text={text.title} size={2.6} weight={700} />
      {line([text.part, text.erection, text.weld, 'NDT', text.films, '3P'], 0, 700)}
      <path d={`M${mm(x)} ${mm(y + height)}h${mm(w)}`} stroke="#000" strokeWidth={0.2} />
      {rows.map((row, at) => (
        <g key={row.id}>
          {at % 2 === 1 && (
            <rect x={mm(x)} y={mm(y + height * (at + 1))} width={mm(w)} height={mm(height)} fill="#f4f6f8" />
          )}
          {line(cellsOf(row, language), at + 1)}
        </g>
      ))}
    </>
  );
}
