import { clsx } from 'clsx';
import { type FocusEvent, type ReactNode, useState } from 'react';
import type { Action } from '#model/sync/modules.ts';
import { Input, type InputProps } from '#ui/kit/entry/Input.tsx';
import type { OptionList } from '#ui/kit/entry/option.ts';
import { SuggestInput } from '#ui/kit/entry/SuggestInput.tsx';
import { isLong, useDraft } from '#ui/kit/entry/useDraft.ts';
import { useStaysSelected } from '#ui/kit/entry/useStaysSelected.ts';
import styles from './CommitInput.module.css';
import { told } from './recordField.ts';
import { fits } from './tooLong.ts';

interface CommitInputProps extends Omit<InputProps, 'defaultValue' | 'list' | 'onChange' | 'value'> {
  'data-access'?: Action | undefined;
  value: string;
  /** Gets the text without the blanks around it, and only when it is another one. */
  onCommit(text: string): void;
  /** Half typed it would do harm, as the name of a folder does: however long, it waits until the box is left. */
  waits?: boolean;
  /** Whether a text can be taken. One that can't stays in the box, marked. */
  validate?(text: string): boolean;
  /** Why a text was not taken: the tooltip of the marked box. */
  invalidTitle?: string | ((text: string) => string | undefined);
  /** Somebody has pressed Enter on such a text, or left the box. */
  onRefused?(text: string): void;
  /** The characters that it takes. */
  longest?: number | undefined;
  /** What is offered while typing. Any other text may be entered too. */
  suggestions?: OptionList;
  /** Stands by the box while that has the focus, and may write into it. */
  balloon?(type: (text: string) => void, text: string): ReactNode;
}

/** A text that is taken when its box is left or Enter is pressed, a long one also before. Escape brings the stored one back. */
export function CommitInput(props: CommitInputProps) {
  const {
    value,
    onCommit,
    waits,
    validate = () => true,
    invalidTitle,
    onRefused,
    longest,
    suggestions,
    balloon,
    title,
    ...rest
  } = props;
  const [entered, setEntered] = useState(false);
  const draft = useDraft({
    shown: value,
    right: rest['data-access'],
    stays: true,
    steady: (text) => !waits && isLong(text),
    valid: validate,
    commit: (text) => text.trim() !== value && onCommit(text.trim()),
    refused: onRefused,
  });
  const type = (text: string) => void (fits(text, longest) && draft.type(text));
  const box = {
    autoComplete: 'off',
    ...rest,
    ...draft.handlers,
    ...useStaysSelected(draft.text).handlers,
    value: draft.text,
    invalid: draft.invalid || rest.invalid,
    title: draft.hindrance ?? (draft.invalid ? told(invalidTitle, draft.text) : title),
    'data-stored': draft.text === value || undefined,
    className: clsx(rest.className, balloon && entered && styles.entered),
    onFocus: () => setEntered(true),
    onBlur(event: FocusEvent<HTMLElement>) {
      setEntered(false);
      draft.handlers.onBlur(event);
    },
  };
  const input = suggestions ? (
    <SuggestInput {...box} suggestions={suggestions} onType={type} />
  ) : (
    <Input {...box} onChange={(event) => type(event.target.value)} />
  );
  if (!balloon) return input;
  return (
    <>
      {input}
      {entered && <span className={styles.balloon}>{balloon(draft.type, draft.text)}</span>}
    </>
  );
}
