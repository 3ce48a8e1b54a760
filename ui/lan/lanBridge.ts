// Keeps the page's store of the LAN true to what the back end tells, and the records up to date with those of the server.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { CounterRequest, LanStatus, PendingDevice, RemoteChange, SyncConflict } from '#bridge/lan.ts';
import { SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { quietMoment } from '#ui/page/quietMoment.ts';
import { applyBodyClass, DELETED, lanActive, lanOn, type RemoteEdit, useLan } from '#ui/records/access/lanStore.ts';
import { moduleName } from '#ui/records/access/rights.ts';
import { allocateNumbersBy } from '#ui/records/store/lanNumbers.ts';
import { confirmUndoBy, RELOAD } from '#ui/records/store/recordStore.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { confirmUndoAgainstRemote } from './conflicts/confirmUndo.ts';
import { lanText } from './state/lanErrText.ts';

const TEXTS = texts({
  updated: { tr: '{{users}} şimdi güncelledi ({{module}}).', en: '{{users}} just updated ({{module}}).' },
});

/** Between two messages of what others have changed, in ms. */
const QUIET = 4000;
/** Whoever pauses for so long is told of again, in ms; who goes on working is not. */
const PAUSE = 60_000;
/** So many changed records are remembered; beyond that the oldest ones go. */
const MOST_CHANGED = 2000;
const KEPT_CHANGED = 1500;

let isInstalled = false;
let toldAt = Number.NEGATIVE_INFINITY;
/** When those who have been told of last changed something, by kind of records and name. */
const workingAt = new Map<string, number>();

/** Answers what ends it. The store keeps its content. */
export function installLanBridge(): () => void {
  if (!hasBridge() || isInstalled) return () => {};
  isInstalled = true;
  const { lan } = api;
  const { set } = useLan.getState();
  const take = takeStatus();
  allocateNumbersBy(allocate);
  confirmUndoBy(confirmUndoAgainstRemote);
  applyBodyClass(useLan.getState().status);

  const stops = [
    lan.onStatus(take),
    lan.onConflicts(takeConflicts),
    lan.onPresence((presence) => set({ presence })),
    lan.onLocks((locks) => set({ locks })),
    lan.onRemote(reload),
    lan.onUpdatedBy(tellOf),
    lan.onRemoteChanges(noteChanges),
    lan.onFirewallOffer((firewallOffer) => set({ firewallOffer })),
    lan.onPeers((peers) => set({ peers })),
    lan.onSuggest((suggest) => set({ suggest })),
    lan.onPendingDevice(queueDevice),
  ];
  // Some records may have been read before anybody listened here.
  if (lanActive()) for (const kind of SYNC_KINDS) reload(kind);
  // What changes while these are on their way is told, too.
  const read = <Value>(asked: Promise<Value>, keep: (value: Value) => void) => void asked.then(keep, () => {});
  read(lan.status(), take);
  read(lan.conflicts(), (conflicts) => set({ conflicts }));
  read(lan.presenceList(), (presence) => set({ presence }));
  read(lan.peers(), (peers) => set({ peers }));
  read(lan.locks(), (locks) => set({ locks }));
  return () => {
    for (const stop of stops) stop();
    isInstalled = false;
  };
}

function reload(kind: SyncKind): void {
  RELOAD[kind]?.().catch((error) => console.error('[lan] yeniden yükleme', error)); // the next change tries again
}

/** Opens the sign-in when it has just become necessary, and not again while it is. Closes it when the user has got in by another way. */
function takeStatus(): (status: LanStatus | null) => void {
  let last: LanStatus | null = null;
  return (status) => {
    const isNew = last?.state !== 'login';
    if (needsLogin(last) && status?.state === 'online') useLan.getState().set({ loginOpen: false });
    last = status;
    useLan.getState().set({ status });
    applyBodyClass(status);
    if (isNew && needsLogin(status)) void openSoon('loginOpen', () => needsLogin(useLan.getState().status));
  };
}

const needsLogin = (status: LanStatus | null): boolean => lanOn(status) && status.state === 'login' && status.joined;

function takeConflicts(conflicts: SyncConflict[]): void {
  const { conflicts: before, set } = useLan.getState();
  set({ conflicts });
  if (conflicts.length > before.length) void openSoon('conflictOpen', () => useLan.getState().conflicts.length > 0);
}

/** A dialog that opens by itself must not meet the keys that somebody is typing into a record. */
async function openSoon(dialog: 'loginOpen' | 'conflictOpen', isWanted: () => boolean): Promise<void> {
  await quietMoment();
  if (isWanted()) useLan.getState().set({ [dialog]: true });
}

/** It keeps its place however often it tries: an administrator may be reading about it right now. */
function queueDevice(device: PendingDevice): void {
  const { pendingDevices: queue, set } = useLan.getState();
  const isQueued = queue.some(({ id }) => id === device.id);
  set({ pendingDevices: isQueued ? queue.map((one) => (one.id === device.id ? device : one)) : [...queue, device] });
}

function tellOf({ kind, users }: { kind: SyncKind; users: string[] }): void {
  const now = performance.now();
  const isKnown = (user: string) => now - (workingAt.get(`${kind} ${user}`) ?? Number.NEGATIVE_INFINITY) < PAUSE;
  const [known, others] = [users.filter(isKnown), users.filter((user) => !isKnown(user))];
  const told = now - toldAt < QUIET ? [] : others;
  for (const user of [...known, ...told]) workingAt.set(`${kind} ${user}`, now);
  if (told.length === 0) return;
  toldAt = now;
  showToast(textsNow(TEXTS).updated({ users: told.map(lanText).join(', '), module: moduleName(kind) }));
}

function noteChanges(changes: RemoteChange[]): void {
  const remote = new Map(useLan.getState().remote);
  const at = Date.now();
  for (const { rk, fields, user, deleted } of changes) {
    const edits = new Map<string, RemoteEdit>(remote.get(rk));
    if (!deleted) edits.delete(DELETED); // it is there again
    const edit = { user: lanText(user), at }; // a restored backup changes records, too
    for (const field of deleted ? [...fields, DELETED] : fields) edits.set(field, edit);
    remote.set(rk, edits);
  }
  if (remote.size > MOST_CHANGED) {
    const old = [...remote.keys()].slice(0, remote.size - KEPT_CHANGED);
    for (const rk of old) remote.delete(rk);
  }
  useLan.getState().set({ remote });
}

/** Nothing while there is no server to ask. */
function allocate(counter: CounterRequest): Promise<string> | undefined {
  const { status } = useLan.getState();
  if (!lanActive(status) || status?.state !== 'online') return undefined;
  return api.lan.alloc(counter).then((number) => {
    if (!number) throw new Error(lanText('Sunucu numara vermedi.'));
    return number;
  });
}
