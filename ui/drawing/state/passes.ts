// Passes drawn with the brush, and the smoothing that is offered for the last one.
import { findObject } from '#model/drawing/objectIndex.ts';
import { addObject, setPartParam } from '#model/drawing/objectList.ts';
import { brushedPass, lastPass } from '#model/edit/brushedPass.ts';
import { removeObjects } from '#model/edit/remove.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { regularizeContour, type TidyStrength } from '#model/passes/contour.ts';
import type { Slice } from './editorState.ts';
import { placingView } from './view.ts';

export interface PassesState {
  /** The pass that can be smoothed. */
  passChip: string | null;
  /** False when the stroke makes no pass. */
  addPassFromStroke(stroke: readonly Vec[]): boolean;
  /** The one with the highest number, unless it is locked. */
  removeLastPass(): void;
  regularizePass(id: string, strength: TidyStrength): void;
  dismissPassChip(): void;
}

export const passesSlice: Slice<PassesState> = (set, get) => ({
  passChip: null,
  addPassFromStroke: (stroke) => {
    const { doc, view, exec } = get();
    const pass = brushedPass(doc, placingView(view), stroke);
    if (!pass) return false;
    exec('Paso', (draft) => addObject(draft, pass));
    set({ selection: [pass.id], passChip: pass.id });
    return true;
  },
  removeLastPass: () => {
    const pass = lastPass(get().doc);
    if (pass && !pass.locked) get().exec('Paso sil', (draft) => removeObjects(draft, new Set([pass.id])));
  },
  regularizePass: (id, strength) => {
    const pass = findObject(get().doc, id);
    if (pass?.type !== 'pass') return;
    const pts = [...regularizeContour(pass.pts, strength)];
    get().exec(strength === 'soft' ? 'Pasoyu düzelt' : 'Pasoyu düzgünleştir', (draft) =>
      setPartParam(draft, id, { pts }),
    );
    set({ passChip: null });
  },
  dismissPassChip: () => set({ passChip: null }),
});
