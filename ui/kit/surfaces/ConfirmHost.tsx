import { useRef } from 'react';
import { Confirm } from './Confirm.tsx';
import { useQuestions } from './confirm.ts';

interface ConfirmHostProps {
  /** The words of the buttons that a question leaves unnamed. */
  ok: string;
  cancel: string;
}

/** Shows what `confirm` asks. The page has one. */
export function ConfirmHost({ ok, cancel }: ConfirmHostProps) {
  const [asked] = useQuestions();
  const popup = useRef<HTMLDivElement>(null);
  if (!asked) return null;
  return (
    <Confirm
      key={asked.id}
      ref={popup}
      initialFocus={asked.unasked ? popup : undefined}
      open
      title={asked.title}
      subject={asked.subject}
      text={asked.text}
      ok={asked.ok ?? ok}
      cancel={asked.cancel ?? cancel}
      danger={asked.danger}
      onAnswer={asked.answer}
    />
  );
}
