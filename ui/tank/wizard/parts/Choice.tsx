import { useId } from 'react';
import type { Option } from '#ui/kit/entry/option.ts';
import { Radio } from '#ui/kit/entry/Radio.tsx';
import styles from './Step.module.css';

interface ChoiceProps<Value extends string> {
  title: string;
  /** The heading says it already. */
  untitled?: boolean;
  value: Value;
  options: readonly Option<Value>[];
  onChange(value: Value): void;
}

/** One of two ways to build or number the tank, each with what it means. */
export function Choice<Value extends string>({ title, untitled, ...rest }: ChoiceProps<Value>) {
  const id = useId();
  return (
    <div className={styles.group}>
      {!untitled && <h4 id={id}>{title}</h4>}
      <Radio cards {...(untitled ? { 'aria-label': title } : { 'aria-labelledby': id })} {...rest} />
    </div>
  );
}
