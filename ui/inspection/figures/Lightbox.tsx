/*
 * Shows one figure of a list at a time in a modal, with buttons and keys to step through the list
 * and a switch between fitted and actual size. The place in the list and the size mode live in the
 * outer component; the inner one only measures and zooms what it is given. It is keyed by the
 * figure's id, so another id mounts a fresh stage with a new measurement.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Modal } from '#ui/kit/surfaces/Modal.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { captionOf, FigureBody } from './FigureBody.tsx';
import styles from './Lightbox.module.css';
import { TEXTS } from './texts.ts';

interface LightboxProps {
  ids: readonly string[];
  /** The place of the first one that is shown. */
  start: number;
  onClose(): void;
}

/** Figures as large as the window, one after the other. */
export function Lightbox({ ids, start, onClose }: LightboxProps) {
  const text = useTexts(TEXTS);
  const [place, setPlace] = useState(start);
  const [isFit, setFit] = useState(true);
  const id = ids[place] ?? '';
  const caption = captionOf(id, useLanguage());
  const several = ids.length > 1;

  function move(by: number) {
    // Adding the length keeps the remainder from going negative: of 3 figures, one step back from
    // place 0 gives (0 − 1 + 3) % 3 = 2, the last one. The callers step only when there are
    // several, so the length is never 0 here.
    setPlace((place + by + ids.length) % ids.length);
    setFit(true);
  }
  // The listener is added once, yet this reads the place and onClose of the latest render. A plain
  // closure would go on stepping from the first place.
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    // Undefined for other keys. Those, and the arrows when there is a single figure, pass on
    // untouched.
    const by = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    if (event.key === 'Escape') onClose();
    else if (by && several) move(by);
    else return;
    event.preventDefault();
    event.stopPropagation();
  });
  useEffect(() => {
    const hear = (event: KeyboardEvent) => onKey(event);
    addEventListener('keydown', hear, true); // before every other part of the page
    // The capture flag has to match the one used for adding, or the listener stays.
    return () => removeEventListener('keydown', hear, true);
  }, []);

  return (
    <Modal
      open
      aria-label={caption}
      className={styles.box}
      onClose={onClose}
      onClick={({ target, currentTarget }) => target === currentTarget && onClose()}
    >
      <header className={styles.bar}>
        <span className={styles.caption}>{caption}</span>
        {several && (
          <span className={styles.count}>
            {place + 1} / {ids.length}
          </span>
        )}
        <Button size={28} onClick={() => setFit(!isFit)}>
          {isFit ? text.actual : text.fit}
        </Button>
        <Btn icon={X} label={text.close} onClick={onClose} />
      </header>
      <Stage key={id} id={id} isFit={isFit} onSwitch={() => setFit(!isFit)} />
      {several && (
        <>
          <Btn icon={ChevronLeft} label={text.previous} className={styles.previous} onClick={() => move(-1)} />
          <Btn icon={ChevronRight} label={text.next} className={styles.next} onClick={() => move(1)} />
        </>
      )}
    </Modal>
  );
}

interface StageProps {
  id: string;
  /** Small enough to be seen as a whole. Else it has its own size, and scrolls. */
  isFit: boolean;
  onSwitch(): void;
}

function Stage({ id, isFit, onSwitch }: StageProps) {
  const text = useTexts(TEXTS);
  const stage = useRef<HTMLDivElement>(null);
  // Nothing calls adapt directly: a ResizeObserver also reports once after observe begins.
  // Registered in a layout effect, it does so before the first paint, and again when isFit
  // changes.
  useLayoutEffect(() => {
    const box = stage.current;
    const sheet = box?.firstElementChild;
    if (!box || !(sheet instanceof HTMLElement)) return;
    const adapt = () => {
      // Undo the last zoom first, so that the sheet is measured at its own size.
      sheet.style.zoom = '1';
      const { offsetWidth: width, offsetHeight: height } = sheet;
      // The tighter side decides, and 1 keeps small figures from being enlarged. A sheet of 1600 ×
      // 900 in a box of 800 × 600 gives min(1, 0.5, 0.67) = 0.5.
      const room = Math.min(1, box.clientWidth / width, box.clientHeight / height);
      sheet.style.zoom = String(isFit ? room : 1);
    };
    const resized = new ResizeObserver(adapt);
    resized.observe(box);
    return () => resized.disconnect();
  }, [isFit]);
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button above does the same for the keyboard
    // biome-ignore lint/a11y/noStaticElementInteractions: as above
    <div
      ref={stage}
      className={styles.stage}
      data-fit={isFit || undefined}
      title={isFit ? text.actual : text.fit}
      onClick={onSwitch}
    >
      <div className={styles.sheet}>
        <FigureBody id={id} />
      </div>
    </div>
  );
}
