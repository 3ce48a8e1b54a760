import { useTranslation } from 'react-i18next';
import type { ShapePart, ShapeStyle } from '../../../../model/drawing/objects.ts';
import { setPartParam } from '../../../../model/edit/objectList.ts';
import { Button } from '../../../kit/Button.tsx';
import { useStore } from '../../store.ts';
import { HatchDirection } from './HatchDirection.tsx';
import styles from './Properties.module.css';

const STYLES: readonly ShapeStyle[] = ['hatch', 'solid', 'dashed', 'none', 'black', 'ring'];

/** How a shape's outline and area are drawn. */
export function ShapeStyleFields({ shape }: { shape: ShapePart }) {
  const { t } = useTranslation();
  const exec = useStore((state) => state.exec);
  const { id, style: current = 'hatch' } = shape;
  return (
    <>
      <fieldset className={styles.choices}>
        <legend className={styles.label}>{t('props.lineStyle')}</legend>
        {STYLES.map((style) => (
          <Button
            key={style}
            size={28}
            pressed={style === current}
            onClick={() => exec('Çizgi biçimi', (draft) => setPartParam(draft, id, { style }))}
          >
            {t(`props.style.${style}`)}
          </Button>
        ))}
      </fieldset>
      {current === 'hatch' && <HatchDirection part={shape} />}
    </>
  );
}
