import type { TextGroup } from '../textGroup.ts';

export const mask = {
  hint_draw: {
    tr: 'Gizlenecek bölgenin köşelerine tıkla · Enter: kapat · Backspace: son noktayı sil · Esc: iptal',
    en: 'Click the corners of the area to hide · Enter: close · Backspace: remove last point · Esc: cancel',
  },
  hint_edit: {
    tr: 'Köşeleri sürükle · Backspace: maskeyi sil · Esc / Enter: bitir',
    en: 'Drag the corners · Backspace: delete mask · Esc / Enter: done',
  },
  tooFew: { tr: 'Maske için en az 3 köşe gerekir.', en: 'A mask needs at least 3 corners.' },
} satisfies TextGroup;
