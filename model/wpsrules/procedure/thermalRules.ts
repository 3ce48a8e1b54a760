// Preheat and interpass temperature of each pass, and the heat treatment after welding.
import { type Citation, withDetail, workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import { QW406_1, QW406_3, QW407_1 } from '#model/qualification/asme/clauses.ts';
import { HUNDRED_F } from '#model/temperatures.ts';
import {
  C_INTERPASS,
  C_PREHEAT,
  C_PWHT,
  INTERPASS_INCREASE_MAX,
  PREHEAT_DECREASE_MAX,
  PWHT_TOLERANCE,
} from '../iso15614/clauses.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { type TemperatureTexts, temperatureFindings } from '../temperatureLimit.ts';
import { tdp, tp } from '../temperatureParams.ts';
import type { Messages, WpsRule } from '../wpsRule.ts';

/** In °C. ASME IX prints 100 °F (55 °C). */
const tolerance = ({ regime, imperial }: WpsRuleInput, iso: number): number =>
  regime === 'ISO' ? iso : imperial ? HUNDRED_F : 55;

/** "Preheat lower limit. Recorded minimum preheat … Pass 2: 40 °C." */
const limitCitation =
  (clause: Citation, limit: Bilingual, reason: (texts: TemperatureTexts, lang: Language) => string) =>
  (_row: unknown, texts: (lang: Language) => TemperatureTexts): Citation =>
    workedCitation(
      clause,
      limit,
      inBoth((lang) => reason(texts(lang), lang)),
      inBoth((lang) => {
        const { pass, value } = texts(lang);
        return `${lang === 'tr' ? 'Paso' : 'Pass'} ${pass}: ${value}`;
      }),
    );

const preheatRule: WpsRule = {
  id: 'preheat-low',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: C_PREHEAT, ASME: QW406_1 },
  check: (input, clause) =>
    temperatureFindings(input, {
      of: 'preheat',
      recorded: input.thermal?.preheatMin,
      tolerance: () => tolerance(input, PREHEAT_DECREASE_MAX),
      ruleIds: { error: 'preheat-low', warning: 'preheat-below-min' },
      citation: limitCitation(
        clause,
        { tr: 'Ön tav alt sınırı', en: 'Preheat lower limit' },
        ({ recorded, tolerance, limit }, lang) =>
          lang === 'tr'
            ? `Kayıtlı en düşük ön tav ${recorded} eksi ${tolerance} ile alt sınır ${limit}`
            : `Recorded minimum preheat ${recorded} minus ${tolerance} gives a lower limit of ${limit}`,
      ),
    }),
};

const interpassRule: WpsRule = {
  id: 'interpass-high',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: C_INTERPASS, ASME: QW406_3 },
  check: (input, clause) =>
    temperatureFindings(input, {
      of: 'interpass',
      recorded: input.thermal?.interpassMax,
      tolerance: () => tolerance(input, INTERPASS_INCREASE_MAX),
      ruleIds: { error: 'interpass-high', warning: 'interpass-above-max' },
      citation: limitCitation(
        clause,
        { tr: 'Pasolar arası sıcaklık üst sınırı', en: 'Interpass temperature upper limit' },
        ({ recorded, tolerance, limit }, lang) =>
          lang === 'tr'
            ? `Kayıtlı en yüksek değer ${recorded} artı ${tolerance} ile üst sınır ${limit}`
            : `Recorded maximum ${recorded} plus ${tolerance} gives an upper limit of ${limit}`,
      ),
    }),
};

const pwhtRule: WpsRule = {
  id: 'pwht-note',
  regimes: ['ISO', 'ASME'],
  citations: {
    ISO: C_PWHT,
    ASME: withDetail(
      QW407_1,
      "QW-407.1 · Kaynak sonrası ısıl işlem (PWHT) koşulunun değişmesi ayrı yeterlilik gerektirir. Koşullar: PWHT yok; alt dönüşüm sıcaklığının altında; üst dönüşüm sıcaklığının üstünde; üstünde ve ardından altında; iki dönüşüm sıcaklığı arasında. QW-407.2: sıcaklık ve süre aralığı, toplam sürenin en az %80'ini kapsamalıdır.",
      'QW-407.1 · A change of the post-weld heat treatment (PWHT) condition requires separate qualification. Conditions: no PWHT; below the lower transformation temperature; above the upper transformation temperature; above, then below; between the transformation temperatures. QW-407.2: the temperature and time range shall cover at least 80 % of the aggregate time.',
    ),
  },
  check: ({ regime, imperial, thermal }) => {
    const { applied, temperature } = thermal?.pwht ?? {};
    if (!applied) return [];
    return [
      {
        severity: 'info',
        field: 'thermal.pwht',
        params: () => ({
          ...tdp('tol', regime === 'ISO' ? PWHT_TOLERANCE : 25, imperial),
          ...(temperature === undefined ? NOT_STATED : tp('temperature', temperature, imperial)),
        }),
      },
    ];
  },
};
const NOT_STATED = { temperature_tr: 'sıcaklık belirtilmemiş', temperature_en: 'a temperature not stated' };

export const THERMAL_RULES: readonly WpsRule[] = [preheatRule, interpassRule, pwhtRule];

export const THERMAL_MESSAGES = {
  'preheat-low': {
    tr: "Paso {pass}: ön tav {value}, alt sınır {limit}'nin altında ve yeniden yeterlilik gerektirir. Alt sınır, kayıtlı en düşük ön tav {min} eksi {tol}'dir. Ön tavı en az {limit} yapın.",
    en: 'Pass {pass}: preheat {value} is below the lower limit of {limit} and requires requalification. The lower limit is the recorded minimum preheat {min} minus {tol}. Raise the preheat to at least {limit}.',
  },
  'preheat-below-min': {
    tr: "Paso {pass}: ön tav {value}, WPS'te belirtilen en düşük {min}'nin altında. Ön tavı en az {min} yapın.",
    en: 'Pass {pass}: preheat {value} is below the specified minimum of {min}. Raise the preheat to at least {min}.',
  },
  'interpass-high': {
    tr: "Paso {pass}: pasolar arası sıcaklık {value}, üst sınır {limit}'nin üstünde ve yeniden yeterlilik gerektirir. Üst sınır, kayıtlı en yüksek değer {max} artı {tol}'dir. Pasolar arası sıcaklığı en fazla {limit} tutun.",
    en: 'Pass {pass}: interpass temperature {value} is above the upper limit of {limit} and requires requalification. The upper limit is the recorded maximum {max} plus {tol}. Keep the interpass temperature at or below {limit}.',
  },
  'interpass-above-max': {
    tr: "Paso {pass}: pasolar arası sıcaklık {value}, WPS'te belirtilen en yüksek {max}'nin üstünde. Pasolar arası sıcaklığı en fazla {max} tutun.",
    en: 'Pass {pass}: interpass temperature {value} exceeds the specified maximum of {max}. Keep the interpass temperature at or below {max}.',
  },
  'pwht-note': {
    tr: 'Kaynak sonrası ısıl işlem (PWHT) uygulanıyor: {temperature}. PWHT eklemek veya kaldırmak yeni yeterlilik gerektirir. Tutma sıcaklığı toleransı ±{tol}.',
    en: 'Post-weld heat treatment (PWHT) is applied at {temperature}. Adding or deleting PWHT requires a new qualification. The holding temperature tolerance is ±{tol}.',
  },
} satisfies Messages;
