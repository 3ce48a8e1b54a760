// How straight line pipe has to be, its ends and its seam.
import { deg, mm, T } from '../../check/inputs.ts';
import { atMost, between, combine } from '../../check/limits.ts';
import { size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { aroundText, en, shareText, tr } from '../../check/told.ts';
import { api, iso, isSaw, needSizes, taken } from './linePipeClauses.ts';
import { beadLimits, type LinePipeKind, offsetLimit } from './linePipeTables.ts';

/** How far a pipe may be bent: a share of its whole length, and mm at its ends. */
const BENT = { share: 0.002, end: 3.2 };

/** The angle in degrees, the root face in mm. */
const BEVEL = { angle: [30, 35], root: [0.8, 2.4] } as const;
/**
 * Taken out for the help text, which writes the range as 30° +5° / −0°.
 */
const [LEAST_ANGLE, MOST_ANGLE] = BEVEL.angle;

/**
 * Judges the bend over the whole pipe and the bend at its ends apart, then combines them.
 */
function straightness({ dev, len, enddev }: Values): CheckOutcome {
  const metres = size(len);
  // The length is in metres and the deviation in mm, hence the factor 1000: 12 m allows 24 mm.
  const most = BENT.share * 1000 * metres;
  // Without a length there is no limit for the whole pipe, so that part stays incomplete, but the
  // ends are still judged.
  const whole: CheckOutcome = Number.isNaN(metres) ? { verdict: 'incomplete' } : atMost(dev, most);
  return combine([
    { name: T('tüm boy', 'full length'), out: whole },
    { name: T('uç', 'ends'), out: atMost(enddev, BENT.end) },
  ]);
}

/**
 * API has one limit for all sizes and needs no diameter; ISO asks for it.
 */
function squareness(kind: LinePipeKind, { v }: Values, context: Values): CheckOutcome {
  if (kind === 'api') return atMost(v, 1.6);
  const diameter = size(context.d);
  // ISO allows 1 mm up to D 219.1, then 0.5 % of D, capped at 1.6 mm. D 300 gives 1.5 mm; D 323.9
  // would give 1.62 mm and is held at 1.6.
  return needSizes(diameter) ?? atMost(v, diameter <= 219.1 ? 1 : Math.min(1.6, 0.005 * diameter));
}

function seamOffset(kind: LinePipeKind, { v }: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  // The limit is looked up only once the wall is known, because `??` stops at the outcome for a
  // missing size.
  return needSizes(wall) ?? atMost(v, offsetLimit(kind, wall));
}

function beadHeight(kind: LinePipeKind, values: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  // Unlike in seamOffset, the lookup runs before the wall is checked, so beadLimits has to return
  // a pair even for a missing wall. Its result is then dropped.
  const [inside, outside] = beadLimits(kind, wall);
  return (
    needSizes(wall) ??
    combine([
      { name: T('iç', 'inside'), out: atMost(values.int, inside) },
      { name: T('dış', 'outside'), out: atMost(values.ext, outside) },
    ])
  );
}

/**
 * Builds the list anew for each kind. Clauses that ISO borrows from API go through `taken`, which
 * sets `verified` and adds the note on the edition; checks with ISO limits of their own set these
 * fields themselves.
 */
export const shapeChecks = (kind: LinePipeKind): CheckDef[] => [
  {
    id: 'pipe.straight',
    label: T('Doğrusallık', 'Straightness'),
    inputs: [
      mm('dev', 'Tüm boy sapması', 'Full-length deviation'),
      { id: 'len', label: T('Boru boyu', 'Pipe length'), kind: 'num', unit: 'm' },
      mm('enddev', 'Uç sapması (1,5 m)', 'End deviation (1.5 m)'),
    ],
    cite: { ref: '9.11.3.4' },
    ...taken(
      kind,
      T(
        tr`Tüm boy: sapma ≤ boyun ${shareText(BENT.share)}’si. Uçlarda (her uçta 1,5 m): ≤ ${BENT.end} mm.`,
        en`Full length: deviation ≤ ${shareText(BENT.share)} of length. Ends (1.5 m at each end): ≤ ${BENT.end} mm.`,
      ),
    ),
    evaluate: straightness,
  },
  {
    id: 'pipe.square',
    label: T('Uç diklik sapması (out-of-squareness)', 'End out-of-squareness'),
    ...(kind === 'iso' && { help: T('Sayfa numarası tahmini (A.5.3).', 'Page number approximate (A.5.3).') }),
    inputs: [mm('v', 'Sapma', 'Deviation')],
    cite: kind === 'iso' ? iso('A.5.3', 17) : { ref: '9.12.6.3' },
    verified: kind === 'api',
    // `evaluate` is handed only values and context, so the kind is bound here.
    evaluate: (values, context) => squareness(kind, values, context),
  },
  {
    id: 'pipe.bevel',
    label: T('Kaynak ağzı (açı ve kök yüzü)', 'Weld bevel (angle and root face)'),
    inputs: [deg('ang', 'Ağız açısı', 'Bevel angle'), mm('rf', 'Kök yüzü', 'Root face')],
    cite: { ref: '9.12.5.2' },
    ...taken(
      kind,
      T(
        tr`Açı ${LEAST_ANGLE}° +${MOST_ANGLE - LEAST_ANGLE}° / −0°; kök yüzü ${aroundText(BEVEL.root)} mm.`,
        en`Angle ${LEAST_ANGLE}° +${MOST_ANGLE - LEAST_ANGLE}° / −0°; root face ${aroundText(BEVEL.root)} mm.`,
      ),
    ),
    // Both standards share these limits, so no kind is needed. Both ends of each range are spread
    // from BEVEL, which keeps the check and its help text the same.
    evaluate: ({ ang, rf }) =>
      combine([
        { name: T('açı', 'angle'), out: between(ang, ...BEVEL.angle, '°') },
        { name: T('kök yüzü', 'root face'), out: between(rf, ...BEVEL.root, 'mm') },
      ]),
  },
  {
    id: 'pipe.offset',
    label: T('Dikişte kenar kaçıklığı (radial offset)', 'Radial offset of plate edges (seam)'),
    inputs: [mm('v', 'Kaçıklık', 'Offset')],
    cite: kind === 'iso' ? iso('Table A.5', 17) : { ref: 'Table 14' },
    verified: true,
    figures: [kind === 'iso' ? 'iso3183-table-a5' : 'api5l-table-14'],
    applies: isSaw,
    // Reached for SAW seams, as `applies` asks the context for the weld; the wall comes from the
    // context too, not from a reading.
    evaluate: (values, context) => seamOffset(kind, values, context),
  },
  {
    id: 'pipe.bead',
    label: T('Dikiş kep yüksekliği (uçlar hariç)', 'Weld bead height (except at ends)'),
    help: T(
      'Uçlarda iç kep ≥ 100 mm boyunca ≤ 0,5 mm’ye taşlanır.',
      'At the ends the inside bead is ground to ≤ 0.5 mm over ≥ 100 mm.',
    ),
    inputs: [mm('int', 'İç kep', 'Inside bead'), mm('ext', 'Dış kep', 'Outside bead')],
    cite: kind === 'iso' ? iso('Table A.6', 18) : api('Table 16', 57),
    verified: true,
    figures: [kind === 'iso' ? 'iso3183-table-a6' : 'api5l-table-16'],
    applies: isSaw,
    // Inside and outside beads have limits of their own, so one that is too high isn't made up for
    // by the other.
    evaluate: (values, context) => beadHeight(kind, values, context),
  },
];
