/*
 * Draws the shell of a tank, unrolled, as a small SVG with the codes of its plates, seams,
 * segments and junctions. MiniPreview works out the layout and one function that turns layout
 * coordinates into drawing units; the helpers below get both and return their part of the picture.
 * The order of the calls is the order of painting: plates come first, or their fill would cover
 * the seams and codes.
 */
import type { ReactNode } from 'react';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { junctions } from '#model/tank/numbering/junctions.ts';
import type { Point, SeamSegment, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { SHELL_BOTTOM } from '#model/tank/record/keys.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './MiniPreview.module.css';
import { TEXTS } from './texts.ts';

/** The drawing's own units, and the place of the shell in it. */
const SIZE = { width: 640, height: 210 };
/**
 * Ends at 610 of 640 and begins 30 below the top. The 40 on the left hold the course labels, the
 * 30 beneath the angles and the codes of the bottom seam.
 */
const SHELL = { left: 40, bottom: 180, width: 570, height: 150 };

const LOOK = {
  plate: { fill: '#ffffff', stroke: '#c9d1da' },
  closure: { fill: '#eef3f8', stroke: '#c9d1da' },
  seam: { stroke: '#e0ad00', strokeWidth: 2 },
  junction: { fill: '#3d5a80' },
  plateCode: { fill: '#b38600', fontSize: 11, fontWeight: 700, textAnchor: 'middle' },
  seamCode: { fill: '#b3261e', fontSize: 9 },
  segmentCode: { fill: '#7a3d9a', fontSize: 9, textAnchor: 'middle' },
  junctionCode: { fill: '#3d5a80', fontSize: 8.5 },
  angle: { fill: '#7a8591', fontSize: 9.5 },
  course: { fill: '#1f5f99', fontSize: 10, fontWeight: 700 },
} as const;

/**
 * From layout coordinates, where y grows upwards, to those of the drawing, where it grows
 * downwards.
 */
type Place = (x: number, y: number) => Point;

/**
 * The developed shell of a small tank, with all its codes. Along a narrow plate they come close to each other: those of the
 * plate and its seam stand at different heights, and so do those of a segment and a junction.
 */
export function MiniPreview({ tank }: { tank: TankDefinition }) {
  const text = useTexts(TEXTS);
  const layout = layoutOf(tank);
  // Length and height are scaled apart, so the shell fills its place whatever its proportions. A
  // shell of 11400 by 3000 gives 0.05 for both: the point (5700, 1500) lands at 40 + 285 = 325 and
  // 180 - 75 = 105. The 1 keeps an empty layout from dividing by zero.
  const [k, ky] = [SHELL.width / (layout.shellLength || 1), SHELL.height / (layout.shellHeight || 1)];
  const place: Place = (x, y) => ({ x: SHELL.left + x * k, y: SHELL.bottom - y * ky });
  return (
    <svg viewBox={`0 0 ${SIZE.width} ${SIZE.height}`} role="img" aria-label={text.preview} className={styles.drawing}>
      {plates(layout, place)}
      {verticalSeams(layout, place)}
      {layout.segments.map((segment) => segmentCode(segment, place))}
      {horizontalSeams(layout, place)}
      {junctionDots(layout, place)}
      <text x={SHELL.left} y={SIZE.height - 10} {...LOOK.angle}>
        0°
      </text>
      <text x={SHELL.left + SHELL.width} y={SIZE.height - 10} textAnchor="end" {...LOOK.angle}>
        360°
      </text>
      {layout.courses.map(({ phys, no, thickness, y0, height }) => (
        <text key={phys} y={place(0, y0 + height / 2).y} {...LOOK.course}>
          <tspan x={6}>{`${no}→${thickness} `}</tspan>
          <tspan x={6} dy={11}>
            mm
          </tspan>
        </text>
      ))}
    </svg>
  );
}

const plates = ({ plates }: TankLayout, place: Place): ReactNode =>
  plates
    .filter(({ view }) => view === 'shell')
    .map(({ key, code, closure, rects = [] }) => {
      const boxes = rects.map(({ x, y, w, h }) => {
        // An SVG rectangle starts at its upper left corner, so y comes from the upper corner of
        // the plate. At a scale of 0.05, x 2000, y 0, w 4000, h 1500 gives the corners (140, 180)
        // and (340, 105): a box at 140, 105 of 200 by 75.
        const [low, high] = [place(x, y), place(x + w, y + h)];
        return { x: low.x, y: high.y, width: high.x - low.x, height: low.y - high.y };
      });
      // A plate in several pieces bears its code once, on the first. A plate without any gets no
      // code.
      const [first] = boxes;
      return (
        <g key={key}>
          {boxes.map((box) => (
            <rect key={box.x} {...box} {...(closure ? LOOK.closure : LOOK.plate)} />
          ))}
          {first && (
            <text x={first.x + first.width / 2} y={first.y + first.height / 2 - 2} {...LOOK.plateCode}>
              {code}
            </text>
          )}
        </g>
      );
    });

const verticalSeams = ({ seams }: TankLayout, place: Place): ReactNode =>
  seams
    .filter(({ kind }) => kind === 'V')
    .map(({ key, code, pts }) => {
      // Only the ends of the seam count: it is drawn as one straight line. The code stands 9 below
      // its middle, while that of a plate stands 2 above the middle of its box.
      const [from, to] = [pts[0], pts.at(-1)].map((point) => place(point?.x ?? 0, point?.y ?? 0)) as [Point, Point];
      return (
        <g key={key}>
          <line x1={from.x} y1={from.y} x2={to.x} y2={to.y} {...LOOK.seam} />
          <text x={from.x + 3} y={(from.y + to.y) / 2 + 9} {...LOOK.seamCode}>
            {code}
          </text>
        </g>
      );
    });

function segmentCode({ key, code, seam, spans, y }: SeamSegment, place: Place): ReactNode {
  // The code goes to the middle of the first span only; a segment without spans gets none. It
  // stands 3 above its seam, but 12 below the one between shell and bottom.
  const [span] = spans;
  if (!span) return null;
  const middle = place((span.x0 + span.x1) / 2, y);
  return (
    <text key={key} x={middle.x} y={middle.y + (seam === SHELL_BOTTOM ? 12 : -3)} {...LOOK.segmentCode}>
      {code}
    </text>
  );
}

const horizontalSeams = ({ seams, shellLength }: TankLayout, place: Place): ReactNode =>
  seams
    .filter(({ kind }) => kind === 'H')
    .map(({ key, pts }) => {
      // Takes only the height from the seam, and runs over the whole length of the shell.
      const [from, to] = [place(0, pts[0]?.y ?? 0), place(shellLength, pts[0]?.y ?? 0)];
      return <line key={key} x1={from.x} y1={from.y} x2={to.x} y2={to.y} {...LOOK.seam} />;
    });

const junctionDots = (layout: TankLayout, place: Place): ReactNode =>
  junctions(layout).map(({ id, end, x, y }) => {
    const at = place(x, y);
    // A junction without a code still gets its dot. For the end "top" the code goes below the dot,
    // otherwise above it, further from the seam than a segment's code.
    const code = layout.junctionCodes?.get(id);
    return (
      <g key={id}>
        <circle cx={at.x} cy={at.y} r={2.6} {...LOOK.junction} />
        {code && (
          <text x={at.x + 4} y={at.y + (end === 'top' ? 10 : -12)} {...LOOK.junctionCode}>
            {code}
          </text>
        )}
      </g>
    );
  });
