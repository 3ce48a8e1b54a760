// What a change of a project asks its user to be allowed. The server of a LAN decides by the same fields.
import { rulesOf } from '../../model/sync/mergeRules.ts';
import type { Action } from '../../model/sync/modules.ts';
import type { WeldLogProject } from '../../model/weldlog/project.ts';
import { weldsById } from '../../model/weldlog/projectIndex.ts';

const SIGNED: readonly string[] = rulesOf('wl.weld').approval ?? [];

/** What a change of this member of a weld asks for. */
export const rightFor = (member: string): Action => (SIGNED.includes(member) ? 'approve' : 'edit');

/** The names of the members that are different. */
function differing<Item extends object>(before: Item, after: Item): string[] {
  const names = Object.keys({ ...before, ...after }) as (keyof Item & string)[];
  return names.filter((name) => before[name] !== after[name]);
}

/** Who signs welds off has to be allowed just that, and needs no right to edit them. */
export function rightsFor(before: WeldLogProject, after: WeldLogProject): readonly Action[] {
  const fields = new Set<string>();
  let isSameList = before.welds.length === after.welds.length;
  for (const [at, weld] of after.welds.entries()) {
    const there = before.welds[at];
    if (there === weld) continue;
    const old = there?.id === weld.id ? there : weldsById(before).get(weld.id);
    if (old) for (const name of differing(old, weld)) fields.add(name);
    else isSameList = false;
  }
  const signs = SIGNED.some((name) => fields.has(name));
  const edits =
    !isSameList ||
    [...fields].some((name) => !SIGNED.includes(name)) ||
    differing(before, after).some((name) => name !== 'welds');
  return [...(edits ? (['edit'] as const) : []), ...(signs ? (['approve'] as const) : [])];
}
