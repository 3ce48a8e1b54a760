import { DEFAULT_DEPTH } from '#model/scene3d/zLayout.ts';
import { useStore } from './store.ts';

/** How deep the joint of the drawing is, in mm. */
export const useDepth = (): number => useStore(({ doc }) => doc.settings.view3dDepth ?? DEFAULT_DEPTH);
