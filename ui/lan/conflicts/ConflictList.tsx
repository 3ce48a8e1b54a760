/*
 * Draws a card for each of the first conflicts, comparing the user's values with the server's, and
 * sends the choice between them to the bridge. A card does not remove itself after a decision: it
 * goes when the list that is passed in no longer holds its conflict, and the next one moves up.
 */
import { api } from '#bridge/api.ts';
import type { SyncConflict } from '#bridge/lan.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import { clock } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useWork } from '../state/useWork.ts';
import styles from './ConflictList.module.css';
import { conflictRows } from './conflictRows.ts';
import { TEXTS } from './texts.ts';

/** An import may bring thousands. */
const MOST_SHOWN = 50;

/** Each conflict is decided by itself. Only the first ones of many are shown: every decision makes room for the next. */
export function ConflictList({ conflicts }: { conflicts: readonly SyncConflict[] }) {
  const text = useTexts(TEXTS);
  // With 53 conflicts, 50 are drawn and 3 are counted below. With 50 or fewer this is zero or
  // negative, and no count appears.
  const more = conflicts.length - MOST_SHOWN;
  return (
    <section aria-label={text.label} className={styles.list}>
      {conflicts.slice(0, MOST_SHOWN).map((conflict) => (
        <ConflictRow key={conflict.id} conflict={conflict} />
      ))}
      {more > 0 && <p className={styles.more}>{text.more({ count: more })}</p>}
    </section>
  );
}

function ConflictRow({ conflict }: { conflict: SyncConflict }) {
  const { id, rk, mine, server, at, conflictKind, fields } = conflict;
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Turkish uses the label that came with the conflict. Any other language builds one from the
  // record, taking the server's when the user's own is missing.
  const label = language === 'tr' ? conflict.label : recordLabel(rk, mine ?? server, language);
  // Held per card, so a running or failed decision locks and marks this conflict alone.
  const { busy, error, run } = useWork();
  // One field may give several rows or none, and without rows the table is left out. The row
  // labels serve as keys, so they must differ within a conflict.
  const rows = fields.flatMap((field) => conflictRows(field, mine ?? server));
  const decide = (choice: 'mine' | 'theirs') =>
    run(async () => {
      const answer = await api.lan.resolve(id, choice);
      // A refusal arrives as an ordinary answer. Throwing makes it fail the work just as a
      // rejected call does; an empty message is replaced by the general text.
      if (!answer.ok) throw new Error(answer.error || text.failed);
    });
  return (
    <ToneCard tone="wait" aria-label={label} className={styles.conflict}>
      <header className={styles.head}>
        <b>{label}</b>
        <time dateTime={at}>{clock(at)}</time>
      </header>
      <p>{text.kinds[conflictKind]}</p>
      {rows.length > 0 && (
        <table className={styles.fields}>
          <thead>
            <tr>
              <th scope="col">{text.field}</th>
              <th scope="col">{text.mine}</th>
              <th scope="col">{text.theirs}</th>
            </tr>
          </thead>
          <tbody>
            {rows.map((row) => (
              <tr key={row.label}>
                <th scope="row">{row.label}</th>
                <td>{row.mine}</td>
                <td>{row.theirs}</td>
              </tr>
            ))}
          </tbody>
        </table>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <footer className={styles.acts}>
        <Button size={28} disabled={busy} onClick={() => decide('theirs')}>
          {text.takeTheirs}
        </Button>
        <Button size={28} disabled={busy} onClick={() => decide('mine')}>
          {text.takeMine[conflictKind]}
        </Button>
      </footer>
    </ToneCard>
  );
}
