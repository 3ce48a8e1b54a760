import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  project: { tr: 'Proje', en: 'Project' },
  tankRules: {
    tr: 'Tank projesi: atıflar tank kural setinden — {{label}}',
    en: 'Tank project: citations follow the tank rule set — {{label}}',
  },
  newCode: {
    title: {
      tr: 'Disiplin "{{discipline}}": yönetici kod "{{code}}" yerine "{{wanted}}" yapılsın mı?',
      en: 'Discipline "{{discipline}}": switch governing code from "{{code}}" to "{{wanted}}"?',
    },
    ok: { tr: 'Kodu değiştir', en: 'Switch the code' },
    cancel: { tr: 'Kod kalsın', en: 'Keep the code' },
  },
  archive: {
    title: { tr: 'Arşiv ve indirme', en: 'Archive and download' },
    filed: {
      tr: 'Belgeler otomatik olarak şu klasöre dosyalanır:',
      en: 'Documents are filed automatically to:',
    },
    folders: {
      tr: ' — NDT Talepleri\\<tarih>\\ (talep formu Excel/PDF, sonuçlar, saha özeti) ve Weld Log\\ (günlük Excel).',
      en: ' — NDT Talepleri\\<date>\\ (request form Excel/PDF, results, field summary) and Weld Log\\ (daily Excel).',
    },
  },
  logos: {
    title: { tr: 'Logolar (talep formu / Excel / PDF)', en: 'Logos (request form / Excel / PDF)' },
    note: {
      tr: 'PNG/JPG/SVG; 480×160 piksele küçültülür (en fazla ~200 KB).',
      en: 'PNG/JPG/SVG; scaled to 480×160 px (max ~200 KB).',
    },
    left: { tr: 'Sol — yüklenici', en: 'Left — contractor' },
    right: { tr: 'Sağ — müşteri (isteğe bağlı)', en: 'Right — client (optional)' },
    choose: { tr: 'Seç', en: 'Choose' },
    remove: { tr: 'Logoyu kaldır', en: 'Remove the logo' },
    tooLarge: { tr: 'Logo çok büyük (en fazla ~200 KB).', en: 'Logo too large (max ~200 KB).' },
    unreadable: { tr: 'Görsel okunamadı.', en: 'Image could not be read.' },
  },
  welders: {
    title: { tr: 'Kaynakçı listesi', en: 'Welder list' },
    register: {
      tr: 'Kaynakçılar modülü bağlı: listedeki kayıtlar ve sertifika geçerliliği oradan gelir; buraya yalnız ek kodlar eklenir.',
      en: 'Welders module connected: records and validity come from it; only extra codes are added here.',
    },
    own: {
      tr: 'Projeye özel liste (Kaynakçılar modülü kurulunca otomatik birleşir). Tabloda yalnız kod gösterilir.',
      en: 'Project list (merges automatically with the Welders module). Only codes are shown in the table.',
    },
    code: { tr: 'Kod (damga)', en: 'Code (stamp)' },
    name: { tr: 'Ad soyad', en: 'Name' },
    validity: { tr: 'Geçerlilik', en: 'Validity' },
    valid: { tr: 'geçerli', en: 'valid' },
    invalid: { tr: 'geçersiz', en: 'invalid' },
    add: { tr: 'Ekle', en: 'Add' },
    remove: { tr: 'Kaldır', en: 'Remove' },
  },
  header: {
    tr: 'NDT talep formu başlığı — proje varsayılanı',
    en: 'NDT request form header — project default',
  },
  standards: {
    title: { tr: 'Kullanıcı standart eşlemeleri (★)', en: 'User standard mappings (★)' },
    note: {
      tr: 'Yerleşik liste: {{count}} eşleme. Eklediğiniz eşlemeler tüm projelerde listede ★ ile görünür.',
      en: 'Built-in: {{count}} mappings. Your mappings appear in all projects marked ★.',
    },
    method: { tr: 'Yöntem', en: 'Method' },
    test: { tr: 'Test (uygulama) standardı', en: 'Test (technique) standard' },
    eval: { tr: 'Değerlendirme standardı', en: 'Evaluation standard' },
    evalExample: { tr: 'ASME B31.3 Tablo 341.3.2', en: 'ASME B31.3 Table 341.3.2' },
    add: { tr: 'Ekle', en: 'Add' },
    remove: { tr: 'Kaldır', en: 'Remove' },
  },
  danger: {
    title: { tr: 'Tehlikeli bölge', en: 'Danger zone' },
    text: {
      tr: '“{{name}}” projesini ve tüm kayıtlarını (kaynaklar, NDT talepleri, tank haritaları) siler. Geri al (Ctrl+Z) bu oturumda çalışır; arşiv klasöründeki dosyalar silinmez. Onaylamak için proje adını yazın.',
      en: 'Deletes project “{{name}}” and all its records (welds, NDT requests, tank maps). Undo (Ctrl+Z) works in this session; archived files are not deleted. Type the project name to confirm.',
    },
    type: { tr: 'Proje adını yazın', en: 'Type the project name' },
    remove: { tr: 'Projeyi sil', en: 'Delete project' },
    ask: { tr: '“{{name}}” silinsin mi? (Ctrl+Z ile geri alınabilir)', en: 'Delete “{{name}}”? (Ctrl+Z to undo)' },
  },
});
