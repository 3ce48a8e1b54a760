// The greeting says that there are anonymous reports. Their area is none of the demo's: `ui/app` hands the line in.
import type { ComponentType } from 'react';

type Line = ComponentType<{ className?: string }>;

let line: Line = () => null;

export function tellReportsBy(next: Line): void {
  line = next;
}

export const reportsLine = (): Line => line;
