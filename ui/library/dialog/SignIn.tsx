/*
 * Lets somebody log in, register or go on as a guest, with one form whose texts and fields depend
 * on isNew. Submitting leads to onLogin or onRegister, and both hand their provider call to run
 * from useSignIn. That hook holds the busy flag and the message that the form displays, puts the
 * user on the shared screen and has the library read again. Only after that does it flush the
 * saves that were waiting.
 */
import { useEffect, useRef, useState } from 'react';
import { errText } from '#model/errText.ts';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { entered, Input, type InputProps } from '#ui/kit/entry/Input.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useTexts } from '#ui/text/texts.ts';
import type { AuthMode } from '../connection/libNotify.ts';
import { flushPending } from '../offline/pendingSaves.ts';
import { AuthError } from '../provider/errors.ts';
import type { LibraryUser } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';

const SHORTEST = 8;

interface SignInProps {
  screen: LibraryScreen;
  initialMode: AuthMode | null;
  onGuest(): void;
}

/** Stands in place of the library's drawings as long as nobody is signed in. */
export function SignIn({ screen, initialMode, onGuest }: SignInProps) {
  const text = useTexts(STRINGS);
  const { provider } = screen;
  // Read once, as the form mounts: a later change of initialMode doesn't switch it. Null starts
  // with the login.
  const [isNew, setNew] = useState(initialMode === 'signup');
  // Both forms share these entries, so what was typed as the login's identity reappears as the
  // email after switching to registration.
  const [entries, setEntries] = useState({ name: '', identity: '', password: '', again: '' });
  const { busy, error, setError, run } = useSignIn(screen);
  const form = useRef<HTMLFormElement>(null);
  const { isOpen } = screen;
  // biome-ignore lint/correctness/useExhaustiveDependencies(isNew): the other form has another first field
  useEffect(() => {
    // On a first mount together with the screen, isOpen still answers false, because effects of
    // children run before those of their parents. Later the first input is the name when
    // registering and the identity when logging in.
    if (isOpen()) entered(form.current?.querySelector('input') ?? null); // as it opens, the dialog does so itself
  }, [isOpen, isNew]);
  const identity = entries.identity.trim();

  const onLogin = () => run(() => provider.login(identity, entries.password));
  function onRegister() {
    // Only registration checks the length: 7 characters are refused, 8 pass. Returning before run
    // means that nothing is sent.
    if (entries.password.length < SHORTEST) return setError(text.login.tooShort);
    // Compared exactly as typed; unlike the identity, passwords aren't trimmed, so a trailing
    // blank counts.
    if (entries.password !== entries.again) return setError(text.login.mismatch);
    const { name, password } = entries;
    // A provider without register yields undefined here, and run then falls back to the provider's
    // current user.
    return run(async () => provider.register?.({ email: identity, password, name }));
  }
  const field = (member: keyof typeof entries, label: string, rest: InputProps) => (
    <Field label={label}>
      <Input
        required
        value={entries[member]}
        onChange={({ target }) => setEntries((now) => ({ ...now, [member]: target.value }))}
        {...rest}
      />
    </Field>
  );
  return (
    <form
      ref={form}
      className={styles.signIn}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void (isNew ? onRegister() : onLogin());
      }}
    >
      <div>
        <h3 className={styles.heading}>{isNew ? text.login.registerTitle : text.login.title}</h3>
        <p className={styles.hint}>{isNew ? text.login.registerIntro : text.login.intro}</p>
      </div>
      <Note>{text.login.publicNotice}</Note>
      {isNew && field('name', text.login.fullName, { autoComplete: 'name' })}
      {field(
        'identity',
        isNew ? text.login.email : text.login.identity,
        isNew ? { type: 'email', autoComplete: 'email' } : { autoComplete: 'username' },
      )}
      {field('password', text.login.password, {
        type: 'password',
        autoComplete: isNew ? 'new-password' : 'current-password',
      })}
      {isNew && field('again', text.login.passwordAgain, { type: 'password', autoComplete: 'new-password' })}
      {error && (
        <Note tone="bad" role="alert">
          {error}
        </Note>
      )}
      <BusyButton
        kind="primary"
        type="submit"
        busy={busy}
        label={isNew ? text.login.registerSubmit : text.login.submit}
        busyLabel={isNew ? text.login.registerBusy : text.login.busy}
      />
      {provider.register && (
        <Button
          onClick={() => {
            setNew(!isNew);
            // A message such as the one for differing passwords belongs to the form being left,
            // while the entries stay.
            setError('');
          }}
        >
          {isNew ? text.login.haveAccount : text.login.register}
        </Button>
      )}
      <p className={styles.guest}>
        <Button kind="quiet" onClick={onGuest}>
          {text.templates.guest}
        </Button>
        <span className={styles.hint}> · {text.templates.guestHint}</span>
      </p>
    </form>
  );
}

/** Runs what signs somebody in, and takes that user over. */
export function useSignIn({ provider, setUser, reload }: LibraryScreen) {
  const text = useTexts(STRINGS);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  async function run(signIn: () => Promise<LibraryUser | undefined>): Promise<void> {
    if (busy) return;
    setBusy(true);
    setError('');
    try {
      // The user is set before the reload, so that the library is asked again on behalf of whoever
      // has just signed in.
      setUser((await signIn()) ?? provider.currentUser());
      reload();
      // The second reload is needed only when something was flushed, since the first one may have
      // read the library without it.
      if ((await flushPending()) > 0) reload(); // what has waited for a sign-in
    } catch (error) {
      setError(error instanceof AuthError ? text.login.failed : errText(error) || text.errorGeneric);
    }
    // Reached after success and failure alike, as the catch above lets nothing through.
    setBusy(false);
  }
  return { busy, error, setError, run };
}
