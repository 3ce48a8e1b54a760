import type { LayoutSeam, TankLayout } from '../../plates/tankLayout.ts';

/** Where a straight side of a patch crosses the seams of the shell: millimetres from its start. */
export function crossings({ seams, courses }: Pick<TankLayout, 'seams' | 'courses'>, { pts }: LayoutSeam): number[] {
  const [a, b] = [pts[0], pts.at(-1)];
  if (!a || !b) return [];
  const shell = seams.filter(({ view }) => view === 'shell');
  // A horizontal seam runs all around: the side crosses it wherever it stands.
  if (a.x === b.x)
    return shell.flatMap(({ kind, pts: [p] }) =>
      kind === 'H' && p && isInside(p.y, a.y, b.y) ? [Math.abs(p.y - a.y)] : [],
    );
  if (a.y !== b.y) return [];
  return shell.flatMap(({ kind, course = 0, pts }) => {
    const [p, q] = [pts[0], pts.at(-1)];
    if (kind !== 'V' || !p || !q || a.y < p.y || a.y > q.y) return [];
    // A patch at 0° reaches beyond the end of the developed ring.
    const { length = 0 } = courses[course] ?? {};
    const x = [p.x, p.x - length, p.x + length].find((turned) => isInside(turned, a.x, b.x));
    return x === undefined ? [] : [Math.abs(x - a.x)];
  });
}

const isInside = (value: number, from: number, to: number): boolean => from < value && value < to;
