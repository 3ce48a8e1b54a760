import { setPartParam } from '#model/drawing/objectList.ts';
import { useStore } from '#ui/drawing/store.ts';

/** One undoable step on an object, also when it already is as asked. A field without a value is taken away. */
export function setFields(id: string, label: string, fields: Parameters<typeof setPartParam>[2]): void {
  useStore.getState().exec(label, (draft) => setPartParam(draft, id, fields));
}
