/*
 * Holds the wording of the printed inspection report and of the messages that follow saving it.
 * The sheet reads its group with useTexts during rendering; saveReport takes the messages with
 * textsNow, as it runs outside a component.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The keys under final are the decisions that summaryOf can give, since the sheet uses its result
 * as the index; another decision would need an entry here. The pending text begins with a space
 * and a dot because it is printed straight after counts: "OK 9 · NOK 1 · N/A 0 · Open 2 · Numeric
 * criteria …".
 */
export const TEXTS = texts({
  title: { tr: 'Malzeme Kabul Muayene Raporu (RIR)', en: 'Receiving Inspection Report (RIR)' },
  final: {
    ok: { tr: 'KABUL (OK)', en: 'ACCEPTED (OK)' },
    nok: { tr: 'RED (NOK)', en: 'REJECTED (NOK)' },
    conditional: { tr: 'ŞARTLI KABUL', en: 'CONDITIONALLY ACCEPTED' },
    open: { tr: 'AÇIK', en: 'OPEN' },
  },
  fact: {
    no: { tr: 'Muayene no', en: 'Inspection no.' },
    date: { tr: 'Tarih', en: 'Date' },
    project: { tr: 'Proje', en: 'Project' },
    inspector: { tr: 'Muayene eden', en: 'Inspector' },
    family: { tr: 'Parça türü', en: 'Item type' },
    standard: { tr: 'Standart', en: 'Standard' },
    description: { tr: 'Tanım', en: 'Description' },
    tag: { tr: 'Etiket / kalem', en: 'Tag / item' },
    material: { tr: 'Malzeme', en: 'Material' },
    heatNo: { tr: 'Heat no', en: 'Heat no' },
    certificate: { tr: 'Sertifika', en: 'Certificate' },
    supplier: { tr: 'Tedarikçi', en: 'Supplier' },
    poNo: { tr: 'Sipariş no', en: 'PO no.' },
    quantity: { tr: 'Adet / kabul', en: 'Qty / accepted' },
    ncrNo: { tr: 'NCR no', en: 'NCR no.' },
  },
  column: {
    check: { tr: 'Kontrol', en: 'Check' },
    measured: { tr: 'Ölçüm / not', en: 'Measurement / note' },
    limit: { tr: 'Kabul sınırı', en: 'Acceptance limit' },
    reference: { tr: 'Atıf', en: 'Reference' },
    result: { tr: 'Sonuç', en: 'Result' },
  },
  figures: { tr: 'Şekil ve tablolar', en: 'Figures and tables' },
  note: { tr: 'Not:', en: 'Note:' },
  files: { tr: 'Ekler: {{names}}', en: 'Attachments: {{names}}' },
  counts: {
    tr: 'OK {{ok}} · NOK {{nok}} · U/D {{na}} · Açık {{open}}',
    en: 'OK {{ok}} · NOK {{nok}} · N/A {{na}} · Open {{open}}',
  },
  pending: {
    tr: ' · Bu standardın sayısal kriterleri girilmedi; kontroller elle değerlendirildi.',
    en: ' · Numeric criteria of this standard not entered; checks assessed manually.',
  },
  inspectedBy: { tr: 'Muayene eden', en: 'Inspected by' },
  quality: { tr: 'Kalite kontrol', en: 'Quality control' },
  client: { tr: 'Müşteri / TPI', en: 'Client / TPI' },
});

/**
 * Whether savedTwice or saved appears depends on the archived flag of the print result. The
 * doubled backslash is an escape and shows as one.
 */
export const SAVE_TEXTS = texts({
  savedTwice: {
    tr: 'PDF kaydedildi (kopyası Belgeler\\Trivane arşivinde).',
    en: 'PDF saved (copy in the Documents\\Trivane archive).',
  },
  saved: { tr: 'PDF kaydedildi.', en: 'PDF saved.' },
  failed: { tr: 'PDF oluşturulamadı.', en: 'Could not create the PDF.' },
});
