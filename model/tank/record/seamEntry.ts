// What users add to single plates, seams, films and courses of a tank. Each stands in a map of the tank under its key.
import type { Stored } from '#model/read.ts';
import {
  choice,
  codeOr,
  flagOr,
  idBy,
  list,
  numberOr,
  optional,
  optionalText,
  type Reader,
  type RecordOf,
  record,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import { optionalNumber, optionalRecord, ownText, ownTextOr, positiveOr, resultIds } from './memberReaders.ts';
import { type NdtMark, ndtMark } from './ndtMark.ts';
import type { ShellPatch } from './patches.ts';

/** Absent rather than empty. A mark without a key can't be told from others. */
const marks: Reader<readonly NdtMark[] | undefined> = (stored) => {
  const read = list<NdtMark>(ndtMark)(stored);
  const known = read.every(({ key }) => key !== '') ? read : read.filter(({ key }) => key !== '');
  return known.length > 0 || known === stored ? known : undefined;
};

const SEAM_ORIGINS = ['existing', 'newNew', 'newExisting', 'repaired'] as const;
/** What API 653 asks about a seam: whether it is on a new plate or an old one, or welded over. */
export type SeamOrigin = (typeof SEAM_ORIGINS)[number];

/** What is stored of a seam or a segment; a junction has nothing but the code. */
export const seamDataEntry = record({
  /** Empty: linked to no weld on purpose, so that none is found by its code either. */
  weldId: ownText,
  /** In place of the code that the seam would get. */
  code: ownText,
  marks,
  origin: choice(SEAM_ORIGINS, undefined),
});
export interface SeamDataEntry extends RecordOf<typeof seamDataEntry> {}

export const plateDataEntry = record({ code: ownText, heatNo: ownText, certNo: ownText, material: ownText });
export interface PlateDataEntry extends RecordOf<typeof plateDataEntry> {}

/**
 * Where a film lay before its weld came to another seam, or another weld across its junction. Or the junction for which it was taken
 * while only one of the two welds was logged.
 */
const formerMark = record({
  key: ownTextOr(''),
  seam: ownTextOr(''),
  pos: numberOr(0),
  unplaced: optional(flagOr(false)),
  junction: optional(flagOr(false)),
  across: ownText,
  seg: ownText,
});
export interface FormerMark extends RecordOf<typeof formerMark> {}

/** The film that was taken for a mark, or that a request asks for. */
const takenFilm = record({
  /** Empty until it is taken. */
  result: ownTextOr(''),
  /** The repair cycle of that result, when it was given to the mark. In another one it speaks of another film. */
  cycle: numberOr(0),
  /** Where the film was asked for, in mm along that seam, and whether it lies across a junction there. */
  seam: ownTextOr(''),
  pos: numberOr(0),
  /** Its length in mm. */
  film: positiveOr(undefined),
  /** Nobody has said where: the position is only one where there is room. */
  unplaced: optional(flagOr(false)),
  junction: optional(flagOr(false)),
  /** The other weld that a film of a junction has shown, by its id. Empty: its seam is gone. */
  across: ownText,
  /** It lies there again once the welds are those of then. */
  was: optionalRecord(formerMark),
  /** The key of the mark for which it was taken, while a corrected thickness, diameter or standard has given it another. */
  mark: ownText,
  /** The segment of its weld, or the one that it crosses, wherever the segments begin and end later. */
  seg: ownText,
  /** The method of a scan that stands in for a film. */
  method: ownText,
  /** The results that have shown the place after repairs. */
  again: resultIds,
  /** The reject after whose repair the film was taken, when it was deleted since. */
  deleted: ownText,
  /** That of the seam as it is written on the film, before its number. */
  code: ownText,
  /** The rows of requests that have asked for it, by their ids. */
  rows: resultIds,
  /** The result by which the other weld of its junction has reported the same film. */
  twin: ownText,
});
export interface TakenFilm extends RecordOf<typeof takenFilm> {}

const dismissal = record({
  reason: ownTextOr(''),
  by: ownText,
  at: ownTextOr(''),
  /** It counts again when these welds lie there once more, by their ids. Absent as long as it counts. */
  welds: resultIds,
});

/** What users have decided about one film or examination, and what is written on the film. It outlives the mark. */
export const markStateEntry = record({
  dismissed: optionalRecord(dismissal),
  pos: optionalNumber,
  /** On which the position lies. */
  seam: ownText,
  movedBy: ownText,
  movedAt: ownText,
  /** The result that was chosen for it. */
  resultId: ownText,
  /** The number of its film on the seam or segment, once it is settled; and the one at a junction. */
  film: optionalNumber,
  jfilm: optionalNumber,
  taken: optionalRecord(takenFilm),
});
export interface MarkStateEntry extends RecordOf<typeof markStateEntry> {}

export type ErectionState = 'planned' | 'fitup' | 'erected';
export const erectionEntry = record({
  state: choice<ErectionState, 'planned'>(['planned', 'fitup', 'erected'], 'planned'),
  fitupDate: optionalText,
  erectedDate: optionalText,
  by: optionalText,
  note: optionalText,
});
/** How far a course, the annular ring, the bottom or the roof has come. */
export interface ErectionEntry extends RecordOf<typeof erectionEntry> {}

export type ToleranceKind = 'plumb' | 'round' | 'peak' | 'band' | 'foundLocal' | 'foundTotal';
export const toleranceRecord = record({
  id: idBy(() => uid('tol')),
  /** Whoever looks it up must expect others. */
  kind: codeOr<ToleranceKind | ''>(''),
  /** Its index from the bottom. */
  course: optionalNumber,
  angle: numberOr(0),
  /** In mm; the sign doesn't count. */
  value: numberOr(0),
  date: optionalText,
  by: optionalText,
  note: optionalText,
});
/** One measurement of the shell or the foundation. */
export interface ToleranceRecord extends RecordOf<typeof toleranceRecord> {}

/** What lost its place in one change of the courses, under the old keys. */
export interface OrphanEntry {
  at: string;
  plateData: Readonly<Stored>;
  seamData: Readonly<Stored>;
  markState?: Readonly<Stored>;
  patches?: readonly ShellPatch[];
  tolerances?: readonly ToleranceRecord[];
}
