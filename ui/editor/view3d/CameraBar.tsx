import { Bar, BarSeparator } from '#ui/kit/actions/Bar.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import type { CameraPose } from '#ui/stage3d/orbit.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './bars.module.css';
import { CAM_ORDER, CAM_POSES, POSE_ANGLED } from './orbit.ts';

/** What stays while the engine is switched off and on again. */
export interface Look {
  ortho: boolean;
  labels: boolean;
}

interface CameraBarProps {
  look: Look;
  onLook(look: Look): void;
  /** Shows the whole model, from the pose when there is one. */
  onFit(pose?: CameraPose): void;
}

/** From where the model is seen, and what is seen with it. */
export function CameraBar({ look, onLook, onFit }: CameraBarProps) {
  const t = useLookup();
  return (
    <Bar label={t('view3d.title')}>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset has a look and a layout of its own */}
      <div role="group" aria-label={t('zv.pView')} title={t('zv.camHint')} className={styles.group}>
        {CAM_ORDER.map((pose) => (
          <Button key={pose} kind="quiet" size={28} onClick={() => onFit(CAM_POSES[pose])}>
            {t(`zv.cam_${pose}`)}
          </Button>
        ))}
        <Button kind="quiet" size={28} onClick={() => onFit(POSE_ANGLED)}>
          {t('view3d.angled')}
        </Button>
      </div>
      <BarSeparator />
      <Button
        kind="quiet"
        size={28}
        title={`${t('zv.ortho')} (Numpad 5)`}
        pressed={look.ortho}
        onClick={() => onLook({ ...look, ortho: !look.ortho })}
      >
        {t('zv.ortho')}
      </Button>
      <Button kind="quiet" size={28} onClick={() => onFit()}>
        {t('view3d.fit')}
      </Button>
      <Button kind="quiet" size={28} pressed={look.labels} onClick={() => onLook({ ...look, labels: !look.labels })}>
        {t('zv.labels')}
      </Button>
    </Bar>
  );
}
