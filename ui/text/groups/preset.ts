import type { TextGroup } from '../textGroup.ts';

/** Single parts. */
export const preset = {
  plate: { tr: 'Plaka', en: 'Plate' },
  plateBreak: { tr: 'Plaka, kırık çizgili', en: 'Plate, break line' },
  plateVRight: { tr: 'Plaka, sağda V ağız', en: 'Plate, V groove right' },
  plateVLeft: { tr: 'Plaka, solda V ağız', en: 'Plate, V groove left' },
  tube60: { tr: 'Boru ⌀60×5', en: 'Tube ⌀60×5' },
  tube114: { tr: 'Boru ⌀114×6.3', en: 'Tube ⌀114×6.3' },
  rod16: { tr: 'Çubuk ⌀16', en: 'Rod ⌀16' },
  rod25: { tr: 'Çubuk ⌀25', en: 'Rod ⌀25' },
} satisfies TextGroup;
