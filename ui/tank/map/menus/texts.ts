/*
 * Holds the words of the map's menus, dialogs and rules card in Turkish and English. Components
 * get them in the current language through useTexts, and askSegment, which is no component and
 * cannot use a hook, through textsNow. The rules card also reads the rules group directly, with
 * both languages in it, to build its fields when the module loads. A key that is renamed here
 * therefore has to change in the places that read it in either way.
 */
import { type InUse, texts } from '#ui/text/texts.ts';

/**
 * An entry with a placeholder is called with its values, and one without is read as a plain
 * string: text.spot({ code }) against text.mark. With a count of 4, the English label of the
 * segment question ends in '(1–4):'. Values are matched by name, so both languages of an entry
 * must use the same names, though their order may differ, and adding the first placeholder to an
 * entry changes how its callers must use it. Groups such as segment and rules are read as a whole,
 * then by member. The clause and page numbers in the rules labels belong to the edition that the
 * title of that group names, so they change together.
 */
export const TEXTS = texts({
  seamMenu: { tr: 'Dikiş', en: 'Seam' },
  details: { tr: 'Ayrıntı (Weld Log çekmecesi)', en: 'Details (Weld Log drawer)' },
  addToLog: { tr: 'Weld Log’a ekle', en: 'Add to Weld Log' },
  addToRequest: { tr: 'Bugünkü NDT talebine ekle', en: 'Add to today’s NDT request' },
  addFirst: { tr: 'Önce Weld Log’a ekleyin', en: 'Add to the Weld Log first' },
  mark: { tr: 'İşaret', en: 'Mark' },
  spot: { tr: 'RT spot ekle — {{code}}', en: 'Add RT spot — {{code}}' },
  wholeSegment: { tr: '{{code}} tamamı RT (yalnız bu segment)', en: '{{code}} full RT (this segment only)' },
  wholeSeam: { tr: 'Dikişin tamamı RT — {{code}}', en: 'Whole seam RT — {{code}}' },
  editCode: { tr: 'Kodu düzenle (F2)', en: 'Edit code (F2)' },
  editSegment: { tr: 'Segment kodu düzenle…', en: 'Edit segment code…' },
  origin: { tr: 'dikiş kökeni', en: 'seam origin' },
  unlink: { tr: 'Kaynak bağını kaldır (kaynak silinmez)', en: 'Unlink weld (weld is kept)' },
  link: { tr: 'Yerleşmemiş kaynağı bağla…', en: 'Link an unplaced weld…' },
  segment: {
    title: { tr: 'Segment kodu düzenle', en: 'Edit segment code' },
    label: {
      tr: 'Segment kodunu düzenle — segment sırası (1–{{count}}):',
      en: 'Edit segment code — segment no. (1–{{count}}):',
    },
    none: {
      tr: '1–{{count}} arasında bir segment sırası girin.',
      en: 'Enter a segment no. between 1 and {{count}}.',
    },
  },

  junction: { tr: 'T-kesişim', en: 'T-junction' },
  coverage: { tr: 'Kapsam', en: 'Coverage' },
  coverEn: { tr: '400 mm film (yatay / düşey)', en: '400 mm film (horizontal / vertical)' },
  cover: {
    tr: 'yatayda ±{{h}} mm, düşeyde {{v}} mm',
    en: '±{{h}} mm horizontal, {{v}} mm vertical',
  },
  manual: { tr: 'elle', en: 'manual' },
  addJunction: { tr: 'T-kesişim RT ekle', en: 'Add T-junction RT' },
  hasFilm: {
    tr: 'Bu kesişimde zaten T-kesişim filmi var (kural veya elle)',
    en: 'This junction already has a T-junction film (rule or manual)',
  },
  exists: { tr: '(mevcut)', en: '(exists)' },
  inDrawer: { tr: '{{code}} — Weld Log çekmecesi', en: '{{code}} — Weld Log drawer' },
  toLog: { tr: '{{code}} — Weld Log’a ekle', en: '{{code}} — add to Weld Log' },

  restore: { tr: 'Kaldırmayı geri al', en: 'Restore mark' },
  dismiss: { tr: 'Kaldır (gerekçeli)…', en: 'Dismiss (with reason)…' },
  setPosition: { tr: 'Konumu gir (mm)…', en: 'Set position (mm)…' },
  resetPosition: { tr: 'Önerilen konuma döndür', en: 'Reset to proposed position' },
  autoResult: { tr: 'Sonuç: otomatik (sıra ile)', en: 'Result: automatic (in order)' },
  enterResult: { tr: 'Kaynak çekmecesi (sonuç gir)', en: 'Weld drawer (enter result)' },

  courseMenu: { tr: 'Kuşak menüsü', en: 'Course menu' },
  courseActs: { tr: 'Kuşak işlemleri (kaldır …)', en: 'Course actions (remove …)' },
  showInMap: { tr: 'Haritada göster', en: 'Show in map' },
  editCourse: {
    tr: 'Kuşağı düzenle (Tankı düzenle → Gövde)',
    en: 'Edit course (Edit tank → Shell)',
  },
  removeCourse: { tr: 'Kuşağı kaldır…', en: 'Remove course…' },

  erection: {
    edit: { tr: 'Montaj durumunu düzenle', en: 'Edit erection state' },
    state: { tr: 'Montaj durumu', en: 'Erection state' },
    fitup: { tr: 'Montaj', en: 'Fit-up' },
    erected: { tr: 'Kuruldu', en: 'Erected' },
    by: { tr: 'Kişi', en: 'By' },
    note: { tr: 'Not', en: 'Note' },
    remove: { tr: 'Kuşağı tasarımdan kaldır', en: 'Remove course from design' },
    fitupOn: { tr: 'montaj {{day}}', en: 'fit-up {{day}}' },
    erectedOn: { tr: 'kuruldu {{day}}', en: 'erected {{day}}' },
  },

  code: { tr: 'Kod', en: 'Code' },

  askAdd: {
    title: {
      tr: '{{code}} Weld Log’da yok. Weld Log’a eklensin mi?',
      en: '{{code}} is not in the Weld Log. Add it?',
    },
    note: {
      tr: 'Kaynak no = dikiş / segment kodu; hat = tank etiketi + kuşak, kalınlık, kaynak tipi, plakaların heat no’ları ve NDT gereksinimi doldurulur (tek geri al adımı).',
      en: 'Weld no. = seam / segment code; line = tank tag + course, thickness, joint type, plate heat nos. and NDT requirement are prefilled (one undo step).',
    },
    never: { tr: 'Bu projede bir daha sorma', en: 'Don’t ask again in this project' },
    cancel: { tr: 'Vazgeç', en: 'Cancel' },
    ok: { tr: 'Ekle ve aç', en: 'Add and open' },
  },

  rules: {
    title: { tr: 'NDT kural seçenekleri — API 650 (2025)', en: 'NDT rule options — API 650 (2025)' },
    annularJoint: { tr: 'Annular radyal dikiş (8.1.2.9, s.181)', en: 'Annular radial joints (8.1.2.9, p.181)' },
    bottomTest: { tr: 'Taban sızdırmazlık (7.3.3.1, s.170)', en: 'Bottom leak test (7.3.3.1, p.170)' },
    shellBottom: {
      tr: 'Gövde–taban ilk paso (7.2.4.1, s.168)',
      en: 'Shell-to-bottom first pass (7.2.4.1, p.168)',
    },
    roofGasTight: { tr: 'Gaz sızdırmaz çatı (7.3.8.1, s.175)', en: 'Gas-tight roof (7.3.8.1, p.175)' },
    showMarks: { tr: 'Haritada NDT işaretlerini göster', en: 'Show NDT marks on the map' },
  },
  defaults: { tr: 'Dikiş türü varsayılanları', en: 'Seam kind defaults' },
  close: { tr: 'Kapat', en: 'Close' },
});
/**
 * The shape of the texts as a component uses them, derived from TEXTS, so that a new entry needs
 * no second declaration. It suits a helper that is handed the texts and does not call the hook
 * itself.
 */
export type Texts = InUse<typeof TEXTS>;
