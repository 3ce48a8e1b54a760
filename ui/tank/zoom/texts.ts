/*
 * Labels of the zoom buttons, in Turkish and English.
 */
import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  zoomIn: { tr: 'Yakınlaştır', en: 'Zoom in' },
  zoomOut: { tr: 'Uzaklaştır', en: 'Zoom out' },
  fit: { tr: 'Sığdır', en: 'Fit' },
});
