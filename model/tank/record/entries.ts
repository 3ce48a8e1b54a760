// The maps of a tank are kept as they were stored: whole records, damaged ones too. Here they are read so that what is no
// record or no text counts as missing.
import { oncePerVersion } from '#model/perRecord.ts';
import { isRecord, type Stored } from '#model/read.ts';
import type { Reader } from '#model/record.ts';
import { markStateEntry, plateDataEntry, seamDataEntry } from './seamEntry.ts';
import type { TankDefinition } from './tank.ts';

const entryBy = <Entry extends object>(read: Reader<Entry>) => {
  const once = oncePerVersion(read as (stored: Stored) => Entry);
  const none = read(undefined);
  return (entries: Readonly<Stored> | undefined, key: string): Entry => {
    const stored = entries?.[key];
    return isRecord(stored) ? once(stored) : none;
  };
};
const seams = entryBy(seamDataEntry);
const plates = entryBy(plateDataEntry);
const marks = entryBy(markStateEntry);

type Of<Name extends keyof TankDefinition> = Pick<TankDefinition, Name>;

/** What users have added to a seam, a segment or a junction. An empty record when there is nothing. */
export const seamEntry = ({ seamData }: Of<'seamData'>, key: string) => seams(seamData, key);
export const plateEntry = ({ plateData }: Of<'plateData'>, key: string) => plates(plateData, key);
export const markEntry = ({ markState }: Of<'markState'>, key: string) => marks(markState, key);

const allMarks = oncePerVersion((markState: Readonly<Stored>) =>
  Object.keys(markState).map((key) => [key, marks(markState, key)] as const),
);
/** What is known of every mark, by their keys. */
export const markEntries = ({ markState }: Of<'markState'>) => (markState ? allMarks(markState) : []);

/** The code that a user has given, undefined without one. */
export const userCode = ({ code }: { code?: string | undefined }): string | undefined => code?.trim() || undefined;
