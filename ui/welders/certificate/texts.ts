import { texts } from '#ui/text/texts.ts';

/** Texts of a certificate's card and its log. */
export const TEXTS = texts({
  noNumber: { tr: '(sertifika no yok)', en: '(no certificate no.)' },
  edit: { tr: 'Düzenle', en: 'Edit' },
  delete: {
    tip: { tr: 'Sil', en: 'Delete' },
    name: { tr: 'Sertifikayı sil', en: 'Delete certificate' },
    title: { tr: '“{{number}}” sertifikası silinsin mi?', en: 'Delete certificate “{{number}}”?' },
    done: {
      tr: 'Sertifika silindi — geri almak için Ctrl+Z.',
      en: 'Certificate deleted — Ctrl+Z to undo.',
    },
  },
  /** What is entered with one press: a use of the process, or the six-monthly confirmation. */
  today: {
    use: {
      add: { tr: 'Bugün kullanıldı', en: 'Mark used today' },
      addTip: {
        tr: 'Bugünün tarihiyle kullanım kaydı ekler (onaylayan: {{by}})',
        en: 'Adds a use record dated today (by: {{by}})',
      },
      undo: { tr: 'Bugün kullanıldı ✓ · Geri al', en: 'Used today ✓ · Undo' },
      undoTip: { tr: 'Bugünkü kullanım kaydını kaldırır', en: "Removes today's use record" },
    },
    confirm: {
      add: { tr: 'Bugün onayla', en: 'Confirm today' },
      addTip: {
        tr: 'Bugünün tarihiyle 6 aylık onay ekler (onaylayan: {{by}})',
        en: 'Adds a 6-monthly confirmation dated today (by: {{by}})',
      },
      undo: { tr: 'Bugün onaylandı ✓ · Onayı kaldır', en: 'Confirmed today ✓ · Remove' },
      undoTip: { tr: 'Bugünkü onayı kaldırır', en: "Removes today's confirmation" },
    },
  },
  dates: {
    test: { tr: 'Test', en: 'Test' },
    use: { tr: 'Süreklilik son günü', en: 'Continuity due' },
    confirm: { tr: 'Sonraki onay', en: 'Next confirmation' },
    retest: { tr: 'Yeniden test (9.3 a)', en: 'Retest (9.3 a)' },
    verification: { tr: 'NDT doğrulaması (9.3 b)', en: 'NDT verification (9.3 b)' },
    window: { tr: 'kanıt penceresi', en: 'evidence window' },
    endless: { tr: '9.3 c) kalite sistemi: süre sınırı yok', en: '9.3 c) quality system: no expiry' },
    examiner: { tr: 'Sınav yetkilisi', en: 'Examiner' },
    document: { tr: 'Belge', en: 'Document' },
  },
  log: {
    use: { tr: 'Süreklilik kayıtları', en: 'Continuity records' },
    confirm: { tr: '6 aylık onay geçmişi', en: '6-monthly confirmation log' },
    none: {
      tr: 'Kayıt yok. Geçerlilik test tarihinden başlar.',
      en: 'No records. Validity starts from the test date.',
    },
    date: { tr: 'Tarih', en: 'Date' },
    kind: { tr: 'Tür', en: 'Type' },
    by: { tr: 'Onaylayan / imza', en: 'Confirmed by' },
    signer: { tr: 'Onaylayan', en: 'Confirmed by' },
    project: { tr: 'Proje', en: 'Project' },
    evidence: { tr: 'Kanıt', en: 'Evidence' },
    evidenceHint: { tr: 'Kanıt (kaynak no, RT raporu…)', en: 'Evidence (weld no., RT report…)' },
    delete: { tr: 'Kaydı sil', en: 'Delete record' },
    add: { tr: 'Ekle', en: 'Add' },
  },
});
