/*
 * Shows a strip with the most pressing matter of the LAN connection and the buttons to deal with
 * it. LanBanner reads the status and the number of conflicts from the LAN store and takes the
 * first that applies: a server that failed, a sign-in that is needed, unsent changes, a connection
 * that is away or read-only, then conflicts. Each of these fills the same Strip, which is rendered
 * into the body and reports its height to the page. The buttons work through the store, the bridge
 * or the connection functions, and a change in the store then picks the next strip.
 */
import { type ReactNode, useState } from 'react';
import { createPortal } from 'react-dom';
import { api } from '#bridge/api.ts';
import { type LanStatus, SERVER_IN_DEMO } from '#bridge/lan.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { lanOn, useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { reconnect, resend } from '../state/connection.ts';
import { lanText } from '../state/lanErrText.ts';
import { openLanSettings } from '../state/openLanSettings.ts';
import styles from './LanBanner.module.css';
import { setupDownloadUrl } from './setupDownload.ts';
import { TEXTS } from './texts.ts';

/** What needs the user most, above every page. One thing at a time. */
export function LanBanner() {
  const status = useLan((state) => state.status);
  const conflicts = useLan((state) => state.conflicts.length);
  // The hooks stand above this return because React needs the same ones in each render.
  if (!lanOn(status)) return null;
  const { mode, joined, state, unsent, readOnly, server } = status;
  if (server?.error) return <Failed status={status} error={server.error} />;
  // The server's own machine is asked to sign in without having joined; a client only once it has
  // joined.
  if (state === 'login' && (mode === 'server' || joined)) return <Login status={status} />;
  // Has to come before the checks below: a client that hasn't joined and isn't online would
  // otherwise be told that its connection is away.
  if (mode === 'client' && !joined) return null;
  // Comes before Away, so with 3 unsent changes and no connection the user reads about the
  // changes, with the button for sending them disabled.
  if (unsent > 0) return <Unsent count={unsent} isOnline={state === 'online'} />;
  if (state !== 'online' || readOnly) return <Away status={status} />;
  return conflicts > 0 && <Conflicts count={conflicts} />;
}

interface StripProps {
  /**
   * `bad` also makes the strip an alert, which screen readers announce at once; the other two are
   * a status, which waits its turn.
   */
  tone: 'bad' | 'wait' | 'info';
  lead: string;
  /** Buttons. */
  acts: ReactNode;
  children: ReactNode;
}

/** It takes its place from everything below it, as high as it is. */
function Strip({ tone, lead, acts, children }: StripProps) {
  const text = useTexts(TEXTS).banner;
  // In the body the strip is outside the layout of whatever renders LanBanner, so the page learns
  // only through makeRoom how much space to leave.
  return createPortal(
    <section ref={makeRoom} aria-label={text.label} className={styles.strip}>
      <Note
        tone={tone}
        lead={lead}
        role={tone === 'bad' ? 'alert' : 'status'}
        action={<span className={styles.acts}>{acts}</span>}
      >
        {children}
      </Note>
    </section>,
    document.body,
  );
}

/**
 * A ref callback: React calls it with the section once that is in the page, and calls the returned
 * function when it goes. It is kept outside the component so that it is the same function in each
 * render; a new one would take the observer down and set it up again each time.
 */
function makeRoom(strip: HTMLElement | null): (() => void) | undefined {
  if (!strip) return;
  const page = document.documentElement;
  // An observer also reports once right after `observe`, so the first height needs no call of its
  // own. Later reports come when the text wraps or the strip's content changes.
  const height = new ResizeObserver(() => page.style.setProperty('--strip', `${strip.offsetHeight}px`));
  height.observe(strip);
  page.classList.add('lan-strip');
  // Without this the class and the height would outlive the strip.
  return () => {
    height.disconnect();
    page.classList.remove('lan-strip');
    page.style.removeProperty('--strip');
  };
}

function Failed({ status, error }: { status: LanStatus; error: string }) {
  const text = useTexts(TEXTS).banner;
  const isHelped = status.server?.storeHelp === true;
  // Either false or what setupDownloadUrl gives for this version. Without a link to follow, the
  // colon at the end of the help text is turned into a full stop.
  const setup = isHelped && setupDownloadUrl(status.appVersion);
  return (
    <Strip
      tone="bad"
      lead={text.failed}
      acts={
        <Button size={24} onClick={openLanSettings}>
          {text.toSettings}
        </Button>
      }
    >
      {lanText(error)} {isHelped && (setup ? text.storeHelp : text.storeHelp.replace(/:$/, '.'))}{' '}
      {setup && (
        <a href={setup} target="_blank" rel="noreferrer">
          {text.download}
        </a>
      )}
    </Strip>
  );
}

function Login({ status: { mode } }: { status: LanStatus }) {
  const text = useTexts(TEXTS);
  const { lead, text: words, server } = text.banner.login;
  // Only opens the dialog; the strip stays until the status says that the user is signed in.
  const signIn = () => useLan.getState().set({ loginOpen: true });
  return (
    <Strip
      tone="wait"
      lead={lead}
      acts={
        <Button size={24} onClick={signIn}>
          {text.signIn}
        </Button>
      }
    >
      {mode === 'server' ? server : words}
    </Strip>
  );
}

function Unsent({ count, isOnline }: { count: number; isOnline: boolean }) {
  const text = useTexts(TEXTS).banner.unsent;
  const [busy, setBusy] = useState(false);
  async function send() {
    setBusy(true);
    await resend();
    setBusy(false);
  }
  async function discard() {
    // Asked first, and marked as dangerous, because the changes meant here haven't been sent.
    const question = { title: text.discardTitle, text: text.discardText, ok: text.discard, danger: true };
    if (await confirm(question)) await api.lan.discardUnsent().catch(() => {}); // the next status tells
  }
  return (
    <Strip
      tone="wait"
      lead={text.lead({ count })}
      acts={
        <>
          <Button size={24} disabled={!isOnline} busy={busy} onClick={send}>
            {text.resend}
          </Button>
          <Button size={24} onClick={discard}>
            {text.discard}
          </Button>
        </>
      }
    >
      {isOnline ? text.online : text.offline}
    </Strip>
  );
}

function Away({ status: { state, error } }: { status: LanStatus }) {
  const text = useTexts(TEXTS);
  const { reconnecting, offline, demo, text: words } = text.banner.away;
  // In the state `error` the message itself is shown, and for a server in demo mode a sentence
  // about that comes before the usual words. In other cases, or with an empty message, `why ||
  // words` falls back to the usual words.
  const why = state === 'error' ? error : error === SERVER_IN_DEMO && `${demo} ${words}`;
  // These three states mean that a connection is being made, so the strip is milder in tone. The
  // button to reconnect is there either way.
  const isOnItsWay = state === 'reconnecting' || state === 'connecting' || state === 'starting';
  return (
    <Strip
      tone={isOnItsWay ? 'wait' : 'bad'}
      lead={isOnItsWay ? reconnecting : offline}
      acts={
        <Button size={24} onClick={reconnect}>
          {text.reconnect}
        </Button>
      }
    >
      {why || words}
    </Strip>
  );
}

function Conflicts({ count }: { count: number }) {
  const text = useTexts(TEXTS).banner.conflicts;
  const show = () => useLan.getState().set({ conflictOpen: true });
  return (
    <Strip
      tone="info"
      lead={text.lead({ count })}
      acts={
        <Button size={24} onClick={show}>
          {text.show}
        </Button>
      }
    >
      {text.text}
    </Strip>
  );
}
