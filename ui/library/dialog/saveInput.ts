import type { LibraryRef } from '#ui/drawing/state/library.ts';
import { copiedText } from '../provider/drawingCopy.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import type { SaveInput } from '../provider/records.ts';
import type { DrawingSnapshot } from './editorDrawing.ts';

/** Characters that the server takes of each text. */
export const LONGEST = { title: 500, description: 2000, note: 2000 };

/** What the user enters to save the open drawing. */
export interface SaveEntries {
  title: string;
  /** With commas between them. */
  tags: string;
  standard: 'auto' | 'ISO' | 'AWS' | 'none';
  note: string;
}

/** Each once, as it was first written. */
export const parseTags = (text: string): string[] => [
  ...new Set(
    text
      .split(',')
      .map((tag) => tag.trim())
      .filter(Boolean),
  ),
];

/** With a target it becomes the next revision of that drawing, else a new one with that id. */
export function buildInput(
  { title, tags, standard, note }: SaveEntries,
  { vnl, thumbPng, standard: own }: DrawingSnapshot,
  target: LibraryRef | null,
  newId: string,
): SaveInput {
  const chosen = { auto: own, none: null, ISO: 'ISO', AWS: 'AWS' } as const;
  return {
    ...(target ? { id: target.id, baseUpdatedAt: target.baseUpdatedAt } : { newId }),
    title: title.trim(),
    tags: parseTags(tags),
    standard: chosen[standard],
    vnl,
    thumbPng,
    note: note.trim() || undefined,
  };
}

/** The same as a drawing of its own, also for what belongs to the original. */
export const asCopy = (input: SaveInput, newId = newDrawingId()): SaveInput => ({
  ...input,
  id: undefined,
  baseUpdatedAt: undefined,
  newId,
  vnl: copiedText(input.vnl, newId),
});
