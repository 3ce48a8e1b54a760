/*
 * Holds the wording, in Turkish and English, for settling records that two people changed at once:
 * the heading, the reason for each conflict, the two values side by side and the buttons that keep
 * one of them.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * `kinds` and `takeMine` share the keys `deleted`, `modified` and `fields`, so one kind of
 * conflict picks both its explanation and its button; a new kind needs an entry in both. Under
 * `modified` the user's own side is the deletion, hence "Delete anyway".
 */
export const TEXTS = texts({
  label: { tr: 'Çakışmalar', en: 'Conflicts' },
  title: { tr: 'Aynı anda değiştirilen kayıtlar', en: 'Records changed at the same time' },
  text: {
    tr: 'Kaydederken başka biri aynı alanı değiştirmişti. Hangi değerin kalacağını seçin. Seçilmeyen değer kaybolmaz: bilgisayardaki çakışma klasörüne yazılır ve denetim kaydında görünür.',
    en: 'Someone else changed the same field before you saved. Choose which value to keep; the other one is saved to a conflict file.',
  },
  later: { tr: 'Sonra karar ver', en: 'Decide later' },
  kinds: {
    deleted: {
      tr: 'Bu kayıt siz düzenlerken sunucuda silindi.',
      en: 'This record was deleted on the server while you edited it.',
    },
    modified: {
      tr: 'Siz silerken başkası bu kaydı değiştirdi.',
      en: 'Someone changed this record while you deleted it.',
    },
    fields: { tr: 'Aynı alan(lar)ı başka biri de değiştirdi.', en: 'Someone else changed the same field(s).' },
  },
  field: { tr: 'Alan', en: 'Field' },
  mine: { tr: 'Benim değerim', en: 'Mine' },
  theirs: { tr: 'Sunucudaki', en: 'Server' },
  takeTheirs: { tr: 'Sunucudakini al', en: 'Take server' },
  takeMine: {
    deleted: { tr: 'Benimkini geri yükle', en: 'Restore mine' },
    modified: { tr: 'Yine de sil', en: 'Delete anyway' },
    fields: { tr: 'Benimkini yaz', en: 'Write mine' },
  },
  more: {
    tr: '{{count}} kayıt daha var; siz karar verdikçe burada görünürler.',
    en: '{{count}} more records; they appear here as you decide.',
  },
  failed: { tr: 'Çözülemedi.', en: 'Could not resolve.' },
});
