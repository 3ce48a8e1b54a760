import type { TextGroup } from '../textGroup.ts';

export const zv = {
  required: {
    tr: 'Gereken n·l + (n−1)·e = {{req}} · birleşim boyu {{L}}',
    en: 'Required n·l + (n−1)·e = {{req}} · joint length {{L}}',
  },
  length3d: { tr: 'Boy (3D)', en: 'Length (3D)' },
  start: { tr: 'Başlangıç', en: 'Start' },
  lengthHint: {
    tr: 'Boy ve başlangıç boy (z) yönündedir; boş bırakılırsa belge derinliği ({{d}}) kullanılır.',
    en: 'Length and start run along z; leave empty to use the document depth ({{d}}).',
  },
} satisfies TextGroup;
