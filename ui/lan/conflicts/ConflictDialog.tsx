import { useEffect, useRef } from 'react';
import { api } from '#bridge/api.ts';
import type { SyncConflict } from '#bridge/lan.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { clock } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useWork } from '../state/useWork.ts';
import styles from './ConflictDialog.module.css';
import { conflictRows } from './conflictRows.ts';
import { TEXTS } from './texts.ts';

const close = () => useLan.getState().set({ conflictOpen: false });

/** The user's changes that met somebody else's, each to be decided. */
export function ConflictDialog() {
  const text = useTexts(TEXTS);
  const conflicts = useLan((state) => state.conflicts);
  const isWanted = useLan((state) => state.conflictOpen);
  const popup = useRef<HTMLDivElement>(null);
  const isEmpty = conflicts.length === 0;
  useEffect(() => {
    if (isWanted && isEmpty) close();
  }, [isWanted, isEmpty]);
  return (
    <Dialog
      ref={popup}
      initialFocus={popup} // it opens by itself, and its buttons decide
      open={isWanted && !isEmpty}
      width={760}
      title={text.title}
      closeLabel={text.later}
      footer={<Button onClick={close}>{text.later}</Button>}
      onClose={close}
    >
      <p className={styles.text}>{text.text}</p>
      <section aria-label={text.label} className={styles.list}>
        {conflicts.map((conflict) => (
          <ConflictRow key={conflict.id} conflict={conflict} />
        ))}
      </section>
    </Dialog>
  );
}

function ConflictRow({ conflict }: { conflict: SyncConflict }) {
  const { id, rk, mine, server, at, conflictKind, fields } = conflict;
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const label = language === 'tr' ? conflict.label : recordLabel(rk, mine ?? server, language);
  const { busy, error, run } = useWork();
  const rows = fields.flatMap(conflictRows);
  const resolve = (choice: 'mine' | 'theirs') =>
    run(async () => {
      const answer = await api.lan.resolve(id, choice);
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
        <Button size={28} disabled={busy} onClick={() => resolve('theirs')}>
          {text.takeTheirs}
        </Button>
        <Button size={28} disabled={busy} onClick={() => resolve('mine')}>
          {text.takeMine[conflictKind]}
        </Button>
      </footer>
    </ToneCard>
  );
}
