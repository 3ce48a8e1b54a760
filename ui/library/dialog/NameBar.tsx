/*
 * Lets a user without an account give a name, which is used to log in to the provider with an
 * empty password. The sign-in hook runs the attempt and supplies the busy state and the error,
 * which takes the place of the hint. A name that was accepted is also written to the
 * configuration, where the next start finds it.
 */
import { useId, useState } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { saveConfig } from '../connection/saveConfig.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';
import { useSignIn } from './SignIn.tsx';

/** In a shared folder a name is all that a user needs, and only to save. */
export function NameBar({ screen }: { screen: LibraryScreen }) {
  const text = useTexts(STRINGS);
  const field = useId();
  const [typed, setTyped] = useState('');
  const { busy, error, run } = useSignIn(screen);
  // Spaces alone count as no name: the button is disabled and the submit handler returns.
  const name = typed.trim();
  return (
    <form
      className={styles.nameBar}
      onSubmit={(event) => {
        // Keeps the browser from sending the form itself and loading the page anew.
        event.preventDefault();
        if (name === '') return;
        void run(async () => {
          const user = await screen.provider.login(name, '');
          // Comes after the login, so a name that was refused is not remembered. It is not
          // awaited: a failure to store it does not undo the login.
          rememberName(name);
          return user;
        });
      }}
    >
      <label htmlFor={field}>{text.login.name}</label>
      <Input id={field} size={28} autoComplete="name" value={typed} onChange={({ target }) => setTyped(target.value)} />
      <Button size={28} type="submit" disabled={busy || name === ''}>
        {text.login.nameSubmit}
      </Button>
      <span data-bad={error ? '' : undefined} role={error ? 'alert' : undefined}>
        {error || text.login.nameHint}
      </span>
    </form>
  );
}

/** Or it would have to be entered after every start. */
export const rememberName = (userName: string): void => void saveConfig({ userName }).catch(() => {});
