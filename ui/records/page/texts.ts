import { texts } from '../../text/texts.ts';

export const TEXTS = texts({
  undo: { tr: 'Geri al', en: 'Undo' },
  undoTip: { tr: 'Geri al (Ctrl+Z)', en: 'Undo (Ctrl+Z)' },
  noUndo: { tr: 'Geri alınacak işlem yok.', en: 'Nothing to undo.' },
  redo: { tr: 'Yinele', en: 'Redo' },
  redoTip: { tr: 'Yinele (Ctrl+Y)', en: 'Redo (Ctrl+Y)' },
  noRedo: { tr: 'Yinelenecek işlem yok.', en: 'Nothing to redo.' },
  search: { tr: 'Ara', en: 'Search' },
  hideAlerts: { tr: 'Uyarıları gizle ({{count}})', en: 'Hide alerts ({{count}})' },
  showAlerts: { tr: 'Uyarıları göster ({{count}})', en: 'Show alerts ({{count}})' },
  moreAlerts: { tr: '{{count}} uyarı daha', en: '{{count}} more alerts' },
  expand: { tr: 'Aç', en: 'Expand' },
});
