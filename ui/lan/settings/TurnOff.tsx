/*
 * Switches this computer's network mode off, after a question if there are changes the server does
 * not have. The job reads the status at the moment of the click, not the one last drawn.
 */
import { api } from '#bridge/api.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useServerLock } from '#ui/records/access/serverLock.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanErrText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import { LAN_TEXTS } from './texts.ts';

export function TurnOff() {
  const text = useTexts(LAN_TEXTS).off;
  async function turnOff(): Promise<void> {
    const { status } = useLan.getState();
    // Unsent changes and conflicts both count: 2 and 1 ask about 3. A sum of 0, also when no
    // status is known, skips the question.
    const count = (status?.unsent ?? 0) + (status?.conflicts ?? 0);
    const question = { title: text.waiting.title({ count }), text: text.waiting.text, ok: text.button, danger: true };
    if (count > 0 && !(await confirm(question))) return;
    // A failure becomes a notice here, so JobButton sees the job end normally.
    await api.lan.setMode('off').catch((error) => notifyError(lanErrText(error)));
  }
  return (
    <PageSection title={text.title}>
      <p className={page.text}>{text.text}</p>
      <div className={page.row}>
        <JobButton kind="primary" reason={useServerLock()} job={turnOff}>
          {text.button}
        </JobButton>
      </div>
    </PageSection>
  );
}
