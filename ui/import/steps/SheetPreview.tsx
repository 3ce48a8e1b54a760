/*
 * Draws a window of the sheet around its header and marks what each row counts as under the
 * current settings. The window is cut from the raw grid, not from the parsed table, so rows that
 * the table leaves out stay visible; the table only tells which rows were taken as data. Clicking
 * a row number reports that row to the parent, which changes the session, and the new session
 * comes back as a prop and recolours the rows. Nothing is kept in state here.
 */
import type { MouseEvent } from 'react';
import { cellText } from '#model/import/cells/cellText.ts';
import { colLetter } from '#model/import/headers/headerText.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { type ImportSession, sheetOf } from '../session.ts';
import styles from './SheetPreview.module.css';
import { withDays } from './shownText.ts';
import { TABLE_TEXTS } from './texts.ts';

/**
 * At most 60 × 30 cells are drawn, however large the sheet is.
 */
const [PREVIEW_ROWS, PREVIEW_COLS] = [60, 30];
/** Rows above the header that are shown. */
const ABOVE = 5;
/** The length in characters from which on a text is cut; its tooltip says all. */
const CUT = 18;

interface SheetPreviewProps {
  session: ImportSession;
  /**
   * Gets the row number counted from 1, as it is shown, not the index in the grid.
   */
  onHeader(row: number): void;
  onData(row: number): void;
}

/** The sheet around its header, as it stands in the file. */
export function SheetPreview({ session, onHeader, onData }: SheetPreviewProps) {
  const text = useTexts(TABLE_TEXTS);
  const language = useLanguage();
  const { table, settings } = session;
  const { headerRow, headerRows, dataRow } = settings;
  // A sheet without lists of hidden rows and columns counts as having none. Both lists hold
  // indexes from 0, unlike the row numbers in the settings.
  const { grid, hiddenRows = [], hiddenCols = [] } = sheetOf(session);

  // An index from 0. Header row 10 of 100 gives min(4, 40) = 4, so the window opens with row 5,
  // five rows above the header. Header row 98 gives min(92, 40) = 40, so the window is still full
  // at the end of the sheet. With fewer than 60 rows the second term is negative and the outer max
  // brings it back to 0.
  const start = Math.max(0, Math.min(headerRow - 1 - ABOVE, grid.length - PREVIEW_ROWS));
  const rows = grid.slice(start, start + PREVIEW_ROWS);
  // Rows can differ in length, so the widest of the shown ones decides; no rows give 0.
  const width = rows.reduce((most, row) => Math.max(most, row.length), 0);
  const columns = Array.from({ length: Math.min(width, PREVIEW_COLS) }, (_, column) => column);
  const isCut = start + rows.length < grid.length || width > PREVIEW_COLS;

  const taken = new Set(table.rows.slice(0, PREVIEW_ROWS).map(({ rowNo }) => rowNo));
  // The first row behind the header, itself not part of it: header row 3 with two rows gives 5.
  const headerEnd = headerRow + headerRows;
  // The order of the tests matters. With header row 3, two header rows and data from row 7, rows
  // 1–2 are info, 3–4 head and 5–6 gap; from 7 on a row is data if the table took it, otherwise
  // out. Without a header everything before the data row is info, and gap can't occur.
  const kindOf = (row: number) => {
    if (headerRows > 0 && row >= headerRow && row < headerEnd) return 'head';
    if (row < (headerRows > 0 ? headerRow : dataRow)) return 'info';
    return row < dataRow ? 'gap' : taken.has(row) ? 'data' : 'out';
  };
  // One button serves both choices: a plain click names the header row, a click with Shift the
  // first data row.
  const choose = (event: MouseEvent, row: number) => (event.shiftKey ? onData(row) : onHeader(row));

  return (
    <>
      <div className={styles.legend}>
        <span data-kind="info">{text.legend.info}</span>
        <span data-kind="head">{text.header}</span>
        <span data-kind="data">{text.legend.data({ count: table.rows.length })}</span>
        <small>{text.legend.hint}</small>
      </div>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
      <section tabIndex={0} aria-label={text.preview} className={styles.sheet}>
        <table>
          <thead>
            <tr>
              <td />
              {columns.map((column) => (
                <th
                  key={column}
                  scope="col"
                  data-hidden={hiddenCols.includes(column) || undefined}
                  title={hiddenCols.includes(column) ? text.hiddenColumn : undefined}
                >
                  {colLetter(column)}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map((cells, at) => {
              // Back from index to row number: with start 4 the first row drawn is 5. The list of
              // hidden rows needs the index again, hence row - 1 below.
              const row = start + at + 1;
              return (
                <tr key={row} data-kind={kindOf(row)} data-hidden={hiddenRows.includes(row - 1) || undefined}>
                  <th scope="row">
                    <button
                      type="button"
                      tabIndex={-1}
                      title={text.rowTip({ row })}
                      onClick={(event) => choose(event, row)}
                    >
                      {row === headerRow && headerRows > 0 && (
                        <span className={styles.mark}>{text.header + (headerRows > 1 ? ` ×${headerRows}` : '')}</span>
                      )}
                      {row === dataRow && <span className={styles.mark}>{text.data}</span>}
                      {row}
                    </button>
                  </th>
                  {columns.map((column) => {
                    // Undefined where this row is shorter than the widest one.
                    const cell = cells[column];
                    // Only real dates are rewritten, so in Turkish 2024-03-05 shows as 05.03.2024,
                    // while a text that merely looks like a day stays as the file has it.
                    const said = cell instanceof Date ? withDays(cellText(cell), language) : cellText(cell);
                    return (
                      <td
                        key={column}
                        data-hidden={hiddenCols.includes(column) || undefined}
                        title={said.length > CUT ? said : undefined}
                      >
                        {said}
                      </td>
                    );
                  })}
                </tr>
              );
            })}
          </tbody>
        </table>
        {isCut && <p className={styles.cut}>{text.limited({ rows: rows.length, columns: columns.length })}</p>}
      </section>
    </>
  );
}
