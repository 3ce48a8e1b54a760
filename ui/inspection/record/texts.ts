/*
 * Holds the Turkish and English wording for an open inspection: its tabs and buttons, the details,
 * the result, the non-conformance panel and the lot. Each group passes through texts(), which
 * pairs with useTexts in components and textsNow outside them. A name in double braces is filled
 * in by the caller, so it must be spelled the same in both languages and in the call.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The tips of lot and duplicate promise different things: a lot sample keeps the heat number and
 * the context, a duplicate starts without the heat number. Whoever changes what is copied must
 * change these texts too. With done 5 and all 12, progress reads "5/12 checks".
 */
export const EDITOR_TEXTS = texts({
  info: { tr: 'Bilgiler', en: 'Details' },
  checks: { tr: 'Kontroller', en: 'Checks' },
  result: { tr: 'Sonuç ve ekler', en: 'Result & attachments' },
  report: { tr: 'Rapor', en: 'Report' },
  addSample: { tr: 'Numune ekle', en: 'Add sample' },
  lot: { tr: 'Parti muayenesi', en: 'Lot inspection' },
  lotTip: {
    tr: 'Aynı partiden yeni numune: malzeme, heat no ve bağlam aynı; ölçüler boş',
    en: 'New sample from the same lot: item, heat no. and context kept; measurements empty',
  },
  lotSize: { tr: 'Partideki toplam adet (boş bırakılabilir):', en: 'Total quantity in the lot (optional):' },
  duplicate: {
    tr: 'Kopyala: aynı malzeme / standartla yeni muayene (heat no ve sonuçlar boş)',
    en: 'Duplicate: new inspection with the same item / standard (heat no. and results empty)',
  },
  delete: { tr: 'Sil', en: 'Delete' },
  deleteTitle: { tr: '{{no}} silinsin mi?', en: 'Delete {{no}}?' },
  deleteText: {
    tr: 'Geri al ile geri getirilebilir; ekli dosyalar silinmez.',
    en: 'Undo restores it; attached files are kept.',
  },
  progress: { tr: '{{done}}/{{all}} kontrol', en: '{{done}}/{{all}} checks' },
  progressTip: {
    tr: 'OK {{ok}} · NOK {{nok}} · Açık {{open}}',
    en: 'OK {{ok}} · NOK {{nok}} · Open {{open}}',
  },
  noStandard: { tr: 'Standart bulunamadı.', en: 'Standard not found.' },
});

/**
 * The pending text sends the user to manual marking because such a standard brings no numeric
 * limits; the printed report has its own wording for the same status.
 */
export const INFO_TEXTS = texts({
  family: { tr: 'Parça türü', en: 'Item type' },
  regime: { tr: 'Kural ailesi', en: 'Code family' },
  standard: { tr: 'Standart', en: 'Standard' },
  pending: {
    tr: 'Bu standardın PDF’i henüz eklenmedi: sayısal sınır yok, kontrolleri elle OK / NOK işaretleyin.',
    en: 'This standard’s PDF is not added yet: no numeric limits; mark checks OK / NOK manually.',
  },
  /** What the checks need to know of the part. Their own texts call it the context, too. */
  context: { tr: 'Bağlam', en: 'Context' },
  item: { tr: 'Malzeme', en: 'Item' },
  inspection: { tr: 'Muayene', en: 'Inspection' },
  toChecks: { tr: 'Kontrollere geç →', en: 'Go to checks →' },
});

/**
 * Counts are filled by name, not by position: the printed report lists the same four in another
 * order. Here ok 9, nok 1, open 2 and na 0 read "9 OK · 1 NOK · 2 open · 0 N/A".
 */
export const RESULT_TEXTS = texts({
  computed: { tr: 'Kontrol sonucu', en: 'Checks result' },
  counts: {
    tr: '{{ok}} OK · {{nok}} NOK · {{open}} açık · {{na}} U/D',
    en: '{{ok}} OK · {{nok}} NOK · {{open}} open · {{na}} N/A',
  },
  final: { tr: 'Nihai karar', en: 'Final decision' },
  byChecks: { tr: 'Kontrollerden', en: 'From checks' },
  ok: { tr: 'Kabul', en: 'Accept' },
  conditional: { tr: 'Şartlı kabul', en: 'Conditional' },
  nok: { tr: 'Red', en: 'Reject' },
  differs: {
    tr: 'Nihai karar kontrol sonucundan farklı: gerekçeyi nota yazın.',
    en: 'Final decision differs from the checks: write the reason in the note.',
  },
  attachments: { tr: 'Ekler', en: 'Attachments' },
  photos: { tr: 'Fotoğraflar', en: 'Photos' },
  docs: { tr: 'Belgeler (MTC, irsaliye …)', en: 'Documents (MTC, delivery note …)' },
  pictures: { tr: 'Görsel', en: 'Image' },
  report: { tr: 'Muayene raporunu kaydet (PDF)', en: 'Save inspection report (PDF)' },
});

/**
 * Of these only closed takes a value, the day.
 */
export const NCR_PANEL_TEXTS = texts({
  title: { tr: 'Uygunsuzluk (NCR)', en: 'Non-conformance (NCR)' },
  overdue: { tr: 'Süresi geçti', en: 'Overdue' },
  close: { tr: 'NCR’ı kapat', en: 'Close NCR' },
  closed: { tr: 'Kapatıldı: {{day}}', en: 'Closed: {{day}}' },
  reopen: { tr: 'Yeniden aç', en: 'Reopen' },
});

/**
 * The size text starts with a space and a slash because it continues samples: "5 samples / 200
 * pcs". Kept apart, it can be left out for a lot whose total was not entered.
 */
export const LOT_TEXTS = texts({
  title: { tr: 'Parti {{lot}}', en: 'Lot {{lot}}' },
  samples: { tr: '{{count}} numune', en: '{{count}} samples' },
  size: { tr: ' / {{size}} adet', en: ' / {{size}} pcs' },
  nok: {
    tr: 'Partide NOK numune var: şartnameye göre parti reddi veya %100 muayene değerlendirin.',
    en: 'The lot has NOK samples: consider lot rejection or 100 % inspection per specification.',
  },
});
