import { texts } from '#ui/text/texts.ts';

/** Texts of the printed summary of a welder's certificates. */
export const SUMMARY_TEXTS = texts({
  title: { tr: 'Kaynakçı Yeterlilik Kartı', en: 'Welder Qualification Card' },
  name: { tr: 'Ad soyad', en: 'Name' },
  stamp: { tr: 'Damga / sicil', en: 'Stamp / ID' },
  company: { tr: 'Firma', en: 'Company' },
  idNo: { tr: 'Kimlik', en: 'Identification' },
  day: { tr: 'Rapor tarihi', en: 'Report date' },
  certificates: {
    title: { tr: 'Sertifikalar ve kapsam', en: 'Certificates and range of qualification' },
    certificate: { tr: 'Sertifika', en: 'Certificate' },
    designation: { tr: 'Tanım', en: 'Designation' },
    range: { tr: 'Kapsam', en: 'Range of qualification' },
    test: { tr: 'Test', en: 'Test' },
    confirmation: { tr: 'Sonraki onay', en: 'Next confirmation' },
    expiry: { tr: 'Bitiş', en: 'Expiry' },
    noExpiry: { tr: 'süresiz (c)', en: 'no expiry (c)' },
    byContinuity: { tr: 'süreklilikle', en: 'by continuity' },
    status: { tr: 'Durum', en: 'Status' },
  },
  log: {
    title: {
      tr: '6 aylık onay / süreklilik kayıtları',
      en: '6-monthly confirmation / continuity records',
    },
    certificate: { tr: 'Sertifika', en: 'Certificate' },
    date: { tr: 'Tarih', en: 'Date' },
    kind: { tr: 'Tür', en: 'Type' },
    by: { tr: 'Onaylayan / imza', en: 'Confirmed by / signature' },
    evidence: { tr: 'Proje / kanıt', en: 'Project / evidence' },
    confirm: { tr: '6 aylık onay', en: '6-monthly confirmation' },
    use: { tr: 'Kullanım', en: 'Use' },
    revalidation: { tr: 'Yeniden geçerlilik', en: 'Revalidation' },
  },
  tests: { tr: 'Planlanan sınavlar', en: 'Planned tests' },
  basis: { tr: 'Dayanak', en: 'Basis' },
  rules: {
    tr: 'ISO 9606-1 madde 9.2: sertifika her 6 ayda bir kaynak koordinatörü veya sınav yetkilisi tarafından onaylanır. ASME IX QW-322.1 / AWS D1.1 6.2.3.1: proses 6 aydan uzun süre kullanılmazsa yeterlilik düşer.',
    en: 'ISO 9606-1 clause 9.2: the certificate is confirmed every 6 months by the welding coordinator or the examiner. ASME IX QW-322.1 / AWS D1.1 6.2.3.1: the qualification lapses when the process is not used for more than 6 months.',
  },
});
