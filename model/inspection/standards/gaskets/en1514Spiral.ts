// EN 1514-2: spiral wound gaskets.
import { type Bilingual, inBoth } from '#model/language.ts';
import { n } from '#model/typedNumber.ts';
import { byHand } from '../../check/byHand.ts';
import { byId } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { dnOf, needDn } from '../../check/dn.ts';
import { MEASURED, mm, num, pct, sel, T } from '../../check/inputs.ts';
import { atMost, between, combine, type Part } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { notInTable } from '../../check/missing.ts';
import { tolNom } from '../../check/nominal.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { en, spanText, tr } from '../../check/told.ts';
import { isPart, typeCode } from './en1514Context.ts';
import { componentDiameters, HIGH_PRESSURES, isHighPressure } from './en1514Diameters.ts';
import { EN1514_2_FILLER, EN1514_2_METAL } from './en1514SpiralTables.ts';

/**
 * Either condition is enough: a PTFE filler requires the ring at every pressure, and a high
 * pressure requires it with every filler.
 */
export const en1514_2InnerRequired = (context: Values): boolean => context.filler === 'PTFE' || isHighPressure(context);

/**
 * Settles first whether a ring is required, then whether one is present, and carries the
 * requirement as the limit in every outcome. For example, type CO with PTFE filler and no answer
 * gives present "no" against a mandatory ring, hence "nok".
 */
function innerRing({ has }: Values, context: Values): CheckOutcome {
  const isRequired = en1514_2InnerRequired(context);
  const limit = isRequired
    ? T('İç halka zorunlu', 'Inner ring mandatory')
    : T('Zorunlu değil (tavsiye edilir; siparişe bakın)', 'Not mandatory (recommended; check the order)');
  const type = typeCode(context);
  // An answer from the inspector wins over the type code, so "no" on a CI gasket counts as no
  // ring. With a blank answer CI implies a ring and CO implies none; another type leaves the
  // question open, which ends as "incomplete" below.
  const present = has || (type === 'CI' ? 'yes' : type === 'CO' ? 'no' : '');
  // A ring that is present passes whether or not it is required, so the requirement matters only
  // for a missing one.
  if (present === 'yes') return { verdict: 'ok', limit };
  if (present !== 'no') return { verdict: 'incomplete', limit };
  if (isRequired) return { verdict: 'nok', limit };
  // Reached only when the ring is absent and not mandatory. The order may still ask for one, which
  // the context cannot tell, so a person has to decide.
  return {
    verdict: 'manual',
    limit,
    detail: T('Sipariş iç halka istiyor mu kontrol edin.', 'Check whether the order requires an inner ring.'),
  };
}

/** Figure 2, in mm: the height of the metal winding, and how far the filler stands above it. */
const WINDING = { height: 4.5, plus: 0.3 };
/**
 * Accepts 0.2 to 0.4 mm. The help text works out its minimum from the same two fields, so a change
 * here moves the check and its explanation together.
 */
const FILLER = { height: 0.3, either: 0.1 };

/** How far the inner ring may move, in mm: up to this DN, and above. */
const MOVEMENT = { upTo: 200, small: 0.2, large: 0.4 };

/** Empty wraps, and the welds on each side. */
const WRAPS = { outside: [3, 5], inside: [2, 3], welds: 4 } as const;

/** The fewest filler stripes: below this DN, and from it on. */
const STRIPES = { from: 40, small: 2, large: 4 };

/**
 * Four separate counts merged into one outcome, each under its own name. Wraps have a lower and an
 * upper bound, 3 to 5 outside and 2 to 3 inside, while welds have only a minimum of 4. The spreads
 * compile because WRAPS is declared as const, which makes each pair a tuple of known length.
 */
const wraps = ({ od, id, wo, wi }: Values): CheckOutcome =>
  combine([
    { name: 'OD', out: between(od, ...WRAPS.outside, '') },
    { name: 'ID', out: between(id, ...WRAPS.inside, '') },
    { name: T('dış kaynak', 'outer welds'), out: atLeast(wo, WRAPS.welds, '') },
    { name: T('iç kaynak', 'inner welds'), out: atLeast(wi, WRAPS.welds, '') },
  ]);

