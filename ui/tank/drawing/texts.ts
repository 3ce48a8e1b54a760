/*
 * Holds the words of the tank drawings in Turkish and English, and derives from them the type that
 * the drawing code asks for. The drawing code receives the texts as an argument, so it needn't
 * know which language is in use.
 */
import { type InUse, texts } from '#ui/text/texts.ts';

/**
 * A name in double braces is filled in by the caller and has to be the same in both languages.
 * With codes V1-02 × H1, junction gives T-kesişim V1-02 × H1 in Turkish.
 */
export const TEXTS = texts({
  shell: { tr: 'Gövde açınımı', en: 'Shell development' },
  bottom: { tr: 'Taban planı', en: 'Bottom plan' },
  roof: { tr: 'Çatı planı', en: 'Roof plan' },
  fitShell: { tr: 'Sığdır (1:1 oran)', en: 'Fit (1:1 aspect)' },
  inside: {
    tr: 'İçten bakış · 0° = Kuzey, saat yönü · 1:1 oran',
    en: 'Inside view · 0° = North, clockwise · 1:1 aspect',
  },
  gap: { tr: 'eksik', en: 'gap' },
  gapOf: { tr: 'kapama eksik {{length}} mm', en: 'closure missing {{length}} mm' },
  fitup: { tr: 'montajda', en: 'fit-up' },
  planned: { tr: 'planlı', en: 'planned' },
  elevation: { tr: 'kot', en: 'el.' },
  bySeam: { tr: 'dikişe göre', en: 'by seam' },
  moveOpening: { tr: 'sürükleyerek taşı, çift tık: düzenle', en: 'drag to move, double-click: edit' },
  openingHint: {
    tr: 'Sürükleyerek taşı (Shift: 1° / 50 mm) · çift tık: düzenle',
    en: 'Drag to move (Shift: 1° / 50 mm) · double-click: edit',
  },
  junction: { tr: 'T-kesişim {{codes}}', en: 'T-junction {{codes}}' },
  junctionHint: {
    tr: 'T-kesişim {{codes}} — tık: kesişim menüsü (T-kesişim RT ekle)',
    en: 'T-junction {{codes}} — click: junction menu (add T-junction RT)',
  },
  annularOnly: {
    tr: 'Yalnız annular modu — taban plakaları modellenmedi',
    en: 'Annular-only mode — bottom plates not modelled',
  },
  critical: { tr: 'kritik bölge (API 653 3.10)', en: 'critical zone (API 653 3.10)' },
  north: { tr: '0° K', en: '0° N' },
});
export type Texts = InUse<typeof TEXTS>;
