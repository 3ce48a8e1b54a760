// The active tool, the palette beside it, and what is picked and typed for the object that comes next.
import type { AnnotationAnchor } from '#model/drawing/annotations/anchor.ts';
import type { EdgeRef } from '#model/drawing/annotations/dimension.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { EditorState, Slice } from './editorState.ts';

export type Tool = 'dimension' | 'annotation' | 'text' | 'weld' | 'pass' | 'autopass' | 'freeform';
export type Flyout = 'favorites' | 'plates' | 'tubes' | 'rods' | 'welds' | 'dims' | 'other';

export interface ToolsState {
  /** Null while the pointer selects. */
  tool: Tool | null;
  flyout: Flyout | null;
  /** The annotation tool places numbered balloons. */
  balloonMode: boolean;
  /** The edges or the free points that a dimension shall measure, at most two. */
  dimDraft: readonly EdgeRef[];
  dimPts: readonly Vec[];
  /** What the weld symbol or note shall point at. */
  anchorDraft: AnnotationAnchor | null;
  /** The text of the next dimension or note. */
  typed: string;
  setTool(tool: Tool | null): void;
  /** The active tool is put down again. */
  toggleTool(tool: Tool): void;
  setFlyout(flyout: Flyout | null): void;
  setBalloonMode(on: boolean): void;
  pickDimEdge(ref: EdgeRef): void;
  pickDimPoint(p: Vec): void;
  /** Drops what was picked last. */
  popDimDraft(): void;
  clearDimDraft(): void;
  setAnchorDraft(anchor: AnnotationAnchor | null): void;
  setTyped(text: string): void;
}

/** What is picked and typed lives until it is used, or another tool, view or drawing comes. */
export const NO_INPUTS = {
  dimDraft: [],
  dimPts: [],
  anchorDraft: null,
  typed: '',
  auto: null,
  passChip: null,
} satisfies Partial<EditorState>;
/** The pointer selects again. */
export const NO_TOOL = { ...NO_INPUTS, tool: null, flyout: null } satisfies Partial<EditorState>;

export const toolsSlice: Slice<ToolsState> = (set, get) => ({
  tool: null,
  flyout: null,
  balloonMode: false,
  dimDraft: NO_INPUTS.dimDraft,
  dimPts: NO_INPUTS.dimPts,
  anchorDraft: null,
  typed: '',
  setTool: (tool) => set(({ auto }) => ({ ...NO_INPUTS, tool, flyout: null, auto: tool === 'autopass' ? auto : null })),
  toggleTool: (tool) =>
    set((state) => ({ ...NO_INPUTS, tool: state.tool === tool ? null : tool, flyout: null, balloonMode: false })),
  setFlyout: (flyout) => set({ flyout }),
  setBalloonMode: (balloonMode) =>
    set({
      ...(balloonMode ? { ...NO_INPUTS, tool: 'annotation' } : { anchorDraft: null }),
      balloonMode,
      flyout: null,
    }),
  pickDimEdge: (ref) => {
    const { dimDraft } = get();
    const isPicked = dimDraft.some(({ obj, edge }) => obj === ref.obj && edge === ref.edge);
    if (dimDraft.length < 2 && !isPicked) set({ dimDraft: [...dimDraft, ref] });
  },
  pickDimPoint: (p) => {
    const { dimDraft, dimPts } = get();
    if (dimDraft.length === 0 && dimPts.length < 2) set({ dimPts: [...dimPts, p] });
  },
  popDimDraft: () =>
    set(({ dimDraft, dimPts }) =>
      dimPts.length > 0 ? { dimPts: dimPts.slice(0, -1) } : { dimDraft: dimDraft.slice(0, -1) },
    ),
  clearDimDraft: () => set({ dimDraft: NO_INPUTS.dimDraft, dimPts: NO_INPUTS.dimPts }),
  setAnchorDraft: (anchorDraft) => set({ anchorDraft }),
  setTyped: (typed) => set({ typed }),
});
