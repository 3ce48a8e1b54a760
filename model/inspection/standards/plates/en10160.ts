/*
 * Judges ultrasonic indications in the body and the edge zone of a plate, and describes the form
 * in which they are entered. The class chosen in the context picks a row of `BODY` or `EDGE`, and
 * the evaluating functions compare the readings with that row. The same rows also fill the class
 * lists and the printed tables, so a changed number reaches the verdict, the limit text and the
 * table together. A blank class is read as S1 or E1, the defaults of the form, while an unknown
 * one ends as manual.
 */
import { inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { byId } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, NO_YES, sel, T } from '../../check/inputs.ts';
import { atMost, combine, judged } from '../../check/limits.ts';
import { size } from '../../check/numbers.ts';
import type { CheckOutcome, InputDef, StandardDef, Values } from '../../check/standardDef.ts';

/**
 * Tables 3 and 4, by body class: the largest area of one indication and the smallest that is counted, in mm²; how many
 * are allowed in one square metre; and the reference hole whose echo decides for a single-crystal probe, in mm.
 */
const BODY = [
  { id: 'S0', single: 5000, counted: 1000, count: 20, hole: null },
  { id: 'S1', single: 1000, counted: 100, count: 15, hole: null },
  { id: 'S2', single: 100, counted: 50, count: 10, hole: 11 },
  { id: 'S3', single: 50, counted: 20, count: 10, hole: 8 },
];

/** The classes that a single-crystal probe judges by its echo: "S2 / S3". */
const BY_ECHO = BODY.filter(({ hole }) => hole)
  .map(({ id }) => id)
  .join(' / ');

/**
 * Table 5, by edge class: the greatest length in mm and area in mm² of one indication; how many longer ones than `counted`
 * are allowed along one metre.
 */
const EDGE = [
  { id: 'E0', length: 100, area: 2000, counted: 50, count: 6 },
  { id: 'E1', length: 50, area: 1000, counted: 25, count: 5 },
  { id: 'E2', length: 40, area: 500, counted: 20, count: 4 },
  { id: 'E3', length: 30, area: 100, counted: 15, count: 3 },
  { id: 'E4', length: 20, area: 50, counted: 10, count: 2 },
];

/** Table 2: how wide the edge zone is, by the thickness of the plate, in mm. */
const EDGE_ZONES = [
  { t: '6–50', width: 50 },
  { t: '50–100', width: 75 },
  { t: '100–200', width: 100 },
];
/**
 * Reads "6–50 → 50; 50–100 → 75; 100–200 → 100" and is used in the hint of the thickness field in
 * both languages.
 */
const ZONES_TOLD = EDGE_ZONES.map(({ t, width }) => `${t} → ${width}`).join('; ');

/** A class that only a newer version knows is left to the inspector. */
const UNKNOWN_CLASS: CheckOutcome = { verdict: 'manual' };

/**
 * Decides in one of two ways: by the echo against the curve of a reference hole, or by the area in
 * mm². The area is ignored when the echo decides, so 9999 mm² with class S2, a single-crystal
 * probe and `fbh` = no is accepted.
 */
function largestArea({ s, fbh }: Values, { sclass, probe }: Values): CheckOutcome {
  // `||` and not `??`, so that an empty string also falls back to S1.
  const body = byId(BODY, sclass || 'S1');
  if (!body) return UNKNOWN_CLASS;
  // S0 and S1 have no hole, so for them the area decides even with a single-crystal probe.
  if (probe === 'single' && body.hole) {
    const limit = T(`eko ${body.hole} mm FBH eğrisini aşmamalı`, `echo must not exceed the ${body.hole} mm FBH curve`);
    // An unanswered question stays incomplete. The answer tells whether the echo is above the
    // curve, so "yes" is the failing one.
    return { verdict: fbh ? judged(fbh !== 'yes') : 'incomplete', limit };
  }
  const area = size(s);
  // The limit is returned even without a reading, so the inspector sees what applies before
  // entering one.
  const limit = inBoth(() => `≤ ${body.single} mm²`);
  // The limit itself still passes. NaN must be caught first, because `NaN <= limit` is false and a
  // missing area would be judged as a failure.
  return { verdict: Number.isNaN(area) ? 'incomplete' : judged(area <= body.single), limit };
}

