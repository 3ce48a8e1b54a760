/*
 * Lets the user look at the three modes of the network and shows the panels that belong to the one
 * picked. The pick lives only in this page, while the mode in force comes from the shared status;
 * comparing the two decides between setting up, running and turning off. A setup target in the
 * store can make the pick from elsewhere.
 */
import { Network } from 'lucide-react';
import { useState } from 'react';
import { hasBridge } from '#bridge/channels.ts';
import type { LanStatus } from '#bridge/lan.ts';
import { Radio } from '#ui/kit/entry/Radio.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import type { ToolTab } from '#ui/page/toolTab.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ClientPanel } from '../client/ClientPanel.tsx';
import { PeerSettings } from '../client/PeerSettings.tsx';
import page from '../state/page.module.css';
import styles from './LanPage.module.css';
import { ServerPanel } from './ServerPanel.tsx';
import { ServerSetup } from './ServerSetup.tsx';
import { TurnOff } from './TurnOff.tsx';
import { LAN_TEXTS } from './texts.ts';

/**
 * LanPage can be named before it is declared because function declarations are hoisted; as a const
 * it would throw while the module loads.
 */
export const lanTab: ToolTab = { id: 'lan', label: LAN_TEXTS.tab, Icon: Network, Component: LanPage };

type Mode = LanStatus['mode'];

/** Which part this computer plays on the local network: a choice shows what belongs to it, and changes nothing yet. */
export function LanPage() {
  const text = useTexts(LAN_TEXTS);
  const status = useLan((state) => state.status);
  const target = useLan((state) => state.setupTarget);
  // Undefined means that nothing has been picked, and the page then follows the mode in force.
  const [picked, setPicked] = useState<Mode | undefined>(target?.mode);
  const [lastTarget, setLastTarget] = useState(target);
  // Setting state while rendering makes React render again before anything is shown, so the old
  // choice doesn't flash up. Remembering the target first is what ends the repetition. Targets are
  // compared by identity, so a new object picks its mode again, while a cleared target leaves the
  // pick alone.
  if (target !== lastTarget) {
    setLastTarget(target);
    if (target) setPicked(target.mode);
  }
  // Has to stay below the hooks, which React needs in the same order at each render.
  if (!hasBridge() || !status) return <p className={styles.alone}>{hasBridge() ? text.loading : text.desktopOnly}</p>;

  // With "server" in force and "off" picked, the page offers to turn it off; with nothing picked,
  // it shows the server's panel.
  const mode = picked ?? status.mode;
  // A portable copy can't be picked as server: that option is disabled and its hint replaced by
  // the reason.
  const isPortable = status.channel === 'portable';
  const option = (value: Mode) => ({ value, label: text.mode[value].title, hint: text.mode[value].text });
  return (
    <>
      <PageSection title={text.tab}>
        <p className={page.text}>{text.text}</p>
        {status.demo && <Note tone="wait">{text.demo}</Note>}
        <Radio<Mode>
          cards
          aria-label={text.mode.label}
          className={styles.modes}
          options={[
            option('off'),
            { ...option('server'), ...(isPortable && { hint: text.mode.portable, disabled: true }) },
            option('client'),
          ]}
          value={mode}
          disabled={status.demo}
          onChange={setPicked}
        />
      </PageSection>
      {mode === 'off' && status.mode !== 'off' && <TurnOff />}
      {mode === 'server' && (status.mode === 'server' ? <ServerPanel status={status} /> : <ServerSetup />)}
      {mode === 'client' && <ClientPanel />}
      <PeerSettings />
    </>
  );
}
