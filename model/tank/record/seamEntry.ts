// What users add to single plates, seams, films and courses of a tank. Each stands in a map of the tank under its key.
import type { Stored } from '#model/read.ts';
import {
  choice,
  codeOr,
  idBy,
  list,
  numberOr,
  optionalText,
  type Reader,
  type RecordOf,
  record,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import type { JunctionEnd } from './keys.ts';
import { optionalNumber, optionalRecord, ownText, ownTextOr } from './memberReaders.ts';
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

/** What users have decided about one film or examination, and what is settled of the film. It outlives the mark. */
export const markStateEntry = record({
  dismissed: optionalRecord(record({ reason: ownTextOr(''), by: ownText, at: ownTextOr('') })),
  pos: optionalNumber,
  /** The seam on which the position lies. */
  seam: ownText,
  movedBy: ownText,
  movedAt: ownText,
  /** The result that a user has chosen for the mark. */
  resultId: ownText,
  /** The result that the film has got in its turn. It keeps it. */
  result: ownText,
  /** Where on its seam that film was taken: on the junction at one end, or between them. */
  end: choice<JunctionEnd | 'along', undefined>(['top', 'bot', 'along'], undefined),
  /** The number of its film on the seam or segment, once it is settled; and the one at a junction. */
  film: optionalNumber,
  jfilm: optionalNumber,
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
