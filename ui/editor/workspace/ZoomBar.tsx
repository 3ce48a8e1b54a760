import { Minus, Plus } from 'lucide-react';
import { useTranslation } from 'react-i18next';
import { Bar } from '../../kit/Bar.tsx';
import { Btn } from '../../kit/Btn.tsx';
import { tx, useLanguage } from '../../text/language.ts';
import { useZoomPercent } from '../state/useZoomPercent.ts';
import { isEditView } from '../state/view.ts';
import { ZOOM_IN, ZOOM_OUT } from '../state/viewport.ts';
import { useStore } from '../store.ts';
import styles from './TopBar.module.css';

/** How large the drawing is shown. */
export function ZoomBar() {
  const { t } = useTranslation();
  const { zoomBy } = useStore.getState();
  const isDrawing = useStore(({ view }) => isEditView(view));
  const isZoomed = useStore(({ viewport }) => Math.abs(viewport.zoom - 1) > 0.005);
  return (
    <Bar label={t('sys.aria.zoom')} className={styles.zoom}>
      {isDrawing && isZoomed && <Readout />}
      <Btn icon={Plus} label={t('zoom.in')} disabled={!isDrawing} onClick={() => zoomBy(ZOOM_IN)} />
      <Btn icon={Minus} label={t('zoom.out')} disabled={!isDrawing} onClick={() => zoomBy(ZOOM_OUT)} />
    </Bar>
  );
}

function Readout() {
  const { t } = useTranslation();
  const language = useLanguage();
  const { resetZoom } = useStore.getState();
  const percent = useZoomPercent();
  return (
    <>
      <span className={styles.readout} data-steady>
        {`${percent}%`}
      </span>
      <Btn icon="1:1" label={t('zoom.reset')} aria-label={tx(language, '%100', '100%')} onClick={resetZoom} />
    </>
  );
}
