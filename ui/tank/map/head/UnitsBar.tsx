/*
 * Shows a tab for each tank in the view and, beside the tabs, buttons to add, copy, rename and
 * remove a tank. Picking a tab writes the tank's id to the weld log store, and the new choice
 * comes back through the view. Adding and copying open the wizard through the map state, while
 * renaming and removing are handed to the unit acts.
 */
import { Tabs } from '@base-ui/react/tabs';
import { CopyPlus, Pencil, Plus, Trash2, Warehouse } from 'lucide-react';
import { wholeText } from '#model/rounding.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { type TankView, tanksOf, tankWelds } from '#model/weldlog/tankViews.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { removeUnit, renameUnit } from '../acts/unitActs.ts';
import { showOnMap } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';
import styles from './UnitsBar.module.css';

/** The tanks of the project, and what can be done with them as wholes. */
export function UnitsBar({ view }: { view: TankView }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Gives the reason why an action is barred, or something falsy when it is allowed. A barred
  // button gets only that reason: the spread of `!reason(…) && tooltip(…)` then spreads false,
  // which adds no props.
  const { reason } = useAccess('tank');
  // The wording needs the number of courses, whereas the definition holds them as an array.
  const tip = ({ tag, diameter, courses }: TankDefinition) =>
    text.unitTip({ tag, diameter: wholeText(diameter, language), courses: courses.length });
  // The tabs are controlled by `view.tank.id`, so the marked tab moves only once the store has
  // changed and a new view arrives. The rename and remove acts are given no tank, so they must
  // find the one they work on themselves.
  return (
    <div className={styles.units}>
      <Tabs.Root
        value={view.tank.id}
        className={styles.tabs}
        onValueChange={(id: string) => useWeldLog.getState().setActiveTank(view.id, id)}
      >
        <Tabs.List aria-label={text.units} className={styles.list}>
          {tanksOf(view).map((tank) => (
            <Tabs.Tab key={tank.id} value={tank.id} className={styles.tab} {...tooltip(tip(tank))}>
              <Warehouse size={16} strokeWidth={1.75} aria-hidden />
              {tank.tag} <small>{tankWelds(view, tank).length}</small>
            </Tabs.Tab>
          ))}
        </Tabs.List>
      </Tabs.Root>
      <Btn
        size={28}
        icon={Plus}
        label={text.addUnit}
        reason={reason('add')}
        {...(!reason('add') && tooltip(text.addUnitTip))}
        onClick={() => showOnMap({ wizard: 'new' })}
      />
      <Btn
        size={28}
        icon={CopyPlus}
        label={text.copyUnit}
        reason={reason('add')}
        {...(!reason('add') && tooltip(text.copyUnitTip))}
        onClick={() => showOnMap({ wizard: 'copy' })}
      />
      <Btn size={28} icon={Pencil} label={text.renameUnit} reason={reason('edit')} onClick={() => void renameUnit()} />
      <Btn
        size={28}
        icon={Trash2}
        tone="danger"
        label={text.removeUnit}
        reason={reason('delete')}
        {...(!reason('delete') && tooltip(text.removeUnitTip))}
        onClick={() => void removeUnit()}
      />
    </div>
  );
}
