// What was welded, as the tables of the standards ask for it.
import { MM_PER_INCH, withoutFractions } from '#model/lengths.ts';
import type { TestPiece } from '#model/qualification/testTexts.ts';
import { roundTo } from '#model/rounding.ts';
import { withoutUnit } from '#model/typedNumber.ts';
import { isBranchJoint } from '#model/wps/pqrFromWps.ts';
import { parseComparison, parsePair } from '#model/wps/typedNumbers.ts';
import type { WpsRuleInput } from './ruleInput.ts';

interface Joint {
  joint: { type: string };
}

/** The test piece of a joint type as it was typed, in Turkish or English. */
export function testPieceOf({ joint }: Joint): TestPiece {
  const type = joint.type.trim().toUpperCase();
  if (type === 'F' || /^(FW|FILLET|KÖŞE)/.test(type)) return 'FW';
  if (/^T([- J]|$)|T-JOINT|T BİRLEŞ/.test(type)) return 'T';
  return isBranchJoint(type) ? 'branch' : 'BW';
}

/** Whether the joint is a fillet weld: for ISO 15614-1 and ASME IX every type that begins with F is one. */
export const isFilletJoint = ({ joint }: Joint): boolean => /^(F|KÖŞE)/.test(joint.type.trim().toUpperCase());

/** A groove that is not welded through. */
export const isPartialPenetration = ({ joint }: Pick<WpsRuleInput, 'joint'>): boolean =>
  joint.penetration === 'partial' || /PJP/i.test(joint.weldType);

/** Drawings in inches may have fractions: "3/8", "1/4-1/2". */
function typedLength(text: string, imperial: boolean): string {
  const typed = withoutUnit(text, imperial ? 'in' : 'mm');
  return imperial ? withoutFractions(typed) : typed;
}

/** A typed length or range of them. */
export const lengthPair = (text: string, imperial: boolean) => parsePair(typedLength(text, imperial));

/** The lengths that a text names: one, both ends of a range, or the bound of "≥ 44,5". */
export function namedLengths(text: string, imperial: boolean): readonly number[] {
  const bound = parseComparison(typedLength(text, imperial));
  return bound ? [bound.value] : (lengthPair(text, imperial) ?? []);
}

/** The length for tables that are in mm only. Rounded, since 0.375 × 25.4 is 9.524999999999999 to a computer. */
export const inMm = (length: number, imperial: boolean): number =>
  imperial ? roundTo(length * MM_PER_INCH, 9) : length;

type Materials = Pick<WpsRuleInput, 'joint' | 'materials' | 'governing' | 'imperial' | 'pqr'>;

/** The materials whose thickness counts. */
export const governingMaterials = ({ materials, governing }: Pick<Materials, 'materials' | 'governing'>) =>
  governing === undefined ? materials : materials.filter(({ id }) => id === governing);

/** In the input's unit; of a range its upper end. Where the PQR doesn't name it, that of the materials. */
export function testThickness(input: Materials): number | undefined {
  if (input.pqr?.thickness !== undefined) return input.pqr.thickness;
  for (const { thickness } of governingMaterials(input)) {
    const range = lengthPair(thickness, input.imperial);
    if (range) return range[1];
  }
  return undefined;
}

/** The outside diameter in the input's unit. A plate has none, and a PQR that only names a thickness is of a plate. */
export const testDiameter = (input: Materials): number | undefined =>
  input.pqr?.thickness === undefined && input.pqr?.diameter === undefined
    ? pipeDiameter(input)
    : input.pqr.diameter || undefined;

/** That of the materials themselves. On a branch connection that of the branch counts, the smaller pipe. */
export function pipeDiameter({ joint, materials, imperial }: Materials): number | undefined {
  const diameters = materials.flatMap(({ diameter }) => lengthPair(diameter, imperial)?.[1] || []);
  return testPieceOf({ joint }) === 'branch' ? diameters.sort((a, b) => a - b)[0] : diameters[0];
}
