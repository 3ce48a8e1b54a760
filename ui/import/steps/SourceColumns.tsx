/*
 * Lists the columns of the file as buttons that can be clicked or dragged onto a field, each with
 * its letter, name, sample values and the field it fills. The list is also a drop target: a
 * field's column dropped here is released from that field. Picking and releasing are only reported
 * upwards; the mapping comes back through the props.
 */
import { GripVertical } from 'lucide-react';
import { type DragEvent, useMemo } from 'react';
import type { ImportField } from '#model/import/headers/importField.ts';
import type { ColumnMapping } from '#model/import/mapping.ts';
import { type ParsedTable, sampleValues } from '#model/import/table.ts';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { DT_FIELD, dragColumn, isDragged } from './dragged.ts';
import styles from './SourceColumns.module.css';
import { withDays } from './shownText.ts';
import { MAP_TEXTS } from './texts.ts';

interface SourceColumnsProps {
  table: ParsedTable;
  /**
   * Read from field to column: under a field's key stands the index of the column that fills it.
   */
  mapping: ColumnMapping;
  fields: readonly ImportField[];
  /**
   * Undefined while no column is picked; index 0 is a real column, so don't test this for truth.
   */
  picked: number | undefined;
  /** The column of a field is being dragged: here it leaves the field. */
  isDragging: boolean;
  onPick(column: number): void;
  onRelease(field: string): void;
}

/** What the file has, with its first values. */
export function SourceColumns({ table, mapping, fields, picked, isDragging, onPick, onRelease }: SourceColumnsProps) {
  const text = useTexts(MAP_TEXTS);
  const language = useLanguage();
  // Sampling goes through the table's rows, so it is done again only for a new table object, not
  // on each change of the mapping or the pick.
  const samples = useMemo(
    () => new Map(table.columns.map(({ index }) => [index, sampleValues(table, index).join(' · ')])),
    [table],
  );
  // The browser permits a drop only where dragenter and dragover are cancelled. During the drag
  // just the types can be read, not the values, so the type decides. Columns dragged from this
  // list carry no field type and so aren't accepted back here.
  const allow = (event: DragEvent) => isDragged(event, DT_FIELD) && event.preventDefault();
  return (
    <section
      aria-label={text.columns}
      data-over={isDragging || undefined}
      className={styles.source}
      onDragEnter={allow}
      onDragOver={allow}
      onDrop={(event) => {
        // An empty string when the drag carries no field; such a drop is left to the browser.
        const field = event.dataTransfer.getData(DT_FIELD);
        if (!field) return;
        event.preventDefault();
        onRelease(field);
      }}
    >
      <h3>{text.columns}</h3>
      <p>{text.columnsMore}</p>
      <ul>
        {table.columns.map(({ index, name, letter }) => {
          // Searches backwards from column to field. If several fields use the column, the first
          // in the order of the fields is named.
          const field = fields.find(({ key }) => mapping[key] === index);
          return (
            <li key={index}>
              <button
                type="button"
                draggable
                aria-pressed={index === picked}
                className={styles.column}
                onClick={() => onPick(index)}
                onDragStart={(event) => dragColumn(event, index)}
                {...tooltip(text.columnTip)}
              >
                <GripVertical size={14} strokeWidth={1.75} aria-hidden />
                <span className={styles.letter}>{letter}</span>
                <span className={styles.name}>
                  <b title={name}>{name}</b>
                  <small>{withDays(samples.get(index) || text.noValues, language)}</small>
                </span>
                {field && <span className={styles.field}>→ {field.label[language]}</span>}
              </button>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
