import { texts } from '#ui/text/texts.ts';

/** Texts of the record on paper, beside what the screen says too. */
export const REPORT_TEXTS = texts({
  title: { tr: 'PQR saha kaydı', en: 'PQR field record' },
  totalTime: { tr: 'Toplam ark süresi', en: 'Total arc time' },
  heatRange: { tr: 'Isı girdisi aralığı', en: 'Heat input range' },
  manual: { tr: 'elle', en: 'manual' },
  signWelder: { tr: 'Kaynakçı', en: 'Welder' },
  signExaminer: { tr: 'Gözetmen / Muayene', en: 'Examiner / Inspector' },
  signDate: { tr: 'Tarih / İmza', en: 'Date / Signature' },
  generated: { tr: 'Trivane ile oluşturuldu', en: 'Generated with Trivane' },
});
