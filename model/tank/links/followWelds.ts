// Links hold whatever number a weld gets. Two changes of the log speak of seams all the same: a corrected number that names
// another seam, and a weld that is made in place of one that was cut out.
import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { factsOf, weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tankOfWeld, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { seamOrSegment } from '../numbering/segments.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { weldCodeKeys, weldPlaces } from './codeKeys.ts';
import { linksOf } from './linksOf.ts';
import { setSeams } from './seamEdits.ts';
import { isSettled } from './settledWelds.ts';
import { seamLine, seamMaterial, weldTypeFor } from './weldFromSeam.ts';

/** The links are those of the project before the change, stored in its tanks. */
export function followWelds(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project.welds === before.welds || tanksOf(project).length === 0) return project;
  return withCorrected(withReplaced(project, before), before);
}

/** A weld that was still as the log had proposed it leaves the seam of its number, when it gets one that names no seam. */
export function leaveProposed(
  project: WeldLogProject,
  before: WeldLogProject,
  proposed: WeldRecord | undefined,
): WeldLogProject {
  if (!proposed || weldsById(before).get(proposed.id) !== proposed) return project;
  const weld = weldsById(project).get(proposed.id);
  const tank = weld && weld.weldNo !== proposed.weldNo ? tankOfWeld(project, weld) : undefined;
  const key = tank && linksOf(project, tank).seamOfWeld.get(proposed.id);
  if (!weld || !tank || !key) return project;
  const { loose } = weldCodeKeys(weld);
  if (weldPlaces(layoutOf(tank)).some((place) => place.loose === loose)) return project;
  const free = setSeams(tank, [[key, { weldId: undefined }]]);
  return withTanks(
    project,
    edited(tanksOf(project), (one) => (one === tank ? free : one)),
  );
}

/** A weld takes over the seam of the cut-out one in whose place it is made; what happens to either of them later moves none. */
function withReplaced(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const known = weldsById(project);
  const isNew = (weld: WeldRecord, cut: WeldRecord) => {
    const old = weldsById(before).get(cut.id);
    return !weldsById(before).has(weld.id) || !old || factsOf(old).status !== 'cutOut';
  };
  const seams = new Map<string, { tank: TankDefinition; key: string; weld: WeldRecord }>();
  for (const weld of project.welds) {
    const cut = weld.replaces ? known.get(weld.replaces) : undefined;
    const tank = cut && factsOf(cut).status === 'cutOut' ? tankOfWeld(project, cut) : undefined;
    const key = cut && tank && linksOf(project, tank).seamOfWeld.get(cut.id);
    if (key && isNew(weld, cut) && !isPlaced(project, weld)) seams.set(`${tank.id} ${key}`, { tank, key, weld });
  }
  if (seams.size === 0) return project;

  const byTank = Map.groupBy(seams.values(), ({ tank }) => tank);
  const tankOf = new Map([...seams.values()].map(({ tank, weld }) => [weld.id, tank.id]));
  const welds = edited(project.welds, (weld) => changed(weld, { tankId: tankOf.get(weld.id) ?? weld.tankId }));
  const tanks = edited(tanksOf(project), (tank) =>
    setSeams(
      tank,
      (byTank.get(tank) ?? []).map(({ key, weld }) => [key, { weldId: weld.id }]),
    ),
  );
  return withTanks({ ...project, welds }, tanks);
}

function isPlaced(project: WeldLogProject, weld: WeldRecord): boolean {
  const tank = tankOfWeld(project, weld);
  return tank !== undefined && linksOf(project, tank).seamOfWeld.has(weld.id);
}

/** The number of a weld was mistyped, or proposed by the log, and named the wrong seam. */
function withCorrected(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const known = weldsById(before);
  const corrected = project.welds.filter((weld) => {
    const old = known.get(weld.id);
    return old && old.weldNo !== weld.weldNo;
  });
  const byTank = Map.groupBy(corrected, (weld) => tankOfWeld(project, weld)?.id);
  const tanks = edited(tanksOf(project), (tank) => {
    const welds = byTank.get(tank.id);
    return welds && tankById(before, tank.id) ? withMoved(project, tank, welds, known) : tank;
  });
  const following = corrected.filter((weld) => !isSettled(weld));
  return withPlaces(withTanks(project, tanks), before, new Set(following.map(({ id }) => id)));
}

