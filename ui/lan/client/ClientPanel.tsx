/*
 * Shows one of three views: the dialog for joining, the list of servers to choose from, or the
 * server that this computer is bound to. The status in the LAN store says whether there is a bound
 * server, while two local flags say whether the user is choosing or joining. The views change
 * these flags through callbacks, and the bound view reaches the joining dialog either from its own
 * button or from a login whose answer asks for it.
 */
import { useState } from 'react';
import type { LanStatus } from '#bridge/lan.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { MyAccount } from '../accounts/MyAccount.tsx';
import { JoinDialog } from '../login/JoinDialog.tsx';
import { LoginForm } from '../login/LoginForm.tsx';
import { reconnect } from '../state/connection.ts';
import { lanText } from '../state/lanErrText.ts';
import { lanColor, lanStateText } from '../state/lanState.ts';
import page from '../state/page.module.css';
import { StatusLight } from '../state/StatusLight.tsx';
import { ServerList } from './ServerList.tsx';
import { CLIENT_TEXTS } from './texts.ts';

/** The server that this computer works with, or those that it could. */
export function ClientPanel() {
  const status = useLan((state) => state.status);
  const client = status?.mode === 'client' ? status.client : null;
  // The binding counts here at the first render alone. Later the list closes through its own
  // callbacks, not because a client turns up in the status.
  const [isChoosing, setChoosing] = useState(!client);
  const [isJoining, setJoining] = useState(false);
  // Joining goes before choosing, and ending it uncovers the view that was there before.
  if (isJoining) return <JoinDialog onDone={() => setJoining(false)} />;
  if (isChoosing) {
    // Going back is offered with a bound server only, as there would be nothing to draw below
    // without one.
    return <ServerList onCancel={client ? () => setChoosing(false) : undefined} onTrusted={() => setChoosing(false)} />;
  }
  return (
    status &&
    client && (
      <BoundServer status={status} client={client} onChange={() => setChoosing(true)} onJoin={() => setJoining(true)} />
    )
  );
}

interface BoundServerProps {
  status: LanStatus;
  client: NonNullable<LanStatus['client']>;
  onChange(): void;
  onJoin(): void;
}

function BoundServer({ status, client, onChange, onJoin }: BoundServerProps) {
  const text = useTexts(CLIENT_TEXTS);
  // The login form shows in the state 'login' even if `me` is set, and in other states while `me`
  // is missing, but not in 'error'.
  const { state, me, needsJoin, error } = status;
  return (
    <>
      <PageSection title={text.title}>
        <div className={page.row}>
          <StatusLight color={lanColor(status)} />
          <span>
            <b>{status.serverName}</b> · {lanStateText(status)}
          </span>
        </div>
        <dl className={page.facts}>
          <dt>{text.address}</dt>
          <dd>
            {client.host}:{client.port}
          </dd>
          <dt>{text.fingerprint}</dt>
          <dd className={page.code}>{client.short}</dd>
          <dt>{text.device}</dt>
          <dd>{status.deviceName}</dd>
        </dl>
        {error && <Note tone="bad">{lanText(error)}</Note>}
        <div className={page.row}>
          <Button onClick={reconnect}>{text.reconnect}</Button>
          <Button onClick={onChange}>{text.change}</Button>
        </div>
      </PageSection>
      {(state === 'login' || !me) && state !== 'error' && (
        <PageSection title={text.signIn}>
          <LoginForm compact onDone={(answer) => answer.needsJoin && onJoin()} />
        </PageSection>
      )}
      {needsJoin && (
        <PageSection title={text.join.title}>
          <p className={page.text}>{text.join.text}</p>
          <div className={page.row}>
            <Button kind="primary" onClick={onJoin}>
              {text.join.button}
            </Button>
          </div>
        </PageSection>
      )}
      <MyAccount />
    </>
  );
}