/**
 * Compares the number of counted indications in the densest square metre with the count of the
 * class. For S2, 10 pass and 11 do not.
 */
function density({ n }: Values, { sclass }: Values): CheckOutcome {
  const body = byId(BODY, sclass || 'S1');
  if (!body) return UNKNOWN_CLASS;
  const { count, counted, single } = body;
  // The lower bound is exclusive and the upper one inclusive: for S2 an indication of exactly 50
  // mm² is not counted and one of 100 mm² is.
  const areas = `${counted} < S ≤ ${single} mm²`;
  // Only the verdict is taken from `atMost`. The limit is written here as a plain count, and the
  // detail tells which areas belong in it.
  return {
    verdict: atMost(n, count).verdict,
    limit: T(`≤ ${count} adet`, `≤ ${count}`),
    detail: T(`Sayılan: ${areas}`, `Counted: ${areas}`),
  };
}

/**
 * Judges length, area and count of edge indications together. For E4 a length of 20 mm passes, but
 * an area of 51 mm² exceeds 50, so the whole check fails and the detail names S.
 */
function edgeZone({ l, s, n }: Values, { eclass }: Values): CheckOutcome {
  const edge = byId(EDGE, eclass || 'E1');
  if (!edge) return UNKNOWN_CLASS;
  const { length, area, counted, count } = edge;
  // The names identify the failing part in the detail. The inputs need not all be filled: a length
  // of 50 mm alone is accepted for E1.
  const out = combine([
    { name: 'L', out: atMost(l, length) },
    { name: 'S', out: atMost(s, area, { unit: 'mm²' }) },
    { name: 'n', out: atMost(n, count, { unit: '' }) },
  ]);
  // Symbols and units read the same in Turkish and English, so this part is shared by both texts.
  const largest = `L ≤ ${length} mm · S ≤ ${area} mm²`;
  const limit = T(
    `${largest} · ${counted} mm’den uzun ≤ ${count} adet / m`,
    `${largest} · ≤ ${count} longer than ${counted} mm per m`,
  );
  // The limit of the whole class row replaces whatever `combine` returned as limit; its verdict
  // and detail are kept.
  return { ...out, limit };
}

/**
 * Input for an area, used for the body and for the edge zone. It is not marked optional, unlike
 * the question about the echo.
 */
const squareMillimetres = (id: string, tr: string, en: string): InputDef => ({
  id,
  label: T(tr, en),
  kind: 'num',
  unit: 'mm²',
});

const cite = citesBehind(4);

/**
 * The ids of the context fields and inputs are the keys that the evaluating functions destructure,
 * so renaming one here means renaming it there. Thickness `t` enters none of the three evaluations
 * above; it carries the hint about the edge zone. The echo question is optional because it matters
 * only for S2 and S3 with a single-crystal probe.
 */
