import type { TextGroup } from '../textGroup.ts';

export const view3d = {
  gray: { tr: 'Gri', en: 'Gray' },
  paper: { tr: 'Kağıt', en: 'Paper' },
  blue: { tr: 'Mavi', en: 'Blue' },
  white: { tr: 'Beyaz', en: 'White' },
} satisfies TextGroup;
