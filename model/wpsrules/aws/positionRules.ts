// AWS D1.1: which positions the test position qualifies, and whether those that production asks for are among them.
import { workedCitation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import { CLAUSE_10, T6_1, T6_11 } from '#model/qualification/aws/clauses.ts';
import { qty } from '#model/qualification/aws/lengths.ts';
import { welderPositions, wpsPositions } from '#model/qualification/aws/positionCoverage.ts';
import {
  awsPosText,
  awsRequiredToPositions,
  isPipeTest,
  parseAwsTestPosition,
} from '#model/qualification/aws/positions.ts';
import type { Cited } from '#model/qualification/citedRange.ts';
import type { PositionLetter } from '#model/qualification/codes/positionCodes.ts';
import { testPos } from '#model/qualification/codes/positionNames.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { isPartialPenetration, pipeDiameter, testPieceOf } from '../testPiece.ts';
import { inWords, type Messages, type RuleFinding, type WpsRule } from '../wpsRule.ts';

const field = 'joint.position';

interface Coverage extends Cited {
  letters: readonly PositionLetter[];
}

/** None when the table doesn't know the test position. */
function coverage(input: WpsRuleInput, tested: string): Coverage | null {
  const isFillet = testPieceOf(input) === 'FW';
  if (input.welderQualification) {
    const row = welderPositions(tested);
    return row && { letters: isFillet ? row.fillet : row.groove, citation: row.citation };
  }
  const isPartial = isPartialPenetration(input);
  const isFilletTest = parseAwsTestPosition(tested)?.kind === 'fillet';
  const row = wpsPositions(tested, isFilletTest ? 'fillet' : isPartial ? 'PJP' : 'CJP');
  return row && { letters: isFillet ? row.fillet : isPartial ? row.pjp : row.cjp, citation: row.citation };
}

const unknownPosition = (position: string, ofWelder: boolean): RuleFinding => ({
  ruleId: 'aws-position-unknown',
  severity: 'info',
  field,
  params: () => ({ position }),
  citation: () =>
    workedCitation(
      ofWelder ? T6_11 : T6_1,
      { tr: `"${position}" test pozisyonu`, en: `test position "${position}"` },
      {
        tr: `Tabloda bu test pozisyonu yok. Geçerli test pozisyonları 1G–4G ve 1F–4F${ofWelder ? ', ayrıca 3G+4G ve 3F+4F' : ''}`,
        en: `This test position is not in the table. Valid test positions are 1G–4G and 1F–4F${ofWelder ? ', plus 3G+4G and 3F+4F' : ''}`,
      },
    ),
});

/** "2G (horizontal groove)", "overhead (OH)" */
const requiredName = (position: string, lang: Language): string =>
  /^\d/.test(position) ? testPos(position, lang) : awsPosText(awsRequiredToPositions(position))[lang];

function coverageFindings({ joint }: WpsRuleInput, tested: string, { letters, citation }: Coverage): RuleFinding[] {
  const params = () => ({
    ...inWords('position', (lang) => testPos(tested, lang)),
    ...inWords('covered', (lang) => awsPosText(letters)[lang]),
  });
  const missing = (joint.requiredPositions ?? []).filter((position) =>
    awsRequiredToPositions(position).some((letter) => !letters.includes(letter)),
  );
  return [
    { ruleId: 'aws-position-qualified', severity: 'info', field, params, citation },
    ...missing.map((position): RuleFinding => {
      const required = position.trim().toUpperCase();
      return {
        ruleId: 'aws-position-coverage',
        severity: 'warning',
        field,
        params: () => ({ ...params(), ...inWords('required', (lang) => requiredName(required, lang)) }),
        citation,
      };
    }),
  ];
}

/** The least outside diameter whose butt welds a plate test covers. */
const LEAST_PIPE = { mm: 600, in: 24 };

function pipeFindings(input: WpsRuleInput): RuleFinding[] {
  const { imperial, welderQualification, pqr } = input;
  const D = pqr?.diameter ? undefined : pipeDiameter(input); // a test in pipe has ranges of its own
  if (D === undefined || testPieceOf(input) === 'FW' || D >= LEAST_PIPE[imperial ? 'in' : 'mm']) return [];
  return [
    {
      ruleId: 'aws-position-pipe',
      severity: 'warning',
      field: 'materials.diameter',
      params: () => inWords('D', (lang) => qty(D, imperial)[lang]),
      citation: () => {
        const diameter = qty(D, imperial);
        return workedCitation(
          welderQualification ? T6_11 : T6_1,
          {
            tr: `Boru alın kaynağı sütunu, dış çap D = ${diameter.tr}`,
            en: `Pipe butt joint column, outside diameter D = ${diameter.en}`,
          },
          {
            tr: 'Plaka testi bu çaptaki boru alın kaynağını kapsamaz. Yalnızca 24 in (600 mm) ve üzeri dış çap kapsanır',
            en: 'A plate test does not qualify pipe butt welds of this diameter. Only 24 in (600 mm) outside diameter and over is qualified',
          },
          welderQualification
            ? {
                tr: 'Altlık veya arka oyuk da gerekir (dipnot b)',
                en: 'Backing or backgouging is also required (footnote b)',
              }
            : { tr: "Bu sınır dipnot a'dandır", en: 'This limit is footnote a' },
          {
            tr: 'Daha küçük borular için Madde 10 boru testleri uygulanır',
            en: 'For smaller pipe the tubular tests of Clause 10 apply',
          },
        );
      },
    },
  ];
}

export const awsPositions: WpsRule = {
  id: 'aws-position',
  regimes: ['AWS'],
  citations: { AWS: T6_1 },
  check: (input) => {
    const tested = input.joint.position.trim().toUpperCase();
    if (tested === '') return [];
    if (isPipeTest(tested))
      return [
        {
          ruleId: 'aws-position-tubular',
          severity: 'info',
          field,
          params: () => inWords('position', (lang) => testPos(tested, lang)),
          citation: () => CLAUSE_10,
        },
      ];
    const covered = coverage(input, tested);
    if (covered === null) return [unknownPosition(tested, input.welderQualification === true)];
    return [...coverageFindings(input, tested, covered), ...pipeFindings(input)];
  },
};

export const AWS_POSITION_MESSAGES = {
  'aws-position-qualified': {
    tr: '{position} test pozisyonu şu üretim pozisyonlarını kapsar: {covered}.',
    en: 'Test position {position} qualifies these production positions: {covered}.',
  },
  'aws-position-coverage': {
    tr: '{position} test pozisyonu istenen {required} pozisyonunu kapsamaz. Kapsanan pozisyonlar: {covered}. İstenen pozisyon için ayrı test gerekir.',
    en: 'Test position {position} does not qualify the required position {required}. Positions qualified: {covered}. A separate test is needed for the required position.',
  },
  'aws-position-unknown': {
    tr: '"{position}" geçerli bir AWS D1.1 test pozisyonu değil. 1G–4G veya 1F–4F girin.',
    en: '"{position}" is not a valid AWS D1.1 test position. Enter 1G–4G or 1F–4F.',
  },
  'aws-position-tubular': {
    tr: '{position} bir boru test pozisyonudur. Kapsadığı üretim pozisyonlarını AWS D1.1 Madde 10 boru testleri belirler.',
    en: '{position} is a test position for pipe. The tubular tests of AWS D1.1 Clause 10 decide which production positions it qualifies.',
  },
  'aws-position-pipe': {
    tr: 'Boru dış çapı {D} için plaka testi boru alın kaynağını kapsamaz. Plaka testi yalnızca 600 mm (24 in) ve üzeri dış çaplı borularda alın kaynağını kapsar.',
    en: 'A plate test does not qualify pipe butt welds with an outside diameter of {D}. Plate tests qualify pipe butt welds only for 24 in (600 mm) diameter and over.',
  },
} satisfies Messages;
