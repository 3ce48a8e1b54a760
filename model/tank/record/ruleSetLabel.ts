/*
 * Puts together a heading from the chosen standard with its edition and, when API 653 is enabled,
 * the kind of repair. Each part picks its Turkish or English wording by the language passed down,
 * Turkish when the caller gives none.
 */
import type { Language } from '#model/language.ts';
import type { TankDefinition } from './tank.ts';

/** The standards by which the tank is examined, in one line. */
export function ruleSetLabel(tank: TankDefinition, lang: Language = 'tr'): string {
  // `enabled` decides alone: a tank with only `reconstructed` set gets no API 653 part.
  const repair = tank.api653?.enabled ? ` + API 653 5th Ed. Add. 2 (2020) ${repairOf(tank, lang)}` : '';
  return `${standardOf(tank, lang)}${repair}`;
}

function standardOf({ standard, en14015, api620 }: TankDefinition, lang: Language): string {
  const inLang = (tr: string, en: string) => (lang === 'tr' ? tr : en);
  switch (standard) {
    case 'API650':
      return `API 650, 14th Ed. (2025) — ${inLang('Bölüm 8.1', 'Section 8.1')}`;
    case 'EN14015': {
      const strong = en14015?.yield === 'ge355' ? inLang(', akma ≥ 355', ', yield ≥ 355') : '';
      // Stainless wins over the yield class, so a stainless tank with `ge355` reads ", stainless"
      // and the yield isn't mentioned.
      const steel = en14015?.material === 'stainless' ? inLang(', paslanmaz', ', stainless') : strong;
      return `EN 14015:2004 — ${inLang('19.4 Tablo 29–31', '19.4 Tables 29–31')}${steel}`;
    }
    case 'API620': {
      const share = api620?.efficiency === 'full' ? inLang('tam radyografi', 'full radiography') : 'spot';
      const shape = inLang('(silindirik gövde)', '(cylindrical shell)');
      return `API 620, 12th Ed. (2013) Add. 3 (2021) — 7.17, ${share} ${shape}`;
    }
  }
}

function repairOf({ api653 }: TankDefinition, lang: Language): string {
  const rebuilt = api653?.reconstructed ? (lang === 'tr' ? ', yeniden kurulan' : ', reconstructed') : '';
  return `${lang === 'tr' ? 'onarım / tadilat' : 'repair / alteration'}${rebuilt}`;
}
