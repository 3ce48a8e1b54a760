// The yes/no questions of the page: any code asks and waits, the one ConfirmHost shows them, one after the other.
import { create } from 'zustand';

export interface ConfirmQuestion {
  title: string;
  /** The thing that it is about, by its name. */
  subject?: string;
  /** What the title leaves to say. Line breaks stay. */
  text?: string;
  /** Names the act, as in "Delete the weld". */
  ok?: string;
  /** False: there is nothing to decide, only to know. */
  cancel?: string | false;
  /** Agreeing deletes something. */
  danger?: boolean;
  /** It opens by itself, so no button has the focus: the next Enter may be meant for something else. */
  unasked?: boolean;
}

interface AskedQuestion extends ConfirmQuestion {
  id: number;
  answer(agreed: boolean | undefined): void;
}

export const useQuestions = create<AskedQuestion[]>()(() => []);
let lastId = 0;

/** Whether the user agrees. */
export const confirm = async (question: ConfirmQuestion): Promise<boolean> => (await decide(question)) === true;

/** Where `cancel` does something, too: which of the two the user presses. Undefined for neither, by Escape. */
export function decide(question: ConfirmQuestion): Promise<boolean | undefined> {
  return new Promise((resolve) => {
    const id = ++lastId;
    function answer(agreed: boolean | undefined) {
      useQuestions.setState((asked) => asked.filter((one) => one.id !== id), true);
      resolve(agreed);
    }
    useQuestions.setState((asked) => [...asked, { ...question, id, answer }], true);
  });
}
