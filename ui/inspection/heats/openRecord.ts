// From a heat to what is made of it, and back.
import { openTab } from '../../page/toolTab.ts';
import { useInspection } from '../../records/inspectionStore.ts';
import { useWeldLog } from '../../records/weldLogStore.ts';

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
