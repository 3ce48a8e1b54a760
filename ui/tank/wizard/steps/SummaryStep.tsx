/*
 * Shows what the entered tank adds up to: counts of courses, plates, seams and segments, a warning
 * about data that the new layout has no place for, and the layout's issues or an all-clear. The
 * figures and both decisions rest on one layout, made from a deferred copy of the tank. The step
 * reads the tank and does not edit it.
 */
import { useDeferredValue, useMemo } from 'react';
import { wholeText } from '#model/rounding.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import type { TankDrawing, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lostData } from '../definition/lostData.ts';
import { IssueList } from '../parts/IssueList.tsx';
import shared from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import styles from './SummaryStep.module.css';
import { SUMMARY } from './texts.ts';

const inView = (things: readonly { view: TankDrawing }[], view: TankDrawing): number =>
  things.filter((thing) => thing.view === view).length;

/** What the tank will consist of, and what speaks against it. */
export function SummaryStep({ tank, opened }: StepProps) {
  const text = useTexts(SUMMARY);
  // React may first render with the previous tank and catch up afterwards, so computing the layout
  // holds up urgent updates less.
  const shown = useDeferredValue(tank);
  const layout = layoutOf(shown);
  // Without an opened tank there is nothing to compare with; lost is then falsy and the note is
  // skipped.
  const lost = useMemo(() => opened && lostData(shown, opened, layout), [shown, opened, layout]);
  return (
    <>
      <Figures layout={layout} />
      {lost && lost.links + lost.plates > 0 && <Note tone="wait">{text.lost(lost)}</Note>}
      {layout.issues.length > 0 ? <IssueList tall tank={tank} /> : <Note tone="ok">{text.sound}</Note>}
      <p className={shared.note}>{text.note}</p>
    </>
  );
}

function Figures({ layout }: { layout: TankLayout }) {
  const text = useTexts(SUMMARY);
  const language = useLanguage();
  const { courses, plates, seams, segments, shellHeight } = layout;
  // Shell plates are counted by zone, the bottom plates below by the view they are drawn in.
  const shell = plates.filter(({ zone }) => zone === 'shell').length;
  const closing = plates.filter(({ closure }) => closure).length;
  return (
    <ul className={styles.figures}>
      <li>
        <b>{courses.length}</b> {text.courses} · H <b>{wholeText(shellHeight, language)}</b> mm
      </li>
      <li>
        <b>{shell}</b> {text.shellPlates} (<b>{closing}</b> {text.closure})
      </li>
      <li>
        <b>{inView(seams, 'shell')}</b> {text.shellSeams} · <b>{segments.length}</b> {text.segments}
      </li>
      <li>
        <b>{inView(plates, 'bottom')}</b> {text.bottomPlates} · <b>{inView(seams, 'bottom')}</b> {text.bottomSeams}
      </li>
    </ul>
  );
}
