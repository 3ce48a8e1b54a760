// Which positions the test position qualifies, and whether those that production asks for are among them.
import { type Citation, workedCitation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import { QW461_9_WPS } from '#model/qualification/asme/clauses.ts';
import { qw4619Positions } from '#model/qualification/asme/welderPositions.ts';
import type { Cited } from '#model/qualification/citedRange.ts';
import { POSITION_LETTERS, type PositionLetter } from '#model/qualification/codes/positionCodes.ts';
import { asmeLetters, isoPos, isoPosList, testPos } from '#model/qualification/codes/positionNames.ts';
import { positionsQualified as welderPositions } from '#model/qualification/iso9606/positions.ts';
import { C_POSITIONS } from '../iso15614/clauses.ts';
import { DOWNHILL_POSITIONS, positionsQualified } from '../iso15614/conditions.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { isFilletJoint, testDiameter } from '../testPiece.ts';
import { inWords, type Messages, type RuleFinding, type WpsRule } from '../wpsRule.ts';

const field = 'joint.position';

interface Coverage extends Cited {
  tested: string;
  name: (position: string, lang: Language) => string;
  covered: (lang: Language) => string;
  /** The required positions that the test doesn't qualify. */
  missing: readonly string[];
  /** Why, where the clause of the coverage doesn't say it. */
  missingCitation?: (required: string) => Citation;
}

function coverageFindings(coverage: Coverage): RuleFinding[] {
  const { tested, name, covered, missing, citation, missingCitation } = coverage;
  const params = () => ({
    ...inWords('position', (lang) => name(tested, lang)),
    ...inWords('covered', covered),
  });
  return [
    { ruleId: 'position-qualified', severity: 'info', field, params, citation },
    ...missing.map(
      (required): RuleFinding => ({
        severity: 'warning',
        field,
        params: () => ({ ...params(), ...inWords('required', (lang) => name(required, lang)) }),
        citation: missingCitation ? () => missingCitation(required) : citation,
      }),
    ),
  ];
}

interface Asked {
  tested: string;
  required: readonly string[];
}

/** ISO codes that the test covers by name. */
const isoFindings = ({ tested, required }: Asked, positions: readonly string[], citation: () => Citation) =>
  coverageFindings({
    tested,
    name: isoPos,
    covered: (lang) => isoPosList(positions, lang),
    missing: required.filter((position) => !positions.includes(position)),
    citation,
  });

const ALL_BUT_DOWNHILL = {
  tr: 'düşey aşağı pozisyonlar (PG, PJ, J-L045) dışındaki tüm pozisyonlar',
  en: 'all positions except the vertical-down positions (PG, PJ, J-L045)',
};

function ofIsoProcedure({ impactRequired, hardnessRequired }: WpsRuleInput, asked: Asked): RuleFinding[] {
  const { tested, required } = asked;
  const { all, positions, citation } = positionsQualified(tested, Boolean(impactRequired || hardnessRequired));
  if (all)
    return coverageFindings({
      tested,
      name: isoPos,
      covered: (lang) => ALL_BUT_DOWNHILL[lang],
      missing: required.filter((position) => DOWNHILL_POSITIONS.includes(position)),
      citation,
      missingCitation: (position) =>
        workedCitation(
          C_POSITIONS,
          {
            tr: `${isoPos(position, 'tr')} düşey aşağı bir pozisyondur ve yalnızca kendi test parçasıyla kapsanır`,
            en: `${isoPos(position, 'en')} is a vertical-down position, qualified only by its own test piece`,
          },
          {
            tr: `${tested} testi bu pozisyonu kapsamaz`,
            en: `A ${tested} test does not qualify it`,
          },
        ),
    });
  const found = isoFindings(asked, positions, citation);
  if (!DOWNHILL_POSITIONS.includes(tested)) return found;
  return [
    { ruleId: 'position-downhill', severity: 'info', field, params: () => ({ position: tested }), citation },
    ...found,
  ];
}

function ofIsoWelder(input: WpsRuleInput, asked: Asked): RuleFinding[] {
  const qualified = welderPositions(asked.tested, isFilletJoint(input) ? 'FW' : 'BW');
  return qualified ? isoFindings(asked, qualified.value, qualified.citation) : [];
}

/** What a required position like "5G" or "H" stands for. */
function asmeRequiredToLetters(code: string): readonly PositionLetter[] {
  const [, digit, letter = ''] = /^(?:([1-6])(?:G|FR?)|([FHVO]))$/.exec(code.trim().toUpperCase()) ?? [];
  return POSITION_LETTERS[digit ? `${digit}G` : letter] ?? [];
}

const asmeName = (position: string, lang: Language): string =>
  /^\d/.test(position) ? testPos(position, lang) : asmeLetters(asmeRequiredToLetters(position), lang);

/** The table limits only who welded the test piece. */
const OF_WELDER: Record<Language, (positions: string) => string> = {
  tr: (positions) => `kaynakçı için ${positions}; prosedür için tüm pozisyonlar`,
  en: (positions) => `for the welder ${positions}; for the procedure all positions`,
};

function ofAsme(input: WpsRuleInput, { tested, required }: Asked): RuleFinding[] {
  const isFillet = isFilletJoint(input);
  const isPipe = testDiameter(input) !== undefined;
  const row = qw4619Positions(tested, `${isPipe ? 'pipe' : 'plate'}-${isFillet ? 'fillet' : 'groove'}`);
  if (row === null) return [];
  const letters = isFillet ? row.fillet : isPipe ? row.groovePipe : row.groovePlate;
  const isProcedure = !input.welderQualification && required.length === 0;
  return coverageFindings({
    tested,
    name: asmeName,
    covered: (lang) => (isProcedure ? OF_WELDER[lang](asmeLetters(letters, lang)) : asmeLetters(letters, lang)),
    missing: required.filter((position) => asmeRequiredToLetters(position).some((letter) => !letters.includes(letter))),
    citation: row.citation,
  });
}

const codeOf = (position: string): string => position.trim().toUpperCase();

const positionCoverage: WpsRule = {
  id: 'position-coverage',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: C_POSITIONS, ASME: QW461_9_WPS },
  check: (input) => {
    const { position, requiredPositions = [] } = input.joint;
    const asked = {
      tested: codeOf(position),
      required: requiredPositions.map(codeOf).filter((required) => required !== ''),
    };
    if (asked.tested === '') return [];
    if (input.regime === 'ASME') return ofAsme(input, asked);
    return input.welderQualification ? ofIsoWelder(input, asked) : ofIsoProcedure(input, asked);
  },
};

export const POSITION_RULES: readonly WpsRule[] = [positionCoverage];

export const POSITION_MESSAGES = {
  'position-qualified': {
    tr: 'Test pozisyonu {position} şu pozisyonları kapsar: {covered}.',
    en: 'Test position {position} qualifies these positions: {covered}.',
  },
  'position-coverage': {
    tr: 'Test pozisyonu {position}, istenen {required} pozisyonunu kapsamaz. Kapsanan pozisyonlar: {covered}. İstenen pozisyon için ayrı test parçası gerekir.',
    en: 'Test position {position} does not qualify the required position {required}. Positions qualified: {covered}. A separate test piece is needed for the required position.',
  },
  'position-downhill': {
    tr: 'Düşey aşağı kaynak ({position}) ayrı bir test parçasıyla yeterlilik ister. Bu pozisyon başka bir pozisyondaki testle kapsanmaz.',
    en: 'Vertical-down welding ({position}) needs its own test piece. This position is not qualified by a test in another position.',
  },
} satisfies Messages;
