import type { ComponentProps } from 'react';
import { exactText } from '#model/rounding.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { texts, useTexts } from '#ui/text/texts.ts';
import { type Measure, numberRefusal, readNumber } from './typedNumbers.ts';

const TEXTS = texts({
  positive: { tr: '0’dan büyük bir sayı girin.', en: 'Enter a number above 0.' },
});

interface NumProps extends Omit<ComponentProps<typeof CommitInput>, 'onCommit' | 'suggestions' | 'validate' | 'value'> {
  value: number;
  /** What is offered while typing. */
  sizes?: readonly number[];
  /** What it is a number of. A thickness, unless given. */
  measure?: Measure;
  /** Nothing else can be stored: 0 would be another number after the next start. */
  positive?: boolean;
  /** An empty box is no 0: too much would go with it. */
  filled?: boolean;
  onChange(value: number): void;
}

/** A number of the tank, taken when its box is left. What is none is marked and changes nothing; an empty box is 0. */
export function Num({ value, sizes, measure, positive = false, filled = false, onChange, ...rest }: NumProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  function read(typed: string): number | undefined {
    if (filled && typed.trim() === '') return undefined;
    const number = readNumber(typed, measure);
    return positive && number !== undefined && number <= 0 ? undefined : number;
  }
  const refusal = (typed: string) =>
    positive && (readNumber(typed, measure) ?? 1) <= 0 ? text.positive : numberRefusal(typed);
  return (
    <CommitInput
      waits
      inputMode="decimal"
      {...rest}
      value={exactText(value, language)}
      suggestions={sizes?.map((size) => exactText(size, language))}
      validate={(typed) => read(typed) !== undefined}
      invalidTitle={refusal}
      onRefused={(typed) => showToast(refusal(typed), true)}
      onCommit={(typed) => {
        const next = read(typed);
        if (next !== undefined && next !== value) onChange(next);
      }}
    />
  );
}
