// Plates that were let into an existing tank, and what was welded onto its bottom.
import { recordsOf } from '#model/read.ts';
import { choice, flagOr, numberOr, optional, type Reader, type RecordOf, record } from '#model/record.ts';
import { notNegativeOr, numberedList, ownTextOr, positiveOr, trimmedTextOr } from './memberReaders.ts';

/** Its reader, for the record at that place among those of the stored list. */
const shellPatchAt = (count: number) =>
  record({
    id: (stored) => ownTextOr('')(stored) || `p${count}`,
    tag: trimmedTextOr(`P${count}`),
    kind: choice(['insert', 'door', 'replacement'], 'insert'),
    shape: choice(['rect', 'circle'], 'rect'),
    angle: numberOr(0),
    /** The height of the centre above the bottom. */
    elevation: notNegativeOr(1000),
    /** The diameter of a round one. */
    w: positiveOr(1200),
    h: positiveOr(1200),
    thickness: positiveOr(10),
    hasOpening: optional(flagOr(false)),
  });
export interface ShellPatch extends RecordOf<ReturnType<typeof shellPatchAt>> {}
export const normalizePatch = (stored: unknown, at: number): ShellPatch => shellPatchAt(at + 1)(stored);

const bottomPatchAt = (count: number) =>
  record({
    id: (stored) => ownTextOr('')(stored) || `bp${count}`,
    tag: trimmedTextOr(`BP${count}`),
    kind: choice(['patch', 'weldRepair'], 'patch'),
    shape: choice(['rect', 'circle', 'tombstone'], 'rect'),
    angle: numberOr(0),
    /** The distance of the centre from the axis. */
    radius: notNegativeOr(1000),
    /** Across the radius; the diameter of a round one. */
    w: positiveOr(600),
    /** Along the radius. */
    h: positiveOr(600),
    thickness: positiveOr(6),
  });
export interface BottomPatch extends RecordOf<ReturnType<typeof bottomPatchAt>> {}

const patchList = <Patch extends object>(at: (count: number) => Reader<Patch>) => {
  const read = numberedList(at);
  return (stored: unknown): readonly Patch[] | undefined => {
    if (!Array.isArray(stored)) return undefined;
    const records = recordsOf(stored);
    return read(records.length === stored.length ? stored : records);
  };
};
export const shellPatches = patchList<ShellPatch>(shellPatchAt);
export const bottomPatches = patchList<BottomPatch>(bottomPatchAt);
