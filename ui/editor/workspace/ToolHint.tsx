import { useMaskStore } from '#ui/drawing/scene/maskStore.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Hint } from '#ui/kit/states/Hint.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './ToolHint.module.css';
import { VIEWS } from './views.ts';

/** How what is going on works; undefined when nothing needs to be said. */
export function useHint(): string | undefined {
  const t = useLookup();
  const view = useStore((state) => state.view);
  const isExporting = useStore((state) => state.exportOpen);
  const tool = useStore((state) => state.tool);
  const mask = useMaskStore((state) => state.mask?.mode);
  if (isExporting) return t(view === '3d' ? 'hints.snapshot3d' : 'hints.snapshot');
  if (view === 'overview') return t('overview.hint');
  if (mask) return t(`mask.hint_${mask}`);
  return tool ? t(`hints.${tool}`) : undefined;
}

/**
 * The line at the foot of the window. Its place is always there: a screen reader only hears regions that it knows. That
 * also hears which view a key has shown.
 */
export function ToolHint() {
  const t = useLookup();
  const hint = useHint();
  const shown = useStore((state) => VIEWS.find(({ view }) => view === state.view)?.name);
  return (
    <div aria-live="polite">
      <span className={styles.heard}>{shown && t(`view.${shown}`)}</span>
      {hint && <Hint>{hint}</Hint>}
    </div>
  );
}
