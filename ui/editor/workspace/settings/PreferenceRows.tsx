import { useTranslation } from 'react-i18next';
import { DEFAULT_SETTINGS, formatGridStep, GRID_STEPS } from '../../../../model/drawing/settings.ts';
import { useLogo } from '../../export/logo.ts';
import { usePrefs } from '../../preferencesStore.ts';
import { ChoiceRow } from './ChoiceRow.tsx';
import { useCommonOptions } from './commonOptions.ts';
import { LogoPicker } from './LogoPicker.tsx';

/** What new drawings and exports start from. The open drawing stays as it is. */
export function PreferenceRows() {
  const { t } = useTranslation();
  const { standards, styles, dimLabels } = useCommonOptions();
  const { prefs, setPrefs } = usePrefs();
  const hasLogo = useLogo(({ url }) => url !== null);
  const { units } = DEFAULT_SETTINGS[prefs.standard];
  const off = [false, t('settings.off')] as const;
  const on = [true, t('settings.on')] as const;
  return (
    <>
      <ChoiceRow
        label={t('settings.prefsStandard')}
        value={prefs.standard}
        options={standards}
        onChange={(standard) => setPrefs({ standard })}
      />
      <ChoiceRow
        label={t('settings.prefsGrid')}
        value={prefs.gridIndex}
        options={([0, 1, 2] as const).map((place) => [place, formatGridStep(units, GRID_STEPS[units][place])])}
        onChange={(gridIndex) => setPrefs({ gridIndex })}
      />
      <ChoiceRow
        label={t('settings.style')}
        value={prefs.style}
        options={styles}
        onChange={(style) => setPrefs({ style })}
      />
      <ChoiceRow
        label={t('settings.dimLabels')}
        value={prefs.dimLabels}
        options={dimLabels}
        onChange={(dimLabels) => setPrefs({ dimLabels })}
      />
      <ChoiceRow
        label={t('settings.prefs3d')}
        value={prefs.view3dEngine}
        options={[on, off]}
        onChange={(view3dEngine) => setPrefs({ view3dEngine })}
      />
      <ChoiceRow
        label={t('settings.prefs3dBg')}
        value={prefs.view3dStyle}
        options={(['gray', 'paper', 'blue', 'white'] as const).map((style) => [style, t(`view3d.${style}`)])}
        onChange={(view3dStyle) => setPrefs({ view3dStyle })}
      />
      <ChoiceRow
        label={t('settings.prefsFieldInherit')}
        value={prefs.fieldInheritParams}
        options={[on, off]}
        onChange={(fieldInheritParams) => setPrefs({ fieldInheritParams })}
      />
      <LogoPicker />
      <ChoiceRow
        label={t('export.watermark')}
        value={prefs.watermark && hasLogo}
        options={[off, on]}
        onChange={(watermark) => hasLogo && setPrefs({ watermark })}
      />
    </>
  );
}
