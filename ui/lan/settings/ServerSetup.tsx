/*
 * Collects the name, port and first administrator of a new server and sends them as one setup
 * request. All entries live in one state object, which `entry` ties to the inputs. Submitting goes
 * through `run`, so an error thrown on the way ends up as the note above the button. After success
 * the firewall rule may be offered, and when this form is replaced by the server's own panel,
 * `leadOn` moves the focus there.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import { DEFAULT_PORT, MIN_PIN } from '#bridge/lan.ts';
import { fold } from '#model/search.ts';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import page from '../state/page.module.css';
import { useWork } from '../state/useWork.ts';
import { offerFirewallRule } from './firewallRule.ts';
import { SETUP_TEXTS } from './texts.ts';
import { isWeak } from './weakPassword.ts';

/** Makes this computer the server, with its first administrator. */
export function ServerSetup() {
  const text = useTexts(SETUP_TEXTS);
  const channel = useLan(({ status }) => status?.channel);
  const { busy, error, run } = useWork();
  // The function runs on the first render only. It reads the store without subscribing, so a later
  // change of the device name leaves the typed server name alone.
  const [entries, setEntries] = useState(() => ({
    serverName: useLan.getState().status?.deviceName ?? '',
    port: String(DEFAULT_PORT),
    username: 'admin',
    name: '',
    password: '',
    repeated: '',
  }));
  // `repeated` is taken out here so that it is not sent. `setup` keeps the rest, with the port
  // still as text.
  const { password, repeated, ...setup } = entries;
  // The full name may stay empty, and a differing repetition does not hold the button back; that
  // is told on submit.
  const isReady = setup.serverName !== '' && setup.username !== '' && password.length >= MIN_PIN;

  // Gives an input its value and its change handler. `read` cleans the text before it is stored,
  // so the field shows what will be sent: '80a8' typed as a port becomes '808'.
  const entry = (key: keyof typeof entries, read = (typed: string) => typed) => ({
    value: entries[key],
    onChange: (event: { target: { value: string } }) => setEntries({ ...entries, [key]: read(event.target.value) }),
  });
  const secret = { type: 'password', autoComplete: 'new-password' };

  // The order matters: the passwords are compared before anything is sent, and the rule is offered
  // only once the server has answered ok. An answer without an error text falls back to the
  // general sentence. `offerFirewallRule` catches its own failures, so a refused rule does not
  // read as a failed setup.
  function start(event: SubmitEvent): void {
    event.preventDefault();
    if (!isReady) return;
    void run(async () => {
      if (password !== repeated) throw new Error(text.different);
      const answer = await api.lan.serverSetup({ ...setup, port: Number(setup.port), password });
      if (!answer.ok) throw new Error(answer.error || text.failed);
      if (channel === 'setup') await offerFirewallRule();
    });
  }
  return (
    <PageSection title={text.title}>
      <p className={page.text}>{text.text}</p>
      <form ref={leadOn} className={page.form} onSubmit={start}>
        <div className={page.fields}>
          <Field label={text.serverName}>
            <Input maxLength={40} {...entry('serverName')} />
          </Field>
          <Field label={text.port}>
            <Input inputMode="numeric" {...entry('port', digits)} />
          </Field>
          <Field label={text.username}>
            <Input autoComplete="off" {...entry('username', fold)} />
          </Field>
          <Field label={text.name}>
            <Input autoComplete="off" {...entry('name')} />
          </Field>
          <Field label={text.password}>
            <Input {...secret} {...entry('password')} />
          </Field>
          <Field label={text.repeated}>
            <Input {...secret} {...entry('repeated')} />
          </Field>
        </div>
        <p className={page.weak}>{isWeak(password) && text.weak}</p>
        <p className={page.note}>{channel === 'store' ? text.store : text.firewall}</p>
        {error && (
          <Note ref={comeIntoSight} tone="bad" role="alert">
            {error}
          </Note>
        )}
        <div className={page.row}>
          <BusyButton
            kind="primary"
            type="submit"
            label={text.start}
            busyLabel={text.starting}
            busy={busy}
            disabled={busy || !isReady}
          />
        </div>
      </form>
    </PageSection>
  );
}

/** The running server takes its place: the keyboard goes on there, and a screen reader tells of it. */
function leadOn(form: HTMLElement | null): (() => void) | undefined {
  if (!form) return undefined;
  const around = form.closest('[role=tabpanel]');
  // React runs this returned cleanup when the form goes away. `leadOn` stands outside the
  // component to keep one identity; as an inline function it would be detached and attached on
  // every render.
  return () => {
    // Focus elsewhere on the page is left where it is.
    if (!form.contains(document.activeElement)) return;
    // The microtask waits until React has put the new panel in place. If no server row is there,
    // nothing happens.
    queueMicrotask(() => around?.querySelector<HTMLElement>('[data-server-state]')?.focus());
  };
}

/** The digits in what is typed as a port. */
export const digits = (typed: string): string => typed.replace(/\D/g, '');
