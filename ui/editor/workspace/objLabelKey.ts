import type { DrawingObject } from '#model/drawing/objects.ts';

/** The key of the text that names an object's kind. */
export function objLabelKey(object: DrawingObject) {
  if (object.type === 'dimension') return `obj.dim_${object.kind}` as const;
  if (object.type === 'note') return object.balloon ? 'obj.balloon' : 'obj.note';
  return `obj.${object.type}` as const;
}
