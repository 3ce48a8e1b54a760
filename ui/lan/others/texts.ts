/*
 * Holds the words for the cards of unsent changes in both languages. OthersCards uses them for its
 * headings, buttons and question, while the code that builds the rows takes "acts" and "ask.more"
 * from here.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The keys under "acts" must equal the values of a change's act, because partsOf looks them up by
 * it. The text for "edit" appears only when no field of the edit can be shown, and "more" only
 * when the question leaves records out.
 */
export const TEXTS = texts({
  title: { tr: '{{name}}: gönderilmemiş değişiklikler', en: '{{name}}: changes that were not sent' },
  text: {
    tr: 'Bu bilgisayarda yazıldı, sunucuda yok. Kendisi burada giriş yapınca gönderebilir; gelmeyecekse siz onun adına gönderebilirsiniz. Denetim kaydında ikinizin adı da görünür.',
    en: 'Typed at this computer, not on the server. Once signed in here, the author can send them; if nobody comes, you can do so on the author’s behalf. The audit log then names you both.',
  },
  record: { tr: 'Kayıt', en: 'Record' },
  field: { tr: 'Alan', en: 'Field' },
  before: { tr: 'Önce', en: 'Before' },
  after: { tr: 'Sonra', en: 'After' },
  time: { tr: 'Zaman', en: 'Time' },
  acts: {
    add: { tr: 'Yeni kayıt', en: 'New record' },
    delete: { tr: 'Kayıt silindi', en: 'Record deleted' },
    edit: { tr: 'Yalnız bağlantılar ve sayaçlar', en: 'Links and counters only' },
  },
  send: { tr: 'Onun adına gönder', en: 'Send on author’s behalf' },
  discard: { tr: 'Bırak', en: 'Discard' },
  ask: {
    title: {
      tr: '{{name}}: {{count}} kayıttaki değişiklikler bırakılsın mı?',
      en: 'Discard the changes of {{name}} to {{count}} record(s)?',
    },
    more: { tr: '… ve {{count}} kayıt daha', en: '… and {{count}} more' },
    text: {
      tr: 'Sunucuya hiç gitmezler. Bu bilgisayarda, “Veri” altındaki “cakisma” klasöründe bir dosyada kalırlar.',
      en: 'They never reach the server. A file keeps them on this computer, under “Veri”, in the folder “cakisma”.',
    },
  },
});