/**
 * Must equal the English colour text in EN1514_2_METAL letter for letter, because colourCode
 * compares the two. Rewording only one of them would silently drop the note about agreeing a code
 * with the purchaser.
 */
const NO_COLOUR = 'No colour';

/**
 * Builds the expected marking from Table 2 as the limit, then judges only what the inspector
 * answered. Metal 316 with filler FG at DN 100 gives "Rim: Green · Stripes: Grey stripe · ≥ 4
 * stripes".
 */
function colourCode({ rimOk, stripeOk, count }: Values, context: Values): CheckOutcome {
  const metal = byId(EN1514_2_METAL, context.metal);
  const filler = byId(EN1514_2_FILLER, context.filler);
  // Stops only when both are unknown. With one of them found, the limit simply shows that half.
  if (!metal && !filler)
    return notInTable(T('Bağlamda sargı metali ve dolguyu seçin.', 'Select winding metal and filler in the context.'));

  const dn = dnOf(context);
  // NaN has to be caught first: it compares false with 40, so a missing DN would otherwise demand
  // the larger count. ASB is left out because its table entry says there is no stripe. DN 32 needs
  // 2 stripes, DN 40 already 4.
  const fewest =
    Number.isNaN(dn) || filler?.id === 'ASB' ? undefined : dn < STRIPES.from ? STRIPES.small : STRIPES.large;
  // Each piece is a list of one string or none, so a missing metal, filler or count leaves no
  // stray separator when the pieces are joined.
  const limit = inBoth((lang) => {
    const [rim, stripes, stripe] = lang === 'tr' ? ['Kenar', 'Şerit', 'şerit'] : ['Rim', 'Stripes', 'stripes'];
    return [
      ...(metal ? [`${rim}: ${metal.color[lang]}`] : []),
      ...(filler ? [`${stripes}: ${filler.stripe[lang]}`] : []),
      ...(filler && fewest ? [`≥ ${fewest} ${stripe}`] : []),
    ].join(' · ');
  });
  // Turns a yes or no into a single part and anything else into an empty list, so an unanswered
  // question does not weigh on the verdict.
  const seen = (name: Bilingual, answer: string | undefined): Part[] =>
    answer === 'yes' || answer === 'no' ? [{ name, out: { verdict: answer === 'yes' ? 'ok' : 'nok' } }] : [];
  // The count joins in only when a minimum is known and the entry reads as a number.
  const parts = [
    ...seen(T('kenar', 'rim'), rimOk),
    ...seen(T('şerit', 'stripe'), stripeOk),
    ...(fewest && !Number.isNaN(n(count)) ? [{ name: T('sayı', 'count'), out: atLeast(count, fewest, '') }] : []),
  ];
  // With nothing answered there is nothing to combine. The limit is still returned, so the
  // inspector sees which colours to look for.
  if (parts.length === 0) return { verdict: 'manual', limit };
  const { verdict, detail } = combine(parts);
  // A detail from combine takes precedence over the note below. An unselected metal leaves here as
  // well, since its colour is undefined and not "No colour"; only metals such as 309 or 430 go on.
  if (detail || metal?.color.en !== NO_COLOUR) return { verdict, limit, ...(detail && { detail }) };
  return {
    verdict,
    limit,
    detail: T(
      'Bu metal için Tablo 2’de renk yok: alıcıyla anlaşılan kod.',
      'No colour for this metal in Table 2: code agreed with the purchaser.',
    ),
  };
}

const YES_NO = [
  ['yes', 'Evet', 'Yes'],
  ['no', 'Hayır', 'No'],
] as const;
const maybe = { optional: true };
const at = citesBehind(2);
/**
 * Comes from the module that also supplies isHighPressure, so the help text does not repeat the
 * pressures by hand.
 */
const PRESSURES = HIGH_PRESSURES.map((pn) => `PN ${pn}`).join(', ');

