import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  undo: { tr: 'Geri al', en: 'Undo' },
  undoTip: { tr: 'Geri al (Ctrl+Z)', en: 'Undo (Ctrl+Z)' },
  noUndo: { tr: 'Geri alınacak işlem yok.', en: 'Nothing to undo.' },
  undone: { tr: 'Geri alındı: {{what}} (yinele: Ctrl+Y)', en: 'Undone: {{what}} (redo: Ctrl+Y)' },
  redo: { tr: 'Yinele', en: 'Redo' },
  redoTip: { tr: 'Yinele (Ctrl+Y)', en: 'Redo (Ctrl+Y)' },
  redone: { tr: 'Yinelendi: {{what}} (geri al: Ctrl+Z)', en: 'Redone: {{what}} (undo: Ctrl+Z)' },
  noRedo: { tr: 'Yinelenecek işlem yok.', en: 'Nothing to redo.' },
  reading: { tr: 'Kayıtlar okunuyor…', en: 'Reading the records…' },
  readAgain: { tr: 'Yeniden dene', en: 'Try again' },
  search: { tr: 'Ara', en: 'Search' },
  hideAlerts: { tr: 'Uyarıları gizle ({{count}})', en: 'Hide alerts ({{count}})' },
  showAlerts: { tr: 'Uyarıları göster ({{count}})', en: 'Show alerts ({{count}})' },
  moreAlerts: { tr: '{{count}} uyarı daha', en: '{{count}} more alerts' },
  allAlerts: { tr: 'Tüm uyarılar', en: 'All alerts' },
  noAlerts: { tr: 'Uyarı yok', en: 'No alerts' },
  expand: { tr: 'Aç', en: 'Expand' },
});
