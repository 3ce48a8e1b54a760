import { type ComponentProps, useEffect, useEffectEvent } from 'react';
import { TextArea } from '../../kit/entry/TextArea.tsx';
import { useDraft } from '../../kit/entry/useDraft.ts';

/** A long text is taken while it is being typed: after a pause, and soon enough to be saved within 5 s. In ms. */
const PAUSE = 1500;
const LATEST = 4000;

interface CommitTextProps extends Omit<ComponentProps<'textarea'>, 'onChange' | 'value'> {
  value: string;
  onCommit(text: string): void;
}

/** A text of several lines. */
export function CommitText({ value, onCommit, ...rest }: CommitTextProps) {
  const draft = useDraft({ shown: value, valid: () => true, commit: onCommit });
  const { onBlur } = draft.handlers;
  const take = useEffectEvent(onBlur);
  useEffect(() => () => take(), []);

  const typing = draft.text !== value;
  useEffect(() => {
    if (!typing) return;
    const latest = setTimeout(() => take(), LATEST);
    return () => clearTimeout(latest);
  }, [typing]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: every key begins the pause anew
  useEffect(() => {
    if (!typing) return;
    const pause = setTimeout(() => take(), PAUSE);
    return () => clearTimeout(pause);
  }, [typing, draft.text]);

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
