// What requests and imports have put on seams stands beside the plan of the rules, until somebody has done it.
import { oncePerVersion } from '#model/perRecord.ts';
import type { Stored } from '#model/read.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { type Examination, filmsOf, ownersOf, standingOf, wholeExamination } from '../marks/weldFilms.ts';
import { segAt } from '../numbering/segments.ts';
import { segmentByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry, seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { marksUnder } from './gates.ts';
import { dayOf, weldUnder } from './markResults.ts';
import { isOrdered, roleOf } from './storedMarks.ts';

interface Inputs {
  t: TankDefinition;
  layout: TankLayout;
  links: TankLinks;
}

/** What requests and imports ask for, by the keys of the seams and segments. */
export const orderedOn = oncePerVersion(
  (seamData: Readonly<Stored>): ReadonlyMap<string, readonly NdtMark[]> =>
    new Map(
      Object.keys(seamData).flatMap((key) => {
        const marks = seamEntry({ seamData }, key).marks?.filter(isOrdered) ?? [];
        return marks.length > 0 ? [[key, marks]] : [];
      }),
    ),
);

export function askedMarks(inputs: Inputs, plan: Pick<RulePlan, 'marks' | 'linked'>): PlannedMark[] {
  const { t, layout, links } = inputs;
  const keys = orderedOn(t.seamData);
  if (keys.size === 0) return [];
  const ordered = layout.seams.flatMap((seam) =>
    [seam.key, ...segmentsOf(layout, seam.key).map(({ key }) => key)].flatMap((key) =>
      (keys.get(key) ?? []).map((mark) => ({ mark, key, seam })),
    ),
  );

  const owners = ownersOf(plan.marks);
  const taken = new Set<string>();
  const isListed = ({ first }: Examination) => owners.has(first.id) || taken.has(first.id);
  return ordered.flatMap(({ mark, key, seam }) => {
    const asked = placedOn(layout, seam, key, mark);
    if (mark.dismissed || markEntry(t, mark.key).dismissed) return { ...asked, status: 'dismissed', dismissed: true };
    const weld = weldUnder(links, asked);
    const others = marksUnder(plan, links, layout, key).filter(({ method }) => method === mark.method);
    const isOpen = others.some((one) => one.awaitsRetest || one.status === 'due' || one.status === 'planned');
    const films = weld ? filmsOf(weld, owners) : [];
    const examination =
      weld && (isFilm(mark) ? answerTo(mark, films, isListed) : wholeExamination(weld, mark.method, () => films));
    // It is one that the rules ask for, or another request.
    const isKnown = isFilm(mark) ? examination && isListed(examination) : others.length > 0;
    if (isKnown && mark.source.kind === 'request') return [];
    if (examination) taken.add(examination.first.id);
    return {
      ...asked,
      ...(examination && { result: examination.first, resultId: examination.first.id }),
      status: standingOf(weld, examination),
      ...(isOpen && !examination && mark.source.kind === 'request' && { covered: true }),
    };
  });
}

/** The film that was taken for a request, or the next one since: what could not be done is asked for again on another day. */
function answerTo(
  { method, source }: NdtMark,
  films: readonly Examination[],
  isListed: (film: Examination) => boolean,
): Examination | undefined {
  const ofMethod = films.filter(({ first }) => first.method === method);
  const free = ofMethod.filter((film) => !isListed(film));
  if (source.kind !== 'request') return free[0];
  const isLater = ({ first, again }: Examination) => [first, ...again].some(({ date = '' }) => date >= dayOf(source));
  const isOwn = ({ first, again }: Examination) =>
    [first, ...again].some(({ requestNo }) => requestNo !== undefined && requestNo === source.requestNo);
  return ofMethod.find(isOwn) ?? free.find(isLater) ?? ofMethod.find(isLater);
}

/** On a long seam it is about the segment where it lies. */
function placedOn(layout: TankLayout, seam: LayoutSeam, key: string, mark: NdtMark) {
  const { dismissed: _, role, seg = '', ...rest } = mark;
  const named = segmentByKey(layout).get(key === seam.key ? seg : key);
  const segment =
    named ?? (seam.kind === 'H' && mark.pos !== undefined ? segAt(layout, seam.key, mark.pos) : undefined);
  return { ...rest, seam: seam.key, role: roleOf(role), ...(segment && { seg: segment.key }) };
}
