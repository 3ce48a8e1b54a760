import { useProjection } from '#ui/drawing/scene/projectionStore.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { loadedLater } from '#ui/page/onDemand.tsx';
import { Overview } from './Overview.tsx';
import { SectionCanvas } from './SectionCanvas.tsx';

const ProjectionView = loadedLater(async () => (await import('./ProjectionView.tsx')).ProjectionView);
/** Comes with the 3D library. */
const View3D = loadedLater(async () => (await import('../view3d/View3D.tsx')).View3D);

/** The drawing area: what it shows goes by the view. */
export function Canvas() {
  const view = useStore((state) => state.view);
  const kind = useProjection((state) => state.kind);
  if (isEditView(view)) return kind === 'section' ? <SectionCanvas view={view} /> : <ProjectionView kind={kind} />;
  if (view === 'overview') return <Overview />;
  return <View3D />;
}
