/*
 * Warns when a code stands for more than one element of the tank, and offers a button for each
 * element that leads to it on the map. The conflicts are found anew from the layout at each render
 * and spread into one flat list of keys, of which useSome supplies the part to be drawn as the
 * note is scrolled.
 */
import { findConflicts } from '#model/tank/links/codeConflicts.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { oneStop } from '#ui/kit/actions/oneStop.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useSome } from '../../look/useSome.ts';
import { seamOf } from '../state/lookups.ts';
import { goto } from '../state/mapState.ts';
import styles from './CodeClashes.module.css';
import { TEXTS } from './texts.ts';

/** Codes that two seams or two plates share. */
export function CodeClashes({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).clash;
  const language = useLanguage();
  const conflicts = findConflicts(model.layout);
  // Two elements that share V1-03 become "V1-03 #1" and "V1-03 #2". The hook stands before the
  // early return because React needs the same hooks in each render.
  const { some, onScroll } = useSome(
    conflicts.flatMap(({ code, keys }) => keys.map((key, at) => ({ key, name: `${code} #${at + 1}` }))),
  );
  if (conflicts.length === 0) return null;

  function placeOf(key: string): string {
    // The keys may belong to seams or plates; a key with no seam is taken for a plate.
    const seam = seamOf(model, key);
    if (!seam) return text.plate;
    const { kind, course = 0 } = seam;
    // Seams of kind V and H are told apart by their course. For other kinds the kind itself is the
    // place, and the course, 0 if absent, is not used.
    return kind === 'V' || kind === 'H' ? courseLabel(model.t, course, language) : kind;
  }
  return (
    <Note
      ref={oneStop}
      role="alert"
      tone="bad"
      lead={text.lead({ count: conflicts.length })}
      className={styles.clashes}
      onScroll={onScroll}
    >
      {some.map(({ key, name }) => (
        <Button key={key} size={24} title={text.show} className={styles.code} onClick={() => goto(key)}>
          {name} · {placeOf(key)}
        </Button>
      ))}
      <small className={styles.note}>{text.note}</small>
    </Note>
  );
}
