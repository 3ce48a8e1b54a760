// A tank is erected in units: the annular ring, the bottom, each course and the roof.
import type { Bilingual, Language } from '#model/language.ts';
import type { LayoutSeam, PlateZone } from '../plates/tankLayout.ts';
import { buildSequence, courseLabel } from '../record/courseNumbers.ts';
import { courseUnit, unitCourse } from '../record/keys.ts';
import type { ErectionState } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

export const ERECTION_LABEL: Readonly<Record<ErectionState, Bilingual>> = {
  planned: { tr: 'Planlandı', en: 'Planned' },
  fitup: { tr: 'Montajda', en: 'Fit-up' },
  erected: { tr: 'Kuruldu', en: 'Erected' },
};

const RANK: Readonly<Record<ErectionState, number>> = { planned: 0, fitup: 1, erected: 2 };
export const atLeast = (state: ErectionState = 'planned', least: ErectionState): boolean => RANK[state] >= RANK[least];

export function unitLabel(tank: TankDefinition, unit: string, lang: Language): string {
  const isTurkish = lang === 'tr';
  const course = unitCourse(unit);
  if (course !== undefined) return courseLabel(tank, course, lang);
  if (unit === 'annular') return 'Annular';
  if (unit === 'bottom') return isTurkish ? 'Taban' : 'Bottom';
  return isTurkish ? 'Çatı' : 'Roof';
}

const hasFullBottom = ({ bottom }: TankDefinition) => bottom.mode === 'fullLayout';

/** All units in the order in which they are erected. A jacked shell gets its roof as soon as the top course stands. */
export function erectionSequence(tank: TankDefinition): string[] {
  const courses = buildSequence(tank).map(courseUnit);
  if (tank.roof) courses.splice(tank.build === 'jacking' ? 1 : courses.length, 0, 'roof');
  return ['annular', ...(hasFullBottom(tank) ? ['bottom'] : []), ...courses];
}

/** To which a plate of the bottom or the roof belongs. */
export const plateUnit = (tank: TankDefinition, zone: PlateZone): string =>
  zone === 'annular' || zone === 'roof' ? zone : hasFullBottom(tank) ? 'bottom' : 'annular';

/** What the seam joins. */
export function seamUnits(tank: TankDefinition, { kind, course = 0, view }: LayoutSeam): readonly string[] {
  const own = courseUnit(course);
  const bottom = hasFullBottom(tank) ? 'bottom' : 'annular';
  switch (kind) {
    case 'V':
    case 'P':
      return [own];
    case 'H':
      return [own, courseUnit(course + 1)];
    case 'A':
      return ['annular'];
    case 'AB':
      return hasFullBottom(tank) ? ['annular', 'bottom'] : ['annular'];
    case 'B':
    case 'SK':
      return ['bottom'];
    case 'SB':
      return [courseUnit(0), 'annular'];
    case 'R':
      return ['roof'];
    case 'RS':
      return ['roof', courseUnit(tank.courses.length - 1)];
    case 'BP':
      return [bottom];
    case 'N':
      return [view === 'shell' ? own : view === 'roof' ? 'roof' : bottom];
  }
}
