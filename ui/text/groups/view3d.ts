/*
 * Gives the wording of the 3D view: the engine's switch, the styles, the camera and the reasons
 * why there is nothing to see. These reasons are kept apart: the engine is off (`text`), the
 * device has no WebGL (`noWebgl`), or the drawing has no parts to show (`empty`).
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * `text` speaks of a button below it, so it depends on where the screen puts `enable`.
 */
export const view3d = {
  title: { tr: '3D görünüm', en: '3D view' },
  text: {
    tr: '3D motoru kapalı. Açmak için aşağıdaki düğmeyi kullan. Esc ile geri dönebilirsin.',
    en: 'The 3D engine is off. Use the button below to turn it on. Press Esc to go back.',
  },
  noWebgl: {
    tr: 'Bu cihazda WebGL kullanılamıyor; 3D önizleme gösterilemiyor.',
    en: 'WebGL is not available on this device; the 3D preview cannot be shown.',
  },
  enable: { tr: '3D motorunu aç', en: 'Turn 3D engine on' },
  disable: { tr: '3D motorunu kapat', en: 'Turn 3D engine off' },
  empty: { tr: 'Çizimde 3D önizlenecek parça yok.', en: 'There are no parts to preview in 3D.' },
  style: { tr: '3D stili', en: '3D style' },
  gray: { tr: 'Gri', en: 'Gray' },
  paper: { tr: 'Kağıt', en: 'Paper' },
  blue: { tr: 'Mavi', en: 'Blue' },
  white: { tr: 'Beyaz', en: 'White' },
  angled: { tr: 'Açılı', en: 'Angled' },
  fit: { tr: 'Sığdır', en: 'Fit' },
  hint: {
    tr: 'Sürükle: döndür · Tekerlek: yakınlaştır · Sağ tuş / Shift: kaydır',
    en: 'Drag: orbit · Wheel: zoom · Right button / Shift: pan',
  },
} satisfies TextGroup;
