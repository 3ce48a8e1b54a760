// Short results and failures.
import type { Slice } from './editorState.ts';

export interface Toast {
  id: number;
  text: string;
  error: boolean;
}

export interface ToastState {
  toast: Toast | null;
  /** Takes the place of the one before. */
  showToast(text: string, error?: boolean): void;
}

const TOAST_TIME = 2600; // ms

export const toastSlice: Slice<ToastState> = (set, get) => {
  let shown = 0;
  return {
    toast: null,
    showToast: (text, error = false) => {
      const toast = { id: ++shown, text, error };
      set({ toast });
      setTimeout(() => {
        if (get().toast === toast) set({ toast: null });
      }, TOAST_TIME);
    },
  };
};
