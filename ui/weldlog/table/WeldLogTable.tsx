import type { WeldIssue } from '../../../model/weldlog/alerts/welderChecks.ts';
import type { WeldLogProject } from '../../../model/weldlog/project.ts';
import type { WelderRefs } from '../weld/welderRef.ts';

interface WeldLogTableProps {
  project: WeldLogProject;
  welders: WelderRefs;
  /** What is wrong with the welders of each weld; absent without a register. */
  issues: ReadonlyMap<string, readonly WeldIssue[]> | undefined;
}

export function WeldLogTable(_: WeldLogTableProps) {
  return null;
}
