import { useStore } from '#ui/drawing/store.ts';
import { Toast } from '#ui/kit/states/Toast.tsx';

/** The editor's short results and failures. */
export function ToastView() {
  return <Toast toast={useStore((state) => state.toast)} low={useStore((state) => state.libraryOpen)} />;
}
