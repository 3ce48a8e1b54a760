/*
 * Draws a small rounded label with white text, centred on a point of an SVG and passing clicks to
 * what lies below.
 */
import { BADGE_COLOR } from './seamLook.ts';

interface BadgeProps {
  x: number;
  y: number;
  text: string;
  color: string;
}

/** A pill around the point, in a drawing. */
export function Badge({ x, y, text, color }: BadgeProps) {
  // One character gives a circle of 13; longer text widens it by estimate: two letters take 7 +
  // 5.6 · 2 = 18.2.
  const width = text.length > 1 ? 7 + 5.6 * text.length : 13;
  return (
    <g pointerEvents="none">
      <rect
        x={x - width / 2}
        y={y - 6.5}
        width={width}
        height={13}
        rx={6.5}
        fill={color}
        stroke="#fff"
        strokeWidth={1.2}
      />
      <text x={x} y={y + 3.6} fill="#fff" fontSize={9.5} fontWeight={700} textAnchor="middle">
        {text}
      </text>
    </g>
  );
}

/** Repaired. */
export const RepairBadge = ({ x, y }: { x: number; y: number }) => (
  <Badge x={x} y={y} text="R" color={BADGE_COLOR.repaired} />
);
