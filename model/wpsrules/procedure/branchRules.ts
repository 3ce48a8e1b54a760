// How a branch connection is qualified.
import { citationsOf, withDetail } from '#model/citation.ts';
import { C_WELD_TYPE } from '#model/qualification/iso9606/clauses.ts';
import { testPieceOf } from '../testPiece.ts';
import type { Messages, WpsRule } from '../wpsRule.ts';

const ISO_8_3_4 = citationsOf('ISO15614-1')(
  '8.3.4',
  "Madde 8.3.4 · Dal bağlantısı açısı. Seviye 1: temel değişken değil. Seviye 2: 60°–90° arası açıyla yapılan test 60° ≤ α < 90° aralığını kapsar, 60°'den küçük açı ayrı test parçası ister ve α'dan 90°'ye kadar kapsar. Tablo 9 Not 2: dal bağlantısında D dal borusunun dış çapıdır.",
  'Clause 8.3.4 · Angle of branch connection. Level 1: not an essential variable. Level 2: a test with an angle between 60° and 90° qualifies 60° ≤ α < 90°, an angle below 60° needs a separate test piece and qualifies α up to 90°. Table 9 Note 2: for a branch connection D is the outside diameter of the branch pipe.',
);
const ISO9606_5_4 = withDetail(
  C_WELD_TYPE,
  "Madde 5.4 · Borudaki alın kaynağı testi, 60° ve üzeri dal bağlantılarını aynı kapsamla yeterli kılar. Dal bağlantısının kapsamı dal borusunun dış çapına göredir. 60°'den küçük dal için özel test parçası gerekir.",
  'Clause 5.4 · A butt weld test in pipe qualifies branch connections of 60° and over with the same range. The range of a branch connection is based on the outside diameter of the branch. A branch below 60° needs a specific test piece.',
  'c), d)',
);
const AWS_T10_6 = citationsOf('AWS-D1.1')(
  'Table 10.6',
  "Tablo 10.6 · Ön onaylı CJP T-, Y-, K-boru bağlantıları: detay yerel dihedral açıya (Ψ) göre seçilir. A: 180°–135°, B: 150°–50°, C: 75°–30°, D: 40°–15°. 30°'den küçük ağız açısı ön onaylı değildir. Ağız ölçüleri Tablo 10.7, madde 10.10.2.",
  'Table 10.6 · Prequalified CJP T-, Y-, K-tubular connections: the detail is selected by the local dihedral angle Ψ. A: 180°–135°, B: 150°–50°, C: 75°–30°, D: 40°–15°. Groove angles under 30° are not prequalified. Joint dimensions in Table 10.7, clause 10.10.2.',
);

const branchScopeRule: WpsRule = {
  id: 'branch-scope',
  regimes: ['ISO', 'AWS'],
  citations: { ISO: ISO_8_3_4, AWS: AWS_T10_6 },
  check: (input) => {
    if (testPieceOf(input) !== 'branch') return [];
    const note = { severity: 'info', field: 'joint.type' } as const;
    if (input.regime === 'AWS') return [{ ...note, ruleId: 'branch-aws' }];
    return [
      { ...note, ruleId: 'branch-iso15614', params: () => ({ angle: 'α' }) },
      { ...note, ruleId: 'branch-iso9606', citation: () => ISO9606_5_4 },
    ];
  },
};

export const BRANCH_RULES: readonly WpsRule[] = [branchScopeRule];

export const BRANCH_MESSAGES = {
  'branch-iso15614': {
    tr: "Dal bağlantısı: dal açısı {angle} için kapsam madde 8.3.4'e göre değerlendirilir ve çap kapsamı dal borusunun dış çapına göredir (Tablo 9 Not 2).",
    en: 'Branch connection: the range for a branch angle of {angle} follows clause 8.3.4, and the diameter range is based on the outside diameter of the branch pipe (Table 9 Note 2).',
  },
  'branch-iso9606': {
    tr: "Kaynakçı: borudaki alın kaynağı testi 60° ve üzeri dal bağlantılarını kapsar, 60°'den küçük dal için ayrı test parçası gerekir.",
    en: 'Welder: a pipe butt weld test qualifies branch connections of 60° and over, a branch below 60° needs a specific test piece.',
  },
  'branch-aws': {
    tr: 'Boru T-, Y-, K-bağlantısı: kaynak detayı dal çevresinde değişen yerel dihedral açıya (Ψ) göre topuk, yan ve burun bölgelerinde ayrı seçilir.',
    en: 'Tubular T-, Y-, K-connection: the weld detail is selected separately in the heel, side and toe zones by the local dihedral angle Ψ, which changes around the branch.',
  },
} satisfies Messages;
