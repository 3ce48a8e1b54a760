// What other areas show in the editor's bar and in its settings. The editor knows none of them: `ui/app` hands them in
// before anything is drawn.
import type { ComponentType } from 'react';

interface Guests {
  /** In the bar, from left to right. */
  lanIndicator: ComponentType | null;
  notificationBell: ComponentType | null;
  chatButton: ComponentType | null;
  statisticsButton: ComponentType | null;
  /** Rows of the settings, from top to bottom. */
  releaseRow: ComponentType | null;
  usageReportsRow: ComponentType | null;
  demoRow: ComponentType | null;
  /** A group in the list of keys. */
  demoGroup: ComponentType | null;
}

let all: Partial<Guests> = {};

export function hostGuests(next: Guests): void {
  all = next;
}

export const guests = (): Partial<Guests> => all;
