// The sign-in at the library's server. The operating system's encryption keeps it between runs, and nothing else does.
import { api } from '#bridge/api.ts';
import { isRecord } from '#model/read.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { jsonOf } from '../provider/jsonOf.ts';
import type { LibrarySession } from '../provider/records.ts';
import { serverOf } from './libraryConfig.ts';

const TEXTS = texts({
  notKept: {
    tr: 'Oturum bu bilgisayarda güvenli saklanamıyor (Windows şifrelemesi kullanılamıyor). Uygulama yeniden açılınca tekrar giriş yapmanız gerekecek.',
    en: 'The session cannot be stored securely on this computer (Windows encryption unavailable). You will need to sign in again after restarting.',
  },
});

interface StoredSession extends LibrarySession {
  /** Where it was made. It is used nowhere else. */
  server: string;
}

/** The last one of this run, for a computer that can't keep it. */
let current: StoredSession | null = null;
let isTold = false;

export async function storeSecret(session: LibrarySession | null, serverUrl: string): Promise<void> {
  current = session && { ...session, server: serverOf(serverUrl) };
  if (current === null) return api.library.secretClear();
  const isKept = await api.library.secretSet(JSON.stringify(current)).catch(() => false);
  if (isKept || isTold) return;
  isTold = true;
  showToast(textsNow(TEXTS).notKept, true);
}

/** Null when nobody has signed in at this server. */
export async function readSession(serverUrl: string): Promise<LibrarySession | null> {
  const server = serverOf(serverUrl);
  const { token, user, ...stored } = current ?? (await readSecret()) ?? {};
  if (!token || !user) return null;
  // An earlier version did not note the server: it was the present one.
  if (stored.server === undefined) await storeSecret({ token, user }, serverUrl);
  return (stored.server ?? server) === server ? { token, user } : null;
}

async function readSecret(): Promise<Partial<StoredSession> | null> {
  const stored = jsonOf(await api.library.secretGet().catch(() => null)); // without one the user signs in again
  return isRecord(stored) ? stored : null;
}
