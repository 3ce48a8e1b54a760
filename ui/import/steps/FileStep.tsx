/*
 * Offers the two ways to hand over a file, a drop zone and a button, with a few tips on what an
 * import does. Both ways end in `pick`, which passes one file to `onPick`. No state is kept here:
 * how the reading goes is shown from `isReading`, `loaded` and `error`.
 */
import { FolderOpen } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { DropZone } from '#ui/kit/entry/DropZone.tsx';
import { chooseFiles } from '#ui/kit/entry/files.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { IMPORT_ACCEPT } from '../importFile.ts';
import { TEXTS } from '../texts.ts';
import { withoutUndo } from '../undoPromise.ts';
import styles from './FileStep.module.css';

interface FileStepProps {
  /** What the file lists. */
  what: string;
  /**
   * While this is set the button is disabled, the zone shows its busy text and the name of the
   * open file is hidden.
   */
  isReading: boolean;
  /** The name of the file that is open. */
  loaded: string | undefined;
  error: string | undefined;
  intro: ReactNode;
  undoes: boolean;
  onPick(file: File): void;
}

export function FileStep({ what, isReading, loaded, error, intro, undoes, onPick }: FileStepProps) {
  const text = useTexts(TEXTS).file;
  // Takes the first file and ignores the rest; an empty list does nothing. It serves `onRefuse` as
  // well, so a file that the zone refuses still reaches `onPick`.
  const pick = ([file]: readonly File[]) => file && onPick(file);
  // Pairs of title and explanation. The titles are the React keys, so they must differ. Without
  // undo, the last explanation goes through `withoutUndo` first.
  const tips = [
    [text.tips.found, text.tips.foundMore],
    [text.tips.drag, text.tips.dragMore],
    [text.tips.same, undoes ? text.tips.sameMore : withoutUndo(text.tips.sameMore)],
  ];
  return (
    <div className={styles.step}>
      {/* What a file is its first bytes tell, whatever its name ends in. */}
      <DropZone
        data-drop-place
        tabIndex={-1}
        className={styles.zone}
        label={text.drop({ what })}
        hint={text.kinds}
        accept={IMPORT_ACCEPT}
        busy={isReading ? text.reading : undefined}
        onPick={pick}
        onRefuse={pick}
      />
      <div className={styles.choice}>
        <Button
          data-first
          kind={loaded ? 'default' : 'primary'}
          icon={FolderOpen}
          disabled={isReading}
          onClick={async () => pick(await chooseFiles(IMPORT_ACCEPT))}
        >
          {text.choose}
        </Button>
        {loaded && !isReading && (
          <span className={styles.loaded}>
            {text.loaded} <b>{loaded}</b>
          </span>
        )}
      </div>
      {error && (
        <Note role="alert" tone="bad">
          {error}
        </Note>
      )}
      <ol className={styles.tips}>
        {tips.map(([title, more]) => (
          <li key={title}>
            <b>{title}</b>
            <p>{more}</p>
          </li>
        ))}
      </ol>
      {intro && <div className={styles.intro}>{intro}</div>}
    </div>
  );
}
