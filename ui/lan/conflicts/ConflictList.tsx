import { api } from '#bridge/api.ts';
import type { LanAnswer, SyncConflict } from '#bridge/lan.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import { clock } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useWork } from '../state/useWork.ts';
import styles from './ConflictList.module.css';
import { conflictRows } from './conflictRows.ts';
import { AUTHOR_TEXTS, TEXTS } from './texts.ts';

type Choice = 'mine' | 'theirs';

interface ConflictListProps {
  conflicts: readonly SyncConflict[];
  /** Who has typed them, when an administrator decides for somebody else. */
  author?: { by: string; name: string };
  /** After a decision that was taken. */
  onDecided?(): Promise<unknown>;
}

/** An import may bring thousands. */
const MOST_SHOWN = 50;

/** Each is decided by itself. Of many the first ones are shown: every decision makes room for the next. */
export function ConflictList({ conflicts, author, onDecided }: ConflictListProps) {
  const text = useTexts(TEXTS);
  const more = conflicts.length - MOST_SHOWN;
  const resolve = async (id: string, choice: Choice) => {
    const { lan } = api;
    const answer = await (author ? lan.others.resolve(author.by, id, choice) : lan.resolve(id, choice));
    if (answer.ok) await onDecided?.();
    return answer;
  };
  return (
    <section aria-label={text.label} className={styles.list}>
      {conflicts.slice(0, MOST_SHOWN).map((conflict) => (
        <ConflictRow key={conflict.id} conflict={conflict} author={author?.name} resolve={resolve} />
      ))}
      {more > 0 && <p className={styles.more}>{text.more({ count: more })}</p>}
    </section>
  );
}

interface ConflictRowProps {
  conflict: SyncConflict;
  author: string | undefined;
  resolve(id: string, choice: Choice): Promise<LanAnswer>;
}

function ConflictRow({ conflict, author, resolve }: ConflictRowProps) {
  const { id, rk, mine, server, at, conflictKind, fields } = conflict;
  const text = useTexts(TEXTS);
  const authorText = useTexts(AUTHOR_TEXTS);
  const language = useLanguage();
  const label = language === 'tr' ? conflict.label : recordLabel(rk, mine ?? server, language);
  const { busy, error, run } = useWork();
  const rows = fields.flatMap((field) => conflictRows(field, mine ?? server));
  const kind = author === undefined ? text.kinds[conflictKind] : authorText.kinds[conflictKind]({ author });
  const decide = (choice: Choice) =>
    run(async () => {
      const answer = await resolve(id, choice);
      if (!answer.ok) throw new Error(answer.error || text.failed);
    });
  return (
    <ToneCard tone="wait" aria-label={label} className={styles.conflict}>
      <header className={styles.head}>
        <b>{label}</b>
        <time dateTime={at}>{clock(at)}</time>
      </header>
      <p>{kind}</p>
      {rows.length > 0 && (
        <table className={styles.fields}>
          <thead>
            <tr>
              <th scope="col">{text.field}</th>
              <th scope="col">{author ?? text.mine}</th>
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
          {(author === undefined ? text : authorText).takeMine[conflictKind]}
        </Button>
      </footer>
    </ToneCard>
  );
}
