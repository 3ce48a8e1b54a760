// Welds name their welders by the stamp, which the register may have to correct.
import { withWelderCode } from '../../archive/welderCodes.ts';
import { changed, edited } from '../../change.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';

/** The welds that name the old stamp name the new one, both in capitals. With ids only these are changed. */
export const restamp = (
  projects: readonly WeldLogProject[],
  from: string,
  to: string,
  ids?: ReadonlySet<string>,
): readonly WeldLogProject[] =>
  edited(projects, (project) =>
    changed(project, {
      welds: edited(project.welds, (weld) => (ids?.has(weld.id) === false ? weld : restamped(weld, from, to))),
    }),
  );

/** The ids of the welds that `restamp` has changed. */
export function restampedIn(before: readonly WeldLogProject[], after: readonly WeldLogProject[]): ReadonlySet<string> {
  const known = new Set(before.flatMap(({ welds }) => welds));
  return new Set(after.flatMap(({ welds }) => welds.flatMap((weld) => (known.has(weld) ? [] : weld.id))));
}

function restamped(weld: WeldRecord, from: string, to: string): WeldRecord {
  const corrected = (text: string | undefined) => text && withWelderCode(text, from, to);
  return changed(weld, {
    welders: corrected(weld.welders),
    welderRoot: corrected(weld.welderRoot),
    welderFill: corrected(weld.welderFill),
    welderCap: corrected(weld.welderCap),
    repairs: edited(weld.repairs, (repair) => changed(repair, { welders: corrected(repair.welders) })),
  });
}
