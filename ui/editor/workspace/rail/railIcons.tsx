// The rail's own icons, for which lucide has no picture. They take the colour of the text around them.
import type { ReactNode, SVGProps } from 'react';

/** Drawn in strokes on 30 × 30 units. */
export function Svg({ children, ...rest }: SVGProps<SVGSVGElement>) {
  return (
    <svg
      aria-hidden
      viewBox="0 0 30 30"
      fill="none"
      stroke="currentColor"
      strokeWidth={1.5}
      strokeLinecap="round"
      strokeLinejoin="round"
      {...rest}
    >
      {children}
    </svg>
  );
}

const TOOLS: Partial<Record<string, ReactNode>> = {
  dimension: <path d="M6 15v9M24 15v9M6 19h18M9 16.5 6 19l3 2.5M21 16.5l3 2.5-3 2.5M13 8l4 5M17 8l-4 5" />,
  annotation: (
    <>
      <circle cx={5.5} cy={23.5} r={1.4} fill="currentColor" />
      <path d="M5.5 23.5 11 16h14" />
      <path d="M14 7.5h4.5M16.25 7.5v5M20.5 7.5H25M22.75 7.5v5" strokeWidth={1.3} />
    </>
  ),
  text: <path d="M8 8h14M15 8v15M11.5 23h7" />,
  weld: (
    <>
      <path d="M26 17.5H11.5L5 24M5.6 20.2 5 24l3.8-.6M17 17.5v-6l5 6" />
      <path d="M11.5 20.5h14" strokeWidth={1.2} strokeDasharray="2.2 2" />
    </>
  ),
};

const CATEGORIES: Partial<Record<string, ReactNode>> = {
  plates: (
    <>
      <rect x={4.5} y={10} width={21} height={10} rx={0.5} />
      <path d="m7.5 18 4-6M11.5 18l4-6M15.5 18l4-6M19.5 18l4-6" strokeWidth={1} opacity={0.7} />
    </>
  ),
  tubes: (
    <>
      <path d="M4 9.5h22M4 14h22M4 18h22M4 22.5h22" strokeWidth={1.3} />
      <path d="M4 16h22" strokeWidth={1} strokeDasharray="4 1.6 1 1.6" opacity={0.7} />
    </>
  ),
  rods: (
    <>
      <rect x={3.5} y={12} width={23} height={6} rx={0.5} />
      <path d="m8 16.8 2.6-3.6M13.7 16.8l2.6-3.6M19.4 16.8l2.6-3.6" strokeWidth={1} opacity={0.7} />
    </>
  ),
  welds: (
    <g stroke="#8a4a42">
      <path
        d="M15 6.5c3.4 0 6.2 6.6 8.2 13.2.5 1.8-.4 3.1-2.2 3.1H9c-1.8 0-2.7-1.3-2.2-3.1C8.8 13.1 11.6 6.5 15 6.5Z"
        fill="#f1d2b8"
      />
      <path d="M11.5 19.5h7" strokeWidth={1.2} />
    </g>
  ),
  dims: (
    <path d="M5 15v8M25 15v8M5 19h20M8 16.5 5 19l3 2.5M22 16.5l3 2.5-3 2.5M13 8l4 5M17 8l-4 5" stroke="var(--dim)" />
  ),
  other: (
    <g fill="currentColor" stroke="none">
      <circle cx={7} cy={15} r={1.7} />
      <circle cx={15} cy={15} r={1.7} />
      <circle cx={23} cy={15} r={1.7} />
    </g>
  ),
};

/** Empty for a tool without an icon. */
export const ToolIcon = ({ id }: { id: string }) => <Svg>{TOOLS[id]}</Svg>;
export const CategoryIcon = ({ id }: { id: string }) => <Svg>{CATEGORIES[id]}</Svg>;
