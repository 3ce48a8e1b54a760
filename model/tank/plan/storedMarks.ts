// The marks that users have put on seams take part in the plan like those of the rules, however far their seam has come.
import { roundTo } from '#model/rounding.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { filmFor, isFilm } from '../marks/films.ts';
import { ROLE_LABEL } from '../marks/markLabels.ts';
import type { DraftMark, MarkRole, PlannedMark } from '../marks/plannedMark.ts';
import { segMidX } from '../numbering/segments.ts';
import { segmentByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { standingOf, weldUnder } from './markResults.ts';

/** The marks of requests and imports only say what a weld still needs. */
export const isPlanned = ({ source, dismissed }: NdtMark): boolean =>
  !dismissed && (source.kind === 'manual' || source.kind === 'rule');

export const storedDrafts = (tank: TankDefinition, layout: TankLayout): DraftMark[] =>
  layout.seams.flatMap((seam) => {
    const { marks = [] } = seamEntry(tank, seam.key);
    return marks.filter(isPlanned).map((mark) => draftOf(tank, layout, seam, mark));
  });

function draftOf(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, mark: NdtMark): DraftMark {
  const { dismissed: _, seg, pos, role, ...stored } = mark;
  const segment = seam.kind === 'H' && seg ? segmentByKey(layout).get(seg) : undefined;
  return {
    ...stored,
    ...(seg && { seg }),
    seam: seam.key,
    pos: pos ?? roundTo(segment ? segMidX(segment) : seam.length / 2, 0),
    role: roleOf(role) ?? (mark.junction ? 'junction' : mark.extent === 'full' ? 'full' : undefined),
    ...(isFilm(mark) && { film: mark.film ?? filmFor(tank) }),
  };
}

export const roleOf = (role: string | undefined) =>
  role !== undefined && Object.hasOwn(ROLE_LABEL, role) ? (role as MarkRole) : undefined;

/**
 * What requests and imports ask for on a seam and its segments. Such a mark stands in no plan; its state follows from
 * the result of the request.
 */
export function askedMarks(t: TankDefinition, layout: TankLayout, links: TankLinks, seam: LayoutSeam): PlannedMark[] {
  const segments = segmentsOf(layout, seam.key);
  return [seam, ...segments].flatMap(({ key }) => {
    const marks = (seamEntry(t, key).marks ?? []).filter(
      ({ source: { kind } }) => kind === 'request' || kind === 'import',
    );
    return marks.map(({ dismissed, role, ...mark }): PlannedMark => {
      const seg = key === seam.key ? mark.seg : key;
      const asked = { ...mark, ...(seg && { seg }), seam: seam.key, role: roleOf(role) };
      if (dismissed) return { ...asked, status: 'dismissed', dismissed };
      const weld = weldUnder(links, asked);
      const isAnswer = ({ method, requestNo }: NdtResult) =>
        method === mark.method && Boolean(requestNo) && requestNo === mark.source.requestNo;
      const result = weld?.ndt.findLast(isAnswer);
      return {
        ...asked,
        status: standingOf(weld, mark.method, result),
        ...(result && { result, resultId: result.id }),
      };
    });
  });
}
