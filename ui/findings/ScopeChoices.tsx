import type { ScopeInputs } from '#model/wpsrules/scope/scopeLine.ts';
import { Options } from '#ui/kit/entry/Options.tsx';
import type { OptionList } from '#ui/kit/entry/option.ts';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ScopeCalculator.module.css';
import { NO_CATEGORY, type ScopeEntries } from './scopeState.ts';
import { TEXTS } from './texts.ts';

const AWS_CATEGORIES = [NO_CATEGORY, 'A', 'B', 'C', 'D', 'E', 'F', 'G'];

interface ScopeChoicesProps {
  mode: ScopeInputs['mode'];
  entries: ScopeEntries;
  onChange(changed: Partial<ScopeEntries>): void;
}

/** Standard and kind of the test weld. */
export function ScopeChoices({ mode, entries, onChange }: ScopeChoicesProps) {
  const text = useTexts(TEXTS).scope;
  const { regime, joint, level, multiRun, awsCategory } = entries;
  const isProcedure = mode === 'procedure';
  return (
    <FormRow>
      <Choice
        label={text.standard}
        value={regime}
        options={[
          { value: 'ISO', label: isProcedure ? 'ISO 15614-1' : 'ISO 9606-1' },
          { value: 'ASME', label: 'ASME IX' },
          { value: 'AWS', label: 'AWS D1.1' },
        ]}
        onChange={(next) => onChange({ regime: next })}
      />
      <Choice
        label={text.joint}
        value={joint}
        options={[
          { value: 'BW', label: text.jointBW },
          { value: 'FW', label: text.jointFW },
        ]}
        onChange={(next) => onChange({ joint: next })}
      />
      {isProcedure && regime === 'ISO' && (
        <Choice
          label={text.level}
          value={String(level)}
          options={['1', '2']}
          onChange={(next) => onChange({ level: next === '1' ? 1 : 2 })}
        />
      )}
      {isProcedure && (
        <Choice
          label={text.runs}
          value={multiRun ? 'multi' : 'single'}
          options={[
            { value: 'single', label: text.single },
            { value: 'multi', label: text.multi },
          ]}
          onChange={(next) => onChange({ multiRun: next === 'multi' })}
        />
      )}
      {regime === 'AWS' && (
        <Choice
          label={text.awsCategory}
          value={awsCategory}
          options={AWS_CATEGORIES}
          onChange={(next) => onChange({ awsCategory: next })}
        />
      )}
    </FormRow>
  );
}

interface ChoiceProps<Value extends string> {
  label: string;
  value: Value;
  options: OptionList<Value>;
  onChange(value: Value): void;
}

/** It always has a value: the chosen option stays when it is pressed again. */
function Choice<Value extends string>({ label, value, options, onChange }: ChoiceProps<Value>) {
  return (
    <FormCell label={label} className={styles.choice}>
      <Options options={options} value={value} onChange={(next) => onChange(next || value)} />
    </FormCell>
  );
}
