/*
 * Holds the Turkish and English wording for the checks, their files and the editions. A text with
 * a name in double braces is called with its values, so full with a count of 5 reads "At most 5
 * rows."; the others are read as plain strings. The names in braces must be the same in both
 * languages and in the calls.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * ChecksTab looks up all, open and nok by the value of its filter, so these keys must stay equal
 * to the filter values.
 */
export const TEXTS = texts({
  filter: { tr: 'Kontroller', en: 'Checks' },
  all: { tr: 'Tümü', en: 'All' },
  open: { tr: 'Açık', en: 'Open' },
  nok: { tr: 'NOK', en: 'NOK' },
  notApplicable: { tr: 'Uygulanmayanları göster ({{count}})', en: 'Show not applicable ({{count}})' },
  noNok: { tr: 'NOK kontrol yok.', en: 'No NOK checks.' },
  noneOpen: { tr: 'Açık kontrol kalmadı.', en: 'No open checks left.' },
});

/**
 * Some entries, such as limit, note and noteHint, are also handed whole to field definitions
 * outside a component, where no language is chosen yet. In add and remove, item is the noun for
 * one row.
 */
export const CHECK_TEXTS = texts({
  help: { tr: 'Açıklama', en: 'Explanation' },
  figures: { tr: 'Şekil ve tablo', en: 'Figure and table' },
  notVerified: { tr: 'doğrulanmadı', en: 'not verified' },
  doesNotApply: {
    tr: 'Bu yüzey tipi / bağlam için uygulanmaz.',
    en: 'Not applicable for this facing / context.',
  },
  limit: { tr: 'Sınır', en: 'Limit' },
  byHand: { tr: 'Elle karar', en: 'Manual decision' },
  note: { tr: 'Not', en: 'Note' },
  noteHint: {
    tr: 'Not: konum, ölçü yeri, fotoğraf no …',
    en: 'Note: location, measuring point, photo no. …',
  },
  add: { tr: '{{item}} ekle', en: 'Add {{item}}' },
  remove: { tr: '{{item}} satırını sil', en: 'Remove {{item}}' },
  full: { tr: 'En çok {{count}} satır.', en: 'At most {{count}} rows.' },
});

/**
 * The doubled backslash gives a single one on screen; written once before the underscore, it would
 * vanish from the path. The folder name is the same in both languages.
 */
export const FILE_TEXTS = texts({
  add: { tr: 'Ekle (çoklu)', en: 'Add (multiple)' },
  adding: { tr: 'Ekleniyor…', en: 'Adding…' },
  addTip: {
    tr: 'Birden çok dosya seçebilirsiniz (Ctrl / Shift)',
    en: 'You can select multiple files (Ctrl / Shift)',
  },
  desktopOnly: { tr: 'Yalnızca masaüstü uygulamasında', en: 'Desktop app only' },
  empty: {
    tr: 'Dosyaları buraya sürükleyin ya da "Ekle" ile seçin',
    en: 'Drag files here or pick them with "Add"',
  },
  none: { tr: 'Henüz eklenmedi', en: 'Nothing added yet' },
  open: { tr: 'Aç', en: 'Open' },
  reveal: { tr: 'Klasörde göster', en: 'Show in folder' },
  remove: { tr: 'Kaldır', en: 'Remove' },
  removeTitle: { tr: '"{{name}}" kaldırılsın mı?', en: 'Remove "{{name}}"?' },
  removeText: {
    tr: 'Kopya silinmez; ekler\\_kaldırılan klasörüne taşınır.',
    en: 'The copy is moved to ekler\\_kaldırılan.',
  },
  removeAll: { tr: 'Tümünü kaldır', en: 'Remove all' },
  removeAllTitle: { tr: '{{count}} ek kaldırılsın mı?', en: 'Remove {{count}} attachments?' },
  removeAllText: {
    tr: 'Kopyalar silinmez; ekler\\_kaldırılan klasörüne taşınır.',
    en: 'Copies are moved to ekler\\_kaldırılan.',
  },
  skipped: { tr: 'Eklenemedi: {{files}}', en: 'Not added: {{files}}' },
  wrongType: { tr: 'Bu türde dosya kabul edilmiyor.', en: 'This file type is not accepted.' },
});

/**
 * EditionNote puts reapproved into the edition before it fills latest: "X yeniden onay" reads
 * "latest X reapproved" in English and keeps its words in Turkish.
 */
export const EDITION_TEXTS = texts({
  source: { tr: 'Kaynak: {{link}}', en: 'Source: {{link}}' },
  used: { tr: 'kullanılan {{edition}}', en: 'used {{edition}}' },
  latest: { tr: 'güncel {{edition}}', en: 'latest {{edition}}' },
  reapproved: { tr: 'yeniden onay', en: 'reapproved' },
  withdrawn: { tr: 'geri çekildi', en: 'withdrawn' },
  current: { tr: 'güncel', en: 'current' },
  newer: {
    tr: 'Daha yeni baskı yayımlanmış: sözleşmeniz / şartnameniz yeni baskıyı istiyorsa sınırları yeni baskıyla kontrol edin. (Baskı bilgisi: {{date}})',
    en: 'A newer edition has been published: if your contract / specification calls for it, check the limits against the new edition. (Edition data: {{date}})',
  },
});
