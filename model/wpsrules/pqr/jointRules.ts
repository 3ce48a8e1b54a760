// Parent materials, backing and passes of the procedure against those of its qualification test.
import { citationsOf, withDetail } from '#model/citation.ts';
import { T6_6 } from '#model/qualification/aws/clauses.ts';
import { pnoOf } from '#model/qualification/codes/materialCodes.ts';
import { C_JOINT_TYPE, T5 } from '../iso15614/clauses.ts';
import { materialGroupCoverage } from '../iso15614/materialGroupCoverage.ts';
import type { PqrValues } from '../ruleInput.ts';
import type { Messages, WpsRule } from '../wpsRule.ts';

/**
 * Compares the joint of a procedure with its qualification test (pqr) on passes per side, backing
 * and parent materials, and reports each mismatch as an error. The checks share no state and don't
 * depend on their order; without a pqr they return an empty list. The material check does the most
 * work: it cleans both lists of groups, reduces each to an unordered pair, and asks the ISO
 * coverage tables only when the pairs differ. A finding names its message by ruleId, and that text
 * is in the table at the end.
 */
const ASME = citationsOf('ASME-IX');

const QW402_4 = ASME(
  'QW-402.4',
  'QW-402.4 · Tek taraftan kaynaklanan oluk kaynağında altlığın kaldırılması temel değişkendir. Çift taraftan kaynak altlıklı sayılır.',
  'QW-402.4 · Deleting the backing of a single-welded groove weld is an essential variable. A double-welded groove weld counts as welded with backing.',
);
const QW403_11 = ASME(
  'QW-403.11',
  "QW-403.11 · Esas metaller QW-424'e göre yeterli kılınır. QW-424.1: tek P-No ile yapılan test o P-No'yu, P-No A ile P-No B arasında yapılan test yalnızca A ile B'yi kapsar.",
  'QW-403.11 · Base metals are qualified per QW-424. QW-424.1: a test in one P-No. qualifies that P-No., a test of P-No. A to P-No. B qualifies only A to B.',
);
const QW403_5 = ASME(
  'QW-403.5',
  "QW-403.5 · Ek temel değişken: darbe (çentik tokluğu) şartında test, WPS'teki esas metalle aynı P-No ve aynı grup numarasındaki (QW/QB-422) bir esas metalle yapılmalıdır.",
  'QW-403.5 · Supplementary essential variable: when notch toughness is required, the test shall use a base metal of the same P-No. and the same Group No. (QW/QB-422) as the base metal of the WPS.',
);
const QW410_9 = ASME(
  'QW-410.9',
  'QW-410.9 · Ek temel değişken: taraf başına çok pasodan tek pasoya geçiş. Darbe (çentik tokluğu) şartında yeniden yeterlilik gerektirir.',
  'QW-410.9 · Supplementary essential variable: a change from multiple passes per side to a single pass per side. Requires requalification when notch toughness is required.',
);
/**
 * Keeps the shared Table 6.6 clause as the reference and gives it the wording for backing.
 */
const AWS_BACKING = withDetail(
  T6_6,
  "Tablo 6.6 · Tek taraftan kaynaklanan tam nüfuziyetli (CJP) oluk kaynağında PQR'daki altlığın kaldırılması WPS yeniden yeterliliğini gerektirir.",
  'Table 6.6 · Omitting the backing used on the PQR in a CJP groove weld welded from one side requires WPS requalification.',
);

/**
 * An explicit layers value wins over the recorded passes: a test marked 'single' with two rows is
 * not multi-pass. Rows are counted only when layers is undefined, and missing rows count as none.
 */
const isMultiPass = ({ layers, rows = [] }: PqrValues): boolean =>
  layers === undefined ? rows.length > 1 : layers === 'multi';

export const pqrPassesPerSide: WpsRule = {
  id: 'pqr-passes-per-side',
  regimes: ['ASME'],
  citations: { ASME: QW410_9 },
  // Only the step from multiple to single is reported, never the reverse. If joint.layers is not
  // given, nothing is reported.
  check: ({ joint, pqr, impactRequired }) =>
    impactRequired && joint.layers === 'single' && pqr && isMultiPass(pqr)
      ? [{ ruleId: 'pqr-single-pass', severity: 'error', field: 'joint.layers' }]
      : [],
};

export const pqrBackingDeleted: WpsRule = {
  id: 'pqr-backing',
  regimes: ['ISO', 'ASME', 'AWS'],
  citations: { ISO: C_JOINT_TYPE, ASME: QW402_4, AWS: AWS_BACKING },
  // Only an explicit 'no' counts as backing left out, so an unanswered field stays silent. Sides
  // work the other way: anything but 'double', undefined included, is treated as single-sided.
  check: ({ joint, pqr }) =>
    pqr?.backing && joint.backing === 'no' && joint.sides !== 'double'
      ? [{ ruleId: 'pqr-backing-deleted', severity: 'error', field: 'joint.backing' }]
      : [],
};

/**
 * Finds a group number at the end of the text, after a slash or after GR and any non-digits, so
 * "1/2" and "1 GR. 2" both become 1GR2. It matches capitals only and therefore depends on the form
 * pnoOf returns. A text without such an ending, such as 10H, stays whole.
 */
