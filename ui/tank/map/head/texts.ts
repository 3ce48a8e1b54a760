import { texts } from '#ui/text/texts.ts';

/** Above the maps of a tank. */
export const TEXTS = texts({
  empty: {
    title: { tr: 'Tank kaynak haritası', en: 'Tank weld map' },
    hint: {
      tr: 'Tank tanımını oluşturun: kuşaklar, plakalar (1:1 gerçek yerleşim, tek kapama plakası), taban ve açıklıklar. Dikişler Weld Log kayıtlarına bağlanır; durum renkleri canlı güncellenir. Tanım bu projede saklanır (yedek ve geri al dahil).',
      en: 'Create the tank definition: courses, plates (true 1:1 layout, single closure plate), bottom and openings. Seams link to Weld Log records with live status colours. Stored in this project (backup and undo included).',
    },
    create: { tr: 'Tank oluştur', en: 'Create tank' },
  },

  units: { tr: 'Tank birimleri', en: 'Tank units' },
  unitTip: {
    tr: '{{tag}} · Ø {{diameter}} · {{courses}} kuşak',
    en: '{{tag}} · Ø {{diameter}} · {{courses}} courses',
  },
  addUnit: { tr: 'Tank ekle', en: 'Add tank' },
  addUnitTip: { tr: 'Yeni tank birimi (sihirbaz)', en: 'New tank unit (wizard)' },
  copyUnit: { tr: 'Kopyala', en: 'Copy' },
  copyUnitTip: {
    tr: 'Mevcut tanktan kopyala: tanım ve ayarlar (veri hariç)',
    en: 'Copy from this tank: definition and settings (no data)',
  },
  renameUnit: { tr: 'Yeniden adlandır', en: 'Rename' },
  removeUnit: { tr: 'Birimi kaldır', en: 'Remove unit' },
  removeUnitTip: {
    tr: 'Birimi kaldır (boşsa onayla; doluysa etiketi yazarak)',
    en: 'Remove unit (confirm; typed tag when not empty)',
  },

  title: { tr: 'Tank {{tag}}', en: 'Tank {{tag}}' },
  unitCount: { tr: '{{count}} birim', en: '{{count}} units' },
  courses: { tr: '{{count}} kuşak', en: '{{count}} courses' },
  jacking: { tr: 'Kaldırmalı (üstten aşağı)', en: 'Jacking (top-down)' },
  classic: { tr: 'Klasik (alttan yukarı)', en: 'Classic (bottom-up)' },
  fromTop: { tr: 'numara üstten', en: 'numbered from top' },
  fromBottom: { tr: 'numara alttan', en: 'numbered from bottom' },

  erection: {
    tip: { tr: 'Kuşak kuşak montaj durumu', en: 'Course-by-course erection state' },
    erected: { tr: 'Montaj: {{erected}}/{{all}} kuruldu', en: 'Erection: {{erected}}/{{all}} erected' },
    fitup: { tr: '{{count}} montajda', en: '{{count}} fit-up' },
    next: { tr: 'sıradaki {{course}}', en: 'next {{course}}' },
    finish: { tr: '{{unit}} kuruldu', en: '{{unit}} erected' },
    finishTip: {
      tr: 'Montajdaki birimi "Kuruldu" yap (tarih: bugün)',
      en: 'Mark the unit in fit-up as erected (date: today)',
    },
    start: { tr: 'Montaja başla: {{unit}}', en: 'Start fit-up: {{unit}}' },
    startTip: {
      tr: 'Yapım sırasındaki bir sonraki birimin montajına başla (fit-up, tarih: bugün)',
      en: 'Start fit-up of the next unit in build order (date: today)',
    },
  },

  full: { tr: 'Tam ekran', en: 'Full screen' },
  fullTip: { tr: 'Tam ekran (F, çıkış Esc)', en: 'Full screen (F, exit Esc)' },
  model: { tr: '3B', en: '3D' },
  modelTip: { tr: 'Tankın 3B modeli (canlı durum)', en: '3D model of the tank (live status)' },
  view: { tr: 'Görünüm', en: 'View' },
  views: {
    map: { tr: 'Harita', en: 'Map' },
    dash: { tr: 'Pano', en: 'Dashboard' },
    films: { tr: 'RT film listesi', en: 'RT film list' },
  },
  print: { tr: 'Yazdır', en: 'Print' },
  printTip: { tr: 'Tek sayfa A3 / A2 baskı (radyografi haritası)', en: 'One-sheet A3 / A2 print (radiograph map)' },
  rules: { tr: 'NDT kuralları', en: 'NDT rules' },
  rulesTip: { tr: 'NDT kural seçenekleri (API 650)', en: 'NDT rule options (API 650)' },
  add: { tr: 'Ekle', en: 'Add' },
  addCourse: { tr: 'Kuşak ekle', en: 'Add course' },
  addCourseTip: {
    tr: 'Tasarıma kuşak ekle (planlı); mevcut veriler korunur',
    en: 'Add a course to the design (planned); existing data kept',
  },
  opening: { tr: 'Manhol / nozul', en: 'Manhole / nozzle' },
  patch: { tr: 'Yama / insert', en: 'Patch / insert' },
  patchTip: {
    tr: 'Insert plaka (API 650 8.1.2.2 d–e) / kapı levhası / yenileme plakası (API 653 12.2.1.6)',
    en: 'Insert plate (API 650 8.1.2.2 d–e) / door sheet / replacement plate (API 653 12.2.1.6)',
  },
  defaults: { tr: 'Varsayılanlar', en: 'Defaults' },
  defaultsTip: {
    tr: 'Dikiş türü varsayılanları (WPS, yöntem, malzeme, dolgu …)',
    en: 'Seam kind defaults (WPS, process, material, filler …)',
  },
  bottomPatch: { tr: 'Taban yaması', en: 'Bottom patch' },
  bottomPatchTip: {
    tr: 'Taban yaması / kaynak dolgulu onarım (API 653 9.11.1, 12.1.7; kritik bölge 3.10)',
    en: 'Bottom patch / weld-deposit repair (API 653 9.11.1, 12.1.7; critical zone 3.10)',
  },
  roof: { tr: 'Çatı', en: 'Roof' },
  roofTip: { tr: 'Konik çatı ekle (sektörler + RS)', en: 'Add cone roof (sectors + RS)' },
  roofLater: {
    tr: 'Çatı, en üst kuşağın düşey dikişleri tamamlanınca eklenebilir.',
    en: 'The roof can be added once the top course vertical seams are complete.',
  },
  edit: { tr: 'Tankı düzenle', en: 'Edit tank' },

  clash: {
    lead: { tr: 'Kod çakışması ({{count}}):', en: 'Code clash ({{count}}):' },
    show: { tr: 'Çizimde göster', en: 'Show in drawing' },
    plate: { tr: 'plaka', en: 'plate' },
    note: {
      tr: 'Aynı kod birden çok yerde kullanılıyor. Kayıt yapılabilir ama uyarı, kodlar ayrışana kadar kalır (çift tık veya F2 ile kodu düzenleyin).',
      en: 'The same code is used more than once. Saving is allowed but the warning stays until codes are unique (double-click or F2 to edit).',
    },
  },
});
