// Short results and failures.
import type { Slice } from './editorState.ts';

export interface Toast {
  id: number;
  text: string;
  error: boolean;
}

export interface ToastState {
  toast: Toast | null;
  /** Takes the place of the one before. `time` is in milliseconds, for a text that takes longer to read. */
  showToast(text: string, error?: boolean, time?: number): void;
}

const TOAST_TIME = 2600; // ms

export const toastSlice: Slice<ToastState> = (set, get) => {
  let shown = 0;
  return {
    toast: null,
    showToast: (text, error = false, time = TOAST_TIME) => {
      const toast = { id: ++shown, text, error };
      set({ toast });
      setTimeout(() => {
        if (get().toast === toast) set({ toast: null });
      }, time);
    },
  };
};
