import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import type { Part } from '#model/drawing/objects.ts';
import type { FieldBinding } from '#model/field/fieldSession.ts';
import { materialParts, sidesBetween } from '#model/passes/grooveSides.ts';
import { useStore } from '#ui/drawing/store.ts';
import { isBindingOpen } from '#ui/records/intoDrawing/openBinding.ts';

const NONE: readonly Part[] = [];

/**
 * Whether the linked drawing, as long as it is open, shows a joint that is welded from both sides. The search takes a
 * while, so it is made only when the parts around the weld have changed.
 */
export function useDoubleJoint(binding: FieldBinding | null): boolean {
  const parts = useStore(useShallow((editor) => (isBindingOpen(binding, editor) ? materialParts(editor.doc) : NONE)));
  return useMemo(() => sidesBetween(parts).B !== undefined, [parts]);
}
