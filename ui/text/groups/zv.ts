/*
 * Gives the wording for how a weld runs along its joint in depth (z): over the full length, as a
 * short piece, in intermittent pieces or as spots. It also covers the camera views, the warnings
 * about a weld that doesn't fit its joint, and the link between a pass and its weld symbols. The
 * texts only report; lengths, clipping and links are worked out by the code that asks for them and
 * passes in the values.
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * In `required`, n pieces of length l have only n − 1 gaps e between them: n = 3, l = 50, e = 100
 * need 3·50 + 2·100 = 350, which is shown beside the joint length `{{L}}`. In `pointsHint`, "10,
 * 35, 60" gives three spots, and an empty field leaves them to count and pitch. `symbolHow` quotes
 * the button text of `bind`, so the two change together in each language. `symbolBound` tells of
 * symbols that were only attached, `symbolBoundDone` of symbols that were also written to.
 */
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
  pView: { tr: 'Görünüş', en: 'View' },
  camHint: {
    tr: 'Numpad 1 ön · 3 sağ · 7 üst (Ctrl: arka / sol / alt) · 5 orto/persp · 0 izometrik',
    en: 'Numpad 1 front · 3 right · 7 top (Ctrl: back / left / bottom) · 5 ortho/persp · 0 isometric',
  },
  cam_front: { tr: 'Ön', en: 'Front' },
  cam_back: { tr: 'Arka', en: 'Back' },
  cam_top: { tr: 'Üst', en: 'Top' },
  cam_bottom: { tr: 'Alt', en: 'Bottom' },
  cam_left: { tr: 'Sol', en: 'Left' },
  cam_right: { tr: 'Sağ', en: 'Right' },
  cam_iso: { tr: 'İzo', en: 'Iso' },
  ortho: { tr: 'Orto', en: 'Ortho' },
  labels: { tr: 'Ölçüler', en: 'Labels' },
  depth: { tr: 'Derinlik', en: 'Depth' },

  extent: { tr: 'Kaynak boyu (z)', en: 'Weld length (z)' },
  selWelds: { tr: '{{n}} kaynak seçili', en: '{{n}} welds selected' },
  kind: {
    full: { tr: 'Tam boy', en: 'Full' },
    segment: { tr: 'Kısa', en: 'Short' },
    intermittent: { tr: 'Aralıklı', en: 'Intermittent' },
    spot: { tr: 'Punta', en: 'Spot' },
  },
  n: { tr: 'Adet n', en: 'Count n' },
  l: { tr: 'Boy l', en: 'Length l' },
  e: { tr: 'Aralık e', en: 'Spacing e' },
  pitch: { tr: 'Adım', en: 'Pitch' },
  size: { tr: 'Nokta boyu ⌀', en: 'Spot size ⌀' },
  points: { tr: 'Nokta konumları', en: 'Spot positions' },
  pointsHint: {
    tr: 'Virgülle: 10, 35, 60 (boş = n ve adım)',
    en: 'Comma separated: 10, 35, 60 (empty = n and pitch)',
  },
  pattern: {
    title: { tr: 'Düzen', en: 'Pattern' },
    chain: { tr: 'Zincir', en: 'Chain' },
    staggered: { tr: 'Şaşırtmalı', en: 'Staggered' },
  },
  alt: {
    title: { tr: 'Karşı taraf', en: 'Opposite side' },
    auto: { tr: 'Otomatik', en: 'Auto' },
    yes: { tr: 'Kaydır', en: 'Shift' },
    no: { tr: 'Kaydırma', en: 'No shift' },
  },
  base: { tr: 'Birleşim aralığı {{a}} – {{b}}', en: 'Joint range {{a}} – {{b}}' },
  warning: {
    tooLong: {
      tr: 'Kaynak birleşim boyunu aşıyor; fazlası kırpıldı.',
      en: 'Weld exceeds the joint length; the excess is clipped.',
    },
    clipped: {
      tr: 'Kaynağın bir kısmı birleşim boyu dışında; kırpıldı.',
      en: 'Part of the weld lies outside the joint length; clipped.',
    },
    empty: { tr: 'Bu aralıkta kaynak kalmıyor.', en: 'No weld remains in this range.' },
  },
  linked: {
    tr: 'Bu pasoya bağlı {{n}} kaynak sembolü var',
    en: '{{n}} weld symbol(s) attached to this pass',
  },
  nearby: {
    tr: 'Yakında {{n}} sembol var, ama bu pasoya bağlı değil',
    en: '{{n}} symbol(s) nearby, not attached to this pass',
  },
  bind: { tr: 'Pasoya bağla', en: 'Attach to pass' },
  symbolHow: {
    tr: 'Bağlı sembol yok. Sembolün ok ucunu pasonun üzerine sürükleyin ya da sembolü bu pasoyla birlikte seçip (Shift+tık) “Pasoya bağla”ya basın.',
    en: 'No attached symbol. Drag the symbol’s arrow tip onto the pass, or select the symbol together with this pass (Shift+click) and press “Attach to pass”.',
  },
  symbol: { tr: 'Sembole yaz: {{label}}', en: 'Write to symbol: {{label}}' },
  symbolDone: { tr: '{{n}} kaynak sembolüne yazıldı', en: 'Written to {{n}} weld symbol(s)' },
  symbolBound: { tr: '{{n}} sembol pasoya bağlandı', en: '{{n}} symbol(s) attached to the pass' },
  symbolBoundDone: {
    tr: '{{n}} sembol pasoya bağlandı ve yazıldı',
    en: '{{n}} symbol(s) attached and updated',
  },
} satisfies TextGroup;
