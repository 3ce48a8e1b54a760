import { memo, useLayoutEffect, useMemo, useRef } from 'react';
import { overlayItems } from '../../../model/scene3d/overlayItems.ts';
import { useStore } from '../store.ts';
import type { Engine } from './Engine.ts';
import styles from './Labels.module.css';
import { placeLabels } from './placeLabels.ts';

/** The drawing's dimensions and weld symbols over its 3D picture. They follow it without being rendered again. */
export const Labels = memo(function Labels({ engine, depth }: { engine: Engine; depth: number }) {
  const doc = useStore((state) => state.doc);
  const view = useStore((state) => state.lastEditView);
  const items = useMemo(() => overlayItems(doc, view), [doc, view]);
  const layer = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    engine.drawn = (camera) => layer.current && placeLabels(layer.current, items, depth, camera);
    engine.requestFrame();
    return () => {
      engine.drawn = () => {};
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
