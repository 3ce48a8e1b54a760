// What is written on a drawing: texts, and the badges of its seams. Places are px from the drawing's origin.

export interface LabelProps {
  x: number;
  y: number;
  text: string;
  /** Instead of the text, where that runs into another one. */
  short?: string;
  size?: number;
  weight?: number;
  color?: string;
  anchor?: 'start' | 'middle' | 'end';
  /** A white rim, so that it can be read on lines. */
  halo?: boolean;
}

export interface SeamBadgesProps {
  x: number;
  y: number;
  repaired: boolean;
  /** How far its approval has come, while that is awaited. */
  approval?: string | undefined;
  /** There is room for dots only. */
  isSmall?: boolean;
}

/** What is written on a drawing at one place. */
export type Writing = { id: string } & ({ label: LabelProps } | { badges: SeamBadgesProps });

/** About how wide it is (px). */
export const textWidth = (text: string, size: number): number => 0.6 * size * text.length;
