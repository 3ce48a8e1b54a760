import { isEditView } from '../state/view.ts';
import { useStore } from '../store.ts';
import { Overview } from './Overview.tsx';
import { SectionCanvas } from './SectionCanvas.tsx';

/** The drawing area: what it shows goes by the view. */
export function Canvas() {
  const view = useStore((state) => state.view);
  if (isEditView(view)) return <SectionCanvas view={view} />;
  return view === 'overview' ? <Overview /> : null; // the 3D view is still to come
}
