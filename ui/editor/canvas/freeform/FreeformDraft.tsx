import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { sidePoints } from '#model/drawing/parts/freeform.ts';
import { snapRegionPoint } from '#model/edit/drag/snapRegion.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { pointList } from '#ui/drawing/scene/svg.ts';
import { t } from '#ui/text/lookup.ts';
import styles from './Freeform.module.css';
import { arcSeg, useFreeform } from './freeformStore.ts';
import { closesOutline, LEAST_CORNERS } from './freeformTool.ts';

interface FreeformDraftProps {
  doc: DrawingDocument;
  view: ViewNumber;
  /** In the drawing; null while it is elsewhere. */
  pointer: Vec | null;
  toScreen(p: Vec): Vec;
  color: string;
  /** In mm. */
  tol: number;
}

/** The outline so far, and where a press would take it. */
export function FreeformDraft({ doc, view, pointer, toScreen, color, tol }: FreeformDraftProps) {
  const { pts, segs, arcMode, alt } = useFreeform();
  const isArc = arcMode || alt;
  const [first, last] = [pts[0], pts.at(-1)];
  const closes = pointer !== null && closesOutline(pts, pointer, tol);
  const cursor = pointer && (closes ? first : snapRegionPoint(doc, view, pointer, tol, pts));
  const chain = pts.flatMap((a, i) => {
    const [b, seg] = [pts[i + 1], segs[i]];
    return b && seg ? sidePoints({ a, b, seg }) : [a];
  });
  const rubber = last && cursor ? [...sidePoints({ a: last, b: cursor, seg: arcSeg(isArc) }), cursor] : [];
  const line = (points: readonly Vec[]) => pointList(points.map(toScreen));
  const at = cursor && toScreen(cursor);
  return (
    <g color={color}>
      <polygon className={styles.area} points={line([...chain, ...rubber])} />
      <polyline className={styles.chain} points={line(chain)} />
      <polyline className={styles.rubber} points={line(rubber)} />
      {pts.map((corner, i) => {
        const half = i === 0 && pts.length >= LEAST_CORNERS ? 6 : 4;
        return <Corner key={`${corner.x} ${corner.y}`} at={toScreen(corner)} half={half} full={i === 0 && closes} />;
      })}
      {at && !closes && <circle className={styles.cursor} cx={at.x} cy={at.y} r={3} />}
      {at && isArc && (
        <text className={styles.mode} x={at.x + 14} y={at.y + 26}>
          {t('freeform.arcMode')}
        </text>
      )}
    </g>
  );
}

interface CornerProps {
  /** On the screen, as all sizes. */
  at: Vec;
  half: number;
  full: boolean;
}

export function Corner({ at: { x, y }, half, full }: CornerProps) {
  const side = 2 * half;
  return (
    <rect className={styles.corner} data-full={full} x={x - half} y={y - half} width={side} height={side} rx={2} />
  );
}
