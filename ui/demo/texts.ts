/*
 * Holds the words of the demo's screens, questions and error messages, each in Turkish and
 * English. Components read them with `useTexts(TEXTS)` while they render; `switchDemo.ts` is no
 * component and takes them with `textsNow(TEXTS)` when it needs them. The groups follow the places
 * of use, but some are shared: `end.label` stands on the strip and on the start button, and
 * `tour.title` names both the list and the button that opens it.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * A text with a placeholder is called with its values, the others are read as plain strings:
 * `end.failed({ msg: 'EACCES' })` gives “Demo kapatılamadı: EACCES”. Names in double braces must
 * therefore be the same in both languages and in the call. Some keys are picked at run time:
 * `change` reads `failed` under `start` or `end`, and the greeting reads `welcome.demo` or
 * `welcome.empty` by the choice. `unsaved`, `kept`, `save` and `goOn` serve the question asked
 * through the bridge, `notKept` and `continue` the one in a plain browser. The tests compare some
 * of the Turkish words.
 */
export const TEXTS = texts({
  start: {
    label: { tr: 'Demo veri setini başlat', en: 'Start the demo data set' },
    failed: { tr: 'Demo başlatılamadı: {{msg}}', en: 'Could not start the demo: {{msg}}' },
    unsaved: { tr: '“{{name}}” çiziminde kaydedilmemiş değişiklikler var.', en: '“{{name}}” has unsaved changes.' },
    kept: {
      tr: 'Demo ayrı bir klasörde açılır. Kaydetmeden devam ederseniz çizim oturumda korunur ve demo bitince geri gelir.',
      en: 'The demo opens in a separate folder. If you continue without saving, the drawing is kept in your session and returns after the demo.',
    },
    save: { tr: 'Kaydet', en: 'Save' },
    goOn: { tr: 'Kaydetmeden devam', en: 'Continue without saving' },
    notKept: {
      tr: 'Kaydedilmemiş değişiklikler var. Demo ile devam edilsin mi? (Tarayıcı modunda çizim korunmaz.)',
      en: 'There are unsaved changes. Continue to the demo? (The drawing is not kept in browser mode.)',
    },
    continue: { tr: 'Devam et', en: 'Continue' },
    notFlushed: {
      tr: 'Son değişiklikler kaydedilemedi. Disk ve klasör iznini denetleyin.',
      en: 'The latest changes could not be saved. Check disk and folder access.',
    },
  },
  end: {
    label: { tr: 'Demoyu bitir', en: 'End demo' },
    title: { tr: 'Demo bitirilsin mi?', en: 'End the demo?' },
    text: {
      tr: 'Tüm demo verileri silinecek; gerçek verileriniz etkilenmez. Demo klasörü dışına kaydettiğiniz dosyalar silinmez.',
      en: 'All demo data will be deleted; your real data is not affected. Files you saved outside the demo folder are not deleted.',
    },
    ok: { tr: 'Demoyu bitir ve verileri sil', en: 'End demo and delete data' },
    failed: { tr: 'Demo kapatılamadı: {{msg}}', en: 'Could not end the demo: {{msg}}' },
  },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  strip: {
    title: { tr: 'Demo modu', en: 'Demo mode' },
    text: {
      tr: '— örnek verilerle çalışıyorsunuz. Yaptığınız değişiklikler ve çıktılar demo klasöründe kalır.',
      en: '— you are working with sample data. Your changes and exports stay in the demo folder.',
    },
    folder: { tr: 'Demo klasörü', en: 'Demo folder' },
  },
  tour: {
    title: { tr: 'Demo turu', en: 'Demo tour' },
    hint: { tr: 'Bir adıma tıklayın; ilgili sayfa açılır.', en: 'Click a step to open the related page.' },
    done: { tr: 'Yapıldı', en: 'Done' },
  },
  offer: {
    title: { tr: 'Deneme veri seti', en: 'Sample data set' },
    hint: {
      tr: 'Tüm alanları örnek verilerle deneyin; demo bitince silinir.',
      en: 'Try every module with sample data; it is deleted when the demo ends.',
    },
  },
  welcome: {
    title: { tr: 'Trivane’e hoş geldiniz', en: 'Welcome to Trivane' },
    line: {
      tr: 'Kaynak mühendisliği için çizim, WPS / PQR ve saha kalite araçları',
      en: 'Drawing, WPS / PQR and field quality tools for welding engineering',
    },
    drawings: {
      tr: 'Kaynak ağzı ve paso planı çizimi, ISO 2553 / AWS A2.4 sembolleri, 3B ve görünüşler',
      en: 'Joint and pass plan drawings, ISO 2553 / AWS A2.4 symbols, 3D and views',
    },
    procedures: {
      tr: 'ISO 15609-1, ASME QW-482/483 ve AWS D1.1 WPS / PQR formları, standart bulguları',
      en: 'ISO 15609-1, ASME QW-482/483 and AWS D1.1 WPS / PQR forms with standard findings',
    },
    site: {
      tr: 'Saha PQR testi kronometreleri, Weld Log, NDT talepleri ve saha özeti',
      en: 'Field PQR timers, Weld Log, NDT requests and daily field summary',
    },
    people: {
      tr: 'Kaynakçı sertifikaları ve kartları, sarf hesabı, kabul kriterleri, ortak kütüphane',
      en: 'Welder certificates and cards, consumables, acceptance criteria, shared library',
    },
    existing: {
      tr: 'Verileriniz korunur; demo ayrı bir klasörde (Belgeler\\Trivane\\_Demo) çalışır ve “Demoyu bitir” ile tamamen silinir.',
      en: 'Your data is kept; the demo runs in a separate folder (Documents\\Trivane\\_Demo) and is deleted completely with “End demo”.',
    },
    fresh: {
      tr: 'Deneme veri seti örnek bir rafineri projesiyle tüm alanları doldurur; PDF ve Excel çıktıları dahil her şeyi deneyebilirsiniz. Demo bitince tüm demo verileri silinir.',
      en: 'The sample data set fills every module with an example refinery project; try everything including PDF and Excel exports. All demo data is deleted when the demo ends.',
    },
    demo: { tr: 'Deneme veri setiyle keşfet', en: 'Explore with the sample data set' },
    empty: { tr: 'Boş başla', en: 'Start empty' },
    dontShow: { tr: 'Bir daha gösterme', en: 'Do not show again' },
    hint: {
      tr: 'Demoyu daha sonra Ayarlar, Kısayollar ya da Araçlar → Veri ve yedek bölümünden başlatabilirsiniz.',
      en: 'You can start the demo later from Settings, Shortcuts or Tools → Data & backup.',
    },
  },
});
