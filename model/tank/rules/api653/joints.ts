// What API 653 asks of new welds on old plates and of repaired joints, besides the rules of the tank's own standard.
import { roundTo } from '#model/rounding.ts';
import { cites } from '../../marks/clauses.ts';
import { FILM_620 } from '../../marks/films.ts';
import type { DraftMark, MarkRole } from '../../marks/plannedMark.ts';
import { segLength } from '../../numbering/segments.ts';
import { segmentsOf } from '../../plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment } from '../../plates/tankLayout.ts';
import { seamEntry } from '../../record/entries.ts';
import { endPos, wholeUp } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';

/** 6 in. on every tank, whatever its own standard. */
export const FILM_653 = FILM_620;
/**
 * In millimetres: 50 × 304.8.
 */
export const FT50 = 15_240;
export const INCH = 25.4;

/** The films for so many millimetres of new weld along an old seam. */
export const hRepairFilms = (length: number): number => Math.max(1, wholeUp(length / FT50));

/** Adds an examination of a whole seam, or a spot where a position is given. */
export const adderFor =
  ({ add }: RuleContext, seam: LayoutSeam) =>
  (
    key: string,
    method: string,
    role: MarkRole,
    [clause, page]: readonly [clause: string, page: number],
    note: string,
    pos?: number,
    junction?: true,
  ): DraftMark => {
    // Tests for undefined and not for a falsy value, because 0 is a real position: the corner film
    // at the start of a patch side lies there. Film size and junction are set for spots alone.
    const extra = pos === undefined ? {} : { film: FILM_653, ...(junction && { junction }) };
    const extent = pos === undefined ? 'full' : 'spot';
    return add(seam, `auto:653:${seam.key}:${key}`, method, extent, role, cites.api653(clause, page, note), pos, extra);
  };

/**
 * Two origins lead to marks here. Seams that are existing or newNew get none from this function.
 */
export function changedSeam(context: RuleContext, seam: LayoutSeam): void {
  const origin = context.origin(seam);
  if (origin === 'repaired') repairedSeam(context, seam);
  if (origin === 'newExisting') newOnOld(context, seam);
}

function repairedSeam(context: RuleContext, seam: LayoutSeam): void {
  const add = adderFor(context, seam);
  const { kind } = seam;
  // Kinds other than these three get no full radiography, just the visual examination below.
  if (kind === 'V' || kind === 'H' || kind === 'A') {
    const note = 'alın kaynağı onarımı tam boy RT veya UT (12.2.1.x c ek filmleri bu durumda uygulanmaz)';
    add('full', 'RT', 'r653', ['12.1.3.2', 94], note);
  }
  // A patch on the bottom has a visual examination of its own.
  if (kind !== 'BP') add('VT', 'VT', 'vt', ['12.1.1.5', 93], 'yeni kaynak / oyuk tam boy görsel');
}

/**
 * Sorts by the kind of seam. Vertical and horizontal seams get extra films, and surface tests when
 * they are thick; the joint between shell and bottom gets two leak tests; other kinds get nothing.
 */
function newOnOld(context: RuleContext, seam: LayoutSeam): void {
  const add = adderFor(context, seam);
  const { kind, length, thickness } = seam;
  if (kind === 'V') {
    const film = 'yeni plaka–mevcut plaka düşey birleşimi: her birleşimde 1 ek film (API 650 8.1.2.2’ye ek)';
    add('v', 'RT', 'r653', ['12.2.1.1 b', 96], film, 0.45 * length);
    // Adds to the film above, one for each end that junctionEnds names.
    for (const end of context.junctionEnds(seam)) {
      const note = 'yeni plaka–mevcut plaka: her düşey/yatay kesişim RT';
      add(`j${end}`, 'RT', 'junction', ['12.2.1.3 b', 96], note, endPos(seam, end), true);
    }
  }
  if (kind === 'H') {
    // At least one film, however short the seam.
    const count = hRepairFilms(length);
    for (let film = 1; film <= count; film++) {
      const note = `yeni–mevcut yatay kaynak: her 50 ft (15,24 m) için 1 ek film — ${film}/${count}`;
      // Each film lies in the middle of its equal share: with 80,000 mm and 6 films the second is
      // at 1.5 × 80,000 / 6 = 20,000.
      add(`h:${film}`, 'RT', 'r653', ['12.2.1.2 b', 96], note, ((film - 0.5) * length) / count);
    }
  }
  // A plate of exactly 25.4 mm is not over the limit and gets no surface test.
  if ((kind === 'V' || kind === 'H') && thickness > INCH) {
    const note = 't > 1 in.: oyulmuş kök ve son paso (her iki taraf) tam boy MT / PT';
    add('MT', 'MT', 'surface', ['12.1.5.1', 94], note);
  }
  // Two separate marks, since the box and the diesel test are recorded under different methods.
  if (kind === 'SB') {
    const box = 'yeni gövde–taban kaynağı: dik açılı vakum kutusu + köpük (veya hafif dizel) tam boy';
    add('VB', 'VB', 'sbPass', ['12.1.6.1', 94], box);
    const diesel = 'ilk paso: karşı tarafa hafif dizel, ≥ 4 saat bekleme, kılcal sızma kontrolü';
    add('LT', 'LT', 'sbPass', ['12.1.6.1', 94], diesel);
  }
}

