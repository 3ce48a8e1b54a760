// What requests, imports and the records of welds ask for stands beside the plan of the rules, until somebody has done it.
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { filmsAsked } from '#model/weldlog/status/openRows.ts';
import { currentCycle, examinedBy, verdictBy } from '#model/weldlog/status/weldStatus.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { recordKey } from '../marks/extraKeys.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { orderedMarks, orderedOn } from '../marks/storedMarks.ts';
import { type Examination, filmExaminations, ownersOf, standingOf, wholeExamination } from '../marks/weldFilms.ts';
import { keysAlong, seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { wholeSeam } from '../record/keys.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codeAsked, codeOfFilm, writtenFilms } from './filmNumbers.ts';
import { marksUnder } from './gates.ts';
import { filmsOf, freePlace } from './markPlaces.ts';
import { hasResult, isDone, isSince, weldUnder } from './markResults.ts';
import { placedOn } from './storedDrafts.ts';

interface Inputs {
  t: TankDefinition;
  layout: TankLayout;
  links: TankLinks;
  taken: ReadonlyMap<string, TakenFilm>;
}

export function askedMarks(inputs: Inputs, plan: Pick<RulePlan, 'marks' | 'linked'>): PlannedMark[] {
  const { t, layout, links } = inputs;
  const keys = orderedOn(t.seamData);
  const stored = (keys.size > 0 ? layout.seams : []).flatMap((seam) =>
    keysAlong(layout, seam.key).flatMap((key) => (keys.get(key) ?? []).map((mark) => ({ mark, key, seam }))),
  );
  const ordered = [...stored, ...askedByRecords(inputs)];
  if (ordered.length === 0) return [];

  const owners = ownersOf(plan.marks);
  const taken = new Set<string>();
  const isListed = ({ first }: Examination) => owners.has(first.id) || taken.has(first.id);
  const inPlan = new Set(plan.marks.map(({ key }) => key));
  /** How many open marks of the plan are left to cover requests, by method and weld. */
  const openLeft = new Map<string, number>();
  const requests = orderedMarks(t.seamData);
  /** The results that have answered a request. */
  const used = new Set<string>();
  for (const [key, { result, rows, twin = '' }] of inputs.taken)
    if (rows || requests.has(key)) used.add(result).add(twin);
  const found = ordered.flatMap(({ mark, key, seam }): PlannedMark[] => {
    if (inPlan.has(mark.key)) return []; // its film was taken
    const asked = placedOn(layout, seam, key, mark);
    if (mark.dismissed || markEntry(t, mark.key).dismissed) return [{ ...asked, status: 'dismissed', dismissed: true }];
    const weld = weldUnder(links, asked);
    if (filmsAsked(t).get(mark.source.row ?? '')?.result) return []; // it may have been reported with the other weld of a junction
    const others = marksUnder(plan, links, layout, key).filter(({ method }) => method === mark.method);
    const name = `${mark.method} ${weld?.id}`;
    if (mark.source.kind === 'weld' && weld && (openLeft.has(name) || isPlanned(weld, mark, others))) return [];
    const isRequest = mark.source.kind === 'request';
    const answers = weld && (isRequest ? answersTo(mark, weld.ndt, used) : answersToRecord(mark, weld));
    const shown = weld ? filmExaminations(weld, owners) : [];
    const examination =
      weld &&
      (isFilm(mark)
        ? filmFor(mark, shown, isListed, answers ?? [])
        : wholeExamination({ ...weld, ndt: withRetests(weld, answers ?? []) }, mark.method, () => shown));
    if (examination && isRequest) {
      const [answer] = [examination.first, ...examination.again].filter((one) => answers?.includes(one));
      if (answer) used.add(answer.id);
    }
    // It is one that the rules ask for, or another request.
    const isKnown = examination && (isFilm(mark) ? isListed(examination) : others.length > 0);
    if (isKnown && isRequest) return [];
    if (examination) taken.add(examination.first.id);
    const isOpen = ({ status, awaitsRetest, dismissed }: PlannedMark) =>
      !dismissed && (awaitsRetest || status === 'due' || status === 'planned');
    const left = openLeft.get(name) ?? others.filter(isOpen).length;
    const isCovered = isRequest && !examination && left > 0;
    openLeft.set(name, left - Number(isCovered));
    return [
      {
        ...asked,
        ...(examination && { result: examination.first, resultId: examination.first.id }),
        status: standingOf(weld, examination),
        ...(isCovered && { covered: true }),
      },
    ];
  });
  return numbered(inputs, plan.marks, found);
}

/** The films for which welds ask by their own records, as one does that is made in place of a rejected weld. */
const askedByRecords = ({ layout, links }: Inputs) =>
  [...links.bySeam].flatMap(([key, weld]) => {
    const methods = isWeldedRec(weld) ? weld.ndtRequired.filter(isFilmMethod) : [];
    const seam = methods.length > 0 ? seamByKey(layout).get(wholeSeam(key)) : undefined;
    if (!seam) return [];
    return methods.map((method) => {
      const name = recordKey(seam.key, method, weld.id, currentCycle(weld));
      const mark: NdtMark = { key: name, method, extent: 'spot', auto: false, source: { kind: 'weld' } };
      return { mark, key, seam };
    });
  });

/** Whether the plan has the film for which the record of a weld asks. That of a junction may be reported with the other weld. */
function isPlanned(weld: WeldRecord, { method }: NdtMark, films: readonly PlannedMark[]): boolean {
  const isLeft = examinedBy(weld).some(
    (one) => one === method && verdictBy(weld, one, currentCycle(weld)) !== 'accept',
  );
  return films.some(({ status, resultId = '', twin = '' }) => {
    const isOpen = !isDone(status) && status !== 'planned' && status !== 'dismissed';
    return isOpen || (!isLeft && (hasResult(weld, resultId) || hasResult(weld, twin)));
  });
}

/** Their films get the next numbers of their seam or segment, and keep them. Once taken each has a place, too. */
function numbered({ t, layout, taken }: Inputs, planned: readonly PlannedMark[], asked: PlannedMark[]): PlannedMark[] {
  const films = asked.filter(({ method }) => method === 'RT');
  if (films.length === 0) return asked;
  const given = new Set(planned.map(({ filmId = '', filmNo }) => `${codeOfFilm(filmId)}/${filmNo}`));
  const written = writtenFilms(t, layout, taken);
  const isFree = (filmId: string, key: string) => !given.has(filmId) && (written.get(filmId) ?? key) === key;
  const storedNo = ({ key }: PlannedMark) => markEntry(t, key).film;
  const bySeam = Map.groupBy([...planned, ...asked], ({ seam }) => seam);
  for (const film of films.toSorted((a, b) => Number(!storedNo(a)) - Number(!storedNo(b)))) {
    const code = codeAsked(layout, film);
    let number = storedNo(film) ?? 1;
    while (!isFree(`${code}/${number}`, film.key)) number++;
    given.add(`${code}/${number}`);
    film.filmNo = number;
    const seam = film.result && isFilm(film) ? seamByKey(layout).get(film.seam) : undefined;
    if (!seam) continue;
    film.filmId = `${code}/${number}`;
    if (film.pos !== undefined) continue;
    const segment = segmentByKey(layout).get(film.seg ?? '');
    const others = filmsOf((bySeam.get(film.seam) ?? []).filter(({ pos }) => pos !== undefined));
    film.pos = freePlace(seam, segment, others);
    film.unplaced = true;
  }
  return asked;
}

/** What was done for the request, or else what was done since and has answered no other. */
function answersTo(
  { source, method }: NdtMark,
  ndt: readonly NdtResult[],
  used: ReadonlySet<string>,
): readonly NdtResult[] {
  const ofMethod = ndt.filter((one) => one.method === method);
  const own = ofMethod.filter(
    ({ id, requestNo, requestItemId }) =>
      id === source.answer ||
      (requestNo && requestNo === source.requestNo) ||
      (requestItemId && requestItemId === source.row),
  );
  if (own.length > 0) return own;
  return ofMethod.filter((one) => isSince(source, one) && !one.requestItemId && !used.has(one.id));
}

/** A film that was accepted before a repair doesn't show that. */
const answersToRecord = ({ source }: NdtMark, weld: WeldRecord): readonly NdtResult[] =>
  source.kind === 'weld'
    ? weld.ndt.filter(({ cycle, result }) => cycle === currentCycle(weld) || result !== 'accept')
    : weld.ndt;

/** The answers, and what has examined their repairs since, whoever has asked for that. */
const withRetests = ({ ndt }: WeldRecord, answers: readonly NdtResult[]): readonly NdtResult[] =>
  ndt.filter((one) => answers.includes(one) || answers.some(({ cycle }) => one.cycle > cycle));

/** One that lies on no mark yet comes first. */
function filmFor(
  { method, source }: NdtMark,
  films: readonly Examination[],
  isListed: (film: Examination) => boolean,
  answers: readonly NdtResult[],
): Examination | undefined {
  const shown = films.filter(
    ({ first, again }) => first.method === method && [first, ...again].some((one) => answers.includes(one)),
  );
  return shown.find((film) => !isListed(film)) ?? (source.kind === 'request' ? shown[0] : undefined);
}
