import type { TankLayout } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { buildLayout } from './buildLayout.ts';

const layouts = new WeakMap<TankDefinition, TankLayout>();

/** The layout of a stored tank, kept as long as the tank is. All share it: nobody changes it. */
export function layoutOf(tank: TankDefinition): TankLayout {
  const layout = layouts.get(tank) ?? buildLayout(tank);
  layouts.set(tank, layout);
  return layout;
}

/** Hands the layout on to a new state of the tank, in which nothing has changed that it shows. */
export function keepLayout(next: TankDefinition, tank: TankDefinition): void {
  const layout = layouts.get(tank);
  if (layout) layouts.set(next, layout);
}
