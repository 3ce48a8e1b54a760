import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldLogFile } from '#model/weldlog/record/weldLogFile.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { changedRecords } from '#ui/records/page/changedRecords.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

function changeIn(now: WeldLogProject, before: WeldLogProject): string {
  const text = textsNow(TEXTS);
  const [welds, requests] = [changedRecords(now.welds, before.welds), changedRecords(now.requests, before.requests)];
  const parts = [
    welds.length > 1 ? text.changes.welds({ count: welds.length }) : welds[0]?.weldNo,
    requests.length > 1 ? text.changes.requests({ count: requests.length }) : requests[0]?.no,
  ].filter(Boolean);
  // What happens to a weld changes its tank too, so that goes without saying.
  const tanks = changedRecords(tanksOf(now), tanksOf(before)).map(({ tag }) => text.changes.tank({ tag }));
  return `${now.name}: ${parts.join(', ') || tanks.join(', ') || text.views.settings}`;
}

/** What is different between two states of the weld log, in a few words: "Ünite 100: W-003". */
export function changeText(now: WeldLogFile, before: WeldLogFile): string {
  const changes = now.projects.flatMap((project) => {
    const old = before.projects.find(({ id }) => id === project.id);
    return old === project ? [] : old ? changeIn(project, old) : project.name;
  });
  return changes.join('; ') || textsNow(TEXTS).changes.standards;
}
