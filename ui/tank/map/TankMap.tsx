/*
 * Shows one tank of a project as a page with head, toolbar and either the map, a dashboard or a
 * list of films. `TankMap` gets the rule model and turns to an empty page when there is no tank to
 * show; otherwise `OneTank` hands the same model to all parts below it. What is visible comes from
 * the map store, not from props. The full screen and the overlays go through a portal into the
 * body, beside the page.
 */
import { createPortal } from 'react-dom';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogAlert } from '#model/weldlog/alerts/alert.ts';
import { isViewOf, type ProjectView, type TankView } from '#model/weldlog/tankViews.ts';
import { useTexts } from '#ui/text/texts.ts';
import { FilmListView } from '../dashboard/FilmListView.tsx';
import { Section } from '../dashboard/Section.tsx';
import { TankDashboardView } from '../dashboard/TankDashboardView.tsx';
import { useTankModel } from '../look/tankModel.ts';
import { FullScreen } from './full/FullScreen.tsx';
import { CodeClashes } from './head/CodeClashes.tsx';
import { EmptyMap } from './head/EmptyMap.tsx';
import { MapToolbar } from './head/MapToolbar.tsx';
import { TankHead } from './head/TankHead.tsx';
import { MapOverlays, type MapOverlaysProps } from './menus/MapOverlays.tsx';
import { RulesCard } from './menus/RulesCard.tsx';
import { MapPanes } from './panes/MapPanes.tsx';
import { ModelPane } from './panes/ModelPane.tsx';
import { goto, useTankMap } from './state/mapState.ts';
import styles from './TankMap.module.css';
import { ToleranceCounts } from './tolerances/ToleranceCounts.tsx';
import { ToleranceTable } from './tolerances/ToleranceTable.tsx';
import { TEXTS } from './tolerances/texts.ts';
import { useMapPage } from './useMapPage.ts';

/**
 * The picked props are only passed through, so their types are taken from `MapOverlays`. `alerts`
 * goes another way, to the full screen alone.
 */
interface TankMapProps extends Pick<MapOverlaysProps, 'welders' | 'issues' | 'WeldDrawer'> {
  project: ProjectView;
  /** The alerts of the project. */
  alerts: readonly WeldLogAlert[];
}

/** The tanks of a project, one at a time. */
export function TankMap({ project, ...rest }: TankMapProps) {
  // Both hooks have to stand before the early return, as React needs the same hooks in each
  // render.
  useMapPage();
  const model = useTankModel(project);
  // After this check the project passes as the `TankView` that `OneTank` requires. A model whose
  // tank the view does not show counts as none.
  if (!model || !isViewOf(project, model.t.id)) return <EmptyMap project={project} />;
  return <OneTank view={project} model={model} {...rest} />;
}

interface OneTankProps extends Omit<TankMapProps, 'project'> {
  view: TankView;
  model: TankRuleModel;
}

function OneTank({ view, model, alerts, ...rest }: OneTankProps) {
  const shown = useTankMap((state) => state.view);
  const full = useTankMap((state) => state.fs);
  const has3d = useTankMap((state) => state.show3d);
  const hasRules = useTankMap((state) => state.rulesOpen);
  // While the full screen is open, the map on the page gives way. `MapPanes` is then hidden and
  // not unmounted, so its React state outlasts a visit to the dashboard, whereas the other
  // contents are mounted anew.
  const isMap = shown === 'map' && full === null;
  return (
    <>
      <div className={styles.page}>
        <TankHead {...{ view, model }} />
        <MapToolbar model={model} />
        <CodeClashes model={model} />
        {hasRules && <RulesCard tank={model.t} />}
        {shown === 'dash' && <Dashboard {...{ view, model }} />}
        {shown === 'films' && <FilmListView model={model} onFocus={goto} />}
        {isMap && has3d && <ModelPane model={model} />}
        <MapPanes model={model} hidden={!isMap} />
      </div>
      {/* Above the whole window, also when the drawings fill it. */}
      {createPortal(
        <>
          {full && <FullScreen {...{ model, alerts }} view={full} />}
          <MapOverlays {...{ view, model }} {...rest} />
        </>,
        document.body,
      )}
    </>
  );
}

function Dashboard({ view, model }: { view: TankView; model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  return (
    <>
      <TankDashboardView model={model} project={view} onFocus={goto} />
      <Section title={text.title} note={<ToleranceCounts model={model} />}>
        <ToleranceTable compact model={model} />
      </Section>
    </>
  );
}
