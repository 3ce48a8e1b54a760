// How the LAN names the records that people open.
import { childKey, ROOT_KEY, rkOf } from '#model/sync/recordKeys.ts';

const keyOf = (...ids: string[]): string => ids.reduce(childKey, ROOT_KEY);

export const rkProject = (id: string): string => rkOf('wl.project', keyOf(id));
export const rkWeld = (projectId: string, weldId: string): string => rkOf('wl.weld', keyOf(projectId, weldId));
export const rkWelder = (id: string): string => rkOf('wd.welder', keyOf(id));
export const rkInspection = (id: string): string => rkOf('in.record', keyOf(id));
export const rkField = (id: string): string => rkOf('fd.session', keyOf(id));

/** The key of a tank's definition, while somebody works it out. The first tank bears the project's key alone. */
export const rkTank = (projectId: string, tankId?: string): string =>
  rkOf('tank.def', tankId === undefined ? keyOf(projectId) : keyOf(projectId, tankId));
