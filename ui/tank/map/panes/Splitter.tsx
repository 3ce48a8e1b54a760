/*
 * Lets the user set the height of the shell by pointer or keyboard. Both ways write shellHUser in
 * the map state, held between the limits of SHELL_HEIGHTS, while Enter or a double click sets it
 * to null, so that no height of the user's own remains. A drag writes to the store directly as it
 * moves and calls arrange just once, at its end.
 */
import type { KeyboardEvent } from 'react';
import { clamp } from '#model/geometry/geometry.ts';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { followDrag } from '#ui/stage/dragGesture.ts';
import { useTexts } from '#ui/text/texts.ts';
import { arrange, SHELL_HEIGHTS, useTankMap } from '../state/mapState.ts';
import styles from './MapPanes.module.css';
import { TEXTS } from './texts.ts';

/** The step of each press of an arrow key (px). */
const STEP = 20;
const allowed = (height: number) => clamp(height, SHELL_HEIGHTS.min, SHELL_HEIGHTS.max);

/** Parts the shell from the plans below it. `height`: of the shell (px). */
export function Splitter({ height }: { height: number }) {
  const text = useTexts(TEXTS);
  function onKeyDown(event: KeyboardEvent) {
    // Other keys give undefined; of those only Enter goes on, and resets the height. From 300,
    // ArrowDown asks for 300 + 20 = 320, before the limits apply.
    const by = { ArrowUp: -STEP, ArrowDown: STEP }[event.key];
    if (by === undefined && event.key !== 'Enter') return;
    event.preventDefault();
    event.stopPropagation();
    arrange({ shellHUser: by === undefined ? null : allowed(height + by) });
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a ruler can't be moved
    <div
      role="separator"
      tabIndex={0}
      aria-label={text.splitter}
      aria-orientation="horizontal"
      aria-valuenow={Math.round(height)}
      aria-valuemin={SHELL_HEIGHTS.min}
      aria-valuemax={SHELL_HEIGHTS.max}
      className={styles.splitter}
      {...tooltip(text.splitter)}
      onPointerDown={(press) => {
        // May be null; a cancelled drag puts exactly this back.
        const before = useTankMap.getState().shellHUser;
        // Height and pointer are both those of the press, so moves don't add up: pressed at 400
        // with height 300, a pointer at 450 asks for 350, whatever came between.
        const heightAt = ({ clientY }: PointerEvent) => allowed(height + clientY - press.clientY);
        followDrag(press, {
          move: (event) => useTankMap.setState({ shellHUser: heightAt(event) }),
          end: (event) => arrange({ shellHUser: heightAt(event) }),
          cancel: () => useTankMap.setState({ shellHUser: before }),
        });
      }}
      onDoubleClick={() => arrange({ shellHUser: null })}
      onKeyDown={onKeyDown}
    />
  );
}
