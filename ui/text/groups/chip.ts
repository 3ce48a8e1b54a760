/*
 * Short labels in Turkish and English, found by keys such as 'chip.tidy'.
 */
import type { TextGroup } from '../textGroup.ts';

export const chip = {
  tidy: { tr: 'Düzelt', en: 'Tidy up' },
  soft: { tr: 'Hafif', en: 'Light' },
  strong: { tr: 'Düzgün', en: 'Smooth' },
  dismiss: { tr: 'Kapat', en: 'Close' },
} satisfies TextGroup;
