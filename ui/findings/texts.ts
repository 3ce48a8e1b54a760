import { texts } from '../text/texts.ts';

export const TEXTS = texts({
  source: { tr: 'Kaynak', en: 'Source' },
  rowApplied: { tr: 'Açıklama', en: 'Details' },
  citeButton: { tr: 'Standart atfı', en: 'Standard reference' },
});
