// The passes of a weld layer by layer. A grouping lists how many passes each layer has, root layer first; an empty one
// says nothing about the layers.
import { compressNumbers } from '#model/wps/passRuns.ts';

export const MAX_IN_LAYER = 60;

/** Reads counts parted by blanks, commas or semicolons; none when one of them is not from 1 to 60. */
export function parseCounts(text: string): number[] | undefined {
  const pieces = text.split(/[\s,;]+/).filter((piece) => piece !== '');
  const isCount = (piece: string) => /^\d+$/.test(piece) && Number(piece) >= 1 && Number(piece) <= MAX_IN_LAYER;
  return pieces.length > 0 && pieces.every(isCount) ? pieces.map(Number) : undefined;
}

/** Reads a grouping like `parseCounts`, but a blank text is the empty one. */
export const parseGrouping = (text: string): number[] | undefined => (text.trim() === '' ? [] : parseCounts(text));
export const formatGrouping = (grouping: readonly number[]): string => grouping.join(', ');
export const groupingTotal = (grouping: readonly number[]): number => grouping.reduce((sum, count) => sum + count, 0);

/** The pass numbers of each layer, counted from 1. */
export function groupingPasses(grouping: readonly number[]): number[][] {
  let last = 0;
  return grouping.map((count) =>
    Array.from({ length: count }, () => {
      last += 1;
      return last;
    }),
  );
}

export const groupingLabels = (grouping: readonly number[], prefix = ''): string[] =>
  groupingPasses(grouping).map((passes) => compressNumbers(passes, prefix));

/** The layer of a pass, from 0. Passes beyond the grouping belong to its last layer. */
export function passLayerIndex(grouping: readonly number[], passNumber: number): number | undefined {
  if (grouping.length === 0) return undefined;
  let reached = 0;
  const layer = grouping.findIndex((count) => {
    reached += count;
    return reached >= passNumber;
  });
  return layer < 0 ? grouping.length - 1 : layer;
}
