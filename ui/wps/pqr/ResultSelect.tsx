import type { ComponentProps } from 'react';
import type { TestResult } from '#model/wps/pqr.ts';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ResultSelect.module.css';
import { TEXTS } from './texts.ts';

interface ResultSelectProps extends Pick<ComponentProps<typeof Select>, 'aria-label' | 'bare'> {
  value: TestResult;
  onChange(result: TestResult): void;
}

/** How a test came out; blank as long as nobody has judged it. */
export function ResultSelect({ value, onChange, ...rest }: ResultSelectProps) {
  const { pass, fail } = useTexts(TEXTS);
  return (
    <Select
      options={[
        { value: '', label: '' },
        { value: 'pass', label: pass },
        { value: 'fail', label: fail },
      ]}
      value={value ?? ''}
      className={value === 'fail' ? styles.failed : undefined}
      onChange={(next) => onChange(next === 'pass' || next === 'fail' ? next : null)}
      {...rest}
    />
  );
}
