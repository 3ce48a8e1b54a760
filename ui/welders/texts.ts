import { texts } from '#ui/text/texts.ts';

/** Texts of the page around the list, the matrix and the finder. */
export const TEXTS = texts({
  tab: { tr: 'Kaynakçılar', en: 'Welders' },
  matrix: { tr: 'Yetkinlik matrisi', en: 'Competence matrix' },
  finder: { tr: 'Uygun kaynakçı bul', en: 'Find qualified welders' },
  view: { tr: 'Görünüm', en: 'View' },
  search: { tr: 'Ad, damga, kart no, sertifika no…', en: 'Name, stamp, card no., certificate no…' },
  company: { tr: 'Firma', en: 'Company' },
  allCompanies: { tr: 'Tüm firmalar', en: 'All companies' },
  process: { tr: 'Proses', en: 'Process' },
  allProcesses: { tr: 'Tüm prosesler', en: 'All processes' },
  status: { tr: 'Durum', en: 'Status' },
  allStatuses: { tr: 'Tüm durumlar', en: 'All statuses' },
  inactive: { tr: 'Pasifler', en: 'Inactive' },
  excel: { tr: "Excel'e aktar", en: 'Export to Excel' },
  excelTip: {
    tr: 'Sertifikalar, kaynakçılar, 6 aylık onaylar, sınav planı ve yetkinlik matrisi',
    en: 'Certificates, welders, 6-monthly confirmations, test plan and competence matrix',
  },
  cards: { tr: 'Kartları yazdır', en: 'Print cards' },
  cardsTip: {
    tr: 'Listedeki (filtrelenmiş) kaynakçıların kartları: A4, 2 × 5, ön ve arka yüz',
    en: 'Cards of the listed (filtered) welders: A4, 2 × 5, front and back',
  },
  import: { tr: "Excel'den al", en: 'Import Excel' },
  importTip: {
    tr: 'Kaynakçı / sertifika listesi: Excel veya CSV (sütun eşleştirmeli içe aktarma sihirbazı)',
    en: 'Welder / certificate list: Excel or CSV (import wizard with column mapping)',
  },
  add: { tr: 'Kaynakçı ekle', en: 'Add welder' },
  list: {
    stamp: { tr: 'Damga', en: 'Stamp' },
    cardNo: { tr: 'Kart no', en: 'Card no.' },
    welder: { tr: 'Kaynakçı', en: 'Welder' },
    processes: { tr: 'Prosesler', en: 'Processes' },
    status: { tr: 'Durum', en: 'Status' },
    due: { tr: 'En yakın tarih', en: 'Next due' },
    unnamed: { tr: '(adsız)', en: '(unnamed)' },
    oldNo: { tr: 'eski no eşleşti', en: 'old no. matched' },
    test: { tr: 'Sınav', en: 'Test' },
    plannedTest: { tr: 'Planlı sınav', en: 'Planned test' },
    none: { tr: 'Henüz kaynakçı yok.', en: 'No welders yet.' },
    noMatch: { tr: 'Filtreye uyan kaynakçı yok.', en: 'No welders match the filter.' },
    clearAlert: { tr: 'Uyarı filtresini kaldır', en: 'Clear alert filter' },
    select: { tr: 'Ayrıntı için listeden bir kaynakçı seçin.', en: 'Select a welder from the list for details.' },
  },
  inMatrix: {
    welder: { tr: 'Kaynakçı', en: 'Welder' },
    company: { tr: 'Firma', en: 'Company' },
    none: { tr: 'Gösterilecek kaynakçı yok.', en: 'No welders to show.' },
    note: {
      tr: 'Hücre: kaynak türü, kapsanan pozisyonlar · kalınlık · çap (geçerli sertifikalar).',
      en: 'Cell: weld type, positions · thickness · diameter (valid certificates).',
    },
  },
  inFinder: {
    title: { tr: 'Bu iş için uygun kaynakçılar', en: 'Welders qualified for this job' },
    count: { tr: 'kaynakçı uygun.', en: 'welder(s) qualified.' },
    note: {
      tr: 'Kalınlık: alın kaynağında yığılan metal s (ASME: kaynak metali t), köşe kaynağında malzeme kalınlığı.',
      en: 'Thickness: deposited metal s for butt welds (ASME: weld metal t), material thickness for fillet welds.',
    },
    unfit: { tr: 'uygun değil', en: 'not qualified' },
  },
  alerts: {
    filter: { tr: 'Filtrele', en: 'Filter' },
    filtered: { tr: 'Filtre açık · kaldır', en: 'Filtered · clear' },
    expired: { tr: 'Süresi dolan sertifikalar', en: 'Expired certificates' },
    confirmationOverdue: {
      tr: '6 aylık onayı geciken (geçersiz)',
      en: '6-monthly confirmation overdue (invalid)',
    },
    confirmationDue: {
      tr: '30 gün içinde onay / süreklilik kaydı gereken',
      en: 'Confirmation / continuity due within 30 days',
    },
    renewalDue: {
      tr: '60 gün içinde yeniden geçerlilik / yeniden test',
      en: 'Revalidation / retest due within 60 days',
    },
    examSoon: { tr: 'Yaklaşan kaynakçı sınavları (60 gün)', en: 'Upcoming welder tests (60 days)' },
    examAwaiting: { tr: 'Sonucu girilmemiş sınavlar', en: 'Tests with pending results' },
  },
});
