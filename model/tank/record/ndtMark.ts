// An examination that a user, a request or an import has put on a seam.
import { choice, flagOr, numberOr, optional, type RecordOf, record } from '#model/record.ts';
import { optionalNumber, optionalRecord, ownText, ownTextOr } from './memberReaders.ts';

const markSource = record({
  kind: choice(['rule', 'manual', 'request', 'import'], 'manual'),
  standard: ownText,
  edition: ownText,
  clause: ownText,
  page: optionalNumber,
  note: ownText,
  by: ownText,
  at: ownText,
  requestNo: ownText,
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
