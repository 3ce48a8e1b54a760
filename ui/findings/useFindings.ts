// The findings of the open drawing's procedure, and those of a test weld.
import { useMemo } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isTyped } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { passHasOwnData } from '#model/field/passData.ts';
import { isInch } from '#model/lengths.ts';
import { isBranchJoint } from '#model/wps/pqrFromWps.ts';
import { evaluate } from '#model/wpsrules/findings/evaluate.ts';
import { type FindingsIndex, wrap } from '#model/wpsrules/findings/findingsIndex.ts';
import { sessionInput, sessionRows } from '#model/wpsrules/input/sessionInput.ts';
import { fromWps } from '#model/wpsrules/input/wpsInput.ts';
import { useField } from '#ui/records/fieldStore.ts';
import { useLoaded } from '#ui/records/store/useLoaded.ts';

const NO_SHAPES: DrawingDocument['objects'] = [];

/** The passes of the test weld that is linked to the drawing count as its qualification. */
export function useWpsFindings({ id, objects, settings, wps }: DrawingDocument): FindingsIndex {
  useLoaded(useField);
  const session = useField(({ sessions }) => sessions.find(({ binding }) => binding?.docId === id));
  const shapes = isBranchJoint(wps.joint.type) ? objects : NO_SHAPES; // others are judged without what is drawn
  return useMemo(() => wpsFindings({ objects: shapes, settings, wps }, session), [shapes, settings, wps, session]);
}

/** A test in other units than the drawing's says nothing about it. */
export function wpsFindings(
  doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>,
  session?: FieldSession,
): FindingsIndex {
  const counts = session && isInch(session.units) === isInch(doc.settings.units);
  const welded = session?.passes.filter((pass) => isTyped(pass.current) && passHasOwnData(pass));
  const tested = counts && welded ? sessionRows({ ...session, passes: welded }) : [];
  return wrap(evaluate(fromWps(doc, { pqrSessionRows: tested })));
}

export const useSessionFindings = (session: FieldSession): FindingsIndex =>
  useMemo(() => wrap(evaluate(sessionInput(session))), [session]);
