import type { ComponentType } from 'react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldIssue } from '#model/weldlog/alerts/welderChecks.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import type { WelderRefs } from '#model/weldlog/welderRef.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import { AskAdd } from './AskAdd.tsx';
import { CodeEditor } from './CodeEditor.tsx';
import { HoverCards } from './HoverCards.tsx';
import { JunctionMenu } from './JunctionMenu.tsx';
import { MapDialogs, MapWizard } from './MapDialogs.tsx';
import { MarkMenu } from './MarkMenu.tsx';
import { SeamMenu } from './SeamMenu.tsx';

export interface MapOverlaysProps {
  view: TankView;
  model: TankRuleModel;
  welders: WelderRefs;
  /** The issues by the ids of the welds; undefined while no register of welders is known. */
  issues: ReadonlyMap<string, readonly WeldIssue[]> | undefined;
  /** Shows all of one weld beside the map. The weld log has it, and hands it in. */
  WeldDrawer: ComponentType<WeldDrawerProps>;
}

interface WeldDrawerProps {
  project: TankView;
  weldId: string;
  welders: WelderRefs;
  issues: readonly WeldIssue[] | undefined;
  onOpen(weldId: string): void;
  onClose(): void;
}

/** What lies above the page of a tank: cards, menus, questions and dialogs. */
export function MapOverlays({ view, model, welders, issues, WeldDrawer }: MapOverlaysProps) {
  const drawer = useTankMap((state) => state.drawer);
  return (
    <>
      <HoverCards {...{ view, model, welders, issues }} />
      <SeamMenu model={model} />
      <JunctionMenu model={model} />
      <MarkMenu model={model} />
      <CodeEditor />
      <AskAdd />
      <MapWizard project={view} />
      <MapDialogs {...{ view, model }} />
      {drawer && (
        <WeldDrawer
          project={view}
          weldId={drawer}
          welders={welders}
          issues={issues?.get(drawer)}
          onOpen={(id) => showOnMap({ drawer: id })}
          onClose={() => showOnMap({ drawer: null })}
        />
      )}
    </>
  );
}
