// Whether a newer version of the program is out. The library's server knows: it is the only one that the page may reach.
import { create } from 'zustand';
import { api } from '#bridge/api.ts';
import { DEFAULT_SERVER_URL } from '#bridge/library.ts';
import { errText } from '#model/errText.ts';
import { isRecord, recordsOf, type Stored, textOf } from '#model/read.ts';
import { compareVersions } from '#model/versions.ts';
import { storedText, storeText } from '#ui/page/pageStorage.ts';
import { currentLanguage, tx } from '#ui/text/language.ts';
import { loadConfig } from '../connection/libraryConfig.ts';
import { ask, filePath, recordsPath, withoutSlash } from '../rest.ts';

export interface ReleaseInfo {
  version: string;
  notes: string;
  /** Where it can be downloaded; may be empty. */
  url: string;
  /** Its notice can't be put away. */
  mandatory: boolean;
}

interface ReleaseState {
  /** The version that is running; empty before it is known. */
  current: string;
  state: 'idle' | 'checking' | 'latest' | 'available' | 'error';
  latest: ReleaseInfo | null;
  error: string | null;
  /** The version whose notice the user has put away. */
  dismissed: string;
  /** What the user asks for shows a notice again that was put away. */
  check(manual?: boolean): Promise<void>;
  dismiss(version: string): void;
}

const DISMISSED = 'vnl.release.dismissed';

/** Undefined for a record without a version. */
export function releaseFromRecord(base: string, record: Stored): ReleaseInfo | undefined {
  const version = textOf(record.version).trim();
  if (version === '') return undefined;
  const file = textOf(record.file);
  const uploaded =
    file && withoutSlash(base) + filePath(textOf(record.collectionId) || 'releases', textOf(record.id), file);
  return {
    version,
    notes: textOf(record.notes),
    url: textOf(record.url).trim() || uploaded,
    mandatory: record.mandatory === true,
  };
}

/** The highest of the versions that were announced last. */
async function latestRelease(): Promise<ReleaseInfo | null> {
  const serverUrl = await loadConfig().then(
    (config) => config.serverUrl || DEFAULT_SERVER_URL,
    () => DEFAULT_SERVER_URL, // as long as nobody can read the setting, the page may reach only this one
  );
  const answer = await ask(serverUrl, recordsPath('releases'), { query: { sort: '-created', perPage: 20 } });
  const fail = (tr: string, en: string) => new Error(tx(currentLanguage(), tr, en));
  if (answer.status === 404) throw fail('Sunucuda releases tablosu yok.', 'The server has no releases collection.');
  if (!answer.ok) throw fail(`Sunucu hatası (${answer.status})`, `Server error (${answer.status})`);
  const body = await answer.json();
  const releases = recordsOf(isRecord(body) && body.items).flatMap(
    (record) => releaseFromRecord(serverUrl, record) ?? [],
  );
  return releases.sort((a, b) => compareVersions(b.version, a.version))[0] ?? null;
}

export const useRelease = create<ReleaseState>()((set, get) => ({
  current: '',
  state: 'idle',
  latest: null,
  error: null,
  dismissed: storedText(DISMISSED) ?? '',
  async check(manual = false) {
    if (get().state === 'checking') return;
    set({ state: 'checking', error: null });
    try {
      const current = get().current || (await api.appVersion().catch(() => '0.0.0'));
      const latest = await latestRelease();
      const isNewer = latest !== null && compareVersions(latest.version, current) > 0;
      if (manual && isNewer) get().dismiss('');
      set({ current, latest, state: isNewer ? 'available' : 'latest' });
    } catch (error) {
      set({ state: 'error', error: errText(error) });
    }
  },
  dismiss(dismissed) {
    storeText(DISMISSED, dismissed);
    set({ dismissed });
  },
}));

/** In ms. */
const [FIRST_CHECK, CHECK] = [8000, 4 * 3600 * 1000];

/** A store brings new versions itself. Answers how the checks are stopped. */
export function startReleaseChecks(): () => void {
  let isFromStore = false;
  api.appChannel().then(
    (channel) => {
      isFromStore = channel === 'store';
    },
    () => {},
  );
  const check = () => void (isFromStore || useRelease.getState().check());
  const [first, next] = [setTimeout(check, FIRST_CHECK), setInterval(check, CHECK)];
  return () => {
    clearTimeout(first);
    clearInterval(next);
  };
}
