// From a heat to what is made of it, and back.
import { openTab } from '#ui/page/toolTab.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';

export function openInspection(id: string): void {
  useInspection.getState().focus(id);
  openTab('inspection');
}

export function openWeld(project: string, weld: string): void {
  const { setActive, setView, setFocusWeld } = useWeldLog.getState();
  setActive(project);
  setView('log');
  setFocusWeld(weld);
  openTab('weldlog');
}

/** The map shows the tank that was chosen last in the project. */
export function openTankMap(project: string, tank: string): void {
  const { setActive, setView, setActiveTank } = useWeldLog.getState();
  setActive(project);
  setActiveTank(project, tank);
  setView('map');
  openTab('weldlog');
}
