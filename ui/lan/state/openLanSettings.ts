/*
 * Leads the user to the 'lan' tab of the tools.
 */
import { toolsTab } from '#ui/drawing/toolsTab.ts';

export const openLanSettings = (): void => toolsTab('lan');
