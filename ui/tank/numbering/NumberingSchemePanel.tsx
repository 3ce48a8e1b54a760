import { useState } from 'react';
import type { NumberingScheme } from '#model/tank/record/scheme.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './NumberingSchemePanel.module.css';
import { SchemeChange } from './SchemeChange.tsx';
import { BY_COURSE, SchemeFields } from './SchemeFields.tsx';
import { TEXTS } from './texts.ts';

/** Gives the tank that the view shows another scheme, after a look at what that changes. */
export const NumberingSchemePanel = ({ project }: { project: TankView }) => (
  // The key: what is being worked out is for this tank.
  <Panel key={`${project.id} ${project.tank.id}`} project={project} />
);

function Panel({ project }: { project: TankView }) {
  const text = useTexts(TEXTS).change;
  const { scheme: stored } = project.tank;
  /** What is being worked out. Once the tank has another scheme, applied here, undone or from elsewhere, that one is shown. */
  const [draft, setDraft] = useState<{ scheme: NumberingScheme; over: NumberingScheme | undefined }>();
  const scheme = draft && draft.over === stored ? draft.scheme : stored;
  const [isOpen, setOpen] = useState(false);
  function close(isApplied: boolean) {
    setOpen(false);
    if (isApplied) setDraft(undefined);
  }
  return (
    <div className={styles.panel}>
      <SchemeFields value={scheme} base={project.tank} onChange={(next) => setDraft({ scheme: next, over: stored })} />
      {isOpen ? (
        <SchemeChange project={project} scheme={scheme ?? BY_COURSE} onClose={close} />
      ) : (
        <Button kind="primary" onClick={() => setOpen(true)}>
          {text.open}
        </Button>
      )}
    </div>
  );
}
