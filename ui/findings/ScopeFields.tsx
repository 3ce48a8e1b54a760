import { clsx } from 'clsx';
import { isInch, type Units } from '#model/lengths.ts';
import { PROCESS_SUGGESTIONS } from '#model/wps/weldingLists.ts';
import type { Regime } from '#model/wps/wps.ts';
import type { ScopeInputs } from '#model/wpsrules/scope/scopeLine.ts';
import { Input } from '#ui/kit/entry/Input.tsx';
import { SuggestInput } from '#ui/kit/entry/SuggestInput.tsx';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ScopeCalculator.module.css';
import { type ScopeEntries, type ScopeField, shownFields } from './scopeState.ts';
import { TEXTS } from './texts.ts';

// biome-ignore format: a table is read by rows
const TEST_POSITIONS: Readonly<Record<Regime, readonly string[]>> = {
  ISO:  ['PA', 'PB', 'PC', 'PD', 'PE', 'PF', 'PG', 'PH', 'PJ', 'H-L045', 'J-L045'],
  AWS:  ['1G', '2G', '3G', '4G', '3G+4G', '1F', '2F', '3F', '4F', '3F+4F'],
  ASME: ['1G', '2G', '3G', '4G', '3G+4G', '2G+3G+4G', '5G', '6G', '2G+5G', '1F', '2F', '2FR', '3F', '4F', '5F'],
};

interface ScopeFieldsProps {
  mode: ScopeInputs['mode'];
  entries: ScopeEntries;
  /** A value that differs from the drawing's is marked. */
  defaults: ScopeEntries;
  units: Units;
  onChange(changed: Partial<ScopeEntries>): void;
}

/** The measures of the test piece. The result follows every key. */
export function ScopeFields({ mode, entries, defaults, units, onChange }: ScopeFieldsProps) {
  const text = useTexts(TEXTS).scope;
  const { regime } = entries;
  const labels = regime === 'ISO' ? text : { ...text, t: text.tAsme, s: text.sAsme };
  const unitOf = (name: ScopeField) => (name === 'layers' ? undefined : isInch(units) ? 'in' : 'mm');
  return (
    <FormRow>
      {shownFields(mode, entries).map((name) => {
        const value = entries[name];
        const type = (typed: string) => onChange({ [name]: typed });
        return (
          <FormCell key={name} label={labels[name]} className={clsx(value !== defaults[name] && styles.own)}>
            {name === 'position' || name === 'process' ? (
              <SuggestInput
                value={value}
                suggestions={name === 'process' ? PROCESS_SUGGESTIONS : TEST_POSITIONS[regime]}
                onType={type}
              />
            ) : (
              <Input
                value={value}
                unit={unitOf(name)}
                placeholder={name === 'D' ? text.Dhint : '–'}
                inputMode="decimal"
                autoComplete="off"
                onChange={(event) => type(event.target.value)}
              />
            )}
          </FormCell>
        );
      })}
    </FormRow>
  );
}
