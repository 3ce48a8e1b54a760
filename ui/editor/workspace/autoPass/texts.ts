import { texts } from '#ui/text/texts.ts';

/** Automatic passes. */
export const TEXTS = texts({
  instruction: {
    tr: 'Kaynak bölgesinin köşelerine tıkla. Köşeler parça köşelerine ve kenarlarına yaslanır. İlk noktaya tıkla veya Enter ile kapat.',
    en: 'Click the corners of the weld region. Corners snap to part corners and edges. Click the first point or press Enter to close.',
  },
  corners: { tr: 'köşe', en: 'corners' },
  close: { tr: 'Bölgeyi kapat', en: 'Close region' },
  cancel: { tr: 'İptal', en: 'Cancel' },
  counts: { tr: 'Katman başına paso', en: 'Passes per layer' },
  countsError: {
    tr: 'Sayıları 1 ile {{max}} arasında tam sayılar olarak, virgülle yaz.',
    en: 'Enter whole numbers from 1 to {{max}}, separated by commas.',
  },
  crossing: {
    tr: 'Bölge kendini kesiyor. Köşeleri yeniden seç.',
    en: 'The region crosses itself. Pick the corners again.',
  },
  tooSmall: {
    tr: 'Bölge bu kadar paso için çok küçük.',
    en: 'The region is too small for so many passes.',
  },
  summary: { tr: '{{n}} paso, {{l}} katman', en: '{{n}} passes, {{l}} layers' },
  total: { tr: 'Toplam paso', en: 'Total passes' },
  layers: { tr: 'Katman', en: 'Layers' },
  distribute: { tr: 'Otomatik dağıt', en: 'Distribute automatically' },
  direction: { tr: 'Dolgu yönü', en: 'Build direction' },
  dir: {
    up: { tr: 'Yukarı', en: 'Up' },
    down: { tr: 'Aşağı', en: 'Down' },
    left: { tr: 'Sola', en: 'Left' },
    right: { tr: 'Sağa', en: 'Right' },
  },
  order: { tr: 'Paso sırası', en: 'Pass order' },
  orders: {
    ltr: { tr: 'Soldan sağa', en: 'Left to right' },
    rtl: { tr: 'Sağdan sola', en: 'Right to left' },
    zigzag: { tr: 'Zikzak', en: 'Zigzag' },
  },
  start: { tr: 'İlk paso numarası', en: 'First pass number' },
  apply: { tr: 'Pasoları ekle', en: 'Add passes' },
  editRegion: { tr: 'Bölgeyi düzenle', en: 'Edit region' },
});
