import { Plus, Warehouse } from 'lucide-react';
import { useEffect } from 'react';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useTexts } from '#ui/text/texts.ts';
import { MapWizard } from '../menus/MapDialogs.tsx';
import { showOnMap } from '../state/mapState.ts';
import styles from './EmptyMap.module.css';
import { TEXTS } from './texts.ts';

/** The id of the button that leads to the first tank. */
export const CREATE_TANK = 'create-tank';

/** The page of a project that has no tank so far. */
export function EmptyMap({ project }: { project: WeldLogProject }) {
  const text = useTexts(TEXTS).empty;
  const access = useAccess('tank');
  useEffect(() => goOn, []);
  return (
    <>
      <Empty icon={Warehouse} title={text.title} text={text.hint} className={styles.empty}>
        <Button
          id={CREATE_TANK}
          kind="primary"
          icon={Plus}
          onClick={() => showOnMap({ wizard: 'new' })}
          {...access.props('add')}
        >
          {text.create}
        </Button>
      </Empty>
      <MapWizard project={project} />
    </>
  );
}

/** Once there is a tank, the keyboard goes on with the first step of its erection. */
function goOn(): void {
  setTimeout(() => {
    if (document.activeElement === document.body) document.querySelector<HTMLElement>('[data-next-step]')?.focus();
  });
}
