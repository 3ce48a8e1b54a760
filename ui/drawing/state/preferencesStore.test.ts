import { beforeEach, expect, test, vi } from 'vitest';

const stored = new Map<string, string>();
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, text: string) => void stored.set(key, text),
};
/** The store as a page that has just been loaded sees it. */
async function newPage() {
  vi.resetModules();
  return (await import('./preferencesStore.ts')).usePrefs;
}

beforeEach(() => {
  stored.clear();
  vi.stubGlobal('localStorage', storage);
});

test('preferences outlive the page, and an unreadable text is replaced', async () => {
  stored.set('vnl.prefs', '{broken');
  const first = await newPage();
  expect(first.getState().prefs.dpi).toBe(300);
  first.getState().setPrefs({ dpi: 600 });
  expect((await newPage()).getState().prefs.dpi).toBe(600);
});

test('without a storage the preferences hold for the run', async () => {
  const closed = () => {
    throw new Error('closed');
  };
  vi.stubGlobal('localStorage', { getItem: closed, setItem: closed });
  const usePrefs = await newPage();
  usePrefs.getState().setPrefs({ style: 'bw' });
  expect(usePrefs.getState().prefs.style).toBe('bw');
});
