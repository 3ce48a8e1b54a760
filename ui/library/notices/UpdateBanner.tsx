/*
 * Follows the update messages of the back end and shows the last one: a percentage on the way,
 * then a choice between restarting and waiting. Nothing shows before the first message.
 */
import { useEffect, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { UpdateStatus } from '#bridge/update.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { NoticeCard } from './NoticeCard.tsx';
import { UPDATE } from './texts.ts';

/** How an update comes along, where the program brings it itself. */
export function UpdateBanner() {
  const text = useTexts(UPDATE);
  const [status, setStatus] = useState<UpdateStatus | null>(null);
  // onStatus returns what ends the subscription, and the effect passes it on as its cleanup.
  useEffect(
    () =>
      api.update.onStatus((next) => {
        // A failure goes to the console only, and the card disappears.
        if (next.state === 'error') console.warn('Güncelleme denetimi başarısız:', next.message);
        setStatus(next);
      }),
    [],
  );
  if (!status || status.state === 'error') return null;
  const { version = '', percent = 0 } = status;
  if (status.state !== 'ready') return <NoticeCard>{text.downloading({ percent })}</NoticeCard>;
  // "Later" just forgets the status, so the next message brings the card back.
  return (
    <NoticeCard
      actions={
        <>
          <Button kind="quiet" size={24} onClick={() => setStatus(null)}>
            {text.later}
          </Button>
          <Button kind="primary" size={24} onClick={() => void api.update.install()}>
            {text.restart}
          </Button>
        </>
      }
    >
      {text.ready({ version })}
    </NoticeCard>
  );
}
