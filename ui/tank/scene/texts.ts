/*
 * Holds the Turkish and English wording of the 3D view: its buttons and their tips, the messages
 * about the saved picture, and the notes shown to the user.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The keys under `views` are those of `VIEWS` in tankOrbit.ts, so a pose added there needs a name
 * here as well. `savePicture` reads `pngSaved` and `pngFailed`. The note describes the gestures in
 * words, so it has to be changed by hand in both languages when a gesture changes.
 */
export const TEXTS = texts({
  label: { tr: '3B model', en: '3D model' },
  views: {
    N: { tr: 'Kuzey', en: 'North' },
    E: { tr: 'Doğu', en: 'East' },
    S: { tr: 'Güney', en: 'South' },
    W: { tr: 'Batı', en: 'West' },
    top: { tr: 'Üstten', en: 'Top' },
    bottom: { tr: 'Alttan', en: 'Bottom' },
    iso: { tr: 'İzometrik', en: 'Isometric' },
  },
  fit: { tr: 'Sığdır', en: 'Fit' },
  fitTip: { tr: 'Tankı görünüme sığdır', en: 'Fit the tank to the view' },
  cut: { tr: 'Kesit (içten bakış)', en: 'Cut-away (inside view)' },
  cutTip: {
    tr: 'Kesit: kameraya bakan yarıyı gizle — içten bakış',
    en: 'Cut-away: hide the near half — inside view',
  },
  flats: { tr: 'Taban', en: 'Bottom' },
  labels: { tr: 'Etiketler', en: 'Labels' },
  pngTip: { tr: 'PNG olarak kaydet', en: 'Save as PNG' },
  pngSaved: { tr: 'PNG kaydedildi.', en: 'PNG saved.' },
  pngFailed: { tr: 'PNG kaydedilemedi.', en: 'PNG could not be saved.' },
  note: {
    tr: 'Sürükle: döndür · orta / sağ tuş veya Shift + sürükle: kaydır · tekerlek: imlece yakınlaştır · çift tık: odaklan · tık: Weld Log çekmecesi · 0° = Kuzey, üstten saat yönü',
    en: 'Drag: orbit · middle / right button or Shift + drag: pan · wheel: zoom to cursor · double-click: focus · click: Weld Log drawer · 0° = North, clockwise from above',
  },
  noWebgl: {
    tr: '3B görünüm için WebGL kullanılamıyor.',
    en: 'WebGL is not available for the 3D view.',
  },
});
