import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  close: { tr: 'Kapat', en: 'Close' },
  notes: {
    invalid: { tr: 'Sertifikası geçersiz kaynakçı: {{codes}}', en: 'Welder with invalid qualification: {{codes}}' },
    mismatch: {
      tr: 'Kaynakçı – kaynak uyumsuzluğu (kaynak tarihine göre)',
      en: 'Welder qualification mismatch (on weld date)',
    },
    limit: {
      tr: 'Tamir sınırı: aynı bölgede{{region}} {{count}} tamir yapıldı (sınır {{max}}). Yeni tamir yerine kesip yeniden kaynak veya mühendislik onayı gerekir.',
      en: 'Repair limit: {{count}} repairs in the same area{{region}} (limit {{max}}). Cut out and re-weld or obtain engineering approval instead of another repair.',
    },
    held: {
      tr: "Tank kural NDT'si tamamlanmadı — durum: {{status}} (kayıtlı sonuçlara göre {{base}})",
      en: 'Tank rule NDT incomplete — status: {{status}} (by recorded results: {{base}})',
    },
    waiting: {
      tr: 'Tank kural NDT gereksinimleri (bekleyen)',
      en: 'Tank rule NDT requirements (pending)',
    },
    replaces: { tr: 'Bu kaynak, kesilen şu kaynağın yerine yapıldı:', en: 'This weld replaces the cut-out weld:' },
    replacedBy: { tr: 'Yerine yapılan kaynak:', en: 'Replaced by:' },
    replace: {
      tr: 'Kaynak kesildi. Yerine yapılacak kaynağı oluşturun:',
      en: 'Weld cut out. Create the replacement weld:',
    },
    replacementNote: { tr: '{{weldNo}} kesildi, yerine yapıldı', en: 'Replaces cut-out {{weldNo}}' },
    replaced: {
      tr: '{{next}} oluşturuldu ({{weldNo}} yerine).',
      en: '{{next}} created (replaces {{weldNo}}).',
    },
    progressive: {
      tr: 'Progresif muayene: {{method}} reddi — {{assigned}}/{{required}} ek kaynak atanmış.',
      en: 'Progressive exam: {{method}} reject — {{assigned}}/{{required}} extra welds assigned.',
    },
    sample: {
      tr: 'Bu kaynak {{weldNo}} reddi için progresif ek örnektir.',
      en: 'This weld is a progressive extra sample for {{weldNo}}.',
    },
    cycle: { tr: 'Mevcut döngü', en: 'Current cycle' },
    original: { tr: 'İlk kaynak', en: 'Original' },
    required: { tr: 'İstenen muayene', en: 'Required exams' },
  },
  fields: {
    filled: { tr: '({{filled}}/{{all}} dolu)', en: '({{filled}}/{{all}} filled)' },
    ofTank: { tr: 'Kaynağın tankından gelir', en: 'Follows from the weld’s tank' },
  },
  requirement: {
    title: { tr: 'NDT gereksinimi (tank haritasından)', en: 'NDT requirement (from the tank map)' },
    note: {
      tr: 'İşaretler haritada eklenir / kaldırılır (kural, elle, talep, içe aktarma); bu alanlar hesaplanır.',
      en: 'Marks are added / removed on the map (rule, manual, request, import); these fields are computed.',
    },
    show: { tr: 'Haritada göster', en: 'Show in map' },
    coverage: { tr: 'kapsama %{{percent}}', en: 'coverage {{percent}}%' },
    legacy: {
      tr: 'Eski alanlar ({{count}}) — kayıtlı değerler korunur',
      en: 'Legacy fields ({{count}}) — stored values are kept',
    },
  },
  offer: {
    ask: {
      tr: '"{{value}}" değeri {{kind}} dikişleri için {{field}} varsayılanı olsun mu? (yalnız boş alanlar doldurulur)',
      en: 'Make "{{value}}" the {{field}} default for {{kind}} seams? (fills empty fields only)',
    },
    accept: { tr: 'Varsayılan yap', en: 'Make default' },
  },
  results: {
    title: { tr: 'Muayene kayıtları (VT / NDT)', en: 'Examination records (VT / NDT)' },
    none: { tr: 'Muayene kaydı yok.', en: 'No examination records.' },
    other: { tr: '+ başka yöntem', en: '+ other method' },
    delete: { tr: 'Sil', en: 'Delete' },
  },
  repairs: {
    title: { tr: 'Tamir geçmişi', en: 'Repair history' },
    none: { tr: 'Tamir yok.', en: 'No repairs.' },
    delete: { tr: 'Sil', en: 'Delete' },
    done: { tr: 'Tamir yapıldı (R{{cycle}})', en: 'Repair done (R{{cycle}})' },
    cutOut: { tr: 'Kesip çıkar (cut-out)', en: 'Cut out' },
    limit: {
      title: { tr: 'Tamir sınırı', en: 'Repair limit' },
      text: {
        tr: 'Aynı bölgede {{count}} tamir yapılmış (sınır {{max}}). Yine de R{{cycle}} tamiri eklensin mi? (mühendislik onayı gerekir)',
        en: '{{count}} repairs already made in this area (limit {{max}}). Add R{{cycle}} anyway? (engineering approval required)',
      },
      ok: { tr: 'Tamiri ekle', en: 'Add the repair' },
    },
    removal: {
      title: { tr: 'Tamiri sil', en: 'Delete the repair' },
      text: {
        tr: 'R{{cycle}} silinecek. Birlikte silinecekler: {{results}} muayene sonucu{{rows}}. Devam edilsin mi?',
        en: 'R{{cycle}} will be deleted together with {{results}} examination result(s){{rows}}. Continue?',
      },
      rows: {
        tr: ', {{count}} NDT talep satırı ({{requests}})',
        en: ' and {{count}} NDT request row(s) ({{requests}})',
      },
    },
  },
});
