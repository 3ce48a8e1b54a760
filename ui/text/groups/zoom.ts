/*
 * Labels for zooming, with their shortcuts written into the text by hand.
 */
import type { TextGroup } from '../textGroup.ts';

export const zoom = {
  in: { tr: 'Yakınlaştır (+)', en: 'Zoom in (+)' },
  out: { tr: 'Uzaklaştır (-)', en: 'Zoom out (-)' },
  reset: { tr: '%100 (Ctrl+0)', en: '100% (Ctrl+0)' },
} satisfies TextGroup;
