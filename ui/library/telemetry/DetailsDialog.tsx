/*
 * Explains what the anonymous reports contain and shows the actual payload with the state of
 * sending. The fixed wording is there at once; the part about the payload appears when the store
 * has a state. Opening the dialog calls `markShown` and refreshes that state, so `Sent` and
 * `Attempt` just render what the store holds.
 */
import { useEffect } from 'react';
import type { SendAttempt, TelemetryState } from '#bridge/telemetry.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './DetailsDialog.module.css';
import { markShown, useTelemetryUi } from './telemetryStore.ts';
import { TELEMETRY } from './texts.ts';

/** What the anonymous reports hold. */
export function DetailsDialog() {
  const text = useTexts(TELEMETRY);
  const { detailsOpen, setDetails, refresh, state } = useTelemetryUi();
  // The dialog stays mounted while closed, hence the check: nothing is marked or fetched before it
  // is opened.
  useEffect(() => {
    if (!detailsOpen) return;
    markShown();
    void refresh();
  }, [detailsOpen, refresh]);
  return (
    <Dialog
      open={detailsOpen}
      title={text.dialogTitle}
      closeLabel={text.close}
      width={620}
      onClose={() => setDetails(false)}
    >
      <div className={styles.details}>
        <h3>{text.sentTitle}</h3>
        <ul>
          {Object.entries(text.sentFields).map(([name, field]) => (
            <li key={name}>{field}</li>
          ))}
        </ul>
        <h3>{text.notSentTitle}</h3>
        <p>{text.notSent}</p>
        <p className={styles.muted}>{text.howOften}</p>
        <p className={styles.muted}>{text.lanNote}</p>
        {state && <Sent state={state} />}
      </div>
    </Dialog>
  );
}

function Sent({ state }: { state: TelemetryState }) {
  const text = useTexts(TELEMETRY);
  // At most one of the two notes shows, as a missing endpoint is only mentioned while reports are
  // enabled. The payload is shown either way; `sent` just decides whether its heading calls it the
  // last one sent or a preview.
  const { enabled, endpoint, sent, payload, pendingErrors, lastAttempt } = state;
  return (
    <>
      {!enabled && <Note>{text.disabledNote}</Note>}
      {enabled && !endpoint && <Note>{text.devNote}</Note>}
      <h3>{sent ? text.lastSent : text.preview}</h3>
      <pre className={styles.payload}>{JSON.stringify(payload, null, 2)}</pre>
      {pendingErrors > 0 && <p>{text.pending({ n: pendingErrors })}</p>}
      {lastAttempt && <Attempt attempt={lastAttempt} />}
    </>
  );
}

function Attempt({ attempt: { at, result, status, message } }: { attempt: SendAttempt }) {
  const text = useTexts(TELEMETRY);
  const time = moment(at, useLanguage());
  const outcome = result === 'sent' ? text.sent : text.failed;
  // A failure without an HTTP status means that no answer came, so the general text replaces the
  // message. With status 503 the line ends in "(HTTP 503)", followed by the message if there is
  // one.
  const why = status || result === 'sent' ? message : text.unreachable;
  const line = `${text.lastAttempt}: ${time} · ${outcome}${status ? ` (HTTP ${status})` : ''}${why ? ` — ${why}` : ''}`;
  return result === 'sent' ? <p className={styles.muted}>{line}</p> : <Note tone="wait">{line}</Note>;
}
