// What the measuring sketches are drawn with. Each has a box of its own, and is scaled to the room it is given.
import type { ReactNode } from 'react';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { type Bilingual, inLanguage } from '#model/language.ts';
import { roundTo } from '#model/rounding.ts';
import { useLanguage } from '#ui/text/language.ts';

const ARROW = '#1a8ad4';

// biome-ignore format: one line is one thing that is drawn
export const LOOK = {
  face:          { fill: '#e4e7ec', stroke: '#6b7280', strokeWidth: 1.2 },
  metal:         { fill: '#ffffff', stroke: '#374151', strokeWidth: 1.4 },
  gasket:        { fill: '#cbd5e1', stroke: '#1f2937', strokeWidth: 1.4 },
  serration:     { fill: 'none', stroke: '#9ca3af', strokeWidth: 0.8 },
  pit:           { fill: '#6b7280' },
  scratch:       { fill: 'none', stroke: '#111827', strokeWidth: 3, strokeLinecap: 'round' },
  circumference: { fill: 'none', stroke: ARROW, strokeWidth: 1.2, strokeDasharray: '4 3' },
  radius:        { stroke: '#d97706', strokeWidth: 1.6 },
  datum:         { fill: '#111827' },
  guide:         { fill: 'none', stroke: '#9ca3af', strokeWidth: 1 },
  axis:          { stroke: '#6b7280', strokeWidth: 1, strokeDasharray: '12 3 2 3' },
  angle:         { fill: 'none', stroke: ARROW, strokeWidth: 1.3 },
} as const;

type At = (r: number, degrees: number) => Vec;

/** Points around a centre: so far from it, so many degrees counter-clockwise from the right. */
export const around =
  (cx: number, cy: number): At =>
  (r, degrees) => {
    const angle = (degrees * Math.PI) / 180;
    return newVec(roundTo(cx + r * Math.cos(angle), 1), roundTo(cy - r * Math.sin(angle), 1));
  };

/** A part of a circle, at most half of it. */
export function arc(at: At, r: number, from: number, to: number): string {
  const [start, end] = [at(r, from), at(r, to)];
  return `M${start.x} ${start.y}A${r} ${r} 0 0 ${to > from ? 0 : 1} ${end.x} ${end.y}`;
}

/** A part of a ring, at most half of it. */
export const ring = (at: At, inner: number, outer: number, from: number, to: number): string =>
  `${arc(at, outer, from, to)}${arc(at, inner, to, from).replace('M', 'L')}Z`;

interface SketchProps {
  height: number;
  /** What it shows, for those who don't see it. */
  name: Bilingual;
  children: ReactNode;
}

export const Sketch = ({ height, name, children }: SketchProps) => (
  <svg viewBox={`0 0 520 ${height}`} role="img" aria-label={name[useLanguage()]}>
    {children}
  </svg>
);

/** A measured length. */
export function Arrow({ from, to }: { from: Vec; to: Vec }) {
  const turn = (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
  const head = ({ x, y }: Vec, angle: number) => (
    <path d="M-4.5-4.5L4.5 0L-4.5 4.5Z" transform={`translate(${x} ${y}) rotate(${angle})`} />
  );
  return (
    <g fill={ARROW}>
      <line x1={from.x} y1={from.y} x2={to.x} y2={to.y} stroke={ARROW} strokeWidth={1.3} />
      {head(from, turn + 180)}
      {head(to, turn)}
    </g>
  );
}

/** Lines under a text end before its letters. */
const HALO = { stroke: '#ffffff', strokeWidth: 3, strokeLinejoin: 'round', paintOrder: 'stroke' } as const;

interface WordsProps {
  at: Vec;
  /** One text for both languages, or a text in each. */
  text: string | Bilingual;
  bold?: boolean;
}

/** Names a thing in the drawing. */
export function Words({ at, text, bold }: WordsProps) {
  const language = useLanguage();
  return (
    <text {...at} fontSize={12} fontWeight={bold ? 700 : undefined} fill="#1f2937" {...HALO}>
      {inLanguage(text, language)}
    </text>
  );
}

interface NoteLineProps {
  y: number;
  text: Bilingual;
  warns?: boolean;
  /** A sign before it, in the colour of what it explains. */
  sign?: { text: string; fill: string };
}

/** One line beside the drawing. */
export function NoteLine({ y, text, warns, sign }: NoteLineProps) {
  const language = useLanguage();
  return (
    <text x={300} y={y} fontSize={12.5} fontWeight={warns ? 600 : undefined} fill={warns ? '#b42323' : '#374151'}>
      {sign && <tspan fill={sign.fill}>{sign.text} </tspan>}
      {text[language]}
    </text>
  );
}
