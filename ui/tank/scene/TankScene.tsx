import { Box, Camera } from 'lucide-react';
import { useDeferredValue, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Empty } from '#ui/kit/states/Empty.tsx';
import stage from '#ui/stage3d/Stage3d.module.css';
import { useEngine } from '#ui/stage3d/useEngine.ts';
import { useTexts } from '#ui/text/texts.ts';
import { NO_FILTER } from '../drawing/inputs.ts';
import { SceneBar, type SceneLook } from './SceneBar.tsx';
import { SeamStop } from './SeamStop.tsx';
import { savePicture } from './savePicture.ts';
import type { Tank3DViewProps } from './Tank3DView.tsx';
import { TankEngine } from './TankEngine.ts';
import styles from './TankScene.module.css';
import { TEXTS } from './texts.ts';

const newEngine = (host: HTMLElement) => new TankEngine(host);

export function TankScene({ model, filter = NO_FILTER, height, onSeam, onDouble, onHover }: Tank3DViewProps) {
  const text = useTexts(TEXTS);
  const [look, setLook] = useState<SceneLook>({ cut: false, flats: true, codes: true });
  const picture = useRef<HTMLDivElement>(null);
  const engine = useEngine(picture, newEngine);
  // What is typed into a weld meanwhile doesn't wait for the scene.
  const shown = useDeferredValue(model);
  const { state, kind } = filter;
  useEffect(() => {
    if (engine) engine.host = { onSeam, onDouble, onHover };
  });
  useLayoutEffect(() => engine?.show(shown, { state, kind }), [engine, shown, state, kind]);
  useLayoutEffect(() => engine?.cut(look.cut), [engine, look.cut]);
  useLayoutEffect(() => engine?.showBottom(look.flats), [engine, look.flats]);
  useLayoutEffect(() => engine?.showLabels(look.codes), [engine, look.codes]);
  return (
    <div className={styles.view} style={{ height }}>
      <div ref={picture} className={stage.picture} />
      {engine && <SeamStop engine={engine} onSeam={onSeam} onHover={onHover} />}
      {engine === null && <Empty icon={Box} text={text.noWebgl} className={styles.empty} />}
      <SceneBar
        look={look}
        onLook={setLook}
        onView={(name) => engine?.preset(name)}
        onFit={() => engine?.fit()}
        onSave={() => engine && void savePicture(engine.picture(), model.t.tag)}
      />
      <p className={styles.note}>
        <Camera size={14} strokeWidth={1.75} aria-hidden />
        {text.note}
      </p>
    </div>
  );
}
