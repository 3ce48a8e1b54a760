import type { ComponentProps } from 'react';
import type { Action } from '#model/sync/modules.ts';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { useDraft } from '#ui/kit/entry/useDraft.ts';
import { fits } from './tooLong.ts';

interface CommitTextProps extends Omit<ComponentProps<'textarea'>, 'onChange' | 'value'> {
  value: string;
  'data-access'?: Action | undefined;
  /** Why a text can't be taken. It stays in the box, marked. */
  refusal?(text: string): string | undefined;
  /** The characters that it takes. */
  longest?: number | undefined;
  onCommit(text: string): void;
}

/** A text of several lines, which is taken while it is being typed. */
export function CommitText({ value, refusal, longest, onCommit, title, ...rest }: CommitTextProps) {
  const draft = useDraft({
    shown: value,
    right: rest['data-access'],
    stays: true,
    steady: () => true,
    valid: (text) => refusal?.(text) === undefined,
    commit: onCommit,
  });
  return (
    <TextArea
      rows={2}
      {...rest}
      value={draft.text}
      aria-invalid={draft.invalid || undefined}
      title={draft.hindrance ?? (draft.invalid ? refusal?.(draft.text) : title)}
      onChange={({ target }) => fits(target.value, longest) && draft.type(target.value)}
      onBlur={draft.handlers.onBlur}
      onKeyDown={(event) => event.key === 'Escape' && draft.handlers.onKeyDown(event)}
    />
  );
}
