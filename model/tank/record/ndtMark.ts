// An examination that a user, a request or an import has put on a seam.
import { choice, flagOr, numberOr, optional, type RecordOf, record } from '#model/record.ts';
import { optionalNumber, optionalRecord, ownText, ownTextOr, resultIds } from './memberReaders.ts';

const markSource = record({
  /** `weld`: the record of the weld asks for it. Such marks are not stored. */
  kind: choice(['rule', 'manual', 'request', 'import', 'weld'], 'manual'),
  standard: ownText,
  edition: ownText,
  clause: ownText,
  page: optionalNumber,
  note: ownText,
  by: ownText,
  at: ownText,
  requestNo: ownText,
  /** The weld that the request names. */
  weldId: ownText,
  /** The id of its row there, or of the one before it that was answered in its place. */
  row: ownText,
  /** What was entered elsewhere and has answered that row, by the id of its result. */
  answer: ownText,
  /** The films that were there when it was asked for, by the ids of their results: none of them answers it. */
  films: resultIds,
});
/** Who or what asks for an examination. */
export interface MarkSource extends RecordOf<typeof markSource> {}

export const ndtMark = record({
  key: ownTextOr(''),
  method: ownTextOr('RT'),
  extent: choice(['spot', 'full'], 'spot'),
  /** Only marks worked out from the rules are automatic, and they are not stored. */
  auto: choice([false], false),
  /** Millimetres along the seam from its first point. Absent: its middle. */
  pos: optionalNumber,
  /** The segment to which it belongs. */
  seg: ownText,
  /** A film across the end of a vertical seam. */
  junction: optional(flagOr(false)),
  hSeam: ownText,
  /** How far a junction film reaches along both seams. */
  cover: optionalRecord(record({ h: numberOr(0), v: numberOr(0) })),
  orient: choice(['h', 'v'], undefined),
  role: ownText,
  film: optionalNumber,
  source: markSource,
  dismissed: optional(flagOr(false)),
});
export interface NdtMark extends RecordOf<typeof ndtMark> {}
