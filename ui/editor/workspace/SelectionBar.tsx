import {
  BringToFront,
  Copy,
  CopyPlus,
  FlipVertical2,
  Group,
  MoveHorizontal,
  MoveVertical,
  RotateCw,
  SendToBack,
  Trash2,
  Ungroup,
} from 'lucide-react';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Bar, BarSeparator } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tx, useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './TopBar.module.css';

/** What can be done with the selected objects, under the main bar. */
export function SelectionBar() {
  const shown = useStore(({ view, selection }) => isEditView(view) && selection.length > 0);
  return shown && <SelectionTools />;
}

function SelectionTools() {
  const t = useLookup();
  const language = useLanguage();
  const edit = useStore.getState();
  const count = useStore((state) => state.selection.length);
  const hasGroup = useStore(({ doc, selection }) => selection.some((id) => findObject(doc, id)?.group));
  return (
    <Bar label={t('sys.aria.selection')} className={styles.selection}>
      <span className={styles.count}>
        {count} {tx(language, 'seçili', 'selected')}
      </span>
      <Btn icon={Trash2} label={t('bar.delete')} onClick={edit.deleteSelection} />
      <Btn icon={CopyPlus} label={t('bar.clone')} onClick={edit.cloneSelection} />
      <Btn icon={Copy} label={t('bar.copy')} onClick={edit.copySelection} />
      <Btn icon={FlipVertical2} label={t('bar.mirror')} onClick={edit.mirrorSelection} />
      <BarSeparator />
      <Btn icon={Group} label={t('bar.group')} disabled={count < 2} onClick={edit.groupSelection} />
      <Btn icon={Ungroup} label={t('bar.ungroup')} disabled={!hasGroup} onClick={edit.ungroupSelection} />
      <Btn icon={BringToFront} label={t('bar.toFront')} onClick={() => edit.orderSelection('forward')} />
      <Btn icon={SendToBack} label={t('bar.toBack')} onClick={() => edit.orderSelection('backward')} />
      <BarSeparator />
      <Btn icon={MoveHorizontal} label={t('bar.flipH')} onClick={() => edit.flipSelection('x')} />
      <Btn icon={MoveVertical} label={t('bar.flipV')} onClick={() => edit.flipSelection('y')} />
      <Btn icon={RotateCw} label={t('bar.rotate')} onClick={edit.rotateSelection} />
    </Bar>
  );
}
