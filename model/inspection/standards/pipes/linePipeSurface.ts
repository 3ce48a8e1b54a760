// Surface imperfections of line pipe, and what the standard makes of them.
import { inBoth } from '../../../language.ts';
import { byHand } from '../../check/byHand.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { atMost, combine, judged, SLACK } from '../../check/limits.ts';
import { fx, size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, InputDef, Values } from '../../check/standardDef.ts';
import { api, iso, isSaw, needSizes, taken } from './linePipeClauses.ts';
import type { LinePipeKind } from './linePipeTables.ts';

const UNDERCUT = T('≤ 0,4 mm serbest; ≤ 0,8 mm koşullu', '≤ 0.4 mm free; ≤ 0.8 mm conditional');

function undercut(values: Values, context: Values): CheckOutcome {
  const depth = size(values.depth);
  if (Number.isNaN(depth)) return { verdict: 'incomplete', limit: UNDERCUT };
  if (depth <= 0.4) return { verdict: 'ok', limit: UNDERCUT };
  if (depth > 0.8) {
    return { verdict: 'nok', limit: UNDERCUT, detail: T('0,8 mm’den derin: kusur', 'Deeper than 0.8 mm: defect') };
  }
  const wall = size(context.t);
  const missing = needSizes(wall);
  if (missing) return missing;
  const [length, count] = [size(values.len), size(values.count)];
  if (Number.isNaN(length + count) || !values.ground) {
    const detail = T('Boy, adet ve taşlama bilgisini girin.', 'Enter length, count and grinding.');
    return { verdict: 'incomplete', limit: UNDERCUT, detail };
  }
  const isLeft = length <= 0.5 * wall + SLACK && depth <= 0.1 * wall + SLACK && count <= 2 && values.ground === 'yes';
  const limit = inBoth((lang) => {
    const [longest, deepest] = [fx(0.5 * wall, 2, lang), fx(0.1 * wall, 2, lang)];
    return lang === 'tr'
      ? `boy ≤ ${longest} mm, derinlik ≤ ${deepest} mm, ≤ 2 / 300 mm, taşlanmış`
      : `length ≤ ${longest} mm, depth ≤ ${deepest} mm, ≤ 2 / 300 mm, ground`;
  });
  return { verdict: judged(isLeft), limit };
}

const HARDNESS = {
  usual: { hv: 345, hrc: 35, hbw: 327 },
  sourInside: { hv: 250, hrc: 22, hbw: 240 },
  sourOutside: { hv: 275, hrc: 27, hbw: 260 },
};

function hardSpot(values: Values, { sour }: Values): CheckOutcome {
  const sourLimits = values.surf === 'int' ? HARDNESS.sourInside : HARDNESS.sourOutside;
  const { hv, hrc, hbw } = sour === 'yes' ? sourLimits : HARDNESS.usual;
  const hardest = `≤ ${hv} HV10 / ${hrc} HRC / ${hbw} HBW`;
  const limit = T(`> 50 mm ise ${hardest}`, `if > 50 mm: ${hardest}`);
  const extent = size(values.size);
  if (Number.isNaN(extent)) return { verdict: 'incomplete', limit };
  if (extent <= 50) {
    const detail = T('50 mm ve altı: sert nokta kusuru sayılmaz', '50 mm or less: not a hard-spot defect');
    return { verdict: 'ok', limit, detail };
  }
  const measured = combine([
    { name: 'HV10', out: atMost(values.hv, hv, { unit: 'HV10' }) },
    { name: 'HRC', out: atMost(values.hrc, hrc, { unit: 'HRC' }) },
    { name: 'HBW', out: atMost(values.hbw, hbw, { unit: 'HBW' }) },
  ]);
  return { ...measured, limit };
}

function otherImperfection({ depth, rem, tmin }: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  const missing = needSizes(wall);
  if (missing) return missing;
  const deepest = 0.125 * wall;
  const out = atMost(depth, deepest);
  if (out.verdict === 'ok' && size(rem) < size(tmin)) {
    const detail = T('Kalan et en az et kalınlığının altında', 'Remaining wall below minimum');
    return { ...out, verdict: 'nok', detail };
  }
  return { ...out, detail: inBoth((lang) => `${fx(0.125, 3, lang)} × t = ${fx(deepest, 2, lang)} mm`) };
}

function dent({ depth, len, gouge }: Values, context: Values): CheckOutcome {
  const diameter = size(context.d);
  return (
    needSizes(diameter) ??
    combine([
      { name: T('derinlik', 'depth'), out: atMost(depth, gouge === 'yes' ? 3.2 : 6.4) },
      { name: T('boy', 'length'), out: atMost(len, 0.5 * diameter) },
    ])
  );
}

const hardness = (id: string, unit: string): InputDef => ({
  id,
  label: T(`Sertlik ${unit}`, `Hardness ${unit}`),
  kind: 'num',
  unit,
  optional: true,
});

export const surfaceChecks = (kind: LinePipeKind): CheckDef[] => [
  {
    id: 'pipe.undercut',
    label: T('Yanma oluğu (SAW / COW dikiş)', 'Undercut (SAW / COW seam)'),
    help:
      kind === 'iso'
        ? T(
            '≤ 0,4 mm her boyda kabul; ≤ 0,8 mm ve ≤ %10 t derin, ≤ t/2 uzun, 300 mm’de ≤ 2 adet ve taşlanmışsa kabul; iç ve dış yanma oluğu çakışamaz.',
            '≤ 0.4 mm acceptable at any length; ≤ 0.8 mm and ≤ 10 % t deep, ≤ t/2 long, ≤ 2 per 300 mm and dressed out acceptable; coincident ID/OD undercuts not acceptable.',
          )
        : T(
            '≤ 0,4 mm her boyda kabul; 0,4–0,8 mm: boy ≤ 0,5t, derinlik ≤ 0,1t, 300 mm’de ≤ 2 adet ve taşlanmışsa kabul; aksi halde kusur.',
            '≤ 0.4 mm acceptable at any length; 0.4–0.8 mm: length ≤ 0.5t, depth ≤ 0.1t, ≤ 2 per 300 mm and ground; otherwise defect.',
          ),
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
        'Gözle görülen çevresel boyu 6,4 mm’yi aşan laminasyon kusurdur (red veya kesip atma).',
        'A visually determined circumferential length > 6.4 mm is a defect (reject or cut back).',
      ),
    ),
    evaluate: ({ len }) => atMost(len, 6.4),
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
        'Derinlik: normal kontura uzatılan hat ile boşluk. Boy her yönde ≤ 0,5D.',
        'Depth: gap to the prolongation of the normal contour. Length in any direction ≤ 0.5D.',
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
        'Herhangi bir yönde > 50 mm ve sertlik sınırı aşılırsa kusur. Ekşi servis (Ek H): iç yüzey 250 HV10 / 22 HRC / 240 HBW, dış yüzey 275 HV10 / 27 HRC / 260 HBW.',
        'Defect if > 50 mm in any direction and above the hardness limit. Sour service (Annex H): internal 250 HV10 / 22 HRC / 240 HBW, external 275 HV10 / 27 HRC / 260 HBW.',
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
        'Derinlik ≤ 0,125t ve kalan et en az et kalınlığının altına inmiyorsa kabul; > 0,125t kusur.',
        'Acceptable if depth ≤ 0.125t and the minimum wall is not encroached; > 0.125t is a defect.',
      ),
    ),
    evaluate: otherImperfection,
  },
];
