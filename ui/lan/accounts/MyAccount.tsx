/*
 * Shows the signed-in user with the role, and offers to change the password or sign out. The user
 * is read from the LAN store, and without one the section is left out. The password form is a
 * component of its own that is mounted only while it is open, so its fields live no longer than
 * that. It reports back through `onDone` alone.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import { MIN_PIN } from '#bridge/lan.ts';
import { roleText } from '#model/sync/roleText.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { entered, Input } from '#ui/kit/entry/Input.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { flushRecords } from '#ui/records/store/recordStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanErrText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import { useWork } from '../state/useWork.ts';
import { ACCOUNT_TEXTS } from './texts.ts';

/** What was typed last still goes out under the user's own name. The status that follows shows the result. */
async function signOut(): Promise<void> {
  // This has to be finished before the logout is sent. If it rejects, the logout is not sent at
  // all.
  await flushRecords();
  // A failed logout is passed over silently: the user shown comes from the store, so the page goes
  // on showing whoever is still signed in there.
  await api.lan.logout().catch(() => {});
}

/** Who has signed in here. */
export function MyAccount() {
  const text = useTexts(ACCOUNT_TEXTS);
  const language = useLanguage();
  const me = useLan(({ status }) => status?.me);
  const [isChanging, setChanging] = useState(false);
  // This comes after the hooks, which must run at each drawing. `isChanging` outlives a sign-out
  // while this component stays mounted, but the typed passwords go with the form.
  if (!me) return null;
  return (
    <PageSection title={text.title}>
      <div className={page.row}>
        <span>
          <b>{me.name}</b> · {me.username} · <Chip tone="info">{roleText(me.roleName, language)}</Chip>
        </span>
        <Button size={28} aria-expanded={isChanging} onClick={() => setChanging(!isChanging)}>
          {text.password}
        </Button>
        <Button size={28} onClick={signOut}>
          {text.signOut}
        </Button>
      </div>
      {isChanging && <PasswordForm onDone={() => setChanging(false)} />}
    </PageSection>
  );
}

function PasswordForm({ onDone }: { onDone(): void }) {
  const text = useTexts(ACCOUNT_TEXTS);
  const { busy, run } = useWork();
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');

  function change(event: SubmitEvent) {
    // Otherwise the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // The same limit disables the button below; here it also holds for a submit that comes some
    // other way. A text of exactly `MIN_PIN` characters passes.
    if (next.length < MIN_PIN) return;
    void run(async () => {
      // The form closes only after the server has agreed. On an error `onDone` is skipped, so both
      // texts stay and can be corrected.
      try {
        await api.lan.changePassword(current, next);
        showToast(text.changed);
        onDone();
      } catch (error) {
        notifyError(lanErrText(error));
      }
    });
  }
  return (
    <form className={page.row} data-fields onSubmit={change}>
      <Field label={text.current}>
        <Input
          ref={entered}
          type="password"
          value={current}
          autoComplete="current-password"
          onChange={(event) => setCurrent(event.target.value)}
        />
      </Field>
      <Field label={text.next}>
        <Input
          type="password"
          value={next}
          autoComplete="new-password"
          onChange={(event) => setNext(event.target.value)}
        />
      </Field>
      <Button type="submit" busy={busy} disabled={next.length < MIN_PIN}>
        {text.change}
      </Button>
    </form>
  );
}
