import { useState } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import { JoinDialog } from './JoinDialog.tsx';
import styles from './LoginDialog.module.css';
import { LoginForm } from './LoginForm.tsx';
import { LOGIN_TEXTS } from './texts.ts';

/** Asks to sign in when that has become necessary, and then what happens to the computer's own records. */
export function LoginDialog() {
  const text = useTexts(LOGIN_TEXTS).dialog;
  const wanted = useLan((state) => state.loginOpen);
  const mode = useLan(({ status }) => status?.mode ?? 'off');
  const name = useLan(({ status }) => status?.serverName);
  /** Somebody who was signed in until now has to know what has ended that. That no server answers, the form says itself. */
  const reason = useLan(({ status }) => (status?.state === 'offline' ? null : status?.error));
  const set = useLan((state) => state.set);
  const [joining, setJoining] = useState(false);
  if (joining) return <JoinDialog onDone={() => setJoining(false)} />;

  const close = () => set({ loginOpen: false });
  const { title, note } =
    mode === 'server' ? text.server : { ...text.client, title: text.client.title({ name: name || text.noName }) };
  return (
    <Dialog open={wanted && mode !== 'off'} title={title} closeLabel={text.notNow} onClose={close}>
      <p className={styles.note}>{note}</p>
      {reason && (
        <Note tone="wait" className={styles.reason}>
          {lanText(reason)}
        </Note>
      )}
      <LoginForm
        onDone={({ needsJoin }) => {
          close();
          setJoining(needsJoin);
        }}
      >
        <Button className={styles.later} onClick={close}>
          {text.notNow}
        </Button>
      </LoginForm>
    </Dialog>
  );
}
