// Which welds the lines of a pasted list are about.
import { normKey } from '#model/search.ts';
import { weldNoKey } from '../keys.ts';
import type { WeldLogProject } from '../record/project.ts';
import { newWeld, type WeldRecord } from '../record/weld.ts';
import { weldsById, weldsNumbered } from '../status/projectIndex.ts';
import { tankOfWeld, tanksOf } from '../tankViews.ts';
import type { WeldBlock } from './pasteCells.ts';

/**
 * Lines that were sorted in the sheet, or begin at a wrong row, name other welds than those on which they fall: each goes to its
 * own, or is a new one. Else a weld would get the number of another, and keep its films. A weld may have several lines, but a line
 * that may mean several welds has no place. Where it names its tank, its number may be the code of a seam, and `onSeam` knows the
 * weld there.
 */
export function byNumber(
  project: WeldLogProject,
  block: WeldBlock,
  onSeam = (_project: WeldLogProject, _named: WeldRecord): WeldRecord | undefined => undefined,
): WeldBlock {
  const { lines, columns, grows } = block;
  if (!columns.includes('weldNo') || lines.every((line) => line.length < 2)) return block;
  const here = block.ids.map((id) => weldsById(project).get(id));
  const no = columns.indexOf('weldNo');
  /** The rows were copied and come back. Else a list that names no tank is about that of the first row. */
  const isBack = lines.every((line, at) => here[at] && weldNoKey(here[at].weldNo) === weldNoKey(line[no] ?? ''));
  /** The welds that have a line, as it names them. */
  const told = new Map<string, WeldRecord>();
  /** The own numbers of those that were found by the codes of their seams: they stay. */
  const coded = new Map<string, string>();
  const ids = lines.map((line, at) => {
    const cell = (key: string) => line[columns.indexOf(key)]?.trim() ?? '';
    const beside = isBack ? here[at] : here[0];
    const tankId = tankNamed(project, cell('unit'), beside)?.id;
    const isOfTank = (one: WeldRecord) => tankOfWeld(project, one)?.id === tankId;
    const known = weldsNumbered(project, cell('weldNo'));
    // Nobody knows which tank is meant.
    if (cell('unit') ? !tankId && tanksOf(project).length > 0 : !beside && !known.every(isOfTank)) return '';
    const own = here[at] && (cell('weldNo') === '' || isOfTank(here[at])) ? here[at] : undefined;
    const says = newWeld({ weldNo: cell('weldNo'), line: cell('line'), spool: cell('spool'), tankId });
    const numbered = [...told.values(), ...known.filter(({ id }) => !told.has(id))].filter(
      (one) => weldNoKey(one.weldNo) === weldNoKey(says.weldNo) && isOfTank(one),
    );
    const found = says.weldNo ? meantBy(says, numbered, own) : [];
    const isFound = found.length > 0 || numbered.some(({ id }) => id === own?.id);
    const seam = cell('unit') && !isFound ? onSeam(project, says) : undefined;
    if (seam) coded.set(seam.id, seam.weldNo);
    const meant = seam ? [seam] : found;
    const isCorrected = own && !told.has(own.id) && mayBecome(own, says.weldNo);
    const weld = meant[0] ?? (isCorrected ? own : grows && says);
    if (!weld || meant.length > 1) return '';
    const named = { weldNo: says.weldNo || weld.weldNo, line: says.line || weld.line, spool: says.spool || weld.spool };
    told.set(weld.id, { ...weld, ...named });
    return weld.id;
  });
  if (coded.size === 0 && ids.every((id, at) => id === block.ids[at])) return block;
  return {
    ...block,
    ids,
    lines: lines.map((line, at) => {
      const weldNo = coded.get(ids[at] ?? '');
      return weldNo === undefined ? line : line.with(no, weldNo);
    }),
    added: [...told.keys()].filter((id) => !weldsById(project).has(id)),
  };
}

/** Without a name it is that of a weld beside it, or of the last one, as with a new weld. */
const tankNamed = (project: WeldLogProject, tag: string, own = project.welds.at(-1)) =>
  tag ? tanksOf(project).find((tank) => normKey(tank.tag) === normKey(tag)) : own && tankOfWeld(project, own);

/** Whether a weld may get that number: W-1 was W1, or nothing was found out about it. */
const mayBecome = ({ weldNo, ndt, repairs }: WeldRecord, next: string): boolean =>
  next === '' || ndt.length + repairs.length === 0 || normKey(weldNo) === normKey(next);

/** Which of the welds with its number a line may mean. Its line comes first, then its spool, then the row on which it falls. */
function meantBy(
  says: WeldRecord,
  numbered: readonly WeldRecord[],
  own: WeldRecord | undefined,
): readonly WeldRecord[] {
  const isSame = (one: WeldRecord, by: 'line' | 'spool') => weldNoKey(one[by]) === weldNoKey(says[by]);
  const agrees = (one: WeldRecord, by: 'line' | 'spool') => !one[by] || !says[by] || isSame(one, by);
  const onLine = numbered.filter((one) => !says.line || isSame(one, 'line'));
  const meant = [
    onLine.filter((one) => !says.spool || isSame(one, 'spool')),
    onLine.length === 1 && says.line ? onLine : [], // with another spool by now
    numbered.filter((one) => agrees(one, 'line') && agrees(one, 'spool')),
    own && numbered.length === 1 ? numbered : [], // lists write their lines in many ways
  ].find(({ length }) => length > 0);
  return meant?.filter(({ id }) => id === own?.id || !meant.some((one) => one.id === own?.id)) ?? [];
}
