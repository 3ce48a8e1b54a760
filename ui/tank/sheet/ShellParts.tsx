// The plates and seams of the developed shell on the sheet.
import { courseState } from '#model/tank/erection/effectiveErection.ts';
import type { SeamMapState } from '#model/tank/links/seamStatus.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { segmentsOf } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutPlate, LayoutSeam, Span } from '#model/tank/plates/tankLayout.ts';
import { PAPER_PLATE, paperSeam } from '../look/paperLook.ts';
import { PaperBadge, PaperSeam } from './PaperSeam.tsx';
import type { PaperShell } from './shellPieces.ts';
import { mm } from './Writing.tsx';

interface PartProps {
  model: TankRuleModel;
  shell: PaperShell;
}

/**
 * Draws each rectangle of the plate, cut where the shell is split on paper. A plate without
 * rectangles draws nothing.
 */
export function ShellPlate({ model, shell, plate }: PartProps & { plate: LayoutPlate }) {
  const { zone, course = 0, closure, rects = [] } = plate;
  const state = courseState(model.er, course);
  // The patch colour wins over the closure colour, which applies only once the course is no longer
  // planned.
  const { fill } = PAPER_PLATE[zone === 'patch' ? 'patch' : closure && state !== 'planned' ? 'closure' : state];
  // The edge ignores the zone, so a patch keeps the outline of its course's state or closure.
  const edge = PAPER_PLATE[closure && state !== 'planned' ? 'closure' : state];
  const look = { ...edge, fill, strokeWidth: 0.12 };
  return rects.flatMap(({ x, y, w, h }) =>
    shell.parts(x, x + w).map(({ x0, x1, piece }) => {
      // Height grows upwards on the shell and downwards on paper, so the upper left corner comes
      // from y + h.
      const [corner, opposite] = [shell.at({ x: x0, y: y + h }, piece), shell.at({ x: x1, y }, piece)];
      const size = { width: mm(opposite.x - corner.x), height: mm(opposite.y - corner.y) };
      return <rect key={`${x0}`} x={mm(corner.x)} y={mm(corner.y)} {...size} {...look} />;
    }),
  );
}

interface Stretch extends Span {
  status: SeamMapState | undefined;
}

/** How a long seam stands from place to place. It may be welded plate by plate. */
export function stretchesOf({ layout, st }: TankRuleModel, { key }: LayoutSeam, end: number): Stretch[] {
  // Fills every place where no segment has a state of its own.
  const whole = st.get(key);
  const own = segmentsOf(layout, key)
    .flatMap((segment) => {
      // A segment without a state is skipped and so falls to the whole seam.
      const status = st.get(segment.key);
      return status ? segment.spans.map(({ x0, x1 }) => ({ x0, x1: Math.min(x1, end), status })) : [];
    })
    .sort((a, b) => a.x0 - b.x0);
  // The sorted spans are walked from left to right, with x at the end of the last one. For an end
  // of 6000 and one segment from 2000 to 4000, the result is whole, segment, whole.
  const stretches: Stretch[] = [];
  let x = 0;
  for (const stretch of own) {
    // Gaps of up to 1 mm are not filled, which avoids slivers between neighbouring segments.
    if (stretch.x0 > x + 1) stretches.push({ x0: x, x1: stretch.x0, status: whole });
    stretches.push(stretch);
    x = stretch.x1;
  }
  // The same tolerance applies at the right end.
  return x < end - 1 ? [...stretches, { x0: x, x1: end, status: whole }] : stretches;
}

interface LongSeamProps extends PartProps {
  seam: LayoutSeam;
  y: number;
  /** In mm of the shell. */
  end: number;
  /** In mm on paper. */
  wider?: number;
}

/** A seam around the shell. */
export function LongSeam({ model, shell, seam, y, end, wider = 0 }: LongSeamProps) {
  // Activity is taken from the seam as a whole, also for its segments.
  const isActive = model.active.has(seam.key);
  return stretchesOf(model, seam, end).map(({ x0, x1, status }) => {
    const look = paperSeam(status, isActive);
    // Place of a segment's repair badge. A stretch with the whole seam's status gets none here,
    // since ShellDrawing sets that badge beside the seam's code.
    const middle = shell.at({ x: (x0 + x1) / 2, y });
    return (
      <g key={x0}>
        {shell.lines({ x: x0, y }, { x: x1, y }).map((points) => (
          <PaperSeam key={points[0].x} look={look} width={look.strokeWidth + wider} points={points} />
        ))}
        {isActive && status?.repaired && status !== model.st.get(seam.key) && (
          <PaperBadge x={middle.x} y={middle.y - 1.1} />
        )}
      </g>
    );
  });
}