export const EN_10160: StandardDef = {
  id: 'en10160',
  code: 'EN 10160',
  title: T(
    '6 mm ve üstü çelik yassı ürünlerde ultrasonik muayene (laminasyon)',
    'Ultrasonic testing of steel flat products ≥ 6 mm (laminations)',
  ),
  edition: '1999 (TS EN 10160:2006)',
  regime: 'EN',
  families: ['plate'],
  status: 'ready',
  pdf: '0194_ TS EN 10160/TS EN 10160 (NİSAN2006).pdf',
  scope: T('Gövde sınıfları S0–S3, kenar sınıfları E0–E4', 'Body classes S0–S3, edge classes E0–E4'),
  context: [
    sel(
      'sclass',
      'Gövde sınıfı',
      'Body class',
      BODY.map(({ id }) => [id, id, id]),
      'S1',
    ),
    sel(
      'eclass',
      'Kenar sınıfı',
      'Edge class',
      EDGE.map(({ id }) => [id, id, id]),
      'E1',
    ),
    sel(
      'probe',
      'Prob',
      'Probe',
      [
        ['dual', 'Çift kristal (TR)', 'Twin-crystal (dual)'],
        ['single', 'Tek kristal (normal)', 'Single-crystal (normal)'],
      ],
      'dual',
    ),
    mm('t', 'Kalınlık t', 'Thickness t', {
      hint: T(`Kenar bölgesi genişliği: ${ZONES_TOLD} mm`, `Edge zone width: ${ZONES_TOLD} mm`),
    }),
  ],
  checks: [
    {
      id: 'ut.body.single',
      label: T('Gövde: en büyük tekil gösterge alanı', 'Body: largest single indication area'),
      help: T(
        `Alan 6 dB düşüşle, çevreleyen dikdörtgenle bulunur. Aralığı küçüğün boyundan az olan iki gösterge tek gösterge sayılır (alanlar toplanır). Tek kristal probda ${BY_ECHO} için karar FBH eğrisine göredir.`,
        `Area by 6 dB drop, enclosing rectangle. Two indications closer than the smaller one’s length count as one (areas summed). With a single-crystal probe ${BY_ECHO} are judged against the FBH curve.`,
      ),
      inputs: [
        squareMillimetres('s', 'Alan S', 'Area S'),
        sel(
          'fbh',
          'Tek kristal S2/S3: eko eğrinin üstünde mi',
          'Single probe S2/S3: echo above curve',
          NO_YES,
          undefined,
          { optional: true },
        ),
      ],
      cite: cite('Tables 3, 4', 10),
      verified: true,
      figures: ['en10160-table-3', 'en10160-table-4', 'en10160-fig-1'],
      evaluate: largestArea,
    },
    {
      id: 'ut.body.density',
      label: T(
        'Gövde: en yoğun 1 m × 1 m alanda sayılan gösterge adedi',
        'Body: counted indications in the densest 1 m × 1 m',
      ),
      inputs: [{ id: 'n', label: T('Adet', 'Count'), kind: 'num' }],
      cite: cite('Tables 3, 4', 10),
      verified: true,
      figures: ['en10160-table-3', 'en10160-table-4', 'en10160-fig-1'],
      evaluate: density,
    },
    {
      id: 'ut.edge',
      label: T('Kenar bölgesi göstergeleri', 'Edge zone indications'),
      inputs: [
        mm('l', 'En büyük tekil boy', 'Largest single length'),
        squareMillimetres('s', 'En büyük tekil alan', 'Largest single area'),
        { id: 'n', label: T('1 m’deki adet (L > Lmin)', 'Count per 1 m (L > Lmin)'), kind: 'num' },
      ],
      cite: cite('Table 5', 11),
      verified: true,
      figures: ['en10160-table-5', 'en10160-table-2', 'en10160-fig-1'],
      evaluate: edgeZone,
    },
    byHand('ut.ref', T('Referans FBH çapı sınıfa uygun', 'Reference FBH diameter matches the class'), cite('9.1', 8), {
      help: T(
        '11 mm: S0, S1, E0, E1 · 8 mm: S2, E2, E3 · 5 mm: S3, E4 (±%5).',
        '11 mm: S0, S1, E0, E1 · 8 mm: S2, E2, E3 · 5 mm: S3, E4 (±5 %).',
      ),
    }),
    ...generalChecks(),
  ],
  tables: {
    'en10160-table-2': {
      heads: [T('Kalınlık (mm)', 'Thickness (mm)'), T('Kenar bölgesi genişliği (mm)', 'Edge zone width (mm)')],
      rows: EDGE_ZONES.map(({ t, width }) => [t, width]),
    },
    // Both tables in one: the code knows them as one.
    'en10160-table-3': {
      heads: [
        T('Sınıf', 'Class'),
        T('En büyük tekil alan (mm²)', 'Largest single area (mm²)'),
        T('Sayılan en küçük alan (mm²)', 'Smallest area counted (mm²)'),
        T('1 m²’de en çok', 'At most per m²'),
        T('Tek kristal: FBH eğrisi (mm)', 'Single-crystal: FBH curve (mm)'),
      ],
      rows: BODY.map(({ id, single, counted, count, hole }) => [id, single, counted, count, hole]),
    },
    'en10160-table-5': {
      heads: [
        T('Sınıf', 'Class'),
        'Lmax (mm)',
        'Smax (mm²)',
        'Lmin (mm)',
        T('1 m’de en çok (L > Lmin)', 'At most per m (L > Lmin)'),
      ],
      rows: EDGE.map(({ id, length, area, counted, count }) => [id, length, area, counted, count]),
    },
  },
};