/** In the middle of its first span. */
const middleOf = ({ spans: [span] }: SeamSegment): number => (span ? (span.x0 + span.x1) / 2 : 0);
const codesOf = (segments: readonly SeamSegment[]): string => segments.map(({ code }) => code).join(', ');

/** New and repaired stretches of a horizontal seam that is else an old one. */
export function changedSegments(context: RuleContext, seam: LayoutSeam): void {
  const { t, layout } = context;
  const add = adderFor(context, seam);
  // The origin is read for each segment by its own key, not from the seam, which is existing as a
  // whole.
  const byOrigin = Map.groupBy(segmentsOf(layout, seam.key), ({ key }) => seamEntry(t, key).origin);
  // An origin that no segment has is missing from the map and becomes an empty list, so the code
  // below needs no further checks.
  const [newExisting = [], repaired = [], newNew = []] = (['newExisting', 'repaired', 'newNew'] as const).map(
    (origin) => byOrigin.get(origin),
  );

  const length = newExisting.reduce((sum, segment) => sum + segLength(segment), 0);
  // The test for an empty list is needed because hRepairFilms gives 1 even for a length of 0.
  const count = newExisting.length > 0 ? hRepairFilms(length) : 0;
  for (let film = 1; film <= count; film++) {
    // Spreads the films over the list of segments, not over millimetres. Three segments with 2
    // films give 0.75 and 2.25, so the first and the third are used.
    const at = Math.floor(((film - 0.5) * newExisting.length) / count);
    const segment = newExisting[Math.min(newExisting.length - 1, at)];
    const where = `${codesOf(newExisting)}; ${roundTo(length / 1000, 0)} m`;
    const note = `yeni–mevcut yatay segmentler (${where}): her 50 ft için 1 ek film — ${film}/${count}`;
    if (segment) add(`hs:${film}`, 'RT', 'r653', ['12.2.1.2 b', 96], note, middleOf(segment));
  }
  if (repaired.length > 0) {
    const note = `onarılan yatay segmentler ${codesOf(repaired)}: tam boy RT / UT`;
    // The mark hangs on the whole seam; the keys set on the returned draft narrow it to the
    // repaired stretches.
    add('hsfull', 'RT', 'r653', ['12.1.3.2', 94], note).segments = repaired.map(({ key }) => key);
  }
  // One film for all new stretches together, in the middle of the first span of the first one.
  const [first] = newNew;
  if (first) {
    const note = `yeni–yeni yatay segmentler ${codesOf(newNew)}: API 650 8.1.2.3 kuralları (ilk 3 m spotu)`;
    add('hsnn', 'RT', 'r653', ['12.2.1.2 a', 96], note, middleOf(first));
  }
  const changed = [...newExisting, ...repaired, ...newNew];
  // Without a changed segment an old seam must not get the visual examination below.
  if (changed.length === 0) return;
  // One mark covers the changed segments of all three origins.
  const look = add('hsVT', 'VT', 'vt', ['12.1.1.5', 93], 'yeni / onarılan segment kaynakları tam boy görsel');
  look.segments = changed.map(({ key }) => key);
}
