import { type KeyboardEvent, useRef, useState } from 'react';
import { looksGrouped, typedText } from '#model/rounding.ts';
import { n, withoutUnit } from '#model/typedNumber.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Input, type InputProps } from '#ui/kit/entry/Input.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';
import { fits } from './tooLong.ts';

interface MeasuredInputProps extends Omit<InputProps, 'defaultValue' | 'onChange' | 'value'> {
  value: string;
  /** Whether a text can be read: a number, unless given. One that can't is marked and kept all the same. */
  reads?: ((text: string) => boolean) | undefined;
  /** The characters that it takes. */
  longest?: number | undefined;
  onTake(text: string): void;
}

const isNumber = (text: string) => !Number.isNaN(n(text));

/**
 * A value that is taken at each key as it stands, a number without the unit of the box. Escape brings back what stood there
 * when the box was entered.
 */
export function MeasuredInput(props: MeasuredInputProps) {
  const { value, reads = isNumber, longest, onTake, ...rest } = props;
  const entered = useRef(value);
  const language = useLanguage();
  const text = useTexts(TEXTS);
  /** Under the caret a text stays as it is typed. */
  const [typed, setTyped] = useState<string>();
  const isUnread = value.trim() !== '' && !reads(value);
  /** Any text is taken, also none. */
  const isFree = reads('');
  const read = (text: string) => (isFree ? text : withoutUnit(text, rest.unit));
  // It is kept as it was typed, with either decimal sign. Shown with the wrong one, 6.01 would read as 6010.
  const shown = isFree ? value : typed !== undefined && read(typed) === value ? typed : typedText(value, language);

  function leave() {
    setTyped(undefined);
    if (isFree || typed === undefined || !looksGrouped(value, language)) return;
    const digits = value.replace(/\D/g, '');
    showToast(text.measured.grouped({ typed: value.trim(), read: typedText(value, language).trim(), digits }), true);
  }
  function bringBack(event: KeyboardEvent) {
    if (event.key !== 'Escape' || value === entered.current) return;
    event.stopPropagation(); // the next press leaves the record
    onTake(entered.current);
  }
  return (
    <Input
      autoComplete="off"
      inputMode={reads === isNumber ? 'decimal' : undefined}
      {...rest}
      data-stored // undo is the page's, at every moment
      value={shown}
      invalid={isUnread}
      title={isUnread && reads === isNumber ? text.number.none : rest.title}
      onFocus={() => {
        entered.current = value;
      }}
      onBlur={leave}
      onChange={(event) => {
        if (!fits(event.target.value, longest)) return;
        setTyped(event.target.value);
        onTake(read(event.target.value));
      }}
      onKeyDown={bringBack}
    />
  );
}
