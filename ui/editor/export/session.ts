// The editor's session: the open drawing with its unsaved changes, which the back end keeps from one page load to the
// next. Nothing is written before this load has restored it, or a page that fails at once would lose the drawing.
import { api } from '../../../bridge/api.ts';
import { parseDocument } from '../../../model/drawing/parseDocument.ts';
import { isRecord } from '../../../model/read.ts';
import { t } from '../../text/lookup.ts';
import { isDirty, useStore } from '../store.ts';
import { takeFailedRestore, watchRestored } from './crashMark.ts';

const AUTOSAVE_DELAY = 1200; // ms
const PATIENCE = 2000; // ms; the back end closes a window that says nothing for 5 s

let restored: Promise<void> | undefined;
let autosave: ReturnType<typeof setTimeout> | undefined;

/** Brings back the drawing of the last run, once for each page load. */
export function restoreSession(): Promise<void> {
  restored ??= takeFailedRestore() ? startAnew() : restore();
  return restored;
}

async function restore(): Promise<void> {
  const text = await api.loadSession().catch(() => null); // an unreadable one is kept by the back end
  if (text === null) return;
  try {
    const session: unknown = JSON.parse(text);
    if (!isRecord(session) || !session.doc) return; // discarded at the last close
    const { filePath, dirty } = session;
    const doc = parseDocument(typeof session.doc === 'string' ? session.doc : JSON.stringify(session.doc));
    useStore.getState().loadDocument(doc, typeof filePath === 'string' ? filePath : null);
    if (dirty === true) useStore.setState(({ revision }) => ({ savedRevision: revision - 1 }));
    watchRestored();
  } catch {
    await startAnew();
  }
}

/** What is stored can't be shown: it is kept aside, and a new drawing takes its place. */
async function startAnew(): Promise<void> {
  useStore.getState().showToast(t('sys.notice.brokenNoBackup', { file: 'oturum.json' }), true);
  await api
    .setSessionAside()
    .then(write)
    .catch(() => {}); // the back end writes nothing over it before it has the copy
}

function write(): Promise<void> {
  const state = useStore.getState();
  return api.saveSession(JSON.stringify({ doc: state.doc, filePath: state.filePath, dirty: isDirty(state) }));
}

/** Writes the session at once, and is done when it is written. */
export async function flushSession(): Promise<void> {
  if (restored === undefined) return;
  await restored;
  await write();
}

/** The next start begins with a new drawing. */
export function discardSession(): Promise<void> {
  clearTimeout(autosave); // it would bring the drawing back
  return api.saveSession(JSON.stringify({ discarded: true }));
}

/** For who is about to leave the page: waits for one of these writes, but neither for a slow disk nor for a failure. */
export async function shortly(write: Promise<unknown>): Promise<void> {
  const late = new Promise((resolve) => setTimeout(resolve, PATIENCE));
  await Promise.race([write.catch(() => {}), late]); // the back end tells of failures
}

/** Writes the session a moment after the last change, and after the drawing was saved. */
export function startSessionAutosave(): () => void {
  const stop = useStore.subscribe((now, before) => {
    if (now.revision === before.revision && now.savedRevision === before.savedRevision) return;
    clearTimeout(autosave);
    autosave = setTimeout(() => void flushSession().catch(() => {}), AUTOSAVE_DELAY); // as above
  });
  return () => {
    stop();
    clearTimeout(autosave);
  };
}
