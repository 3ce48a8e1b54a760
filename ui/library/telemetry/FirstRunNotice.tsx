/*
 * Shows a card about the anonymous reports some time after the start, if an endpoint is set and
 * the notice hasn't been shown yet. Both buttons close it through `close`; one of them opens the
 * details dialog first, by way of the shared store.
 */
import { useEffect, useState } from 'react';
import { api } from '#bridge/api.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { NoticeCard } from '../notices/NoticeCard.tsx';
import { markShown, useTelemetryUi } from './telemetryStore.ts';
import { TELEMETRY } from './texts.ts';

/** The first screen comes first, in ms. */
const LATER = 2500;

/** Tells once that there are anonymous reports. */
export function FirstRunNotice() {
  const text = useTexts(TELEMETRY);
  const [shown, setShown] = useState(false);
  useEffect(() => {
    const look = () =>
      api.telemetry.state().then(
        ({ noticeShown, endpoint }) => setShown(endpoint && !noticeShown),
        () => {}, // a plain browser has no reports
      );
    const timer = setTimeout(look, LATER);
    // If the component goes away before the 2.5 seconds are over, the state is never asked for.
    return () => clearTimeout(timer);
  }, []);
  if (!shown) return null;
  // Hiding the card is local to this component; `markShown` is called as well so that closing
  // counts beyond it.
  function close() {
    markShown();
    setShown(false);
  }
  return (
    <NoticeCard
      actions={
        <>
          <Button
            kind="quiet"
            size={24}
            onClick={() => {
              useTelemetryUi.getState().setDetails(true);
              close();
            }}
          >
            {text.details}
          </Button>
          <Button size={24} onClick={close}>
            {text.ok}
          </Button>
        </>
      }
    >
      {text.notice}
    </NoticeCard>
  );
}
