import { texts } from '#ui/text/texts.ts';

/** Texts of one welder's page. */
export const DETAIL_TEXTS = texts({
  summary: { tr: 'Sertifika özeti (PDF)', en: 'Certificate summary (PDF)' },
  delete: { tr: 'Sil', en: 'Delete' },
  deleteTitle: {
    tr: '“{{name}}” ve tüm sertifikaları silinsin mi?',
    en: 'Delete “{{name}}” and all certificates?',
  },
  deleted: { tr: 'Kaynakçı silindi — geri almak için Ctrl+Z.', en: 'Welder deleted — Ctrl+Z to undo.' },
  certificates: {
    title: { tr: 'Sertifikalar', en: 'Certificates' },
    signer: { tr: 'Onaylayan', en: 'Confirmed by' },
    signerHint: { tr: 'Ad, unvan', en: 'Name, title' },
    add: { tr: 'Sertifika ekle', en: 'Add certificate' },
    none: { tr: 'Henüz sertifika yok.', en: 'No certificates yet.' },
  },
  exams: {
    title: { tr: 'Sınav planı', en: 'Test plan' },
    plan: { tr: 'Sınav planla', en: 'Plan a test' },
    none: {
      tr: 'Planlı sınav yok. Yeniden test, kapsam genişletme veya tekrar sınavlarını buraya girin.',
      en: 'No planned tests. Enter retests, range extensions or re-tests here.',
    },
    delete: { tr: 'Sınavı sil', en: 'Delete test' },
    passed: {
      tr: 'Geçilen sınav için yeni sertifikayı “{{add}}” ile girin; eski sertifika tarihleri değişmez.',
      en: 'For a passed test add the new certificate with “{{add}}”; old certificate dates stay unchanged.',
    },
  },
});
