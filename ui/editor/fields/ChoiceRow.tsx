import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { SettingRow } from '#ui/kit/entry/SettingRow.tsx';

interface ChoiceRowProps<Value> {
  label: string;
  value: Value;
  options: readonly (readonly [value: Value, label: string])[];
  onChange(value: Value): void;
}

/** A setting that is one of a few values. */
export function ChoiceRow<Value extends string | number | boolean>(props: ChoiceRowProps<Value>) {
  const { label, value, options, onChange } = props;
  return (
    <SettingRow label={label}>
      <Segmented
        size={28}
        options={options.map(([, text], place) => ({ value: `${place}`, label: text }))}
        value={`${options.findIndex(([option]) => isSame(option, value))}`}
        onChange={(place) => {
          const option = options[Number(place)];
          if (option) onChange(option[0]);
        }}
      />
    </SettingRow>
  );
}

/** A grid step in inches is still the same after its conversions. */
const isSame = (a: unknown, b: unknown): boolean =>
  typeof a === 'number' && typeof b === 'number' ? Math.abs(a - b) < 1e-9 : a === b;
