// How lists were read before, so that the next one of the same layout needs no mapping. Kept by the page.
import type { SavedMapping } from '#model/import/savedMapping.ts';
import { isRecord, textOf } from '#model/read.ts';
import { choice, closedRecord, flagOr, type Reader, text } from '#model/record.ts';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';

const KEY = 'vnl.import.mappings';
const MAX_PER_TARGET = 40;

const texts: Reader<Record<string, string>> = (stored) =>
  Object.fromEntries(
    Object.entries(isRecord(stored) ? stored : {}).filter(
      (entry): entry is [string, string] => typeof entry[1] === 'string',
    ),
  );

/** What of a saved mapping holds for another file of its layout. The rows are found anew each time. */
const savedMapping = closedRecord({
  fields: texts,
  keyId: text,
  settings: closedRecord({ stopAtEmpty: flagOr(false), skipHidden: flagOr(true) }),
  options: closedRecord({
    duplicates: choice(['merge', 'first', 'last', 'skip'], 'merge'),
    emptyClears: flagOr(false),
    ignoreLeadingZeros: flagOr(false),
    fillDownKeys: flagOr(false),
    parse: closedRecord({ dateOrder: choice(['dmy', 'mdy', 'ymd'], undefined) }),
  }),
});
export type KeptMapping = ReturnType<typeof savedMapping>;

const storedFor = (target: string): Record<string, unknown> => {
  const stored = readStored(KEY);
  const mappings = isRecord(stored) ? stored[target] : undefined;
  return isRecord(mappings) ? mappings : {};
};

export function loadSavedMapping(target: string, signature: string): KeptMapping | undefined {
  const mapping = storedFor(target)[signature];
  return isRecord(mapping) && isRecord(mapping.fields) ? savedMapping(mapping) : undefined;
}

/** The longest unused are forgotten. */
export function saveMapping(target: string, signature: string, mapping: SavedMapping): void {
  const savedAt = (entry: unknown) => textOf(isRecord(entry) ? entry.savedAt : undefined);
  const kept = Object.entries({ ...storedFor(target), [signature]: mapping })
    .sort(([, a], [, b]) => (savedAt(a) < savedAt(b) ? 1 : -1))
    .slice(0, MAX_PER_TARGET);
  const stored = readStored(KEY);
  writeStored(KEY, { ...(isRecord(stored) && stored), [target]: Object.fromEntries(kept) });
}
