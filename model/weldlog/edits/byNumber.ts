// Which welds the lines of a pasted list are about.
import { fold, normKey } from '#model/search.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { weldNoKey } from '../keys.ts';
import type { WeldLogProject } from '../record/project.ts';
import { newWeld, type WeldRecord } from '../record/weld.ts';
import { requestRowsOf, weldsById, weldsNumbered } from '../status/projectIndex.ts';
import { tankOfWeld, tanksOf } from '../tankViews.ts';
import { isBlank, unmerged, withZeros } from './listTexts.ts';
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
  const { columns, grows } = block;
  const no = columns.indexOf('weldNo');
  if (block.lines.every((line) => line.length < 2 || isBlank(line[no] ?? ''))) return block;
  const here = block.ids.map((id) => weldsById(project).get(id));
  const written = withZeros(project, block, 'weldNo');
  /** Whether a line names the weld as the log does. */
  const names = (line: readonly string[], weld: WeldRecord) =>
    weldNoKey(line[no] ?? '') === weldNoKey(weld.weldNo) &&
    (['line', 'spool'] as const).every((key) => {
      const text = line[columns.indexOf(key)] ?? '';
      return isBlank(text) || isBlank(weld[key]) || weldNoKey(text) === weldNoKey(weld[key]);
    });
  /** The rows were copied and come back. Else a list that names no tank is about that of the first row. */
  const isBack = written.every((line, at) => here[at] && names(line, here[at]));
  const lines = isBack
    ? written
    : unmerged({ ...block, lines: written }, tanksOf(project).length > 0 ? ['unit'] : ['line']);
  const isListed = (weld: WeldRecord) => lines.some((line) => names(line, weld));
  /** Whether the rows are written anew, and not reported on. */
  const isEntry =
    here.every((weld) => !weld || isFree(project, weld)) &&
    lines.every((line) =>
      line.every((text, at) => isBlank(text) || COLUMN_BY_KEY.get(columns[at] ?? '')?.group !== 'ndt'),
    );
  /** The welds that have a line, as it names them. */
  const told = new Map<string, WeldRecord>();
  /** The own numbers of those that were found by the codes of their seams: they stay. */
  const coded = new Map<string, string>();
  const idOf = (line: readonly string[], at: number) => {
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
    const found = (says.weldNo ? meantBy(says, numbered, own) : []).filter(
      (one) => tankId || names(line, one) || !isListed(one),
    );
    const isOwn = numbered.some(({ id }) => id === own?.id);
    const seam = cell('unit') && found.length === 0 && !isOwn ? onSeam(project, says) : undefined;
    if (seam) coded.set(seam.id, seam.weldNo);
    const meant = seam ? [seam] : found;
    const isCorrected = own && !told.has(own.id) && !isListed(own) && mayBecome(project, own, says, isEntry);
    const weld = meant[0] ?? (isCorrected ? own : grows && says);
    if (!weld || meant.length > 1) return '';
    const named = { weldNo: says.weldNo || weld.weldNo, line: says.line || weld.line, spool: says.spool || weld.spool };
    told.set(weld.id, { ...weld, ...named });
    return weld.id;
  };
  let above = '';
  const ids = lines.map((line, at) => {
    if (!isBack && (line.every(isBlank) || isHeading(line[no] ?? ''))) return '';
    // A line without a number is about the weld above it.
    if (isBack || !isBlank(line[no] ?? '')) above = idOf(line, at);
    return above;
  });
  if (isBack && ids.every((id, at) => id === block.ids[at])) return { ...block, lines };
  /** A blank takes neither its number nor its line from a weld. */
  const named = (line: readonly string[], at: number) => {
    const weld = told.get(ids[at] ?? '');
    if (!weld || isBack) return line;
    const own = { weldNo: coded.get(weld.id) ?? weld.weldNo, line: weld.line };
    return line.map((text, place) =>
      (place === no && coded.has(weld.id)) || isBlank(text) ? (own[columns[place] as keyof typeof own] ?? text) : text,
    );
  };
  return {
    ...block,
    ids,
    lines: lines.map(named),
    added: [...told.keys()].filter((id) => !weldsById(project).has(id)),
  };
}

const HEADINGS = Object.values(COLUMN_BY_KEY.get('weldNo')?.label ?? {}).map(fold);
const isHeading = (text: string): boolean => HEADINGS.includes(fold(text.trim()));

/** Without a name it is that of a weld beside it, or of the last one, as with a new weld. */
const tankNamed = (project: WeldLogProject, tag: string, own = project.welds.at(-1)) =>
  tag ? tanksOf(project).find((tank) => normKey(tank.tag) === normKey(tag)) : own && tankOfWeld(project, own);

/** Whether nobody has asked for the weld yet or found out anything about it. */
const isFree = (project: WeldLogProject, { id, ndt, repairs }: WeldRecord): boolean =>
  ndt.length + repairs.length + requestRowsOf(project, id).length === 0;

/**
 * Whether a weld may get the number that a line tells: W-1 was W1, or the weld is free. On another line it is another weld,
 * unless its row is written anew or the log has only proposed it.
 */
function mayBecome(project: WeldLogProject, weld: WeldRecord, says: WeldRecord, isEntry: boolean): boolean {
  const { weldNo, line, date } = weld;
  const isOnLine = Boolean(says.tankId) || !says.line || !line || weldNoKey(says.line) === weldNoKey(line);
  if (says.weldNo === '' || (isOnLine && normKey(weldNo) === normKey(says.weldNo))) return true;
  return isFree(project, weld) && (isOnLine || isEntry || (date === '' && weld === project.welds.at(-1)));
}

/** Which of the welds with its number a line may mean. Its line comes first, then its spool, then the row on which it falls. */
export function meantBy(
  says: Pick<WeldRecord, 'line' | 'spool' | 'tankId'>,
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
    own && says.tankId && numbered.length === 1 ? numbered : [], // there no line begins its numbers anew
  ].find(({ length }) => length > 0);
  return meant?.filter(({ id }) => id === own?.id || !meant.some((one) => one.id === own?.id)) ?? [];
}
