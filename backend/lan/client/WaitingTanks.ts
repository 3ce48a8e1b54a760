// The keys of a tank's seams follow the order of its courses. When somebody adds or removes courses while edits wait here, the
// edits come to the new keys. When a waiting edit itself adds or removes courses, it takes along what others have done since
// at the old keys. Else a weld would lie on a seam that nobody has welded. Reading a tank takes much of the model: only a
// client with such edits imports this.
import { randomUUID } from 'node:crypto';
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import { changedKeys } from '#model/sync/change.ts';
import { placeholderList } from '#model/sync/placeholders.ts';
import { childKey, parentKeyOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { type CoursePlaces, movedCourses } from '#model/tank/courses/courseMoves.ts';
import { movedRecord } from '#model/tank/courses/movedRecords.ts';
import { normalizeTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { tankAround } from '../engine/tankKeys.ts';
import type { KeptConflict } from './Conflicts.ts';
import { applied, changeOf, type Edit, type Waiting } from './edits.ts';
import type { RecordCopy } from './RecordCopy.ts';
import type { WaitingLists } from './WaitingLists.ts';

const tanksOf = (edits: readonly Edit[]): string[] =>
  [...new Set(edits.map(({ rk }) => tankAround(rk)))].filter((rk) => rk !== undefined);

interface Records {
  get(rk: string): Stored | undefined;
}

const serverOf = (copy: RecordCopy): Records => ({ get: (rk) => copy.get(rk)?.d });

/** The records with these edits. */
function withEdits(records: Records, edits: Iterable<Edit>): Records {
  const typed = Map.groupBy(edits, ({ rk }) => rk);
  return { get: (rk) => (typed.get(rk) ?? []).reduce((record, edit) => applied(edit, record), records.get(rk)) };
}

/** The tank with its seams, by whose welds its courses are recognised. */
function tankIn(records: Records, rk: string, seamsIn = records): TankDefinition | undefined {
  const tank = records.get(rk);
  const seam = (key: string) => seamsIn.get(rkOf('tank.seam', childKey(parseRk(rk).key, key))) ?? {};
  const seams = (placeholderList(tank?.seamData) ?? []).map((key) => [key, seam(key)] as const);
  return normalizeTank(tank && { ...tank, seamData: Object.fromEntries(seams) });
}

/** The tank's seams and plates. */
const partsOf = (set: RecordSet, tank: string): RecordSet =>
  new Map([...set].filter(([rk]) => rk !== tank && tankAround(rk) === tank));

/** A tank whose courses have got other places. */
interface Rebuild {
  rk: string;
  before: TankDefinition;
  places: CoursePlaces;
}

function rebuildOf(rk: string, before?: TankDefinition, tank?: TankDefinition): Rebuild | undefined {
  const places = before && tank && movedCourses(before, tank);
  return places && { rk, before, places };
}

/**
 * Whether the edits name seams by keys that are others by now, or give other keys to seams on which others have worked.
 * `shown`: what their user saw.
 */
export function isOutdated(edits: readonly Edit[], shown: RecordSet, copy: RecordCopy, lists: WaitingLists): boolean {
  return tanksOf(edits).some((rk) => {
    const now = withEdits(serverOf(copy), lists.shown());
    const before = tankIn(shown, rk);
    if (rebuildOf(rk, before, tankIn(now, rk))) return true;
    if (!rebuildOf(rk, before, tankIn(withEdits(shown, edits), rk))) return false;
    const parts = [shown, copy.setOf('weldlog')].flatMap((set) => [...partsOf(set, rk).keys()]);
    return parts.some((part) => !deepEqual(shown.get(part), now.get(part)));
  });
}

/**
 * Notes the tanks for which something waits. Whoever has taken news of the server calls the answer, with what this computer
 * itself has changed there: it brings all to the keys of today, and answers the edits whose course is gone.
 */
export function followCourses(copy: RecordCopy, all: readonly WaitingLists[]): Follow {
  const noted = all.flatMap((lists) => {
    const waiting = [...lists.shown(), ...lists.conflicts.flatMap(({ refused }) => refused)];
    return tanksOf(waiting).map((rk) => followTank(rk, copy, lists));
  });
  return (own) => noted.flatMap((follow) => follow(own));
}

type Follow = (own: ReadonlySet<string>) => Edit[];

function followTank(rk: string, copy: RecordCopy, lists: WaitingLists): Follow {
  const [server, since] = [serverOf(copy), copy.seq];
  const rebuild = () => rebuildOf(rk, tankIn(server, rk), tankIn(withEdits(server, lists.shown()), rk));
  const mine = rebuild();
  const parts = mine && partsOf(copy.setOf('weldlog'), rk);
  // What waits names the old keys on both sides: only the server's seams say what others have moved.
  const seen = () => tankIn(withEdits(server, lists.shown()), rk, server);
  const before = seen();
  return (own) => {
    const theirs = rebuildOf(rk, before, seen());
    if (theirs) return moveWaiting(lists, theirs, since, copy.seq);
    if (!mine || !parts || !rebuild()) return []; // the server may have taken it already
    const now = partsOf(copy.setOf('weldlog'), rk);
    const news = changedKeys(parts, now).filter((part) => !own.has(part));
    const edits = news.map((part) => editOf(part, parts.get(part) ?? null, now.get(part) ?? null));
    if (edits.length > 0) takeAlong(lists, edits, mine, server);
    return [];
  };
}

const editOf = (rk: string, from: Stored | null, mine: Stored | null): Edit => ({ opId: randomUUID(), rk, from, mine });

/** `news`: what others have done at the keys from before the user's own rebuild. */
function takeAlong(lists: WaitingLists, news: readonly Edit[], rebuild: Rebuild, server: Records): void {
  const batch = lists.batches.findLast(({ ops }) => ops.some(({ rk }) => rk === rebuild.rk));
  if (!batch) return;
  const now = (rk: string) => server.get(rk) ?? null;
  const welds = news.map(({ mine }) => weldOf(rebuild.rk, mine)).map((rk) => editOf(rk, now(rk), now(rk)));
  const old = new Set(news.map(({ rk }) => rk));
  const moves = new Map(moved([...news, ...welds], rebuild, []).map((edit) => [edit.rk, edit]));
  const own = new Set(batch.ops.map(({ rk }) => rk));
  const others = [...new Set([...old, ...moves.keys()])].filter((rk) => !own.has(rk));
  const ops = [
    ...batch.ops.map((edit) => (old.has(edit.rk) ? { ...edit, from: now(edit.rk) } : edit)),
    ...others.map((rk) => editOf(rk, now(rk), old.has(rk) ? null : now(rk))), // the old key is that of another seam now
  ];
  const withMove = (edit: Edit) => {
    const move = moves.get(edit.rk);
    return move ? { ...edit, mine: applied(move, edit.mine ?? undefined) ?? null } : edit;
  };
  batch.ops = ops.map(withMove).filter(changeOf);
  if (lists.isHeld(batch)) lists.hold(batch);
}

/** `since` and `seq`: the server's last change that was known before, and is known now. */
function moveWaiting(lists: WaitingLists, rebuild: Rebuild, since: number, seq: number): Edit[] {
  const lost: Edit[] = [];
  // After a power failure the copy may be older than what waits: then that has its new keys already.
  const isOlder = ({ seen = 0 }: Waiting) => seen <= since;
  for (const batch of lists.batches) {
    if (!isOlder(batch) || !tanksOf(batch.ops).includes(rebuild.rk)) continue;
    batch.ops = moved(batch.ops, rebuild, lost, batch.isAsked);
    batch.seen = seq;
    if (lists.isHeld(batch)) lists.hold(batch); // the file has the old keys
  }
  const isAbout = (one: KeptConflict) => isOlder(one) && tankAround(one.rk) === rebuild.rk;
  if (!lists.conflicts.some(isAbout)) return lost;
  lists.conflicts = lists.conflicts.flatMap((conflict) => {
    if (!isAbout(conflict)) return conflict;
    const [refused, later] = [conflict.refused, conflict.later].map((edits) => moved(edits, rebuild, lost));
    const last = refused?.at(-1);
    return refused && later && last ? { ...conflict, rk: last.rk, mine: last.mine, refused, later, seen: seq } : [];
  });
  return lost;
}

const weldOf = (tank: string, seam: Stored | null): string =>
  rkOf('wl.weld', childKey(parentKeyOf(parseRk(tank).key), String(seam?.weldId)));

/** `isAsked`: the server may have taken them under the old keys. */
function moved(edits: readonly Edit[], { rk: tankRk, before, places }: Rebuild, lost: Edit[], isAsked = false): Edit[] {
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
    off.add(weldOf(tankRk, edit.mine));
    return [];
  });
  // By its number the weld would be found on another seam.
  return next.map((edit) =>
    off.has(edit.rk) && edit.mine ? { ...edit, mine: { ...edit.mine, unplaced: before.tag } } : edit,
  );
}
