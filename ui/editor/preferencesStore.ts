// The user's preferences, kept in the page's own storage.
import { create } from 'zustand';
import { normalizePrefs, type UserPrefs } from '../../model/drawing/preferences.ts';

const KEY = 'vnl.prefs';

interface PrefsState {
  prefs: UserPrefs;
  setPrefs(changes: Partial<UserPrefs>): void;
}

export const usePrefs = create<PrefsState>()((set, get) => ({
  prefs: storedPrefs(),
  setPrefs: (changes) => {
    const prefs = normalizePrefs({ ...get().prefs, ...changes });
    try {
      localStorage.setItem(KEY, JSON.stringify(prefs));
    } catch {
      // The storage is full or closed to us: the preferences hold for this run.
    }
    set({ prefs });
  },
}));

function storedPrefs(): UserPrefs {
  try {
    return normalizePrefs(JSON.parse(localStorage.getItem(KEY) ?? 'null'));
  } catch {
    return normalizePrefs(null); // as on the first start; the next change replaces what is unreadable
  }
}
