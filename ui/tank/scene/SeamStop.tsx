import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTexts } from '#ui/text/texts.ts';
import type { SeamTube } from './pick.ts';
import type { PicturePoint } from './stops.ts';
import type { SceneHost, TankEngine } from './TankEngine.ts';
import styles from './TankScene.module.css';
import { TEXTS } from './texts.ts';

const STEPS: Readonly<Record<string, PicturePoint>> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: 1 },
  ArrowDown: { x: 0, y: -1 },
};
/** So many times nearer, or farther away. */
const ZOOM: Readonly<Record<string, number>> = { '+': 1 / 1.25, '-': 1.25 };
/** What a key turns the tank by, in pixels of the pointer. */
const TURN = 50;

interface SeamStopProps extends Omit<SceneHost, 'onDouble'> {
  engine: TankEngine;
}

/**
 * The scene is one stop of the Tab key. The arrow keys go from seam to seam; with Shift, or where none is left in sight, they
 * turn the tank. + and − bring it nearer and take it away.
 */
export function SeamStop({ engine, onSeam, onHover }: SeamStopProps) {
  const text = useTexts(TEXTS);
  const [seam, setSeam] = useState<SeamTube>();
  const button = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    function place() {
      const { x = 0, y = 0 } = (seam && engine.pointOf(seam.label)) ?? {};
      if (button.current) Object.assign(button.current.style, { left: `${50 * (1 + x)}%`, top: `${50 * (1 - y)}%` });
    }
    place();
    engine.drawn = place;
    return () => {
      engine.drawn = () => {};
    };
  }, [engine, seam]);

  function goTo(next: SeamTube) {
    flushSync(() => setSeam(next));
    button.current?.focus({ preventScroll: true });
  }

  function focus({ target }: FocusEvent) {
    const isSeen = seam && engine.pointOf(seam.label);
    const next = isSeen ? undefined : engine.nextSeam();
    if (next) return goTo(next);
    if (!seam || !target.matches(':focus-visible')) return undefined;
    const { right: x, top, height } = target.getBoundingClientRect();
    return onHover(seam.key, { x, y: top + height / 2, side: 'right', in3d: true });
  }

  function press(event: KeyboardEvent) {
    const { key, shiftKey, ctrlKey, altKey, metaKey } = event;
    const [step, times] = [STEPS[key], ZOOM[key]];
    if (ctrlKey || altKey || metaKey || !(step || times)) return;
    event.preventDefault();
    event.stopPropagation();
    const next = step && !shiftKey ? engine.nextSeam(seam, step) : undefined;
    if (next) return goTo(next);
    onHover(null); // its card would stay behind
    if (step) engine.turn(-TURN * step.x, TURN * step.y);
    else if (times) engine.zoom(times, seam?.label);
  }
  return (
    <button
      key={seam?.key}
      ref={button}
      type="button"
      aria-label={seam?.code ?? text.label}
      className={styles.stop}
      onClick={() => seam && onSeam(seam.key, true)}
      onKeyDown={press}
      onFocus={focus}
      onBlur={() => onHover(null)}
    />
  );
}
