// The marks that users have put on seams take part in the plan like those of the rules, however far their seam has come.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { filmFor, isFilm } from '../marks/films.ts';
import { ROLE_LABEL } from '../marks/markLabels.ts';
import type { DraftMark, MarkRole } from '../marks/plannedMark.ts';
import { isOrdered } from '../marks/storedMarks.ts';
import { middleOf, segAt } from '../numbering/segments.ts';
import { segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { placed } from './markPlaces.ts';

/** On a long seam it is about the segment where it lies. */
export function placedOn(layout: TankLayout, seam: LayoutSeam, key: string, mark: NdtMark) {
  const { dismissed: _, role, seg = '', ...rest } = mark;
  const named = segmentByKey(layout).get(key === seam.key ? seg : key);
  const segment =
    named ?? (seam.kind === 'H' && mark.pos !== undefined ? segAt(layout, seam.key, mark.pos) : undefined);
  return { ...rest, seam: seam.key, role: roleOf(role), ...(segment && { seg: segment.key }) };
}

/** The film of a junction is asked for as long as another seam ends or passes there. */
export const storedDrafts = (tank: TankDefinition, layout: TankLayout): DraftMark[] =>
  layout.seams.flatMap((seam) => {
    const { marks = [] } = seamEntry(tank, seam.key);
    const asked = marks.filter((mark) => !mark.dismissed && !isOrdered(mark));
    return asked
      .map((mark) => draftOf(tank, layout, seam, mark))
      .filter((draft) => {
        const { junction, hSeam } = placed(tank, layout, draft);
        return !junction || seam.kind !== 'V' || hSeam !== undefined;
      });
  });

function draftOf(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, mark: NdtMark): DraftMark {
  const { dismissed: _, seg, pos, role, ...stored } = mark;
  const segment = seam.kind === 'H' && seg ? segmentByKey(layout).get(seg) : undefined;
  return {
    ...stored,
    ...(seg && { seg }),
    seam: seam.key,
    pos: clamp(pos ?? roundTo(middleOf(seam, segment), 0), 0, seam.length),
    role: roleOf(role) ?? (mark.junction ? 'junction' : mark.extent === 'full' ? 'full' : undefined),
    ...(isFilm(mark) && { film: mark.film ?? filmFor(tank) }),
  };
}

const roleOf = (role: string | undefined) =>
  role !== undefined && Object.hasOwn(ROLE_LABEL, role) ? (role as MarkRole) : undefined;
