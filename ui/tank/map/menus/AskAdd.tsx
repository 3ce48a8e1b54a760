/*
 * Asks whether a seam should be added to the log, and shows as long as `askAdd` is set in the map
 * state. The question is keyed by the seam, so asking about another seam starts with the box
 * unticked. Cancelling only clears the state.
 */
import { useRef, useState } from 'react';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Ask } from '#ui/kit/surfaces/Ask.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { addToLog } from '../acts/weldActs.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import styles from './AskAdd.module.css';
import { TEXTS } from './texts.ts';

/** Whether a seam without a weld shall get one. */
export function AskAdd() {
  const asked = useTankMap((state) => state.askAdd);
  return asked && <Question key={asked.key} {...{ seam: asked.key, code: asked.code }} />;
}

function Question({ seam, code }: { seam: string; code: string }) {
  const text = useTexts(TEXTS).askAdd;
  const [noAsk, setNoAsk] = useState(false);
  const popup = useRef<HTMLDivElement>(null);
  const close = () => showOnMap({ askAdd: null });
  return (
    <Ask
      open
      ref={popup}
      title={text.title({ code })}
      ok={text.ok}
      cancel={text.cancel}
      initialFocus={() => popup.current?.querySelector<HTMLElement>('[type=submit]')}
      onOk={() => {
        // Closing first keeps this reset from wiping a state that the act may set itself. The tick
        // is not lost, since `noAsk` is held by this closure.
        close();
        addToLog(seam, noAsk);
      }}
      onClose={close}
    >
      <p className={styles.note}>{text.note}</p>
      <Check checked={noAsk} onChange={setNoAsk}>
        {text.never}
      </Check>
    </Ask>
  );
}
