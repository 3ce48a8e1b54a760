/*
 * Offers the next step of the erection as up to two buttons, one to finish a unit and one to start
 * a unit. stepsOf derives both from the model, doStep carries one out, and the changed model
 * brings the next pair. The start button carries the data-next-step mark by which EmptyMap finds
 * it to place the focus after the first tank is made.
 */
import { CheckCheck, Hammer } from 'lucide-react';
import { useRef } from 'react';
import { flushSync } from 'react-dom';
import { unitLabel } from '#model/tank/erection/erectionUnits.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { doStep } from '../acts/erectionActs.ts';
import { stepsOf } from '../state/tankFigures.ts';
import styles from './TankHead.module.css';
import { TEXTS } from './texts.ts';

interface ErectionStepsProps {
  model: TankRuleModel;
  size?: 32 | 28;
}

/** What can be done next to erect the tank: the unit in fit-up is finished, the one after it is begun. */
export function ErectionSteps({ model, size }: ErectionStepsProps) {
  const text = useTexts(TEXTS).erection;
  const language = useLanguage();
  const reason = useAccess('tank').reason('edit');
  const place = useRef<HTMLDivElement>(null);
  // Either may be missing, and its button with it. The start button is the primary one only when
  // there is nothing to finish.
  const { finish, start } = stepsOf(model);
  const nameOf = (unit: string) => ({ unit: unitLabel(model.t, unit, language) });

  function step(kind: 'finish' | 'start') {
    // React must have redrawn before the next check, otherwise the old button would still be there
    // and hold the focus. When a focused button is removed the focus falls to the body, and the
    // first remaining button takes it, if there is one.
    flushSync(() => doStep(kind));
    // The button may have gone with its step.
    if (document.activeElement === document.body) place.current?.querySelector('button')?.focus();
  }
  // Props common to both buttons. With a reason against editing, the tip is left out; spreading
  // false adds nothing.
  const act = (kind: 'finish' | 'start', tip: string) => ({
    size,
    reason,
    ...(!reason && tooltip(tip)),
    onClick: () => step(kind),
  });
  return (
    <div ref={place} className={styles.steps}>
      {finish && (
        <Button kind="primary" icon={CheckCheck} {...act('finish', text.finishTip)}>
          {text.finish(nameOf(finish.unit))}
        </Button>
      )}
      {start && (
        <Button data-next-step kind={finish ? 'default' : 'primary'} icon={Hammer} {...act('start', text.startTip)}>
          {text.start(nameOf(start.unit))}
        </Button>
      )}
    </div>
  );
}
