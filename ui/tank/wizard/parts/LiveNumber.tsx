import { useState } from 'react';
import { exactText } from '#model/rounding.ts';
import { Input, type InputProps } from '#ui/kit/entry/Input.tsx';
import { SuggestInput } from '#ui/kit/entry/SuggestInput.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { type Measure, numberRefusal, readNumber } from './typedNumbers.ts';

interface LiveNumberProps extends Omit<InputProps, 'defaultValue' | 'onBlur' | 'onChange' | 'value'> {
  /** Undefined: the box is empty. */
  value: number | undefined;
  /** What is offered while typing. */
  sizes?: readonly number[];
  /** What it is a number of. A thickness, unless given. */
  measure?: Measure;
  /** An empty text is no number either. */
  required?: boolean;
  /** At every key. What is no number comes as NaN, an empty text as 0. */
  onChange(value: number): void;
}

/** A number that works while it is typed, for what is checked beside it. Its text stays as typed until the box is left. */
export function LiveNumber({ value, sizes, measure, required = false, onChange, ...rest }: LiveNumberProps) {
  const language = useLanguage();
  const [typed, setTyped] = useState<string>();
  const isRead = typed === undefined || readNumber(typed, measure) !== undefined;
  const box = {
    inputMode: 'decimal' as const,
    autoComplete: 'off',
    ...rest,
    invalid: rest.invalid || !isRead,
    title: rest.invalid || !isRead ? numberRefusal(isRead ? '' : (typed ?? '')) : rest.title,
    value: typed ?? (value === undefined ? '' : exactText(value, language)),
    'data-stored': typed === undefined || undefined, // nothing was typed that the browser could take back
    onBlur: () => Number.isNaN(value) || setTyped(undefined),
  };
  function type(next: string) {
    setTyped(next);
    const isMissing = required && next.trim() === '';
    onChange((isMissing ? undefined : readNumber(next, measure)) ?? Number.NaN);
  }
  if (!sizes) return <Input {...box} onChange={({ target }) => type(target.value)} />;
  return <SuggestInput {...box} suggestions={sizes.map((size) => exactText(size, language))} onType={type} />;
}
