// A request that names both welds of a junction asks for the film across it. Each of its rows wants an answer, and both may tell of
// that one film.
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm } from '../marks/films.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { orderedOn } from '../marks/storedMarks.ts';
import type { RuleContext } from '../rules/ruleContext.ts';
import { placed } from './markPlaces.ts';
import { weldsThere } from './markResults.ts';

/** The welds that the request of a result names besides its own, where one film lies across both. */
export type JointRequests = (weld: WeldRecord, result: NdtResult) => ReadonlySet<WeldRecord> | undefined;

export function jointRequests(
  { t, layout }: RuleContext,
  links: TankLinks,
  drafts: readonly DraftMark[],
): JointRequests {
  const requestsOf = new Map<WeldRecord, Set<string>>();
  for (const [key, marks] of orderedOn(t.seamData)) {
    const weld = links.bySeam.get(key);
    if (weld) requestsOf.set(weld, new Set(marks.flatMap((mark) => (isFilm(mark) && mark.source.requestNo) || [])));
  }
  const others = new Map<string, Set<WeldRecord>>();
  const nameOf = (request: string, { id }: WeldRecord) => `${request} ${id}`;
  const join = (request: string, weld: WeldRecord, other: WeldRecord) => {
    const name = nameOf(request, weld);
    others.set(name, (others.get(name) ?? new Set()).add(other));
  };
  for (const draft of requestsOf.size > 1 ? drafts.filter(({ junction }) => junction) : []) {
    const [across, along] = weldsThere(links, placed(t, layout, draft));
    if (!across || !along) continue;
    for (const request of requestsOf.get(across) ?? []) {
      if (!requestsOf.get(along)?.has(request)) continue;
      join(request, across, along);
      join(request, along, across);
    }
  }
  return (weld, { requestNo }) => (requestNo ? others.get(nameOf(requestNo, weld)) : undefined);
}
