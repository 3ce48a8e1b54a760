// The shown view, and which piece of the drawing it shows.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import type { Slice } from './editorState.ts';
import { NO_INPUTS } from './tools.ts';
import { type CanvasPlace, HOME, type Viewport, ZOOM_MAX, ZOOM_MIN, type ZoomLimits, zoomed } from './viewport.ts';

/** 1 is the joint preparation, 2 the pass sequence: only these two are drawn in. */
export type EditorView = ViewNumber | 'overview' | '3d' | 'wps' | 'field' | 'tools';

export interface ViewState {
  view: EditorView;
  /** The view that was shown last, among those that are drawn in: exports and the 3D view go by it. */
  lastEditView: ViewNumber;
  /** The viewport of the views that are drawn in. */
  viewport: Viewport;
  /** How far the shown view can be zoomed out and in. */
  zoomLimits(): ZoomLimits;
  setView(view: EditorView): void;
  /** Back to the view that was drawn in last. */
  leaveSpecialView(): void;
  /** Sets the viewport as given, without limits. */
  setViewport(viewport: Viewport): void;
  zoomBy(factor: number, anchor?: CanvasPlace): void;
  resetZoom(): void;
}

export const isEditView = (view: EditorView): view is ViewNumber => view === 1 || view === 2;

/** The view in which objects are placed and selected while this one is shown. */
export const placingView = (view: EditorView): ViewNumber => (view === 2 ? 2 : 1);

/** What this view shows of the selection, with the other members of its groups. The rest would be deleted unseen. */
function shownIn(view: ViewNumber, doc: DrawingDocument, selection: readonly string[]): readonly string[] {
  const objects = selection.flatMap((id) => findObject(doc, id) ?? []);
  const shown = objects.filter(({ visible }) => visible[view]);
  const groups = new Set(shown.flatMap(({ group }) => group ?? []));
  const left = objects.filter(({ visible, group }) => visible[view] || (group && groups.has(group)));
  return left.length === selection.length ? selection : left.map(({ id }) => id);
}

export const viewSlice: Slice<ViewState> = (set, get) => ({
  view: 1,
  lastEditView: 1,
  viewport: HOME,
  zoomLimits: () => [ZOOM_MIN, ZOOM_MAX],
  setView: (view) => {
    const common = { ...NO_INPUTS, view, flyout: null, exportOpen: false };
    const { viewport: before, doc, selection } = get();
    // What is too large for the usual zoom was fitted into the window: it stays there.
    const viewport = before.zoom < ZOOM_MIN ? before : { ...HOME, zoom: before.zoom };
    if (isEditView(view)) set({ ...common, lastEditView: view, viewport, selection: shownIn(view, doc, selection) });
    else set({ ...common, tool: null });
    // The region under way is gone, and without one the tool would do nothing.
    if (get().tool === 'autopass') get().startAuto();
  },
  leaveSpecialView: () => {
    const { view, lastEditView, setView } = get();
    if (!isEditView(view)) setView(lastEditView);
  },
  setViewport: (viewport) => set({ viewport }),
  zoomBy: (factor, anchor) => {
    const { viewport, zoomLimits } = get();
    const next = zoomed(viewport, factor, zoomLimits(), anchor);
    if (next !== viewport) set({ viewport: next });
  },
  resetZoom: () => set({ viewport: HOME }),
});
