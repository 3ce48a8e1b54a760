import { api } from '../../../bridge/api.ts';
import { notifyError } from '../../feedback/notifyError.ts';
import { JobButton } from '../../kit/actions/JobButton.tsx';
import { PageSection } from '../../kit/surfaces/PageSection.tsx';
import { useServerLock } from '../../records/access/serverLock.ts';
import { useTexts } from '../../text/texts.ts';
import { lanErrText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import { LAN_TEXTS } from './texts.ts';

export function TurnOff() {
  const text = useTexts(LAN_TEXTS).off;
  const turnOff = () => api.lan.setMode('off').catch((error) => notifyError(lanErrText(error)));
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
