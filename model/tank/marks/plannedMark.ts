import type { Bilingual } from '#model/language.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { Examination } from './weldFilms.ts';

export type MarkExtent = 'spot' | 'full';
export type MarkStatus = 'planned' | 'due' | 'taken' | 'accept' | 'reject' | 'repaired' | 'dismissed';

export type MarkRole =
  | 'first3m'
  | 'add30m'
  | 'junction'
  | 'junctionMin'
  | 'lowestRandom'
  | 'lowestBottom'
  | 'full'
  | 'h3m'
  | 'h60m'
  | 'annular'
  | 'leak'
  | 'sbPass'
  | 'roof'
  | 'vt'
  | 'defect'
  | 'enPct'
  | 'enWelder'
  | 'enProcess'
  | 'surface'
  | 'insert'
  | 'r653'
  | 'patch'
  | 'corner';

/** Where an opening cuts its seam, in mm along that. */
export interface OpeningStretch {
  pos: number;
  size: number;
  /** The length of a seam that runs around the tank. */
  around?: number | undefined;
}

/** A mark before its place, result and film number are settled. */
export interface DraftMark {
  key: string;
  /** The key of the whole seam, never of a segment. */
  seam: string;
  method: string;
  extent: MarkExtent;
  role?: MarkRole | undefined;
  source: MarkSource;
  /** Computed from the rules; else a user has stored it on the seam. */
  auto: boolean;
  /** Millimetres along the seam from its first point. */
  pos?: number | undefined;
  /** Nobody has said where its film was taken: the position is only one where there is room. */
  unplaced?: true;
  /** It is about this very place: other films make way for it. */
  bound?: true;
  /** The opening that its film has to show, wherever that was taken. */
  opening?: OpeningStretch;
  /** The seam on which a share of several ones would lie if no film had been taken for it. */
  askedOn?: string;
  /** Its film lies on a seam that is none of those any more of which it is a share: their thickness was corrected. */
  astray?: true;
  film?: number | undefined;
  welders?: readonly string[];
  junction?: boolean;
  hSeam?: string;
  seg?: string;
  /** The segment on which its film was taken, or which that has crossed. */
  weldAt?: string;
  /** The segments of a full examination that is about some of its seam only. */
  segments?: readonly string[];
  /** How far a junction film reaches along both seams. */
  cover?: { h: number; v: number };
  orient?: 'h' | 'v' | undefined;
  /** The rejected mark for which this one was added, and on which side of it. */
  parent?: string;
  side?: 'L' | 'R';
}

/** One examination that the tank's standard, or a user, asks for at a place of a seam. */
export interface PlannedMark extends DraftMark {
  moved?: true;
  /** Where it lay before a user has moved it. */
  proposed?: Pick<DraftMark, 'pos' | 'junction'>;
  status: MarkStatus;
  /** How it stands on each segment, where these are welded one by one. The status sums it up. */
  bySegment?: ReadonlyMap<string, MarkStatus>;
  result?: NdtResult;
  /** Which accepted it after the repair. */
  retest?: NdtResult;
  /** The ids of all results that came after repairs. */
  again?: readonly string[];
  resultId?: string;
  /** The result by which the other weld of its junction has reported the same film. */
  twin?: string;
  /** What it rejected is repaired, but not examined again. */
  awaitsRetest?: true;
  dismissed?: true;
  dismissInfo?: { reason: string; by?: string; at: string };
  /** Other seams and segments that it covers. */
  also?: readonly string[];
  /** A request that the next examination of the plan will answer: it asks for none besides. */
  covered?: true;
  junctionId?: string;
  filmNo?: number;
  filmId?: string;
}

/** Where it lies, in millimetres along its seam; undefined when nobody has said. */
export const knownPos = ({ pos, unplaced, moved }: Partial<PlannedMark>): number | undefined =>
  unplaced && !moved ? undefined : pos;

/** What the rules ask for but can't place yet. */
export interface PendingNote {
  key: string;
  seam?: string;
  kind: 'welder' | 'junctionQuota';
  text: Bilingual;
  source: MarkSource;
}

export interface RuleSummaryRow {
  id: string;
  kind: 'VT' | 'V' | 'H' | 'A' | 'leak' | 'SB' | 'roof' | 'P' | 'surface';
  label: Bilingual;
  source: MarkSource;
  phys?: number;
  thickness?: number;
  cls?: 'a' | 'b' | 'c';
  required: number;
  done: number;
  accepted: number;
  rejected: number;
  due: number;
  planned: number;
  dismissed: number;
  waiting: number;
}

export interface RulePlan {
  marks: readonly PlannedMark[];
  /** What requests, imports and the records of welds ask for besides. */
  asked: readonly PlannedMark[];
  /** The films that nobody has accepted yet, by the ids of their welds, on whatever mark or on none. */
  open: ReadonlyMap<string, readonly Examination[]>;
  bySeam: ReadonlyMap<string, readonly PlannedMark[]>;
  /** The marks that lie on or cover a seam or segment, by its key. */
  linked: ReadonlyMap<string, readonly PlannedMark[]>;
  pending: readonly PendingNote[];
  summary: readonly RuleSummaryRow[];
}
