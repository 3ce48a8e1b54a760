// When a lone installation proposes to work together with the others that it has found.
import type { LanStatus } from '#bridge/lan.ts';
import type { PeerAction, PeerPrefs } from '#bridge/lanPeers.ts';
import { isRecord } from '#model/read.ts';
import { MAX_NAME } from './presence.ts';

const DAY = 86_400_000; // ms
const SNOOZE_DAYS = 7;

/**
 * Handed out as it is by normalizePeerPrefs, so callers must copy it and not change it in place.
 */
export const DEFAULT_PEER_PREFS: PeerPrefs = {
  suggest: true,
  visible: true,
  name: '',
  dismissedForever: false,
  snoozeUntil: null,
  lastShown: null,
};

/**
 * Accepts anything that was stored: suggest and visible stay on unless they are exactly false, the
 * other flags need exactly true, and a value of the wrong type gets its default.
 */
export function normalizePeerPrefs(raw: unknown): PeerPrefs {
  if (!isRecord(raw)) return DEFAULT_PEER_PREFS;
  const { suggest, visible, name, dismissedForever, snoozeUntil, lastShown, firewallOffered } = raw;
  return {
    suggest: suggest !== false,
    visible: visible !== false,
    name: typeof name === 'string' ? name.slice(0, MAX_NAME) : '',
    dismissedForever: dismissedForever === true,
    snoozeUntil: typeof snoozeUntil === 'string' ? snoozeUntil : null,
    lastShown: typeof lastShown === 'string' ? lastShown : null,
    ...(firewallOffered === true && { firewallOffered }),
  };
}

export interface SuggestContext {
  mode: LanStatus['mode'];
  demo: boolean;
  /** In ms. */
  now: number;
  /** Since the application has started. */
  shownThisSession: boolean;
}

export function shouldSuggest(prefs: PeerPrefs, peers: readonly unknown[], context: SuggestContext): boolean {
  const { mode, demo, now, shownThisSession } = context;
  if (!prefs.suggest || prefs.dismissedForever || demo || mode !== 'off' || shownThisSession) return false;
  // A missing or unreadable time counts as 0, which blocks nothing. Otherwise a proposal shown 23
  // hours ago still holds back the next, one shown 25 hours ago does not.
  if (timeOf(prefs.snoozeUntil) > now || now - timeOf(prefs.lastShown) < DAY) return false;
  return peers.length > 0;
}

/**
 * Returns a changed copy; for any other action the same object comes back. 'later' on 1 March puts
 * the next proposal off to 8 March.
 */
export function applySuggestAction(prefs: PeerPrefs, action: PeerAction, now: number): PeerPrefs {
  if (action === 'shown') return { ...prefs, lastShown: new Date(now).toISOString() };
  if (action === 'later') return { ...prefs, snoozeUntil: new Date(now + SNOOZE_DAYS * DAY).toISOString() };
  return action === 'never' ? { ...prefs, dismissedForever: true } : prefs;
}

/** Long ago for a time that can't be read. */
const timeOf = (text: string | null): number => Date.parse(text ?? '') || 0;
