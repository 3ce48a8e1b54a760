/*
 * Holds the Turkish and English words of the heat sections, for both directions: from an
 * inspection to its welds and plates, and from a weld to its inspections.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Entries with a {{name}} are called with its value, so more({ count: 15 }) gives "+15 more
 * welds"; the others are read as plain strings. A renamed placeholder has to be renamed at its
 * callers too.
 */
export const TEXTS = texts({
  side: { tr: 'Isı no {{side}}', en: 'Heat no. {{side}}' },
  welds: {
    title: { tr: 'Weld Log’da kullanıldığı kaynaklar', en: 'Welds using this heat in Weld Log' },
    none: {
      tr: 'Heat no "{{heat}}" Weld Log’daki hiçbir kaynakta (Isı no 1 / 2) geçmiyor.',
      en: 'Heat no. "{{heat}}" is not used on any weld in the Weld Log (Heat no. 1 / 2).',
    },
    open: { tr: 'Weld Log’da aç', en: 'Open in Weld Log' },
    more: { tr: '+{{count}} kaynak daha', en: '+{{count}} more welds' },
    nok: {
      tr: 'Bu malzeme NOK: kaynaklarda kullanılmış. NCR’da kullanılan kaynakları belirtin.',
      en: 'This material is NOK and has been used in welds. List the affected welds in the NCR.',
    },
  },
  plates: {
    one: { tr: 'plaka', en: 'plate' },
    open: { tr: 'Tank haritasında aç', en: 'Open in tank map' },
  },
  inspections: {
    title: { tr: 'Malzeme kabul muayenesi (heat no)', en: 'Material receiving inspection (heat no.)' },
    none: { tr: 'Muayene kaydı yok', en: 'No inspection record' },
    open: { tr: 'Muayene kaydını aç', en: 'Open inspection record' },
  },
});
