// The register as it is stored: every welder, and the card numbers that were given.
import { isRecord } from '#model/read.ts';
import { choice, distinct, list, numeric, type Reader, type RecordOf, record } from '#model/record.ts';
import type { YearSeq } from '#model/yearSeq.ts';
import { type WelderRecord, welder } from './welder.ts';

const cardSeq: Reader<YearSeq> = (stored) => {
  const years = Object.entries(isRecord(stored) ? stored : {});
  const sound = years.flatMap(([year, last]) => {
    const number = numeric(last);
    return Number.isSafeInteger(number) ? [[year, number] as const] : [];
  });
  const unchanged = sound.length === years.length && sound.every(([, last], at) => last === years[at]?.[1]);
  return unchanged && isRecord(stored) ? (stored as YearSeq) : (Object.fromEntries(sound) as YearSeq);
};

const weldersFile = record({
  version: choice([1], 1),
  welders: distinct(list(welder)) as Reader<readonly WelderRecord[]>,
  cardSeq,
});
export interface WeldersFile extends RecordOf<typeof weldersFile> {}

/** Reads a stored file and never throws. */
export const readWelders: Reader<WeldersFile> = weldersFile;
