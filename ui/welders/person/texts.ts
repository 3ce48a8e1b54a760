import { texts } from '#ui/text/texts.ts';

/** Texts of the welder's own data. */
export const TEXTS = texts({
  photo: {
    add: { tr: 'Fotoğraf ekle', en: 'Add photo' },
    choose: { tr: 'Fotoğraf seç', en: 'Choose photo' },
    remove: { tr: 'Kaldır', en: 'Remove' },
    unreadable: { tr: 'Fotoğraf okunamadı.', en: 'Could not read the photo.' },
  },
  leave: { tr: 'İşten çıkış…', en: 'Mark as left…' },
  rehire: { tr: 'Yeniden işe giriş…', en: 'Rehire…' },
  inactive: { tr: 'Pasif — ayrıldı', en: 'Inactive — left' },
  keepCard: { tr: 'Eski kart numarasıyla devam', en: 'Continue with the old card no.' },
  newCard: {
    tr: 'Yeni kart numarası ver (eski numara geçmişte kalır, aramada bulunur)',
    en: 'Assign a new card no. (the old one stays in history and is still searchable)',
  },
  save: { tr: 'Kaydet', en: 'Save' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  log: {
    first: { tr: 'İşe giriş', en: 'Hired' },
    in: { tr: 'İşe giriş', en: 'Rehired' },
    out: { tr: 'İşten çıkış', en: 'Left' },
    card: { tr: 'Eski kart no', en: 'Former card no.' },
    rehired: { tr: 'yeniden giriş', en: 'rehire' },
    renewed: { tr: 'yenilendi', en: 'reissued' },
    manual: { tr: 'elle', en: 'manual' },
  },
});
