// Writes a test weld into the drawing of the joint that it qualifies.
import { current, isDraft } from 'immer';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { applyUnits } from '#model/drawing/drawingUnits.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { isInch, type Units } from '#model/lengths.ts';
import { testedRow, testRows } from '#model/wps/chooseForm.ts';
import { FORM_TEMPLATES, type FormTemplate, isPqrForm } from '#model/wps/formTemplates.ts';
import { newWpsMaterial, QUALIFICATION_STANDARDS, type Regime, regimeOfQualification } from '#model/wps/wps.ts';
import type { WpsRow } from '#model/wps/wpsRows.ts';
import type { Side } from './fieldPass.ts';
import type { FieldSession } from './fieldSession.ts';
import { passHasOwnData } from './passData.ts';
import { withoutOpenedPass } from './passPlan.ts';
import { buildSideGeometry, type CreatePasses, type DrawnSides, placePasses } from './sessionPassParts.ts';
import { type RowWriter, writeRows } from './sessionWpsRows.ts';

export interface FieldApplyResult {
  /** Rows of the procedure that are new. */
  created: number;
  /** Rows that got the values of a pass. */
  updated: number;
  /** The form that has all that was measured, where the open one is that of a procedure. */
  testForm: string | undefined;
  standardChanged: boolean;
  passes: DrawnSides;
}

interface DocChanges {
  standard?: { from: Regime; to: Regime };
  units?: { from: Units; to: Units };
}

/** What the test changes in the drawing beside its passes. */
export function sessionDocChanges(doc: Pick<DrawingDocument, 'settings' | 'wps'>, session: FieldSession): DocChanges {
  const [regime, { units }] = [regimeFor(doc), doc.settings];
  return {
    ...(regime !== session.standard && { standard: { from: regime, to: session.standard } }),
    ...(isInch(units) !== isInch(session.units) && { units: { from: units, to: session.units } }),
  };
}

interface ApplyOptions {
  createPasses?: CreatePasses;
  /** The sides whose passes are drawn anew. */
  sides?: readonly Side[];
  /** What was corrected in the drawing stays until the test gives another value. Else the test has the last word. */
  keepsCorrections?: boolean;
}

/** Changes a draft of the drawing. */
export function applySessionToDocument(
  doc: DrawingDocument,
  test: FieldSession,
  now: number,
  { createPasses = 'ifMissing', sides, keepsCorrections = false }: ApplyOptions = {},
): FieldApplyResult {
  const session = withoutOpenedPass(test);
  const { standard, units } = sessionDocChanges(doc, session);
  const { wps } = doc;
  if (standard)
    wps.qualificationStandard = QUALIFICATION_STANDARDS.find((one) => regimeOfQualification(one) === standard.to);
  if (units) applyUnits(doc, units.to);

  const { created, updated } = writePasses(doc, session, { now, keepsCorrections });
  const passes = buildSideGeometry(doc, session, createPasses, sides);
  placePasses(doc, session);
  fillForm(doc, session);
  const testForm = testFormOf(doc, session);
  return { created, updated, testForm, standardChanged: standard !== undefined, passes };
}

/** The form of the test gets all that was measured, that of the procedure what it doesn't give itself. */
function writePasses(
  { wps, settings }: DrawingDocument,
  session: FieldSession,
  options: { now: number; keepsCorrections: boolean },
) {
  const before = isDraft(wps) ? current(wps) : wps;
  const how = { prefix: settings.passPrefix, ...options };
  const write = (rows: readonly WpsRow[], writer?: RowWriter) => writeRows(rows, session, how, writer);
  const isProcedure = !isPqrForm(before.header);
  const written = write(before.rows, isProcedure ? (row, measured) => testedRow(row, measured, before) : undefined);
  if (written.rows !== before.rows) wps.rows = [...written.rows];
  if (isProcedure && session.passes.some((pass) => passHasOwnData(pass))) {
    const stored = testRows(before);
    const { rows } = write(stored);
    if (rows !== stored) wps.otherForm = { ...before.otherForm, rows: [...rows] };
  }
  return written;
}

/** The form beside an open procedure, once anything was measured. */
function testFormOf({ wps }: DrawingDocument, { passes, standard }: FieldSession): string | undefined {
  if (isPqrForm(wps.header) || !passes.some((pass) => passHasOwnData(pass))) return undefined;
  const isOfTest = (form: FormTemplate) =>
    form.kind === 'pqr' && regimeOfQualification(form.qualification) === standard;
  return FORM_TEMPLATES.find(isOfTest)?.label;
}

/** What the form says already stays. */
function fillForm({ wps }: DrawingDocument, { header, qualification }: FieldSession): void {
  const fill = <Name extends string>(record: Record<Name, string>, name: Name, text: string) => {
    if (record[name].trim() === '' && text.trim() !== '') record[name] = text.trim();
  };
  fill(wps.header, 'number', header.wpsNo);
  fill(wps.header, 'project', header.project);
  fill(wps.header, 'date', header.date);
  fill(wps.joint, 'type', header.jointType);
  fill(wps.joint, 'position', header.position);
  if (wps.materials.length === 0 && header.material.trim() !== '')
    wps.materials.push(
      newWpsMaterial({
        designation: header.material.trim(),
        group: header.group.trim(),
        thickness: header.thicknessMm.trim(),
        diameter: header.diameter.trim(),
      }),
    );
  if (qualification) wps.qualification = Object.assign(wps.qualification ?? {}, qualification);
}
