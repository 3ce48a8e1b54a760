// Short results and failures.
import type { Slice } from './editorState.ts';

export interface Toast {
  id: number;
  text: string;
  error: boolean;
}

export interface ToastState {
  toast: Toast | null;
  /** Takes the place of the one before. It stays for `time` ms, or as long as it takes to read. */
  showToast(text: string, error?: boolean, time?: number): void;
}

const LEAST = 2600; // ms
const PER_CHARACTER = 60; // ms; some texts name two folders

export const toastSlice: Slice<ToastState> = (set, get) => {
  let shown = 0;
  return {
    toast: null,
    showToast: (text, error = false, time = Math.max(LEAST, text.length * PER_CHARACTER)) => {
      const toast = { id: ++shown, text, error };
      set({ toast });
      setTimeout(() => {
        if (get().toast === toast) set({ toast: null });
      }, time);
    },
  };
};
