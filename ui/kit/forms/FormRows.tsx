import { memo, type ReactNode, type RefObject, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import cell from '../entry/cell.module.css';
import { OnPaper } from '../entry/PaperText.tsx';
import styles from './FormTable.module.css';
import type { FormColumn } from './FormTable.tsx';

export interface FormRowsProps<Row> {
  columns: readonly FormColumn<Row>[];
  rows: readonly Row[];
  rowKey(row: Row): string;
  /** Whether two rows say the same. Then the row is not drawn again; without it, only the very same object is. */
  same?(before: Row, after: Row): boolean;
  /** Marks of a row, for the styles of the screen that it stands on. */
  marks?(row: Row): Record<`data-${string}`, string | boolean | undefined>;
  /** Buttons at a row's end, 24 high. They are not printed. */
  tools?(row: Row, index: number): ReactNode;
  /** True when something is about to add a row: the keyboard goes on in its first field. */
  adding?: RefObject<boolean>;
}

/** So many rows are drawn together when they come near the screen, and go together when they are far from it. */
const BLOCK = 10;
/** The height of a row, in px. */
const HEIGHT = 30;
/** Where something is being typed, or a text waits to be corrected. */
const IN_WORK = ':focus, input[aria-invalid="true"]:not([data-stored])';

/** The rows of a form's table. Those far from the screen are only room, but on paper all are there. */
export function FormRows<Row>({ rows, ...rest }: FormRowsProps<Row>) {
  const count = Math.max(1, Math.ceil(rows.length / BLOCK));
  return Array.from({ length: count }, (_, place) => {
    const first = place * BLOCK;
    // biome-ignore lint/suspicious/noArrayIndexKey: a block is a place in the table, whichever rows stand there
    return <Block key={place} first={first} rows={rows.slice(first, first + BLOCK)} {...rest} />;
  });
}

function Block<Row>({ first, rows, rowKey, ...rest }: FormRowsProps<Row> & { first: number }) {
  const isOnPaper = useContext(OnPaper);
  const body = useRef<HTMLTableSectionElement>(null);
  const [isNear, setNear] = useState(first === 0);
  useEffect(() => {
    const place = body.current;
    if (!place) return;
    const near = new IntersectionObserver(
      (entries) => setNear(entries.at(-1)?.isIntersecting === true || place.querySelector(IN_WORK) !== null),
      { scrollMargin: '50%' },
    );
    near.observe(place);
    return () => near.disconnect();
  }, []);
  // The keyboard gets into every table: its first row is always there.
  const drawn = isNear || isOnPaper ? rows : rows.slice(0, first === 0 ? 1 : 0);
  const left = rows.length - drawn.length;
  return (
    <tbody ref={body}>
      {drawn.map((row, place) => (
        <OneRow key={rowKey(row)} row={row} index={first + place} {...rest} />
      ))}
      {left > 0 && <tr style={{ height: left * HEIGHT }} />}
    </tbody>
  );
}

interface OneRowProps<Row> extends Omit<FormRowsProps<Row>, 'rowKey' | 'rows'> {
  row: Row;
  index: number;
}

/** The buttons of a row. One that deletes the row takes the keyboard with it: that goes on in the row beside. */
function Tools({ children }: { children: ReactNode }) {
  const cell = useRef<HTMLTableCellElement>(null);
  useLayoutEffect(() => {
    const tools = cell.current;
    return () => {
      if (tools?.contains(document.activeElement)) goOnBeside(tools);
    };
  }, []);
  return (
    <td
      ref={cell}
      className={styles.tools}
      // Held down, it would delete row after row.
      onKeyDown={(event) => event.key === 'Enter' && event.repeat && event.preventDefault()}
    >
      {children}
    </td>
  );
}

function goOnBeside(tools: HTMLElement): void {
  const table = tools.closest('table');
  const buttonsIn = (cell: Element | null | undefined) => [...(cell?.querySelectorAll('button') ?? [])];
  const cells = () => [...(table?.querySelectorAll(`tbody .${styles.tools}`) ?? [])];
  const place = cells().indexOf(tools);
  const button = buttonsIn(tools).findIndex((one) => one.matches(':focus'));
  queueMicrotask(() => {
    const left = cells();
    const next = buttonsIn(left[place] ?? left.at(-1))[button] ?? buttonsIn(table?.nextElementSibling)[0];
    next?.focus();
  });
}

const FIELD = ':is(input, textarea, [role=combobox]):not(:disabled, [readonly], [aria-hidden], [tabindex="-1"])';
const LAST = 'tbody:last-of-type > tr:last-child';

/** Puts the keyboard into a last row that comes because it was asked for. */
function useFirstField(adding: RefObject<boolean> | undefined) {
  const row = useRef<HTMLTableRowElement>(null);
  useLayoutEffect(() => {
    const isAsked =
      adding?.current && row.current?.matches(LAST) && !document.activeElement?.matches('input, textarea');
    const field = isAsked ? row.current?.querySelector<HTMLElement>(FIELD) : undefined;
    if (!adding || !field) return;
    adding.current = false;
    field.focus();
    if (field instanceof HTMLInputElement) field.select();
  }, [adding]);
  return row;
}

const OneRow = memo(
  <Row,>({ row, index, columns, marks, tools, adding }: OneRowProps<Row>) => (
    <tr ref={useFirstField(adding)} {...marks?.(row)}>
      {columns.map((column) => {
        const Cell = column.names ? 'th' : 'td';
        return (
          <Cell
            key={column.key}
            scope={column.names ? 'row' : undefined}
            data-computed={column.computed || undefined}
            className={[cell.cell, styles.cell].join(' ')}
          >
            {column.cell(row, index)}
          </Cell>
        );
      })}
      {tools && <Tools>{tools(row, index)}</Tools>}
    </tr>
  ),
  (before, after) =>
    before.index === after.index &&
    before.columns === after.columns &&
    before.tools === after.tools &&
    (before.row === after.row || after.same?.(before.row, after.row) === true),
) as <Row>(props: OneRowProps<Row>) => ReactNode;
