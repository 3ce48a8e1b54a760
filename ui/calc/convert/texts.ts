/*
 * Supplies the Turkish and English wording for the hardness and unit converters.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The range HV 107–940 in `hardness.outside` is plain text that doesn't follow the conversion
 * table, so a change to that table must be repeated here in both languages. The same goes for the
 * limits quoted in `hardness.limits`.
 */
export const TEXTS = texts({
  hardness: {
    title: { tr: 'Sertlik dönüştürme', en: 'Hardness conversion' },
    limits: {
      tr: 'Tipik kabul sınırları: ISO 15614-1 Tablo 2 — grup 1–3 kaynak/ITAB en fazla 380 HV10 (PWHT yok); NACE MR0175 / ISO 15156: 250 HV10 (22 HRC).',
      en: 'Typical limits: ISO 15614-1 Table 2 — groups 1–3 weld/HAZ max 380 HV10 (no PWHT); NACE MR0175 / ISO 15156: 250 HV10 (22 HRC).',
    },
    strength: { tr: 'Çekme dayanımı ≈', en: 'Tensile strength ≈' },
    outside: { tr: 'Değer tablo aralığı dışında (HV 107–940).', en: 'Value outside the table range (HV 107–940).' },
  },
  units: {
    title: { tr: 'Birim dönüştürücü', en: 'Unit converter' },
    fraction: { tr: 'Kesirli inç (1/16)', en: 'Fractional inch (1/16)' },
  },
  inches: { tr: 'Kesirli inç → mm', en: 'Fractional inch → mm' },
  fillet: { tr: 'Köşe kaynağı: boğaz a ↔ bacak z', en: 'Fillet weld: throat a ↔ leg z' },
});
