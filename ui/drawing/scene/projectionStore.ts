// Which way the section views look at the joint: at its cross-section, or at the whole of it from above, below or the left.
import { create } from 'zustand';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import type { BBox } from '#model/geometry/geometry.ts';
import { oncePerSources } from '#model/perRecord.ts';
import type { ProjectionKind } from '#model/projection/prism.ts';
import { appHeight } from '#ui/page/appHeight.ts';
import { placingView } from '../state/view.ts';
import {
  BARS,
  beyondSight,
  type CanvasSize,
  fitted,
  HOME,
  type Margins,
  type Viewport,
  ZMAX,
  ZMIN,
  ZOOM_MAX,
  ZOOM_MIN,
} from '../state/viewport.ts';
import { useStore } from '../store.ts';
import { useMaskStore } from './maskStore.ts';
import { sceneBBox } from './scene.ts';

interface ProjectionState {
  /** One for both section views. */
  kind: 'section' | ProjectionKind;
  /** Edges and welds behind others are drawn too. */
  hidden: boolean;
  /** The sheet with all views is open. */
  sheetOpen: boolean;
  /** Keeps the section's viewport while something else is shown in its place. */
  setKind(kind: ProjectionState['kind']): void;
  setHidden(hidden: boolean): void;
  setSheetOpen(open: boolean): void;
}

/** The viewports of the views whose section is not shown. */
const sectionViewport = new Map<ViewNumber, Viewport>();

export const useProjection = create<ProjectionState>()((set, get) => ({
  kind: 'section',
  hidden: true,
  sheetOpen: false,
  setKind: (kind) => {
    const { kind: before } = get();
    if (kind === before) return;
    const { view, viewport } = useStore.getState();
    const edited = placingView(view);
    if (before === 'section') sectionViewport.set(edited, viewport);
    set({ kind });
    if (kind === 'section') {
      useStore.setState({ viewport: sectionViewport.get(edited) ?? viewport });
      sectionViewport.delete(edited);
    }
  },
  setHidden: (hidden) => set({ hidden }),
  setSheetOpen: (sheetOpen) => set({ sheetOpen }),
}));

const boxOf = oncePerSources<DrawingDocument, BBox | null>();

/** The panels stand on one side only, but who zooms out keeps the middle of the window. */
const AROUND: Margins = { ...BARS, left: BARS.right, bottom: BARS.top };

function shownBox(): BBox | null {
  const { doc, view } = useStore.getState();
  const shown = placingView(view);
  return boxOf(doc, [shown], () => sceneBBox(doc, shown));
}
/** The canvas fills the application. */
const canvasSize = (): CanvasSize => (globalThis.innerWidth ? { w: innerWidth, h: appHeight() } : { w: 1e6, h: 1e6 });

/** The zoom at which the whole drawing can just be seen. */
function leastZoom(): number {
  const box = shownBox();
  return box ? Math.min(ZOOM_MIN, fitted(box, canvasSize(), AROUND).zoom) : ZOOM_MIN;
}

/** A drawing that was opened and reaches beyond the window gets as small as it has to be; not so for a part far away. */
export function showWhole(): void {
  const { viewport, setViewport } = useStore.getState();
  const box = shownBox();
  if (!box) return;
  const { x, y } = beyondSight(box, viewport, canvasSize());
  const whole = fitted(box, canvasSize(), BARS, HOME.zoom);
  if ((x !== 0 || y !== 0) && whole.zoom > ZMIN) setViewport(whole);
}
useStore.setState({
  zoomLimits: () => (useProjection.getState().kind === 'section' ? [leastZoom(), ZOOM_MAX] : [ZMIN, ZMAX]),
});

/** The views from outside only show the joint: tools, and what they have begun, are put down. */
export function lookFrom(kind: ProjectionState['kind']): void {
  if (kind === useProjection.getState().kind) return;
  const { resetZoom, select, setTool } = useStore.getState();
  if (kind === 'section') resetZoom(); // where nothing is remembered
  select([]);
  setTool(null);
  useMaskStore.getState().cancel();
  useProjection.getState().setKind(kind);
}

/** What is drawn, placed or selected is worked on in the section. */
export function showSection(): void {
  const { kind, setKind } = useProjection.getState();
  if (kind === 'section') return;
  useStore.getState().resetZoom();
  setKind('section');
}

useStore.subscribe(({ tool, selection, loadedRevision }, before) => {
  if (loadedRevision !== before.loadedRevision) sectionViewport.clear(); // another drawing
  if (tool !== null && tool !== before.tool) showSection();
  if (selection.length > 0 && selection !== before.selection) showSection();
});
useMaskStore.subscribe(({ mask }) => mask && showSection());
