import type { WeldLogProject } from '../../../model/weldlog/project.ts';

interface DaySummaryProps {
  project: WeldLogProject;
  day: string;
  onClose(): void;
}

/** What was examined on a day, as it will be on paper. */
export function DaySummary(_: DaySummaryProps) {
  return null;
}
