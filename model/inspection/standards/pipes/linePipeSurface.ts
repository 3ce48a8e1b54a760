// Surface imperfections of line pipe, and what the standard makes of them.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { byHand } from '../../check/byHand.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { atMost, combine, digitsBeside, judged, SLACK } from '../../check/limits.ts';
import { size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, InputDef, Values } from '../../check/standardDef.ts';
import { en, shareText, spanText, tr } from '../../check/told.ts';
import { api, iso, isSaw, needSizes, taken } from './linePipeClauses.ts';
import type { LinePipeKind } from './linePipeTables.ts';

/** Up to `free` mm deep an undercut may stay; up to `most` it may when it is short, shallow, rare and ground. */
const UNDERCUT = { free: 0.4, most: 0.8, length: 0.5, depth: 0.1, count: 2 };
/**
 * Shown as long as the wall-dependent limits are not worked out, and also when depth alone settles
 * the verdict.
 */
const UNDERCUT_LIMIT = T(
  tr`≤ ${UNDERCUT.free} mm serbest; ≤ ${UNDERCUT.most} mm koşullu`,
  en`≤ ${UNDERCUT.free} mm free; ≤ ${UNDERCUT.most} mm conditional`,
);

/**
 * Depth is tested first because it can decide alone: up to 0.4 mm passes and above 0.8 mm fails,
 * whatever the wall. Only the range between needs the wall, length, count and grinding, so the
 * user is not asked for them earlier. Keep this order, or a shallow undercut would come back
 * incomplete for want of a wall thickness.
 */
function undercut(values: Values, context: Values): CheckOutcome {
  const depth = size(values.depth);
  if (Number.isNaN(depth)) return { verdict: 'incomplete', limit: UNDERCUT_LIMIT };
  if (depth <= UNDERCUT.free) return { verdict: 'ok', limit: UNDERCUT_LIMIT };
  if (depth > UNDERCUT.most) {
    const detail = T(tr`${UNDERCUT.most} mm’den derin: kusur`, en`Deeper than ${UNDERCUT.most} mm: defect`);
    return { verdict: 'nok', limit: UNDERCUT_LIMIT, detail };
  }
  const wall = size(context.t);
  const missing = needSizes(wall);
  if (missing) return missing;
  const [length, count] = [size(values.len), size(values.count)];
  // The sum is NaN when either number is missing, so one test covers both. `ground` has no
  // preselected answer: an empty value means not yet answered, while 'no' is an answer and goes on
  // to fail below.
  if (Number.isNaN(length + count) || !values.ground) {
    const detail = T('Boy, adet ve taşlama bilgisini girin.', 'Enter length, count and grinding.');
    return { verdict: 'incomplete', limit: UNDERCUT_LIMIT, detail };
  }
  // For a 6 mm wall the limits are 3 mm long and 0.6 mm deep, so a depth of 0.6 mm can pass. For a
  // 5 mm wall the depth limit falls to 0.5 mm and the same undercut fails, although it is below
  // the 0.8 mm ceiling.
  const [longest, deepest] = [UNDERCUT.length * wall, UNDERCUT.depth * wall];
  // `SLACK` goes on the two limits multiplied from the wall, where floating-point error could turn
  // an exact match into a failure. The count is compared as it is.
  const isSmall = length <= longest + SLACK && depth <= deepest + SLACK && count <= UNDERCUT.count;
  // `length` and `depth` in here are the formatted limits and hide the measured values of the same
  // name outside.
  const limit = inBoth((lang) => {
    const [length, depth] = [fx(longest, 2, lang), fx(deepest, 2, lang)];
    return lang === 'tr'
      ? `boy ≤ ${length} mm, derinlik ≤ ${depth} mm, ≤ ${UNDERCUT.count} / 300 mm, taşlanmış`
      : `length ≤ ${length} mm, depth ≤ ${depth} mm, ≤ ${UNDERCUT.count} / 300 mm, ground`;
  });
  // All conditions must hold together; a small undercut that was not ground still fails.
  return { verdict: judged(isSmall && values.ground === 'yes'), limit };
}

