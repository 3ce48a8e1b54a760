import type { SVGProps } from 'react';
import type { Vec } from '#model/geometry/geometry.ts';
import type { PaperSeam as Look } from '../look/paperLook.ts';
import { BADGE_COLOR } from '../look/seamLook.ts';
import { mm } from './Writing.tsx';

/** The points of a polygon or a line as its element takes them. */
export const pts = (points: readonly Vec[]): string => points.map(({ x, y }) => `${mm(x)},${mm(y)}`).join(' ');

interface PaperSeamProps {
  look: Look;
  /** mm on paper; else as its look says. */
  width?: number | undefined;
  /** It is a line or a circle. */
  points?: readonly Vec[];
  ring?: { x: number; y: number; r: number };
  /** The ground within it. */
  fill?: string;
}

export function PaperSeam({ look, width = look.strokeWidth, points = [], ring, fill = 'none' }: PaperSeamProps) {
  const { isDouble, ...stroke } = look;
  const line = (more: SVGProps<SVGElement>, ground = fill) => {
    const props = { fill: ground, ...more } as object;
    return ring ? (
      <circle cx={mm(ring.x)} cy={mm(ring.y)} r={mm(ring.r)} {...props} />
    ) : (
      <polyline points={pts(points)} {...props} />
    );
  };
  if (!isDouble) return line({ ...stroke, strokeWidth: mm(width) });
  // Two lines of a third each, a little wider than one.
  return (
    <>
      {line({ ...stroke, strokeWidth: mm(1.4 * width) })}
      {line({ stroke: '#fff', strokeWidth: mm(0.5 * width) }, 'none')}
    </>
  );
}

/** The badge of what was repaired. */
export const PaperBadge = ({ x, y }: Vec) => (
  <>
    <circle cx={mm(x)} cy={mm(y)} r={0.75} fill={BADGE_COLOR.repaired} stroke="#fff" strokeWidth={0.12} />
    <text x={mm(x)} y={mm(y + 0.42)} fontSize={1.1} fontWeight={700} textAnchor="middle" fill="#fff">
      R
    </text>
  </>
);
