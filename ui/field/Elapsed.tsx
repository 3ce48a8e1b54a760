import { formatDuration } from '#model/field/duration.ts';
import { elapsedMs, type PassTimer } from '#model/field/passTimer.ts';
import { useField } from '#ui/records/fieldStore.ts';

/** The instant at which a stopwatch is read. Only what shows a running one is drawn again at every tick. */
export const useNow = ({ startedAt }: PassTimer): number => useField(({ now }) => (startedAt === null ? 0 : now));

interface ElapsedProps {
  timer: PassTimer;
  tenths?: boolean;
}

/** The time on a stopwatch. */
export const Elapsed = ({ timer, tenths }: ElapsedProps) => formatDuration(elapsedMs(timer, useNow(timer)), tenths);
