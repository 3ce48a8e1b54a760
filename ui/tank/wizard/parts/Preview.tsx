/*
 * Draws the tank under edit either as its shell or as the plan of its bottom. Layout and extras
 * are worked out once from a deferred tank, and the same picture goes to whichever view is asked
 * for.
 */
import { useDeferredValue, useMemo } from 'react';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { PlanView } from '../../drawing/PlanView.tsx';
import { previewExtras } from '../../drawing/previewExtras.ts';
import { ShellView } from '../../drawing/ShellView.tsx';
import styles from './Preview.module.css';

const HEIGHT = { shell: 210, bottom: 280 };

/** The tank as it would be built. It follows each entry as soon as that is shown. */
export function Preview({ tank, view }: { tank: TankDefinition; view: 'shell' | 'bottom' }) {
  const t = useDeferredValue(tank);
  // While the deferred tank lags behind the prop, t is still the old object and the old picture is
  // reused. Without the memo, the urgent render after an entry would work out a layout too.
  const picture = useMemo(() => {
    const layout = layoutOf(t);
    return { t, layout, ...previewExtras(layout) };
  }, [t]);
  // Taken from t and not from the prop, so that fitKey matches the layout being drawn.
  const { diameter, courses, bottom } = t;
  const height = HEIGHT[view];
  return (
    <div className={styles.preview} style={{ height }}>
      {view === 'shell' ? (
        <ShellView
          {...picture}
          height={height}
          fitKey={`wiz|${diameter}|${courses.length}|${picture.layout.shellLength}`}
        />
      ) : (
        <PlanView {...picture} height={height} view="bottom" fitKey={`wiz|${diameter}|${bottom.mode}`} />
      )}
    </div>
  );
}
