/*
 * Lists the editions behind a standard's limits and marks those with a newer one. A single newer
 * edition gives the whole block the waiting tone and, unless compact, adds the advice at its end.
 */
import { EDITIONS, EDITIONS_CHECKED } from '#model/inspection/editions.ts';
import tones from '#ui/kit/tone.module.css';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './EditionNote.module.css';
import { EDITION_TEXTS } from './texts.ts';

interface EditionNoteProps {
  standardId: string;
  compact?: boolean;
}

/** Which editions the limits of a standard follow, and whether newer ones are out. */
export function EditionNote({ standardId, compact }: EditionNoteProps) {
  const text = useTexts(EDITION_TEXTS);
  const language = useLanguage();
  // An unknown standard yields an empty list and nothing is drawn. The hooks stand above that
  // return because React needs them called on every drawing.
  const editions = EDITIONS[standardId] ?? [];
  if (editions.length === 0) return null;
  const isOld = editions.some(({ newer }) => newer);
  // A newer entry without latest is shown as withdrawn. The Turkish words for a reapproval inside
  // latest are swapped for the text of the current language.
  return (
    <div className={`${tones[isOld ? 'wait' : 'ok']} ${styles.editions}`}>
      {editions.map(({ code, used, latest, newer, source, note }) => (
        <p key={code} title={text.source({ link: source })}>
          <b>{code}</b> {text.used({ edition: used })}
          {newer ? (
            <>
              {' → '}
              <b className={styles.newer}>
                {latest ? text.latest({ edition: latest.replace('yeniden onay', text.reapproved) }) : text.withdrawn}
              </b>
            </>
          ) : (
            ` · ${text.current} ✓`
          )}
          {!compact && note && <small>{note[language]}</small>}
        </p>
      ))}
      {!compact && isOld && <small>{text.newer({ date: EDITIONS_CHECKED })}</small>}
    </div>
  );
}
