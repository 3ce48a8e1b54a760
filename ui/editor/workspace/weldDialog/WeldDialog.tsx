import { useId, useMemo } from 'react';
import type { DrawingSettings } from '../../../../model/drawing/document.ts';
import { layoutWeldSymbol } from '../../../../model/drawing/symbolLayout.ts';
import { renderWeldSymbolSvg } from '../../../../model/drawing/symbolSvg.ts';
import { symbolDisplayUnits, symbolToDisplay } from '../../../../model/drawing/symbolUnits.ts';
import type { WeldSymbol } from '../../../../model/drawing/weldSymbol.ts';
import { tx, useLanguage } from '../../../text/language.ts';
import styles from './WeldDialog.module.css';

export interface WeldDialogProps extends Pick<DrawingSettings, 'standard' | 'isoSystem' | 'units' | 'inchFraction'> {
  value: WeldSymbol;
  /** Gets the whole new symbol at each change. */
  onChange(symbol: WeldSymbol): void;
}

/** Edits a weld symbol. It knows neither the drawing nor the store. */
export function WeldDialog({ value, standard, units, isoSystem, inchFraction }: WeldDialogProps) {
  const language = useLanguage();
  const heading = useId();
  const picture = useMemo(() => {
    const shown = symbolDisplayUnits(standard, units);
    const layout = layoutWeldSymbol(symbolToDisplay(value, shown), standard, { isoSystem, units: shown, inchFraction });
    return `data:image/svg+xml,${encodeURIComponent(renderWeldSymbolSvg(layout))}`;
  }, [value, standard, units, isoSystem, inchFraction]);
  return (
    <section aria-labelledby={heading}>
      <h2 id={heading} className={styles.heading}>
        {tx(language, 'Kaynak sembolünü düzenle', 'Edit weld symbol')}
      </h2>
      <img src={picture} alt={tx(language, 'Önizleme', 'Preview')} className={styles.preview} />
    </section>
  );
}
