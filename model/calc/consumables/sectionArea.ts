// The cross-section of a weld: from the numbers of its preparation, or from outlines that were drawn.
import { bboxOf, type Vec } from '#model/geometry/geometry.ts';
import { area } from '#model/geometry/polygon.ts';
import type { Words } from '#model/language.ts';
import { type JointType, jointType } from './jointTypes.ts';

type Size = number | undefined;

/** In mm and degrees. A size that is missing, no number or not above 0 has its default. */
export interface JointSection {
  /** The id of one of `JOINT_TYPES`. */
  joint: string;
  /** The plate; only a fillet does without. */
  t?: Size;
  gap?: Size;
  rootFace?: Size;
  angle?: Size;
  /** The angle of the second side of X and K; without it that of the first. */
  angle2?: Size;
  /** What part of the groove's depth the first side of X and K has: 0 to 1. */
  split?: Size;
  /** At the root of U and J. */
  radius?: Size;
  /** How high the cap is. */
  cap?: Size;
  /** How far it runs over each edge of the groove; 0 counts. */
  capOverlap?: Size;
  /** How high the root of a single-sided joint stands out. */
  rootReinf?: Size;
  /** The leg of a fillet; without it, it follows from the throat. */
  leg?: Size;
  throat?: Size;
  convexity?: Size;
  bothSides?: boolean;
}

/** In mm² and mm. */
export interface SectionAreaResult {
  groove: number;
  /** Cap, root reinforcement or convexity. */
  reinforcement: number;
  total: number;
  /** The width of the weld's face. */
  topWidth: number;
  formula: Words;
}

/** In mm, where nothing else is given. */
export const CAP_OVERLAP = 1.5;
const RADIUS = 6;

const positive = (value: Size, missing = 0): number =>
  value !== undefined && Number.isFinite(value) && value > 0 ? value : missing;
const overlapOf = (value: Size): number => (value === 0 ? 0 : positive(value, CAP_OVERLAP));
const tan = (degrees: number): number => Math.tan((degrees * Math.PI) / 180);

/** A parabola over the width. */
export const capArea = (width: number, height: number): number => (2 / 3) * positive(width) * positive(height);

/** Null when the joint has no size, or a bevel that never comes up to the surface. */
export function sectionArea(section: JointSection): SectionAreaResult | null {
  const type = jointType(section.joint);
  if (!type) return null;
  return type.id === 'fillet' ? filletArea(section) : grooveArea(section, type);
}

function filletArea({ leg, throat, convexity, bothSides }: JointSection): SectionAreaResult | null {
  const z = positive(leg, positive(throat) * Math.SQRT2);
  if (z === 0) return null;
  const sides = bothSides ? 2 : 1;
  const topWidth = z * Math.SQRT2;
  return whole({
    groove: (sides * z ** 2) / 2,
    reinforcement: sides * capArea(topWidth, positive(convexity)),
    topWidth,
    formula: `A = z²/2 + ⅔·z√2·h${bothSides ? ' (×2)' : ''}`,
  });
}

function grooveArea(section: JointSection, type: JointType): SectionAreaResult | null {
  const t = positive(section.t);
  if (t === 0) return null;
  const gap = positive(section.gap);
  const depth = t - Math.min(positive(section.rootFace), t);
  const angle = positive(section.angle, type.angle);
  const { split = 0.5 } = section;
  const upper = type.doubleSided ? depth * (split >= 0 && split <= 1 ? split : 0.5) : depth;

  const top = bevelled(type, upper, angle, section.radius);
  const bottom = bevelled(type, depth - upper, positive(section.angle2, angle), section.radius);
  if (!top || !bottom) return null;
  const cap = positive(section.cap);
  const over = 2 * overlapOf(section.capOverlap);
  const below = type.doubleSided ? cap : positive(section.rootReinf);
  return whole({
    groove: gap * t + top.area + bottom.area,
    reinforcement: capArea(gap + top.width + over, cap) + capArea(gap + bottom.width + over, below),
    topWidth: gap + top.width,
    formula: `${type.formula} + ⅔·w·h`,
  });
}

/** What the bevels of one face take away of the edges, and how much wider they make the groove there. */
function bevelled({ bevels, round }: JointType, depth: number, angle: number, radius: Size) {
  if (bevels === 0 || depth === 0) return { area: 0, width: 0 };
  const flank = round ? angle : angle / bevels;
  if (flank >= 90) return null;
  const R = round ? Math.min(positive(radius, RADIUS), depth) : 0;
  const straight = depth - R;
  const slope = tan(flank);
  return {
    area: bevels * ((Math.PI * R ** 2) / 4 + R * straight + (straight ** 2 * slope) / 2),
    width: bevels * (R + straight * slope),
  };
}

const whole = (parts: Omit<SectionAreaResult, 'total'>): SectionAreaResult => ({
  ...parts,
  total: parts.groove + parts.reinforcement,
});

/** From the outlines of drawn grooves (mm). Null when none of them has an area to speak of. */
export function sectionFromRegions(
  regions: readonly (readonly Vec[])[],
  cap = 0,
  overlap = CAP_OVERLAP,
): SectionAreaResult | null {
  const outlines = regions.filter(({ length }) => length >= 3);
  if (outlines.length === 0) return null;
  const widths = outlines.map((outline) => {
    const { minX, maxX } = bboxOf(outline);
    return maxX - minX;
  });
  return whole({
    groove: outlines.reduce((sum, outline) => sum + area(outline), 0),
    reinforcement: widths.reduce((sum, width) => sum + capArea(width + 2 * overlapOf(overlap), cap), 0),
    topWidth: Math.max(...widths),
    formula: { tr: 'A = |çokgen alanı| + ⅔·w·h', en: 'A = |area of the polygon| + ⅔·w·h' },
  });
}
