// What is drawn on the developed shell besides its plates and seams.
import { type ReactNode, useContext } from 'react';
import type { LayoutCourse, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { HatchPrefix, hatchFill } from '../glyphs/Hatches.tsx';
import { Label } from '../glyphs/Label.tsx';
import { type Scale, toPx } from '../glyphs/scale.ts';
import { CLASH, CLASH_INK } from '../look/seamLook.ts';
import { ANGLES, angleX } from './shellTexts.ts';
import type { Texts } from './texts.ts';

/** Where a ring lacks its closure plate. */
export const gaps = ({ courses }: TankLayout, scale: Scale, text: Texts): ReactNode =>
  courses.map((course) => (course.gap?.length ? <Gap key={course.phys} {...{ course, scale, text }} /> : null));

function Gap({ course, scale, text }: { course: LayoutCourse; scale: Scale; text: Texts }) {
  const prefix = useContext(HatchPrefix);
  const { gap = [], gapLength = 0, y0, height } = course;
  // The corner is taken at the top of the course, because heights grow upward in mm and downward
  // in px. A width of at least 1 px keeps a very narrow gap visible.
  const boxes = gap.map(({ x0, x1 }) => ({
    ...toPx(scale, { x: x0, y: y0 + height }),
    width: Math.max(1, (x1 - x0) * scale.k),
    height: height * scale.k,
  }));
  // A course may have several gaps, but only the first is written on, and its width decides how
  // much is said.
  const [first] = boxes;
  const room = first?.width ?? 0;
  // At 0.2 px per mm a gap of 400 mm is 80 px wide and gets the short word; above 150 px the
  // length is added, and at 50 px or less only "!" remains. At 14 px or less nothing is written.
  const words = room > 150 ? text.gapOf({ length: Math.round(gapLength) }) : room > 50 ? text.gap : '!';
  return (
    <>
      {boxes.map((box) => (
        <rect key={box.x} {...box} fill={hatchFill(prefix, 'gap')} stroke={CLASH} strokeDasharray="4 3" />
      ))}
      {first && room > 14 && (
        <Label x={first.x + room / 2} y={first.y + first.height / 2 + 3.5} text={words} color={CLASH_INK} />
      )}
    </>
  );
}

/** The ticks of the angles under the shell. */
export const ticks = (layout: TankLayout, scale: Scale): ReactNode => (
  <path
    stroke="#868e99"
    d={ANGLES.map((angle) => {
      const { x, y } = toPx(scale, { x: angleX(layout, angle), y: 0 });
      // Starts 3 px below the shell's lower edge and runs 6 px down, which leaves the angle's text
      // clear beneath it.
      return `M${x} ${y + 3}v6`;
    }).join('')}
  />
);
