import type { WeldLogProject } from '../../../model/weldlog/project.ts';
import type { WelderRefs } from '../weld/welderRef.ts';

interface ProjectSettingsProps {
  project: WeldLogProject;
  welders: WelderRefs;
}

/** What holds for all welds of a project. */
export function ProjectSettings(_: ProjectSettingsProps) {
  return null;
}
