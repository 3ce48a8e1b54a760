import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  carbon: {
    title: { tr: 'Kimyasal bileşim (kütle %)', en: 'Chemical composition (mass %)' },
    certificate: {
      tr: 'Malzeme sertifikasındaki (3.1) döküm analizi değerlerini girin; boş elementler 0 kabul edilir.',
      en: 'Enter the heat analysis from the mill certificate (3.1); empty elements are taken as 0.',
    },
    result: { tr: 'Karbon eşdeğeri', en: 'Carbon equivalent' },
    unread: { tr: 'İşaretli değer okunamıyor: sayı girin.', en: 'The marked value can’t be read: enter a number.' },
    valid: { tr: 'Geçerlilik aralığında', en: 'Within validity range' },
    notValid: { tr: 'Geçerlilik dışında', en: 'Outside validity' },
    guide: {
      tr: 'Yorum (IIW): CEV ≤ 0,40 genelde ön tavsız kaynaklanabilir; 0,40–0,45 kalınlığa göre ön tav; > 0,45 ön tav ve düşük hidrojenli sarf gerekir.',
      en: 'Guide (IIW): CEV ≤ 0.40 usually weldable without preheat; 0.40–0.45 preheat depending on thickness; > 0.45 preheat and low-hydrogen consumables required.',
    },
  },
  preheat: {
    title: { tr: 'Ön tav sıcaklığı', en: 'Preheat temperature' },
    least: { tr: 'En düşük ön tav Tp', en: 'Minimum preheat Tp' },
    none: { tr: 'Hesap < 0 → ön tav gerekmez', en: 'Calc < 0 → no preheat' },
    missing: { tr: 'CET, kalınlık ve ısı girdisini girin.', en: 'Enter CET, thickness and heat input.' },
    leastAws: { tr: 'En düşük ön tav / pasolar arası', en: 'Minimum preheat / interpass' },
    tooThin: { tr: 'Kalınlık 3 mm ve üzeri olmalı.', en: 'Thickness must be 3 mm or more.' },
  },
});
