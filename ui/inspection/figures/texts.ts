/*
 * Holds the wording around the figures in Turkish and English. The spaces at the ends of some
 * texts separate them from what is joined on, and the two size labels name what a click leads to,
 * not the present state.
 */
import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  source: { tr: 'Kaynak: ', en: 'Source: ' },
  gaps: { tr: ' · ?: burada bilinmiyor, standarda bakın', en: ' · ?: not known here, look into the standard' },
  sketch: { tr: 'Ölçü şeması (Trivane çizimi)', en: 'Measurement sketch (Trivane drawing)' },
  enlarge: { tr: 'Büyütmek için tıklayın', en: 'Click to enlarge' },
  close: { tr: 'Kapat (Esc)', en: 'Close (Esc)' },
  previous: { tr: 'Önceki (←)', en: 'Previous (←)' },
  next: { tr: 'Sonraki (→)', en: 'Next (→)' },
  actual: { tr: 'Gerçek boyut', en: 'Actual size' },
  fit: { tr: 'Sığdır', en: 'Fit' },
});
