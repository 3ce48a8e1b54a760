import type { FieldSession } from '#model/field/fieldSession.ts';
import { givenName } from '#ui/drawing/drawingName.ts';
import { useStore } from '#ui/drawing/store.ts';
import { isBindingOpen } from '#ui/records/intoDrawing/openBinding.ts';

/** What the linked drawing is called: now, while it is open, else when it was linked. */
export const useDrawingName = (binding: FieldSession['binding']): string | undefined =>
  useStore((editor) => (isBindingOpen(binding, editor) && givenName(editor)) || binding?.title);
