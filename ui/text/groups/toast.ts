/*
 * Short messages about opening, saving and reading drawings, and about a stroke too short for a
 * pass.
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * lookup.test.ts compares `saved` and the Turkish `readFailed` word for word, so new wording here
 * needs the same change there. `{{name}}` must stay in both languages, or one of them would lose
 * the file name.
 */
export const toast = {
  opened: { tr: 'Çizim açıldı', en: 'Drawing opened' },
  saved: { tr: 'Kaydedildi', en: 'Saved' },
  savedConverted: {
    tr: 'Yeni uzantıyla kaydedildi: {{name}} (eski .vnl dosyası yerinde duruyor)',
    en: 'Saved with the new extension: {{name}} (the old .vnl file was kept)',
  },
  invalid: {
    tr: 'Dosya açılamadı: geçerli bir Trivane çizimi değil.',
    en: 'Could not open the file: not a valid Trivane drawing.',
  },
  saveFailed: { tr: 'Kaydedilemedi.', en: 'Could not save.' },
  readFailed: { tr: 'Dosya okunamadı: {{name}}', en: 'Could not read the file: {{name}}' },
  discard: {
    tr: 'Kaydedilmemiş değişiklikler kaybolacak. Devam edilsin mi?',
    en: 'Unsaved changes will be lost. Continue?',
  },
  passTooSmall: { tr: 'Çizgi çok kısa, paso oluşturulamadı.', en: 'The stroke is too short to make a pass.' },
} satisfies TextGroup;
