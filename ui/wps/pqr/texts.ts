import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  title: { tr: 'PQR test sonuçları', en: 'PQR test results' },
  fill: { tr: 'Paso tablosundan doldur', en: 'Fill from pass table' },
  write: { tr: 'WPS PQR referansına yaz', en: 'Write to WPS PQR reference' },
  written: { tr: 'PQR referansı yazıldı', en: 'PQR reference written' },
  variables: { tr: 'Test değişkenleri (gerçek değerler)', en: 'Test variables (actual values)' },
  addRow: { tr: 'Satır', en: 'Row' },
  delete: { tr: 'Sil', en: 'Delete' },
  result: { tr: 'Sonuç', en: 'Result' },
  pass: { tr: 'Uygun', en: 'Acceptable' },
  fail: { tr: 'Uygun değil', en: 'Not acceptable' },
  macro: { tr: 'Makro inceleme', en: 'Macro examination' },
  fillet: { tr: 'Köşe kaynağı testi (QW-180)', en: 'Fillet weld test (QW-180)' },
  remarks: { tr: 'Açıklamalar', en: 'Remarks' },
  overall: { tr: 'Genel sonuç', en: 'Overall result' },
});
