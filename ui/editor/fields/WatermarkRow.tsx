import { useLogo } from '#ui/drawing/picture/logo.ts';
import { usePrefs } from '#ui/drawing/state/preferencesStore.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { ChoiceRow } from './ChoiceRow.tsx';

/** Whether exports carry the logo. Without one it is off, and the choice is kept for the next logo. */
export function WatermarkRow() {
  const t = useLookup();
  const { prefs, setPrefs } = usePrefs();
  const hasLogo = useLogo(({ url }) => url !== null);
  return (
    <ChoiceRow
      label={t('export.watermark')}
      value={prefs.watermark && hasLogo}
      options={[
        [false, t('settings.off')],
        [true, t('settings.on')],
      ]}
      onChange={(watermark) => hasLogo && setPrefs({ watermark })}
    />
  );
}