const GROUP_OF_P_NUMBER = /\s*(?:\/|GR\D*)(\d+)$/;

/** "P-No. 1" is 1; "P1 Gr. 2" is 1GR2, or 1 where the groups within a P-Number don't count. */
const pNo = (text: string, withGroup = true): string =>
  pnoOf(text)
    .replace(GROUP_OF_P_NUMBER, withGroup ? 'GR$1' : '')
    .replace(/\s/g, '');

type Pair = readonly [string, string];

/** Both materials of a joint. A single one was welded to itself. */
const pairOf = ([a = '', b = a]: readonly string[]): Pair => [a, b];
const pairText = ([a, b]: Pair): string => (a === b ? a : `${a} / ${b}`);
/**
 * Order doesn't matter: a test of 1 to 8 equals a joint of 8 to 1.
 */
const isSamePair = ([a, b]: Pair, [x, y]: Pair): boolean => (a === x && b === y) || (a === y && b === x);

/**
 * Trims each group and drops undefined and blank ones, because flatMap flattens the empty array to
 * nothing. A blank material therefore can't take a place in the pair.
 */
const filled = (groups: readonly (string | undefined)[]): string[] => groups.flatMap((group) => group?.trim() || []);

export const pqrMaterialGroup: WpsRule = {
  id: 'pqr-material-group',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: T5, ASME: QW403_11 },
  check: ({ regime, materials, pqr, impactRequired = false }) => {
    const [tested, groups] = [filled([pqr?.groupA, pqr?.groupB]), filled(materials.map(({ group }) => group))];
    // Without groupA there is no comparison, even if groupB is filled. This also ensures that the
    // first tested entry is groupA.
    if (!pqr?.groupA?.trim() || groups.length === 0) return [];
    // A P-Number is qualified as a whole. Its groups are told apart only for impact tests.
    const keysOf = (texts: readonly string[]) =>
      pairOf(regime === 'ASME' ? texts.map((text) => pNo(text, impactRequired)) : texts);
    // Under ASME with impact, "P1 Gr2" gives the pair 1GR2, 1GR2; without impact it gives 1, 1.
    // ISO groups are compared as typed, apart from the trimming.
    const [test, own] = [keysOf(tested), keysOf(groups)];
    // What was tested is covered, though the tables of ISO 15614-1 hold only steel and nickel.
    if (isSamePair(test, own)) return [];

    const place = { severity: 'error', field: 'materials.group' } as const;
    if (regime === 'ASME') {
      const params = () => ({ value: `P-No ${pairText(own)}`, pqr: `P-No ${pairText(test)}` });
      const numbersOf = (texts: readonly string[]) => pairOf(texts.map((text) => pNo(text, false)));
      // Tells a change of group from a change of P-Number by comparing again without groups. With
      // impact, P1 Gr2 on a test in P1 Gr1 differs as 1GR2 and 1GR1 but agrees as 1 and 1, so
      // QW-403.5 is cited. P8 Gr1 on P1 Gr1 differs both times; the citation stays undefined and
      // the rule's own QW-403.11 applies.
      const citation = isSamePair(numbersOf(tested), numbersOf(groups)) ? () => QW403_5 : undefined;
      return [{ ...place, ruleId: 'pqr-pno-change', params, citation }];
    }
    // The tested pair goes first and the production pair second. Coverage has a direction, so
    // swapping them would ask a different question.
    const { covered, citation } = materialGroupCoverage(...test, ...own);
    const params = () => ({ value: pairText(own), pqr: pairText(test) });
    return covered ? [] : [{ ...place, ruleId: 'pqr-group-change', params, citation }];
  },
};

/**
 * The keys are the ruleId values of the findings, which differ from the id of the rules above.
 * {value} and {pqr} are filled from params and must keep those names in both languages.
 */
export const PQR_JOINT_MESSAGES = {
  'pqr-single-pass': {
    tr: 'PQR taraf başına çok pasoyla yapılmış, WPS tek pasolu. Darbe şartında bu geçiş yeniden yeterlilik gerektirir.',
    en: 'The PQR used multiple passes per side and the WPS uses a single pass. With impact requirements this change requires requalification.',
  },
  'pqr-backing-deleted': {
    tr: 'PQR altlıklı yapılmış, WPS tek taraflı ve altlıksız. Altlığın kaldırılması yeniden yeterlilik gerektirir.',
    en: 'The PQR was welded with backing and the WPS is single-sided without backing. Deleting the backing requires requalification.',
  },
  'pqr-group-change': {
    tr: 'Malzeme grubu {value}, PQR test grubu {pqr} ile kapsanmaz. Bu grup için ayrı yeterlilik gerekir.',
    en: 'Material group {value} is not covered by the PQR test group {pqr}. A separate qualification is needed for this group.',
  },
  'pqr-pno-change': {
    tr: "Esas metal {value}, PQR'daki {pqr} ile aynı değil. Bu esas metal için ayrı yeterlilik (PQR) gerekir.",
    en: 'Base metal {value} differs from {pqr} on the PQR. A separate qualification (PQR) is needed for this base metal.',
  },
} satisfies Messages;
