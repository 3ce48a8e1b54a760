// Which pipe of a branch connection gives the thickness by which its welding procedure is qualified.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { isInch, MM_PER_INCH, withoutFractions } from '#model/lengths.ts';
import { isBranchJoint, materialParts, pipeSize } from '#model/wps/pqrFromWps.ts';
import { firstNumber } from '#model/wps/typedNumbers.ts';
import type { Regime, WpsMaterial } from '#model/wps/wps.ts';
import { branchGroups, branchLink } from './standingBranches.ts';

/**
 * ISO 15614-1, 8.3.2.1: the branch where it is set on, the main pipe where the branch is set in. None for other joints and
 * standards, nor where the drawing or the diameters of the materials don't tell.
 */
export function governingPipe(
  doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>,
  regime: Regime = regimeFor(doc),
): WpsMaterial | undefined {
  const { joint, materials } = doc.wps;
  if (regime !== 'ISO' || !isBranchJoint(joint.type)) return undefined;
  const drawn = branchGroups(plainObjects(doc)).flatMap((part) => branchLink(part)?.p ?? []);
  const [connection] = drawn;
  if (!connection || drawn.some(({ fit }) => fit !== connection.fit)) return undefined;
  const isMain = connection.fit === 'setIn';
  const known = materials.flatMap(materialParts).filter(({ thickness }) => thickness.trim() !== '');
  const pipes = known.filter((one) => pipeSize(one) > 0).sort((a, b) => pipeSize(a) - pipeSize(b));
  const [branch] = pipes;
  if (!branch) return undefined;
  // A shell or a plate has no diameter.
  const main = pipes.findLast((one) => pipeSize(one) > pipeSize(branch)) ?? known.find((one) => pipeSize(one) === 0);
  if (main) return isMain ? main : branch;
  // Two thicknesses beside one diameter are told apart by those that are drawn.
  const wanted = isMain ? connection.T : connection.t;
  const perUnit = isInch(doc.settings.units) ? MM_PER_INCH : 1;
  return known.find(({ thickness }) => {
    const length = firstNumber(withoutFractions(thickness)) ?? 0;
    return Math.abs(length * perUnit - wanted) < 0.05;
  });
}
