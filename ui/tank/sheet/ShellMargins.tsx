// What stands around the developed shell: the courses at its left, the codes of the level seams at its right, angles below.
import type { Language } from '#model/language.ts';
import { exactText } from '#model/rounding.ts';
import { courseState } from '#model/tank/erection/effectiveErection.ts';
import { ERECTION_LABEL } from '#model/tank/erection/erectionUnits.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutCourse, LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { useLanguage } from '#ui/text/language.ts';
import { textWidth } from '../glyphs/writing.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import type { PaperShell } from './shellPieces.ts';
import { mm, Writing, type WritingProps } from './Writing.tsx';

/**
 * What each margin helper needs; the shell converts positions on the developed shell to paper.
 */
interface MarginProps {
  model: TankRuleModel;
  sheet: SheetLayout;
  shell: PaperShell;
}

/** Beside each piece of the shell. */
export const CourseLabels = ({ model, sheet, shell, withThickness }: MarginProps & { withThickness: boolean }) =>
  shell.pieces.map((piece) =>
    model.layout.courses.map((course) => {
      // Passing the piece ties the position to its left edge, so a split shell gets the course
      // labels beside each of its pieces.
      const { x, y } = shell.at({ x: piece.origin, y: course.y0 + course.height / 2 }, piece);
      return <CourseLabel key={`${piece.origin} ${course.phys}`} {...{ model, sheet, course, withThickness, x, y }} />;
    }),
  );

/**
 * The shell is dropped because x and y arrive already converted to paper.
 */
interface CourseLabelProps extends Omit<MarginProps, 'shell'> {
  course: LayoutCourse;
  withThickness: boolean;
  /** The middle of its left end. */
  x: number;
  y: number;
}

const withPlate = ({ no, thickness }: LayoutCourse, language: Language) =>
  `${no} → ${exactText(thickness, language)} mm`;

/**
 * Writes either the number with its thickness on one line, or a large number with the thickness
 * below it. Courses not yet erected also get a word for their state, if there is height for it.
 */
function CourseLabel({ model, sheet, course, withThickness, x, y }: CourseLabelProps) {
  const language = useLanguage();
  const { minFont, ky, frame } = sheet;
  const { no, phys, height, thickness } = course;
  // The state is looked up by `phys`, while the text shows `no`; the two must not be swapped.
  const state = courseState(model.er, phys);
  const room = height * ky;
  // Takes 0.42 of the course's height on paper, at most 6 mm and at least 1.4 times the minimum
  // font. With a minFont of 2, a room of 10 gives 4.2, one of 20 gives 6 and one of 5 gives 2.8.
  const big = Math.max(1.4 * minFont, Math.min(6, 0.42 * room));
  // Whether a small line fits above and below the number. At a minFont of 2 a room of 10 passes,
  // as 9.2 is needed; a room of 5 fails against 7.8.
  const isHigh = room > big + 2 * minFont + 1;
  const middle = { x: x - 7.5, anchor: 'middle' } as const;
  const isPlanned = state === 'planned';
  // Measured at size 1 over all courses, so dividing the free width by it gives the size at which
  // even the longest text fits. Free width 18 and widest 9 give size 2; minFont still wins if that
  // is larger.
  const widest = Math.max(...model.layout.courses.map((one) => textWidth(withPlate(one, language), 1)));
  return (
    <>
      {withThickness ? (
        <Writing
          {...{ x: x - 1.2, y: y + 0.35 * minFont, anchor: 'end', weight: 700 }}
          text={withPlate(course, language)}
          size={Math.max(minFont, Math.min(3, 0.3 * room, (x - 2 - frame.x) / widest))}
          color={isPlanned ? PAPER_INK.planned : PAPER_INK.thickness}
        />
      ) : (
        <>
          <Writing
            {...{ ...middle, y: y + 0.3 * big, text: `${no}`, size: big, weight: 800 }}
            color={isPlanned ? PAPER_INK.planned : PAPER_INK.accent}
          />
          {isHigh && (
            <Writing
              {...{
                ...middle,
                y: y + 0.3 * big + minFont + 0.4,
                text: `t=${exactText(thickness, language)}`,
                size: minFont,
              }}
              color={PAPER_INK.quiet}
            />
          )}
        </>
      )}
      {state !== 'erected' && isHigh && (
        <Writing
          {...{ ...middle, y: y - 0.7 * big - 0.3, size: minFont, weight: 700 }}
          text={ERECTION_LABEL[state][language].toLocaleLowerCase(language)}
          color={isPlanned ? PAPER_INK.plannedWord : PAPER_INK.fitupWord}
        />
      )}
    </>
  );
}

/** At the right end of each level seam. */
export const levelCodes = ({ model, sheet, shell }: MarginProps, seams: readonly LayoutSeam[]): WritingProps[] =>
  seams.map(({ key, code, label }) => {
    // The label point of a level seam is its right end, so its code starts 1 mm beyond.
    const { x, y } = shell.at(label);
    const look = { size: Math.max(sheet.minFont, 2.4), weight: 700 };
    const color = model.active.has(key) ? PAPER_INK.seam : PAPER_INK.seamInactive;
    return { x: x + 1, y: y + 0.4 * sheet.minFont, text: code, ...look, color };
  });

/**
 * Both 0 and 360 are listed, so each end of the full circle gets its angle.
 */
const ANGLES = [0, 90, 180, 270, 360];

/** Under the shell. `ring`: the length of the lowest course. */
export const angles = ({ sheet: { minFont }, shell }: MarginProps, ring: number): WritingProps[] =>
  shell.pieces.flatMap((piece) => {
    // Angles more than 1 mm outside the piece's box are dropped below; one where two pieces meet
    // is written under both.
    const { x: left, w } = piece.box;
    return ANGLES.map((angle) => {
      // The angle as a share of the ring: with a ring of 36000, 90° lies at x = 9000.
      const { x, y } = shell.at({ x: (angle / 360) * ring, y: 0 }, piece);
      const look = { size: minFont, anchor: 'middle', color: PAPER_INK.quiet } as const;
      return { x, y: y + TICK + minFont, text: `${angle}°`, ...look };
    }).filter(({ x }) => x >= left - 1 && x <= left + w + 1);
  });
/** In mm, from the foot of the shell to the angles. */
const TICK = 2.4;

/**
 * Finds the foot again by undoing the offset set in `angles`, so the two must change together.
 * Ticks run from 0.8 to 2.2 mm below the foot, and the angle's text begins after 2.4.
 */
export const Ticks = ({ of }: { of: readonly WritingProps[] }) => (
  <path
    d={of.map(({ x, y, size }) => `M${mm(x)} ${mm(y - size - TICK + 0.8)}v1.4`).join('')}
    stroke={PAPER_INK.quiet}
    strokeWidth={0.15}
  />
);
