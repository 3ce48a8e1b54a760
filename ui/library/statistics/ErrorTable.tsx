/*
 * Shows the grouped errors as a table in which one row at a time can be unfolded. The table holds
 * which row is open and hands each row a flag and a toggle; the rows keep no state of their own.
 * Groups are shown in the order they come in, so sorting is left to `groupErrors`.
 */
import { type KeyboardEvent, useState } from 'react';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ErrorTable.module.css';
import type { ErrorGroup } from './groupErrors.ts';
import { STATISTICS } from './texts.ts';

/**
 * The cut takes the head of the list. As `groupErrors` puts the highest counts first, 60 groups
 * lose the ten least frequent ones.
 */
const MOST = 50;

/** The most frequent errors. One at a time shows where it happened. */
export function ErrorTable({ groups }: { groups: readonly ErrorGroup[] }) {
  const text = useTexts(STATISTICS);
  // The fingerprint of the open row, null when all are closed. A fingerprint, unlike an index,
  // still points to the same error when the groups change their order.
  const [open, setOpen] = useState<string | null>(null);
  return (
    <table className={styles.table}>
      <thead>
        <tr>
          <th>{text.colMessage}</th>
          <th>{text.colVersion}</th>
          <th data-number>{text.colCount}</th>
          <th data-number>{text.colInstalls}</th>
          <th>{text.colLast}</th>
        </tr>
      </thead>
      <tbody>
        {groups.slice(0, MOST).map((group) => {
          const { fingerprint } = group;
          const isOpen = open === fingerprint;
          return (
            <ErrorRowView
              key={fingerprint}
              group={group}
              open={isOpen}
              onToggle={() => setOpen(isOpen ? null : fingerprint)}
            />
          );
        })}
      </tbody>
    </table>
  );
}

interface ErrorRowProps {
  group: ErrorGroup;
  open: boolean;
  onToggle(): void;
}

function ErrorRowView({ group, open, onToggle }: ErrorRowProps) {
  const text = useTexts(STATISTICS);
  const { process, message, versions, count, installs, lastAt, view, fingerprint, stack } = group;
  // The list has the latest version first: ['1.10.0', '1.9.0'] shows as "1.10.0 +1", an empty one
  // as "—".
  const [latest = '—', ...others] = versions;
  function press(event: KeyboardEvent) {
    // A table row doesn't react to the keyboard by itself as a button does. Other keys, such as
    // Tab, keep their usual effect.
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault(); // the blank would scroll
    onToggle();
  }
  return (
    <>
      <tr tabIndex={0} aria-expanded={open} onClick={onToggle} onKeyDown={press}>
        <td>
          <span className={styles.process}>{process}</span> {message}
        </td>
        <td>{others.length > 0 ? `${latest} +${others.length}` : latest}</td>
        <td data-number>{count}</td>
        <td data-number>{installs}</td>
        <td>{moment(lastAt, useLanguage())}</td>
      </tr>
      {open && (
        <tr className={styles.more}>
          <td colSpan={5}>
            <p>{`${text.view}: ${view || '—'} · ${versions.join(', ')} · ${fingerprint}`}</p>
            <h4>{text.stackTitle}</h4>
            <pre>{stack || '—'}</pre>
          </td>
        </tr>
      )}
    </>
  );
}
