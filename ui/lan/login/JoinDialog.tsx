/*
 * Settles how a computer with records of its own starts to work with those of the server. Joining
 * goes out at once, while sending the local records takes two steps: the button that sends takes
 * the place of the preview button only when the counts have arrived. The three requests share one
 * useWork, whose busy flag locks the buttons and the closing of the dialog, and whose error
 * appears below the text. Cancelling and a successful join or send all end in the same onDone, so
 * the caller can't tell them apart.
 */
import { useState } from 'react';
import { api } from '#bridge/api.ts';
import type { ImportCounts } from '#bridge/lan.ts';
import { SYNC_KINDS } from '#model/sync/schema.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { moduleName } from '#ui/records/access/rights.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useWork } from '../state/useWork.ts';
import styles from './JoinDialog.module.css';
import { JOIN_TEXTS } from './texts.ts';

/** What happens to the computer's own records when it begins to work with those of the server. */
export function JoinDialog({ onDone }: { onDone(): void }) {
  const text = useTexts(JOIN_TEXTS);
  // An empty server name falls back to the general word as well, which ?? would let through.
  const name = useLan(({ status }) => status?.serverName) || text.noName;
  // Holds back the sending alone: the preview and the plain join can be pressed in another state,
  // too.
  const isOnline = useLan(({ status }) => status?.state === 'online');
  const { busy, error, run } = useWork();
  const [counts, setCounts] = useState<ImportCounts | null>(null);

  // When the call is rejected, onDone is skipped and the dialog stays open for another try.
  const join = () => run(() => api.lan.join().then(onDone));
  const preview = () => run(async () => setCounts(await api.lan.joinPreview()));
  const send = () => run(() => api.lan.joinWithLocal().then(onDone)); // the next page tells what was sent
  return (
    <Dialog
      open
      firm
      title={text.title}
      closeLabel={text.cancel}
      width={760}
      footer={
        <>
          <Button disabled={busy} onClick={onDone}>
            {text.cancel}
          </Button>
          {counts ? (
            <Button disabled={busy || !isOnline} onClick={send}>
              {text.send(counts)}
            </Button>
          ) : (
            <Button disabled={busy} onClick={preview}>
              {text.preview}
            </Button>
          )}
          <Button kind="primary" disabled={busy} onClick={join}>
            {text.join}
          </Button>
        </>
      }
      onClose={() => busy || onDone()}
    >
      <p className={styles.text}>{text.text({ name })}</p>
      {counts && <Preview counts={counts} />}
      {error && (
        <Note ref={comeIntoSight} tone="bad" role="alert">
          {error}
        </Note>
      )}
    </Dialog>
  );
}

function Preview({ counts }: { counts: ImportCounts }) {
  const text = useTexts(JOIN_TEXTS).counts;
  // A kind without counts yields undefined for added and drops out, while a kind with zeros stays.
  // With 3 added, 1 conflict and 20 the same, the line ends in "+3 / 1 / =20".
  const kinds = SYNC_KINDS.flatMap((kind) => {
    const { added, conflicts, same } = counts.kinds[kind] ?? {};
    return added === undefined ? [] : `${moduleName(kind)}: +${added} / ${conflicts} / =${same}`;
  });
  return (
    <section aria-label={text.title} className={styles.preview}>
      <h3>{text.title}</h3>
      <p>{text.total(counts)}</p>
      <p>{kinds.join(' · ')}</p>
      <p className={styles.quiet}>{text.note}</p>
    </section>
  );
}
