import { useSyncExternalStore } from 'react';
import { ConfirmHost } from '../kit/ConfirmHost.tsx';
import { tx, useLanguage } from '../text/language.ts';
import { AskDialog } from './AskDialog.tsx';
import { currentAsk, subscribeAsk } from './askQueue.ts';

/** Shows the first question that waits for an answer, and the yes/no questions. */
export function AskDialogHost() {
  const request = useSyncExternalStore(subscribeAsk, currentAsk);
  const language = useLanguage();
  return (
    <>
      {request && <AskDialog key={request.id} request={request} />}
      <ConfirmHost ok={tx(language, 'Tamam', 'OK')} cancel={tx(language, 'Vazgeç', 'Cancel')} />
    </>
  );
}
