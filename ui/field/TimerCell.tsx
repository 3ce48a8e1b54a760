import { Flag, Pause, Play, RotateCcw, TriangleAlert } from 'lucide-react';
import { formatDuration } from '#model/field/duration.ts';
import { LONG_PASS_MS } from '#model/field/passFigures.ts';
import { elapsedMs, lapSplits, type PassTimer, type TimerAction } from '#model/field/passTimer.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useNow } from './Elapsed.tsx';
import { PASS_TEXTS } from './passTexts.ts';
import { TimeEntry } from './TimeEntry.tsx';
import styles from './TimerCell.module.css';
import { TEXTS } from './texts.ts';

interface TimerCellProps {
  timer: PassTimer;
  /** Names the pass. */
  label: string;
  onAction(action: TimerAction): void;
  /** A time was typed, in ms. */
  onSet(ms: number): void;
}

/** The stopwatch of a pass. */
export function TimerCell({ timer, label, onAction, onSet }: TimerCellProps) {
  const text = useTexts(PASS_TEXTS);
  const { stop } = useTexts(TEXTS);
  const elapsed = elapsedMs(timer, useNow(timer));
  const isLong = elapsed > LONG_PASS_MS;
  const isRunning = timer.startedAt !== null;
  const act = isRunning ? stop : text.start;
  return (
    <span data-long={isLong || undefined} className={styles.timer}>
      <Btn
        size={24}
        icon={isRunning ? Pause : Play}
        pressed={isRunning}
        data-stopwatch
        label={`${act} · ${label}`}
        {...tooltip(`${act} (${text.space})`)}
        onClick={() => onAction('toggle')}
      />
      <TimeEntry timer={timer} shown={formatDuration(elapsed)} onSet={onSet} />
      {isLong && (
        <span role="img" aria-label={text.longTimer} className={styles.long} {...tooltip(text.longTimer)}>
          <TriangleAlert size={12} strokeWidth={2} aria-hidden />
          {text.longTimerShort}
        </span>
      )}
      {timer.laps.length > 0 && (
        <span className={styles.laps} {...tooltip(`${text.laps}: ${splitsOf(timer)}`)}>
          {timer.laps.length}
        </span>
      )}
      <Btn
        size={24}
        icon={Flag}
        label={`${text.lap} · ${label}`}
        {...tooltip(text.lap)}
        disabled={elapsed === 0}
        onClick={() => onAction('lap')}
      />
      <Btn
        size={24}
        icon={RotateCcw}
        label={`${text.reset} · ${label}`}
        {...tooltip(text.reset)}
        disabled={elapsed === 0 && !isRunning}
        onClick={() => onAction('reset')}
      />
    </span>
  );
}

const splitsOf = (timer: PassTimer) =>
  lapSplits(timer)
    .map((split, at) => `${at + 1}) ${formatDuration(split)}`)
    .join('  ');
