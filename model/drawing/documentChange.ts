// What turns one document into another. Only the records that differ are held, never the list of all objects.
import type { DrawingDocument } from './document.ts';
import type { DrawingObject } from './objects.ts';

/** Replaces a run of objects; the position counts in the list before the change. */
interface Replacement {
  at: number;
  removed: number;
  added: DrawingObject[];
}
export interface DocumentChange {
  /** The new document with an empty object list. */
  rest: DrawingDocument;
  objects: Replacement[];
}

export const changeBetween = (before: DrawingDocument, after: DrawingDocument): DocumentChange => ({
  rest: { ...after, objects: [] },
  objects: before.objects === after.objects ? [] : replacementsBetween(before.objects, after.objects),
});

function replacementsBetween(before: readonly DrawingObject[], after: readonly DrawingObject[]): Replacement[] {
  // Most edits touch one place, so that little is left between what both lists begin and end with.
  let start = 0;
  while (start < before.length && before[start] === after[start]) start += 1;
  const most = Math.min(before.length, after.length) - start;
  let end = 0;
  while (end < most && before[before.length - 1 - end] === after[after.length - 1 - end]) end += 1;

  const next = after.slice(start, after.length - end);
  const ahead = new Set(next);
  const replacements: Replacement[] = [];
  let run: Replacement = { at: start, removed: 0, added: [] };
  let taken = 0;
  for (const [i, old] of before.slice(start, before.length - end).entries()) {
    if (!ahead.has(old)) {
      run.removed += 1;
      continue;
    }
    // It stays: what stands before it in the new list is new there.
    const place = next.indexOf(old, taken);
    run.added = next.slice(taken, place);
    for (const object of next.slice(taken, place + 1)) ahead.delete(object);
    taken = place + 1;
    replacements.push(run);
    run = { at: start + i + 1, removed: 0, added: [] };
  }
  run.added = next.slice(taken);
  return [...replacements, run].filter(({ removed, added }) => removed + added.length > 0);
}

/** The objects that did not change are the same records as in the given document. */
export function applyChange(doc: DrawingDocument, { rest, objects }: DocumentChange): DrawingDocument {
  if (objects.length === 0) return { ...rest, objects: doc.objects };
  const runs: DrawingObject[][] = [];
  let from = 0;
  for (const { at, removed, added } of objects) {
    runs.push(doc.objects.slice(from, at), added);
    from = at + removed;
  }
  return { ...rest, objects: [...runs.flat(), ...doc.objects.slice(from)] };
}
