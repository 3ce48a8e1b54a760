// Whether pipe of ASTM A530 or A999 has the size that was ordered.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine, judged, SLACK, tolerance } from '../../check/limits.ts';
import { need, notInTable } from '../../check/missing.ts';
import { tolNom } from '../../check/nominal.ts';
import { percent, signedPercent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { astmPipeOdTol, astmPipeWallPct } from './astmPipeTables.ts';

/**
 * The choice changes the clause numbers for both, while the table for minimum wall, the end of the
 * diameter table at NPS 48 and the cap on length apply to a999 only.
 */
export type PipeSpec = 'a530' | 'a999';

export const isForgedOrCast = ({ mfg }: Values) => mfg === 'forged' || mfg === 'cast';
/**
 * Such pipe gets no number for wall or length here, and is the only pipe that gets one for
 * straightness.
 */
const isMetalArc = ({ mfg }: Values) => mfg === 'arc';

/** A detail of our own, and what the limits add to it. */
const withMore = (detail: Bilingual, out: CheckOutcome): CheckOutcome => ({
  ...out,
  detail: inBoth((lang) => [detail[lang], ...(out.detail ? [out.detail[lang]] : [])].join(' · ')),
});

/** How far pipe that is forged and bored, or cast, may exceed its wall, in mm. */
export const CLAUSES = { forged: { plus: 3.2, minus: 0 }, cast: { plus: 1.6, minus: 0 } };

/**
 * Limits in mm around the ordered wall, and the text that says where they come from. It must not
 * get a field named `verdict`, because wallThickness tells a rule from a finished outcome by that
 * key.
 */
interface WallRule {
  plus: number;
  minus: number;
  row: Bilingual;
}

/** The clauses on pipe that is bored or cast stand one number lower in A999. */
function clauseRule(spec: PipeSpec, { mfg }: Values): WallRule {
  const section = spec === 'a530' ? 10 : 9;
  // Whatever isn't forged is taken as cast, so the caller has to ask isForgedOrCast first.
  return mfg === 'forged'
    ? { ...CLAUSES.forged, row: T(`${section}.2 dövme-delme`, `${section}.2 forged & bored`) }
    : { ...CLAUSES.cast, row: T(`${section}.3 döküm`, `${section}.3 cast`) };
}

/**
 * Turns the percentages of the table into mm. A 10 mm wall at D 168.3 has t/D 5.94 %, which is
 * above 5 %, so NPS 6 gets +15 / −12.5 %, or +1.5 / −1.25 mm.
 */
function tableRule(spec: PipeSpec, wall: number, context: Values): WallRule | CheckOutcome {
  const [nps, diameter] = [size(context.nps), size(context.d)];
  const missing =
    need(nps, 'Bağlamda NPS girin.', 'Enter NPS in the context.') ??
    need(diameter, 'Bağlamda D girin.', 'Enter D in the context.');
  if (missing) return missing;
  // Ordering to a minimum wall counts for a999 alone; with a530 the average wall is used whatever
  // `ordered` holds.
  const minWall = spec === 'a999' && context.ordered === 'min';
  const ratio = wall / diameter;
  // Only `weld` picks the welded rows; any other make that gets here is read as seamless.
  const percents = astmPipeWallPct(minWall, nps, ratio, context.mfg === 'weld');
  // NPS 19, for example, lies between the row that ends at 18 and the one that begins at 20.
  if (!percents) return notInTable(T('NPS tablo satırlarının dışında.', 'NPS outside the table rows.'));
  const table = minWall ? T('Tablo 2 (en az et)', 'Table 2 (minimum wall)') : T('Tablo 1', 'Table 1');
  const [above, below] = percents;
  return {
    plus: (wall * above) / 100,
    minus: (wall * below) / 100,
    row: inBoth((lang) => {
      const limits = `+${percent(above, lang, 1)} / −${percent(below, lang, 1)}`;
      return `${table[lang]}: ${limits} · t/D = ${percent(100 * ratio, lang)}`;
    }),
  };
}

/**
 * Finds the range first, from a clause or from the table, then holds the thinnest and the thickest
 * reading against the same plus and minus. A missing context value ends the check before any
 * reading is judged.
 */
export function wallThickness(spec: PipeSpec, values: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  const missing = need(wall, 'Bağlamda t girin.', 'Enter t in the context.');
  if (missing) return missing;
  // This has to come before the rule is chosen: tableRule would take metal-arc pipe for seamless
  // and give it limits that don't cover it.
  if (isMetalArc(context)) {
    return {
      ...notInTable(
        T(
          'Tablo 1 yalnız dikişsiz ve dolgusuz kaynaklı boruya uygulanır.',
          'Table 1 applies only to seamless and welded-without-filler pipe.',
        ),
      ),
      limit: T('ürün standardına göre (A671 / A672 / A691 …)', 'per the product specification (A671 / A672 / A691 …)'),
    };
  }
  const rule = isForgedOrCast(context) ? clauseRule(spec, context) : tableRule(spec, wall, context);
  // tableRule may already have answered with a missing size or an NPS outside the rows, and that
  // answer goes out unchanged.
  if ('verdict' in rule) return rule;
  const { plus, minus, row } = rule;
  const range = inBoth((lang) => {
    // A forged wall of 10 mm gives 10 to 13.2 mm, since its minus is 0.
    const [thinnest, thickest] = [fx(wall - minus, 3, lang), fx(wall + plus, 3, lang)];
    return lang === 'tr'
      ? `${row.tr} · en az ${thinnest} mm, en çok ${thickest} mm`
      : `${row.en} · min ${thinnest} mm, max ${thickest} mm`;
  });
  return withMore(
    range,
    combine([
      { name: T('en ince', 'thinnest'), out: tolNom(values.measured, wall, plus, minus) },
      { name: T('en kalın', 'thickest'), out: tolNom(values.max, wall, plus, minus) },
    ]),
  );
}

/** Shares of the diameter: the thickest wall of thin-walled pipe, and how oval such pipe may be. */
export const THIN_WALL = 0.03;
export const THIN_OVALITY = 0.015;

/**
 * Judges pipe in one of two ways, by the ratio of wall to diameter, but with the same allowance by
 * NPS.
 */
export function outsideDiameter(spec: PipeSpec, values: Values, context: Values): CheckOutcome {
  const [nps, diameter, wall] = [size(context.nps), size(context.d), size(context.t)];
  // The sum is NaN as soon as one of the three is, so a single question covers them all.
  const missing = need(nps + diameter + wall, 'Bağlamda NPS, D ve t girin.', 'Enter NPS, D and t in the context.');
  if (missing) return missing;
  const allowed = astmPipeOdTol(spec, nps);
  if (!allowed) {
    const ends = T('A999 Tablo 3 NPS 48 (DN 1200) ile biter.', 'A999 Table 3 ends at NPS 48 (DN 1200).');
    const limit = T('tablo dışında (NPS)', 'outside the table (NPS)');
    // For a530 the spread value is `false`, which adds no `detail` key.
    return { verdict: 'manual', limit, ...(spec === 'a999' && { detail: ends }) };
  }
  // At D 508 the border is 15.24 mm. A 9.53 mm wall goes to thinWalled, which doesn't look at
  // `measured`; a 20 mm wall has its three readings judged one by one.
  if (wall <= THIN_WALL * diameter + SLACK) return thinWalled(values, diameter, allowed);
  return combine([
    { name: T('ölçülen', 'measured'), out: tolNom(values.measured, diameter, ...allowed) },
    { name: T('en büyük', 'largest'), out: tolNom(values.dmax, diameter, ...allowed) },
    { name: T('en küçük', 'smallest'), out: tolNom(values.dmin, diameter, ...allowed) },
  ]);
}

/** Thin-walled pipe gives way: its mean diameter counts, and how oval it is. */
function thinWalled(
  { dmax, dmin }: Values,
  diameter: number,
  [plus, minus]: readonly [plus: number, minus: number],
): CheckOutcome {
  const [largest, smallest] = [size(dmax), size(dmin)];
  const roundness = THIN_OVALITY * diameter;
  // One missing diameter is enough to stop, as neither mean nor ovality can be had from the other.
  // The limits are still shown, so the user knows them before measuring.
  if (Number.isNaN(largest + smallest)) {
    const limit = inBoth((lang) => {
      const [mean, ovality] = lang === 'tr' ? ['ortalama', 'ovallik'] : ['mean', 'ovality'];
      const range = `+${fx(plus, 2, lang)} / −${fx(minus, 2, lang)} mm`;
      return `${mean} ${range} · ${ovality} ≤ ${fx(roundness, 2, lang)} mm`;
    });
    const detail = T(
      'İnce etli boru: aynı kesitte en büyük ve en küçük çapı girin.',
      'Thin-wall pipe: enter max and min diameter in one section.',
    );
    return { verdict: 'incomplete', limit, detail };
  }
  const mean = (largest + smallest) / 2;
  // The absolute value gives the same ovality when the two readings were entered the wrong way
  // round.
  const oval = Math.abs(largest - smallest);
  const measured = inBoth((lang) =>
    lang === 'tr'
      ? `İnce etli (t ≤ ${percent(100 * THIN_WALL, lang)} D) · ortalama ${fx(mean, 2, lang)} mm · ovallik ${fx(oval, 2, lang)} mm`
      : `Thin wall (t ≤ ${percent(100 * THIN_WALL, lang)} D) · mean ${fx(mean, 2, lang)} mm · ovality ${fx(oval, 2, lang)} mm`,
  );
  // Both parts count. At D 508, readings of 512 and 504 have a perfect mean of 508, but their
  // ovality of 8 mm is over the 7.62 mm allowed.
  return withMore(
    measured,
    combine([
      { name: T('ortalama', 'average'), out: tolNom(String(mean), diameter, plus, minus) },
      { name: T('ovallik', 'ovality'), out: atMost(oval, roundness) },
    ]),
  );
}

/**
 * In mm, about 24 ft.
 */
const LONGEST_A999 = 7315;

/** How much longer than ordered a pipe may be, in mm. */
export const LONGER = { usual: 6, forgedOrCast: 3 };

/**
 * The order of the cases matters: forged or cast pipe is settled before the cap of a999 is asked,
 * so the cap never reaches it. The minus is 0 throughout, so 6000 mm ordered allows 6000 to 6006
 * mm, or up to 6003 mm when forged or cast.
 */
export function pipeLength(spec: PipeSpec, values: Values, context: Values): CheckOutcome {
  if (values.kind === 'random') return { verdict: 'manual', limit: T('anlaşmaya göre', 'by agreement') };
  if (isForgedOrCast(context)) return tolerance(values, 'measured', 'ordered', LONGER.forgedOrCast, 0);
  if (isMetalArc(context)) {
    return {
      verdict: 'manual',
      limit: T('ürün standardına göre', 'per the product specification'),
      detail: T(
        'Madde yalnız dikişsiz ve dolgusuz kaynaklı boruyu kapsar.',
        'The clause covers seamless and welded-without-filler pipe only.',
      ),
    };
  }
  // An ordered length that is NaN fails this comparison and goes on to the usual tolerance.
  if (spec === 'a999' && size(values.ordered) > LONGEST_A999 + SLACK) {
    const limit = T('24 ft (7,3 m) üstü: anlaşmaya göre', 'over 24 ft (7.3 m): by agreement');
    return { verdict: 'manual', limit };
  }
  return tolerance(values, 'measured', 'ordered', LONGER.usual, 0);
}

/**
 * In mm; also the longest span that counts.
 */
export const STRAIGHTEDGE = 3000;
/** Over the length of the straightedge, in mm. */
export const MOST_BENT = 3.2;

export function straightness({ dev, span }: Values, context: Values): CheckOutcome {
  if (!isMetalArc(context)) {
    const limit = T('makul derecede düz (sayısal sınır yok)', 'reasonably straight (no number)');
    return { verdict: 'manual', limit };
  }
  const entered = size(span);
  // An empty, zero or negative span falls back to the full straightedge, and a longer one is cut
  // to it, so the limit can't grow beyond MOST_BENT.
  const length = entered > 0 ? Math.min(entered, STRAIGHTEDGE) : STRAIGHTEDGE;
  const detail = inBoth((lang) => `${fx(MOST_BENT, 1, lang)} mm × ${length.toFixed(0)} / ${STRAIGHTEDGE}`);
  // The limit shrinks with the span: 1500 mm allows 1.6 mm.
  return { ...atMost(dev, (MOST_BENT * length) / STRAIGHTEDGE), detail };
}

/** In kg per metre, by the nominal size in mm. */
const massPerMetre = (diameter: number, wall: number) => 0.0246615 * (diameter - wall) * wall;

/** How far the weight may be off in percent; pipe up to the size `upTo` may be less too light than larger pipe. */
export const WEIGHT = { upTo: 12, heavier: 10, lighter: { small: 3.5, large: 5 } };

/** "+10 % / −3.5 %" */
export const weightText = (lighter: number): Bilingual =>
  inBoth((lang) => `+${percent(WEIGHT.heavier, lang)} / −${percent(lighter, lang)}`);

/**
 * Compares the weighed mass with one calculated from the ordered diameter and wall, not from
 * measured ones.
 */
export function weight({ mass, len }: Values, context: Values): CheckOutcome {
  const [nps, diameter, wall] = [size(context.nps), size(context.d), size(context.t)];
  const missing = need(nps + diameter + wall, 'Bağlamda NPS, D ve t girin.', 'Enter NPS, D and t in the context.');
  if (missing) return missing;
  // NPS 12 itself still belongs to the small sizes.
  const lighter = WEIGHT.lighter[nps <= WEIGHT.upTo ? 'small' : 'large'];
  const limit = weightText(lighter);
  const [weighed, length] = [size(mass), size(len)];
  // Written as a negation so that NaN is caught along with zero and negative lengths; a zero
  // length would make the division below meaningless.
  if (Number.isNaN(weighed) || !(length > 0)) return { verdict: 'incomplete', limit };
  const calculated = massPerMetre(diameter, wall) * length;
  // Negative means too light. With D 168.3, t 7.11 and 6 m, about 169.58 kg is calculated; 165 kg
  // weighed is −2.7 %, within the −3.5 % for NPS 6.
  const deviation = (100 * (weighed - calculated)) / calculated;
  const detail = inBoth((lang) => {
    const [kg, off] = [fx(calculated, 2, lang), signedPercent(deviation, lang)];
    return lang === 'tr' ? `Hesaplanan ${kg} kg · sapma ${off}` : `Calculated ${kg} kg · deviation ${off}`;
  });
  // SLACK widens both ends, so that a deviation right on a limit isn't lost to floating-point
  // error.
  return { verdict: judged(-lighter - SLACK <= deviation && deviation <= WEIGHT.heavier + SLACK), limit, detail };
}
