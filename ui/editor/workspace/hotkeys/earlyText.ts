// Writes into a text whose box is still to come: right after the start, the code of the panel has to be loaded first.
import { type RefObject, useEffect } from 'react';
import { findObject } from '#model/drawing/objectIndex.ts';
import { setPartParam } from '#model/drawing/objectList.ts';
import type { NoteAnnotation, TextAnnotation } from '#model/drawing/objects.ts';
import { isForDrawing } from '#ui/drawing/scope.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';

/** The object whose box is there. */
let boxed: string | undefined;
/** The one that has been written without a box since it was selected. */
let written: string | undefined;
useStore.subscribe(({ selection }, before) => {
  if (selection !== before.selection) written = undefined;
});

/** Takes keys that are pressed before the box is there. As in the box, the first one replaces the whole text. */
export function typeEarly(event: KeyboardEvent): boolean {
  const object = awaiting();
  const isCommand = event.metaKey || event.ctrlKey !== event.altKey; // AltGr, which writes "[", counts as both
  if (!object || isCommand || !isForDrawing(event)) return false;
  const text = textAfter(event.key, written === object.id ? object.text : '');
  if (text === undefined) return false;
  const { id, type } = object;
  written = id;
  const label = type === 'text' ? 'Metin' : 'Not';
  useStore.getState().exec(label, (draft) => setPartParam(draft, id, { text }), { mergeKey: `text:${id}` });
  return true;
}

/** The text that alone is selected and has no box yet. */
function awaiting(): TextAnnotation | NoteAnnotation | undefined {
  const { doc, selection, view } = useStore.getState();
  const [id = '', other] = selection;
  const object = isEditView(view) && other === undefined && id !== boxed ? findObject(doc, id) : undefined;
  return object?.type === 'text' || (object?.type === 'note' && !object.balloon) ? object : undefined;
}

function textAfter(key: string, text: string): string | undefined {
  if (key === 'Backspace') return [...text].slice(0, -1).join('');
  if (key === 'Delete') return text;
  if (key === 'Enter') return `${text}\n`;
  return [...key].length === 1 ? text + key : undefined;
}

/** Puts the early text into the box, once it has the focus: whoever has begun to write goes on at the end. */
export function useEarlyText(id: string, box: RefObject<HTMLTextAreaElement | null>): void {
  useEffect(() => {
    boxed = id;
    const end = box.current?.value.length ?? 0;
    if (written === id) box.current?.setSelectionRange(end, end);
    return () => {
      boxed = undefined;
    };
  }, [id, box]);
}
