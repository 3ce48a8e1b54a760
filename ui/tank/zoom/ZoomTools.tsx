/*
 * Draws three buttons that drive a `ZoomPan` handed in from outside. It keeps no state of its own:
 * a click calls `pan`, which moves the drawing itself.
 */
import { Maximize, Minus, Plus } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';
import type { ZoomPan } from './ZoomPan.ts';
import styles from './ZoomTools.module.css';

/**
 * Plus multiplies the scale by this and minus divides by it, so one click of each cancels out
 * unless an end of the zoom range was reached.
 */
const STEP = 1.4;

interface ZoomToolsProps {
  pan: ZoomPan;
  /** The tip of the button that shows the whole drawing, which then says in words what it does. */
  fitTip?: string | undefined;
}

export function ZoomTools({ pan, fitTip }: ZoomToolsProps) {
  const text = useTexts(TEXTS);
  // Wrapped so that `fit` runs on `pan`: passed bare, it would lose its `this`.
  const fit = () => pan.fit();
  return (
    <div className={styles.tools}>
      <Btn size={24} icon={Plus} label={text.zoomIn} onClick={() => pan.zoomBy(STEP)} />
      <Btn size={24} icon={Minus} label={text.zoomOut} onClick={() => pan.zoomBy(1 / STEP)} />
      {fitTip ? (
        <Button size={24} kind="quiet" icon={Maximize} {...tooltip(fitTip)} onClick={fit}>
          {text.fit}
        </Button>
      ) : (
        <Btn size={24} icon={Maximize} label={text.fit} onClick={fit} />
      )}
    </div>
  );
}
