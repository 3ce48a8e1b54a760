/*
 * Draws a button with a light, a name and the number of things waiting, which opens a popover with
 * the details. LanIndicator reads the status and the number of conflicts from the LAN store and
 * hands both to State, which lists what is known and offers the actions that fit the moment.
 * Neither keeps state of its own: the buttons set flags in the store, open the settings or call
 * the connection functions, and what is shown follows the store.
 */
import type { ReactNode } from 'react';
import type { LanStatus } from '#bridge/lan.ts';
import { roleText } from '#model/sync/roleText.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { byKeyboard, ClosesPopover, Popover } from '#ui/kit/surfaces/Popover.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { clock } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { reconnect, resend } from '../state/connection.ts';
import { lanText } from '../state/lanErrText.ts';
import { lanColor, lanStateText } from '../state/lanState.ts';
import { openLanSettings } from '../state/openLanSettings.ts';
import { StatusLight } from '../state/StatusLight.tsx';
import styles from './LanIndicator.module.css';
import { TEXTS } from './texts.ts';

/** How the LAN stands, in the bar above the drawing. */
export function LanIndicator() {
  const text = useTexts(TEXTS);
  const status = useLan((state) => state.status);
  const conflicts = useLan((state) => state.conflicts.length);
  // Nothing is drawn before the first status has come or while the LAN is off.
  if (!status || status.mode === 'off') return null;
  // A client shows the name of its server, or the general word as long as that name is empty or
  // unknown.
  const label = status.mode === 'server' ? text.server : status.serverName || text.server;
  const hint = text.light.hint({ state: lanStateText(status) });
  // 2 unsent changes and 1 conflict show as 3 here, while the popover has a button for each kind.
  // At 0 the badge is left out and the spoken label has no number.
  const count = status.unsent + conflicts;
  return (
    <Popover
      label={text.light.title}
      align="end"
      initialFocus={byKeyboard}
      className={styles.popover}
      trigger={
        <Button
          kind="quiet"
          keep
          title={hint}
          aria-label={count > 0 ? text.light.waiting({ label, hint, count }) : `${label}, ${hint}`}
        >
          <StatusLight color={lanColor(status)} />
          <span className={styles.name}>{label}</span>
          {count > 0 && <Count tone="wait" data-sign={count} className={styles.count} />}
        </Button>
      }
    >
      <State status={status} conflicts={conflicts} />
    </Popover>
  );
}

function State({ status, conflicts }: { status: LanStatus; conflicts: number }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Taken from the store without subscribing, since only the function is needed.
  const { set } = useLan.getState();
  const { mode, state, serverName, me, server, lastSync, error, readOnly, unsent } = status;
  // Values may be missing. The list below drops null, undefined and empty text by name instead of
  // testing for truth, so a server with 0 clients still shows its 0. The row names serve as React
  // keys too and must differ from each other.
  const rows: [name: string, value: ReactNode][] = [
    [text.light.mode, mode === 'server' ? text.light.onServer : text.light.client],
    [text.server, serverName],
    [text.light.user, me && `${me.name} · ${roleText(me.roleName, language)}`],
    [text.light.clients, mode === 'server' ? server?.clients : null],
    [text.light.lastSync, lastSync && clock(lastSync)],
  ];
  // Reconnecting by hand is offered even while it is being tried (`reconnecting`), but not in
  // `connecting` or `starting`.
  const isAway = state === 'offline' || state === 'reconnecting' || state === 'error';
  // Buttons that lead to another view sit in ClosesPopover, so the popover gives way to it.
  // Reconnect and resend leave it open, and the state line at its top can be watched meanwhile.
  // The read-only note is left out in the state `login`, where the button to sign in is shown, and
  // resending is disabled unless the state is `online`.
  return (
    <>
      <p className={styles.state}>
        <StatusLight color={lanColor(status)} /> {lanStateText(status)}
      </p>
      <dl className={styles.rows}>
        {rows.map(
          ([name, value]) =>
            value !== null &&
            value !== undefined &&
            value !== '' && (
              <div key={name}>
                <dt>{name}</dt>
                <dd>{value}</dd>
              </div>
            ),
        )}
      </dl>
      {error && <Note tone="bad">{lanText(error)}</Note>}
      {readOnly && state !== 'login' && <Note tone="wait">{text.light.readOnly}</Note>}
      <div className={styles.acts}>
        {state === 'login' && (
          <ClosesPopover>
            <Button size={28} kind="primary" onClick={() => set({ loginOpen: true })}>
              {text.signIn}
            </Button>
          </ClosesPopover>
        )}
        {isAway && (
          <Button size={28} onClick={reconnect}>
            {text.reconnect}
          </Button>
        )}
        {unsent > 0 && (
          <Button size={28} disabled={state !== 'online'} onClick={resend}>
            {text.light.resend({ count: unsent })}
          </Button>
        )}
        {conflicts > 0 && (
          <ClosesPopover>
            <Button size={28} onClick={() => set({ conflictOpen: true })}>
              {text.light.conflicts({ count: conflicts })}
            </Button>
          </ClosesPopover>
        )}
        <ClosesPopover>
          <Button size={28} onClick={openLanSettings}>
            {text.settings}
          </Button>
        </ClosesPopover>
      </div>
    </>
  );
}
