// Two seams, or two plates, that bear the same code.
import { oncePerVersion } from '#model/perRecord.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { codeKey } from '../record/codes.ts';

export interface CodeConflict {
  scope: 'seam' | 'plate';
  /** The code as the first weld writes it. */
  code: string;
  keys: readonly string[];
}

interface Coded {
  key: string;
  code: string;
}

const shared = (scope: CodeConflict['scope'], items: readonly Coded[]): CodeConflict[] =>
  [...Map.groupBy(items, ({ code }) => codeKey(code))].flatMap(([code, [first, ...others]]) =>
    code !== '' && first && others.length > 0
      ? [{ scope, code: first.code, keys: [first, ...others].map(({ key }) => key) }]
      : [],
  );

/** A numbering scheme may give the plates of a course one code on purpose. */
export const findConflicts: (layout: TankLayout) => readonly CodeConflict[] = oncePerVersion(
  ({ seams, segments, plates, platesShared }) => [
    ...shared('seam', [...seams, ...segments]),
    ...(platesShared ? [] : shared('plate', plates)),
  ],
);

export const conflictKeys = (conflicts: readonly CodeConflict[]): ReadonlySet<string> =>
  new Set(conflicts.flatMap(({ keys }) => keys));
