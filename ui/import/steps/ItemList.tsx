/*
 * Draws the planned records of one kind as a table: the rows they come from, their label, and what
 * happens to their fields. It is given the items of the whole plan and filters them itself, and
 * `Change` draws each field as a new value alone or as old → new.
 */
import { memo } from 'react';
import type { FieldChange, ImportItem } from '#model/import/plan.ts';
import type { Bilingual, Language } from '#model/language.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './lists.module.css';
import { rowsText, withDays } from './shownText.ts';
import { PREVIEW_TEXTS } from './texts.ts';

/**
 * Limits how many rows are drawn, not how many are counted: of 250 records 200 are shown, and the
 * footer tells of the other 50.
 */
const MAX_ROWS = 200;
const NAMED = 3; // rows

interface ItemListProps {
  kind: ImportItem<unknown>['kind'];
  /**
   * Items of all kinds. `memo` compares by identity, so the table is spared a redraw only if the
   * same array is passed again.
   */
  items: readonly ImportItem<unknown>[];
  noun: Bilingual;
}

/** The records that are added, changed or left as they are. Many cells: they are drawn again for another plan only. */
export const ItemList = memo(function ItemList({ kind, items, noun }: ItemListProps) {
  const text = useTexts(PREVIEW_TEXTS);
  const language = useLanguage();
  // Filtered before the cut, so that the limit and the footer count this kind alone. An added
  // record leaves out fields whose `after` is empty, while an update keeps them, because there an
  // empty `after` means that a value goes away.
  const ofKind = items.filter((item) => item.kind === kind);
  const name = noun[language];
  return (
    <table className={styles.list}>
      <thead>
        <tr>
          <th scope="col">{text.row}</th>
          <th scope="col">{name.charAt(0).toLocaleUpperCase(language) + name.slice(1)}</th>
          <th scope="col">{kind === 'same' ? '' : kind === 'add' ? text.fields : text.change}</th>
        </tr>
      </thead>
      <tbody>
        {ofKind.slice(0, MAX_ROWS).map(({ id, rows, label, changes }) => (
          <tr key={id}>
            <td className={styles.rows}>{rowsText(rows, NAMED)}</td>
            <th scope="row">{label}</th>
            <td>
              {kind === 'same' ? (
                <span className={styles.quiet}>{text.noChange}</span>
              ) : (
                changes
                  .filter(({ after }) => kind === 'update' || after !== '')
                  .map((change) => <Change key={change.field} {...{ change, language }} isNew={kind === 'add'} />)
              )}
            </td>
          </tr>
        ))}
        {ofKind.length === 0 && (
          <tr>
            <td colSpan={3}>—</td>
          </tr>
        )}
      </tbody>
      {ofKind.length > MAX_ROWS && (
        <tfoot>
          <tr>
            <td colSpan={3}>{text.more({ count: ofKind.length - MAX_ROWS })}</td>
          </tr>
        </tfoot>
      )}
    </table>
  );
});

/**
 * An empty side is drawn as ∅, so an update from 'A' to nothing reads 'A → ∅'. With `isNew` the
 * old side is left out.
 */
function Change({ change, language, isNew }: { change: FieldChange; language: Language; isNew: boolean }) {
  const { label, before, after } = change;
  return (
    <span className={styles.change}>
      <small>{label[language]}</small>{' '}
      {!isNew && (
        <>
          <s>{withDays(before, language) || '∅'}</s> →{' '}
        </>
      )}
      <b>{withDays(after, language) || '∅'}</b>
    </span>
  );
}
