// When somebody adds or removes courses of a tank, its seams get other keys. What waits here for the old ones follows them: else
// a weld would come to lie on a seam that nobody has welded.
import { randomUUID } from 'node:crypto';
import type { Stored } from '#model/read.ts';
import { placeholderList } from '#model/sync/placeholders.ts';
import { childKey, parentKeyOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import { type CoursePlaces, movedCourses } from '#model/tank/courses/courseMoves.ts';
import { movedRecord } from '#model/tank/courses/movedRecords.ts';
import { normalizeTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { tankAround } from '../engine/tankKeys.ts';
import { applied, type Edit } from './edits.ts';
import type { RecordCopy } from './RecordCopy.ts';
import type { WaitingLists } from './WaitingLists.ts';

const tanksOf = (edits: readonly Edit[]): string[] =>
  [...new Set(edits.map(({ rk }) => tankAround(rk)))].filter((rk) => rk !== undefined);

interface Records {
  get(rk: string): Stored | undefined;
}

/** The server's records with these edits. */
export function recordsWith(copy: RecordCopy, edits: Iterable<Edit>): Records {
  const typed = Map.groupBy(edits, ({ rk }) => rk);
  return { get: (rk) => (typed.get(rk) ?? []).reduce((record, edit) => applied(edit, record), copy.get(rk)?.d) };
}

/** The tank with its seams, by whose welds its courses are recognised. */
function tankIn(records: Records, rk: string, seamsIn = records): TankDefinition | undefined {
  const tank = records.get(rk);
  const seam = (key: string) => seamsIn.get(rkOf('tank.seam', childKey(parseRk(rk).key, key))) ?? {};
  const seams = (placeholderList(tank?.seamData) ?? []).map((key) => [key, seam(key)] as const);
  return normalizeTank(tank && { ...tank, seamData: Object.fromEntries(seams) });
}

/** Whether the edits name seams by keys that are others by now. `shown`: what their user saw. */
export function isOutdated(edits: readonly Edit[], shown: Records, recordsNow: () => Records): boolean {
  const tanks = tanksOf(edits);
  if (tanks.length === 0) return false;
  const records = recordsNow();
  return tanks.some((rk) => {
    const [before, now] = [tankIn(shown, rk), tankIn(records, rk)];
    return before && now && movedCourses(before, now) !== undefined;
  });
}

/**
 * Notes the tanks for which something waits. Whoever has taken news of the server calls the answer: it moves the edits to the
 * keys of today, and answers those whose course is gone.
 */
export function followCourses(copy: RecordCopy, all: readonly WaitingLists[]): () => Edit[] {
  // What waits names the old keys on both sides: only the server's seams say what has moved.
  const tankFor = (lists: WaitingLists, rk: string) =>
    tankIn(recordsWith(copy, lists.shown()), rk, recordsWith(copy, []));
  const noted = all.flatMap((lists) => {
    const waiting = [...lists.shown(), ...lists.conflicts.flatMap(({ refused }) => refused)];
    return tanksOf(waiting).map((rk) => ({ lists, rk, before: tankFor(lists, rk) }));
  });
  return () =>
    noted.flatMap(({ lists, rk, before }) => {
      const now = tankFor(lists, rk);
      const places = before && now && movedCourses(before, now);
      return places ? moveWaiting(lists, { rk, before, places }) : [];
    });
}

interface Move {
  rk: string;
  before: TankDefinition;
  places: CoursePlaces;
}

function moveWaiting(lists: WaitingLists, move: Move): Edit[] {
  const lost: Edit[] = [];
  for (const batch of lists.batches) {
    if (!tanksOf(batch.ops).includes(move.rk)) continue;
    batch.ops = moved(batch.ops, move, lost, batch.isAsked);
    if (lists.isHeld(batch)) lists.hold(batch); // the file has the old keys
  }
  const isAbout = ({ rk }: { rk: string }) => tankAround(rk) === move.rk;
  if (!lists.conflicts.some(isAbout)) return lost;
  lists.conflicts = lists.conflicts.flatMap((conflict) => {
    if (!isAbout(conflict)) return conflict;
    const [refused, later] = [conflict.refused, conflict.later].map((edits) => moved(edits, move, lost));
    const last = refused?.at(-1);
    return refused && later && last ? { ...conflict, rk: last.rk, mine: last.mine, refused, later } : [];
  });
  return lost;
}

/** `isAsked`: the server may have taken them under the old keys. */
function moved(edits: readonly Edit[], { rk: tankRk, before, places }: Move, lost: Edit[], isAsked = false): Edit[] {
  const off = new Set<string>();
  const next = edits.flatMap((edit) => {
    const { opId, rk } = edit;
    if (tankAround(rk) !== tankRk) return edit;
    const [from, mine] = [edit.from, edit.mine].map((data) => data && movedRecord(rk, data, before, places));
    const key = (from ?? mine)?.[0];
    if (key !== undefined) {
      const id = isAsked && key !== rk ? randomUUID() : opId;
      return { ...edit, opId: id, rk: key, from: from?.[1] ?? null, mine: mine?.[1] ?? null };
    }
    if (edit.mine) lost.push(edit);
    off.add(rkOf('wl.weld', childKey(parentKeyOf(parseRk(tankRk).key), String(edit.mine?.weldId))));
    return [];
  });
  // By its number the weld would be found on another seam.
  return next.map((edit) =>
    off.has(edit.rk) && edit.mine ? { ...edit, mine: { ...edit.mine, unplaced: before.tag } } : edit,
  );
}
