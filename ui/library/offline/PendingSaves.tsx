/*
 * Shows a badge that counts the waiting saves and, on a click, a panel that lists them with the
 * actions open to each. Badge and panel both read the usePending store; the only state held here
 * is whether the panel is open. The buttons hand their work to flushPending, openPending and
 * resolvePending, and the display follows when the store changes. With no items nothing is
 * rendered, not even an error.
 */
import { CloudUpload, TriangleAlert } from 'lucide-react';
import { type KeyboardEvent, useId, useState } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './PendingSaves.module.css';
import { flushPending, isBlocked, openPending, type PendingSave, resolvePending, usePending } from './pendingSaves.ts';

/** The saves that the library's server does not have yet, as long as there are any. */
export function PendingSaves() {
  const t = useLookup();
  const { items, error } = usePending();
  const [open, setOpen] = useState(false);
  const id = useId();
  if (items.length === 0) return null;
  const blocked = items.filter(isBlocked).length;
  // An error warns even when no entry is blocked. With 3 saves waiting and 1 blocked, the badge
  // shows the triangle and counts the 1; with only an error it shows the triangle and counts all
  // 3.
  const warns = blocked > 0 || error !== null;
  const Icon = warns ? TriangleAlert : CloudUpload;

  /** The drawing's keys work on the drawing, not here. */
  function keep(event: KeyboardEvent) {
    // An open queue takes Escape for itself and closes. While it is closed, Escape passes on to
    // the handlers above; other keys are stopped in both cases.
    if (event.key !== 'Escape' || open) event.stopPropagation();
    if (event.key === 'Escape') setOpen(false);
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps keys to itself
    <div className={styles.host} data-popover-keep onKeyDown={keep}>
      {open && <Queue id={id} />}
      <button
        type="button"
        title={t('sys.queue.title')}
        aria-expanded={open}
        aria-controls={open ? id : undefined}
        data-warns={warns || undefined}
        className={styles.badge}
        onClick={() => setOpen(!open)}
      >
        <Icon size={15} strokeWidth={1.75} aria-hidden />
        {blocked > 0 ? t('sys.queue.blocked', { n: blocked }) : t('sys.queue.pending', { n: items.length })}
      </button>
    </div>
  );
}

function Queue({ id }: { id: string }) {
  const t = useLookup();
  const { items, error, flushing } = usePending();
  return (
    <Panel
      id={id}
      role="dialog"
      raised
      title={t('sys.queue.title')}
      tools={
        <Button size={24} busy={flushing} onClick={flushPending}>
          {flushing ? t('sys.queue.sending') : t('sys.queue.retry')}
        </Button>
      }
      className={styles.queue}
    >
      {error !== null && (
        <Note tone="bad" role="alert">
          {t('sys.queue.flushError', { msg: error })}
        </Note>
      )}
      <ul className={styles.list}>
        {items.map((item) => (
          <Entry key={item.localId} item={item} />
        ))}
      </ul>
    </Panel>
  );
}

function Entry({ item }: { item: PendingSave }) {
  const t = useLookup();
  const { localId, id, title, elsewhere, colleague, conflict, failed } = item;
  // Discarding gives up the waiting text, which the server does not have, so the user has to agree
  // first.
  async function takeServer() {
    const agreed = await confirm({ title: t('sys.queue.confirmDiscard'), ok: t('sys.queue.takeServer'), danger: true });
    if (agreed) await resolvePending(localId, 'discard');
  }
  // The first match wins: an entry for another server is not sent from here, so that matters more
  // than a conflict or failure it may also carry.
  function note() {
    if (elsewhere) return t('sys.queue.elsewhereNote', { server: elsewhere });
    if (colleague) return t('sys.queue.colleagueNote', { name: colleague });
    if (conflict) return t('sys.queue.conflictNote');
    if (failed?.kind === 'permission') return t('sys.queue.permissionNote');
    return failed ? t('sys.queue.failedNote', { msg: failed.message }) : t('sys.queue.waitingNote');
  }
  // Taking the server's version needs an id, since a drawing never stored there has no version to
  // take. An entry for another server can't be opened here, but a blocked one can still be saved
  // as a copy.
  return (
    <li className={styles.entry}>
      <b className={styles.name}>{title || t('bar.untitled')}</b>
      <p className={styles.note}>{note()}</p>
      <div className={styles.acts}>
        {!elsewhere && (
          <Button size={24} onClick={() => openPending(localId)}>
            {t('sys.queue.open')}
          </Button>
        )}
        {isBlocked(item) && id && !elsewhere && !colleague && (
          <Button size={24} onClick={takeServer}>
            {t('sys.queue.takeServer')}
          </Button>
        )}
        {isBlocked(item) && (
          <Button size={24} kind="primary" onClick={() => resolvePending(localId, 'copy')}>
            {t('sys.queue.saveCopy')}
          </Button>
        )}
      </div>
    </li>
  );
}
