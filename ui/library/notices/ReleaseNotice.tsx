import { useEffect } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { NoticeCard } from './NoticeCard.tsx';
import styles from './ReleaseNotice.module.css';
import { startReleaseChecks, useRelease } from './releaseStore.ts';
import { RELEASE, UPDATE } from './texts.ts';

/** A newer version of the program. It stays until the user puts it away; a mandatory one until it is installed. */
export function ReleaseNotice() {
  const text = useTexts(RELEASE);
  const { later } = useTexts(UPDATE);
  const { state, latest, dismissed, dismiss } = useRelease();
  useEffect(startReleaseChecks, []);
  if (state !== 'available' || !latest) return null;
  const { version, notes, url, mandatory } = latest;
  if (dismissed === version && !mandatory) return null;
  /** Only secure addresses leave the program: another one can be copied. */
  const isSecure = url.startsWith('https:');
  return (
    <NoticeCard
      actions={
        <>
          {!mandatory && (
            <Button kind="quiet" size={24} onClick={() => dismiss(version)}>
              {later}
            </Button>
          )}
          {isSecure && <a href={url}>{text.download}</a>}
        </>
      }
    >
      <b>{text.available({ version })}</b>
      {notes && <p className={styles.notes}>{notes}</p>}
      {url && !isSecure && <p className={styles.address}>{url}</p>}
    </NoticeCard>
  );
}
