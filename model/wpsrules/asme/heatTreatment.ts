// ASME IX: heat before, between and after the passes of a qualified procedure.
import { workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { QW407_1 } from '#model/qualification/asme/clauses.ts';
import type { Cited } from '#model/qualification/citedRange.ts';

/** Postweld heat treatment, in relation to the transformation temperatures of the steel. */
export const PWHT_NAMES = {
  none: { tr: 'PWHT yok', en: 'no PWHT' },
  'below-lower': { tr: 'alt dönüşüm sıcaklığının altında', en: 'below the lower transformation temperature' },
  'above-upper': { tr: 'üst dönüşüm sıcaklığının üstünde', en: 'above the upper transformation temperature' },
  'above-upper-then-below': {
    tr: 'üst dönüşümün üstünde, ardından alt dönüşümün altında',
    en: 'above the upper, then below the lower transformation temperature',
  },
  between: { tr: 'iki dönüşüm sıcaklığı arasında', en: 'between the transformation temperatures' },
  'specified-range': { tr: 'belirtilen sıcaklık aralığında', en: 'within a specified temperature range' },
} satisfies Record<string, Bilingual>;
export type PwhtCondition = keyof typeof PWHT_NAMES;

export interface PwhtComparison extends Cited {
  ok: boolean;
}

export function qw407Pwht(qualified: PwhtCondition, production: PwhtCondition): PwhtComparison {
  const ok = qualified === production;
  return {
    ok,
    citation: () => {
      const [tested, welded] = [PWHT_NAMES[qualified], PWHT_NAMES[production]];
      return workedCitation(
        QW407_1,
        { tr: `Yeterlilikteki PWHT koşulu: ${tested.tr}`, en: `Qualified PWHT condition: ${tested.en}` },
        { tr: `Üretimdeki koşul: ${welded.tr}`, en: `Production condition: ${welded.en}` },
        ok
          ? { tr: 'Koşul aynı, yeterlilik geçerli', en: 'Same condition, the qualification applies' }
          : { tr: 'Koşul farklı, ayrı yeterlilik gerekir', en: 'Different condition, separate qualification required' },
      );
    },
  };
}
