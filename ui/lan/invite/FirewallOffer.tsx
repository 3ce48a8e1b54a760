/*
 * Shows a card that asks to open the firewall, as long as the LAN store holds a `firewallOffer`.
 * Allowing sends the request over the bridge and puts the outcome on the card, which stays open;
 * "later" clears the offer in the store, and that takes the card away.
 */
import { useState } from 'react';
import { api } from '#bridge/api.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import styles from './cards.module.css';
import { INVITE_TEXTS } from './texts.ts';

/** Offers to let the others on the network see this computer. */
export function FirewallOffer() {
  // Reduced to a boolean, so another offer in place of the first does not render this again. The
  // result lives in `Offer` and is gone once the offer is cleared.
  const isOffered = useLan(({ firewallOffer }) => firewallOffer !== null);
  return isOffered && <Offer />;
}

function Offer() {
  const text = useTexts(INVITE_TEXTS).firewall;
  const [result, setResult] = useState<{ ok: boolean; message: string } | null>(null);

  async function allow(): Promise<void> {
    // A call that fails becomes null: no result is set, and the card stays as it was, ready for
    // another try.
    const answer = await api.lan.firewallAdd().catch(() => null);
    if (answer) setResult({ ok: answer.ok, message: answer.ok ? text.done : lanText(answer.message || text.failed) });
  }
  return (
    <Panel raised aria-label={text.label} className={styles.card}>
      <h2 className={styles.title}>{text.title}</h2>
      <p className={styles.text}>{text.text}</p>
      {result && (
        <Note tone={result.ok ? 'ok' : 'bad'} role="status" className={styles.result}>
          {result.message}
        </Note>
      )}
      <div className={styles.acts}>
        <JobButton kind="primary" size={28} job={allow}>
          {text.allow}
        </JobButton>
        <Button size={28} onClick={() => useLan.getState().set({ firewallOffer: null })}>
          {text.later}
        </Button>
      </div>
    </Panel>
  );
}
