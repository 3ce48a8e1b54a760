// Butt-welding ends by ASME B16.25-2022.
import { bandOf, bandsOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { citesBehind } from '../../check/cite.ts';
import { deg, mm, T } from '../../check/inputs.ts';
import { atMost, between, combine } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import { inc, NO_NPS } from '../../check/missing.ts';
import { type PlusMinus, plusMinusText, tolNom, withinBy } from '../../check/nominal.ts';
import { size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { en, spanText, tr } from '../../check/told.ts';
import { isBW25, NO_T, npsOf, tNom } from './b169Context.ts';
import { npsText } from './toldSizes.ts';
import { envelopeCheck, minimumWall, TMIN } from './weldingEnd.ts';

/**
 * Lower limit first, since the pair is spread straight into `between`.
 */
type Span = readonly [low: number, high: number];

/**
 * One row of a bevel table. Rows stand in rising order of `upTo` and the last is open-ended, so a
 * wall of any thickness has a row.
 */
interface Bevel {
  /** Up to this wall, in mm. */
  upTo: number;
  figure: Bilingual;
  /** In degrees. */
  angle: Span;
  /** A compound bevel has a second angle above the height at which it breaks. */
  upper?: Span;
  /**
   * In mm. It goes together with `upper`: a row has both or neither.
   */
  break?: Span;
  /**
   * Height of the root face, in mm.
   */
  root: Span;
}

/**
 * The same as 37.5° ± 2.5°; the next two are 20° and 10° with the same tolerance.
 */
const WIDE: Span = [35, 40];
const NARROW: Span = [17.5, 22.5];
const UPPER: Span = [7.5, 12.5];

/** Figures 3.1-1 and 3.1-2; with a GTAW root pass 3.2-1 to 3.2-3. */
const BEVELS = {
  std: [
    { upTo: 22, figure: T('Şekil 3.1-1', 'Fig. 3.1-1'), angle: WIDE, root: [0.8, 2.4] },
    {
      upTo: Infinity,
      figure: T('Şekil 3.1-2 (bileşik)', 'Fig. 3.1-2 (compound)'),
      angle: WIDE,
      upper: UPPER,
      break: [17, 21],
      root: [0.8, 2.4],
    },
  ],
  gtaw: [
    {
      upTo: 10,
      figure: T('Şekil 3.2-1 (hafif içbükey ağız da kabul)', 'Fig. 3.2-1 (slightly concave bevel also allowed)'),
      angle: WIDE,
      root: [0.8, 2.4],
    },
    { upTo: 25, figure: T('Şekil 3.2-2', 'Fig. 3.2-2'), angle: NARROW, root: [1.6, 2.4] },
    {
      upTo: Infinity,
      figure: T('Şekil 3.2-3', 'Fig. 3.2-3'),
      angle: NARROW,
      upper: UPPER,
      break: [19, 25],
      root: [1.6, 2.4],
    },
  ],
} as const satisfies Record<'std' | 'gtaw', readonly Bevel[]>;
const SQUARE_UP_TO = 3;

/**
 * Judges the bevel by the row for the nominal wall. A 12 mm wall needs 35–40° and a 0.8–2.4 mm
 * root, but 17.5–22.5° and 1.6–2.4 mm with a GTAW root. At 30 mm both are compound, and the upper
 * angle and break height are judged too.
 */
function endBevel(values: Values, context: Values): CheckOutcome {
  const t = tNom(context);
  // Has to come before the row is chosen, because the first row would also take these thin walls.
  // A missing wall is NaN, fails this comparison and goes on to the lookup.
  if (t <= SQUARE_UP_TO)
    return {
      verdict: 'manual',
      limit: T(
        `t ≤ ${SQUARE_UP_TO} mm: düz kesim veya hafif pah`,
        `t ≤ ${SQUARE_UP_TO} mm: square cut or slight chamfer`,
      ),
    };
  // Whatever is not 'gtaw', a missing choice included, uses the standard rows. The type argument
  // widens the literal rows so that `upper` and `break` can be read from each of them.
  const bevel = bandOf<Bevel>(BEVELS[context.root === 'gtaw' ? 'gtaw' : 'std'], t);
  // The last row has no upper end, so finding none means that there is no usable wall.
  if (!bevel) return inc(NO_T);
  const { figure, angle, upper, root } = bevel;
  // Upper angle and break height join only for a compound row; what was entered for them on a
  // plain bevel is ignored.
  const out = combine([
    { name: T('açı', 'angle'), out: between(values.ang, ...angle, '°') },
    ...(upper ? [{ name: T('üst açı', 'upper angle'), out: between(values.up, ...upper, '°') }] : []),
    ...(bevel.break ? [{ name: T('kırılma', 'break'), out: between(values.brk, ...bevel.break, 'mm') }] : []),
    { name: T('kök', 'root'), out: between(values.rf, ...root, 'mm') },
  ]);
  // The figure replaces whatever detail `combine` gave.
  return { ...out, detail: figure };
}

const SMALL_NPS = 1.5;
/** How much larger or smaller A may be, in mm, by NPS. */
const DIAMETERS = bandsOf<PlusMinus>([SMALL_NPS, [0.4, 0.4]], [5, [2.5, 0.79]], [Infinity, [4, 0.79]]);

export const b1625OdTol = (nps: number): PlusMinus | undefined => bandOf(DIAMETERS, nps)?.value;

/**
 * The minus side of the tolerance: 0.4 mm at NPS 1½ and 0.79 mm at NPS 6. NaN stands for no size,
 * so that it carries through the calculation of C.
 */
const underOf = (nps: number): number => b1625OdTol(nps)?.[1] ?? Number.NaN;

const CLEARANCE = 0.25;

/**
 * With A = 219, tmin = 7 and an undertolerance of 0.79, C is 219 − 0.79 − 14 − 0.25 = 203.96 mm. A
 * NaN in any argument makes the result NaN, which `ringBore` relies on to notice missing entries.
 */
export const b1625BoreC = (a: number, tmin: number, under: number): number => a - under - 2 * tmin - CLEARANCE;

/** How far C may be off, in mm. */
const BORES: Record<'ring' | 'insert', PlusMinus> = { ring: [0.25, 0], insert: [0.25, 1.02] };

/**
 * Finds the nominal C, then judges the measured one against it. A value from the purchaser comes
 * before the calculated one, and an entered undertolerance before that of the size.
 */
function ringBore(values: Values, context: Values): CheckOutcome {
  const { ring } = context;
  // Answered first, so the user is not asked for sizes that could not lead to a verdict.
  if (ring === 'b')
    return { verdict: 'manual', limit: T('(b) için C toleransı verilmemiş', 'no C tolerance given for (b)') };
  const entered = size(values.under);
  // Tested for NaN and not with `||`, because 0 is a real undertolerance and must not be replaced
  // by the value for the size.
  const under = Number.isNaN(entered) ? underOf(npsOf(context)) : entered;
  const ordered = size(values.c0);
  const nominal = Number.isNaN(ordered) ? b1625BoreC(size(values.a), minimumWall(values, context), under) : ordered;
  // Reached only without a purchaser C, when A, the wall or the undertolerance is missing too.
  if (Number.isNaN(nominal))
    return inc(
      T(
        'Nominal A, NPS ve t (veya tmin) girin; ya da alıcının C değerini girin.',
        'Enter nominal A, NPS and t (or tmin), or the purchaser C.',
      ),
    );
  // A nominal of 203.96 mm allows 203.96–204.21 for a ring and 202.94–204.21 for an insert. Only
  // 'insert' has its own tolerance; the remaining ring types share the other.
  const out = tolNom(values.c, nominal, ...BORES[ring === 'insert' ? 'insert' : 'ring']);
  const detail = inBoth((lang) =>
    [`Nominal C = ${fx(nominal, 2, lang)} mm`, ...(out.detail ? [out.detail[lang]] : [])].join(' · '),
  );
  return { ...out, detail };
}

/**
 * Least cylinder length in mm for the ring types that differ from the usual 13.
 */
const SEATS = new Map([
  ['d', 6],
  ['insert', 5],
]);
const USUAL_SEAT = 13;
const seatOf = (ring: string): number => SEATS.get(ring) ?? USUAL_SEAT;
/** In degrees. */
const MOST_TAPER = 30;

/**
 * Needs neither NPS nor wall, only the ring type; an absent type is held to the usual 13 mm.
 */
const ringSeat = ({ len, taper }: Values, { ring = '' }: Values): CheckOutcome =>
  combine([
    { name: T('boy', 'length'), out: atLeastWithInches(len, seatOf(ring)) },
    { name: T('konik', 'taper'), out: atMost(taper, MOST_TAPER, { unit: '°' }) },
  ]);

/**
 * A missing ring choice counts as 'none', which switches off both the bore and the seat check.
 */
const hasRing = (context: Values): boolean => isBW25(context) && (context.ring || 'none') !== 'none';

/** "NPS ≤ 1½: ±0.4 mm; NPS ≤ 5: +2.5 / −0.79" */
const DIAMETERS_TOLD = inBoth((lang) =>
  DIAMETERS.map(({ upTo, value }, index) => {
    const larger = lang === 'tr' ? 'daha büyük' : 'larger';
    const sizes = Number.isFinite(upTo) ? `NPS ≤ ${npsText(upTo)}` : larger;
    // The unit is written once, after the first band, and the open last band is told as 'larger'
    // instead of by a size.
    return `${sizes}: ${plusMinusText(value)[lang]}${index === 0 ? ' mm' : ''}`;
  }).join('; '),
);

/**
 * Names the rows by position for the help text, which thus quotes the same limits that `endBevel`
 * applies. A row added or moved above must be followed here and in the text.
 */
const [PLAIN, COMPOUND] = BEVELS.std;
const [GTAW_PLAIN, GTAW_NARROW, GTAW_COMPOUND] = BEVELS.gtaw;

const cite = citesBehind(11);
const optional = { optional: true };
const figures = (...numbers: readonly string[]) => numbers.map((nr) => `b1625-fig-${nr}`);

/**
 * Unlike the B16.11 checks, the entries written out here state `verified: true` themselves. The
 * bevel and envelope checks ask `isBW25`, while the two ring checks also need a ring.
 */
export const b1625Checks: readonly CheckDef[] = [
  {
    id: 'b1625.bevel',
    label: T('Alın kaynak ucu ağzı (B16.25)', 'Butt-welding end bevel (B16.25)'),
    help: T(
      tr`t ≤ ${SQUARE_UP_TO} mm: düz kesim veya hafif pah. GTAW değilse ${PLAIN.upTo} mm’ye kadar ${spanText(PLAIN.angle)}°, üstünde bileşik ağız (üst açı ${spanText(COMPOUND.upper)}°, kırılma ${spanText(COMPOUND.break)} mm); kök yüzü ${spanText(PLAIN.root)} mm. GTAW kökünde ${GTAW_PLAIN.upTo} mm’ye kadar ${spanText(GTAW_PLAIN.angle)}° ve ${spanText(GTAW_PLAIN.root)} mm, üstünde ${spanText(GTAW_NARROW.angle)}° ve ${spanText(GTAW_NARROW.root)} mm; ${GTAW_NARROW.upTo} mm’nin üstünde bileşik (üst açı ${spanText(GTAW_COMPOUND.upper)}°, kırılma ${spanText(GTAW_COMPOUND.break)} mm).`,
      en`t ≤ ${SQUARE_UP_TO} mm: square cut or slight chamfer. Not GTAW: ${spanText(PLAIN.angle)}° up to ${PLAIN.upTo} mm, compound above (upper angle ${spanText(COMPOUND.upper)}°, break ${spanText(COMPOUND.break)} mm); root face ${spanText(PLAIN.root)} mm. GTAW root: ${spanText(GTAW_PLAIN.angle)}° and ${spanText(GTAW_PLAIN.root)} mm up to ${GTAW_PLAIN.upTo} mm, ${spanText(GTAW_NARROW.angle)}° and ${spanText(GTAW_NARROW.root)} mm above; compound above ${GTAW_NARROW.upTo} mm (upper angle ${spanText(GTAW_COMPOUND.upper)}°, break ${spanText(GTAW_COMPOUND.break)} mm).`,
    ),
    inputs: [
      deg('ang', 'Ağız / oluk açısı (alt)', 'Bevel / groove angle (lower)'),
      mm('rf', 'Kök yüzü / alın', 'Root face / land'),
      deg('up', 'Üst ağız açısı (bileşik)', 'Upper bevel angle (compound)', optional),
      mm('brk', 'Kırılma yüksekliği (bileşik)', 'Break height (compound)', optional),
    ],
    cite: cite('B16.25 Section 3, Figs. 3.1-1 … 3.2-3', 13),
    verified: true,
    figures: figures('3-1-1', '3-1-2', '3-2-1', '3-2-2', '3-2-3', '2-1'),
    applies: isBW25,
    evaluate: endBevel,
  },
  {
    id: 'b1625.od',
    label: T('Kaynak ucunda dış çap A (B16.25)', 'Outside diameter at welding end A (B16.25)'),
    help: inBoth((lang) => `${DIAMETERS_TOLD[lang]}.`),
    inputs: [mm('measured', 'Ölçülen A', 'Measured A'), mm('nominal', 'Nominal A', 'Nominal A')],
    cite: cite('B16.25 5.1', 14),
    verified: true,
    // Asks for the standard itself and not `isBW25`, so this diameter check runs only when B16.25
    // is the one selected.
    applies: ({ std }) => std === 'b1625',
    evaluate: withinBy(npsOf, DIAMETERS, inc(NO_NPS)),
  },
  {
    id: 'b1625.c',
    label: T('Destek halkası / insert yuvası iç çapı C (ortalama)', 'Backing-ring / insert seat bore C (average)'),
    help: T(
      tr`Nominal C = A − OD alt toleransı − 2 × tmin − ${CLEARANCE} mm; alıcı C verdiyse o geçerlidir. Halkada ${plusMinusText(BORES.ring)} mm, insert yuvasında ${plusMinusText(BORES.insert)} mm. Alt tolerans boşsa NPS ≤ ${npsText(SMALL_NPS)} için ${underOf(SMALL_NPS)}, daha büyükte ${underOf(Infinity)} mm alınır.`,
      en`Nominal C = A − OD undertolerance − 2 × tmin − ${CLEARANCE} mm, unless the purchaser gives C. Rings ${plusMinusText(BORES.ring)} mm, insert seats ${plusMinusText(BORES.insert)} mm. If the undertolerance is blank: ${underOf(SMALL_NPS)} mm for NPS ≤ ${npsText(SMALL_NPS)}, ${underOf(Infinity)} mm for larger sizes.`,
    ),
    inputs: [
      mm('c', 'Ölçülen C (ortalama)', 'Measured C (average)'),
      mm('a', 'Nominal dış çap A', 'Nominal OD A', optional),
      TMIN,
      mm('under', 'OD alt toleransı (isteğe bağlı)', 'OD undertolerance (optional)', optional),
      mm('c0', 'Alıcının C değeri (isteğe bağlı)', 'Purchaser C (optional)', optional),
    ],
    cite: cite('B16.25 4.2, 5.2', 14),
    verified: true,
    figures: figures('3-1-1', '3-1-2', '3-2-2', '3-2-3'),
    applies: hasRing,
    evaluate: ringBore,
  },
  {
    id: 'b1625.seat',
    label: T(
      'Halka / insert yuvası silindirik boyu ve iç konik açı',
      'Ring / insert seat cylinder length and inside taper',
    ),
    help: T(
      tr`Silindirik boy en az ${USUAL_SEAT} mm; konik halkada (d) ${seatOf('d')} mm, insert yuvasında ${seatOf('insert')} mm. İç konik açı en çok ${MOST_TAPER}°.`,
      en`Cylinder at least ${USUAL_SEAT} mm long; ${seatOf('d')} mm for the tapered ring (d), ${seatOf('insert')} mm for an insert seat. Inside taper at most ${MOST_TAPER}°.`,
    ),
    inputs: [
      mm('len', 'Silindirik boy', 'Cylinder length'),
      deg('taper', 'İç konik açı', 'Inside taper angle', optional),
    ],
    cite: cite('B16.25 Figs. 3.1-1, 3.1-2, 3.2-2', 16),
    verified: true,
    figures: figures('3-1-1', '3-1-2', '3-2-2'),
    applies: hasRing,
    evaluate: ringSeat,
  },
  envelopeCheck('b1625.env', cite('B16.25 Fig. 2-1', 15), isBW25, 'B16.25'),
];
