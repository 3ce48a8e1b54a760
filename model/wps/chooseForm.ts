// A test is recorded and its procedure written on two forms of the same drawing. The procedure gives ranges where the test
// has measured, so each kind of form keeps its own figures of the passes.
import { deepEqual } from '../deepEqual.ts';
import { type FormTemplate, isPqrForm } from './formTemplates.ts';
import type { WpsRecord } from './wps.ts';
import { MEASURED_VALUES, type PassFigures, rowText, type WpsRow } from './wpsRows.ts';

const FIGURES = [
  ...(['wireSpeed', 'current', 'voltage', 'travel', 'preheat', 'interpass'] as const),
  ...MEASURED_VALUES,
] as const satisfies readonly (keyof PassFigures)[];

/** Changes a draft. The form brings its standard along. */
export function chooseForm(wps: WpsRecord, { label, kind, qualification }: FormTemplate): void {
  if (isPqrForm(wps.header) !== (kind === 'pqr')) wps.rows.forEach(swapFigures);
  wps.header.template = label;
  wps.qualificationStandard = qualification;
}

/** What one form says nothing about, it takes over from the other. */
function swapFigures(row: WpsRow): void {
  const kept: PassFigures = { ...row.otherForm };
  for (const name of FIGURES) {
    const [here, there] = [rowText(row, name), kept[name]];
    if (there === here) delete kept[name];
    else if (here || there) kept[name] = here;
    if (there) row[name] = there;
  }
  if (Object.keys(kept).length > 0) row.otherForm = kept;
  else delete row.otherForm;
}

/** What a test has measured stays on its own form, whatever the procedure makes of it. */
export function keptForTest(row: WpsRow): WpsRow {
  const otherForm: PassFigures = Object.fromEntries(FIGURES.flatMap((name) => (row[name] ? [[name, row[name]]] : [])));
  return deepEqual(row.otherForm, otherForm) ? row : { ...row, otherForm };
}
