// What requests and imports have put on seams stands beside the plan of the rules, until somebody has done it.
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import {
  type Examination,
  filmsOf as examinationsOf,
  ownersOf,
  standingOf,
  wholeExamination,
} from '../marks/weldFilms.ts';
import { segMidX } from '../numbering/segments.ts';
import { seamByKey, segmentByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codeAsked, codeOfFilm } from './filmNumbers.ts';
import { marksUnder } from './gates.ts';
import { filmsOf, freePlace } from './markPlaces.ts';
import { dayOf, weldUnder } from './markResults.ts';
import { orderedOn, placedOn } from './storedMarks.ts';

interface Inputs {
  t: TankDefinition;
  layout: TankLayout;
  links: TankLinks;
}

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
  const inPlan = new Set(plan.marks.map(({ key }) => key));
  const found = ordered.flatMap(({ mark, key, seam }): PlannedMark[] => {
    if (inPlan.has(mark.key)) return []; // its film was taken
    const asked = placedOn(layout, seam, key, mark);
    if (mark.dismissed || markEntry(t, mark.key).dismissed) return [{ ...asked, status: 'dismissed', dismissed: true }];
    const weld = weldUnder(links, asked);
    const others = marksUnder(plan, links, layout, key).filter(({ method }) => method === mark.method);
    const isOpen = others.some((one) => one.awaitsRetest || one.status === 'due' || one.status === 'planned');
    const films = weld ? examinationsOf(weld, owners) : [];
    const examination =
      weld && (isFilm(mark) ? answerTo(mark, films, isListed) : wholeExamination(weld, mark.method, () => films));
    // It is one that the rules ask for, or another request.
    const isKnown = isFilm(mark) ? examination && isListed(examination) : others.length > 0;
    if (isKnown && mark.source.kind === 'request') return [];
    if (examination) taken.add(examination.first.id);
    return [
      {
        ...asked,
        ...(examination && { result: examination.first, resultId: examination.first.id }),
        status: standingOf(weld, examination),
        ...(isOpen && !examination && mark.source.kind === 'request' && { covered: true }),
      },
    ];
  });
  return numbered(inputs, plan.marks, found);
}

/** Their films get the next numbers of their seam or segment, and keep them. Once taken each has a place, too. */
function numbered({ t, layout }: Inputs, planned: readonly PlannedMark[], asked: PlannedMark[]): PlannedMark[] {
  const films = asked.filter(({ method }) => method === 'RT');
  if (films.length === 0) return asked;
  const written = new Set(planned.map(({ filmId = '', filmNo }) => `${codeOfFilm(filmId)}/${filmNo}`));
  const storedNo = ({ key }: PlannedMark) => markEntry(t, key).film;
  for (const film of films.toSorted((a, b) => Number(!storedNo(a)) - Number(!storedNo(b)))) {
    const code = codeAsked(layout, film);
    let number = storedNo(film) ?? 1;
    while (written.has(`${code}/${number}`)) number++;
    written.add(`${code}/${number}`);
    film.filmNo = number;
    const seam = film.result && isFilm(film) ? seamByKey(layout).get(film.seam) : undefined;
    if (!seam) continue;
    film.filmId = `${code}/${number}`;
    const segment = segmentByKey(layout).get(film.seg ?? '');
    const others = filmsOf([...planned, ...asked].filter((one) => one.seam === film.seam && one.pos !== undefined));
    film.pos ??= freePlace(seam, others, segment ? segMidX(segment) : seam.length / 2);
  }
  return asked;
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
  const isLater = ({ first, again }: Examination) =>
    [first, ...again].some(({ id, date = '' }) => date >= dayOf(source) && !source.films?.includes(id));
  const isOwn = ({ first, again }: Examination) =>
    [first, ...again].some(({ requestNo }) => requestNo !== undefined && requestNo === source.requestNo);
  return ofMethod.find(isOwn) ?? free.find(isLater) ?? ofMethod.find(isLater);
}
