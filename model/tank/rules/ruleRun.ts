// What rules get to know and where they add their marks, for one run of them.
import { byText } from '#model/collation.ts';
import { roundTo } from '#model/rounding.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { filmFor } from '../marks/films.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { segLength } from '../numbering/segments.ts';
import { seamByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment, TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import { tankKey } from '../record/keys.ts';
import { rulesOf } from '../record/ndtRules.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { RuleContext } from './ruleContext.ts';

export interface RuleInputs {
  t: TankDefinition;
  layout: TankLayout;
  /**
   * One map serves whole seams and their segments: the helpers below look up a weld by a seam's
   * key and by a segment's key alike.
   */
  links: TankLinks;
  /** The keys of the seams that are in fit-up or welded. */
  active: ReadonlySet<string>;
}

/** Welds without a date come last. */
const orderOf = ({ date, weldNo }: WeldRecord, seam: string): string => `${date || '9999-99-99'}|${weldNo}|${seam}`;

/** The marks are in the order in which they were added. */
export function ruleRun({ t, layout, links, active }: RuleInputs): { context: RuleContext; drafts: DraftMark[] } {
  const drafts: DraftMark[] = [];
  const byKey = seamByKey(layout);
  const film = filmFor(t);

  // Shared by weld and weldedLength through weldedSegments, so each seam is sorted once a run.
  // Links that change after the first question for a seam are not seen.
  const inOrder = new Map<string, readonly SeamSegment[]>();
  const weldedSegments = (seam: LayoutSeam) => {
    const found = inOrder.get(seam.key) ?? weldedSegmentsOf(seam);
    inOrder.set(seam.key, found);
    return found;
  };
  // Segments without a finished weld drop out. All of them get the same seam key in their order
  // text, so date and weld number decide, and seq settles a tie, such as one weld number that
  // covers two segments on one day.
  const weldedSegmentsOf = ({ key }: LayoutSeam) =>
    segmentsOf(layout, key)
      .flatMap((segment) => {
        const weld = links.bySeam.get(segment.key);
        return isWeldedRec(weld) ? [{ segment, order: orderOf(weld, key) }] : [];
      })
      .sort((a, b) => byText(a.order, b.order) || a.segment.seq - b.segment.seq)
      .map(({ segment }) => segment);

  // A seam welded as a whole counts in full, whatever its segments say. Otherwise the segments are
  // added up and capped: 95,000 mm of segments on a seam of 94,285 mm give 94,285, and none give
  // 0.
  const weldedLength = (seam: LayoutSeam) => {
    if (isWeldedRec(links.bySeam.get(seam.key))) return seam.length;
    return Math.min(
      seam.length,
      weldedSegments(seam).reduce((sum, segment) => sum + segLength(segment), 0),
    );
  };

  const weld = (seam: LayoutSeam): WeldRecord | undefined => {
    const own = links.bySeam.get(seam.key);
    if (isWeldedRec(own) || seam.kind !== 'H') return own;
    // The log may list the whole seam although its segments are welded one by one.
    const [first] = weldedSegments(seam);
    // With no welded segment the seam's own record is returned, which may be unwelded or
    // undefined. Having a weld therefore doesn't mean being welded.
    return first ? links.bySeam.get(first.key) : own;
  };

  const context: RuleContext = {
    ...{ t, layout, active, byKey, weld, weldedSegments, weldedLength, orderOf },
    R: rulesOf(t),
    pending: [],
    // One welded segment is enough for a horizontal seam; weldedLength tells how much of it is
    // done.
    welded: (seam) => isWeldedRec(weld(seam)),
    origin({ key, kind }) {
      const isOld = t.api653?.enabled;
      return seamEntry(t, key).origin ?? (!isOld ? 'newNew' : kind === 'P' ? 'newExisting' : 'existing');
    },
    // The draft that is returned is the one in the list, so a rule's later changes to it count.
    // Position 0 is kept, and extra comes last so that it can override any field, film included.
    add(seam, key, method, extent, role, source, pos, extra) {
      const draft: DraftMark = {
        ...{ key, seam: seam.key, method, extent, role, source, auto: true },
        ...(pos !== undefined && { pos: roundTo(pos, 0) }),
        ...(extent === 'spot' && { film }),
        ...extra,
      };
      drafts.push(draft);
      return draft;
    },
    // For course 1 the top is H:1 and the bottom H:0. Each must be in the layout and active.
    junctionEnds({ course = 0 }) {
      const isThere = (below: number) => {
        const key = tankKey.horizontal(below);
        return byKey.has(key) && active.has(key);
      };
      return [...(isThere(course) ? ['top' as const] : []), ...(isThere(course - 1) ? ['bot' as const] : [])];
    },
  };
  return { context, drafts };
}
