import { Toast } from '../../kit/Toast.tsx';
import { useStore } from '../store.ts';

/** The editor's short results and failures. */
export function ToastView() {
  return <Toast toast={useStore((state) => state.toast)} />;
}
