import { useRef, useState } from 'react';
import { formatDuration, parseDuration } from '#model/field/duration.ts';
import type { PassTimer } from '#model/field/passTimer.ts';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { entered, Input } from '#ui/kit/entry/Input.tsx';
import { useDraft } from '#ui/kit/entry/useDraft.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PASS_TEXTS } from './passTexts.ts';
import styles from './TimerCell.module.css';

interface TimeEntryProps {
  timer: PassTimer;
  /** What it says. */
  shown: string;
  /** A time was typed, in ms. */
  onSet(ms: number): void;
}

/** A stopwatch's time, which a press opens for typing. It runs on meanwhile, and a text that nobody edited sets nothing. */
export function TimeEntry({ timer, shown, onSet }: TimeEntryProps) {
  const text = useTexts(PASS_TEXTS);
  const button = useRef<HTMLButtonElement>(null);
  const [opened, setOpened] = useState<string>();

  function take(typed: string) {
    const ms = parseDuration(typed);
    if (ms !== null && formatDuration(ms) !== shown) onSet(ms);
  }
  return (
    <span className={styles.time}>
      <button
        ref={button}
        type="button"
        aria-live={timer.startedAt === null ? 'polite' : 'off'}
        {...tooltip(timer.manual ? `${text.manualTime} · ${text.editTime}` : text.editTime)}
        onClick={() => setOpened(shown)}
      >
        {shown}
        {timer.manual && '*'}
      </button>
      {opened !== undefined && (
        <TimeBox
          opened={opened}
          onCommit={take}
          onLeave={() => setOpened(undefined)}
          onKeyDone={() => button.current?.focus()}
        />
      )}
    </span>
  );
}

interface TimeBoxProps {
  /** The time as it read when it was pressed. */
  opened: string;
  onCommit(typed: string): void;
  onLeave(): void;
  /** Enter or Escape has ended the typing. */
  onKeyDone(): void;
}

function TimeBox({ opened, onCommit, onLeave, onKeyDone }: TimeBoxProps) {
  const text = useTexts(PASS_TEXTS);
  const isDuration = (typed: string) => parseDuration(typed) !== null;
  const draft = useDraft({ shown: opened, leaves: true, valid: isDuration, commit: onCommit });
  return (
    <Input
      bare
      size={24}
      ref={entered}
      aria-label={text.editTime}
      value={draft.text}
      invalid={draft.invalid}
      onChange={({ target }) => draft.type(target.value)}
      onBlur={(event) => {
        draft.handlers.onBlur(event);
        onLeave();
      }}
      onKeyDown={(event) => {
        draft.handlers.onKeyDown(event);
        if (event.key !== 'Enter' && event.key !== 'Escape') return;
        event.preventDefault(); // or Enter presses the button that now has the keyboard
        onKeyDone();
      }}
    />
  );
}
