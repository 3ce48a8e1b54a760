import { type ComponentProps, useEffect, useEffectEvent } from 'react';
import { TextArea } from '../../kit/entry/TextArea.tsx';
import { useDraft } from '../../kit/entry/useDraft.ts';

interface CommitTextProps extends Omit<ComponentProps<'textarea'>, 'onChange' | 'value'> {
  value: string;
  onCommit(text: string): void;
}

/** A text of several lines, which is taken while it is being typed. */
export function CommitText({ value, onCommit, ...rest }: CommitTextProps) {
  const draft = useDraft({ shown: value, steady: () => true, valid: () => true, commit: onCommit });
  const { onBlur } = draft.handlers;
  const leave = useEffectEvent(onBlur);
  useEffect(() => () => leave(), []);

  return (
    <TextArea
      rows={2}
      {...rest}
      value={draft.text}
      onChange={(event) => draft.type(event.target.value)}
      onBlur={onBlur}
      onKeyDown={(event) => event.key === 'Escape' && draft.handlers.onKeyDown(event)}
    />
  );
}
