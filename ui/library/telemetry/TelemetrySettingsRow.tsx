/*
 * Shows the switch for the reports, whose value lives in the shared store and not in the
 * component. Mounting asks the back end for it, and a change reaches the store only by way of the
 * back end's answer. Until a first state is there, the box is drawn ticked but disabled, so nobody
 * can change a value that isn't known yet.
 */
import { useEffect, useState } from 'react';
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import { errText } from '#model/errText.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { SettingRow } from '#ui/kit/entry/SettingRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './TelemetrySettingsRow.module.css';
import { markShown, useTelemetryUi } from './telemetryStore.ts';
import { TELEMETRY } from './texts.ts';

/** The setting that switches the anonymous reports off. */
export function TelemetrySettingsRow() {
  const text = useTexts(TELEMETRY);
  const { state, refresh, setDetails } = useTelemetryUi();
  const [busy, setBusy] = useState(false);
  useEffect(() => void refresh(), [refresh]);
  // Stands below the hooks, because React needs the same hooks in the same order on every render.
  if (!hasBridge()) return null;

  /** After a failure the switch stays as it was. */
  async function set(enabled: boolean) {
    setBusy(true);
    try {
      // The store takes what the back end answers, not `enabled` itself. If the call rejects,
      // `markShown` is skipped too.
      useTelemetryUi.setState({ state: await api.telemetry.setEnabled(enabled) });
      markShown();
    } catch (error) {
      notifyError(errText(error));
      throw error; // and is reported, as far as reports may be made
    } finally {
      setBusy(false);
    }
  }
  return (
    <div className={styles.setting}>
      <SettingRow label={text.settingsLabel}>
        <Check checked={state?.enabled ?? true} disabled={!state || busy} onChange={set} />
      </SettingRow>
      <p className={styles.hint}>{text.settingsHint}</p>
      <Button kind="quiet" size={24} className={styles.details} onClick={() => setDetails(true)}>
        {text.showSent}
      </Button>
    </div>
  );
}
