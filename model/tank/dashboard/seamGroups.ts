// In which rows of the dashboard a seam counts.
import type { Bilingual } from '#model/language.ts';
import { DEFAULT_KIND_LABEL } from '../defaults/weldDefaults.ts';
import type { EffectiveErection } from '../erection/effectiveErection.ts';
import { seamUnits } from '../erection/erectionUnits.ts';
import type { LayoutSeam, SeamKind } from '../plates/tankLayout.ts';
import { courseUnit } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

export type SeamType = Exclude<SeamKind, 'SK' | 'AB' | 'RS'>;

/** In the order in which they are listed. */
export const TYPE_LABEL: Readonly<Record<SeamType, Bilingual>> = {
  V: DEFAULT_KIND_LABEL.V,
  H: DEFAULT_KIND_LABEL.H,
  A: DEFAULT_KIND_LABEL.A,
  B: { tr: 'Taban (B / SK / AB)', en: 'Bottom (B / SK / AB)' },
  SB: { tr: 'Gövde–taban (SB)', en: 'Shell-to-bottom (SB)' },
  N: { tr: 'Açıklık (N)', en: 'Opening (N)' },
  R: { tr: 'Çatı (R / RS)', en: 'Roof (R / RS)' },
  P: DEFAULT_KIND_LABEL.P,
  BP: DEFAULT_KIND_LABEL.BP,
};

export function typeOf(kind: SeamKind): SeamType {
  if (kind === 'SK' || kind === 'AB') return 'B';
  return kind === 'RS' ? 'R' : kind;
}

/** The part of the tank. A horizontal seam is welded with the later of its two courses. */
export function unitOf(tank: TankDefinition, seam: LayoutSeam, er: EffectiveErection): string {
  const { kind, course = 0 } = seam;
  if (kind === 'H') return courseUnit(tank.build === 'jacking' ? course : course + 1);
  if (kind === 'SB') return courseUnit(0);
  if (kind === 'RS') return 'roof';
  const units = seamUnits(tank, seam);
  return units.find((unit) => er.has(unit)) ?? units[0] ?? '';
}
