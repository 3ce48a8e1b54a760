// What is known of a pass. What it only took over from another one is no measurement.
import { type FieldPass, inherits, isTyped, type PassTextKey } from './fieldPass.ts';
import type { FieldSession } from './fieldSession.ts';

export const passNotStarted = ({ done, timer }: FieldPass): boolean =>
  !done && timer.startedAt === null && timer.accumulatedMs === 0;

const MEASURED = ['travel', 'lengthMm', 'arcEnergyJ', 'arcPowerW', 'note'] as const;
const SET_AT_THE_ARC = ['current', 'voltage', 'wireSpeed', 'preheat', 'interpass'] as const;

const isOwn = (pass: FieldPass) => (key: PassTextKey) => isTyped(pass[key]) && !inherits(pass, key);

/** Whether it was welded, as far as anything tells. */
const isWelded = (pass: FieldPass): boolean => !passNotStarted(pass) || MEASURED.some(isOwn(pass));

/** Whether anything is known of this very pass. What only repeats a given pass before it doesn't count. */
export const passHasOwnData = (pass: FieldPass, previous?: FieldPass): boolean =>
  isWelded(pass) || SET_AT_THE_ARC.filter(isOwn(pass)).some((key) => pass[key] !== previous?.[key]);

/** The pass without the values at the arc that it has only inherited, as long as nobody has welded it. */
export function withoutInherited(pass: FieldPass): FieldPass {
  const taken = isWelded(pass) ? [] : SET_AT_THE_ARC.filter((key) => inherits(pass, key));
  return taken.length === 0 ? pass : { ...pass, ...Object.fromEntries(taken.map((key) => [key, ''])) };
}

/**
 * The test as it is signed for. Once welding has begun, it ends with the last pass that something is known of. Until then
 * it is a plan, which goes to the arc whole.
 */
export function recordedSession(session: FieldSession): FieldSession {
  const { passes } = session;
  if (passes.every(passNotStarted)) return session;
  const last = passes.findLastIndex((pass) => passHasOwnData(pass));
  return { ...session, passes: passes.slice(0, last + 1).map(withoutInherited) };
}
