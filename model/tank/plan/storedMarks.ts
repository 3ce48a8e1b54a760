// The marks that users have put on seams take part in the plan like those of the rules, however far their seam has come.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { filmFor, isFilm } from '../marks/films.ts';
import { ROLE_LABEL } from '../marks/markLabels.ts';
import type { DraftMark, MarkRole } from '../marks/plannedMark.ts';
import { segMidX } from '../numbering/segments.ts';
import { segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';

/** Whether a request or an import asks for the mark. The others take part in the plan. */
export const isOrdered = ({ source: { kind } }: NdtMark): boolean => kind === 'request' || kind === 'import';

export const storedDrafts = (tank: TankDefinition, layout: TankLayout): DraftMark[] =>
  layout.seams.flatMap((seam) => {
    const { marks = [] } = seamEntry(tank, seam.key);
    return marks.filter((mark) => !mark.dismissed && !isOrdered(mark)).map((mark) => draftOf(tank, layout, seam, mark));
  });

function draftOf(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, mark: NdtMark): DraftMark {
  const { dismissed: _, seg, pos, role, ...stored } = mark;
  const segment = seam.kind === 'H' && seg ? segmentByKey(layout).get(seg) : undefined;
  return {
    ...stored,
    ...(seg && { seg }),
    seam: seam.key,
    pos: clamp(pos ?? roundTo(segment ? segMidX(segment) : seam.length / 2, 0), 0, seam.length),
    role: roleOf(role) ?? (mark.junction ? 'junction' : mark.extent === 'full' ? 'full' : undefined),
    ...(isFilm(mark) && { film: mark.film ?? filmFor(tank) }),
  };
}

export const roleOf = (role: string | undefined) =>
  role !== undefined && Object.hasOwn(ROLE_LABEL, role) ? (role as MarkRole) : undefined;
