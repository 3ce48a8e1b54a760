// The links of a project's tanks, kept by the tank and its welds: an edit makes several projects, but few new tanks.
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankWelds } from '#model/weldlog/tankViews.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import type { TankDefinition } from '../record/tank.ts';
import { resolveLinks } from './resolveLinks.ts';
import type { TankLinks } from './tankLinks.ts';

interface Known {
  /** The welds that were asked for last. */
  welds?: readonly WeldRecord[];
  /**
   * The answers for the states of the project that were asked for: an edit looks at the one before it, too, weld by
   * weld.
   */
  lists: WeakMap<WeldLogProject, readonly WeldRecord[]>;
  links: WeakMap<readonly WeldRecord[], TankLinks>;
}
const knownByTank = new WeakMap<TankDefinition, Known>();

function knownOf(tank: TankDefinition): Known {
  const known = knownByTank.get(tank) ?? { lists: new WeakMap(), links: new WeakMap() };
  knownByTank.set(tank, known);
  return known;
}

const isSame = (a: readonly WeldRecord[], b: readonly WeldRecord[]) =>
  a === b || (a.length === b.length && a.every((weld, at) => weld === b[at]));

/** The welds of the tank: the very same list as long as none of them has changed, whatever else the project holds. */
export function weldsOfTank(project: WeldLogProject, tank: TankDefinition): readonly WeldRecord[] {
  const known = knownOf(tank);
  const found = known.lists.get(project);
  const welds = found ?? tankWelds(project, tank);
  if (found || !known.welds || !isSame(known.welds, welds)) known.welds = welds;
  known.lists.set(project, known.welds);
  return known.welds;
}

export function linksOf(project: WeldLogProject, tank: TankDefinition): TankLinks {
  const { links } = knownOf(tank);
  const welds = weldsOfTank(project, tank);
  const found = links.get(welds) ?? resolveLinks(tank, layoutOf(tank), welds);
  links.set(welds, found);
  return found;
}

const NONE: ReadonlySet<string> = new Set();

/**
 * Hands the layout and the links on to the tank's next state, which differs from it in nothing that these follow from; at
 * most, links that were found by a code are stored now.
 */
export function keepLinks(next: TankDefinition, tank: TankDefinition): void {
  keepLayout(next, tank);
  const { welds, links } = knownOf(tank);
  const found = welds && links.get(welds);
  if (next === tank || !found) return;
  const kept = next.seamData === tank.seamData ? found : { ...found, implicit: NONE };
  knownByTank.set(next, { welds, lists: new WeakMap(), links: new WeakMap([[welds, kept]]) });
}
