// A test is recorded and its procedure written on two forms of the same drawing. The procedure gives ranges where the test
// has measured, so each kind of form keeps its own figures of the passes, and each is issued and revised by itself.
import { changed } from '../change.ts';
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
  if (isPqrForm(wps.header) !== (kind === 'pqr')) {
    wps.rows.forEach(swapFigures);
    swapIssue(wps.header);
  }
  wps.header.template = label;
  wps.qualificationStandard = qualification;
}

/** A form that says nothing yet begins with what the other one says. */
function swapIssue(header: WpsRecord['header']): void {
  const { revision, date, author, otherForm } = header;
  header.otherForm = { revision, date, author };
  for (const name of ['revision', 'date', 'author'] as const) header[name] = otherForm?.[name] || header[name];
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

const RANGE = /\d\s*[-–]\s*\d/;
const LIMITS = ['preheat', 'interpass'];

/** Whether the text is what a procedure gives, a range or the limit of a temperature, and not what a test has measured. */
const isGiven = (name: keyof PassFigures, text = ''): boolean =>
  RANGE.test(text) || (text !== '' && LIMITS.includes(name));

/** The row with what a test has measured on its pass. */
export function withMeasured(row: WpsRow, measured: PassFigures, header: WpsRecord['header']): WpsRow {
  return isPqrForm(header) ? onTestForm(row, measured) : onProcedure(row, measured);
}

/** What is given there stays, and the form of the test gets all that was measured. */
function onProcedure(row: WpsRow, measured: PassFigures): WpsRow {
  const names = Object.keys(measured) as (keyof PassFigures)[];
  const open = names.filter((name) => !isGiven(name, row[name])).map((name) => [name, measured[name]]);
  const next = changed(row, Object.fromEntries(open));
  const otherForm: PassFigures = {};
  for (const name of FIGURES) {
    const [here, there] = [next[name], next.otherForm?.[name]];
    const own = isGiven(name, here) ? (there !== here && there) || '' : (there ?? (here || undefined));
    const text = measured[name] ?? own;
    if (text !== undefined) otherForm[name] = text;
  }
  return deepEqual(next.otherForm, otherForm) ? next : { ...next, otherForm };
}

/** Without what it only has from the procedure. */
function onTestForm(row: WpsRow, measured: PassFigures): WpsRow {
  const isTaken = (name: keyof PassFigures) => isGiven(name, row[name]) && row[name] === row.otherForm?.[name];
  const taken = FIGURES.filter(isTaken).map((name) => [name, '']);
  return changed(row, { ...Object.fromEntries(taken), ...measured });
}
