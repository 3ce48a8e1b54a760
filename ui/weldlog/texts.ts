import { texts } from '#ui/text/texts.ts';

/** Texts of the page around the views of a project. */
export const TEXTS = texts({
  tab: { tr: 'Weld Log', en: 'Weld Log' },
  tools: { tr: 'Araçlar', en: 'Tools' },
  location: { tr: 'Konum', en: 'Location' },
  views: {
    log: { tr: 'Weld Log', en: 'Weld Log' },
    map: { tr: 'Tank haritası', en: 'Tank map' },
    requests: { tr: 'NDT Talepleri', en: 'NDT Requests' },
    settings: { tr: 'Proje ayarları', en: 'Project settings' },
  },
  changes: {
    welds: { tr: '{{count}} kaynak', en: '{{count}} welds' },
    requests: { tr: '{{count}} NDT talebi', en: '{{count}} NDT requests' },
    tank: { tr: 'Tank {{tag}}', en: 'Tank {{tag}}' },
    standards: { tr: 'NDT standartları', en: 'NDT standards' },
  },
  project: { tr: 'Proje', en: 'Project' },
  noProject: { tr: '— proje yok —', en: '— no project —' },
  level: { tr: 'Takip düzeyi', en: 'Tracking level' },
  basic: { tr: 'Basit', en: 'Basic' },
  basicTip: {
    tr: 'Temel takip: kimlik, WPS, kaynakçı, VT/NDT, tamir, son durum',
    en: 'Basic tracking',
  },
  full: { tr: 'Kapsamlı', en: 'Comprehensive' },
  fullTip: {
    tr: 'Tam detay: izlenebilirlik, PWHT, sertlik, PMI, yöntem bazında NDT, tamir döngüleri, basınç testi, onaylar',
    en: 'Comprehensive tracking',
  },
  none: {
    tr: 'Weld log için bir proje oluşturun. Kayıtlar Belgeler\\Trivane klasöründe saklanır (kurulum kaldırılsa da kalır), günlük yedeklenir ve proje/disiplin/tarih düzeninde arşivlenir; Excel/CSV/zip olarak dışa aktarılabilir.',
    en: 'Create a project to start the weld log. Records are kept in Documents\\Trivane (survives uninstall), backed up daily and archived by project/discipline/date; export to Excel/CSV/zip.',
  },
  deletedBy: { tr: '{{user}}, “{{name}}” projesini sildi.', en: '{{user}} has deleted the project “{{name}}”.' },
  createFirst: { tr: 'Proje oluştur', en: 'Create project' },
  newProject: {
    title: { tr: 'Yeni proje', en: 'New project' },
    name: { tr: 'Proje adı', en: 'Project name' },
    example: { tr: 'ör. Yangın tankı T-01', en: 'e.g. Fire-water tank T-01' },
    discipline: { tr: 'Disiplin', en: 'Discipline' },
    code: { tr: 'Yönetici kod (isteğe bağlı)', en: 'Governing code (optional)' },
    create: { tr: 'Oluştur', en: 'Create' },
    createTank: { tr: 'Oluştur ve tank tanımla', en: 'Create and define tank' },
    cancel: { tr: 'Vazgeç', en: 'Cancel' },
    note: {
      tr: 'Projeyi silmek için: Proje ayarları → Tehlikeli bölge.',
      en: 'To delete a project: Project settings → Danger zone.',
    },
  },
});