/**
 * Both wordings draw on the numbers `undercut` judges by, so text and verdict change together. The
 * ISO text prints the length share as a divisor: 1 / 0.5 gives t/2. A new share therefore needs a
 * whole reciprocal to stay readable there.
 */
function undercutHelp(kind: LinePipeKind): Bilingual {
  const { free, most, length, depth, count } = UNDERCUT;
  return kind === 'iso'
    ? T(
        tr`≤ ${free} mm her boyda kabul; ≤ ${most} mm ve ≤ ${shareText(depth)} t derin, ≤ t/${1 / length} uzun, 300 mm’de ≤ ${count} adet ve taşlanmışsa kabul; iç ve dış yanma oluğu çakışamaz.`,
        en`≤ ${free} mm acceptable at any length; ≤ ${most} mm and ≤ ${shareText(depth)} t deep, ≤ t/${1 / length} long, ≤ ${count} per 300 mm and dressed out acceptable; coincident ID/OD undercuts not acceptable.`,
      )
    : T(
        tr`≤ ${free} mm her boyda kabul; ${spanText([free, most])} mm: boy ≤ ${length}t, derinlik ≤ ${depth}t, 300 mm’de ≤ ${count} adet ve taşlanmışsa kabul; aksi halde kusur.`,
        en`≤ ${free} mm acceptable at any length; ${spanText([free, most])} mm: length ≤ ${length}t, depth ≤ ${depth}t, ≤ ${count} per 300 mm and ground; otherwise defect.`,
      );
}

/** Larger hard spots, in mm, are defects when they are too hard. */
const LARGEST_SPOT = 50;
/**
 * Each set holds one limit in three hardness scales, and its keys match the input ids of the
 * hard-spot check. In sour service the inside surface has the lower limits.
 */
const HARDNESS = {
  usual: { hv: 345, hrc: 35, hbw: 327 },
  sourInside: { hv: 250, hrc: 22, hbw: 240 },
  sourOutside: { hv: 275, hrc: 27, hbw: 260 },
};

/**
 * Writes a set the same way in the verdict's limit and in the help text.
 */
const hardnessText = ({ hv, hrc, hbw }: typeof HARDNESS.usual) => `${hv} HV10 / ${hrc} HRC / ${hbw} HBW`;

/**
 * Size comes before hardness: a spot of up to 50 mm passes without its hardness being looked at.
 * For a larger one the limits depend on service and surface. With 'yes' for sour service and 'int'
 * for the surface, 250 HV10 is the most allowed; on the outside it is 275, and without sour
 * service 345.
 */
function hardSpot(values: Values, { sour }: Values): CheckOutcome {
  // The surface matters only in sour service. Any answer other than 'int' falls to the outside
  // limits, in line with the preselected 'ext'.
  const sourLimits = values.surf === 'int' ? HARDNESS.sourInside : HARDNESS.sourOutside;
  const limits = sour === 'yes' ? sourLimits : HARDNESS.usual;
  const { hv, hrc, hbw } = limits;
  const hardest = `≤ ${hardnessText(limits)}`;
  const limit = T(`> ${LARGEST_SPOT} mm ise ${hardest}`, `if > ${LARGEST_SPOT} mm: ${hardest}`);
  const extent = size(values.size);
  if (Number.isNaN(extent)) return { verdict: 'incomplete', limit };
  if (extent <= LARGEST_SPOT) {
    const detail = T(
      `${LARGEST_SPOT} mm ve altı: sert nokta kusuru sayılmaz`,
      `${LARGEST_SPOT} mm or less: not a hard-spot defect`,
    );
    // Exactly 50 mm still counts as small enough, matching the "> 50 mm" in the limit text.
    return { verdict: 'ok', limit, detail };
  }
  // Every scale is judged against its own limit and no reading is converted into another scale.
  const measured = combine([
    { name: 'HV10', out: atMost(values.hv, hv, { unit: 'HV10' }) },
    { name: 'HRC', out: atMost(values.hrc, hrc, { unit: 'HRC' }) },
    { name: 'HBW', out: atMost(values.hbw, hbw, { unit: 'HBW' }) },
  ]);
  // `limit` has to follow the spread: it replaces the combined limit with the text that also names
  // the 50 mm condition.
  return { ...measured, limit };
}

