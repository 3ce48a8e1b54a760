import { changed, edited } from '#model/change.ts';
import { normKey } from '#model/search.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { type Pasted, pasteCells, type WeldBlock } from '#model/weldlog/edits/pasteCells.ts';
import { nextWeld } from '#model/weldlog/edits/weldList.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import { settleWelds } from '../links/settledWelds.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { seamLine } from '../links/weldFromSeam.ts';
import { completeEntered, seamOfWeld } from './enteredWelds.ts';

/**
 * Pastes cells into the log. On a tank the numbers come first: they name the seams, and what those say of their welds may be
 * written over by the other cells. Several tanks often bear the same numbers: a line may name the one that its weld is for.
 */
export function pasteWelds(project: WeldLogProject, block: WeldBlock, context: ColumnContext): Pasted {
  const no = block.columns.indexOf('weldNo');
  if (no === -1 || tanksOf(project).length === 0) return pasteCells(project, block, context);
  let placed = project;
  const pasted = pasteCells(project, block, context, (all, ids) => {
    const grown = onNamedTanks(all, block, ids);
    const lines = block.lines.map((line) => line.slice(no, no + 1));
    const numbers = { ...block, ids, grows: false, lines, columns: ['weldNo'] };
    const numbered = pasteCells(grown, numbers, context).project;
    placed = syncTankLinks(numbered, grown);
    return { ...numbered, welds: completeEntered(placed, unnumbered(grown, project)).welds };
  });
  const welds = edited(pasted.project.welds, (weld) => {
    const before = weldsById(project).get(weld.id);
    const isNew = weld !== before && (!before || isProposed(before));
    return isNew && weld.line === '' ? changed(weld, { line: lineIn(placed, weld) }) : weld;
  });
  settleWelds(welds, project.welds);
  return { ...pasted, project: changed(pasted.project, { welds }) };
}

/** Lists often leave the line empty. Without it nobody could tell welds of several tanks apart that bear the same number. */
function lineIn(project: WeldLogProject, weld: WeldRecord): string {
  const tank = tankOfWeld(project, weld);
  const seam = tank && seamOfWeld(project, tank, weld);
  return seam ? seamLine(tank, seam) : '';
}

/** The new welds have no seam yet: their lines often bear the very numbers that the log has proposed for them. */
function unnumbered(grown: WeldLogProject, project: WeldLogProject): WeldLogProject {
  const known = weldsById(project);
  return {
    ...grown,
    welds: edited(grown.welds, (weld) => (known.has(weld.id) ? weld : changed(weld, { weldNo: '' }))),
  };
}

/**
 * Several tanks bear the same numbers: a line may name the one that it means. A weld that the log has only proposed goes
 * there, and is then like the last one of that tank.
 */
function onNamedTanks(project: WeldLogProject, { columns, lines }: WeldBlock, ids: readonly string[]): WeldLogProject {
  const unit = columns.indexOf('unit');
  if (unit === -1) return project;
  const tanks = new Map(tanksOf(project).flatMap(({ id, tag }) => (normKey(tag) ? [[normKey(tag), id]] : [])));
  const tankIds = new Map(ids.map((id, at) => [id, tanks.get(normKey(lines[at]?.[unit] ?? ''))]));
  const proposals = new Map<string, Partial<WeldRecord>>();
  const propose = (tankId: string) => {
    const { line, thickness, weldType, material } = nextWeld(project, { tankId });
    const proposal = { tankId, line, thickness, weldType, material };
    proposals.set(tankId, proposal);
    return proposal;
  };
  const welds = edited(project.welds, (weld) => {
    const tankId = tankIds.get(weld.id);
    const isThere = tankId === undefined || tankOfWeld(project, weld)?.id === tankId;
    return isThere || !isProposed(weld) ? weld : changed(weld, proposals.get(tankId) ?? propose(tankId));
  });
  return changed(project, { welds });
}

const isProposed = ({ date, ndt, repairs }: WeldRecord): boolean =>
  date === '' && ndt.length === 0 && repairs.length === 0;
