/*
 * Default words for a text and a note, in both languages.
 */
import type { TextGroup } from '../textGroup.ts';

export const annotation = {
  defaultText: { tr: 'Metin', en: 'Text' },
  defaultNote: { tr: 'Not', en: 'Note' },
} satisfies TextGroup;