/** A new weld has its line, thickness, type and material from the one above it: they follow the seam that its number names. */
function withPlaces(project: WeldLogProject, before: WeldLogProject, corrected: ReadonlySet<string>): WeldLogProject {
  if (corrected.size === 0) return project;
  const proposed = new Map(
    before.welds.flatMap((weld, at) => (isLike(weld, before.welds[at - 1]) ? [[weld.id, weld]] : [])),
  );
  const welds = edited(project.welds, (weld) => {
    const tank = corrected.has(weld.id) ? tankOfWeld(project, weld) : undefined;
    const key = tank && linksOf(project, tank).seamOfWeld.get(weld.id);
    const seam = tank && key ? seamOrSegment(layoutOf(tank), key) : undefined;
    if (!tank || !seam) return weld;
    const line = seamLine(tank, seam);
    const old = layoutOf(tank).seams.find((one) => seamLine(tank, one) === weld.line);
    const was = proposed.get(weld.id);
    // Any other text is the user's own.
    if (!was && (!old || line === weld.line)) return weld;
    const { thickness, weldType, material } = was ?? { thickness: old?.thickness, weldType: old && weldTypeFor(old) };
    return changed(weld, {
      line: old ? line : weld.line,
      thickness: weld.thickness === thickness ? seam.thickness : weld.thickness,
      weldType: weld.weldType === weldType ? weldTypeFor(seam) : weld.weldType,
      material: (weld.material === material && seamMaterial(tank, layoutOf(tank), seam)) || weld.material,
    });
  });
  return changed(project, { welds });
}

const OF_PLACE = ['line', 'thickness', 'weldType', 'material'] as const;

/** Whether the weld is not made yet, and still says of its place what the log has proposed: the same as the weld above. */
const isLike = (weld: WeldRecord, above: WeldRecord | undefined): boolean =>
  above !== undefined && weld.date === '' && OF_PLACE.every((name) => weld[name] === above[name]);

function withMoved(
  project: WeldLogProject,
  tank: TankDefinition,
  welds: readonly WeldRecord[],
  before: ReadonlyMap<string, WeldRecord>,
): TankDefinition {
  const { bySeam, seamOfWeld } = linksOf(project, tank);
  const places = weldPlaces(layoutOf(tank));
  const byCode = Map.groupBy(places, ({ loose }) => loose);
  const named = (weld: WeldRecord): string | undefined => {
    const [place, other] = byCode.get(weldCodeKeys(weld).loose) ?? [];
    return other ? undefined : place?.key;
  };

  const moved = new Map<string, WeldRecord | undefined>();
  const weldAt = (key: string) => (moved.has(key) ? moved.get(key) : bySeam.get(key));
  const isCorrected = (weld: WeldRecord): boolean => {
    const old = before.get(weld.id);
    const from = seamOfWeld.get(weld.id);
    const to = named(weld);
    if (!old || !from || !to || to === from || weldAt(from) !== weld) return false;
    // Who has put it on a seam against its number has a numbering of their own.
    return (named(old) ?? from) === from;
  };
  /** Numbers that were mixed up change places, and a column that has slid by a row moves as a whole. */
  const movesOf = (weld: WeldRecord, from: string): ReadonlyMap<string, WeldRecord | undefined> | undefined => {
    const moves = new Map<string, WeldRecord | undefined>([[from, undefined]]);
    let next: WeldRecord | undefined = weld;
    while (next) {
      const to = named(next);
      if (!to || moves.get(to) || seamEntry(tank, to).weldId === '') return undefined;
      moves.set(to, next);
      if (to === from) return moves;
      next = weldAt(to);
    }
    return [...moves.values()].every((one) => !one || (welds.includes(one) && isCorrected(one))) ? moves : undefined;
  };
  for (const weld of welds) {
    const moves = isCorrected(weld) ? movesOf(weld, seamOfWeld.get(weld.id) ?? '') : undefined;
    for (const [key, one] of moves ?? []) moved.set(key, one);
  }
  return setSeams(
    tank,
    [...moved].map(([key, weld]) => [key, { weldId: weld?.id }]),
  );
}
