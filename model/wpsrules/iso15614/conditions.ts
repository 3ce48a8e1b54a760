// ISO 15614-1, clause 8.4: the positions, currents and heat inputs that a procedure test covers.
import { workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import type { Cited } from '#model/qualification/citedRange.ts';
import { isoPos } from '#model/qualification/codes/positionNames.ts';
import { rangeText } from '#model/qualification/rangeText.ts';
import { numText } from '#model/rounding.ts';
import type { Polarity } from '#model/wps/processes.ts';
import type { NumberRange } from '#model/wps/typedNumbers.ts';
import { C_CURRENT, C_HEAT, C_POSITIONS } from './clauses.ts';

/** Each needs a test piece of its own. */
export const DOWNHILL_POSITIONS: readonly string[] = ['PG', 'PJ', 'J-L045'];

/**
 * An empty list has two meanings, so read `all` first: with `all` true it means no restriction,
 * with `all` false that no test position was given.
 */
export interface PositionCoverage extends Cited {
  /** Every position but the vertical-down ones. */
  all: boolean;
  /** The covered codes, when not all are. */
  positions: readonly string[];
}

/**
 * The code is compared in trimmed capitals, so ' pg ' counts as PG. Without requirements a blank
 * position still covers all, because the clause then accepts a test in any position.
 */
export function positionsQualified(testPosition: string, impactOrHardness: boolean): PositionCoverage {
  const code = testPosition.trim().toUpperCase();
  const isDownhill = DOWNHILL_POSITIONS.includes(code);
  // Either condition alone ends the wide coverage: PF with hardness limits covers PF, and PG
  // without any requirement covers PG.
  const all = !impactOrHardness && !isDownhill;
  return {
    all,
    positions: all || code === '' ? [] : [code],
    // Built on demand, from the values settled above, so the text can't disagree with the result.
    citation: () => {
      const { tr, en } = inBoth((lang) => isoPos(code, lang));
      if (all)
        return workedCitation(
          C_POSITIONS,
          { tr: 'Darbe ve sertlik şartı yok', en: 'No impact or hardness requirement' },
          {
            tr: `${tr} testi, düşey aşağı pozisyonlar (PG, PJ, J-L045) dışındaki tüm pozisyonları kapsar`,
            en: `A test in ${en} qualifies all positions except the vertical-down positions (PG, PJ, J-L045)`,
          },
        );
      // With `all` false and no requirement, a vertical-down position is the one case left here.
      if (!impactOrHardness)
        return workedCitation(
          C_POSITIONS,
          { tr: 'Düşey aşağı test pozisyonu', en: 'Vertical-down test position' },
          {
            tr: `${tr} yalnızca kendi pozisyonunu kapsar ve ayrı test parçası ister`,
            en: `${en} qualifies only its own position and needs a separate test piece`,
          },
        );
      // PG with requirements ends here too, and gets the reason of the requirements instead of the
      // vertical-down one.
      return workedCitation(
        C_POSITIONS,
        { tr: 'Darbe veya sertlik şartı var', en: 'Impact or hardness requirements apply' },
        { tr: `Kapsam yalnızca test pozisyonu ${tr}`, en: `Only the test position ${en} is qualified` },
        {
          tr: 'Tüm pozisyonları kapsamak için en yüksek ve en düşük ısı girdili pozisyonlarda iki test parçası gerekir',
          en: 'To qualify all positions, two test pieces in the highest and lowest heat input positions are needed',
        },
      );
    },
  };
}

/**
 * Whether the tested current covers that of a row, by the number of the process. One of several tested polarities is
 * enough.
 */
export function currentTypeCovered(
  process: string,
  tested: readonly Polarity[],
  production: Polarity,
  impactRequired: boolean,
): Cited & { covered: boolean } {
  // Stays a string, since it is compared with '111' below. Trimming lets a typed ' 111 ' match.
  const number = process.trim();
  // An AC test with 111 covers DC+ as long as no impact is required. With 141 it does not, and an
  // empty list of tested polarities covers nothing.
  const covered = tested.includes(production) || (number === '111' && tested.includes('AC') && !impactRequired);
  return {
    covered,
    citation: () => {
      const current = tested.join(' / ');
      const impact = impactRequired ? { tr: ', darbe şartı var', en: ', impact required' } : { tr: '', en: '' };
      return workedCitation(
        C_CURRENT,
        {
          tr: `Proses ${number}, testte ${current}, üretimde ${production}${impact.tr}`,
          en: `Process ${number}, ${current} in the test, ${production} in production${impact.en}`,
        },
        {
          tr: `Üretimdeki akım türü ve polarite ${covered ? 'kapsanır' : 'kapsanmaz'}`,
          en: `The production current type and polarity are ${covered ? 'covered' : 'not covered'}`,
        },
      );
    },
  };
}

interface HeatConditions {
  level: 1 | 2;
  /** Impact properties are required. */
  impact: boolean;
  /** Hardness limits apply. */
  hardness: boolean;
  /**
   * A label for the text. Nothing is converted, so the tested values must already be in this unit.
   */
  unit: 'kJ/mm' | 'kJ/in';
}

export interface HeatInputLimits extends Cited {
  /** 0: no lower limit. */
  min: number;
  /**
   * Undefined: no upper limit.
   */
  max?: number;
}

const yesNo = (value: boolean): Bilingual => (value ? { tr: 'var', en: 'yes' } : { tr: 'yok', en: 'no' });
const UNLIMITED = { tr: 'sınırsız', en: 'unlimited' };

export function heatInputLimits(
  tested: NumberRange,
  { level, impact, hardness, unit }: HeatConditions,
): HeatInputLimits {
  // The lower end of the tested range counts: 1 kJ/mm gives 0.75. Level 1 gives 0 even with
  // hardness limits.
  const min = level === 2 && hardness ? 0.75 * tested.min : 0;
  // The upper end counts here: 1.6 kJ/mm stays 1.6 at level 1 and becomes 2 at level 2.
  const max = impact ? tested.max * (level === 1 ? 1 : 1.25) : undefined;
  return {
    min,
    max,
    citation: () => {
      // rangeText words a range that is open at one end, such as "at most 1.6". Just the case open
      // at both ends needs a word from here.
      const range = inBoth((lang) =>
        min === 0 && max === undefined ? UNLIMITED[lang] : rangeText(min, max, unit, lang, 3),
      );
      // A single tested value is written once, not as a range from itself to itself.
      const heat = inBoth((lang) =>
        tested.min === tested.max
          ? `${numText(tested.max, lang, 3)} ${unit}`
          : rangeText(tested.min, tested.max, unit, lang, 3),
      );
      const [impacts, hard] = [yesNo(impact), yesNo(hardness)];
      return workedCitation(
        C_HEAT,
        {
          tr: `Seviye ${level}, darbe şartı ${impacts.tr}, sertlik şartı ${hard.tr}`,
          en: `Level ${level}, impact ${impacts.en}, hardness ${hard.en}`,
        },
        {
          tr: `Test ısı girdisi ${heat.tr} için kapsam ${range.tr}`,
          en: `For a tested heat input of ${heat.en} the range is ${range.en}`,
        },
      );
    },
  };
}
