// What API 620 asks for on a cylindrical tank with a flat bottom.
import { byText } from '#model/collation.ts';
import { plainNumber } from '#model/rounding.ts';
import { cites } from '../../marks/clauses.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { candidates, endPos } from '../places.ts';
import type { RuleContext, RuleModule } from '../ruleContext.ts';
import { T_FULL_620 } from './quotas.ts';
import { groupSpots, junctionShare, procedureSpots } from './spots.ts';
import { wholeSeams } from './wholeSeams.ts';

/**
 * The limit itself is not thick: 31.75 mm still gets spots, 32 mm is examined whole.
 */
const isThick = ({ thickness }: LayoutSeam): boolean => thickness > T_FULL_620;

/**
 * Thick shell seams, and under full efficiency the vertical ones, get whole films; the thin rest
 * is grouped by kind and thickness for spots. Under full efficiency there are no groups, so no
 * welder or junction quota arises.
 */
export const api620: RuleModule = (context) => {
  // The defaults also hold when the tank has no API 620 record at all.
  const { efficiency = 'spot', uniformBottom = true, backingStrips = false } = context.t.api620 ?? {};
  const isFull = efficiency === 'full';
  const seams = candidates(context, ['P', 'BP']);
  const shell = seams.filter(({ kind }) => kind === 'V' || kind === 'H');
  const thin = shell.filter((seam) => !isThick(seam));

  for (const seam of shell) completeExamination(context, seam, isFull);
  if (isFull) for (const seam of thin) if (seam.kind === 'V') bothSidesOfJunctions(context, seam);

  // In the order of texts: 10 mm comes before 8 mm.
  const groups = Map.groupBy(isFull ? [] : thin, ({ kind, thickness }) => `${kind}|${plainNumber(thickness)}`);
  // Vertical groups must come first: they fill `covered`, and the horizontal groups read it to
  // leave out welders who have a spot already.
  const inOrder = [...groups].sort(([a], [b]) => Number(b[0] === 'V') - Number(a[0] === 'V') || byText(a, b));
  const covered = new Set<string>();
  const spots = inOrder.flatMap(([, group]) => groupSpots(context, group, covered));

  // Holds seam keys from the returned spots, which lack the additional ones around the shell.
  const spotted = new Set(spots.map(({ seam }) => seam));
  procedureSpots(context, thin, ({ key, kind }) => spotted.has(key) || (isFull && kind === 'V'));
  // Procedure spots are not in `spots`, so they do not raise the quarter.
  junctionShare(context, spots);
  if (backingStrips) for (const seam of seams) backingStrip(context, seam);
  for (const seam of seams) wholeSeams(context, seam, uniformBottom);
};

/**
 * Thickness is asked first, so a thick vertical seam cites 5.26.3 even under full efficiency.
 */
function completeExamination({ add }: RuleContext, seam: LayoutSeam, isFull: boolean): void {
  if (!isThick(seam) && !(isFull && seam.kind === 'V')) return;
  const source = isThick(seam)
    ? cites.api620(
        '5.26.3',
        104,
        `t ${plainNumber(seam.thickness)} mm > 1¼ in. (31,75 mm); birleşime dik çekme gerilmesi > 0,1 × en düşük çekme dayanımı kabul edildi: tam boy RT / UT`,
      )
    : cites.api620(
        'Tablo 5-2 Not 3 / 5.26.4',
        46,
        'tam radyografi birleşim verimi: ana boyuna birleşim tam boy RT / UT',
      );
  add(seam, `auto:620:${seam.key}:full`, 'RT', 'full', 'full', source);
}

/**
 * One film for each end of the vertical seam that meets a horizontal one. A seam with junctions at
 * both ends gets two, such as `jtop` at 2400 and `jbot` at 0.
 */
function bothSidesOfJunctions({ add, junctionEnds }: RuleContext, seam: LayoutSeam): void {
  const note = 'tam verim: çevresel birleşim, boyuna birleşim kesişiminin her iki yanında 3 in. muayene';
  const source = cites.api620('5.26.4.3 a', 104, note);
  for (const end of junctionEnds(seam))
    add(seam, `auto:620:${seam.key}:j${end}`, 'RT', 'spot', 'junction', source, endPos(seam, end), { junction: true });
}

function backingStrip({ add }: RuleContext, seam: LayoutSeam): void {
  if (seam.kind !== 'V' && seam.kind !== 'H' && seam.kind !== 'A') return;
  const note = 'kalıcı altlık şeritli birleşim: ilk iki paso sonrası ve bitmiş birleşim MT';
  add(seam, `auto:620:${seam.key}:MTbk`, 'MT', 'full', 'surface', cites.api620('7.17.1.3', 132, note));
}
