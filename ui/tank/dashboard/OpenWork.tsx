// What people have to do next on a tank.
import { CalendarCheck, ClipboardCheck } from 'lucide-react';
import { useMemo } from 'react';
import type { Language } from '#model/language.ts';
import type { DashboardApproval, DashboardTodo } from '#model/tank/dashboard/openWork.ts';
import { refText } from '#model/weldlog/code/codeCitations.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './OpenWork.module.css';
import { Section } from './Section.tsx';
import { TEXTS } from './texts.ts';

interface Focus {
  /** Gets the key of a seam or segment. */
  onFocus(key: string): void;
}

/**
 * Asks only for a `seam`, so both tables below can use it. A seam must therefore occur once at
 * most in each list.
 */
const keyOf = ({ seam }: { seam: string }) => seam;

/** Its weld, where that is called otherwise. */
const weldOf = ({ code, weldNo }: { code: string; weldNo: string }): string => (weldNo === code ? '' : weldNo);

/**
 * Marks without a clause add nothing. Repeats are dropped after the clauses have become text, and
 * the order of first mention stays: marks citing A, B, A give "A · B".
 */
const clausesOf = ({ marks }: DashboardTodo, language: Language): string =>
  [...new Set(marks.flatMap(({ source: { clause } }) => (clause ? [refText(clause, language)] : [])))].join(' · ');

/**
 * The table of examinations still to be made. Opening a row passes its seam to `onFocus`.
 */
export function Todo({ todo, onFocus }: Focus & { todo: readonly DashboardTodo[] }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const columns = useMemo((): TableColumn<DashboardTodo>[] => {
    const { seam, date, pending, basis } = text.todo;
    return [
      {
        ...{ key: 'seam', label: seam, width: 128, kind: 'name', text: ({ code }) => code },
        // `weldOf` gives an empty string when weld number and code agree, and React shows nothing
        // for that. Code H1-02 with weld number W-17 reads "H1-02 (W-17)"; with weld number H1-02
        // it reads just "H1-02".
        cell: (row) => (
          <span title={text.showInMap}>
            {row.code} {weldOf(row) && <small className={styles.weld}>({row.weldNo})</small>}
          </span>
        ),
      },
      { key: 'date', label: date, width: 104, kind: 'date', text: (row) => formatDate(row.date, language) || '—' },
      { key: 'pending', label: pending, width: 96, text: ({ methods }) => methods },
      { key: 'basis', label: basis, width: 160, text: (row) => clausesOf(row, language) },
    ];
  }, [text, language]);
  const { title, note, none } = text.todo;
  // An empty list keeps its heading, with a count of 0, and shows a sentence in place of the
  // table.
  return (
    <Section icon={CalendarCheck} title={title} count={todo.length} note={note}>
      {todo.length === 0 ? (
        <p className={styles.none}>{none}</p>
      ) : (
        <DataTable
          framed
          label={title}
          rows={todo}
          rowKey={keyOf}
          columns={columns}
          className={styles.list}
          onOpen={({ seam }) => onFocus(seam)}
        />
      )}
    </Section>
  );
}

export function Approvals({ approvals, onFocus }: Focus & { approvals: readonly DashboardApproval[] }) {
  const text = useTexts(TEXTS);
  const { title, none } = text.approvals;
  const columns = useMemo(
    (): TableColumn<DashboardApproval>[] => [
      {
        ...{ key: 'seam', label: text.todo.seam, width: 160, kind: 'name', text: ({ code }) => code },
        cell: (row) => (
          <span title={text.showInMap}>
            {row.code} {weldOf(row) && <small className={styles.weld}>{row.weldNo}</small>}
          </span>
        ),
      },
      {
        key: 'badge',
        label: '3P',
        width: 72,
        text: ({ badge }) => badge,
        // The chip has the waiting tone for every row, whatever its badge says.
        cell: (row) => <Chip tone="wait">{row.badge}</Chip>,
      },
    ],
    [text],
  );
  return (
    <Section icon={ClipboardCheck} title={title} count={approvals.length}>
      {approvals.length === 0 ? (
        <p className={styles.none}>{none}</p>
      ) : (
        <DataTable
          framed
          label={title}
          rows={approvals}
          rowKey={keyOf}
          columns={columns}
          className={styles.list}
          onOpen={({ seam }) => onFocus(seam)}
        />
      )}
    </Section>
  );
}
