/*
 * Holds the wording of the tank map's cards, hints and NDT mark lists in Turkish and English, with
 * no logic of its own. Entries are grouped by where they are shown, and the group is part of the
 * path by which code reaches a text. Names in double braces are slots for values that the caller
 * supplies. The type at the end is derived from the table, so the table is the one place to edit.
 */
import { type InUse, texts } from '#ui/text/texts.ts';

/**
 * Both languages of an entry must use the same slot names, though the order may differ: with count
 * 4 and known 3, `manyPlates` reads "4 plates · 3 with heat no." Units in the wording are not to
 * be passed again: `position` and `filmLength` add mm themselves, and the welders' `note` puts the
 * percent sign before the number in Turkish and after it in English, so a threshold of 5 gives
 * "%5" and "5%". `reject` and `everywhere` have no sign, so their rate must arrive already
 * formatted.
 */
export const TEXTS = texts({
  pending: { tr: 'Bekliyor', en: 'Pending' },
  clash: {
    tr: 'Kod çakışması: bu kod başka bir dikişte de var.',
    en: 'Code clash: this code is used by another seam.',
  },
  held: {
    tr: "Kural NDT'si tamamlanmadı (kayıtlı sonuçlara göre {{base}}):",
    en: 'Rule NDT incomplete (by recorded results {{base}}):',
  },
  notActive: {
    tr: 'Kuşak / bölüm henüz montajda değil (planlı) — NDT işaretleri montaja başlanınca oluşur.',
    en: 'Course / part not in fit-up yet (planned) — NDT marks appear once fit-up starts.',
  },
  short: {
    tr: 'Kısa özet (uzak görünüm) — ayrıntı için yakınlaştırın veya tıklayın.',
    en: 'Short summary (zoomed out) — zoom in or click for details.',
  },
  noWeld: {
    tr: 'Weld Log kaydı yok (fit-up / kaynak bekliyor).',
    en: 'No Weld Log record (fit-up / welding pending).',
  },
  hints: {
    add: { tr: 'Tıkla veya sağ tık → Weld Log’a ekle.', en: 'Click or right-click → add to Weld Log.' },
    weld: {
      tr: 'Tıkla: Weld Log çekmecesi · çift tık: kodu düzenle · sağ tık: menü',
      en: 'Click: Weld Log drawer · double-click: edit code · right-click: menu',
    },
  },
  hints3d: {
    add: { tr: 'Tıkla → Weld Log’a ekle.', en: 'Click → add to Weld Log.' },
    weld: { tr: 'Tıkla: Weld Log çekmecesi · çift tık: odaklan', en: 'Click: Weld Log drawer · double-click: focus' },
  },
  weld: { tr: 'Kaynak', en: 'Weld' },
  weldNo: { tr: 'Weld Log no {{weldNo}}', en: 'Weld Log no. {{weldNo}}' },
  date: { tr: 'tarih {{day}}', en: 'date {{day}}' },
  results: { tr: 'Muayene sonuçları', en: 'Examination results' },
  report: { tr: 'Rapor: {{files}}', en: 'Report: {{files}}' },
  defect: { tr: 'kusur {{defects}}', en: 'defect {{defects}}' },
  repairs: { tr: 'Tamir döngüleri', en: 'Repair cycles' },
  cutOut: { tr: 'kesildi', en: 'cut out' },
  approval: { tr: 'Onay aşamaları', en: 'Approval stages' },
  noApproval: {
    tr: 'Reddedilen kaynak — onay uygulanmaz (tamir ve yeniden muayene sonrası).',
    en: 'Rejected weld — approval not applicable (until repaired and re-examined).',
  },
  optional: { tr: 'isteğe bağlı', en: 'optional' },
  plates: { tr: 'Plakalar / heat', en: 'Plates / heat' },
  noHeat: { tr: 'heat girilmedi', en: 'no heat no.' },
  manyPlates: { tr: '{{count}} plaka · {{known}} heat girilmiş', en: '{{count}} plates · {{known}} with heat no.' },

  welders: {
    title: { tr: 'Kaynakçılar', en: 'Welders' },
    unlisted: { tr: 'listede yok', en: 'not in list' },
    invalid: { tr: 'sertifika geçersiz', en: 'qualification invalid' },
    valid: { tr: 'sertifika geçerli', en: 'qualified' },
    unknown: { tr: 'geçerlilik bilinmiyor', en: 'qualification unknown' },
    reject: { tr: 'red {{rate}}', en: 'reject {{rate}}' },
    counts: { tr: '{{welds}} kaynak / {{examined}} muayene', en: '{{welds}} welds / {{examined}} tested' },
    everywhere: { tr: 'tüm projeler {{rate}}', en: 'all projects {{rate}}' },
    note: {
      tr: 'Red oranı: ilk hacimsel muayene (Weld Log istatistiği); eşik %{{threshold}} (proje ayarı).',
      en: 'Reject rate: first volumetric exam (Weld Log statistics); threshold {{threshold}}% (project setting).',
    },
  },

  ndt: {
    short: { tr: 'NDT (kural)', en: 'NDT (rules)' },
    title: { tr: 'NDT gereksinimi · kaynak / atıf', en: 'NDT requirement · source / citation' },
    more: { tr: '+{{count}} işaret daha (yakınlaştırın)', en: '+{{count}} more marks (zoom in)' },
    dismissed: { tr: 'kaldırıldı', en: 'dismissed' },
    moved: { tr: 'taşındı', en: 'moved' },
    request: { tr: '{{method}} — Weld Log NDT talebi {{no}}', en: '{{method}} — Weld Log NDT request {{no}}' },
    visual: {
      tr: 'VT %100 — API 650 (2025) 7.3.2 / 8.5: her kaynak görsel muayene; s.170',
      en: 'VT 100% — API 650 (2025) 7.3.2 / 8.5: every weld visually examined; p.170',
    },
    vacuum: {
      tr: 'VB %100 — API 650 (2025) 7.3.3.1 a / 8.6: taban dikişi vakum kutusu; s.170',
      en: 'VB 100% — API 650 (2025) 7.3.3.1 a / 8.6: bottom weld vacuum box; p.170',
    },
    ofWeld: {
      tr: '{{method}} — Weld Log kaydı (NDT gereksinimi alanı)',
      en: '{{method}} — Weld Log record (NDT requirement field)',
    },
  },

  plate: {
    closure: { tr: 'kapama', en: 'closure' },
    custom: { tr: 'katalog dışı', en: 'custom size' },
    trace: { tr: 'İzlenebilirlik', en: 'Traceability' },
    noHeat: { tr: 'girilmedi', en: 'not entered' },
    cert: { tr: 'sertifika {{no}}', en: 'cert. {{no}}' },
    inspection: { tr: 'Malzeme muayene {{no}}: {{verdict}}', en: 'Material inspection {{no}}: {{verdict}}' },
    noInspection: { tr: 'Malzeme muayene kaydı yok', en: 'No material inspection record' },
    seams: { tr: 'Dikişler', en: 'Seams' },
    hint: {
      tr: 'Tıkla: heat no / sertifika gir · çift tık: kodu düzenle',
      en: 'Click: enter heat / cert · double-click: edit code',
    },
  },

  mark: {
    film: { tr: 'film {{film}}', en: 'film {{film}}' },
    position: { tr: 'konum {{position}} mm', en: 'at {{position}} mm' },
    filmLength: { tr: 'film boyu {{length}} mm', en: 'film length {{length}} mm' },
    welders: { tr: 'kaynakçı {{codes}}', en: 'welder {{codes}}' },
    basis: { tr: 'Gerekçe / atıf', en: 'Basis / citation' },
    moved: {
      tr: 'Yer müfettişçe değiştirildi',
      en: 'Location set by inspector',
    },
    parent: { tr: 'Reddedilen spot: {{mark}}', en: 'Rejected spot: {{mark}}' },
    cover: {
      tr: 'T-kesişim kapsamı: yatayda ±{{h}} mm, düşeyde {{v}} mm — {{cite}}; düşey ve yatay kaynağa bağlı',
      en: 'T-junction coverage: ±{{h}} mm horizontal, {{v}} mm vertical — {{cite}}; linked to both welds',
    },
    result: { tr: 'Sonuç', en: 'Result' },
    dismissed: { tr: 'Kaldırıldı', en: 'Dismissed' },
    hints: {
      junction: {
        tr: 'Kesişime bağlı (sürüklenmez) · tık / sağ tık: kaldır, sonuç bağla',
        en: 'Anchored at the junction (no drag) · click / right-click: dismiss, link result',
      },
      spot: {
        tr: 'Sürükle: dikiş boyunca taşı · tık / sağ tık: kaldır, konum, sonuç bağla',
        en: 'Drag: move along the seam · click / right-click: dismiss, position, link result',
      },
      full: { tr: 'Sağ tık: kaldır / sonuç', en: 'Right-click: dismiss / result' },
    },
  },

  section: {
    title: { tr: 'Tank haritası', en: 'Tank map' },
    unplaced: {
      tr: 'Tank haritasında bir dikişe bağlı değil (yerleşmemiş). Haritada bir dikişin üstüne sürükleyin.',
      en: 'Not linked to a tank seam (unplaced). Drag it onto a seam in the tank map.',
    },
    seam: { tr: 'Dikiş', en: 'Seam' },
    weldNo: { tr: '(Weld Log no {{weldNo}})', en: '(Weld Log no. {{weldNo}})' },
    notActive: {
      tr: 'Kuşak / bölüm montajda değil (planlı): kural işaretleri montaja başlanınca oluşur.',
      en: 'Course / part not in fit-up (planned): rule marks appear once fit-up starts.',
    },
    planned: { tr: 'NDT işareti (kural / elle) · durum · atıf', en: 'NDT mark (rule / manual) · status · citation' },
    stored: { tr: 'NDT işareti · kaynak / atıf', en: 'NDT mark · source / citation' },
    dismissed: { tr: 'Kaldırıldı: {{why}}', en: 'Dismissed: {{why}}' },
    restore: { tr: 'Geri al', en: 'Restore' },
    dismiss: { tr: 'Kaldır…', en: 'Dismiss…' },
    delete: { tr: 'Sil', en: 'Delete' },
    ask: {
      title: { tr: 'İşareti kaldır', en: 'Dismiss mark' },
      label: { tr: 'Kaldırma gerekçesi (zorunlu):', en: 'Reason for dismissal (required):' },
    },
  },
});
/**
 * Functions that are handed the texts can name this type instead of listing entries. Because it
 * follows `TEXTS`, renaming or removing an entry there shows up as a type error wherever the old
 * path is still read through this type. Similar names in different groups are separate entries
 * with their own wording: `noHeat` at the top says "no heat no." and the one under `plate` says
 * "not entered", and `hints` offers a right-click menu that `hints3d` does not mention. Changing
 * one leaves the other as it was.
 */
export type Texts = InUse<typeof TEXTS>;
