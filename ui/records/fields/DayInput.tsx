import { isDay } from '../../../model/days.ts';
import { Input, type InputProps } from '../../kit/entry/Input.tsx';
import { useDraft } from '../../kit/entry/useDraft.ts';

interface DayInputProps extends Omit<InputProps, 'defaultValue' | 'onChange' | 'type' | 'value'> {
  /** "YYYY-MM-DD", or empty. */
  value: string;
  onCommit(day: string): void;
}

/**
 * A calendar day. A whole one is taken at once, so that what rests on it follows a choice in the calendar. While its
 * year is being typed it is a day of the years 2, 20 and 202, and an emptied box may be about to get another day: both
 * wait until the box is left.
 */
export function DayInput({ value, onCommit, ...rest }: DayInputProps) {
  const isWhole = (day: string) => day === '' || (isDay(day) && day >= '1000');
  const draft = useDraft({ shown: value, valid: isWhole, commit: onCommit });
  return (
    <Input
      type="date"
      max="9999-12-31"
      {...rest}
      {...draft.handlers}
      data-stored={draft.text === value || undefined}
      value={draft.text}
      onChange={({ target: { value: day } }) => {
        draft.type(day);
        if (day !== '' && day !== value && isWhole(day)) onCommit(day);
      }}
    />
  );
}
