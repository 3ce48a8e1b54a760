/*
 * Lets the user correct where the table lies in its sheet: which sheet, how many header rows and
 * where, where data begins and, for text files, how the bytes are split and decoded. No settings
 * are kept here; each control derives a whole new session through the session helpers and hands it
 * to onChange. Typed numbers and clicks in the preview meet in the same two setters, so both
 * follow the same limits. Detecting again opens the current sheet anew instead of editing its
 * settings.
 */
import { WandSparkles } from 'lucide-react';
import type { TextEncoding } from '#model/import/cells/decodeBytes.ts';
import { DELIMITERS } from '#model/import/cells/textTable.ts';
import { nonEmptyCount } from '#model/import/headers/rowKinds.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { NumberBox } from '#ui/kit/entry/NumberBox.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { parseText } from '../importFile.ts';
import {
  changeHeader,
  changeSettings,
  type ImportSession,
  openLoaded,
  openSheet,
  sheetOf,
  type Target,
} from '../session.ts';
import { SheetPreview } from './SheetPreview.tsx';
import styles from './TableStep.module.css';
import { TABLE_TEXTS } from './texts.ts';

interface TableStepProps {
  session: ImportSession;
  target: Target;
  /**
   * Gets a complete session that replaces the old one, not a partial change.
   */
  onChange(session: ImportSession): void;
}

/**
 * The menu offers 0 and 1 by name and then counts up from 2, so 4 here makes three more entries:
 * 2, 3 and 4.
 */
const MAX_HEADER_ROWS = 4;
/**
 * The satisfies check refuses a name that isn't a TextEncoding, yet keeps the literal names, by
 * which the labels are looked up.
 */
const ENCODINGS = ['utf-8', 'windows-1254', 'utf-16le'] as const satisfies readonly TextEncoding[];

/** Where the table stands in its sheet. */
export function TableStep({ session, target, onChange }: TableStepProps) {
  const text = useTexts(TABLE_TEXTS);
  const { file, sheetIndex, settings } = session;
  const { headerRow, headerRows } = settings;
  const { grid, hiddenRows = [], hiddenCols = [] } = sheetOf(session);
  // At least 1, so that an empty sheet still has a valid range for the row boxes.
  const lastRow = Math.max(1, grid.length);
  // The earliest row at which data may begin: header row 3 with two rows gives 5. Without a header
  // the stored header row is ignored and data may begin at row 1.
  const firstData = headerRows === 0 ? 1 : headerRow + headerRows;

  // For settings other than the header. The change is laid over the current settings, so fields
  // not named in it keep their values.
  const set = (change: Partial<typeof settings>) =>
    onChange(changeSettings(session, { ...settings, ...change }, target));
  // Header changes go through changeHeader, not through set. If the count is left out, the present
  // one stays; the preview passes at least 1, so clicking a row while there is no header creates a
  // header of one row.
  const setHeader = (row: number, rows = headerRows) =>
    onChange(changeHeader(session, { headerRow: row, headerRows: rows }, target));
  // Data can't begin inside or above the header: if firstData is 5, choosing row 2 gives 5.
  const setData = (row: number) => set({ dataRow: Math.max(row, firstData) });
  /** Whatever is typed becomes a row of the sheet, or the one behind it. */
  const toRow = (typed: string) => Math.min(lastRow + 1, Math.max(1, Math.round(Number(typed.replace(',', '.'))) || 1));
  // Shared by both row boxes. In a sheet of 100 rows, “2,6” is read as 2.6 and becomes 3, “abc”
  // and “0” become 1, and “900” becomes 101.
  const rowBox = { size: 28 as const, className: styles.row, format: String, parse: toRow, empty: 1 };

  function read(encoding: TextEncoding, delimiter: string) {
    // Decodes the kept bytes again rather than text already decoded, since a wrong encoding can't
    // be undone afterwards. Files without text have nothing to read anew.
    const next = file.text && openLoaded(parseText(file.name, file.text.bytes, encoding, delimiter), target);
    // When no session comes of it, the present one stays as it is.
    if (next) onChange(next);
  }
  // Names are matched to DELIMITERS by position, so the two must keep the same order. A delimiter
  // without a name is shown as itself.
  const delimiterNames = Object.values(text.delimiters);
  return (
    <div className={styles.step}>
      <div className={styles.controls}>
        {file.sheets.length > 1 && (
          <Field label={text.sheet}>
            <Segmented
              data-first
              radio
              size={28}
              className={styles.sheets}
              value={String(sheetIndex)}
              options={file.sheets.map(({ name, grid, hidden }, at) => ({
                value: String(at),
                label: name,
                badge: <Count>{grid.reduce((sum, row) => sum + nonEmptyCount(row), 0)}</Count>,
                ...(hidden && { title: text.hiddenSheet }),
              }))}
              onChange={(next) => Number(next) !== sheetIndex && onChange(openSheet(file, Number(next), target))}
            />
          </Field>
        )}
        <Field label={text.header}>
          <Select
            data-first={file.sheets.length > 1 ? undefined : ''}
            size={28}
            fit
            value={String(headerRows)}
            options={[
              { value: '0', label: text.noHeader },
              { value: '1', label: text.oneRow },
              ...Array.from({ length: MAX_HEADER_ROWS - 1 }, (_, more) => ({
                value: String(more + 2),
                label: text.rows({ count: more + 2 }),
              })),
            ]}
            onChange={(rows) => setHeader(headerRow, Number(rows))}
          />
        </Field>
        {headerRows > 0 && (
          <Field label={text.headerRow}>
            <NumberBox {...rowBox} value={headerRow} onCommit={(row) => setHeader(row)} />
          </Field>
        )}
        <Field label={text.dataRow}>
          <NumberBox {...rowBox} value={settings.dataRow} onCommit={setData} />
        </Field>
        {file.text && (
          <>
            <Field label={text.delimiter}>
              <Select
                size={28}
                fit
                value={file.text.delimiter}
                options={DELIMITERS.map((value, at) => ({ value, label: delimiterNames[at] ?? value }))}
                onChange={(delimiter) => file.text && read(file.text.encoding, delimiter)}
              />
            </Field>
            <Field label={text.encoding}>
              <Select
                size={28}
                fit
                value={file.text.encoding}
                options={ENCODINGS.map((value) => ({ value, label: text.encodings[value] }))}
                onChange={(encoding) => file.text && read(encoding as TextEncoding, file.text.delimiter)}
              />
            </Field>
          </>
        )}
        <div className={styles.checks}>
          <Check checked={settings.stopAtEmpty} onChange={(stopAtEmpty) => set({ stopAtEmpty })}>
            {text.stopAtEmpty}
          </Check>
          {hiddenRows.length + hiddenCols.length > 0 && (
            <Check
              checked={settings.skipHidden}
              onChange={(skipHidden) => set({ skipHidden })}
              {...tooltip(text.hidden({ rows: hiddenRows.length, columns: hiddenCols.length }))}
            >
              {text.skipHidden}
            </Check>
          )}
          <Button
            size={28}
            icon={WandSparkles}
            onClick={() => onChange(openSheet(file, sheetIndex, target))}
            {...tooltip(text.detectTip)}
          >
            {text.detect}
          </Button>
        </div>
      </div>
      <SheetPreview session={session} onHeader={(row) => setHeader(row, Math.max(1, headerRows))} onData={setData} />
    </div>
  );
}
