/*
 * Draws the strip that shows while a demo runs, together with the tour list and the question
 * whether to end the demo. They share the demo store: the tour button flips `tourOpen`, the end
 * button only raises `confirmEnd`, and `endDemo` runs once that question is answered with yes.
 */
import { FolderOpen } from 'lucide-react';
import { useRef } from 'react';
import { createPortal } from 'react-dom';
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import { showFolder } from '#ui/feedback/showFolder.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Confirm } from '#ui/kit/surfaces/Confirm.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './DemoBanner.module.css';
import { DemoTour, TOUR_PARTS } from './DemoTour.tsx';
import { useDemo } from './demoStore.ts';
import { endDemo } from './switchDemo.ts';
import { TEXTS } from './texts.ts';
import { TOUR } from './tour.ts';

/** The strip above the application: it says that this is the demo, leads through it and out of it. */
export function DemoBanner() {
  const text = useTexts(TEXTS);
  const { busy, tourOpen, tourDone, setTourOpen, setConfirmEnd } = useDemo();
  // Drawn straight into the body, so the layout and clipping of whatever renders the banner do not
  // reach the strip.
  return createPortal(
    <>
      <section aria-label={text.strip.title} className={styles.strip}>
        <p className={styles.text} title={`${text.strip.title} ${text.strip.text}`}>
          <b>{text.strip.title}</b> {text.strip.text}
        </p>
        <Button size={24} aria-expanded={tourOpen} {...TOUR_PARTS} onClick={() => setTourOpen(!tourOpen)}>
          {text.tour.title}
          <span className={styles.count}>
            {tourDone.length}/{TOUR.length}
          </span>
        </Button>
        {hasBridge() && (
          <Button size={24} icon={FolderOpen} onClick={() => showFolder(api.data.openFolder('root'))}>
            {text.strip.folder}
          </Button>
        )}
        <Button size={24} disabled={busy} onClick={() => setConfirmEnd(true)}>
          {text.end.label}
        </Button>
      </section>
      {tourOpen && <DemoTour />}
      <EndQuestion />
    </>,
    document.body,
  );
}

/**
 * Mounted as long as the strip is, and shown by `confirmEnd`. `DemoStartButton` raises the same
 * flag, so its question is this one too.
 */
function EndQuestion() {
  const { end, cancel } = useTexts(TEXTS);
  const { confirmEnd, busy, setConfirmEnd } = useDemo();
  const box = useRef<HTMLDivElement>(null);
  return (
    <Confirm
      ref={box}
      role="alertdialog"
      firm={false}
      open={confirmEnd}
      title={end.title}
      text={end.text}
      ok={end.ok}
      cancel={cancel}
      danger
      busy={busy}
      initialFocus={() => box.current?.querySelector<HTMLElement>('footer > :last-child')}
      onAnswer={(agreed) => {
        // Not awaited: `endDemo` reports its own failure and then lowers `confirmEnd` along with
        // `busy`. While it runs, a refusal changes nothing, as the end is already under way.
        if (agreed) void endDemo();
        else if (!busy) setConfirmEnd(false);
      }}
    />
  );
}
