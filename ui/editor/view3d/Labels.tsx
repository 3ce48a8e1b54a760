import { memo, useLayoutEffect, useMemo, useRef } from 'react';
import { overlayItems } from '#model/scene3d/overlayItems.ts';
import { useStore } from '#ui/drawing/store.ts';
import type { Engine } from './Engine.ts';
import styles from './Labels.module.css';
import { placeLabels } from './placeLabels.ts';

/** More than these are out of sight while the model moves: they would take several times as long as the model. */
const MOST_MOVING = 100;
/** When a model that no pointer holds is taken to rest (ms). */
const REST = 150;

/** The drawing's dimensions and weld symbols over its 3D picture. They follow it without being rendered again. */
export const Labels = memo(function Labels({ engine, depth }: { engine: Engine; depth: number }) {
  const doc = useStore((state) => state.doc);
  const view = useStore((state) => state.lastEditView);
  const items = useMemo(() => overlayItems(doc, view), [doc, view]);
  const layer = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    let rest: ReturnType<typeof setTimeout> | undefined;
    engine.drawn = (camera, isHeld) => {
      const labels = layer.current;
      if (!labels) return;
      const place = () => {
        labels.style.contentVisibility = 'visible';
        placeLabels(labels, items, depth, camera);
      };
      if (items.length <= MOST_MOVING) return place();
      labels.style.contentVisibility = 'hidden';
      clearTimeout(rest);
      if (!isHeld) rest = setTimeout(place, REST);
    };
    engine.requestFrame();
    return () => {
      engine.drawn = () => {};
      clearTimeout(rest);
    };
  }, [engine, items, depth]);
  return (
    <div ref={layer} className={styles.layer}>
      {items.map(({ id, kind, text }) => (
        <span key={id} data-kind={kind} className={styles.label}>
          {text}
        </span>
      ))}
    </div>
  );
});
