/*
 * Wording of the pipe and pressure tools in Turkish and English, one group for each, from which
 * the tool takes its own.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The entry all has a place for the size, so PipeTool calls it as a function with { nps }; the
 * name in the braces must match that member in both languages. The sentence on empty stresses
 * states a rule of the calculation and has to follow it.
 */
export const TEXTS = texts({
  pipe: {
    title: { tr: 'Boru ölçüleri (NPS / DN / schedule)', en: 'Pipe dimensions (NPS / DN / schedule)' },
    od: { tr: 'Dış çap OD', en: 'Outside dia. OD' },
    wall: { tr: 'Et kalınlığı', en: 'Wall thickness' },
    id: { tr: 'İç çap', en: 'Inside dia.' },
    circumference: { tr: 'Çevre π·OD', en: 'Circumference π·OD' },
    mass: { tr: 'Birim kütle', en: 'Mass' },
    missing: { tr: 'Bu NPS için seçili schedule yok.', en: 'Schedule not available for this NPS.' },
    all: { tr: "NPS {{nps}}″ — tüm schedule'lar", en: 'NPS {{nps}}″ — all schedules' },
  },
  pressure: {
    title: { tr: 'Basınç testi', en: 'Pressure test' },
    stresses: {
      tr: 'Gerilmeler boş bırakılırsa oran 1 alınır (test ve tasarım sıcaklığında aynı izin verilen gerilme).',
      en: 'If stresses are left empty the ratio is 1 (same allowable stress at test and design temperature).',
    },
    test: { tr: 'En düşük test basıncı', en: 'Minimum test pressure' },
    factor: { tr: 'Katsayı', en: 'Factor' },
    ratio: { tr: 'Gerilme oranı', en: 'Stress ratio' },
    missing: { tr: 'Tasarım basıncını girin.', en: 'Enter the design pressure.' },
  },
});