/** The deepest imperfection, as a share of the wall. */
const DEEPEST = 0.125;

/**
 * Two tests in turn: depth against an eighth of the nominal wall, then, if that passes, the
 * remaining wall against the minimum. With t = 10 mm the deepest allowed is 1.25 mm.
 */
function otherImperfection({ depth, rem, tmin }: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  const missing = needSizes(wall);
  if (missing) return missing;
  const deepest = DEEPEST * wall;
  const out = atMost(depth, deepest);
  // Both thicknesses are optional. A missing one becomes NaN, the comparison is then false, and
  // the depth verdict stands. Because only an 'ok' is overturned, an incomplete or failed depth
  // keeps its own outcome.
  if (out.verdict === 'ok' && size(rem) < size(tmin)) {
    const detail = T('Kalan et en az et kalınlığının altında', 'Remaining wall below minimum');
    return { ...out, verdict: 'nok', detail };
  }
  const digits = digitsBeside(size(depth), deepest);
  return { ...out, detail: inBoth((lang) => `${fx(DEEPEST, 3, lang)} × t = ${fx(deepest, digits, lang)} mm`) };
}

/** The longest dent, as a share of the diameter. */
const LONGEST_DENT = 0.5;

/** In mm, around the pipe. */
const LONGEST_LAMINATION = 6.4;

/**
 * Depth and length are judged separately and then combined. A sharp-bottomed gouge halves the
 * allowed depth from 6.4 to 3.2 mm, while the length limit stays at half the diameter: 100 mm on a
 * 200 mm pipe. The nominal diameter is required first, as the length limit would be NaN without
 * it.
 */
function dent({ depth, len, gouge }: Values, context: Values): CheckOutcome {
  const diameter = size(context.d);
  return (
    needSizes(diameter) ??
    combine([
      { name: T('derinlik', 'depth'), out: atMost(depth, gouge === 'yes' ? 3.2 : 6.4) },
      { name: T('boy', 'length'), out: atMost(len, LONGEST_DENT * diameter) },
    ])
  );
}

/**
 * The `id` is the key under which `hardSpot` finds the reading, so it must stay equal to the scale
 * names used in `HARDNESS`.
 */
const hardness = (id: string, unit: string): InputDef => ({
  id,
  label: T(`Sertlik ${unit}`, `Hardness ${unit}`),
  kind: 'num',
  unit,
  optional: true,
});

/**
 * The evaluators are the same for both kinds and take no `kind`, so a changed limit affects API
 * and ISO pipe alike. What varies is the wording and sourcing: undercut has its own ISO clause and
 * help, while the other checks cite API 5L and hand `kind` to `taken`. Undercut is also the one
 * check here that sets `applies` directly, through `isSaw`.
 */
