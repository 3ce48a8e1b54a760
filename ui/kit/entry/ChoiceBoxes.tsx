import { Toggle } from '@base-ui/react/toggle';
import { ToggleGroup } from '@base-ui/react/toggle-group';
import { clsx } from 'clsx';
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import styles from './ChoiceBoxes.module.css';

interface Choice<Value extends string> {
  value: Value;
  label: ReactNode;
  icon?: LucideIcon | undefined;
}

interface ChoiceBoxesProps<Value extends string>
  extends Omit<ComponentProps<'div'>, 'children' | 'defaultValue' | 'onChange'> {
  options: readonly Choice<Value>[];
  value: string;
  /** One below the other, each as wide as the room it is given. */
  column?: boolean;
  onChange(value: Value): void;
}

/** One of many, all of them in sight: boxes that wrap. The arrow keys go through them, and choose nothing by that. */
export function ChoiceBoxes<Value extends string>(props: ChoiceBoxesProps<Value>) {
  const { options, value, column, className, onChange, ...rest } = props;
  return (
    <ToggleGroup
      value={[value]}
      data-column={column || undefined}
      className={clsx(styles.group, className)}
      onValueChange={([next]) => next !== undefined && onChange(next as Value)}
      {...rest}
    >
      {options.map(({ value: own, label, icon: Icon }) => (
        <Toggle key={own} value={own} className={styles.choice}>
          {Icon && <Icon size={15} strokeWidth={1.75} aria-hidden />}
          {label}
        </Toggle>
      ))}
    </ToggleGroup>
  );
}