const checks: CheckDef[] = [
  {
    id: 'e2.inner',
    label: T('İç halka gerekliliği (EN 1514-2)', 'Inner ring requirement (EN 1514-2)'),
    help: T(
      `İç halka zorunlu: PTFE dolgulu tüm contalar ve ${PRESSURES}. Diğerlerinde kuvvetle tavsiye edilir (siparişte belirtilir). Tüm contalarda merkezleme halkası bulunur.`,
      `Inner ring mandatory: all gaskets with PTFE filler and ${PRESSURES}. Strongly recommended for others (specify on order). All gaskets have a centring ring.`,
    ),
    inputs: [
      sel('has', 'İç halka var mı', 'Inner ring present', [
        ['yes', 'Var (C/I)', 'Yes (C/I)'],
        ['no', 'Yok (C/O)', 'No (C/O)'],
      ]),
    ],
    cite: at('1514-2 4.1.3, 6', 8),
    verified: true,
    evaluate: innerRing,
  },
  {
    id: 'e2.ring',
    label: T('Merkezleme (kılavuz) halkası kalınlığı', 'Centring (guide) ring thickness'),
    inputs: [MEASURED],
    cite: at('1514-2 4.1.1', 7),
    verified: true,
    // The allowances follow the nominal value, upper before lower, which gives 2.75 to 3.25 mm.
    evaluate: ({ measured }) => tolNom(measured, 3, 0.25, 0.25),
  },
  {
    id: 'e2.wind',
    label: T(
      'Sızdırmazlık elemanı kalınlığı (profilli metal sargı genişliği)',
      'Sealing element thickness (width of profiled metal winding)',
    ),
    help: T(
      tr`Dolgu hariç metal sargı yüksekliği; ${WINDING.height} mm +${WINDING.plus} / 0.`,
      en`Metal winding height excluding filler; ${WINDING.height} mm +${WINDING.plus} / 0.`,
    ),
    inputs: [MEASURED],
    cite: at('1514-2 4.1.1, Figure 2', 8),
    verified: true,
    // One-sided, 4.5 to 4.8 mm. The order of the last two arguments matters: swapped, they would
    // accept 4.2 to 4.5 mm.
    evaluate: ({ measured }) => tolNom(measured, WINDING.height, WINDING.plus, 0),
  },
  {
    id: 'e2.strip',
    label: T('Sargı metal şerit kalınlığı', 'Winding metal strip thickness'),
    inputs: [MEASURED],
    cite: at('1514-2 4.1.1, Figure 2', 8),
    verified: true,
    // Accepts 0.18 to 0.22 mm.
    evaluate: ({ measured }) => tolNom(measured, 0.2, 0.02, 0.02),
  },
  {
    id: 'e2.filler',
    label: T('Dolgunun profilli metalden çıkıntısı', 'Filler protrusion above the profiled metal'),
    help: T(
      tr`${FILLER.height} ± ${FILLER.either} mm (Şekil 2: en az ${FILLER.height - FILLER.either} mm).`,
      en`${FILLER.height} ± ${FILLER.either} mm (Figure 2: min ${FILLER.height - FILLER.either} mm).`,
    ),
    inputs: [MEASURED],
    cite: at('1514-2 4.1.1, Figure 2', 8),
    verified: true,
    evaluate: ({ measured }) => tolNom(measured, FILLER.height, FILLER.either, FILLER.either),
  },
  {
    id: 'e2.groove',
    label: T(
      'Kılavuz halkadaki yuva kanalının merkezden kayması',
      'Offset of the sealing element groove from guide ring centre',
    ),
    inputs: [mm('measured', 'Kayma', 'Offset')],
    cite: at('1514-2 4.1.1, Figure 2', 8),
    verified: true,
    // An offset has no nominal value to keep to, so only an upper limit applies.
    evaluate: ({ measured }) => atMost(measured, 0.1),
  },
  {
    id: 'e2.move',
    label: T(
      'İç halka merkezinin kılavuz halkaya göre hareketi',
      'Movement of inner ring centre relative to guide ring',
    ),
    help: T(
      tr`İç halkanın boru deliğine taşmasını sınırlar: DN ≤ ${MOVEMENT.upTo} en çok ${MOVEMENT.small} mm; DN > ${MOVEMENT.upTo} en çok ${MOVEMENT.large} mm.`,
      en`Limits protrusion of the inner ring into the bore: DN ≤ ${MOVEMENT.upTo} max ${MOVEMENT.small} mm; DN > ${MOVEMENT.upTo} max ${MOVEMENT.large} mm.`,
    ),
    inputs: [mm('measured', 'Hareket', 'Movement')],
    cite: at('1514-2 4.1.1, Figure 2', 7),
    verified: true,
    // Depends on the type code alone, not on the answer given in e2.inner. A gasket with another
    // type does not get this check even if its inner ring was reported as present.
    applies: (context) => typeCode(context) === 'CI',
    // needDn has to come first, because a missing DN read as NaN would fail the comparison and be
    // given the looser limit. DN 200 still falls under 0.2 mm; DN 250 gets 0.4 mm.
    evaluate: ({ measured }, context) =>
      needDn(context) ?? atMost(measured, dnOf(context) <= MOVEMENT.upTo ? MOVEMENT.small : MOVEMENT.large),
  },
  {
    id: 'e2.wraps',
    label: T('Boş sargı ve punta kaynağı sayısı', 'Number of empty wraps and spot welds'),
    help: T(
      tr`Dış çapta ${spanText(WRAPS.outside)} boş sargı, iç çapta ${spanText(WRAPS.inside)} boş sargı; iç ve dış boş sargılarda her birinde en az ${WRAPS.welds} kaynak. Yalnız saydıklarınızı girin.`,
      en`OD ${spanText(WRAPS.outside)} empty wraps, ID ${spanText(WRAPS.inside)} empty wraps; at least ${WRAPS.welds} welds each on the inner and outer empty wraps. Enter only what you count.`,
    ),
    inputs: [
      num()('od', 'Dış boş sargı', 'Outer empty wraps', maybe),
      num()('id', 'İç boş sargı', 'Inner empty wraps', maybe),
      num()('wo', 'Dış sargı kaynak sayısı', 'Welds on outer wraps', maybe),
      num()('wi', 'İç sargı kaynak sayısı', 'Welds on inner wraps', maybe),
    ],
    cite: at('1514-2 4.1.1, Figure 2', 8),
    verified: true,
    evaluate: wraps,
  },
  {
    id: 'e2.dims',
    label: T(
      'Bileşen çapları (Tablo 1: d2, d3, bIR, bD en az; d1, d4 nominal)',
      'Component diameters (Table 1: d2, d3, bIR, bD minimum; d1, d4 nominal)',
    ),
    help: T(
      'd1 iç halka iç çapı, bIR iç halka genişliği, d2 sızdırmazlık elemanı iç çapı, bD eleman genişliği, d3 kılavuz halka iç çapı, d4 kılavuz halka dış çapı. bIR, d2, bD, d3 EN AZ değerdir; d1 ve d4 için tolerans verilmez (yalnız nominal gösterilir). Tabloda PN 16 sütunu ve DN 450 satırı yoktur.',
      'd1 inner ring ID, bIR inner ring width, d2 sealing element ID, bD element width, d3 guide ring ID, d4 guide ring OD. bIR, d2, bD, d3 are MINIMUM values; no tolerance on d1 and d4 (nominal shown only). The table has no PN 16 column and no DN 450 row.',
    ),
    inputs: [
      mm('bir', 'bIR iç halka genişliği', 'bIR inner ring width', maybe),
      mm('d2', 'd2 eleman iç çapı', 'd2 element ID', maybe),
      mm('bd', 'bD eleman genişliği', 'bD element width', maybe),
      mm('d3', 'd3 kılavuz halka iç çapı', 'd3 guide ring ID', maybe),
      mm('d1', 'd1 iç halka iç çapı', 'd1 inner ring ID', maybe),
      mm('d4', 'd4 kılavuz halka dış çapı', 'd4 guide ring OD', maybe),
    ],
    cite: at('1514-2 Table 1', 12),
    verified: true,
    figures: ['en1514-2-table-1'],
    evaluate: componentDiameters,
  },
  {
    id: 'e2.color',
    label: T('Renk kodu (merkezleme halkası kenarı)', 'Colour code (centring ring edge)'),
    help: T(
      `Sürekli renk = sargı metali; aralıklı şerit = dolgu. DN < ${STRIPES.from} en az ${STRIPES.small} şerit (~${360 / STRIPES.small}°), DN ≥ ${STRIPES.from} en az ${STRIPES.large} şerit (~${360 / STRIPES.large}°). "Renksiz" metallerde alıcı ile renk anlaşması tavsiye edilir.`,
      `Continuous colour = winding metal; intermittent stripes = filler. DN < ${STRIPES.from} at least ${STRIPES.small} stripes (~${360 / STRIPES.small}°), DN ≥ ${STRIPES.from} at least ${STRIPES.large} stripes (~${360 / STRIPES.large}°). For "no colour" metals agree a colour code with the purchaser.`,
    ),
    inputs: [
      sel('rimOk', 'Kenar rengi beklenenle aynı', 'Rim colour as expected', YES_NO, undefined, maybe),
      sel('stripeOk', 'Şerit rengi beklenenle aynı', 'Stripe colour as expected', YES_NO, undefined, maybe),
      num()('count', 'Şerit sayısı', 'Number of stripes', maybe),
    ],
    cite: at('1514-2 8.2, Table 2', 14),
    verified: true,
    figures: ['en1514-2-table-2'],
    evaluate: colourCode,
  },
  {
    id: 'e2.ash',
    label: T('Grafit dolgu kül oranı (sertifika)', 'Graphite filler ash content (certificate)'),
    inputs: [pct('pct', 'Kül', 'Ash')],
    cite: at('1514-2 4.1.1', 8),
    verified: true,
    // These are the ids of the two fillers that contain graphite in EN1514_2_FILLER; renaming one
    // there without changing it here would hide the check.
    applies: ({ filler }) => filler === 'FG' || filler === 'MICA',
    // The value is read from pct, the key of this check's own input, not from measured. The unit
    // is stated because the limit is a share and not a length.
    evaluate: (values) => atMost(values.pct, 2, { unit: '%' }),
  },
  byHand(
    'e2.ptfe',
    T(
      'PTFE dolgu geri dönüştürülmüş malzeme içermiyor (sinterli / sintersiz)',
      'PTFE filler contains no recycled material (sintered / non-sintered)',
    ),
    at('1514-2 4.1.1', 8),
    { applies: ({ filler }) => filler === 'PTFE' },
  ),
  byHand(
    'e2.edges',
    T(
      'İç halka ve kılavuz halkada keskin kenar yok; sıkıştırmada kılavuz halka – flanş metal teması olmamalı',
      'No sharp edges on inner and guide ring; no guide ring – flange metal contact at max bolt load',
    ),
    at('1514-2 4.1.1, 4.1.2', 8),
  ),
  byHand(
    'e2.mark',
    T(
      'İşaretleme (kılavuz halkada; contada / ambalajda "EN 1514-2")',
      'Marking (on guide ring; "EN 1514-2" on gasket / packaging)',
    ),
    at('1514-2 8.1', 13),
    {
      help: T(
        'a) üretici adı / markası; b) DN; c) PN; d) sargı metali, dolgu, merkezleme halkası (karbon çelik değilse) ve iç halka (304 değilse) için üretici sembolü veya renk kodu. Örnek: AAA/BBB, DN 300, PN 25, XXX.',
        'a) manufacturer name / trademark; b) DN; c) PN; d) manufacturer symbols or colour code for winding metal, filler, centring ring (unless carbon steel) and inner ring (unless 304). Example: AAA/BBB, DN 300, PN 25, XXX.',
      ),
    },
  ),
];

/**
 * Adds the part test to each check while keeping the condition some of them already have, such as
 * the filler test on e2.ash or the type test on e2.move.
 */
export const e2Checks = checks.map(
  (check): CheckDef => ({
    ...check,
    // The part is tested first, so a check's own condition runs only for part 2 gaskets. A check
    // without one counts as applicable, which is what the fallback to true is for; without it the
    // result would be undefined and not a boolean.
    applies: (context) => isPart('2')(context) && (check.applies?.(context) ?? true),
  }),
);
