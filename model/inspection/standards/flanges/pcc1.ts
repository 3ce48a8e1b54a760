/*
 * Defines the PCC-1 Appendix D inspection as data: the context, the checks with their inputs, and
 * the printed tables. A check receives the entered values and the context, picks the hard or soft
 * gasket column where the limit depends on it, and returns a verdict with its limit text. An
 * unreadable or missing number gives 'incomplete', still with the limit. Flatness, partition and
 * gap are judged here, surface defects by `judgeDefect`. Both sides use the same `hardCol`, so a
 * flange can't be judged by different columns in different checks.
 */
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { judged } from '../../check/limits.ts';
import { mmText, size } from '../../check/numbers.ts';
import type { CheckOutcome, PrintedTable, StandardDef, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { GASKET_HEADS, hardCol, judgeDefect, TABLE_D_3_1M } from './pccDefects.ts';

/** Table D-2-1M, in mm. */
const FLATNESS = { hard: 0.15, soft: 0.25 };
/** Table D-2-1M: how far a pass partition may lie below the flange face, in mm. */
const PARTITION = { hard: -0.25, soft: -0.5 };
/**
 * The smallest accepted gap in mm, itself included. Both `rtjGap` and the help text of the check
 * read it.
 */
const RTJ_GAP_MIN = 1.5;

/**
 * Turns the choice into a key of `FLATNESS` and `PARTITION`. A ring joint takes the hard column
 * even when the gasket is set to soft, and so does a context without a gasket, since `hardCol`
 * asks whether it is anything other than soft.
 */
const column = (context: Values) => (hardCol(context) ? 'hard' : 'soft');
/**
 * Used for the printed table and for the verdict, so both show the same wording.
 */
const partitionLimit = (low: number) => inBoth((lang) => `${fx(low, 2, lang)} mm < P < 0`);

/**
 * Built from the constants that the checks compare with, so the shown table can't drift from the
 * verdicts. Each row has to give hard before soft, the order of `GASKET_HEADS`.
 */
const TABLE_D_2_1M: PrintedTable = {
  heads: [T('Ölçü', 'Dimension'), ...GASKET_HEADS],
  rows: [
    ['T1, T2', ...[FLATNESS.hard, FLATNESS.soft].map((max) => inBoth((lang) => `< ${fx(max, 2, lang)}`))],
    ['P', partitionLimit(PARTITION.hard), partitionLimit(PARTITION.soft)],
  ],
};

const at = citesBehind(13);

/** A strict limit: the value itself is too much already. */
export function lessThan(value: string | undefined, max: number): CheckOutcome {
  // A negative entry is no size and comes out as not a number. Otherwise -9 would be below any
  // maximum and pass as flat.
  const number = size(value);
  const limit = inBoth((lang) => `< ${mmText(max, lang)}`);
  // No `SLACK` here, unlike the minimum checks on flange dimensions: with a maximum of 0.15 mm,
  // 0.149 is OK and 0.15 is NOK. Allowing a tolerance would let the limit itself through.
  return { verdict: Number.isNaN(number) ? 'incomplete' : judged(number < max), limit };
}

/**
 * The partition surface has to lie below the flange face, but not too far. Both bounds are strict:
 * at -0.3 mm it passes with a soft gasket (-0.5 to 0) and fails with a hard one (-0.25 to 0), and
 * 0, level with the face, fails with both.
 */
function partition({ p }: Values, context: Values): CheckOutcome {
  const low = PARTITION[column(context)];
  // Read with `n` and not `size`, because a valid height is negative and `size` would turn it into
  // a missing value.
  const height = n(p);
  const limit = partitionLimit(low);
  return { verdict: Number.isNaN(height) ? 'incomplete' : judged(low < height && height < 0), limit };
}

/**
 * The only limit here that the value may touch: 1.5 mm is OK, 1.49 mm is NOK. It doesn't look at
 * the gasket column, as the check applies to ring joints alone.
 */
function rtjGap(values: Values): CheckOutcome {
  const gap = size(values.gap);
  const limit = inBoth((lang) => `≥ ${mmText(RTJ_GAP_MIN, lang)}`);
  // Not a number compares false with everything, so without this question an empty field would
  // read as NOK instead of incomplete.
  return { verdict: Number.isNaN(gap) ? 'incomplete' : judged(gap >= RTJ_GAP_MIN), limit };
}

/**
 * The context ids 'gasket', 'facing' and 'w' are read by name in `hardCol` and `judgeDefect`, and
 * the input ids by the judging functions, so neither can be renamed here alone. The gasket
 * defaults to soft and the facing to RF, which together select the soft column. The width `w` has
 * no default; only the defect check needs it, and it stays incomplete until a width above zero is
 * entered. The keys under `tables` repeat ids listed in the checks' `figures`.
 */
export const ASME_PCC1: StandardDef = {
  id: 'pcc-1',
  code: 'ASME PCC-1 Ek D',
  codeEn: 'ASME PCC-1 Appendix D',
  title: T(
    'Cıvatalı flanş bağlantısı montajı — conta oturma yüzeyi düzlemselliği ve kusur derinliği',
    'Bolted flange joint assembly — gasket seating surface flatness and defect depth',
  ),
  edition: '2022',
  regime: 'ASME',
  families: ['flangeService', 'flange'],
  status: 'ready',
  pdf: 'ASME PCC-1-2022.pdf',
  scope: T(
    'Sökülen / bakımdaki flanşlar için muayene rehberi (Appendix D)',
    'Inspection guidance for disassembled / maintained flanges (Appendix D)',
  ),
  context: [
    sel(
      'gasket',
      'Conta grubu',
      'Gasket category',
      [
        ['soft', 'Yumuşak yüzlü (spiral sargılı, PTFE, grafit …)', 'Soft-faced (spiral-wound, PTFE, graphite …)'],
        ['hard', 'Sert yüzlü (RTJ, düz metal, yivli metal …)', 'Hard-faced (RTJ, flat metal, grooved metal …)'],
      ],
      'soft',
      {
        hint: T(
          'Sert: tamamen metal yüzlü (düz metal, RTJ, çift gömlekli), yivli / oluklu metal, sıkışma < 1 mm. Yumuşak: spiral sargılı, PTFE, grafit levha, sıkıştırılmış elyaf (sıkışma > 1 mm).',
          'Hard: all-metal faced (flat metal, RTJ, double-jacketed), grooved / corrugated metal, compression < 1 mm. Soft: spiral-wound, PTFE, graphite sheet, compressed fibre (compression > 1 mm).',
        ),
      },
    ),
    sel(
      'facing',
      'Yüzey tipi',
      'Facing',
      [
        ['RF', 'RF / FF', 'RF / FF'],
        ['RTJ', 'RTJ (sert sütun uygulanır)', 'RTJ (hard column applies)'],
      ],
      'RF',
    ),
    mm('w', 'Conta oturma genişliği w', 'Gasket seating width w', {
      hint: T(
        'RF: conta temas bölgesinin radyal genişliği. RTJ: oval d/2, sekizgen 4w*/3.',
        'RF: radial width of the gasket contact area. RTJ: oval d/2, octagonal 4w*/3.',
      ),
    }),
  ],
  checks: [
    {
      id: 'pcc.defect',
      label: T('Yüzey kusurları (oyuk, ezik, çizik, oluk)', 'Surface defects (pits, dents, scratches, gouges)'),
      help: T(
        'Her kusuru ayrı satır olarak girin; en kötüsü sonucu belirler. rd: kusurun oturma yüzeyi boyunca radyal izdüşümü; w: conta oturma genişliği. Derinlik yüzey pürüzlülüğünün tepesinden ölçülür. Dağınık oyuklarda: aradaki radyal mesafe d ≤ rdi ise rd = Σ rdi (rdi değerlerini noktalı virgülle girin). RTJ’de w = d/2 (oval) veya 4w*/3 (sekizgen).',
        'Enter each defect as a separate row; the worst decides. rd: radial projection across the seating surface; w: gasket seating width. Depth from the peak of the surface finish. Scattered pits: if the radial spacing d ≤ rdi, rd = Σ rdi (enter rdi values separated by semicolons). For RTJ w = d/2 (oval) or 4w*/3 (octagonal).',
      ),
      inputs: [
        sel(
          'kind',
          'Kusur',
          'Defect',
          [
            ['single', 'Oyuk / ezik — tekil', 'Pit / dent — single'],
            ['joined', 'Oyuk / ezik — birleşik', 'Pit / dent — joined'],
            ['scattered', 'Oyuk / ezik — dağınık', 'Pit / dent — scattered'],
            ['scratch', 'Çizik / oluk', 'Scratch / gouge'],
          ],
          'single',
        ),
        mm('depth', 'Derinlik', 'Depth'),
        mm('rd', 'rd (radyal izdüşüm)', 'rd (radial projection)', { optional: true }),
        {
          id: 'rdi',
          label: T('Dağınık: rdi listesi', 'Scattered: rdi list'),
          kind: 'text',
          optional: true,
          hint: T('ör. 1,2; 0,8; 1,5', 'e.g. 1.2; 0.8; 1.5'),
        },
        mm('gap', 'Dağınık: aralık d', 'Scattered: spacing d', { optional: true }),
        { id: 'loc', label: T('Konum (saat / not)', 'Location (clock / note)'), kind: 'text', optional: true },
      ],
      cite: at('Table D-3-1M, Figs. D-3-1/D-3-2', 41),
      verified: true,
      figures: ['pcc22-fig-d3-1', 'pcc22-fig-d3-2', 'pcc22-table-d3-1m'],
      multi: { item: T('kusur', 'defect') },
      evaluate: judgeDefect,
    },
    {
      id: 'pcc.t1',
      label: T('Düzlemsellik — çevresel sapma T1', 'Flatness — circumferential variation T1'),
      help: T(
        '4 noktada referans; her çevresel hatta T1, 6 mm adımla tüm oturma yüzeyi. Tam çevrede en yüksek–en düşük okuma, T1 + T2 toplamıyla karşılaştırılabilir.',
        'Datum at 4 points; T1 on each circumferential line, stepping 6 mm across the seating surface. Highest–lowest over the full circumference may be compared with T1 + T2.',
      ),
      inputs: [mm('v', 'T1', 'T1')],
      cite: at('Table D-2-1M', 40),
      verified: true,
      figures: ['pcc22-fig-d2-1', 'pcc22-table-d2-1m'],
      // The limit follows the gasket: a T1 of 0.2 mm is OK with a soft one (below 0.25) and NOK
      // with a hard one (below 0.15).
      evaluate: ({ v }, context) => lessThan(v, FLATNESS[column(context)]),
    },
    {
      id: 'pcc.t2',
      label: T('Düzlemsellik — radyal sapma T2', 'Flatness — radial (across face) variation T2'),
      help: T('Radyal hatlar boyunca, aralık ≤ 200 mm.', 'Along radial lines, spacing ≤ 200 mm.'),
      inputs: [mm('v', 'T2', 'T2')],
      cite: at('Table D-2-1M', 40),
      verified: true,
      figures: ['pcc22-fig-d2-2', 'pcc22-table-d2-1m'],
      // T2 has the same limits as T1, which is why the printed table gives them one row. They
      // remain two checks because they are measured along different lines, and each must hold by
      // itself.
      evaluate: ({ v }, context) => lessThan(v, FLATNESS[column(context)]),
    },
    {
      id: 'pcc.pp',
      label: T('Ayırıcı (pass-partition) yüksekliği P', 'Pass-partition height P'),
      help: T(
        'Eşanjör ayırıcı yüzeyinin flanş yüzüne göre yüksekliği; negatif = yüzün altında.',
        'Height of the pass-partition surface relative to the flange face; negative = below the face.',
      ),
      inputs: [mm('p', 'P', 'P')],
      cite: at('Table D-2-1M', 40),
      verified: true,
      figures: ['pcc22-table-d2-1m'],
      evaluate: partition,
    },
    {
      id: 'pcc.rtjgap',
      label: T(
        'RTJ: sökmeden önce yükseltilmiş yüz kenarları arası açıklık',
        'RTJ: gap between raised-face edges before disassembly',
      ),
      help: T(
        tr`Herhangi bir yerde < ${RTJ_GAP_MIN} mm ise onarım / yeniden işleme değerlendirilmeli.`,
        en`If < ${RTJ_GAP_MIN} mm anywhere, consider repair / remachining.`,
      ),
      inputs: [mm('gap', 'En küçük açıklık', 'Smallest gap')],
      cite: at('D-4, Fig. D-4-1', 39),
      verified: true,
      figures: ['pcc22-fig-d4-1'],
      // With another facing the check comes out as 'na', whatever gap was entered. The hard gasket
      // group alone doesn't bring it in; the facing has to be RTJ.
      applies: ({ facing }) => facing === 'RTJ',
      evaluate: rtjGap,
    },
    byHand(
      'pcc.dress',
      T(
        'Oturma yüzeyi yerel taşlanmamış / parlatılmamış (yalnız çapak alındı)',
        'Seating surface not locally ground / polished (burrs removed only)',
      ),
      at('Figs. D-3-1/D-3-2', 42),
    ),
    byHand(
      'gen.visual',
      T(
        'Genel görsel: korozyon, erozyon, çatlak, eski conta kalıntısı yok',
        'General visual: no corrosion, erosion, cracks, old gasket residue',
      ),
      { ref: 'PCC-1' },
    ),
    byHand(
      'gen.bolting',
      T(
        'Cıvata / somun ve oturma yüzeyleri uygun (diş hasarı, korozyon yok)',
        'Bolts / nuts and bearing surfaces acceptable (no thread damage, corrosion)',
      ),
      { ref: 'PCC-1' },
    ),
  ],
  tables: { 'pcc22-table-d2-1m': TABLE_D_2_1M, 'pcc22-table-d3-1m': TABLE_D_3_1M },
};
