/*
 * Shows the running version with a button that checks for a newer one, and below it what the last
 * check said. Everything shown comes from the release store.
 */
import { useEffect } from 'react';
import { api } from '#bridge/api.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { SettingRow } from '#ui/kit/entry/SettingRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ReleaseRow.module.css';
import { useRelease } from './releaseStore.ts';
import { RELEASE } from './texts.ts';

/** The version that is running, and whether there is a newer one. */
export function ReleaseRow() {
  const text = useTexts(RELEASE);
  const { current, state, latest, error, check } = useRelease();
  // Asks only while the store has no version yet. If that fails, the label keeps its "…".
  useEffect(() => {
    if (!current)
      api.appVersion().then(
        (version) => useRelease.setState({ current: version }),
        () => {}, // a plain browser has none
      );
  }, [current]);
  // All five texts are built on each render, whatever the state, so latest may still be null here.
  const said = {
    idle: '',
    checking: text.checking,
    latest: text.latest,
    available: text.available({ version: latest?.version ?? '' }),
    error: `${text.error}: ${error}`,
  }[state];
  return (
    <div className={styles.release}>
      <SettingRow label={text.version({ version: current || '…' })}>
        <Button size={28} disabled={state === 'checking'} onClick={() => void check(true)}>
          {text.check}
        </Button>
      </SettingRow>
      <p role="status" className={styles.said}>
        {said}
      </p>
    </div>
  );
}
