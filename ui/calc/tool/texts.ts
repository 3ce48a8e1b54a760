import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  result: { tr: 'Sonuç', en: 'Result' },
  how: { tr: 'Nasıl hesaplanır', en: 'How it is calculated' },
  sources: { tr: 'Kaynaklar', en: 'Sources' },
});
