/*
 * Marks the pointed thing and the sought ones with outlines in the accent colour, and openings
 * with a dashed ring. The ring is shared with the picture of a dragged opening, which passes the
 * place where it is now. The sizes of rings and strokes are chosen in px, so that they stand out
 * at a small scale too.
 */
import { Outline } from '../glyphs/SeamShape.tsx';
import { type Scale, toPx } from '../glyphs/scale.ts';
import { boxOfShape, centreOf, type Thing } from '../glyphs/thing.ts';
import styles from './Drawing.module.css';

const ACCENT = 'var(--accent)';

interface HighlightsProps {
  scale: Scale;
  /** Under the pointer, or with the keyboard. */
  pointed: Thing | undefined;
  /** What somebody looks for. `call`: a new one catches the eye again. */
  sought: readonly Thing[];
  /**
   * Part of the React key of each sought thing: another text mounts the element anew, and an
   * animation of its class starts again.
   */
  call: string;
}

/** What stands out, below the lines of the drawing. */
export function Highlights({ scale, pointed, sought, call }: HighlightsProps) {
  return (
    <>
      {pointed && <Pointed thing={pointed} scale={scale} />}
      {sought.map((thing) => (
        <g key={`${call} ${thing.id}`} className={styles.sought} opacity={0.55}>
          {thing.kind === 'opening' ? (
            <Ring thing={thing} scale={scale} />
          ) : (
            <Outline
              {...{ shape: thing.shape, scale, stroke: ACCENT }}
              strokeWidth={thing.kind === 'plate' ? 4 : 15}
              strokeLinecap="round"
            />
          )}
        </g>
      ))}
    </>
  );
}

function Pointed({ thing, scale }: { thing: Thing; scale: Scale }) {
  const { shape } = thing;
  if (thing.kind === 'plate') return <Outline {...{ shape, scale, fill: '#eef6fd', stroke: thing.look.stroke }} />;
  if (thing.kind === 'seam')
    return (
      <Outline {...{ shape, scale, stroke: ACCENT }} strokeWidth={16} strokeOpacity={0.28} strokeLinecap="round" />
    );
  // Marks, junctions and tolerances get no highlight here.
  return thing.kind === 'opening' ? <Ring thing={thing} scale={scale} /> : null;
}

/** Around an opening that can be taken hold of. */
export function Ring({
  thing,
  scale,
  at = centreOf(thing.shape),
}: {
  thing: Thing;
  scale: Scale;
  at?: { x: number; y: number };
}) {
  const { x, y } = toPx(scale, at);
  const { minX, maxX } = boxOfShape(thing.shape);
  // Half the width in px, but at least 10, and 3 px of air. 600 mm gives 13 px at 0.01 px/mm and
  // 33 px at 0.1.
  const r = Math.max(10, ((maxX - minX) / 2) * scale.k) + 3;
  return <circle cx={x} cy={y} r={r} fill="none" stroke={ACCENT} strokeWidth={1.6} strokeDasharray="4 3" />;
}
