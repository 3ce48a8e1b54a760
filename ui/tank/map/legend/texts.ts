/*
 * Holds the Turkish and English wording of the map legend.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * An entry with a slot is called with its values: `text.spots({ count: 12 })` reads "(spots total
 * 12)" in English. An entry without slots is used as it is. A slot needs the same name in both
 * languages, or one of them would be left unfilled.
 */
export const TEXTS = texts({
  title: { tr: 'Lejand', en: 'Legend' },
  tip: { tr: 'Lejand (kayan panel)', en: 'Legend (floating panel)' },
  close: { tr: 'Kapat', en: 'Close' },
  closure: {
    tr: 'Kapama (make-up) plakası — gerçek boy, kod soneki {{suffix}}',
    en: 'Closure (make-up) plate — true length, code suffix {{suffix}}',
  },
  clash: { tr: 'Kod çakışması', en: 'Code clash' },
  planned: {
    tr: 'Planlı kuşak (henüz montajda değil) — tasarım 1:1 görünür',
    en: 'Planned course (not in fit-up) — design shown 1:1',
  },
  fitup: { tr: 'Montajda (fit-up)', en: 'In fit-up' },
  spot: { tr: 'RT spot — {{state}}', en: 'RT spot — {{state}}' },
  spots: { tr: '(spot toplam {{count}})', en: '(spots total {{count}})' },
  junction: {
    tr: 'T-kesişim filmi — yerel, haç biçimli (yatay ±h, düşey v)',
    en: 'T-junction film — local, cross-shaped (horizontal ±h, vertical v)',
  },
  full: {
    tr: 'Tam boy RT — dikişin / segmentin tamamı (açık seçim)',
    en: 'Full-length RT — whole seam / segment (explicit choice)',
  },
  extra: {
    tr: 'Ek spot (red sonrası, iki yana)',
    en: 'Additional spot (after reject, both sides)',
  },
});
