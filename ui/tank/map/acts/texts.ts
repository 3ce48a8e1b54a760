import { texts } from '#ui/text/texts.ts';

/** What the acts on the tank map ask and tell. */
export const TEXTS = texts({
  weldAdded: { tr: '{{weldNo}} Weld Log’a eklendi.', en: '{{weldNo}} added to the Weld Log.' },
  weldLinked: { tr: '{{weldNo}} → {{code}} bağlandı.', en: '{{weldNo}} linked to {{code}}.' },
  requested: { tr: '{{weldNo}} → {{no}} talebine eklendi.', en: '{{weldNo}} added to request {{no}}.' },
  repaired: {
    tr: '{{weldNo}} → {{no}} talebine eklendi; tamir yapıldı sayılır.',
    en: '{{weldNo}} added to request {{no}}. This marks the repair as done.',
  },
  onRequest: { tr: '{{weldNo}} zaten {{no}} talebinde.', en: '{{weldNo}} is on request {{no}} already.' },
  replaceWeld: {
    title: {
      tr: '{{code}} başka bir kaynağa bağlı. Değiştirilsin mi?',
      en: '{{code}} is linked to another weld. Replace?',
    },
    text: {
      tr: '(eski kaynak silinmez, yerleşmemiş listesine düşer)',
      en: '(the old weld is kept as unplaced)',
    },
    ok: { tr: 'Değiştir', en: 'Replace' },
  },

  manualMark: {
    title: { tr: 'Elle RT işareti', en: 'Manual RT mark' },
    label: { tr: 'Elle RT işareti — ekleyen (ad):', en: 'Manual RT mark — added by (name):' },
  },
  junctionFilm: {
    title: { tr: 'T-kesişim RT filmi', en: 'T-junction RT film' },
    label: { tr: 'T-kesişim RT filmi — ekleyen (ad):', en: 'T-junction RT film — added by (name):' },
  },
  hasJunctionFilm: {
    tr: 'Bu kesişimde zaten bir T-kesişim filmi var.',
    en: 'This junction already has a T-junction film.',
  },
  notOfRules: {
    tr: 'Yalnız kural işaretleri taşınabilir (elle işaret: çekmeceden düzenleyin).',
    en: 'Only rule marks can be moved (manual marks: edit in the drawer).',
  },
  markMoved: {
    tr: 'Spot taşındı: {{position}} mm.',
    en: 'Spot moved to {{position}} mm.',
  },
  dismiss: {
    title: { tr: 'İşareti kaldır', en: 'Dismiss mark' },
    label: {
      tr: 'Kaldırma gerekçesi (zorunlu; işaret silinmez, gerekçesiyle görünür):',
      en: 'Reason for dismissal (required; the mark is kept with its reason):',
    },
  },
  who: {
    title: { tr: 'Kayıt için ad', en: 'Name for the record' },
    label: { tr: 'Ad (kayıt için, boş bırakılabilir):', en: 'Name (for the record, optional):' },
  },
  position: {
    title: { tr: 'Spot konumu', en: 'Spot position' },
    label: {
      tr: 'Konum (dikiş başlangıcından mm, 0–{{length}}):',
      en: 'Position (mm from seam start, 0–{{length}}):',
    },
    outside: { tr: '0–{{length}} mm aralığında olmalı.', en: 'Must be within 0–{{length}} mm.' },
  },

  unitStep: {
    tr: '{{unit}} → {{state}} ({{day}}). Geri al: Ctrl+Z.',
    en: '{{unit}} → {{state}} ({{day}}). Undo: Ctrl+Z.',
  },
  addCourse: {
    title: { tr: 'Kuşak ekle', en: 'Add course' },
    label: { tr: 'Kaldırmalı yöntem: yeni kuşak nereye?', en: 'Jacking: where to add the new course?' },
    bottom: { tr: 'Alta', en: 'Bottom' },
    bottomHint: {
      tr: 'Kaldırmadan sonra, mevcut kuşakların altına',
      en: 'Beneath the existing courses, after lifting',
    },
    top: { tr: 'Üste', en: 'Top' },
    topHint: { tr: 'Tasarımın üstüne', en: 'On top of the design' },
  },
  courseOnTop: {
    tr: 'Tasarımın üstüne kuşak eklendi (planlı). Mevcut plakalar ve veriler değişmedi.',
    en: 'Course added on top (planned). Existing plates and data unchanged.',
  },
  courseBelow: {
    tr: 'Alta kuşak eklendi (planlı); mevcut plakalar ve veriler korundu.',
    en: 'Course added beneath (planned); existing plates and data kept.',
  },
  removeCourse: {
    title: { tr: '{{course}} tasarımdan kaldırılsın mı?', en: 'Remove {{course}} from the design?' },
    text: {
      tr: '(plaka / dikiş verileri silinmez, gizli olarak saklanır; geri al: Ctrl+Z)',
      en: '(plate / seam data is kept, out of sight; undo: Ctrl+Z)',
    },
    ok: { tr: 'Kuşağı kaldır', en: 'Remove course' },
  },
  blockedCourse: { tr: '{{course}} kaldırılamıyor:', en: '{{course}} cannot be removed:' },
  forceCourse: {
    title: { tr: '{{course}} doğrudan kaldırılamıyor:', en: '{{course}} cannot be removed directly:' },
    text: {
      tr: 'Kaynakları yerleşmemişe taşı ve kaldır? Bağlı kaynaklar silinmez ("yerleşmemiş" listesine düşer); plaka / dikiş verisi ve işaretler gizli olarak saklanır. Tek geri al adımı (Ctrl+Z).',
      en: 'Move welds to unplaced and remove? Linked welds are kept as unplaced; plate / seam data and marks are kept, out of sight. One undo step (Ctrl+Z).',
    },
    ok: { tr: 'Taşı ve kaldır', en: 'Move and remove' },
  },
  courseRemoved: {
    tr: '{{course}} kaldırıldı; {{welds}} kaynak yerleşmemiş listesinde.',
    en: '{{course}} removed; {{welds}} welds are now unplaced.',
  },

  elevation: { tr: 'kot', en: 'el.' },
  openingMoved: {
    tr: '{{tag}} taşındı: {{angle}}° · {{place}} mm{{note}} — aralık kontrolleri güncellendi (geri al: Ctrl+Z).',
    en: '{{tag}} moved: {{angle}}° · {{place}} mm{{note}} — spacing checks updated (undo: Ctrl+Z).',
  },
  byAngleNow: { tr: ' (dikişe göre konum → açıya çevrildi)', en: ' (seam-relative position → angle)' },
  placeOpening: {
    tr: 'Haritada açıklığı sürükleyerek yerleştirin (Shift: 1° / 50 mm); bırakınca kaydedilir.',
    en: 'Drag the opening on the map (Shift: 1° / 50 mm); it is saved on release.',
  },

  renameUnit: {
    title: { tr: 'Yeniden adlandır', en: 'Rename' },
    label: { tr: 'Tank etiketi:', en: 'Tank tag:' },
  },
  removeEmptyUnit: {
    title: { tr: '{{tag}} kaldırılsın mı? (boş birim)', en: 'Remove {{tag}}? (empty unit)' },
    ok: { tr: 'Birimi kaldır', en: 'Remove unit' },
  },
  removeUnit: {
    title: { tr: 'Tank birimini kaldır', en: 'Remove tank unit' },
    label: {
      tr: '{{tag}} biriminde {{welds}} kaynak / {{links}} dikiş bağı var. Kaldırılırsa kaynaklar silinmez, "yerleşmemiş" olur; harita verisi (işaretler, montaj) birimle gider (geri al: Ctrl+Z). Onaylamak için tank etiketini yazın:',
      en: '{{tag}} has {{welds}} welds / {{links}} seam links. Welds are kept as unplaced; map data goes with the unit (undo: Ctrl+Z). Type the tank tag to confirm:',
    },
    mistyped: { tr: 'Etiket eşleşmedi; kaldırılmadı.', en: 'Tag did not match; not removed.' },
  },
  removeRoof: {
    title: { tr: 'Çatı tanımı kaldırılsın mı?', en: 'Remove the roof?' },
    text: {
      tr: '(çatı dikişlerine bağlı kaynaklar silinmez, yerleşmemiş listesine düşer)',
      en: '(linked welds are kept as unplaced)',
    },
    ok: { tr: 'Çatıyı kaldır', en: 'Remove roof' },
  },
});
