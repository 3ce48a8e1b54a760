// The greeting says that there are anonymous reports. Their area is none of the demo's: `ui/app` hands the line in.
import type { ComponentType } from 'react';

export type ReportsLine = ComponentType<{ className?: string }>;

let load = async (): Promise<ReportsLine> => () => null;

export function tellReportsBy(next: () => Promise<ReportsLine>): void {
  load = next;
}

export const loadReportsLine = (): Promise<ReportsLine> => load();
