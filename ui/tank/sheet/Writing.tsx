/*
 * Turns one description of a text into SVG or into the box it is taken to cover, so that the
 * search for room and the drawing share the same fields. Rounding happens only on drawing; boxOf
 * works with the unrounded numbers.
 */
import { roundTo } from '#model/rounding.ts';
import type { SheetBox } from '#model/tank/sheet/sheetLayout.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import { type Anchor, textBox } from './labelPlaces.ts';

/** mm on paper, as exact as a drawing needs them. */
export const mm = (value: number): number => roundTo(value, 2);

export interface WritingProps {
  x: number;
  y: number;
  text: string;
  size: number;
  anchor?: Anchor;
  weight?: number;
  color?: string;
}

/** A text on the sheet. */
export const Writing = ({ x, y, text, size, anchor = 'start', weight, color = PAPER_INK.text }: WritingProps) => (
  <text x={mm(x)} y={mm(y)} fontSize={mm(size)} textAnchor={anchor} fontWeight={weight} fill={color}>
    {text}
  </text>
);

export const Writings = ({ of }: { of: readonly WritingProps[] }) =>
  of.map((writing) => <Writing key={`${writing.text} ${mm(writing.x)} ${mm(writing.y)}`} {...writing} />);

/**
 * The default anchor has to repeat that of Writing, since textBox by itself would centre the text.
 */
export const boxOf = ({ x, y, text, size, anchor = 'start' }: WritingProps): SheetBox =>
  textBox(x, y, text, size, anchor);
