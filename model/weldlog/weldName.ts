import type { WeldLogProject } from './record/project.ts';
import type { WeldRecord } from './record/weld.ts';
import { weldsById, weldsNumbered } from './status/projectIndex.ts';

type Welds = Pick<WeldLogProject, 'welds'>;

/** What a weld is called in a text: many plants number their welds anew on each line, and there the line tells them apart. */
export function weldName(project: Welds, { weldNo, line }: WeldRecord): string {
  const isOneOfSeveral = line !== '' && weldNo !== '' && weldsNumbered(project, weldNo).length > 1;
  return isOneOfSeveral ? `${line} / ${weldNo}` : weldNo || '—';
}

export function weldNameOf(project: Welds, weldId: string): string {
  const weld = weldsById(project).get(weldId);
  return weld ? weldName(project, weld) : '?';
}
