import type { KeyboardEvent } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { useDraft } from './useDraft.ts';

type Empty =
  /** An empty box is refused, or stands for this number. */
  | { empty?: 'refused' | number; onCommit(value: number): void }
  /** An empty box stands for no value. */
  | { empty: 'none'; onCommit(value: number | undefined): void };

type NumberBoxProps = Empty &
  Omit<InputProps, 'defaultValue' | 'max' | 'min' | 'onBlur' | 'onChange' | 'onKeyDown' | 'value'> & {
    /** In the unit that it is stored in. */
    value: number | undefined;
    /** The value as the box shows it, in the unit that people type. */
    format(value: number): string;
    /** What a text stands for; undefined when it can't be read. */
    parse(text: string): number | undefined;
    /** The least and the greatest value that is taken. */
    min?: number;
    max?: number;
    /** The values that the arrow keys up and down go through. Others may be typed. */
    steps?: NumberSteps;
    /** Enter and Escape leave the box and give the keyboard back to the drawing. */
    leaves?: boolean;
    /** A text that can't be taken stays when the box is left, marked. */
    stays?: boolean;
    /** Why a text can't be taken: the tooltip of the marked box. */
    refusal?(text: string): string;
    /** Somebody has pressed Enter on such a text, or left the box. */
    onRefused?(text: string): void;
    'data-access'?: string | undefined;
  };

export interface NumberSteps {
  from: number;
  to?: number;
  by: number;
}

/** Below this, two values differ by rounding alone. */
const SAME = 1e-9;

/**
 * A number that is taken when the box is left or Enter is pressed. A text that can't be read or lies outside the limits
 * is marked, and gives way to the value when the box is left. A box that still shows its own text takes nothing:
 * what it shows is rounded, and the value would be too.
 */
export function NumberBox(props: NumberBoxProps) {
  const { value, format, parse, min = -Infinity, max = Infinity, empty = 'refused', ...others } = props;
  const { steps, leaves, stays, refusal, onRefused, onCommit, ...rest } = others;

  /** Undefined: refused. Null: no value. */
  function read(text: string): number | null | undefined {
    const typed = text.trim();
    if (typed === '' && empty === 'none') return null;
    const number = typed !== '' ? parse(typed) : typeof empty === 'number' ? empty : undefined;
    return number !== undefined && Number.isFinite(number) && number >= min && number <= max ? number : undefined;
  }
  const shown = value === undefined ? '' : format(value);
  const draft = useDraft({
    shown,
    right: rest['data-access'],
    leaves,
    stays,
    valid: (text) => read(text) !== undefined,
    commit: (text) => {
      const next = read(text);
      if (typeof next === 'number') {
        if (value === undefined || Math.abs(next - value) > SAME) onCommit(next);
      } else if (props.empty === 'none' && value !== undefined) props.onCommit(undefined);
    },
    refused: onRefused,
  });
  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const way = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (!steps || !way) return draft.handlers.onKeyDown(event);
    event.preventDefault(); // the caret would go to the end of the text
    const { from, to = Infinity, by } = steps;
    const place = ((read(draft.text) ?? from) - from) / by;
    const next = from + by * (way > 0 ? Math.floor(place + 1 + SAME) : Math.ceil(place - 1 - SAME));
    draft.type(format(Math.min(to, Math.max(from, next))));
  }
  return (
    <Input
      inputMode="decimal"
      autoComplete="off"
      {...rest}
      {...draft.handlers}
      onKeyDown={onKeyDown}
      title={draft.hindrance ?? (draft.invalid ? refusal?.(draft.text) : undefined) ?? rest.title}
      data-stored={draft.text === shown || undefined}
      value={draft.text}
      invalid={draft.invalid || rest.invalid}
      onChange={(event) => draft.type(event.target.value)}
    />
  );
}
