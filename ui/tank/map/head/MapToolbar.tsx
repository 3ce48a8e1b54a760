/*
 * Draws the toolbar over the tank map: on the left how the tank is shown, on the right what can be
 * added or changed. Most buttons write a flag or a dialog name to the map store through showOnMap,
 * while arrange sets the 3D model and setFs opens the full view. Adding a course or a roof calls
 * the acts on the tank directly. The full view opens with the view kept as fsLast, read at the
 * click, so the toolbar need not subscribe to it. One width limit governs the folding buttons and
 * the additions together.
 */
import { Box, Maximize2, Pencil, Plus, Printer, Settings2 } from 'lucide-react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Menu } from '#ui/kit/actions/Menu.tsx';
import { MenuItem } from '#ui/kit/actions/MenuItem.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { useMedia } from '#ui/kit/tables/useMedia.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { FoldingButton } from '#ui/records/page/FoldingButton.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { doAddCourse } from '../acts/erectionActs.ts';
import { addRoof } from '../acts/unitActs.ts';
import { arrange, type MapView, setFs, showOnMap, useTankMap } from '../state/mapState.ts';
import { canRoof } from '../state/tankFigures.ts';
import styles from './MapToolbar.module.css';
import { TEXTS } from './texts.ts';

/** How the tank is shown, and what can be added to it. */
export function MapToolbar({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const view = useTankMap((state) => state.view);
  const show3d = useTankMap((state) => state.show3d);
  const rulesOpen = useTankMap((state) => state.rulesOpen);
  const { t } = model;
  // A tank that is repaired has a button more.
  const below = t.api653?.enabled ? 1500 : 1360;
  // The limit is 1360 pixels, or 1500 with the extra button. In a window 1400 wide the additions
  // of an ordinary tank stand side by side, while those of a repaired tank are in the menu.
  const isFolded = useMedia(`(width <= ${below}px)`);
  // The folding buttons get the same limit as the query above, so change it in one place. The
  // const assertion keeps 28 as a literal rather than any number.
  const act = { size: 28, below } as const;

  // The main view and the 3D flag are separate pieces of state. The view is put back on the map
  // with each toggle, so the click also leaves the dashboard or the films.
  function toggle3d() {
    showOnMap({ view: 'map' });
    arrange({ show3d: !show3d });
  }
  return (
    <div className={styles.toolbar}>
      <FoldingButton
        {...act}
        icon={Maximize2}
        label={text.full}
        tip={text.fullTip}
        onClick={() => setFs(useTankMap.getState().fsLast)}
      />
      <Button size={28} icon={Box} pressed={show3d} title={text.modelTip} onClick={toggle3d}>
        {text.model}
      </Button>
      <Segmented<MapView>
        size={28}
        aria-label={text.view}
        value={view}
        options={(['map', 'dash', 'films'] as const).map((value) => ({ value, label: text.views[value] }))}
        onChange={(next) => showOnMap({ view: next })}
      />
      <FoldingButton
        {...act}
        icon={Printer}
        label={text.print}
        tip={text.printTip}
        onClick={() => showOnMap({ printOpen: true })}
      />
      <FoldingButton
        {...act}
        icon={Settings2}
        label={text.rules}
        tip={text.rulesTip}
        aria-expanded={rulesOpen}
        onClick={() => showOnMap({ rulesOpen: !rulesOpen })}
      />
      <span className={styles.gap} />
      <Additions model={model} isFolded={isFolded} />
      <FoldingButton
        {...act}
        kind="quiet"
        icon={Settings2}
        label={text.defaults}
        tip={text.defaultsTip}
        onClick={() => showOnMap({ defDlg: true })}
      />
      <Button size={28} icon={Pencil} onClick={() => showOnMap({ wizard: 'edit' })}>
        {text.edit}
      </Button>
    </div>
  );
}

/** What can be added to the tank. Where there is little room, it stands in a menu. */
function Additions({ model, isFolded }: { model: TankRuleModel; isFolded: boolean }) {
  const text = useTexts(TEXTS);
  const access = useAccess('tank');
  const { t } = model;
  // Entries that do not apply come out as false, or as undefined where the tank has no api653
  // record, and are filtered out below. The right to edit is asked after that and comes first:
  // without it each entry shows that reason, even a roof that has a reason of its own because it
  // is too early.
  const additions = [
    { label: text.addCourse, tip: text.addCourseTip, onPick: () => void doAddCourse() },
    { label: text.opening, onPick: () => showOnMap({ opening: 'new' }) },
    { label: text.patch, tip: text.patchTip, onPick: () => showOnMap({ patchDlg: 'new' }) },
    t.api653?.enabled && {
      label: text.bottomPatch,
      tip: text.bottomPatchTip,
      // "new" opens the dialog for a patch that does not exist yet; nothing is added to the tank
      // by this click.
      onPick: () => showOnMap({ bpDlg: 'new' }),
    },
    !t.roof && {
      label: text.roof,
      tip: text.roofTip,
      reason: canRoof(model) ? undefined : text.roofLater,
      onPick: addRoof,
    },
  ]
    .filter((addition) => addition !== false && addition !== undefined)
    .map((addition) => ({ ...addition, reason: access.reason('edit') ?? addition.reason }));
  // With room enough each addition is a button. A reason takes the place of the tip, so the user
  // reads why it is blocked instead of what it does.
  if (!isFolded)
    return additions.map(({ label, tip, reason, onPick }) => (
      <Button
        key={label}
        size={28}
        kind="quiet"
        icon={Plus}
        reason={reason}
        {...tooltip(reason ?? tip)}
        onClick={onPick}
      >
        {label}
      </Button>
    ));
  // The menu is built from the same list, so both forms offer the same additions. The rest passed
  // to each item holds its reason and its onPick.
  return (
    <Menu
      trigger={
        <Button size={28} kind="quiet" icon={Plus}>
          {text.add}
        </Button>
      }
    >
      {additions.map(({ label, tip, ...rest }) => (
        <MenuItem key={label} title={tip} {...rest}>
          {label}
        </MenuItem>
      ))}
    </Menu>
  );
}
