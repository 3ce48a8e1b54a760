import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { entered, Input } from '#ui/kit/entry/Input.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { focusAgain } from '../../drawing/focusAgain.ts';
import { commitEdit } from '../acts/editActs.ts';
import { type CodeEdit, showOnMap, useTankMap } from '../state/mapState.ts';
import styles from './CodeEditor.module.css';
import { TEXTS } from './texts.ts';

/** The code of a seam or plate, edited where it stands on the map. */
export function CodeEditor() {
  const edit = useTankMap((state) => state.edit);
  return edit && <Editor key={`${edit.kind} ${edit.key}`} edit={edit} />;
}

/** From the place of the code to the box around it, in px. */
const [LEFT, UP, WIDTH] = [60, 13, 130];

function Editor({ edit }: { edit: CodeEdit }) {
  const text = useTexts(TEXTS);
  const [code, setCode] = useState(edit.value);
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    let before: Element | null = null;
    // A dialog that a double click has opened and closed gives the focus back first.
    queueMicrotask(() => {
      before = document.activeElement;
      entered(field.current);
    });
    return () => {
      // The keyboard goes back to the map, unless a press has taken it elsewhere.
      if (document.activeElement === document.body) focusAgain(before);
    };
  }, []);

  const close = () => showOnMap({ edit: null });
  function onKeyDown(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing) return;
    event.stopPropagation();
    if (event.key === 'Enter') commitEdit(edit, code);
    if (event.key === 'Escape') close();
  }
  return (
    <div
      className={styles.editor}
      style={{ left: Math.max(0, Math.min(edit.x - LEFT, innerWidth - WIDTH)), top: edit.y - UP }}
    >
      <Input
        ref={field}
        size={28}
        aria-label={text.code}
        autoComplete="off"
        value={code}
        onChange={(event) => setCode(event.target.value)}
        onKeyDown={onKeyDown}
        // Whoever has only looked at the code leaves it to the numbering scheme.
        onBlur={() => (code === edit.value ? close() : commitEdit(edit, code))}
      />
    </div>
  );
}
