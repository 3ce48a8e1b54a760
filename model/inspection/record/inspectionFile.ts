// The inspections of all projects as they are stored.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { choice, distinct, list, type Reader, type RecordOf, record } from '#model/record.ts';
import type { YearSeq } from '#model/yearSeq.ts';
import { type InspectionRecord, readInspection } from './inspection.ts';

const seq: Reader<YearSeq> = (stored) => {
  const years = Object.entries(isRecord(stored) ? stored : {});
  const isSound = ([year, last]: [string, unknown]) => /^\d{4}$/.test(year) && isFiniteNumber(last) && last >= 0;
  if (isRecord(stored) && years.every((entry) => isSound(entry) && Number.isInteger(entry[1])))
    return stored as YearSeq;
  return Object.fromEntries(years.filter(isSound).map(([year, last]) => [year, Math.trunc(last as number)]));
};

const inspectionFile = record({
  v: choice([1], 1),
  /** Newest first. */
  records: distinct(list(readInspection)) as Reader<readonly InspectionRecord[]>,
  /** The last inspection number that was given. */
  seq,
});
export interface InspectionFile extends RecordOf<typeof inspectionFile> {}

/** Reads a stored file and never throws. */
export const normalizeFile: Reader<InspectionFile> = inspectionFile;
