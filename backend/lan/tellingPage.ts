import type { LanManager } from './LanManager.ts';
import type { SideOptions } from './Side.ts';

interface When {
  /** It is this client that works for the page. */
  isOurs(): boolean;
  /** It will not be taken back. */
  isFinal(): boolean;
}

/** Passes on what a client tells. When a client was replaced, the page hears only what became of its last edits. */
export function tellingPage(lan: LanManager, { isOurs, isFinal }: When): SideOptions['tell'] {
  const { data, notify } = lan.parts;
  const ifHeard = (tell: () => void) => {
    if (isOurs() && isFinal()) tell();
  };
  const ifShown = (tell: () => void) => {
    if (lan.isActive) ifHeard(tell);
  };
  return {
    onNotice: (text, error, until) => data.notify({ text, error, until }),
    onStatus: (status) => {
      if (!isOurs()) return;
      lan.push();
      lan.news.emit('client', status);
    },
    onConflicts: (list) => ifHeard(() => notify('lan:conflicts', list)),
    onPresence: (list) => {
      if (isOurs()) lan.presence = list;
      ifHeard(() => notify('lan:presence', list));
    },
    onLocks: (list) => {
      if (isOurs()) lan.locks = list;
      ifHeard(() => notify('lan:locks', list));
    },
    onDoc: (kind) => ifShown(() => notify('data:remote', kind)),
    onRemoteBy: (kind, users) => ifShown(() => notify('lan:updatedBy', { kind, users })),
    onRemoteChanges: (changes) => ifShown(() => notify('lan:remoteChanges', changes)),
  };
}
