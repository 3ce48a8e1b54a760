// While the demo runs, everything that the page keeps for itself lies under keys of the demo's own: every screen reads and
// writes its usual key, and the user's values stay as they are. Many modules read theirs as they are loaded, so this one
// comes before all others: as the first import of the page, and in the first file that is built (`vite.config.ts`).
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { DemoState } from '#bridge/demo.ts';
import { DEMO_LS_PREFIX, demoKey } from '#model/demo/keys.ts';
import { LANG_KEY } from '#ui/text/langKey.ts';

/** What a newcomer has chosen, where no back end keeps it. */
export const ONBOARDING_KEY = 'vnl.onboarding';
/** Holds a value when a demo has just ended there. */
export const ENDED_NOTICE_KEY = 'vnl.onboarding.notice';
/** The demo runs there when this is "1"; and since when. They go with the demo's other keys. */
export const DEMO_ACTIVE_KEY = `${DEMO_LS_PREFIX}runs`;
export const DEMO_STARTED_KEY = `${DEMO_LS_PREFIX}since`;
/** The steps of the tour that are done. */
export const TOUR_KEY = 'vnl.tour';

/** The storage as it is, past the redirection. Like the page's own it may be full, or closed to us. */
interface RawStorage {
  get(key: string): string | null;
  set(key: string, value: string): void;
  remove(key: string): void;
  keys(): string[];
}

const { getItem, setItem, removeItem } = globalThis.Storage?.prototype ?? {};
const raw: RawStorage = {
  get: (key) => getItem.call(localStorage, key),
  set: (key, value) => setItem.call(localStorage, key, value),
  remove: (key) => removeItem.call(localStorage, key),
  keys: () => Object.keys(localStorage),
};
export const rawStorage = (): RawStorage => raw;

/** Stores what nobody misses when the storage has no room for it. */
export function keepRaw(key: string, value: string): void {
  try {
    raw.set(key, value);
  } catch {
    // As above.
  }
}

/** The demo as it was when the page loaded: whoever starts or ends one loads the page anew. */
export const demoBoot: DemoState = hasBridge() ? api.demo.initial : storedDemo();

function storedDemo(): DemoState {
  try {
    return { active: raw.get(DEMO_ACTIVE_KEY) === '1', startedAt: raw.get(DEMO_STARTED_KEY) };
  } catch {
    return { active: false, startedAt: null }; // no storage
  }
}

/** The key under which a value lies during a demo. */
export const mapDemoKey = (key: string): string => (key === LANG_KEY ? key : demoKey(key));

/** Removes all that a demo has kept. */
export function clearDemoStorage(): void {
  for (const key of raw.keys()) if (key.startsWith(DEMO_LS_PREFIX)) raw.remove(key);
}

/** What belongs to the window alone, its session storage, stays where it is. */
function install(): void {
  const own = (storage: Storage, key: string) => (storage === localStorage ? mapDemoKey(String(key)) : key);
  Object.assign(Storage.prototype, {
    getItem(this: Storage, key: string) {
      return getItem.call(this, own(this, key));
    },
    setItem(this: Storage, key: string, value: string) {
      setItem.call(this, own(this, key), value);
    },
    removeItem(this: Storage, key: string) {
      removeItem.call(this, own(this, key));
    },
  });
}

try {
  if (demoBoot.active) install();
  else clearDemoStorage(); // the page of a demo saves even while it is left
} catch {
  // There is no storage.
}
