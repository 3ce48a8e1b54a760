/** What became of the cells of a spreadsheet. */
export interface PasteCounts {
  taken: number;
  /** The texts that can't be written, or not read as what their column holds. Their cells keep what they had. */
  left: readonly LeftText[];
}

export interface LeftText {
  /** The line within the pasted block, from 1. */
  line: number;
  text: string;
}

export const NOTHING_PASTED: PasteCounts = { taken: 0, left: [] };
