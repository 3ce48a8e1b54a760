/*
 * Takes a user name and a password and signs in through the bridge. The fields live in local
 * state, and submit hands the request to useWork, which gives back the busy flag for the button
 * and the error for the note. A refusal in the answer is thrown, so it reaches the user by the
 * same way as a failed call. Only after a success is the password emptied and onDone told whether
 * the question about local records is still to come.
 */
import { clsx } from 'clsx';
import { type ReactNode, type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import { fold } from '#model/search.ts';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useWork } from '../state/useWork.ts';
import styles from './LoginForm.module.css';
import { LOGIN_TEXTS } from './texts.ts';

interface LoginFormProps {
  /** The two fields stand side by side. */
  compact?: boolean;
  /** Other buttons, before the one that signs in. */
  children?: ReactNode;
  /** With `needsJoin` the user has yet to say what happens to the computer's own records. */
  onDone?(answer: { needsJoin: boolean }): void;
}

/** Ready to be typed into, unless the user is busy elsewhere: on a page it comes by itself. */
function offered(field: HTMLInputElement | null): void {
  // With nothing focused, the active element is the body. React also calls this with null when the
  // field goes, hence the optional call. Because the function stands outside the component it
  // stays the same one between renders; an inline one would be called again after each render and
  // could take the focus back.
  if (document.activeElement === document.body) field?.focus();
}

export function LoginForm({ compact, children, onDone }: LoginFormProps) {
  const text = useTexts(LOGIN_TEXTS);
  const { busy, error, run } = useWork();
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const [remember, setRemember] = useState(true);
  // Only a truly empty field counts: a single space is enough to let the form be sent.
  const isEmpty = username === '' || password === '';

  function submit(event: SubmitEvent) {
    event.preventDefault();
    // React passes events up the component tree, even out of a portal, so a form further up would
    // otherwise get this submit, too.
    event.stopPropagation();
    if (isEmpty) return;
    void run(async () => {
      // Only the name is folded; the password goes out exactly as typed.
      const answer = await api.lan.login({ username: fold(username), password, remember });
      // A device that still waits for approval is told so first, even if the answer carries an
      // error. Otherwise the error is shown, and the general text when that is missing or empty.
      if (!answer.ok) throw new Error(answer.pending ? text.pending : answer.error || text.failed);
      setPassword('');
      // The field may be absent from the answer; the comparison turns that into a plain false.
      onDone?.({ needsJoin: answer.needsJoin === true });
    });
  }
  return (
    <form className={styles.form} onSubmit={submit}>
      <div className={clsx(styles.fields, compact && styles.compact)}>
        <Field label={text.username}>
          <Input
            ref={offered}
            value={username}
            autoComplete="username"
            onChange={(event) => setUsername(event.target.value)}
          />
        </Field>
        <Field label={text.password}>
          <Input
            type="password"
            value={password}
            autoComplete="current-password"
            onChange={(event) => setPassword(event.target.value)}
          />
        </Field>
      </div>
      <Check checked={remember} onChange={setRemember}>
        {text.remember}
      </Check>
      {error && (
        <Note ref={comeIntoSight} tone="bad" role="alert">
          {error}
        </Note>
      )}
      <div className={styles.acts}>
        {children}
        <BusyButton
          kind="primary"
          type="submit"
          label={text.submit}
          busyLabel={text.submitting}
          busy={busy}
          disabled={busy || isEmpty}
        />
      </div>
    </form>
  );
}
