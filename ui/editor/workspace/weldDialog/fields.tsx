// The entry boxes of the dialog. A box that is emptied takes the value out of the symbol.
import { isInch, type Units } from '#model/lengths.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { NumberBox } from '#ui/kit/entry/NumberBox.tsx';
import { SuggestInput } from '#ui/kit/entry/SuggestInput.tsx';
import { useDraft } from '#ui/kit/entry/useDraft.ts';
import { numberText, readNumber } from './numberEntry.ts';
import styles from './WeldDialog.module.css';

interface NumFieldProps {
  label: string;
  value: number | undefined;
  /** The units of a length, as it is shown and typed. */
  units?: Units;
  /** The unit of anything that is no length. */
  unit?: string;
  isWhole?: boolean;
  onCommit(value: number | undefined): void;
}

export function NumField({ label, value, units, unit, isWhole, onCommit }: NumFieldProps) {
  return (
    <Field label={label} className={styles.field}>
      <NumberBox
        leaves
        size={28}
        empty="none"
        unit={units ? (isInch(units) ? 'in' : 'mm') : unit}
        value={value}
        format={(stored) => numberText(stored, units)}
        parse={(text) => readNumber(text, units, isWhole)}
        onCommit={onCommit}
      />
    </Field>
  );
}

interface TextFieldProps {
  label: string;
  value: string | undefined;
  /** Offered while typing; any other text is taken too. */
  suggestions?: readonly string[];
  onCommit(value: string | undefined): void;
}

export function TextField({ label, value = '', suggestions, onCommit }: TextFieldProps) {
  const draft = useDraft({
    shown: value,
    leaves: true,
    valid: () => true,
    commit: (typed) => {
      const text = typed.trim();
      if (text !== value) onCommit(text || undefined);
    },
  });
  const box = { size: 28, autoComplete: 'off', value: draft.text, ...draft.handlers } as const;
  return (
    <Field label={label}>
      {suggestions ? (
        <SuggestInput suggestions={suggestions} onType={draft.type} {...box} />
      ) : (
        <Input onChange={({ target }) => draft.type(target.value)} {...box} />
      )}
    </Field>
  );
}
