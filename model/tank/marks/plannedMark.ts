import type { Bilingual } from '#model/language.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { MarkSource } from '../record/ndtMark.ts';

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
  film?: number | undefined;
  welders?: readonly string[];
  junction?: boolean;
  hSeam?: string;
  seg?: string;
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
  status: MarkStatus;
  /** How it stands on each segment, where these are welded one by one. The status sums it up. */
  bySegment?: ReadonlyMap<string, MarkStatus>;
  result?: NdtResult;
  resultId?: string;
  dismissed?: true;
  dismissInfo?: { reason: string; by?: string; at: string };
  /** Other seams and segments that it covers. */
  also?: readonly string[];
  junctionId?: string;
  filmNo?: number;
  filmId?: string;
}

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
  /** What requests and imports ask for besides. */
  asked: readonly PlannedMark[];
  bySeam: ReadonlyMap<string, readonly PlannedMark[]>;
  /** The marks that lie on or cover a seam or segment, by its key. */
  linked: ReadonlyMap<string, readonly PlannedMark[]>;
  pending: readonly PendingNote[];
  summary: readonly RuleSummaryRow[];
}
