// What a standard's rules get to know of a tank, and how they ask for examinations.
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { DraftMark, MarkExtent, MarkRole, PendingNote } from '../marks/plannedMark.ts';
import type { LayoutSeam, SeamSegment, TankLayout } from '../plates/tankLayout.ts';
import type { JunctionEnd } from '../record/keys.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { NdtRuleOptions } from '../record/ndtRules.ts';
import type { SeamOrigin } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

export interface RuleContext {
  t: TankDefinition;
  layout: TankLayout;
  /** Seams that are in fit-up or welded. */
  active: ReadonlySet<string>;
  R: NdtRuleOptions;
  byKey: ReadonlyMap<string, LayoutSeam>;
  /** The weld of a seam. Where a horizontal seam isn't welded as a whole, that of its first welded segment. */
  weld: (seam: LayoutSeam) => WeldRecord | undefined;
  welded: (seam: LayoutSeam) => boolean;
  /** The segments of a horizontal seam that are welded one by one, in the order of welding. */
  weldedSegments: (seam: LayoutSeam) => readonly SeamSegment[];
  /** The welded length of a horizontal seam, in mm. */
  weldedLength: (seam: LayoutSeam) => number;
  origin: (seam: LayoutSeam) => SeamOrigin;
  /** The mark may still be changed until the rules have run. */
  add: (
    seam: LayoutSeam,
    key: string,
    method: string,
    extent: MarkExtent,
    role: MarkRole,
    source: MarkSource,
    pos?: number,
    extra?: Partial<DraftMark>,
  ) => DraftMark;
  /** Where an active horizontal seam meets a vertical one. */
  junctionEnds: (seam: LayoutSeam) => readonly JunctionEnd[];
  pending: PendingNote[];
  /** The text by which welds are put in the order of welding. */
  orderOf: (weld: WeldRecord, seamKey: string) => string;
}

export type RuleModule = (context: RuleContext) => void;
