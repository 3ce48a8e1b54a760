// Saving the open drawing, and what is asked when a colleague was quicker.
import { texts } from '#ui/text/texts.ts';

/**
 * Part of `STRINGS` as `saveForm`. `standardAuto` and `standardNone` are different choices: one
 * leaves the standard to be found, the other states none. The quotes around `{{title}}` belong to
 * the text, so the title goes in bare: "Plate" gives `Update "Plate"`. `modeCopy` explains why a
 * colleague's drawing is not updated, and `queued` tells that sending waits for a connection.
 */
export const SAVE_FORM = texts({
  title: { tr: 'Kütüphaneye kaydet', en: 'Save to library' },
  name: { tr: 'Başlık', en: 'Title' },
  tags: { tr: 'Etiketler', en: 'Tags' },
  tagsHint: { tr: 'Virgülle ayır', en: 'Comma separated' },
  standard: { tr: 'Standart', en: 'Standard' },
  standardAuto: { tr: 'Otomatik', en: 'Automatic' },
  standardNone: { tr: 'Belirtilmemiş', en: 'Unspecified' },
  note: { tr: 'Revizyon notu', en: 'Revision note' },
  notePlaceholder: { tr: 'Ne değişti? (isteğe bağlı)', en: 'What changed? (optional)' },
  update: { tr: 'Güncelle', en: 'Update' },
  saveNew: { tr: 'Yeni çizim olarak kaydet', en: 'Save as new drawing' },
  saveAs: { tr: 'Kaydet', en: 'Save' },
  mode: { tr: 'Kayıt türü', en: 'Save mode' },
  modeUpdate: { tr: '"{{title}}" çizimini güncelle', en: 'Update "{{title}}"' },
  modeCopy: {
    tr: '"{{title}}" başkasının çizimi ve olduğu gibi kalır. Bu çizim senin adına kopya olarak kaydedilir.',
    en: '"{{title}}" belongs to someone else and stays as it is. This drawing is saved as a copy under your name.',
  },
  saving: { tr: 'Kaydediliyor', en: 'Saving' },
  queued: { tr: 'Çevrimdışı, bağlanınca gönderilecek', en: 'Offline, will be sent when connected' },
  needTitle: { tr: 'Başlık gerekli', en: 'Title is required' },
});

/**
 * Part of `STRINGS` as `conflict`: a question and its three answers. They differ in what becomes
 * of the colleague's newer version: `overwrite` replaces it, while `copy` puts the open drawing
 * beside it as one of its own. Their wording has to keep that difference plain in both languages.
 */
export const CONFLICT = texts({
  title: { tr: 'Sunucudaki sürüm değişti', en: 'The server version has changed' },
  body: {
    tr: 'Bu çizim sen açtıktan sonra başka biri tarafından güncellendi. Nasıl devam etmek istersin?',
    en: 'This drawing was updated by someone else after you opened it. How do you want to continue?',
  },
  overwrite: { tr: 'Üzerine yaz', en: 'Overwrite' },
  copy: { tr: 'Kopya olarak kaydet', en: 'Save as copy' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
});
