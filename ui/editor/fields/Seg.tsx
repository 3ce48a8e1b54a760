import { Button } from '#ui/kit/actions/Button.tsx';
import type { Option } from '#ui/kit/entry/option.ts';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { SettingRow } from '#ui/kit/entry/SettingRow.tsx';
import styles from './Properties.module.css';

interface SegProps<Value extends string> {
  label: string;
  /** More about the choice, as a tooltip. */
  title?: string;
  options: readonly Option<Value>[];
  value: Value;
  /** A press on the chosen option reports it once more. */
  onChange(value: Value): void;
}

/** A choice with its label: joined buttons beside it or, when they are more than three, single ones in rows below. */
export function Seg<Value extends string>({ label, title, options, value, onChange }: SegProps<Value>) {
  if (options.length <= 3)
    return (
      <SettingRow label={label} title={title} className={styles.setting}>
        <Segmented size={28} options={options} value={value} onChange={onChange} />
      </SettingRow>
    );
  return (
    <fieldset title={title} className={styles.choices} data-even={options.length % 3 > 0 || undefined}>
      <legend className={styles.label}>{label}</legend>
      {options.map((option) => (
        <Button key={option.value} size={28} pressed={option.value === value} onClick={() => onChange(option.value)}>
          {option.label}
        </Button>
      ))}
    </fieldset>
  );
}
