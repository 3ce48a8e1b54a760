import { ConfirmHost } from '#ui/kit/surfaces/ConfirmHost.tsx';
import { tx, useLanguage } from '#ui/text/language.ts';
import { AskDialog } from './AskDialog.tsx';
import type { AskRequest } from './askQueue.ts';

/** The question, if there is one, and above it the yes/no questions. */
export function Questions({ request }: { request: AskRequest | null }) {
  const language = useLanguage();
  return (
    <>
      {request && <AskDialog key={request.id} request={request} />}
      <ConfirmHost ok={tx(language, 'Tamam', 'OK')} cancel={tx(language, 'Vazgeç', 'Cancel')} />
    </>
  );
}
