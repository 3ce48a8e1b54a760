import { storeText } from '#ui/page/pageStorage.ts';
import { openTab, TAB_KEY } from '#ui/page/toolTab.ts';
import { useStore } from './store.ts';

/** Opens the tools page on this tab, from wherever the user is. */
export function toolsTab(id: string): void {
  storeText(TAB_KEY, id); // for a page that opens now
  openTab(id); // for one that is open
  useStore.getState().setView('tools');
}
