import { texts } from '#ui/text/texts.ts';

/** Texts of the maps that fill the whole window. */
export const TEXTS = texts({
  label: { tr: 'Tank haritası — tam ekran', en: 'Tank map — full screen' },
  view: { tr: 'Görünüm', en: 'View' },
  views: {
    shell: { tr: 'Gövde', en: 'Shell' },
    bottom: { tr: 'Taban', en: 'Bottom' },
    both: { tr: 'İkisi', en: 'Both' },
    '3d': { tr: '3B', en: '3D' },
  },
  states: { tr: 'Durum süzgeci', en: 'Status filter' },
  allStates: { tr: 'Tüm durumlar', en: 'All states' },
  kinds: { tr: 'NDT türü süzgeci', en: 'NDT kind filter' },
  allKinds: { tr: 'Tüm RT işaretleri', en: 'All RT marks' },
  find: { tr: 'Kod ara', en: 'Find code' },
  findHint: { tr: 'Kod ara (V1-03, H1-06, T2-04)…', en: 'Find code (V1-03, H1-06, T2-04)…' },
  notFound: { tr: '"{{typed}}" bulunamadı.', en: '"{{typed}}" not found.' },
  alerts: { tr: 'Uyarılar — sayfada göster', en: 'Alerts — show on page' },
  panel: { tr: 'Panel', en: 'Panel' },
  panelTip: { tr: 'İlerleme ve NDT kural planı paneli', en: 'Progress and NDT rule plan panel' },
  screen: {
    tr: 'Pencereyi ekranı kaplayacak şekilde büyüt (işletim sistemi tam ekranı)',
    en: 'Make the window fill the screen (OS full screen)',
  },
  exit: { tr: 'Çık', en: 'Exit' },
  exitTip: { tr: 'Tam ekrandan çık (Esc)', en: 'Exit full screen (Esc)' },
});
