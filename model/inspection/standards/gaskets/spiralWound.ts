// ASME B16.20: spiral-wound gaskets.
import { bandsOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { byId } from '../../check/cells.ts';
import { MEASURED, mm, NOMINAL, sel, T } from '../../check/inputs.ts';
import { between, tolerance } from '../../check/limits.ts';
import { type PlusMinus, within, withinBy } from '../../check/nominal.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { at, isSW, NPS_MISSING, npsOf, on1647 } from './b1620Context.ts';
import { SW_FILLER_COLOR, SW_METAL_COLOR } from './b1620Materials.ts';

/** In mm. */
const USUAL_THICKNESS = 4.45;
/**
 * 4.45 / 25.4 is 0.1752, so the help text shows 0.175 in. The string is for display only; the
 * check itself works in mm.
 */
const USUAL_INCHES = (USUAL_THICKNESS / 25.4).toFixed(3);
const TABLES = 'Table SW-2.1-1/2/3';
const DIMENSION_FIGURES = ['b1620-table-sw-2-1-1', 'b1620-table-sw-2-1-1b'];

/**
 * Only the label differs from a plain nominal input, telling the inspector to look the value up.
 * The key must stay 'nominal', because the evaluators find the value by that name.
 */
const FROM_TABLE = [MEASURED, mm('nominal', 'Nominal (tablodan)', 'Nominal (from table)')];
/**
 * The limits are absolute and need no nominal. The centering ring, the inner ring and the grooved
 * metal core in metalGaskets.ts share this function, so a change of limits moves all three checks.
 */
export const ringThickness = ({ measured }: Values): CheckOutcome => between(measured, 2.97, 3.33, 'mm');

/** Gaskets for B16.5 flanges follow the size. */
const byFlange =
  (for1647: (values: Values, context: Values) => CheckOutcome, ...for165: (readonly [upToNps: number, PlusMinus])[]) =>
  (values: Values, context: Values): CheckOutcome =>
    (on1647(context) ? for1647 : withinBy(npsOf, bandsOf(...for165), NPS_MISSING))(values, context);

/** The NPS from which on every gasket of a class has an inner ring. */
const INNER_RING_FROM = new Map([
  ['900', 24],
  ['1500', 12],
  ['2500', 4],
]);
/**
 * The help text is derived from the map, so it follows any change of the thresholds. It reads
 * "Class 900 NPS ≥ 24, Class 1500 NPS ≥ 12, Class 2500 NPS ≥ 4", in the map's insertion order.
 */
const LARGE = [...INNER_RING_FROM].map(([cls, nps]) => `Class ${cls} NPS ≥ ${nps}`).join(', ');

/**
 * The three needs differ in what a missing ring means: 'required' rejects the gasket, 'purchaser'
 * leaves the decision to the inspector, and 'optional' accepts it.
 */
type InnerRing = 'required' | 'purchaser' | 'optional';

/**
 * Works from the context alone, so the need can be told before the inspector has answered whether
 * a ring is present.
 */
export function innerRingRequired(context: Values): InnerRing {
  const { filler, cls = '' } = context;
  // A class outside the map gets an infinite threshold and so never counts as large. Class 1500 at
  // NPS 12 is large because 12 ≥ 12, while Class 600 at NPS 24 is not. The empty default for cls
  // gives the lookup a string key that matches no entry.
  const isLarge = npsOf(context) >= (INNER_RING_FROM.get(cls) ?? Number.POSITIVE_INFINITY);
  // This test must come before the one for FG: an FG gasket of Class 2500 and NPS 6 needs its ring
  // regardless of the purchaser, and asking about the filler first would weaken that to
  // 'purchaser'.
  if (filler === 'PTFE' || isLarge) return 'required';
  return filler === 'FG' ? 'purchaser' : 'optional';
}

/**
 * Keyed by the union type, so adding a fourth need without its wording fails to compile.
 */
const INNER_RING: Record<InnerRing, Bilingual> = {
  required: T('İç halka zorunlu', 'Inner ring required'),
  purchaser: T(
    'İç halka verilir (alıcı aksini belirtmedikçe)',
    'Inner ring furnished (unless purchaser specifies otherwise)',
  ),
  optional: T('Zorunlu değil', 'Not required'),
};

/**
 * The verdict depends on the answer first and on the need second, and the need is returned as the
 * limit in every case, so the inspector sees it even while the answer is open.
 */
function innerRing({ has }: Values, context: Values): CheckOutcome {
  const need = innerRingRequired(context);
  const limit = INNER_RING[need];
  // A ring that is present satisfies all three needs, including the one where it is optional.
  if (has === 'yes') return { verdict: 'ok', limit };
  // Anything but 'yes' and 'no', an unanswered question included, stops here. Without this line a
  // missing answer would be treated as a missing ring and could reject the gasket.
  if (has !== 'no') return { verdict: 'incomplete', limit };
  // From here on the ring is known to be absent. That is decisive for 'required' and 'optional';
  // the 'purchaser' case falls through, because only the order can tell whether leaving it out was
  // agreed.
  if (need !== 'purchaser') return { verdict: need === 'required' ? 'nok' : 'ok', limit };
  return {
    verdict: 'manual',
    limit,
    detail: T('Siparişte iç halkasız istenmiş mi kontrol edin.', 'Check whether the PO asks for no inner ring.'),
  };
}

/** The inspector compares; the expected colours are told. */
function colourCode(_: Values, context: Values): CheckOutcome {
  const metal = byId(SW_METAL_COLOR, context.metal);
  const filler = byId(SW_FILLER_COLOR, context.filler);
  // With neither material known there is nothing to tell, so the limit is left out instead of
  // being shown as an empty text.
  if (!metal && !filler) return { verdict: 'manual' };
  // The text is built once per language. A material that was not found contributes no element to
  // the list, so a single known one appears alone, without a dangling separator.
  const limit = inBoth((lang) => {
    const [edge, stripes] = lang === 'tr' ? ['Kenar', 'Şerit'] : ['Edge', 'Stripes'];
    return [
      ...(metal ? [`${edge}: ${metal.color[lang]} (${metal.mark})`] : []),
      ...(filler ? [`${stripes}: ${filler.color[lang]} (${filler.name[lang]})`] : []),
    ].join(' · ');
  });
  // The verdict stays manual even when both colours are known, as the check has no inputs that
  // could be compared with them.
  return { verdict: 'manual', limit };
}

/**
 * In the byFlange calls the first argument is the rule for when on1647 holds, and the rest are
 * bands by upper NPS for the other gaskets. For the winding OD, NPS 6 falls in the band up to 8
 * and gets ±0.8 mm, while NPS 10 gets +1.5 / −0.8 mm. Each band list ends in Infinity so that no
 * size is left above the last band. The winding ID nests a second band list as its first argument,
 * since there the size matters under on1647 as well.
 */
const checks: CheckDef[] = [
  {
    id: 'sw.thk',
    label: T('Sargı kalınlığı (metal, dolgu hariç)', 'Winding thickness (metal, excluding filler)'),
    help: T(
      tr`Nominal genellikle ${USUAL_THICKNESS} mm (${USUAL_INCHES} in).`,
      en`Nominal usually ${USUAL_THICKNESS} mm (${USUAL_INCHES} in).`,
    ),
    inputs: [MEASURED, { ...NOMINAL, def: String(USUAL_THICKNESS) }],
    cite: at('Table SW-2.1-1 Gen. Note (b)', 32),
    verified: true,
    figures: DIMENSION_FIGURES,
    // An empty or blank nominal falls back to 4.45 mm, which gives limits of 4.32 and 4.58. The
    // operator has to be ||, because a trimmed blank is an empty string and ?? would let it
    // through. The fallback is passed as a string, like the other entered values.
    evaluate: (values) =>
      tolerance(
        { ...values, nominal: values.nominal?.trim() || String(USUAL_THICKNESS) },
        'measured',
        'nominal',
        0.13,
        0.13,
      ),
  },
  {
    id: 'sw.od',
    label: T('Sargı dış çapı', 'Winding outside diameter'),
    inputs: FROM_TABLE,
    cite: at(TABLES, 32),
    verified: true,
    figures: DIMENSION_FIGURES,
    evaluate: byFlange(within(1.5, 1.5), [8, [0.8, 0.8]], [Infinity, [1.5, 0.8]]),
  },
  {
    id: 'sw.id',
    label: T('Sargı iç çapı', 'Winding inside diameter'),
    inputs: FROM_TABLE,
    cite: at(TABLES, 32),
    verified: true,
    figures: DIMENSION_FIGURES,
    evaluate: byFlange(
      withinBy(npsOf, bandsOf<PlusMinus>([34, [0.8, 0.8]], [Infinity, [1.5, 1.5]]), NPS_MISSING),
      [8, [0.4, 0.4]],
      [Infinity, [0.8, 0.8]],
    ),
  },
  {
    id: 'sw.crod',
    label: T('Merkezleme halkası dış çapı', 'Centering ring outside diameter'),
    inputs: FROM_TABLE,
    cite: at(`${TABLES} Note 4`, 32),
    verified: true,
    figures: DIMENSION_FIGURES,
    evaluate: within(0.8, 0.8),
  },
  {
    id: 'sw.crthk',
    label: T('Merkezleme halkası kalınlığı', 'Centering ring thickness'),
    help: T('Merkezleme halkası her zaman bulunmalı.', 'A centering ring is always required.'),
    inputs: [MEASURED],
    cite: at('SW-2.4', 28),
    verified: true,
    evaluate: ringThickness,
  },
  {
    id: 'sw.inner',
    label: T('İç halka gerekliliği', 'Inner ring requirement'),
    help: T(
      `PTFE dolguda her zaman; ${LARGE} her dolguda; esnek grafitte alıcı aksini belirtmedikçe.`,
      `Always with PTFE filler; any filler at ${LARGE}; flexible graphite unless the purchaser specifies otherwise.`,
    ),
    inputs: [
      sel('has', 'İç halka var mı', 'Inner ring present', [
        ['yes', 'Var', 'Yes'],
        ['no', 'Yok', 'No'],
      ]),
    ],
    cite: at('SW-2.5', 28),
    verified: true,
    evaluate: innerRing,
  },
  {
    id: 'sw.irid',
    label: T('İç halka iç çapı', 'Inner ring inside diameter'),
    inputs: FROM_TABLE,
    cite: at('Table SW-2.1-4/5/6', 37),
    verified: true,
    evaluate: byFlange(within(3, 3), [3, [0.8, 0.8]], [Infinity, [1.5, 1.5]]),
  },
  {
    id: 'sw.irthk',
    label: T('İç halka kalınlığı', 'Inner ring thickness'),
    inputs: [MEASURED],
    cite: at('SW-2.5', 28),
    verified: true,
    evaluate: ringThickness,
  },
  {
    id: 'sw.color',
    label: T('Renk kodu (sargı metali ve dolgu şeritleri)', 'Colour code (winding metal and filler stripes)'),
    help: T(
      'Sargı metali: merkezleme halkası dış kenarında sürekli renk. Dolgu: NPS ≥ 1½ dört aralıklı şerit (~90°), küçüklerde ≥ 2 şerit (180°).',
      'Winding metal: continuous colour on the centering ring outer edge. Filler: NPS ≥ 1½ four intermittent stripes (~90°), smaller ≥ 2 stripes (180°).',
    ),
    inputs: [],
    cite: at('Table SW-3-1, SW-4.3', 44),
    verified: true,
    figures: ['b1620-table-sw-3-1'],
    evaluate: colourCode,
  },
  byHand(
    'sw.mark',
    T('İşaretleme (merkezleme halkasında, harf ≥ 2,5 mm)', 'Marking (on centering ring, letters ≥ 2.5 mm)'),
    at('SW-4', 29),
    {
      help: T(
        'Üretici, NPS, sınıf(lar), sargı metali (304 ise yazılmayabilir), dolgu, halka metali, B16.47 flanşı için "B16.47 A/B" ve "ASME B16.20".',
        'Manufacturer, NPS, class(es), winding metal (may be omitted for 304), filler, ring metal, "B16.47 A/B" for B16.47 flanges, and "ASME B16.20".',
      ),
    },
  ),
  byHand(
    'sw.build',
    T(
      'Yapım: dolgusuz iç / dış sargılar ve punta kaynakları',
      'Construction: unfilled inner / outer plies and spot welds',
    ),
    at('SW-2.2, SW-2.3', 28),
    {
      help: T(
        '≥ 3 dolgusuz iç sargı (≥ 3 punta, aralık ≤ 76 mm); ≥ 3 dolgusuz dış sargı (≥ 3 punta, sonuncusu terminal kaynak); ilk punta terminal kaynağa ≤ 38 mm; terminal kaynaktan sonra ≤ 4 boş sargı. Dolgu iki yüzde de metal sargının altına inmemeli.',
        '≥ 3 unfilled inner plies (≥ 3 spot welds, spacing ≤ 76 mm); ≥ 3 unfilled outer plies (≥ 3 welds, last = terminal weld); first weld ≤ 38 mm from terminal weld; ≤ 4 loose windings beyond it. Filler not below the metal winding on either face.',
      ),
    },
  ),
  byHand(
    'sw.visual',
    T('Görsel: sargı boşluğu, içe bombe, hasar yok', 'Visual: no winding gaps, inward buckling, damage'),
    { ref: '—' },
    {
      help: T(
        'B16.20 bu konuda sayısal kabul kriteri vermez; şartname / üretici kriterine göre.',
        'B16.20 gives no numeric criteria for this; per specification / manufacturer.',
      ),
    },
  ),
];

/**
 * Sets isSW on each check, replacing any applies from the list, so a check meant for only some
 * spiral-wound gaskets cannot express that above.
 */
export const swChecks = checks.map((check): CheckDef => ({ ...check, applies: isSW }));
