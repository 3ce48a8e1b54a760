import { createContext } from 'react';
import { HATCH, type Hatch } from '../look/plateLook.ts';

/** What the ids of a drawing's hatches begin with. Several drawings may stand on one page. */
export const HatchPrefix = createContext('');

export const hatchFill = (prefix: string, hatch: Hatch): string => `url(#${prefix}-${hatch})`;

const STEP = 8;

/** Once in every drawing. */
export const Hatches = ({ prefix }: { prefix: string }) => (
  <defs>
    {Object.entries(HATCH).map(([hatch, color]) => (
      <pattern
        key={hatch}
        id={`${prefix}-${hatch}`}
        width={STEP}
        height={STEP}
        patternUnits="userSpaceOnUse"
        patternTransform="rotate(45)"
      >
        <path d={`M0 0V${STEP}`} stroke={color} strokeWidth={2} />
      </pattern>
    ))}
  </defs>
);
