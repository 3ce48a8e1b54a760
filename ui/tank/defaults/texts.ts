/*
 * Holds the Turkish and English wording of the editor for weld defaults.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Numbers are put in by name, not by position: in `filled` the Turkish text names the welds first
 * and the English one the fields. With count 5 and welds 2, `fill` ends in "(5 fields / 2 welds)".
 */
export const TEXTS = texts({
  title: { tr: 'Tank — dikiş türü varsayılanları', en: 'Tank — seam kind defaults' },
  kind: { tr: 'Dikiş türü', en: 'Seam kind' },
  note: {
    tr: 'dikişten kaynak oluşturulurken (tık → "Ekle ve aç", otomatik bağ) yalnız boş alanlar doldurulur; kalınlık ve plaka / heat yerleşimden gelir.',
    en: 'when a weld is created from a seam (click → "Add and open", auto-link) only empty fields are filled; thickness and plate / heat come from the layout.',
  },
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
