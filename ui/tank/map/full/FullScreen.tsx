/*
 * Lays the maps over the whole window: the bar on top, then either the 3D model or the flat
 * drawings, with the legend and a side panel if they are switched on. The view comes in as a prop,
 * and changes go out through setFs to the map store. A search in the bar sets the store's focus;
 * useSought picks it up here, switches to a view that draws the element and passes it down to the
 * drawings. While the layer is mounted it holds the keyboard focus, and on closing it hands the
 * focus back.
 */
import { type KeyboardEvent, type RefObject, useEffect, useRef, useState } from 'react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import type { WeldLogAlert } from '#model/weldlog/alerts/alert.ts';
import { isTyping } from '#ui/page/keys.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { RuleSummary } from '../../dashboard/RuleSummary.tsx';
import { focusAgain } from '../../drawing/focusAgain.ts';
import type { MapFocus } from '../../drawing/inputs.ts';
import { PlanView } from '../../drawing/PlanView.tsx';
import { ShellView } from '../../drawing/ShellView.tsx';
import { LegendPanel } from '../legend/LegendPanel.tsx';
import { drawnOn } from '../panes/drawnOn.ts';
import { ModelView } from '../panes/ModelView.tsx';
import { CourseProgress } from '../side/CourseProgress.tsx';
import { SIDE_PANELS } from '../side/sidePanels.ts';
import { arrange, type FsView, goto, setFs, useTankMap } from '../state/mapState.ts';
import { useViewInputs } from '../useViewInputs.ts';
import { FullBar } from './FullBar.tsx';
import styles from './FullScreen.module.css';
import { TEXTS } from './texts.ts';

interface FullScreenProps {
  model: TankRuleModel;
  /** The alerts of the whole project. */
  alerts: readonly WeldLogAlert[];
  /**
   * The view being shown; setFs is how it is changed or closed.
   */
  view: FsView;
}

/** The maps over the whole window. */
export function FullScreen({ model, alerts, view }: FullScreenProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const hasSide = useTankMap((state) => state.fsSide);
  const hasLegend = useTankMap((state) => state.fsLegend);
  const layer = useRef<HTMLElement>(null);
  // Runs after the section is mounted, when the ref is filled.
  useKeyboardInside(layer);
  // Kept here and not in Drawings, which is not mounted in the 3D view. A code searched there
  // still has to bring up the drawing.
  const sought = useSought(model.layout, view);

  /** Elsewhere the page takes the key. */
  function leaveEntry({ key, target, currentTarget }: KeyboardEvent) {
    // Escape on an open list or menu belongs to that control and must not close the whole view as
    // well.
    const isOpen = target instanceof Element && target.ariaExpanded === 'true';
    // React also passes up keys from portals, such as a dialog opened from here, although their
    // elements lie outside the section. The contains test leaves those alone.
    if (key === 'Escape' && !isOpen && currentTarget.contains(target as Node) && isTyping(target)) setFs(null);
  }
  return (
    <section
      ref={layer}
      tabIndex={-1}
      aria-label={text.label}
      data-side={hasSide || undefined}
      className={styles.full}
      onKeyDown={leaveEntry}
    >
      <FullBar {...{ model, alerts, view }} />
      <div data-view={view} className={styles.maps}>
        {view === '3d' ? <ModelView model={model} /> : <Drawings {...{ model, view, sought }} />}
      </div>
      {hasLegend && (
        <LegendPanel model={model} className={styles.legend} onClose={() => arrange({ fsLegend: false })} />
      )}
      {hasSide && (
        <aside className={styles.side}>
          <h3>{SIDE_PANELS.progress.label[language]}</h3>
          <CourseProgress model={model} />
          <h3>{SIDE_PANELS.rules.label[language]}</h3>
          <RuleSummary compact model={model} onFocus={goto} />
        </aside>
      )}
    </section>
  );
}

interface DrawingsProps {
  model: TankRuleModel;
  /**
   * The 3D view goes to ModelView instead. Of the rest, "both" draws shell and bottom, and the
   * other two draw one each.
   */
  view: Exclude<FsView, '3d'>;
  sought: MapFocus | undefined;
}

function Drawings({ model, view, sought }: DrawingsProps) {
  // The focus must come after the spread: it replaces the one from the inputs even when undefined,
  // so a focus set before the screen was opened is not passed on.
  const inputs = { ...useViewInputs(model), focus: sought };
  // The view is part of the key, so the same tank has one key under "shell" and another under
  // "both".
  const fitKey = `${inputs.fitKey}|${view}`;
  return (
    <>
      {view !== 'bottom' && <ShellView {...inputs} fitKey={fitKey} />}
      {view !== 'shell' && <PlanView {...inputs} fitKey={fitKey} view="bottom" />}
    </>
  );
}

/** What has been looked for since the screen was filled. The drawing that has it is shown. */
function useSought(layout: TankLayout, view: FsView): MapFocus | undefined {
  const focus = useTankMap((state) => state.focus);
  // State without a setter keeps the value of the first render. The comparison is by identity, so
  // a later focus counts as sought even if it names the same element.
  const [before] = useState(focus);
  const sought = focus && focus !== before ? focus : undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: then the user may choose another view
  useEffect(() => {
    // A seam of the shell sought while "bottom" or "3d" is shown gives "shell", which differs from
    // the view, so "both" is set. If "both" is already shown, setting it again changes nothing.
    const drawing = sought && drawnOn(layout, sought.key);
    if (drawing === 'roof') {
      // Its plan is on the page alone.
      setFs(null);
      // The full view is closed first, then the key is given to goto once more for the page. The
      // fallback is for the type checker, as "roof" can come up only when something is sought.
      goto(sought?.key ?? '');
    } else if (drawing && drawing !== view) setFs('both');
  }, [sought]);
  return sought;
}

/** The page below is out of reach. What had the focus there gets it back. */
function useKeyboardInside(layer: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    // Must be read before the next line moves the focus, or the layer itself would be remembered.
    const before = document.activeElement;
    layer.current?.focus();
    return () => {
      // By then the page is to be seen again.
      setTimeout(() => focusAgain(before));
    };
  }, [layer]);
}
