/*
 * Offers the buttons that steer the 3D view of a tank. It keeps no state: what is switched on
 * comes in as `look`, and each press is handed to the caller, who has to pass the new look back in
 * for a button to appear pressed.
 */
import { Download, Maximize, Scissors } from 'lucide-react';
import { Bar, BarSeparator } from '#ui/kit/actions/Bar.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './TankScene.module.css';
import { VIEW_NAMES, type ViewName } from './tankOrbit.ts';
import { TEXTS } from './texts.ts';

export interface SceneLook {
  /** Without the near half. */
  cut: boolean;
  /** With the plates of bottom and roof. */
  flats: boolean;
  codes: boolean;
}

interface SceneBarProps {
  look: SceneLook;
  /**
   * Gets the complete look with one switch turned over, not just the difference.
   */
  onLook(look: SceneLook): void;
  onView(name: ViewName): void;
  onFit(): void;
  onSave(): void;
}

/** From where the tank is seen, and what is seen of it. */
export function SceneBar({ look, onLook, onView, onFit, onSave }: SceneBarProps) {
  const text = useTexts(TEXTS);
  // `as const` keeps the literal types, without which 'quiet' would widen to string.
  const small = { kind: 'quiet', size: 24 } as const;
  // Makes the props of a switch from its name. With only `flats` on, pressing 'cut' reports cut
  // and flats on and codes still off. This works as long as every member of SceneLook is a
  // boolean.
  const toggle = (name: keyof SceneLook) => ({
    pressed: look[name],
    onClick: () => onLook({ ...look, [name]: !look[name] }),
  });
  return (
    <Bar label={text.label} className={styles.bar}>
      {VIEW_NAMES.map((name) => (
        <Button key={name} {...small} onClick={() => onView(name)}>
          {text.views[name]}
        </Button>
      ))}
      <BarSeparator />
      <Button {...small} icon={Maximize} {...tooltip(text.fitTip)} onClick={onFit}>
        {text.fit}
      </Button>
      <Button {...small} icon={Scissors} {...tooltip(text.cutTip)} {...toggle('cut')}>
        {text.cut}
      </Button>
      <Button {...small} {...toggle('flats')}>
        {text.flats}
      </Button>
      <Button {...small} {...toggle('codes')}>
        {text.labels}
      </Button>
      <Button {...small} icon={Download} {...tooltip(text.pngTip)} onClick={onSave}>
        PNG
      </Button>
    </Bar>
  );
}
