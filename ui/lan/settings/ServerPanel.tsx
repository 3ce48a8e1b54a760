/*
 * Shows the server that runs on this computer, with its facts, its firewall standing and a way to
 * change its name and port, and below that either a sign-in form or the account panels. One
 * LanStatus comes in from above and is handed down; nothing here fetches it. ServerState reads the
 * server part of it with defaults for what is absent, and swaps its edit button for OptionsForm.
 * That form keeps its own copy of both values, sends them in one request, and closes only when the
 * request has succeeded.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import { DEFAULT_PORT, type LanStatus } from '#bridge/lan.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { entered, Input } from '#ui/kit/entry/Input.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import type { Tone } from '#ui/kit/tone.ts';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useServerLock } from '#ui/records/access/serverLock.ts';
import { useTexts } from '#ui/text/texts.ts';
import { AdminPanels } from '../accounts/AdminPanels.tsx';
import { MyAccount } from '../accounts/MyAccount.tsx';
import { setupDownloadUrl } from '../bar/setupDownload.ts';
import { LoginForm } from '../login/LoginForm.tsx';
import { lanErrText, lanText } from '../state/lanErrText.ts';
import { lanStateText } from '../state/lanState.ts';
import page from '../state/page.module.css';
import { StatusLight } from '../state/StatusLight.tsx';
import { useWork } from '../state/useWork.ts';
import { FirewallRule } from './FirewallRule.tsx';
import { digits } from './ServerSetup.tsx';
import { FIREWALL_TEXTS, SERVER_TEXTS } from './texts.ts';

/**
 * A value without an entry here, such as 'n/a' or 'unknown', falls back to the tone 'off' where
 * the chip is drawn, so only a present or a missing rule stands out.
 */
const FIREWALL_TONE: Record<string, Tone> = { ok: 'ok', missing: 'wait' };

/** The server that runs on this computer, and who may use it. */
export function ServerPanel({ status }: { status: LanStatus }) {
  const text = useTexts(SERVER_TEXTS);
  // Without `me` the sign-in form shows whatever the state is, and the state 'login' shows it even
  // while `me` is set. Past that test `me.admin` can be read without a null check.
  const { state, me } = status;
  return (
    <>
      <ServerState status={status} />
      {state === 'login' || !me ? (
        <PageSection title={text.signIn}>
          <LoginForm compact />
        </PageSection>
      ) : (
        <>
          <MyAccount />
          {me.admin ? <AdminPanels /> : <p className={page.alone}>{text.notAdmin}</p>}
        </>
      )}
    </>
  );
}

function ServerState({ status }: { status: LanStatus }) {
  const text = useTexts(SERVER_TEXTS);
  const firewallText = useTexts(FIREWALL_TEXTS);
  const [isEditing, setEditing] = useState(false);
  const locked = useServerLock();
  const { server, serverName, appVersion } = status;
  // An absent server reads as not running, without addresses, and with the firewall 'unknown'.
  // `port` stays undefined on purpose of the form below, which then starts from DEFAULT_PORT.
  const { running = false, error, addresses = [], port, firewall = 'unknown', publicAddresses = [] } = server ?? {};
  const isMissing = firewall === 'missing';
  // An empty string means no link: the note tests it before drawing the colon and the anchor.
  const download = server?.storeHelp ? setupDownloadUrl(appVersion) : '';
  // The first row has tabIndex -1, so a script can focus it though Tab skips it. `leadOn` in
  // ServerSetup.tsx finds it by data-server-state, so the two attributes must stay together.
  return (
    <PageSection title={text.title}>
      <div ref={comeIntoSight} tabIndex={-1} data-server-state className={page.row}>
        <StatusLight color={running ? 'green' : 'red'} />
        <span>
          <b>{running ? text.running : text.closed}</b> · {lanStateText(status)}
        </span>
      </div>
      {error && (
        <Note tone="bad">
          {lanText(error)} {server?.storeHelp && text.storeHelp}
          {download && (
            <>
              :{' '}
              <a href={download} target="_blank" rel="noreferrer">
                {text.download}
              </a>
            </>
          )}
        </Note>
      )}
      <dl className={page.facts}>
        <dt>{text.name}</dt>
        <dd>{serverName}</dd>
        <dt>{text.addresses}</dt>
        <dd>{addresses.map((address) => `${address}:${port}`).join(' · ') || '—'}</dd>
        <dt>{text.fingerprint}</dt>
        <dd>
          <b className={page.code}>{server?.short || '—'}</b> {text.compare}
        </dd>
        <dt>{text.clients}</dt>
        <dd>{server?.clients ?? 0}</dd>
        <dt>{firewallText.title}</dt>
        <dd>
          <Chip tone={FIREWALL_TONE[firewall] ?? 'off'}>{firewallText.state[firewall]}</Chip>
        </dd>
      </dl>
      {(isMissing || publicAddresses.length > 0) && <FirewallRule {...{ isMissing, publicAddresses }} />}
      {isEditing ? (
        <OptionsForm name={serverName ?? ''} port={String(port ?? DEFAULT_PORT)} onDone={() => setEditing(false)} />
      ) : (
        <div className={page.row}>
          <Button reason={locked} onClick={() => setEditing(true)}>
            {text.edit}
          </Button>
        </div>
      )}
    </PageSection>
  );
}

interface OptionsFormProps {
  name: string;
  port: string;
  /**
   * Called after a successful save; ServerState then unmounts the form, and what was typed goes
   * with it.
   */
  onDone(): void;
}

/**
 * `shown` holds the name and port as they were when the form opened. They only seed the state, so
 * a status that arrives later does not overwrite what is being typed.
 */
function OptionsForm({ onDone, ...shown }: OptionsFormProps) {
  const text = useTexts(SERVER_TEXTS);
  const { busy, run } = useWork();
  const [serverName, setServerName] = useState(shown.name);
  const [port, setPort] = useState(shown.port);

  function save(event: SubmitEvent): void {
    event.preventDefault();
    // The field holds text of digits only: '8080' is sent as 8080, and an emptied field as 0.
    const options = { serverName, port: Number(port) };
    // The failure is handled inside `then`, so `run` sees the work succeed and its own `error`
    // stays empty. The form stays open with its entries, and a second submit during the request is
    // dropped by `run`.
    void run(() => api.lan.serverOptions(options).then(onDone, (error) => notifyError(lanErrText(error))));
  }
  return (
    <form className={page.row} data-fields onSubmit={save}>
      <Field label={text.name}>
        <Input
          ref={entered}
          value={serverName}
          maxLength={40}
          onChange={(event) => setServerName(event.target.value)}
        />
      </Field>
      <Field label={text.port}>
        <Input inputMode="numeric" value={port} onChange={(event) => setPort(digits(event.target.value))} />
      </Field>
      <Button kind="primary" type="submit" busy={busy}>
        {text.save}
      </Button>
    </form>
  );
}
