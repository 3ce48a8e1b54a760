import { useSyncExternalStore } from 'react';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { loadedLater } from '#ui/page/onDemand.tsx';
import { currentAsk, subscribeAsk } from './askQueue.ts';

const Questions = loadedLater(async () => (await import('./Questions.tsx')).Questions);

/** Shows the first question that waits for an answer, and the yes/no questions. */
export function AskDialogHost() {
  const request = useSyncExternalStore(subscribeAsk, currentAsk);
  const hasYesNo = useQuestions(({ length }) => length > 0);
  return (request || hasYesNo) && <Questions request={request} />;
}
