import { texts } from '#ui/text/texts.ts';

/** Texts of a welder's wallet card. */
export const TEXTS = texts({
  front: {
    title: { tr: 'KAYNAKÇI KARTI', en: 'WELDER CARD' },
    otherTitle: { tr: 'Welder Qualification Card', en: 'Kaynakçı Yeterlilik Kartı' },
    photo: { tr: 'FOTO', en: 'PHOTO' },
    idNo: { tr: 'Kimlik no', en: 'ID no.' },
    cardNo: { tr: 'Kart no', en: 'Card no.' },
    issued: { tr: 'Düzenleme', en: 'Issued' },
    validUntil: { tr: 'Geçerlilik', en: 'Valid until' },
  },
  back: {
    title: { tr: 'YETKİNLİKLER', en: 'QUALIFICATIONS' },
    columns: {
      standard: { tr: 'Standart', en: 'Standard' },
      process: { tr: 'Proses', en: 'Proc.' },
      product: { tr: 'P/T', en: 'P/T' },
      weld: { tr: 'BW/FW', en: 'BW/FW' },
      group: { tr: 'Grup', en: 'Group' },
      thickness: { tr: 't', en: 't' },
      diameter: { tr: 'D', en: 'D' },
      positions: { tr: 'Poz.', en: 'Pos.' },
      validUntil: { tr: 'Geçerlilik', en: 'Valid' },
    },
    none: { tr: 'Geçerli sertifika yok', en: 'No valid certificate' },
    confirmations: { tr: '6 aylık onaylar', en: '6-monthly confirmations' },
    signature: { tr: 'İmza / kaşe', en: 'Signature / stamp' },
  },
  section: {
    title: { tr: 'Kaynakçı kartı', en: 'Welder card' },
    size: { tr: '85,60 × 53,98 mm (ID-1)', en: '85.60 × 53.98 mm (ID-1)' },
    showBack: { tr: 'Arka yüz', en: 'Back' },
    showFront: { tr: 'Ön yüz', en: 'Front' },
    flip: { tr: 'Çevirmek için tıklayın', en: 'Click to flip' },
    print: { tr: 'Kart yazdır', en: 'Print card' },
    cardNo: { tr: 'Kart no (otomatik)', en: 'Card no. (automatic)' },
    cardNoTip: {
      tr: 'Otomatik verilir (KK-yıl-sıra); gerekirse elle değiştirilebilir.',
      en: 'Assigned automatically (KK-year-seq); can be edited.',
    },
    renew: { tr: 'Yeni no', en: 'New no.' },
    renewTip: {
      tr: 'Sıradaki numarayı ver (kayıp / yenilenen kart)',
      en: 'Assign next number (lost / reissued card)',
    },
    conflict: {
      tr: 'Bu numara başka bir kaynakçıda da var: {{names}}',
      en: 'This number is also used by: {{names}}',
    },
    issued: { tr: 'Düzenleme tarihi', en: 'Issue date' },
    chooseLogo: { tr: 'Firma logosu seç', en: 'Choose company logo' },
    removeLogo: { tr: 'Logoyu kaldır', en: 'Remove logo' },
    badLogo: { tr: 'Logo okunamadı.', en: 'Could not read the logo.' },
    note: {
      tr: 'Arka yüzde yalnız geçerli sertifikalar yer alır. Kart logosu yoksa uygulama logosu kullanılır. Baskı: A4’e 2 × 5 kart; arka yüzler ayrı sayfada aynalı sırada, uzun kenardan çevrilen çift taraflı baskı için.',
      en: 'The back lists valid certificates only. Without a card logo the application logo is used. Print: 2 × 5 cards on A4; the backs stand on a page of their own in mirrored order, for duplex printing flipped on the long edge.',
    },
  },
});
