/*
 * Pairs the item families with lucide icons and looks them up by plain string, so an id outside
 * the table yields undefined instead of an inherited object member.
 */
import {
  Bolt,
  CircleDashed,
  Cog,
  Cylinder,
  Disc,
  FileCheck,
  Flame,
  Hammer,
  Layers2,
  type LucideIcon,
  Spline,
  Square,
  Wrench,
} from 'lucide-react';
import type { ItemFamily } from '#model/inspection/check/standardDef.ts';

/**
 * Record over ItemFamily makes a family without an icon a type error.
 */
const FAMILY_ICON: Readonly<Record<ItemFamily, LucideIcon>> = {
  flange: Disc,
  gasket: CircleDashed,
  flangeService: Wrench,
  pipe: Cylinder,
  plate: Square,
  fitting: Spline,
  forging: Hammer,
  casting: Flame,
  valve: Cog,
  bolting: Bolt,
  coating: Layers2,
  document: FileCheck,
};

/** None for a type that only a newer version knows. */
export const familyIcon = (id: string): LucideIcon | undefined =>
  Object.hasOwn(FAMILY_ICON, id) ? FAMILY_ICON[id as ItemFamily] : undefined;
