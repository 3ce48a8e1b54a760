import type { TextGroup } from '../textGroup.ts';

/** What can be changed of the selected object. */
export const props = {
  lineStyle: { tr: 'Çizgi biçimi', en: 'Line style' },
  style: {
    hatch: { tr: 'Taramalı', en: 'Hatched' },
    solid: { tr: 'Dolgu', en: 'Filled' },
    dashed: { tr: 'Kesikli', en: 'Dashed' },
    none: { tr: 'Boş', en: 'Empty' },
    black: { tr: 'Siyah', en: 'Black' },
    ring: { tr: 'Halka', en: 'Ring' },
  },
  hatchDirection: { tr: 'Tarama yönü', en: 'Hatch direction' },
} satisfies TextGroup;
