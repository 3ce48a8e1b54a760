/*
 * Holds the Turkish and English words of the tolerance panel, a pair for each key. Components read
 * them through useTexts; the act that deletes uses textsNow, as it runs outside of rendering.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * `limit` and `info` stand outside `columns` because the table shares them with the form and the
 * counts.
 */
export const TEXTS = texts({
  title: { tr: 'Boyutsal toleranslar', en: 'Dimensional tolerances' },
  info: { tr: 'bilgi', en: 'info' },
  kind: { tr: 'Ölçüm türü', en: 'Measurement kind' },
  course: { tr: 'Kuşak', en: 'Course' },
  whole: { tr: 'Tüm gövde', en: 'Whole shell' },
  angle: { tr: 'Açı °', en: 'Angle °' },
  value: { tr: 'Sapma mm', en: 'Deviation mm' },
  date: { tr: 'Tarih', en: 'Date' },
  add: { tr: 'Ekle', en: 'Add' },
  limit: { tr: 'Sınır', en: 'Limit' },
  noLimit: { tr: 'sayısal sınır yok', en: 'no numeric limit' },
  none: { tr: 'Ölçüm girilmedi.', en: 'No measurements yet.' },
  columns: {
    kind: { tr: 'Ölçüm', en: 'Check' },
    where: { tr: 'Yer', en: 'Where' },
    value: { tr: 'Sapma', en: 'Dev.' },
    result: { tr: 'Sonuç', en: 'Result' },
    clause: { tr: 'Madde', en: 'Clause' },
  },
  remove: { tr: 'Sil', en: 'Delete' },
  removal: { tr: 'Ölçüm silinsin mi?', en: 'Delete measurement?' },
});
