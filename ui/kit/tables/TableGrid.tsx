import { clsx } from 'clsx';
import {
  type ComponentProps,
  type KeyboardEvent,
  type MouseEvent,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import type { Tone } from '../tone.ts';
import styles from './DataTable.module.css';
import { nextSort, type Sort } from './sortRows.ts';
import { TableBody } from './TableBody.tsx';
import { TableCellEntry } from './TableCellEntry.tsx';
import { TableHead } from './TableHead.tsx';
import { cellId, type Doubts, isWritten, SELECTION, type TableColumn } from './tableColumn.ts';
import { moveBy, nextPlace, type Place } from './tableKeys.ts';
import { useCellTexts } from './useCellTexts.ts';
import type { useHeldRow } from './useHeldRow.ts';
import { useReveal } from './useReveal.ts';
import { useTableCursor } from './useTableCursor.ts';
import { type EntryStart, useTableEntry } from './useTableEntry.ts';
import { useTableLayout } from './useTableLayout.ts';
import { useTableSelection } from './useTableSelection.ts';

type Own = 'children' | 'onBlur' | 'onClick' | 'onFocus' | 'onKeyDown' | 'onMouseDown' | 'onMouseOver' | 'onSelect';

export interface TableGridProps<Row> extends Omit<ComponentProps<'table'>, Own> {
  /** What the table is called. */
  label: string;
  /**
   * The rows as they are shown: filtered, and sorted by `useSorted`. A changed row is a new one, the others stay the
   * same.
   */
  rows: readonly Row[];
  rowKey(row: Row): string;
  /** The columns: first those pinned left, last those pinned right. The very same array as long as it says the same. */
  columns: readonly TableColumn<Row>[];
  sort?: Sort;
  onSort?(sort: Sort | undefined): void;
  tone?(row: Row): Tone | undefined;
  /** What is doubtful about the cells of a row, by column. The very same answer as long as it says the same. */
  doubts?(row: Row): Doubts | undefined;
  /** The keys of the selected rows. With it, the rows have check boxes. */
  selected?: ReadonlySet<string>;
  /** The name of the check box in the header. */
  selectLabel?: string;
  onSelect?(selected: ReadonlySet<string>): void;
  /** The key of the row that is shown beside the table, or in a drawer. It comes into sight. */
  open?: string;
  /** A press on a row, where that does nothing else. After one by key the focus may go into what was opened. */
  onOpen?(row: Row, byKey: boolean): void;
  /** Gets what was entered into a cell, when that has changed and is accepted. */
  onEdit?(row: Row, column: string, text: string): void;
  /** The Tab key goes on from the last cell that can be edited. Without it, it stays there. */
  onPastEnd?(): void;
  /** Several cells are pasted: their texts line by line, the rows that they fall on, and the columns from the first cell on. */
  onPasteMany?(lines: string[][], rows: Row[], columns: string[]): void;
  /** In px: 46 for rows of two lines. */
  rowHeight?: number;
  /** Ruled all around, for a table among other things. */
  framed?: boolean;
}

const NEAREST = { block: 'nearest', inline: 'nearest' } as const;
/** The keys that write over a cell, or empty it. */
const WRITES = /^(.|Backspace|Delete)$/u;

interface HoldingProps {
  held: Pick<ReturnType<typeof useHeldRow>, 'enter' | 'lost'> & {
    /** The keyboard is in the row at that place, which is or isn't edited now, with so many that are written below it. */
    hold(place: number, isEdited: boolean, count?: number): void;
  };
  /** Gets the table once it is there, and answers what to do before it goes. */
  onShown(grid: HTMLElement): () => void;
}

/**
 * The table itself has the focus: the arrow keys move from cell to cell, Enter edits or presses a cell, typing writes over
 * it, Space selects its row.
 */
export function TableGrid<Row>({ held: { hold, enter, lost }, onShown, ...props }: TableGridProps<Row> & HoldingProps) {
  const { label, rows, rowKey, columns, sort, onSort, tone, selected, selectLabel = '', onSelect, ...others } = props;
  const {
    doubts,
    open,
    onOpen,
    onEdit,
    onPastEnd,
    onPasteMany,
    rowHeight = 30,
    framed,
    className,
    style,
    ...rest
  } = others;
  const id = useId();
  const [grid, setGrid] = useState<HTMLTableElement | null>(null);

  const show = useEffectEvent(onShown);
  useLayoutEffect(() => (grid ? show(grid) : undefined), [grid]);

  const hasBoxes = selected !== undefined;
  const layout = useTableLayout(columns, hasBoxes ? selectLabel : undefined, rowHeight);
  const { placed, height, headHeight } = layout;
  const [at, setAt, isPlaced] = useTableCursor(rows, rowKey, placed);
  const size = {
    rows: rows.length,
    columns: placed.length,
    page: Math.max(1, Math.floor(((grid?.clientHeight ?? 0) - headHeight) / height) - 1),
  };

  const row = rows[at.row];
  const column = placed[at.column];
  const selection = useTableSelection(rows, rowKey, selected, onSelect);
  const entry = useTableEntry(rowKey, onEdit, lost, rows, placed);
  const start = entry.startIn(row, column);

  const reveal = useReveal(grid, at, layout);
  function goTo(place: Place, next?: EntryStart) {
    hold(place.row, next !== undefined);
    moveTo(place, next);
  }
  function moveTo(place: Place, next?: EntryStart) {
    setAt(place);
    reveal(place);
    if (next) entry.begin(rows[place.row], placed[place.column], next);
    else entry.end();
  }
  function begin(start: EntryStart) {
    hold(at.row, true);
    entry.begin(row, column, start);
  }
  /** Tab leads on to the next entry instead of out of the table: somebody writes here. Escape ends that. */
  const goesOn = useRef(false);
  /** A row may be opened from elsewhere, and be edited there. The keyboard is ready to write in it. */
  const follow = useEffectEvent((key: string) => {
    const place = { ...at, row: rows.findIndex((one) => rowKey(one) === key) };
    const opened = rows[place.row];
    if (!opened) return;
    goesOn.current = onEdit !== undefined;
    if (place.row !== at.row || !isPlaced) {
      const isNew = !latest.current.some((one) => rowKey(one) === key); // it is written from its beginning
      const first = placed.findIndex((one) => entry.allows(opened, one));
      if (first >= 0 && (isNew || !entry.allows(opened, column))) place.column = first;
      goTo(place);
    }
    if (onEdit) hold(place.row, true);
  });
  // Before the next key comes.
  useLayoutEffect(() => {
    if (grid && open !== undefined) follow(open);
  }, [grid, open]);

  /** What Enter or a press does with the cell. */
  function press({ isRange = false, byKey = false } = {}) {
    if (column?.key === SELECTION) row ? selection.toggle(at.row, isRange) : selection.toggleAll();
    else if (!row) column?.icon || onSort?.(nextSort(sort, column?.key ?? ''));
    else if (column?.onPress) column.onPress(row);
    else if (entry.allows(row, column)) begin('press');
    else onOpen?.(row, byKey);
  }

  // An entry may open other cells of its row: Tab finds them as they are after it.
  const latest = useRef(rows);
  useLayoutEffect(() => {
    latest.current = rows;
  }, [rows]);
  const nextEntry = (step: 1 | -1) =>
    nextPlace(at, step, size, (place) => entry.allows(latest.current[place.row], placed[place.column]));

  function endEntry(text: string | undefined, event?: KeyboardEvent, isContested?: boolean) {
    if (!row || !column) return;
    if (text === undefined) entry.drop(row, column);
    else if (event?.key === 'Tab') flushSync(() => entry.take(row, column, text, isContested));
    else entry.take(row, column, text, isContested);
    entry.end();
    if (text !== undefined && !event) return; // the focus has gone elsewhere by itself
    grid?.focus({ preventScroll: true });
    // A list that has closed tells no key. Escape leads out of the table, unless it takes back what was typed.
    const isTyped = event?.target instanceof HTMLInputElement && event.target.value !== column.text(row);
    goesOn.current = event?.key !== 'Escape' || isTyped;
    if (event?.key === 'Tab') return goOn(event);
    const next = event && moveBy(event, at, size);
    if (!next) return;
    event.preventDefault();
    goTo(next);
  }
  /** Who writes cell by cell is not led out of the table at its end: the next keys would mean something else there. */
  function goOn(event: KeyboardEvent) {
    const next = nextEntry(event.shiftKey ? -1 : 1);
    goesOn.current = false;
    event.preventDefault();
    if (next) return goTo(next, 'tab');
    if (!event.shiftKey && onPastEnd) flushSync(onPastEnd);
  }

  /** The key that begins an entry counts in it: it is written, marks a choice of a list, or begins the search in one. */
  function beginBy(event: KeyboardEvent) {
    flushSync(() => begin('typing')); // a text gets the key by itself
    const box = document.activeElement;
    if (!(box instanceof HTMLInputElement)) box?.dispatchEvent(new KeyboardEvent('keydown', event.nativeEvent));
  }
  const isEditable = onEdit !== undefined;
  const put = useCellTexts(grid, { rows, placed, at, entry, isEditable, onPasteMany, goesOn, hold });

  function onKeyDown(event: KeyboardEvent) {
    const { ctrlKey, altKey, metaKey } = event;
    // AltGr, which writes "#" and "@" on a Turkish keyboard, arrives as Ctrl and Alt.
    if (event.target !== event.currentTarget || (altKey && !ctrlKey) || event.nativeEvent.isComposing) return;
    const isCommand = (ctrlKey && !altKey) || metaKey;
    if (event.key === 'Tab' && goesOn.current) return goOn(event);
    const next = moveBy(event, at, size);
    if (next) {
      getSelection()?.removeAllRanges(); // Ctrl+C means the cell now
      goTo(next);
    } else if (event.key === 'Enter' || event.key === 'F2') press({ byKey: true });
    else if (event.key === ' ') hasBoxes && row ? selection.toggle(at.row, event.shiftKey) : press({ byKey: true });
    else if (event.key.toLowerCase() === 'a' && isCommand && hasBoxes) selection.toggleAll();
    // Where cells are edited no key leaves the page: not the Escape after an entry, nor a digit that a cell can't take.
    else if (event.key === 'Escape' && onEdit) {
      goesOn.current = false;
      if (row && column) entry.drop(row, column);
      event.preventDefault();
      return; // a question that has just opened may not have the focus yet
    } else if (!isCommand && WRITES.test(event.key) && onEdit) {
      event.stopPropagation();
      if (event.key === 'Delete' || (event.key === 'Backspace' && !isWritten(column?.entry))) put('');
      else if (entry.allows(row, column)) beginBy(event);
      else goesOn.current = true; // who writes without looking writes on, though this cell takes nothing
      return;
    } else return;
    event.preventDefault();
    event.stopPropagation();
  }

  /** Focus that a press brings counts as visible where keys have moved it before. No row may scroll from under the press. */
  const isPressed = useRef(false);
  /** The cell goes where the pointer went down: an entry that this ends may change the order under it. */
  function onMouseDown(event: MouseEvent) {
    const place = placeOf(event.target);
    if (event.button !== 0 || !place) return;
    isPressed.current = true;
    grid?.focus({ preventScroll: true }); // ends the entry elsewhere
    isPressed.current = false;
    const isEntry = entry.allows(rows[place.row], placed[place.column]);
    if (isEntry) goTo(place, 'press');
    else moveTo(place); // a row that the filter lets go of now would draw the others from under the pointer
    const isText = !isEntry && place.row >= 0 && placed[place.column]?.kind !== 'press';
    if (!isText) event.preventDefault(); // a text may be marked and copied, whatever else keeps the focus where it is
  }
  function onClick(event: MouseEvent) {
    const place = placeOf(event.target);
    if (!place || start) return;
    hold(place.row, false);
    press({ isRange: event.shiftKey });
  }

  const shared = { id, columns: placed };
  return (
    <table
      ref={setGrid}
      // biome-ignore lint/a11y/noNoninteractiveElementToInteractiveRole: the keys move about in it
      role="grid"
      aria-label={label}
      aria-rowcount={rows.length + 1}
      aria-colcount={placed.length}
      aria-multiselectable={hasBoxes || undefined}
      aria-activedescendant={cellId(id, at.row, at.column)}
      tabIndex={0}
      data-framed={framed || undefined}
      className={clsx(styles.table, className)}
      style={{ ...layout.style, ...style }}
      onFocus={({ target }) => {
        if (target !== grid) return;
        enter(at.row);
        if (!isPressed.current && target.matches(':focus-visible')) reveal(at);
      }}
      onBlur={({ target, relatedTarget }) => {
        // A question about the entry gives the focus back.
        if (target === grid && !relatedTarget?.closest('[role=alertdialog]')) goesOn.current = false;
      }}
      onKeyDownCapture={() => grid?.scrollIntoView(NEAREST)} // whoever writes sees it, however low the window
      onKeyDown={onKeyDown}
      onMouseDown={onMouseDown}
      onMouseOver={tellWhole}
      onClick={onClick}
      {...rest}
    >
      <TableHead
        {...shared}
        sort={sort}
        selected={selection.all}
        at={at.row < 0 ? at.column : undefined}
        onMeasure={layout.setLabelWidths}
      />
      <TableBody
        {...shared}
        scroller={grid}
        rows={rows}
        rowKey={rowKey}
        height={height}
        at={at}
        refused={entry.refused}
        lost={lost}
        tone={tone}
        doubts={doubts}
        selected={selected}
        open={open}
        entry={
          start &&
          row &&
          column && (
            <TableCellEntry
              key={`${rowKey(row)} ${column.key}`}
              row={row}
              column={column}
              label={entry.nameOf(row, column)}
              start={start}
              refused={entry.refusedIn(row, column)}
              locked={lost?.key === rowKey(row)}
              onTake={(text) => entry.put(row, column, text)}
              onEnd={endEntry}
            />
          )
        }
      />
    </table>
  );
}

/** The cell that an event happened in. None in an entry, or in a list that an entry has opened elsewhere in the page. */
function placeOf(target: EventTarget): Place | undefined {
  const cell = target instanceof Element && !target.closest(`.${styles.entry}`) && target.closest('td, th');
  const row = cell ? cell.parentElement : null;
  return cell && row ? { row: Number(row.ariaRowIndex) - 2, column: Number(cell.ariaColIndex) - 1 } : undefined;
}

/** Tells the whole text of a cell that is too narrow for it. */
function tellWhole({ target }: MouseEvent) {
  if (!(target instanceof HTMLTableCellElement) || target.ariaInvalid) return;
  target.title = target.scrollWidth > target.clientWidth ? (target.textContent ?? '') : '';
}
