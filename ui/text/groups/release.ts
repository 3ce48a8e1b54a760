/*
 * Names the running version; the caller supplies `{{version}}`.
 */
import type { TextGroup } from '../textGroup.ts';

export const release = {
  version: { tr: 'Trivane sürüm {{version}}', en: 'Trivane version {{version}}' },
} satisfies TextGroup;
