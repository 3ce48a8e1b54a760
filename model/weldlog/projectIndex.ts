// What screens, sheets and alerts ask about the welds of a project again and again. Every answer is kept with the weld or
// the list from which it follows, so that after an edit little more than what has changed is worked out anew.
import { splitWelderCodes } from '../archive/welderCodes.ts';
import { oncePerVersion } from '../perRecord.ts';
import { weldNoKey } from './keys.ts';
import type { NdtRequest, NdtRequestItem } from './ndtRequest.ts';
import type { WeldLogProject } from './project.ts';
import type { WeldRecord } from './weld.ts';
import { type FirstVerdict, firstVolumetric, type WeldStatus, weldStatus } from './weldStatus.ts';

/** In place of a line, a lot or a welder that nobody has entered. */
export const NOT_ENTERED = '—';

export interface WeldFacts {
  /** Its own, whatever the rules of a tank say; `weldStatusIn` knows them. */
  status: WeldStatus;
  first: FirstVerdict | null;
  /** The codes of everyone who welded it, repairs aside, each once. */
  welders: readonly string[];
  /** Among the welds of one lot further samples are chosen after a reject. */
  lot: string;
}

/** What follows from a weld alone. */
export const factsOf: (weld: WeldRecord) => WeldFacts = oncePerVersion((weld) => {
  const { welders, welderRoot = '', welderFill = '', welderCap = '', lineClass = '', line } = weld;
  return {
    status: weldStatus(weld),
    first: firstVolumetric(weld),
    welders: [...new Set(splitWelderCodes(`${welders} ${welderRoot} ${welderFill} ${welderCap}`))],
    lot: (lineClass.trim() || line.trim() || NOT_ENTERED).toUpperCase(),
  };
});

export const weldersOf = (weld: WeldRecord): readonly string[] => factsOf(weld).welders;

type OfWelds = Pick<WeldLogProject, 'welds'>;
type OfRequests = Pick<WeldLogProject, 'requests'>;

const byId = oncePerVersion((welds: readonly WeldRecord[]) => new Map(welds.map((weld) => [weld.id, weld])));
export const weldsById = ({ welds }: OfWelds): ReadonlyMap<string, WeldRecord> => byId(welds);

const byNo = oncePerVersion(
  (welds: readonly WeldRecord[]) => new Map(welds.map((weld) => [weldNoKey(weld.weldNo), weld])),
);
/** By `weldNoKey`. Of several welds with one number it is the last. */
export const weldsByNo = ({ welds }: OfWelds): ReadonlyMap<string, WeldRecord> => byNo(welds);

const byLot = oncePerVersion((welds: readonly WeldRecord[]) => Map.groupBy(welds, (weld) => factsOf(weld).lot));
export const weldsByLot = ({ welds }: OfWelds): ReadonlyMap<string, readonly WeldRecord[]> => byLot(welds);

export interface RequestRow {
  request: NdtRequest;
  item: NdtRequestItem;
}

const rowsByWeld = oncePerVersion((requests: readonly NdtRequest[]) => {
  const rows = requests.flatMap((request) => request.items.map((item): RequestRow => ({ request, item })));
  return Map.groupBy(rows, ({ item }) => item.weldId);
});
/** The rows that name a weld, over all requests in their order. */
export const requestRowsOf = ({ requests }: OfRequests, weldId: string): readonly RequestRow[] =>
  rowsByWeld(requests).get(weldId) ?? [];

/** The function, remembering for every state of a project what it has answered. */
export function oncePerProject<Args extends (string | number | undefined)[], Answer>(
  compute: (project: WeldLogProject, ...args: Args) => Answer,
): (project: WeldLogProject, ...args: Args) => Answer {
  const answersOf = oncePerVersion((_: WeldLogProject) => new Map<string, Answer>());
  return (project, ...args) => {
    const answers = answersOf(project);
    const key = args.join(' ');
    const answer = answers.get(key) ?? compute(project, ...args);
    answers.set(key, answer);
    return answer;
  };
}
