// Questions whose answer is typed in or picked: any code asks and waits, the host shows one after the other. What only
// needs a yes or a no is asked with the kit's `confirm`.
import type { Language } from '#model/language.ts';

interface Question {
  title: string;
  /** Chooses the words of the dialog itself; those of the asker are given. */
  lang?: Language;
  okLabel?: string;
  cancelLabel?: string;
}

export interface TextQuestion extends Question {
  label?: string;
  defaultValue?: string;
  placeholder?: string;
  multiline?: boolean;
  password?: boolean;
  /** Blanks alone are no answer. */
  required?: boolean;
  /** What is wrong with the text, or nothing. */
  validate?(text: string): string | null | undefined;
}

export interface ChoiceQuestion extends Question {
  label?: string;
  options: readonly { value: string; label: string; hint?: string }[];
  /** The first option unless given. */
  defaultValue?: string;
}

export type AskRequest = { id: number } & (({ kind: 'text' } & TextQuestion) | ({ kind: 'choice' } & ChoiceQuestion));

type Without<Member, Name extends PropertyKey> = Member extends unknown ? Omit<Member, Name> : never;

let queue: readonly AskRequest[] = [];
let lastId = 0;
const answers = new Map<number, (value: string | null) => void>();
const listeners = new Set<() => void>();

/** The text as it was typed, null when the user cancels. */
export const askText = (question: TextQuestion): Promise<string | null> => ask({ kind: 'text', ...question });

/** The value of the chosen option, null when the user cancels. */
export const askChoice = (question: ChoiceQuestion): Promise<string | null> => ask({ kind: 'choice', ...question });

function ask(question: Without<AskRequest, 'id'>): Promise<string | null> {
  return new Promise((resolve) => {
    const id = ++lastId;
    answers.set(id, resolve);
    change([...queue, { id, ...question }]);
  });
}

/** The question that is shown; the same object until it is answered. */
export const currentAsk = (): AskRequest | null => queue[0] ?? null;

/** The listener is called after every change of the queue. */
export function subscribeAsk(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Answers a question, null for a cancelled one. One that is answered already stays so. */
export function settleAsk(id: number, value: string | null): void {
  const answer = answers.get(id);
  if (!answer) return;
  answers.delete(id);
  answer(value);
  change(queue.filter((request) => request.id !== id));
}

function change(next: readonly AskRequest[]): void {
  queue = next;
  for (const listener of listeners) listener();
}
