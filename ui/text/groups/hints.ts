import type { TextGroup } from '../textGroup.ts';

/** How the active tool works. */
export const hints = {
  dimension: {
    tr: 'Kenar/yay seç, boş yere tıkla (boşta iki nokta: serbest ölçü) · Yaz: etiket · Tab: sembolik/ölçülen · Enter: yerleştir · Backspace, Esc: geri',
    en: 'Pick edges or arcs, click empty space (two empty points: free dimension) · Type: label · Tab: symbolic/measured · Enter: place · Backspace, Esc: back',
  },
  annotation: {
    tr: 'Kaynağa, kenara veya noktaya tıkla, sonra metni yerleştir · Yaz: metni değiştir · Esc: geri',
    en: 'Click a weld, an edge or a point, then place the text · Type: replace the text · Esc: back',
  },
  text: {
    tr: 'Tek satır için tıkla, kutu için sürükle.',
    en: 'Click for one line, drag for a box.',
  },
  weld: {
    tr: 'Okun gösterdiği yere tıkla, sembol için tekrar tıkla; değişiklikler anında uygulanır · Esc: geri',
    en: 'Click where the arrow should point, click again for the symbol; changes apply at once · Esc: back',
  },
  pass: {
    tr: 'Pasonun üst çizgisini kaynak ağzı veya paso kenarından kenarına çek, alt tarafı kendiliğinden doldurulur. Backspace: son pasoyu sil. Enter veya Esc: bitir.',
    en: 'Draw only the top line of the pass from edge to edge and the area below it is filled automatically. Backspace: remove last pass. Enter or Esc: finish.',
  },
  autopass: {
    tr: 'Bölgenin köşelerine tıkla, sonra katman başına paso sayılarını yaz.',
    en: 'Click the corners of the region, then enter the number of passes per layer.',
  },
  freeform: {
    tr: 'Köşelere tıkla. İlk noktaya tıkla veya Enter: kapat. Backspace: son noktayı sil. A veya Alt+tık: yay. Esc: bitir/iptal. Sonra köşeleri sürükle, kenara tıklayıp böl/eğ/gizle/kırık yap.',
    en: 'Click the corners. Click the first point or Enter: close. Backspace: remove last point. A or Alt+click: arc. Esc: finish/cancel. Then drag vertices, click an edge to split/bend/hide/break it.',
  },
  snapshot: {
    tr: 'Kaydedilecek bölgeyi sürükle · Enter: tüm çizim · Boşluk+sürükle: taşı · Esc: iptal',
    en: 'Drag the area to save · Enter: whole drawing · Space+drag: move · Esc: cancel',
  },
  snapshot3d: {
    tr: 'Kaydedilecek bölgeyi sürükle · Boşluk+sürükle: taşı · Esc: iptal',
    en: 'Drag the area to save · Space+drag: move · Esc: cancel',
  },
  field: {
    tr: 'Boşluk: etkin pasonun kronometresini başlat/durdur · Enter: hücreyi onayla · Esc: geri',
    en: 'Space: start/stop the active pass timer · Enter: commit cell · Esc: back',
  },
} satisfies TextGroup;
