import { lazy, Suspense } from 'react';
import { isEditView } from '../state/view.ts';
import { useStore } from '../store.ts';
import { Overview } from './Overview.tsx';
import { SectionCanvas } from './SectionCanvas.tsx';

/** Comes with the 3D library, which most people never need. */
const View3D = lazy(() => import('../view3d/View3D.tsx'));

/** The drawing area: what it shows goes by the view. */
export function Canvas() {
  const view = useStore((state) => state.view);
  if (isEditView(view)) return <SectionCanvas view={view} />;
  if (view === 'overview') return <Overview />;
  return (
    <Suspense>
      <View3D />
    </Suspense>
  );
}
