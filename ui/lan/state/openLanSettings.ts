import { useStore } from '../../drawing/store.ts';
import { storeText } from '../../page/pageStorage.ts';
import { openTab, TAB_KEY } from '../../page/toolTab.ts';

/** Shows the LAN's page among the tools. */
export function openLanSettings(): void {
  storeText(TAB_KEY, 'lan');
  useStore.setState({ view: 'tools' });
  setTimeout(() => openTab('lan')); // for a tools page that is open already
}
