// What speaks against the removal of a course.
import type { Bilingual } from '#model/language.ts';
import { courseState, type EffectiveErection } from '../erection/effectiveErection.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import { tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

/**
 * The keys of `found` and of the texts must match these names, so a new one fails to compile until
 * it has a test and a text.
 */
export type CourseBlock = 'last' | 'notPlanned' | 'hasOpenings' | 'hasWelds' | 'hasMarks';

export interface CourseRemoveCheck {
  blocks: readonly CourseBlock[];
  /** How many of its seams and segments have a weld. */
  welds: number;
  /** Put there by users and requests. */
  marks: number;
  /** The user may remove it all the same. */
  forceable: boolean;
}

/**
 * `index` counts in the layout, the erection and the seam keys alike. Without `links` no weld is
 * found, so `hasWelds` cannot speak against the removal.
 */
export function courseRemoveBlocks(
  tank: TankDefinition,
  layout: TankLayout,
  erection: EffectiveErection,
  index: number,
  links: TankLinks | undefined,
): CourseRemoveCheck {
  const course = layout.courses[index];
  // The upper edge belongs to the next course: with y0 2400 and height 2400, an opening at 2400 is
  // inside and one at 4800 is not. An index without a course holds none.
  const isInCourse = (elevation: number) =>
    course !== undefined && elevation >= course.y0 && elevation < course.y0 + course.height;
  const keys = keysOfCourse(layout, index);
  const welds = keys.filter((key) => links?.bySeam.has(key)).length;
  const marks = keys.reduce((sum, key) => sum + (seamEntry(tank, key).marks?.length ?? 0), 0);

  const found: Record<CourseBlock, boolean> = {
    last: tank.courses.length <= 1,
    notPlanned: courseState(erection, index) !== 'planned',
    hasOpenings: tank.openings.some(({ zone, elevation }) => zone === 'shell' && isInCourse(elevation)),
    hasWelds: welds > 0,
    hasMarks: marks > 0,
  };
  // The blocks keep the order in which `found` lists them.
  const blocks = (Object.keys(found) as CourseBlock[]).filter((block) => found[block]);
  // Erection state, welds and marks can be overridden; the last course and openings cannot. It is
  // true as well when nothing blocks.
  return { blocks, welds, marks, forceable: !found.last && !found.hasOpenings };
}

/** Seams and segments that go with the course: also those to its neighbours, and those of patches in it. */
function keysOfCourse({ seams, segments }: TankLayout, index: number): string[] {
  // For index 1 these are the horizontal seams 0 and 1, so a seam between two courses counts for
  // the removal of either.
  const bounds = [tankKey.horizontal(index - 1), tankKey.horizontal(index)];
  const own = seams.filter(
    ({ key, kind, course }) => bounds.includes(key) || ((kind === 'V' || kind === 'P') && course === index),
  );
  // A segment has a key of its own beside that of its whole seam, so a weld on each of them counts
  // as two.
  return [...own, ...segments.filter(({ seam }) => bounds.includes(seam))].map(({ key }) => key);
}

export const courseBlockText = (block: CourseBlock, { welds, marks }: CourseRemoveCheck): Bilingual =>
  ({
    last: { tr: 'son kuşak kaldırılamaz', en: 'the last course cannot be removed' },
    notPlanned: {
      tr: 'kuşak "Planlandı" durumunda değil (montajda / kuruldu)',
      en: 'course is not "planned" (fit-up / erected)',
    },
    hasOpenings: {
      tr: 'kuşakta açıklık (manhol / nozul) var — önce açıklığı silin veya taşıyın',
      en: 'course has openings — delete or move them first',
    },
    hasWelds: { tr: `${welds} dikişine Weld Log kaynağı bağlı`, en: `${welds} seams have linked welds` },
    hasMarks: { tr: `${marks} elle / talep NDT işareti var`, en: `${marks} manual / request NDT marks` },
  })[block];
