import { texts } from '#ui/text/texts.ts';

/** Texts of the frames around the drawings. */
export const TEXTS = texts({
  full: { tr: 'Tam ekran', en: 'Full screen' },
  fullTip: { tr: 'Tam ekran (F · çıkış Esc)', en: 'Full screen (F · exit Esc)' },
  clearFilter: { tr: 'Filtreyi temizle', en: 'Clear filter' },
  side: { tr: 'Sağ paneli daralt / aç', en: 'Collapse / expand the right panel' },
  shell: { tr: 'Gövde açınımı 1:1', en: 'Shell development 1:1' },
  shellNote: {
    tr: '— kuşak no sol şeritte, dikiş kodu dikiş yanında, plaka kodu plakada; tıkla: Weld Log çekmecesi · sağ tık: menü · çift tık: kodu düzenle',
    en: '— course no. at left, seam code beside seam, plate code inside; click: Weld Log drawer · right-click: menu · double-click: edit code',
  },
  splitter: {
    tr: 'Sürükle: gövde / taban paylaşımını ayarla (çift tık: varsayılan)',
    en: 'Drag: resize shell / bottom split (double-click: default)',
  },
  bottom: { tr: 'Taban planı', en: 'Bottom plan' },
  wholeBottom: {
    tr: '— tam yerleşim (annular + dikdörtgen + sketch)',
    en: '— full layout (annular + rectangular + sketch)',
  },
  annularOnly: { tr: '— yalnız annular', en: '— annular only' },
  roof: { tr: 'Çatı planı', en: 'Roof plan' },
  roofNote: { tr: '— konik, sektör plakalar', en: '— cone, sector plates' },
  removeRoof: { tr: 'Kaldır', en: 'Remove' },
  model: { tr: '3B model', en: '3D model' },
  modelNote: {
    tr: '— gerçek plakalar, canlı durum renkleri; tık: Weld Log çekmecesi',
    en: '— true plates, live status colours; click: Weld Log drawer',
  },
});
