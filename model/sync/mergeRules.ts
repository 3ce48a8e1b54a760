// What the records of each collection ask of a merge.
import { CHILDREN } from './schema.ts';

export interface MergeRules {
  /** Path patterns of values that are taken whole from one side. */
  atomic?: readonly string[];
  /** Fields that only who may approve can change. */
  approval?: readonly string[];
  /** Fields whose change withdraws the approvals. */
  critical?: readonly string[];
  /** Fields that count up, year by year: the higher number wins. */
  maxMap?: readonly string[];
  /** Path patterns of what the page writes by itself when something else changes: nobody needs a right for them. */
  follows?: readonly string[];
}

/** When a project, an inspection or a test was last edited. */
export const EDIT_TIME = 'updatedAt';

// biome-ignore format: one line is one collection's printed row
export const RULES: Readonly<Record<string, MergeRules>> = {
  'wl.weld': {
    atomic: ['weldNo', 'approval.*', 'ndt.[].result', 'qcSign', 'tpiSign', 'clientSign'],
    approval: ['approval', 'qcSign', 'tpiSign', 'clientSign'],
    critical: [
      'weldNo', 'diameter', 'thickness', 'wps', 'welders', 'welderRoot', 'welderFill', 'welderCap', 'material',
      'weldType', 'process', 'filler',
    ],
    follows: ['tankId', 'unplaced'],
  },
  'wl.request': { atomic: ['no', 'items.[].result'] },
  'tank.def':   { follows: ['film', 'jfilm', 'result', 'end', 'taken'].map((member) => `markState.*.${member}`) },
  'tank.seam':  { follows: ['weldId'] },
  'wd.welder':  { atomic: ['cardNo'] },
  'wd.root':    { maxMap: ['cardSeq'] },
  'in.record':  { atomic: ['no', 'finalOverride'] },
  'in.root':    { maxMap: ['seq'] },
};

export const rulesOf = (coll: string): MergeRules => (Object.hasOwn(RULES, coll) && RULES[coll]) || {};

/** "*" stands for any segment, "[]" for any element of a list, which a path names "[id]". */
export function pathMatches(pattern: string, path: readonly string[]): boolean {
  const segments = pattern.split('.');
  return (
    segments.length === path.length &&
    segments.every((segment, place) => {
      const name = path[place] ?? '';
      return segment === '*' || (segment === '[]' ? name.startsWith('[') : segment === name);
    })
  );
}

/** Whether the value lies in one that merges only as a whole, or is one itself. */
export const isAtomicPath = (coll: string, path: readonly string[]): boolean =>
  (rulesOf(coll).atomic ?? []).some((pattern) => pathMatches(pattern, path.slice(0, pattern.split('.').length)));

/** Whether the value was only written along with other changes: links, numbers of films, counters, the time of an edit. */
export function isFollowing(coll: string, path: readonly string[]): boolean {
  const { follows = [], maxMap = [] } = rulesOf(coll);
  return [EDIT_TIME, ...follows, ...maxMap].some((one) => pathMatches(one, path));
}

/** Whether the field changes with every edit, whatever that was: the above, and the lists of the records within. */
export const isWrittenAlong = (coll: string, field: string): boolean =>
  isFollowing(coll, [field]) || Object.hasOwn(CHILDREN.get(coll) ?? {}, field);
