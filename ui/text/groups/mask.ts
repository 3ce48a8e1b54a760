/*
 * Gives the wording for masks, which hide an area of the drawing or, when inverted, show only that
 * area. The hints only describe the keys and the mouse; a change in how these work has to be
 * repeated here in both languages.
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * Backspace stands in both hints with different effects: it removes the last point while drawing,
 * but the whole mask while editing.
 */
export const mask = {
  add: { tr: 'Maske ekle', en: 'Add mask' },
  edit: { tr: 'Maskeyi düzenle', en: 'Edit mask' },
  redraw: { tr: 'Maskeyi yeniden çiz', en: 'Redraw mask' },
  invert: { tr: 'Ters çevir (yalnızca içi görünsün)', en: 'Invert (show only the inside)' },
  uninvert: { tr: 'Ters çevirmeyi kaldır', en: 'Remove inversion' },
  delete: { tr: 'Maskeyi sil', en: 'Delete mask' },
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
