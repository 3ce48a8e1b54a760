/*
 * Puts the probed server's name and short fingerprint before the user and hands the decision back
 * to ServerList. It stores nothing itself: agreeing and cancelling are callbacks, and `busy` comes
 * from the work that the list runs. An incompatible server is still shown, with a note, but cannot
 * be agreed to.
 */
import type { ProbeResult } from '#bridge/lanPeers.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { ToneCard } from '#ui/kit/states/ToneCard.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useServerLock } from '#ui/records/access/serverLock.ts';
import { useTexts } from '#ui/text/texts.ts';
import page from '../state/page.module.css';
import styles from './ServerList.module.css';
import { SERVERS_TEXTS } from './texts.ts';

interface TrustBoxProps {
  server: ProbeResult;
  busy: boolean;
  onTrust(): void;
  onCancel(): void;
}

/** The fingerprint that the user has to compare with the one at the server. */
export function TrustBox({ server, busy, onTrust, onCancel }: TrustBoxProps) {
  const { trust: text, fingerprint, cancel } = useTexts(SERVERS_TEXTS);
  const locked = useServerLock();
  // This comes from the probe, or from ServerList when the announced fingerprint differs from the
  // probed one. It changes the tone, the warning and the look of the button, but leaves agreeing
  // possible, since a server that was set up anew also has a new certificate.
  const isChanged = server.known === 'changed';
  return (
    <ToneCard
      role="group"
      aria-label={server.name}
      tone={isChanged ? 'bad' : 'info'}
      ref={comeIntoSight}
      data-changed={isChanged || undefined}
      className={styles.trust}
    >
      {/* The keyboard is still where the address was entered. */}
      <div role="alert" className={styles.told}>
        {isChanged && (
          <p>
            <b>{text.changed}</b>
          </p>
        )}
        <p>
          {text.server}: <b>{server.name}</b> · {fingerprint} <b className={page.code}>{server.short}</b>
        </p>
        <p>{text.text}</p>
      </div>
      {!server.compatible && <Note tone="bad">{text.mismatch}</Note>}
      <div className={page.row}>
        <Button
          kind={isChanged ? 'dangerFill' : 'primary'}
          disabled={busy || !server.compatible}
          reason={locked}
          onClick={onTrust}
        >
          {text.agree}
        </Button>
        <Button onClick={onCancel}>{cancel}</Button>
      </div>
    </ToneCard>
  );
}
