import type { TextGroup } from '../textGroup.ts';

/** Outlines drawn corner by corner. */
export const freeform = {
  title: { tr: 'Serbest çizim', en: 'Freeform' },
  tip: {
    tr: 'Tıkla: köşe · İlk noktaya tıkla veya Enter: bitir · Backspace: geri al · A veya Alt+tık: yay · Esc',
    en: 'Click: vertex · Click first point or Enter: finish · Backspace: undo · A or Alt+click: arc · Esc',
  },
  arcMode: { tr: 'Yay modu', en: 'Arc mode' },
  invalid: {
    tr: 'Şekil kendini kesiyor veya 3 köşeden az; düzeltin.',
    en: 'The shape intersects itself or has fewer than 3 vertices.',
  },
  fewest: { tr: 'En az 3 köşe kalmalı.', en: 'At least 3 vertices must remain.' },
  vertices: { tr: '{{n}} köşe', en: '{{n}} vertices' },
  edge: { tr: 'Kenar {{name}}', en: 'Edge {{name}}' },
  vertex: { tr: 'Köşe {{n}}', en: 'Vertex {{n}}' },
  previous: { tr: 'Önceki kenar', en: 'Previous edge' },
  next: { tr: 'Sonraki kenar', en: 'Next edge' },
  deleteVertex: { tr: 'Köşeyi sil', en: 'Delete vertex' },
  pick: {
    tr: 'Düzenlemek için bir kenara veya köşeye tıklayın.',
    en: 'Click an edge or a vertex to edit it.',
  },
  kind: {
    line: { tr: 'Düz', en: 'Straight' },
    arc: { tr: 'Yay', en: 'Arc' },
    hidden: { tr: 'Gizli', en: 'Hidden' },
    break: { tr: 'Kırık', en: 'Break' },
  },
  split: { tr: 'Böl', en: 'Split' },
  flipArc: { tr: 'Yayı ters çevir', en: 'Flip arc' },
} satisfies TextGroup;
