// The stopwatch of a pass. Only the start of a run is kept, so one left running goes on while the application is closed.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { record } from '#model/record.ts';

export interface PassTimer {
  /** The instant of the last start (ms since 1970) while it runs. */
  startedAt: number | null;
  /** Counted up to the last stop, in ms. */
  accumulatedMs: number;
  /** The elapsed time at each mark, in ms. */
  laps: number[];
  /** The time was typed. */
  manual?: true;
}

const timer = record({
  startedAt: (stored) => (isFiniteNumber(stored) ? stored : null),
  accumulatedMs: (stored) => (isFiniteNumber(stored) ? Math.max(0, stored) : 0),
  laps: (stored) => (Array.isArray(stored) ? stored.filter((lap) => isFiniteNumber(lap) && lap >= 0) : []),
  manual: (stored) => (stored === true ? true : undefined),
});
export const normalizeTimer = (stored: unknown): PassTimer => timer(isRecord(stored) ? stored : {}) as PassTimer;
export const newTimer = (): PassTimer => ({ startedAt: null, accumulatedMs: 0, laps: [] });

export const elapsedMs = ({ startedAt, accumulatedMs }: PassTimer, now: number): number =>
  Math.max(0, accumulatedMs) + (startedAt === null ? 0 : Math.max(0, now - startedAt));

export const startTimer = (timer: PassTimer, now: number): PassTimer =>
  timer.startedAt === null ? { ...timer, startedAt: now } : timer;

export const stopTimer = (timer: PassTimer, now: number): PassTimer =>
  timer.startedAt === null ? timer : { ...timer, accumulatedMs: elapsedMs(timer, now), startedAt: null };

/** A mark at the elapsed time. There is one for each time at most. */
export function lapTimer(timer: PassTimer, now: number): PassTimer {
  const elapsed = elapsedMs(timer, now);
  return elapsed <= 0 || elapsed === timer.laps.at(-1) ? timer : { ...timer, laps: [...timer.laps, elapsed] };
}

export type TimerAction = 'start' | 'stop' | 'toggle' | 'lap' | 'reset';

export function timerAction(timer: PassTimer, action: TimerAction, now: number): PassTimer {
  if (action === 'reset') return newTimer();
  if (action === 'lap') return lapTimer(timer, now);
  const starts = action === 'start' || (action === 'toggle' && timer.startedAt === null);
  return starts ? startTimer(timer, now) : stopTimer(timer, now);
}

/** The time as somebody typed it. */
export function setTimerValue({ laps }: PassTimer, ms: number): PassTimer {
  const accumulatedMs = Math.max(0, Math.round(ms));
  return { startedAt: null, accumulatedMs, laps: laps.filter((lap) => lap <= accumulatedMs), manual: true };
}

/** How long each lap took. */
export const lapSplits = ({ laps }: PassTimer): number[] => laps.map((lap, at) => lap - (laps[at - 1] ?? 0));
