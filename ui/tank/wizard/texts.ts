import { texts } from '#ui/text/texts.ts';

/** Texts of the dialog around the steps. */
export const TEXTS = texts({
  title: { tr: 'Yeni tank — kaynak haritası sihirbazı', en: 'New tank — weld map wizard' },
  edit: { tr: 'Tankı düzenle — {{tag}}', en: 'Edit tank — {{tag}}' },
  steps: { tr: 'Adımlar', en: 'Steps' },
  general: { tr: 'Genel', en: 'General' },
  shell: { tr: 'Gövde ve plakalar', en: 'Shell and plates' },
  closure: { tr: 'Kapama plakaları', en: 'Closure plates' },
  bottom: { tr: 'Taban', en: 'Bottom' },
  numbering: { tr: 'Numaralandırma', en: 'Numbering' },
  summary: { tr: 'Özet', en: 'Summary' },
  titles: {
    general: { tr: 'Tank ve yöntem', en: 'Tank and method' },
    shell: { tr: 'Gövde ve plakalar', en: 'Shell and plates' },
    closure: { tr: 'Kapama (make-up) plakaları', en: 'Closure (make-up) plates' },
    bottom: { tr: 'Taban', en: 'Bottom' },
    numbering: { tr: 'Numaralandırma ve kodlar', en: 'Numbering and codes' },
    summary: { tr: 'Özet', en: 'Summary' },
  },
  step: { tr: 'Adım', en: 'Step' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  back: { tr: 'Geri', en: 'Back' },
  next: { tr: 'İleri', en: 'Next' },
  save: { tr: 'Kaydet', en: 'Save' },
  unanswered: {
    tr: 'Her kuşak için kapama sorusunu yanıtlayın',
    en: 'Answer the closure question for each course',
  },
  notComputed: {
    tr: 'Yazılan ölçüler kuşaklara uygulanmadı. Bunun için önceki adımda “Kuşakları hesapla”ya basın.',
    en: 'The sizes you typed were not applied to the courses. To do so, press “Compute courses” in the previous step.',
  },
  overflow: { tr: 'Plakalar çevreyi aşıyor', en: 'Plates exceed the circumference' },
  created: { tr: 'Tank oluşturuldu.', en: 'Tank created.' },
  updated: { tr: 'Tank tanımı güncellendi.', en: 'Tank definition updated.' },
  discard: {
    title: { tr: 'Girilenler atılsın mı?', en: 'Discard what was entered?' },
    ok: { tr: 'Girilenleri at', en: 'Discard entries' },
    stay: { tr: 'Düzenlemeye devam et', en: 'Keep editing' },
  },
  contested: {
    title: { tr: 'Bu tank siz düzenlerken değişti.', en: 'This tank changed while you were editing it.' },
    text: {
      tr: '{{users}} aynı yerleri değiştirdi: {{steps}}.\nYine de sizinki yazılsın mı?',
      en: '{{users}} changed the same parts: {{steps}}.\nWrite yours anyway?',
    },
    somebody: { tr: 'Bir başkası', en: 'Somebody else' },
    mine: { tr: 'Benimkini yaz', en: 'Write mine' },
  },
  tankGone: {
    tr: 'Bu tank artık projede yok; hiçbir şey kaydedilmedi.',
    en: 'This tank is no longer in the project; nothing was saved.',
  },
  projectGone: {
    tr: 'Bu proje artık yok; tank kaydedilmedi.',
    en: 'This project no longer exists; the tank was not saved.',
  },
  rebuilt: {
    tr: 'Bu arada tanka kuşak eklendi veya kaldırıldı; hiçbir şey kaydedilmedi. Sihirbazı kapatıp değişikliği yeni gövdede yapın.',
    en: 'Courses were added to or removed from the tank meanwhile; nothing was saved. Close the wizard and make the change on the new shell.',
  },
});
