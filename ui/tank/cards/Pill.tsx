import type { ReactNode } from 'react';

interface PillProps {
  color: string;
  /** An outline in another colour. */
  edge?: string;
  children: ReactNode;
}

/** A state in its own colour, at the head of a card. Its text is black or white, whichever is read better there. */
export const Pill = ({ color, edge, children }: PillProps) => (
  <mark
    style={{
      background: color,
      color: `lch(from ${color} calc((50 - l) * infinity) 0 0)`,
      ...(edge && { boxShadow: `inset 0 0 0 1px ${edge}` }),
    }}
  >
    {children}
  </mark>
);
