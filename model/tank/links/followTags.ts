import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tankById, tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';

/** The lines of welds begin with the tag of their tank: they follow it when it is corrected. */
export function followTags(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const old = new Map(
    tanksOf(project).flatMap(({ id, tag }) => {
      const was = tankById(before, id)?.tag;
      return was && was !== tag ? [[id, was] as const] : [];
    }),
  );
  if (old.size === 0) return project;
  const welds = edited(project.welds, (weld) => {
    const tank = tankOfWeld(project, weld);
    const was = tank && old.get(tank.id);
    return was && weld.line.startsWith(`${was} `)
      ? changed(weld, { line: `${tank.tag}${weld.line.slice(was.length)}` })
      : weld;
  });
  return changed(project, { welds });
}
