/*
 * Suggests working together while this computer's LAN mode is off and others were seen on the
 * network. Each button reports its action over the bridge and changes the LAN store at once;
 * setting up scans the network again first, then leaves a target in the store and opens the
 * settings.
 */
import { Monitor } from 'lucide-react';
import { api } from '#bridge/api.ts';
import type { PeerAction } from '#bridge/lanPeers.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { openLanSettings } from '../state/openLanSettings.ts';
import styles from './cards.module.css';
import { Linked } from './Linked.tsx';
import { suggestSetupTarget, suggestText } from './suggestion.ts';
import { INVITE_TEXTS } from './texts.ts';

/** Proposes to work together with the others who were seen on the network. */
export function PeerSuggest() {
  const text = useTexts(INVITE_TEXTS).suggest;
  // Returns the stored list itself. A list built here would be new on each call and look like a
  // change to the store's hook.
  const peers = useLan(({ status, suggest }) => (status?.mode === 'off' ? suggest?.peers : undefined));
  const set = useLan((state) => state.set);
  if (!peers?.length) return null;

  // Builds a click handler. The patch does not wait for the bridge, so a failed call still closes
  // the card. `howto` leaves `suggest` alone, and the card stays behind the guide.
  const answer = (action: PeerAction, patch: Parameters<typeof set>[0]) => () => {
    api.lan.peerAction(action).catch(() => {}); // at worst it is proposed once more
    set(patch);
  };
  async function setUp(): Promise<void> {
    // One of them may have become the server since: nobody is led to make a second one.
    const now = await api.lan.peerScan().catch(() => []);
    // An empty or failed scan falls back to the peers on the card. If one of them had no server
    // then but has one now, the target turns from `server` into `client`. The last parentheses run
    // the handler that `answer` returns.
    answer('setup', { suggest: null, setupTarget: suggestSetupTarget(now.length > 0 ? now : (peers ?? [])) })();
    openLanSettings();
  }
  return (
    <Panel raised aria-label={text.label} className={styles.card}>
      <div className={styles.head}>
        <Linked icons={[Monitor, Monitor]} />
        <p className={styles.title}>{suggestText(peers)}</p>
      </div>
      <p className={styles.text}>{text.note}</p>
      <div className={styles.acts}>
        <Button size={28} onClick={answer('howto', { howtoOpen: true })}>
          {text.how}
        </Button>
        <JobButton kind="primary" size={28} job={setUp}>
          {text.setUp}
        </JobButton>
        <Button size={28} onClick={answer('later', { suggest: null })}>
          {text.later}
        </Button>
        <Button kind="quiet" size={28} onClick={answer('never', { suggest: null })}>
          {text.never}
        </Button>
      </div>
    </Panel>
  );
}
