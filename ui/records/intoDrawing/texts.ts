import { texts } from '#ui/text/texts.ts';

/** What is said while a test weld is written into its drawing. */
export const TEXTS = texts({
  noLink: { tr: 'Oturum bir çizime bağlı değil.', en: 'This test is not linked to a drawing.' },
  autoCancelled: {
    tr: 'Otomatik uygulama iptal edildi; “Çizime uygula” ile tekrar deneyin.',
    en: 'The drawing was not updated; try again with “Apply to drawing”.',
  },
  notApplied: { tr: 'Çizime uygulanmadı.', en: 'Not applied to the drawing.' },

  ask: {
    title: { tr: 'Yine de çizime uygulansın mı?', en: 'Apply to the drawing anyway?' },
    ok: { tr: 'Çizime uygula', en: 'Apply to drawing' },
    other: {
      tr: '“{{title}}” dosyasında artık başka bir çizim var.',
      en: 'The file “{{title}}” holds another drawing now.',
    },
    changes: {
      tr: 'Bu işlem çizimde şunları değiştirecek: {{changes}}.',
      en: 'The drawing will also change: {{changes}}.',
    },
    rules: { tr: 'kural seti {{from}} → {{to}}', en: 'rule set {{from}} → {{to}}' },
    units: {
      tr: 'birim {{from}} → {{to}} (WPS değerleri çevrilir)',
      en: 'unit {{from}} → {{to}} (WPS values are converted)',
    },
    inch: { tr: 'inç', en: 'inch' },
    long: {
      tr: 'Paso {{passes}} kronometresi 2 saatten uzun çalışmış görünüyor; unutulmuş olabilir. Bu süreyle ilerleme hızı ve ısı girdisi yanlış hesaplanır.',
      en: 'The stopwatch of pass {{passes}} has run for more than 2 hours; it may have been forgotten. With this time, travel speed and heat input come out wrong.',
    },
  },

  applied: {
    tr: 'Çizime uygulandı: {{created}} yeni, {{updated}} güncellenen satır.{{measured}}{{passes}} Ctrl+S ile kaydedin.',
    en: 'Applied to the drawing: {{created}} new, {{updated}} updated rows.{{measured}}{{passes}} Save with Ctrl+S.',
  },
  measured: { tr: ' Ölçülen değerler {{form}} formunda.', en: ' The measured values are on the form {{form}}.' },
  noGroove: {
    tr: 'Çizimde kaynak ağzı bulunamadı; pasoları 2. görünümde otomatik paso aracıyla çizin.',
    en: 'No groove was found in the drawing; draw the passes in view 2 with the automatic pass tool.',
  },
  drawn: { tr: 'Çizime {{created}} paso çizildi', en: '{{created}} passes drawn in the drawing' },
  replaced: { tr: ' ({{removed}} eski paso silindi)', en: ' ({{removed}} old passes deleted)' },
  fewer: {
    tr: 'Çizimde {{existing}} paso var, plan {{needed}}',
    en: 'The drawing has {{existing}} passes, the plan {{needed}}',
  },
  redraw: {
    tr: '“Pasoları yeniden oluştur” ile tamamını çizebilirsiniz',
    en: '“Recreate passes” draws all of them',
  },
  /** What is told of one side of a double-sided joint. */
  side: {
    created: { tr: '{{side}} tarafına {{created}} paso çizildi', en: '{{created}} passes drawn on side {{side}}' },
    replaced: { tr: ' ({{removed}} eski silindi)', en: ' ({{removed}} old ones deleted)' },
    noRegion: { tr: '{{side}} tarafı için ağız bulunamadı', en: 'no groove found for side {{side}}' },
    fewer: {
      tr: '{{side}} tarafında {{existing}}/{{needed}} paso var',
      en: 'side {{side}} has {{existing}}/{{needed}} passes',
    },
    filled: { tr: '{{side}} tarafında elle çizilmiş pasolar var', en: 'side {{side}} has passes drawn by hand' },
    unchanged: { tr: '{{side}} tarafı değişmedi', en: 'side {{side}} is unchanged' },
  },

  open: {
    fileUnread: { tr: 'Bağlı çizim dosyası okunamadı.', en: 'The linked drawing file could not be read.' },
    noLibrary: { tr: 'Kütüphane ayarlı değil.', en: 'No library is set up.' },
    notOpen: {
      tr: '“{{title}}” açık değil; önce çizimi açın.',
      en: '“{{title}}” is not open; open the drawing first.',
    },
    drawing: { tr: 'Çizim', en: 'Drawing' },
    failed: { tr: 'Bağlı çizim açılamadı.', en: 'The linked drawing could not be opened.' },
    invalid: { tr: 'Çizim dosyası geçersiz.', en: 'The drawing file is not valid.' },
  },
});
