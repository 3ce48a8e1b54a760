import type { ChangeEvent } from 'react';
import { flushSync } from 'react-dom';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { PART } from './texts.ts';
import type { OpenPart } from './useTankPart.ts';

/** In capitals, the same in every language: "i" is "I". */
export function TagField({ opened: { part, tagProblem, patch } }: { opened: OpenPart }) {
  const text = useTexts(PART);
  function type({ target }: ChangeEvent<HTMLInputElement>) {
    const { selectionStart: caret } = target;
    flushSync(() => patch({ tag: target.value.toUpperCase() }));
    target.setSelectionRange(caret, caret); // a text other than the typed one puts it at the end
  }
  return (
    <Field label={text.tag} error={tagProblem === 'tagUsed' ? text.tagUsed : ''}>
      <Input autoComplete="off" value={part.tag} onChange={type} />
    </Field>
  );
}
