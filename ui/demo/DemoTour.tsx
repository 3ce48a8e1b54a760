import { useEffect } from 'react';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './DemoTour.module.css';
import { useDemo } from './demoStore.ts';
import { TEXTS } from './texts.ts';
import { markStep, TOUR, type TourStep } from './tour.ts';

/** What the list and the button that opens it bear: a press anywhere else closes the list. */
export const TOUR_PARTS = { 'data-demo-tour': '' };

/** The steps through the example, under the strip. */
export function DemoTour() {
  const { tour } = useTexts(TEXTS);
  useEffect(closeBeside, []);
  return (
    <Panel ref={giveBack} role="dialog" raised title={tour.title} className={styles.tour} {...TOUR_PARTS}>
      <p className={styles.hint}>{tour.hint}</p>
      <ol className={styles.steps}>
        {TOUR.map((step, i) => (
          <Step key={step.id} step={step} number={i + 1} />
        ))}
      </ol>
    </Panel>
  );
}

function Step({ step, number }: { step: TourStep; number: number }) {
  const { tour } = useTexts(TEXTS);
  const language = useLanguage();
  const { tourDone, setTourOpen } = useDemo();
  function open() {
    markStep(step.id);
    setTourOpen(false);
    step.go();
  }
  return (
    <li className={styles.step}>
      <Check
        checked={tourDone.includes(step.id)}
        aria-label={`${tour.done}: ${step[language]}`}
        title={tour.done}
        onChange={(done) => markStep(step.id, done)}
      />
      <button type="button" className={styles.open} onClick={open}>
        <span className={styles.number}>{number}</span>
        {step[language]}
      </button>
    </li>
  );
}

/** When the list closes with the focus in it, the button that opened it has that again: Enter leads to the next step. */
function giveBack(list: HTMLElement | null): (() => void) | undefined {
  if (!list) return;
  return () => {
    if (list.contains(document.activeElement))
      document.querySelector<HTMLElement>('[data-demo-tour][aria-expanded]')?.focus();
  };
}

/** Escape does it too, before anything else hears of that. */
function closeBeside(): () => void {
  const stop = new AbortController();
  const options = { capture: true, signal: stop.signal };
  const close = () => useDemo.getState().setTourOpen(false);
  const press = ({ target }: Event) =>
    target instanceof Element && target.closest('[data-demo-tour]') === null && close();
  const key = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    close();
  };
  addEventListener('pointerdown', press, options);
  addEventListener('keydown', key, options);
  return () => stop.abort();
}
