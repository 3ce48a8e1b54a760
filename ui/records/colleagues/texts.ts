import { texts } from '#ui/text/texts.ts';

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
