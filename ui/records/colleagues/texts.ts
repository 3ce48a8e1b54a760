import { texts } from '../../text/texts.ts';

export const TEXTS = texts({
  changed: { tr: '{{user}} şimdi güncelledi', en: '{{user}} just updated' },
  editing: { tr: '{{names}} düzenliyor', en: '{{names}} is editing' },
  editingTip: {
    tr: 'Bu kayıt başka bir bilgisayarda da açık. Aynı alanı aynı anda değiştirirseniz kaydederken sorulur.',
    en: 'This record is open on another computer too.',
  },
  locked: { tr: "{{user}} düzenliyor ({{since}}'dan beri)", en: '{{user}} is editing (since {{since}})' },
  takeOver: {
    button: { tr: 'Devral', en: 'Take over' },
    title: { tr: '{{user}} bu bölümü düzenliyor.', en: '{{user}} is editing this.' },
    text: {
      tr: 'Devralırsanız ikiniz de kaydedebilirsiniz; aynı alanlar çakışabilir. Devralınsın mı?',
      en: 'Take over?',
    },
  },
});

/** Turkish in both languages. A field without one is shown by its own name. */
const FIELD_TR: Readonly<Record<string, string>> = {
  weldNo: 'Kaynak no',
  line: 'Hat',
  spool: 'Spool',
  date: 'Tarih',
  wps: 'WPS',
  welders: 'Kaynakçı',
  diameter: 'Çap',
  thickness: 'Et kalınlığı',
  material: 'Malzeme',
  weldType: 'Kaynak tipi',
  note: 'Not',
  ndt: 'NDT',
  repairs: 'Tamir',
  approval: 'Onay',
  name: 'Ad',
  stamp: 'Damga',
  cardNo: 'Kart no',
  qualifications: 'Sertifikalar',
  exams: 'Sınavlar',
  no: 'No',
  item: 'Parça',
  checks: 'Kontroller',
  inspector: 'Müfettiş',
  photos: 'Fotoğraflar',
  docs: 'Belgeler',
  title: 'Başlık',
  passes: 'Pasolar',
  '*': 'kayıt silindi',
};

export const fieldName = (field: string): string => (Object.hasOwn(FIELD_TR, field) && FIELD_TR[field]) || field;
