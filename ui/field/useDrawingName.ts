import type { FieldSession } from '../../model/field/fieldSession.ts';
import { givenName } from '../drawing/drawingName.ts';
import { useStore } from '../drawing/store.ts';
import { isBindingOpen } from '../records/intoDrawing/openBinding.ts';

/** What the linked drawing is called: now, while it is open, else when it was linked. */
export const useDrawingName = (binding: FieldSession['binding']): string | undefined =>
  useStore((editor) => (isBindingOpen(binding, editor) && givenName(editor)) || binding?.title);
