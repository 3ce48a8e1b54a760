// Which pipe of a branch connection gives the thickness by which its welding procedure is qualified.
import type { DrawingDocument } from '../../drawing/document.ts';
import { plainObjects } from '../../drawing/objectList.ts';
import { regimeFor } from '../../drawing/regime.ts';
import { isBranchJoint, pipeSize } from '../../wps/pqrFromWps.ts';
import type { Regime, WpsMaterial } from '../../wps/wps.ts';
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
  const fits = new Set(branchGroups(plainObjects(doc)).map((part) => branchLink(part)?.p.fit));
  const known = materials.filter(({ thickness }) => thickness.trim() !== '');
  const pipes = known.filter((one) => pipeSize(one) > 0).sort((a, b) => pipeSize(a) - pipeSize(b));
  const [branch] = pipes;
  if (fits.size !== 1 || !branch) return undefined;
  // A shell or a plate has no diameter.
  const main = pipes.findLast((one) => pipeSize(one) > pipeSize(branch)) ?? known.find((one) => pipeSize(one) === 0);
  return main && (fits.has('setIn') ? main : branch);
}
