/*
 * Shows a guide in three steps, each with a small picture, a title and a text. Whether it is open
 * is kept in the LAN store, so other parts can open it by setting `howtoOpen`, as the suggestion
 * card does. It is left by closing it or by going on to the network settings.
 */
import { Monitor, Server, User } from 'lucide-react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { openLanSettings } from '../state/openLanSettings.ts';
import styles from './HowToDialog.module.css';
import { Linked } from './Linked.tsx';
import { INVITE_TEXTS } from './texts.ts';

/**
 * The keys must match the step texts under `how`, as both are looked up by the same step name.
 * `Linked` draws a line between neighbours, so a single icon stands without one.
 */
const STEPS = { server: [Server], users: [Server, User], others: [Monitor, Server, Monitor] } as const;

/** Working together in three steps. */
export function HowToDialog() {
  const text = useTexts(INVITE_TEXTS).how;
  const open = useLan((state) => state.howtoOpen);
  const close = () => useLan.getState().set({ howtoOpen: false });
  return (
    <Dialog
      open={open}
      title={text.title}
      closeLabel={text.close}
      width={880}
      footer={
        <>
          <Button onClick={close}>{text.close}</Button>
          <Button
            kind="primary"
            onClick={() => {
              close();
              openLanSettings();
            }}
          >
            {text.open}
          </Button>
        </>
      }
      onClose={close}
    >
      <ol className={styles.steps}>
        {(['server', 'users', 'others'] as const).map((step) => (
          <li key={step}>
            <Linked icons={STEPS[step]} />
            <h3>{text[step].title}</h3>
            <p>{text[step].text}</p>
          </li>
        ))}
      </ol>
    </Dialog>
  );
}
