/*
 * Builds the menu of one course: show it on the map, edit it or remove it. Access to the tank
 * decides whether the last two can be picked.
 */
import { Ellipsis, Pencil, Trash2 } from 'lucide-react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Menu } from '#ui/kit/actions/Menu.tsx';
import { MenuHeading, MenuItem, MenuSeparator } from '#ui/kit/actions/MenuItem.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { doRemoveCourse } from '../acts/erectionActs.ts';
import { goto, showOnMap } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

/** The button of a course, and what can be done with the course. `phys` counts from the bottom. */
export function CourseMenu({ model, phys }: { model: TankRuleModel; phys: number }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { reason } = useAccess('tank');
  // Any vertical seam of the course will do as the target to go to, so the first one found is
  // taken. A course without one leaves `seam` undefined, which disables the first item.
  const seam = model.layout.seams.find(({ kind, course }) => kind === 'V' && course === phys);
  // Editing opens the wizard without passing on the course, whereas removal is given `phys`, the
  // number counted from the bottom. The heading shows the label made from it, which need not be
  // the same number.
  return (
    <Menu trigger={<Btn icon={Ellipsis} size={24} label={text.courseMenu} title={text.courseActs} />}>
      <MenuHeading>{courseLabel(model.t, phys, language)}</MenuHeading>
      <MenuItem disabled={!seam} onPick={() => seam && goto(seam.key)}>
        {text.showInMap}
      </MenuItem>
      <MenuItem icon={Pencil} reason={reason('edit')} onPick={() => showOnMap({ wizard: 'edit' })}>
        {text.editCourse}
      </MenuItem>
      <MenuSeparator />
      <MenuItem icon={Trash2} danger reason={reason('delete')} onPick={() => void doRemoveCourse(phys)}>
        {text.removeCourse}
      </MenuItem>
    </Menu>
  );
}
