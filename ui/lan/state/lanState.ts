// How the LAN stands, in a few words and as a colour.
import type { LanStatus } from '#bridge/lan.ts';
import { lanOn } from '#ui/records/access/lanStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { STATE_TEXTS } from './texts.ts';

export type LanColor = 'grey' | 'green' | 'yellow' | 'red';

export function lanStateText(status: LanStatus | null): string {
  const text = textsNow(STATE_TEXTS);
  if (!status || status.mode === 'off') return text.off;
  if (status.demo) return text.demo;
  const { mode, joined, state } = status;
  if (mode === 'client' && !joined && state !== 'login' && state !== 'error')
    return state === 'online' ? text.joining : text.connecting;
  return state === 'starting' ? text.connecting : text[state];
}

/** Green: connected, and open to changes. Yellow: on the way there. Red: somebody has to do something. */
export function lanColor(status: LanStatus | null): LanColor {
  if (!lanOn(status)) return 'grey';
  if (status.state === 'online' && !status.readOnly) return 'green';
  return ['reconnecting', 'connecting', 'starting', 'login'].includes(status.state) ? 'yellow' : 'red';
}
