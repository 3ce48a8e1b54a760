import type { WeldStatus } from './weldStatus.ts';

/** Which welds the log shows. Each member that is set narrows it. */
export interface WeldLogFilter {
  ids?: readonly string[];
  status?: readonly WeldStatus[];
  /** "—" for welds without one. */
  line?: string;
  /** A code. */
  welder?: string;
  /** The id of a tank. */
  tank?: string;
  search?: string;
}
