// What two sides have made of a field, as the user compares it.
import { deepEqual } from '#model/deepEqual.ts';
import { isFiniteNumber, isRecord, ownMember, recordsOf, type Stored } from '#model/read.ts';
import { type MergeConflict, memberOf } from '#model/sync/merge.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { fieldName } from '#ui/records/colleagues/fieldName.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

const STATES = texts({
  approved: { tr: 'Onaylandı', en: 'Approved' },
  rejected: { tr: 'Reddedildi', en: 'Rejected' },
  pending: { tr: 'Bekliyor', en: 'Pending' },
  notRequired: { tr: 'Gerekmiyor', en: 'Not required' },
  accept: { tr: 'Kabul', en: 'Accepted' },
  reject: { tr: 'Red', en: 'Rejected' },
});
const stateText = (value: string): string => ownMember<string>(textsNow(STATES), value) ?? value;

/** An element of a list is called by what it says in `record`: its id says nothing to anybody. */
export function pathLabel(path: readonly string[], record?: Stored | null): string {
  let node: unknown = record;
  const names = path.map((segment) => {
    const id = segment.startsWith('[') && segment.slice(1, -1);
    node = id ? recordsOf(node).find((element) => element.id === id) : memberOf(node, segment);
    return id ? elementName(node) : fieldName(segment);
  });
  return names.filter(Boolean).join(' › ');
}

/** "W-7 RT" for the row of a request, "RT R1 RT-77" for a film, "R1" for a repair. */
function elementName(element: unknown): string {
  const { weldId, method, cycle, reportNo, certNo, name, no } = isRecord(element) ? element : {};
  const repair = isFiniteNumber(cycle) && cycle > 0 && `R${cycle}`;
  const parts = weldId ? [weldNoOf(String(weldId)), method] : [method, repair, reportNo, certNo, name, no];
  return parts.filter((part) => typeof part === 'string' && part !== '').join(' ');
}

function weldNoOf(weldId: string): string | undefined {
  const { projects } = useWeldLog.getState();
  return projects.flatMap((project) => weldsById(project).get(weldId) ?? [])[0]?.weldNo;
}

const LONGEST = 160;

export function short(value: unknown): string {
  if (value === undefined || value === null || value === '') return '—';
  if (isState(value)) {
    const parts = [stateText(value.state), value.name, value.date];
    return parts.filter((part) => typeof part === 'string' && part !== '').join(' · ');
  }
  const text = typeof value === 'string' ? stateText(value) : JSON.stringify(value);
  return text.length > LONGEST ? `${text.slice(0, LONGEST - 3)}…` : text;
}

/** An approval. */
const isState = (value: unknown): value is { state: string; name?: unknown; date?: unknown } =>
  isRecord(value) && typeof value.state === 'string';

export interface ConflictRow {
  label: string;
  mine: string;
  theirs: string;
}

/** A row for each value that differs: of a whole list that is in conflict, the two sides may begin alike. */
export const conflictRows = ({ path, mine, theirs }: MergeConflict, record?: Stored | null): ConflictRow[] =>
  differing(path, mine, theirs).map((one) => ({
    label: pathLabel(one.path, record),
    mine: short(one.mine),
    theirs: short(one.theirs),
  }));

function differing(path: readonly string[], mine: unknown, theirs: unknown): MergeConflict[] {
  if (deepEqual(mine, theirs)) return [];
  const [own, other] = [partsOf(mine), partsOf(theirs)];
  if (!own || !other || Array.isArray(mine) !== Array.isArray(theirs)) return [{ path: [...path], mine, theirs }];
  const names = new Set([...Object.keys(own), ...Object.keys(other)]);
  return [...names].flatMap((name) => differing([...path, name], memberOf(own, name), memberOf(other, name)));
}

/** The members of a record, or the elements of a list by the names that they bear, else by their places. */
function partsOf(value: unknown): Record<string, unknown> | undefined {
  if (!Array.isArray(value)) return isRecord(value) && !isState(value) ? value : undefined;
  return Object.fromEntries(
    value.map((element, place) => {
      const name = memberOf(element, 'checkId') ?? memberOf(element, 'name') ?? memberOf(element, 'no');
      return [typeof name === 'string' && name !== '' ? name : `${place + 1}.`, element];
    }),
  );
}
