import { useEffect } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { markShown, useTelemetryUi } from './telemetryStore.ts';
import { TELEMETRY } from './texts.ts';

/** The notice in a screen that everybody reads at the first start. It then counts as read. */
export function TelemetryInfoLine({ className }: { className?: string }) {
  const text = useTexts(TELEMETRY);
  useEffect(markShown, []);
  return (
    <p className={className}>
      {text.notice}{' '}
      <Button kind="quiet" size={24} onClick={() => useTelemetryUi.getState().setDetails(true)}>
        {text.details}
      </Button>
    </p>
  );
}
