import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tankById, tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';

/** The lines of a tank's welds begin with its tag: they follow when it gets another one, which may be free for others then. */
export function followTags(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const old = new Map(tanksOf(project).map(({ id, tag }) => [id, tankById(before, id)?.tag ?? tag]));
  if (tanksOf(project).every(({ id, tag }) => old.get(id) === tag)) return project;
  const welds = edited(project.welds, (weld) => {
    const tank = tankOfWeld(project, weld);
    const was = tank && old.get(tank.id);
    if (!was || was === tank.tag || !weld.line.startsWith(`${was} `)) return weld;
    return changed(weld, { line: tank.tag + weld.line.slice(was.length) });
  });
  return changed(project, { welds });
}
