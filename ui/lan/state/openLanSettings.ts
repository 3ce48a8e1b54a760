import { toolsTab } from '../../drawing/toolsTab.ts';

export const openLanSettings = (): void => toolsTab('lan');
