import type { DrawingDocument } from '#model/drawing/document.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { isBranchJoint, testDiameterText, testThicknessText } from '#model/wps/pqrFromWps.ts';
import { convertTyped, LENGTH } from '#model/wps/wpsUnits.ts';
import { type FieldHeader, type FieldSession, normalizeQualification } from './fieldSession.ts';

/** What a test is headed with, completed by the procedure of the drawing that it is linked to. What was entered stays. */
export function headerFromDrawing(
  doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>,
  { header, units, standard }: Pick<FieldSession, 'header' | 'units' | 'standard'>,
): FieldHeader {
  const { wps, settings } = doc;
  const [material] = wps.materials;
  const isBranch = isBranchJoint(wps.joint.type);
  const size = (text = '') => convertTyped(text, LENGTH, settings.units, units);
  const known: Partial<Record<keyof FieldHeader, string | undefined>> = {
    wpsNo: wps.header.number,
    project: wps.header.project,
    material: material?.designation,
    group: material?.group,
    thicknessMm: size(isBranch ? testThicknessText(wps, governingPipe(doc, standard)) : material?.thickness),
    diameter: size(isBranch ? testDiameterText(wps) : material?.diameter),
    jointType: wps.joint.type,
    position: wps.joint.position,
    preheatMin: wps.thermal?.preheatMin,
    interpassMax: wps.thermal?.interpassMax,
  };
  const missing = Object.entries(known).filter(
    ([member, text]) => text?.trim() && header[member as keyof FieldHeader].trim() === '',
  );
  return missing.length > 0 ? { ...header, ...Object.fromEntries(missing) } : header;
}

/** Under which conditions a test qualifies, completed likewise: test and procedure name the same ranges. */
export const conditionsFromDrawing = ({ wps }: Pick<DrawingDocument, 'wps'>, session: FieldSession) =>
  normalizeQualification({ ...wps.qualification, ...session.qualification });
