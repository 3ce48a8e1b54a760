import { Minus, Plus } from 'lucide-react';
import { isEditView } from '#ui/drawing/state/view.ts';
import { ZOOM_IN, ZOOM_OUT } from '#ui/drawing/state/viewport.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useZoomPercent } from '#ui/drawing/useZoomPercent.ts';
import { Bar } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tx, useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './TopBar.module.css';

/** How large the drawing is shown. */
export function ZoomBar() {
  const t = useLookup();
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
  const t = useLookup();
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
