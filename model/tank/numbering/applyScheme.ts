import type { LayoutPlate, LayoutSeam, SeamSegment, TankLayout } from '../plates/tankLayout.ts';
import { plateEntry, seamEntry, userCode } from '../record/entries.ts';
import type { NumberingScheme } from '../record/scheme.ts';
import type { TankDefinition } from '../record/tank.ts';
import { type NumberedLayout, schemeCodes } from './schemeCodes.ts';

/** The scheme by which the tank is numbered; undefined where its code templates apply. */
export const activeScheme = ({ scheme }: Pick<TankDefinition, 'scheme'>): NumberingScheme | undefined =>
  scheme?.preset === 'course' ? undefined : scheme;

/**
 * Lays the scheme's codes over a layout that is still being built: its records change in place. Codes that users have
 * given stay. The answer is the layout's share in it.
 */
export function applySchemeToLayout(
  tank: TankDefinition,
  layout: NumberedLayout,
): Pick<TankLayout, 'junctionCodes' | 'platesShared'> {
  const scheme = activeScheme(tank);
  if (!scheme) return {};
  const { codes, junctionCodes, platesShared } = schemeCodes(scheme, layout);
  const number = (element: LayoutPlate | LayoutSeam | SeamSegment, own?: string) => {
    const code = codes.get(element.key);
    if (code === undefined) return;
    element.defaultCode = code;
    element.code = own ?? code;
  };
  for (const plate of layout.plates) number(plate, userCode(plateEntry(tank, plate.key)));
  const ownCode = (key: string) => userCode(seamEntry(tank, key));
  for (const seam of [...layout.seams, ...layout.segments]) number(seam, ownCode(seam.key));
  if (!junctionCodes) return { platesShared };
  return { platesShared, junctionCodes: new Map([...junctionCodes].map(([id, code]) => [id, ownCode(id) ?? code])) };
}
