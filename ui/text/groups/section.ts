import type { TextGroup } from '../textGroup.ts';

/** Pipes and rods, seen from their end. */
export const section = {
  tubeCircle: { tr: 'Daire', en: 'Circle' },
  tubeCircleQ: { tr: 'Daire 1/4', en: 'Circle 1/4' },
  tubeRect: { tr: 'Dikdörtgen', en: 'Rectangle' },
  tubeRectQ: { tr: 'Dikdörtgen 1/4', en: 'Rectangle 1/4' },
  tubeSquare: { tr: 'Kare', en: 'Square' },
  tubeSquareQ: { tr: 'Kare 1/4', en: 'Square 1/4' },
  tubeEllipse: { tr: 'Elips', en: 'Elliptical' },
  tubeEllipseQ: { tr: 'Elips 1/4', en: 'Elliptical 1/4' },
  rodCircle: { tr: 'Daire', en: 'Circle' },
  rodRebar: { tr: 'İnşaat demiri', en: 'Reinforcing bar' },
  rodRect: { tr: 'Dikdörtgen', en: 'Rectangle' },
  rodSquare: { tr: 'Kare', en: 'Square' },
  rodEllipse: { tr: 'Elips', en: 'Elliptical' },
} satisfies TextGroup;
