/*
 * Frames the 3D view of the tank with a title, a note and two tools, one for full screen in the 3d
 * view and one that clears the filter; ModelView gets just the model and takes the map filter from
 * the shared state by itself.
 */
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Frame } from '#ui/kit/surfaces/Frame.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { ClearFilter } from './ClearFilter.tsx';
import { FullButton } from './FullButton.tsx';
import styles from './MapPanes.module.css';
import { ModelView } from './ModelView.tsx';
import { TEXTS } from './texts.ts';

/** The tank in 3D, above its drawings. */
export function ModelPane({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  return (
    <Frame
      title={text.model}
      note={text.modelNote}
      tools={
        <>
          <FullButton view="3d" />
          <ClearFilter />
        </>
      }
    >
      <div className={styles.model}>
        <ModelView model={model} />
      </div>
    </Frame>
  );
}