export const surfaceChecks = (kind: LinePipeKind): CheckDef[] => [
  {
    id: 'pipe.undercut',
    label: T('Yanma oluğu (SAW / COW dikiş)', 'Undercut (SAW / COW seam)'),
    help: undercutHelp(kind),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      mm('len', 'Boy', 'Length'),
      { id: 'count', label: T('300 mm’deki adet', 'Count per 300 mm'), kind: 'num' },
      sel('ground', 'Taşlandı mı', 'Ground', [
        ['yes', 'Evet', 'Yes'],
        ['no', 'Hayır', 'No'],
      ]),
    ],
    cite: kind === 'iso' ? iso('A.7.5.6.4', 27) : api('9.10.2', 45),
    verified: true,
    applies: isSaw,
    evaluate: undercut,
  },
  byHand(
    'pipe.arcburn',
    T('Ark yanığı yok', 'No arc burns'),
    api('9.10.3', 45),
    taken(
      kind,
      T(
        'Ark yanığı her zaman kusurdur: kesilerek çıkarılır veya taşlanıp dağlama (%10 amonyum persülfat / %5 nital) ile giderildiği doğrulanır.',
        'Arc burns are always defects: cut out, or ground and removal confirmed by etching (10 % ammonium persulfate / 5 % nital).',
      ),
    ),
  ),
  {
    id: 'pipe.lam',
    label: T('Uç / ağızda laminasyon veya kalıntı', 'Lamination or inclusion at pipe end / bevel'),
    inputs: [mm('len', 'Çevresel boy', 'Circumferential length')],
    cite: api('9.10.4', 46),
    ...taken(
      kind,
      T(
        tr`Gözle görülen çevresel boyu ${LONGEST_LAMINATION} mm’yi aşan laminasyon kusurdur (red veya kesip atma).`,
        en`A visually determined circumferential length > ${LONGEST_LAMINATION} mm is a defect (reject or cut back).`,
      ),
    ),
    // Needs nothing from the context: the limit is a fixed length, whatever the diameter or wall.
    evaluate: ({ len }) => atMost(len, LONGEST_LAMINATION),
  },
  {
    id: 'pipe.dent',
    label: T('Ezik (dent)', 'Dent'),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      mm('len', 'En büyük boy', 'Max length'),
      sel(
        'gouge',
        'Keskin dipli çentik var mı',
        'Sharp-bottom gouge',
        [
          ['no', 'Yok', 'No'],
          ['yes', 'Var', 'Yes'],
        ],
        'no',
      ),
    ],
    cite: api('9.10.5.2', 46),
    ...taken(
      kind,
      T(
        tr`Derinlik: normal kontura uzatılan hat ile boşluk. Boy her yönde ≤ ${LONGEST_DENT}D.`,
        en`Depth: gap to the prolongation of the normal contour. Length in any direction ≤ ${LONGEST_DENT}D.`,
      ),
    ),
    evaluate: dent,
  },
  {
    id: 'pipe.flat',
    label: T('Geometrik sapma (düz bölge, tepe; ezik dışı)', 'Geometric deviation (flat spot, peak; not dents)'),
    inputs: [mm('depth', 'Derinlik', 'Depth')],
    cite: api('9.10.5.1', 46),
    ...taken(kind),
    // The same 3.2 mm as for a gouged dent, but without a length limit, so the pipe diameter is
    // not needed.
    evaluate: ({ depth }) => atMost(depth, 3.2),
  },
  {
    id: 'pipe.hardspot',
    label: T('Sert nokta', 'Hard spot'),
    inputs: [
      mm('size', 'En büyük boyut', 'Max dimension'),
      hardness('hv', 'HV10'),
      hardness('hrc', 'HRC'),
      hardness('hbw', 'HBW'),
      sel(
        'surf',
        'Yüzey (ekşi servis)',
        'Surface (sour service)',
        [
          ['ext', 'Dış', 'External'],
          ['int', 'İç', 'Internal'],
        ],
        'ext',
      ),
    ],
    cite: api('9.10.6, H.5.2', 45),
    ...taken(
      kind,
      T(
        `Herhangi bir yönde > ${LARGEST_SPOT} mm ve sertlik sınırı aşılırsa kusur. Ekşi servis (Ek H): iç yüzey ${hardnessText(HARDNESS.sourInside)}, dış yüzey ${hardnessText(HARDNESS.sourOutside)}.`,
        `Defect if > ${LARGEST_SPOT} mm in any direction and above the hardness limit. Sour service (Annex H): internal ${hardnessText(HARDNESS.sourInside)}, external ${hardnessText(HARDNESS.sourOutside)}.`,
      ),
    ),
    evaluate: hardSpot,
  },
  {
    id: 'pipe.other',
    label: T('Diğer yüzey kusurları (gözle)', 'Other surface imperfections (visual)'),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      mm('rem', 'Kalan et (isteğe bağlı)', 'Remaining wall (optional)'),
      mm('tmin', 'En az et (isteğe bağlı)', 'Minimum wall (optional)'),
    ],
    cite: api('9.10.7', 47),
    ...taken(
      kind,
      T(
        tr`Derinlik ≤ ${DEEPEST}t ve kalan et en az et kalınlığının altına inmiyorsa kabul; > ${DEEPEST}t kusur.`,
        en`Acceptable if depth ≤ ${DEEPEST}t and the minimum wall is not encroached; > ${DEEPEST}t is a defect.`,
      ),
    ),
    evaluate: otherImperfection,
  },
];
