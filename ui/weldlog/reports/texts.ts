import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  attach: { tr: 'Rapor ekle', en: 'Attach' },
  attachTip: {
    tr: 'Rapor ekle (PDF / görüntü; sürükle-bırak da olur)',
    en: 'Attach report (PDF / image; drag & drop works too)',
  },
  unlink: { tr: 'Bağı kaldır (dosya silinmez)', en: 'Unlink (file is kept)' },
  desktopOnly: { tr: 'Yalnız masaüstü uygulamasında', en: 'Desktop app only' },
  skipped: { tr: 'Atlanan: {{files}}', en: 'Skipped: {{files}}' },
  notYet: {
    VT: {
      tr: 'VT raporu, VT sonucu "Kabul" girildiğinde eklenebilir.',
      en: 'A VT report can be attached once the VT result is "Accepted".',
    },
    other: {
      tr: 'Rapor, sonuç (kabul / red) girildiğinde eklenebilir.',
      en: 'A report can be attached once a result (accept / reject) is entered.',
    },
  },
  others: {
    question: {
      tr: "Aynı rapor no'lu {{count}} kayda daha bağlansın mı?",
      en: 'Link to {{count}} more results with the same report no.?',
    },
    link: { tr: 'Hepsine bağla', en: 'Link all' },
    dismiss: { tr: 'Kapat', en: 'Close' },
    linked: { tr: '{{linked}} kayda bağlandı.', en: 'Linked to {{linked}} results.' },
  },
  dialog: {
    title: { tr: 'Raporu birden çok kayda bağla', en: 'Link report to several results' },
    choose: { tr: 'Rapor dosyası seç…', en: 'Choose report file…' },
    reportNo: { tr: 'Rapor no', en: 'Report no.' },
    results: { tr: 'Sonuçlar', en: 'Results' },
    weld: { tr: 'Kaynak', en: 'Weld' },
    method: { tr: 'Yöntem', en: 'Method' },
    result: { tr: 'Sonuç', en: 'Result' },
    files: { tr: 'Ekler', en: 'Attachments' },
    cancel: { tr: 'Vazgeç', en: 'Cancel' },
    link: { tr: 'Bağla ({{count}})', en: 'Link ({{count}})' },
    linked: {
      tr: '{{files}} dosya {{linked}} kayda bağlandı{{skipped}}.',
      en: '{{files}} files linked to {{linked}} results{{skipped}}.',
    },
    skipped: { tr: ' ({{skipped}} kayıt sonuçsuz, atlandı)', en: ' ({{skipped}} without result, skipped)' },
  },
});
