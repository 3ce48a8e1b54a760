import { texts } from '../../../text/texts.ts';

export const TEXTS = texts({
  title: { tr: 'Tank — dikiş türü varsayılanları', en: 'Tank — seam kind defaults' },
  kind: { tr: 'Dikiş türü', en: 'Seam kind' },
  fill: {
    tr: 'Varsayılanları mevcut boş alanlara uygula ({{count}} alan / {{welds}} kaynak)',
    en: 'Apply defaults to existing empty fields ({{count}} fields / {{welds}} welds)',
  },
  filled: {
    tr: '{{welds}} kaynakta {{count}} boş alan dolduruldu (geri al: Ctrl+Z).',
    en: '{{count}} empty fields filled on {{welds}} welds (undo: Ctrl+Z).',
  },
  kept: { tr: 'Dolu alanların üzerine yazılmaz.', en: 'Filled fields are never overwritten.' },
});
