/*
 * Offers two ways to begin an inspection: a split button for the toolbar, and a panel with one
 * button for each family where no record is open. Both only call `onAdd`, with or without a
 * family, and leave the making and opening to the caller. They walk through the same `FAMILIES`,
 * so a family added there appears in both.
 */
import { ChevronDown, Plus } from 'lucide-react';
import type { ItemFamily } from '#model/inspection/check/standardDef.ts';
import { FAMILIES, FAMILY_LABEL } from '#model/inspection/families.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Menu } from '#ui/kit/actions/Menu.tsx';
import { MenuItem } from '#ui/kit/actions/MenuItem.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './NewInspection.module.css';
import { familyIcon } from './record/familyIcon.ts';
import { TEXTS } from './texts.ts';

interface NewInspectionProps {
  /** Without a type it is like the open one. */
  onAdd(family?: ItemFamily): void;
}

/** Begins an inspection, at once or with a chosen item type. */
export function NewInspection({ onAdd }: NewInspectionProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Spread last on the button and on the trigger of the menu, so that what the access rights say
  // wins over the props before it. The items inside carry none of it, as they are reached through
  // the trigger. The plain button calls `onAdd` through an arrow function; given directly, the
  // click event would arrive as the family.
  const allowed = useAccess('inspection').props('add');
  return (
    <div className={styles.split}>
      <Button data-once kind="primary" icon={Plus} onClick={() => onAdd()} {...allowed}>
        {text.add}
      </Button>
      <Menu
        align="end"
        trigger={<Button kind="primary" icon={ChevronDown} aria-label={text.addTip} title={text.addTip} {...allowed} />}
      >
        {FAMILIES.map((family) => (
          <MenuItem key={family} icon={familyIcon(family)} onPick={() => onAdd(family)}>
            {FAMILY_LABEL[family][language]}
          </MenuItem>
        ))}
      </Menu>
    </div>
  );
}

/** What stands where no inspection is open. */
export function Welcome({ onAdd }: NewInspectionProps) {
  // Just the part of the texts for this panel; the buttons take their labels from the families.
  const text = useTexts(TEXTS).welcome;
  const language = useLanguage();
  // The same right as for the split button, so both places allow or refuse alike.
  const allowed = useAccess('inspection').props('add');
  return (
    <section className={styles.welcome}>
      <h3>{text.title}</h3>
      <p>{text.text}</p>
      <div className={styles.families}>
        {FAMILIES.map((family) => (
          <Button key={family} icon={familyIcon(family)} onClick={() => onAdd(family)} {...allowed}>
            {FAMILY_LABEL[family][language]}
          </Button>
        ))}
      </div>
    </section>
  );
}
