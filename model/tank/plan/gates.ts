// The rules hold back a weld that its own results would accept, as long as one of its marks is open or rejected.
import type { Bilingual } from '#model/language.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { factsOf } from '#model/weldlog/status/projectIndex.ts';
import { asAskedBy, type StatusGate } from '#model/weldlog/status/tankGates.ts';
import type { WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { clauseOf } from '../marks/clauses.ts';
import { isFilmMethod } from '../marks/films.ts';
import { markKind } from '../marks/markKind.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { awaitsRetest, type Examination, lastOf, repairedFilms, standingOf } from '../marks/weldFilms.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { hasResult, isDone, weldsThere, weldUnder } from './markResults.ts';

type Plan = Pick<RulePlan, 'linked'>;

/** What is asked for besides the plan, without the requests that one of its marks covers. */
const besides = ({ asked }: Pick<RulePlan, 'asked'>): PlannedMark[] => asked.filter(({ covered }) => !covered);

/** All that is to be examined: the marks of the plan, and those besides. */
export const allMarks = (plan: Pick<RulePlan, 'marks' | 'asked'>): readonly PlannedMark[] => [
  ...plan.marks,
  ...besides(plan),
];

export const besidesByWeld = (plan: Pick<RulePlan, 'asked'>, links: TankLinks) =>
  Map.groupBy(besides(plan), (mark) => weldUnder(links, mark));

/** The marks that lie on a seam or a segment, or cover it. What covers segments one by one stands here as it does on this one. */
export const marksOn = ({ linked }: Plan, key: string): PlannedMark[] =>
  (linked.get(key) ?? []).map((mark) => {
    const own = mark.bySegment?.get(key);
    return own && own !== mark.status ? { ...mark, status: own } : mark;
  });

/**
 * The marks that are about the weld of a seam. What lies on a segment with a weld of its own is not about the weld of
 * the whole seam.
 */
export function marksUnder(plan: Plan, { bySeam }: TankLinks, layout: TankLayout, key: string): PlannedMark[] {
  const { kind = 'V' } = seamByKey(layout).get(key) ?? {};
  return marksOn(plan, key).filter(({ seg }) => kind === 'V' || !seg || !bySeam.has(seg));
}

/** The welds that are held back, or that wait for nothing but a test which another one replaces, by their ids. */
export function statusGates(
  plan: Plan & Pick<RulePlan, 'asked' | 'open'>,
  links: TankLinks,
  layout: TankLayout,
): ReadonlyMap<string, StatusGate> {
  const gates = new Map<string, StatusGate>();
  const asked = besidesByWeld(plan, links);
  for (const { key, code } of [...layout.seams, ...layout.segments]) {
    const weld = links.bySeam.get(key);
    if (!weld) continue;
    const marks = marksUnder(plan, links, layout, key);
    const gate = gateOf(plan, links, weld, marks.concat(asked.get(weld) ?? []), code);
    if (gate) gates.set(weld.id, gate);
  }
  return gates;
}

const HELD: Partial<Record<WeldStatus, WeldStatus>> = {
  accepted: 'ndtPending',
  ndtPending: 'ndtPending',
  repairOk: 'repairNdtPending',
  repairNdtPending: 'repairNdtPending',
};

function gateOf(
  plan: Pick<RulePlan, 'open'>,
  links: TankLinks,
  weld: WeldRecord,
  marks: readonly PlannedMark[],
  code: string,
): StatusGate | undefined {
  const films = plan.open.get(weld.id) ?? [];
  const asked = marks.filter(({ status }) => status !== 'dismissed');
  const open = asked.filter(({ status }) => !isDone(status));
  const methods = asked.map(({ method }) => method);
  const { status: base } = factsOf(asAskedBy(methods, weld));
  const held = HELD[base];
  if (!held) return undefined;
  if (open.length + films.length === 0)
    return base === factsOf(weld).status ? undefined : { status: base, base, reasons: [] };
  // Once it is repaired it waits for its examination, whatever its first ones say. Of a junction film that was reported with the
  // other weld it waits for the repair of that.
  const isRejected =
    films.some((film) => !awaitsRetest(weld, film) && lastOf(film).result === 'reject') ||
    (base !== 'repairNdtPending' &&
      open.some((mark) => mark.status === 'reject' && !mark.awaitsRetest && !isFilmMethod(mark.method)));
  const besides = films.filter(({ first }) => !open.some(({ resultId }) => resultId === first.id));
  const reasons = [
    ...open.map((mark) => blockReason(mark, code)),
    ...besides.map((film) => filmReason(weld, film, code)),
  ];
  const again = [...new Set(repairedFilms(plan, weld).map(({ first }) => first.method))];
  const rejectedWith = rejectedAcross(links, weld, open);
  return {
    ...{ status: isRejected ? 'repairRequired' : held, base, reasons },
    ...(again.length > 0 && { again }),
    ...(rejectedWith && { rejectedWith }),
  };
}

function rejectedAcross(links: TankLinks, weld: WeldRecord, open: readonly PlannedMark[]): string | undefined {
  const isOwn = ({ resultId = '', twin = '' }: PlannedMark) => hasResult(weld, resultId) || hasResult(weld, twin);
  const film = open.find((mark) => mark.junction && mark.status === 'reject' && !isOwn(mark));
  return film && weldsThere(links, film).find((one) => hasResult(one, film.resultId ?? ''))?.id;
}

const KIND = {
  full: { tr: '%100', en: '100%' },
  junction: { tr: 'kesişim filmi', en: 'junction film' },
  spot: { tr: 'spotu', en: 'spot' },
};
const STATE: Readonly<Record<string, Bilingual>> = {
  reject: { tr: 'red', en: 'rejected' },
  taken: { tr: 'değerlendirme bekliyor', en: 'awaiting evaluation' },
  planned: { tr: 'kaynak bekliyor', en: 'weld pending' },
};
const NOT_DONE = { tr: 'yapılmadı', en: 'not done' };
const NOT_TAKEN = { tr: 'çekilmedi', en: 'not taken' };

/** "API 650 8.1.2.2 b RT spotu çekilmedi — V1-03/2". The code is that of the seam or segment. */
function blockReason(
  mark: Pick<PlannedMark, 'method' | 'extent' | 'status' | 'source' | 'filmId' | 'junction'>,
  code: string,
): Bilingual {
  const { method, extent, status, source, filmId = code } = mark;
  const [kind, state] = [KIND[markKind(mark)], STATE[status] ?? (extent === 'full' ? NOT_DONE : NOT_TAKEN)];
  const inLanguage = (lang: 'tr' | 'en') =>
    `${clauseOf(source, lang)} ${method} ${kind[lang]} ${state[lang]} — ${filmId}`.trimStart();
  return { tr: inLanguage('tr'), en: inLanguage('en') };
}

/** Why a film holds its weld that lies on none of the marks. */
const filmReason = (weld: WeldRecord, film: Examination, code: string): Bilingual =>
  blockReason(
    { method: film.first.method, extent: 'spot', status: standingOf(weld, film), source: { kind: 'manual' } },
    code,
  );
