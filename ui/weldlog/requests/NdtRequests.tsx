import type { WeldLogProject } from '../../../model/weldlog/project.ts';

/** The requests for examinations, day by day. */
export function NdtRequests(_: { project: WeldLogProject }) {
  return null;
}
