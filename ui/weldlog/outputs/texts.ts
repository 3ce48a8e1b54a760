import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  pdfSaved: { tr: 'PDF kaydedildi.', en: 'PDF saved.' },
  pdfFailed: { tr: 'PDF kaydedilemedi.', en: 'PDF could not be saved.' },
  saved: { tr: 'Dosya kaydedildi.', en: 'File saved.' },
  failed: { tr: 'Dosya kaydedilemedi.', en: 'The file could not be saved.' },
});
