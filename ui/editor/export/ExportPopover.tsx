import { useTranslation } from 'react-i18next';
import { Button } from '../../kit/Button.tsx';
import { usePrefs } from '../preferencesStore.ts';
import { useStore } from '../store.ts';
import { BarPopover } from '../workspace/BarPopover.tsx';
import { ChoiceRow } from '../workspace/settings/ChoiceRow.tsx';
import { LogoPicker } from '../workspace/settings/LogoPicker.tsx';
import { WatermarkRow } from '../workspace/settings/WatermarkRow.tsx';
import styles from './ExportPopover.module.css';
import { copyToClipboard, exportToFile } from './exportImage.ts';

/** The shown view as a picture: how it shall look, and where it goes. */
export function ExportPopover() {
  return useStore((state) => state.exportOpen) && <Export />;
}

function Export() {
  const { t } = useTranslation();
  const view = useStore((state) => state.lastEditView);
  const { prefs, setPrefs } = usePrefs();
  /** The outcome is told when it is there. */
  function start(work: Promise<void>) {
    void work;
    useStore.getState().setExportOpen(false);
  }
  return (
    <BarPopover aria-label={t('export.title')} className={styles.export}>
      <div className={styles.body}>
        <h2 className={styles.title}>
          {t('bar.snapshot')} · {view} {t(view === 1 ? 'view.joint' : 'view.pass')}
        </h2>
        <ChoiceRow
          label={t('export.dpi')}
          value={prefs.dpi}
          options={([150, 300, 600] as const).map((dpi) => [dpi, `${dpi}`])}
          onChange={(dpi) => setPrefs({ dpi })}
        />
        <ChoiceRow
          label={t('export.background')}
          value={prefs.transparent}
          options={[
            [false, t('export.white')],
            [true, t('export.transparent')],
          ]}
          onChange={(transparent) => setPrefs({ transparent })}
        />
        <LogoPicker />
        <WatermarkRow />
        <ChoiceRow
          label={t('export.svgText')}
          value={prefs.svgText}
          options={[
            ['system', t('export.svgSystem')],
            ['embed', t('export.svgEmbed')],
          ]}
          onChange={(svgText) => setPrefs({ svgText })}
        />
        <div className={styles.actions}>
          <Button kind="primary" onClick={() => start(exportToFile('png', prefs))}>
            {t('export.png')}
          </Button>
          <Button onClick={() => start(exportToFile('svg', prefs))}>{t('export.svg')}</Button>
          <Button onClick={() => start(copyToClipboard(prefs))}>{t('export.copy')}</Button>
        </div>
      </div>
    </BarPopover>
  );
}
