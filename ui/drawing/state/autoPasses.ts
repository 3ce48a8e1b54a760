// The automatic pass tool: the user outlines a region, and passes fill it.
import { addObject } from '#model/drawing/objectList.ts';
import { makePass, visibleOnlyIn } from '#model/drawing/objects.ts';
import {
  type AutoPassState,
  autoPasses,
  closeRegion,
  newAutoPasses,
  stepBack,
  withCorner,
  withProposal,
} from '#model/edit/autoPasses.ts';
import { nextPassNumber } from '#model/edit/passNumbers.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { Slice } from './editorState.ts';
import { NO_TOOL } from './tools.ts';
import { placingView } from './view.ts';

export interface AutoPassesState {
  /** The region under way and how it is to be filled. */
  auto: AutoPassState | null;
  startAuto(): void;
  /** Within the tolerance (mm) of the first corner the region closes. */
  autoAddPoint(p: Vec, tolerance: number): void;
  autoClose(): void;
  /** Opens a closed region again; an open one loses its last corner. */
  autoPopPoint(): void;
  setAuto(patch: Partial<AutoPassState>): void;
  /** Proposes the passes of each layer anew. */
  autoDistribute(): void;
  cancelAuto(): void;
  applyAuto(): void;
}

export const autoPassesSlice: Slice<AutoPassesState> = (set, get) => {
  const change = (edit: (auto: AutoPassState) => AutoPassState) => {
    const { auto } = get();
    if (auto) set({ auto: edit(auto) });
  };
  return {
    auto: null,
    startAuto: () => {
      const auto = newAutoPasses(nextPassNumber(get().doc.objects));
      set({ ...NO_TOOL, tool: 'autopass', auto, selection: [] });
    },
    autoAddPoint: (p, tolerance) => change((auto) => withCorner(auto, p, tolerance)),
    autoClose: () => change(closeRegion),
    autoPopPoint: () => change(stepBack),
    setAuto: (patch) => change((auto) => ({ ...auto, ...patch })),
    autoDistribute: () => change(withProposal),
    cancelAuto: () => set({ auto: null, tool: null }),
    applyAuto: () => {
      const { auto, view, exec } = get();
      const visible = visibleOnlyIn(placingView(view), true);
      const passes = (auto ? autoPasses(auto) : []).map((pass) => makePass({ ...pass, visible }));
      if (passes.length === 0) return;
      exec('Otomatik paso', (draft) => addObject(draft, ...passes));
      set({ auto: null, tool: null, selection: passes.map(({ id }) => id) });
    },
  };
};
