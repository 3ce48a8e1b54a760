import { CircleStop, Timer } from 'lucide-react';
import { useMemo } from 'react';
import { Bar } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useField } from '#ui/records/fieldStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Elapsed } from './Elapsed.tsx';
import { Pulse } from './Pulse.tsx';
import styles from './TimerPanel.module.css';
import { TEXTS } from './texts.ts';

/** Every stopwatch that runs, of whichever test. */
export function TimerPanel() {
  const text = useTexts(TEXTS);
  const sessions = useField((state) => state.sessions);
  const activeId = useField((state) => state.activeId);
  const { setActive, timer: act } = useField.getState();
  const running = useMemo(
    () =>
      sessions.flatMap(({ id, title, passes }) =>
        passes
          .filter(({ timer }) => timer.startedAt !== null)
          .map(({ number, timer }) => ({ id, title, number, timer })),
      ),
    [sessions],
  );
  return (
    <Bar label={text.timers} className={styles.panel}>
      <Timer size={16} strokeWidth={1.75} aria-hidden data-running={running.length > 0 || undefined} />
      {running.length === 0 && text.noTimers}
      {running.map(({ id, title, number, timer }) => {
        const [name, pass] = [title || text.untitled, text.passN({ n: number })];
        return (
          <span key={`${id} ${number}`} data-current={id === activeId || undefined} className={styles.chip}>
            <Button kind="quiet" size={24} onClick={() => setActive(id)}>
              <Pulse />
              <b>{name}</b> {pass}
              <span className={styles.time}>
                <Elapsed timer={timer} />
              </span>
            </Button>
            <Btn
              size={24}
              icon={CircleStop}
              label={`${text.stop} · ${name} · ${pass}`}
              {...tooltip(text.stop)}
              onClick={() => act(id, number, 'stop')}
            />
          </span>
        );
      })}
      {running.length > 1 && (
        <Button
          size={24}
          onClick={() => {
            for (const { id, number } of running) act(id, number, 'stop');
          }}
        >
          {text.stopAll}
        </Button>
      )}
    </Bar>
  );
}
