/*
 * Draws one row of the mapping step: a field, the slot for the column that fills it, a list with
 * the same choice, and the first values as they will be read. The mapping is not held here: a
 * drop, a press, a key, the remove button and the list all end in `onAssign`, and the row changes
 * once the parent passes a new `mapping`. Its only state of its own is whether a drag is over the
 * slot.
 */
import { GripVertical, TriangleAlert, X } from 'lucide-react';
import { type DragEvent, type KeyboardEvent, useRef, useState } from 'react';
import type { ImportField } from '#model/import/headers/importField.ts';
import type { ColumnMapping } from '#model/import/mapping.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { isLeaving } from '#ui/kit/entry/dragging.ts';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { DT_COL, DT_FIELD, dragColumn, isDragged } from './dragged.ts';
import styles from './FieldRow.module.css';
import { type SampleSource, useSamples } from './samples.ts';
import { withDays } from './shownText.ts';
import { MAP_TEXTS } from './texts.ts';

interface FieldRowProps<Item extends object, Context, Own> {
  field: ImportField;
  /**
   * Needed beside `field` to name the other field that a column already fills.
   */
  fields: readonly ImportField[];
  source: SampleSource<Item, Context, Own>;
  mapping: ColumnMapping;
  /** The column that the next press assigns. */
  picked: number | undefined;
  /**
   * Takes the `index` of a column in the table, or null to leave the field without one.
   */
  onAssign(column: number | null): void;
  /** Its column is dragged away, or no longer. */
  onDrag(isDragging: boolean): void;
}

/** A field with the column that fills it, and how its first values will be read. */
export function FieldRow<Item extends object, Context, Own>({
  field,
  fields,
  source,
  mapping,
  picked,
  onAssign,
  onDrag,
}: FieldRowProps<Item, Context, Own>) {
  const text = useTexts(MAP_TEXTS);
  const language = useLanguage();
  const [isOver, setOver] = useState(false);
  const slot = useRef<HTMLButtonElement>(null);
  const { key, type = 'text', required, hint } = field;
  const label = field.label[language];
  // Undefined when the field is not mapped, and also when the mapping names an index that the
  // table lacks. The row then shows as open in both cases.
  const column = source.table.columns.find(({ index }) => index === mapping[key]);

  function drag(event: DragEvent) {
    // A drag that fails this test is left alone: without `preventDefault` the browser does not
    // allow a drop here. That is why the same handler serves both enter and over.
    if (!isDragged(event, DT_COL, DT_FIELD)) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'move';
    setOver(true);
  }
  function drop(event: DragEvent) {
    // No leave event follows a drop, so the mark is taken off here, even when the drop is then
    // ignored.
    setOver(false);
    // `getData` gives '' for a type that the drag does not carry. This has to be ruled out before
    // `Number`, since Number('') is 0 and would assign the column with index 0.
    const dropped = event.dataTransfer.getData(DT_COL);
    if (dropped === '') return;
    event.preventDefault();
    onAssign(Number(dropped));
  }
  function remove() {
    onAssign(null);
    slot.current?.focus(); // the button that was pressed is gone
  }
  function press(event: KeyboardEvent) {
    if (column && (event.key === 'Delete' || event.key === 'Backspace')) remove();
  }
  // A column that fills another field stays in the list, with that field named: 'Amount' used by a
  // field labelled 'Price' reads 'Amount (→ Price)'. The values are strings, so `onChange` turns
  // them back into numbers, and '' stands for no column.
  const options = source.table.columns.map(({ index, name }) => {
    const other = fields.find((one) => one.key !== key && mapping[one.key] === index);
    return { value: String(index), label: other ? `${name} (→ ${other.label[language]})` : name };
  });

  return (
    <div className={styles.row} data-needed={(required && !column) || undefined}>
      <div className={styles.label}>
        <span>
          {label}
          {required && (
            <b className={styles.star} title={text.required}>
              *
            </b>
          )}
        </span>
        <small>{text.types[type]}</small>
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the button inside does the same without a drag */}
      <div
        className={styles.slot}
        data-over={isOver || undefined}
        data-open={picked !== undefined || undefined}
        data-mapped={column ? '' : undefined}
        onDragEnter={drag}
        onDragOver={drag}
        onDragLeave={(event) => isLeaving(event) && setOver(false)}
        onDrop={drop}
      >
        <button
          ref={slot}
          type="button"
          draggable={column !== undefined}
          aria-label={column ? text.slotMapped({ field: label, column: column.name }) : text.slotOpen({ field: label })}
          className={styles.assign}
          onClick={() => picked !== undefined && onAssign(picked)}
          onKeyDown={press}
          onDragStart={(event) => {
            if (column) dragColumn(event, column.index, key);
            onDrag(true);
          }}
          onDragEnd={() => onDrag(false)}
        >
          {column && <GripVertical size={13} strokeWidth={1.75} aria-hidden />}
          <span title={column?.name}>{column?.name ?? (picked === undefined ? text.drop : text.assign)}</span>
        </button>
        {column && <Btn size={24} icon={X} label={text.remove({ field: label })} onClick={remove} />}
      </div>
      <Select
        size={28}
        className={styles.list}
        aria-label={text.columnFor({ field: label })}
        value={column ? String(column.index) : ''}
        options={[{ value: '', label: text.notMapped }, ...options]}
        onChange={(next) => onAssign(next === '' ? null : Number(next))}
      />
      {column && <SampleLine {...{ source, field }} column={column.index} />}
      {hint && <small className={styles.hint}>{hint[language]}</small>}
    </div>
  );
}

/**
 * A component of its own because `useSamples` needs a column number and a hook cannot be called on
 * a condition. The row mounts it only while a column is mapped.
 */
function SampleLine<Item extends object, Context, Own>({
  source,
  field,
  column,
}: Pick<FieldRowProps<Item, Context, Own>, 'source' | 'field'> & { column: number }) {
  const text = useTexts(MAP_TEXTS);
  const language = useLanguage();
  const { first, invalid } = useSamples(source, field, column);
  return (
    <div className={styles.sample}>
      {first.map(({ raw, read = '', error }) => {
        // Both go through `withDays` before they are compared, so what counts is whether they look
        // the same to the reader. Shown as '007' and '7' they give '007 → 7'; when equal, the
        // value stands once. A value with an error is struck through instead, with the reason in
        // its title.
        const [given, taken] = [withDays(raw, language), withDays(read, language)];
        return error ? (
          <s key={raw} title={`${raw}: ${error[language]}`}>
            {given}
          </s>
        ) : (
          <span key={raw}>{taken === given ? given : `${given} → ${taken}`}</span>
        );
      })}
      {invalid > 0 && (
        <Chip tone="wait" icon={TriangleAlert} {...tooltip(text.invalidTip)}>
          {text.invalid({ count: invalid })}
        </Chip>
      )}
    </div>
  );
}
