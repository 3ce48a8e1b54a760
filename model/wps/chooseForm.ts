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

/** What one form says nothing about, it takes over from the other. An empty text says that the test has no such value. */
function swapFigures(row: WpsRow): void {
  const kept: PassFigures = { ...row.otherForm };
  for (const name of FIGURES) {
    const [here, there] = [rowText(row, name), kept[name]];
    if (there === undefined ? here === '' : here !== '' && here === there) delete kept[name];
    else kept[name] = here;
    if (there !== undefined) row[name] = there;
  }
  if (Object.keys(kept).length > 0) row.otherForm = kept;
  else delete row.otherForm;
}

/** In a procedure they are limits. What the form of the test has from there is no value of the test. */
const LIMITS = ['preheat', 'interpass'] as const satisfies readonly (keyof PassFigures)[];
const isLimit = (name: keyof PassFigures) => LIMITS.some((limit) => limit === name);

/** On the form of the procedure: what a test has measured stays on its own form, whatever the procedure makes of it. */
export function keptForTest(row: WpsRow, measured: PassFigures): WpsRow {
  const otherForm: PassFigures = {};
  for (const name of FIGURES) {
    const [here, there] = [row[name], row.otherForm?.[name]];
    const own = isLimit(name) ? (there !== here && there) || '' : (there ?? (here || undefined));
    const text = measured[name] ?? own;
    if (text !== undefined) otherForm[name] = text;
  }
  return deepEqual(row.otherForm, otherForm) ? row : { ...row, otherForm };
}

/** On the form of the test: without the limits that it only has from the procedure. */
export function withoutLimits(row: WpsRow, measured: PassFigures): WpsRow {
  const taken = LIMITS.filter(
    (name) => measured[name] === undefined && row[name] && row[name] === row.otherForm?.[name],
  );
  return taken.length === 0 ? row : { ...row, ...Object.fromEntries(taken.map((name) => [name, ''])) };
}
