import type { RulePlan } from '#model/tank/marks/plannedMark.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import { courseUnit } from '#model/tank/record/keys.ts';
import type { TankViewInputs } from './inputs.ts';

const NO_PLAN: RulePlan = {
  marks: [],
  asked: [],
  bySeam: new Map(),
  linked: new Map(),
  pending: [],
  summary: [],
};

type Extras = Pick<TankViewInputs, 'active' | 'er' | 'plan' | 'st' | 'conflicts' | 'showMarks'>;

/** What makes a drawing a mere picture of a tank that nobody has begun to build: the shell stands, nothing is welded. */
export const previewExtras = ({ seams, courses }: TankLayout): Extras => ({
  active: new Set(seams.map(({ key }) => key)),
  er: new Map(courses.map(({ phys }) => [courseUnit(phys), { state: 'erected' }])),
  plan: NO_PLAN,
  st: new Map(),
  conflicts: new Set(),
  showMarks: false,
});
