// A procedure and the test that qualifies it are two forms of one drawing. The procedure goes on with ranges, limits and
// revisions, while the record of the test stays as it was: each form keeps what is written on it.
import { changed } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { isRecord } from '#model/read.ts';
import { type FormTemplate, isPqrForm } from './formTemplates.ts';
import { normalizeWps, type OwnContent, type WpsRecord } from './wps.ts';
import { MEASURED_VALUES, type RowTextName, rowText, type WpsRow } from './wpsRows.ts';

const SECTIONS = [
  ...(['joint', 'size', 'rows', 'materials'] as const),
  ...(['gas', 'filler', 'tungsten', 'technique', 'thermal', 'pwht'] as const),
] satisfies (keyof WpsRecord & keyof OwnContent)[];

/** What a test measures, and a procedure gives ranges for. */
export const FIGURES = [
  ...(['wireSpeed', 'current', 'voltage', 'travel', 'preheat', 'interpass'] as const),
  ...MEASURED_VALUES,
] satisfies RowTextName[];

/** The form brings its standard along. */
export function chooseForm(wps: WpsRecord, { label: template, kind, qualification }: FormTemplate): WpsRecord {
  const next = isPqrForm(wps.header) === (kind === 'pqr') ? wps : turned(wps);
  return { ...next, header: { ...next.header, template }, qualificationStandard: qualification };
}

function turned(wps: WpsRecord): WpsRecord {
  const toTest = !isPqrForm(wps.header);
  const [here, there] = [contentOf(wps), wps.otherForm ?? {}];
  // Who has only looked at a form leaves no trace of it.
  if (there.issue && deepEqual(here, begin(there, !toTest))) return withContent(wps, there);
  const begun = begin(here, toTest);
  // Once its passes have figures, a form says what it says, and no more.
  const shown = !hasFigures(there) ? completedBy(there, begun) : there.issue ? there : { ...begun, ...there };
  return { ...withContent(wps, shown), otherForm: here };
}

function contentOf(wps: WpsRecord): OwnContent {
  const { revision, date, author } = wps.header;
  const sections = SECTIONS.flatMap((name) => (wps[name] === undefined ? [] : [[name, wps[name]]]));
  return { issue: { revision, date, author }, ...Object.fromEntries(sections) };
}

function withContent(wps: WpsRecord, { issue, ...sections }: OwnContent): WpsRecord {
  const own: readonly string[] = [...SECTIONS, 'otherForm'];
  const shared = Object.entries(wps).filter(([name]) => !own.includes(name));
  return normalizeWps({ ...Object.fromEntries(shared), ...sections, header: { ...wps.header, ...issue } });
}

const hasFigures = ({ rows = [] }: OwnContent): boolean =>
  rows.some((row) => FIGURES.some((name) => rowText(row, name).trim() !== ''));

/** What a form begins with: that of a test without ranges and limits, that of a procedure without measured ones. */
function begin(other: OwnContent, isTest: boolean): OwnContent {
  const limited = limitedForAll(other);
  return { ...other, rows: other.rows?.map(isTest ? withoutGiven : (row) => without(row, limited)) };
}

const without = (row: WpsRow, names: readonly RowTextName[]): WpsRow =>
  changed(row, Object.fromEntries(names.filter((name) => row[name]).map((name) => [name, ''])));

const withoutGiven = (row: WpsRow): WpsRow =>
  without(
    row,
    FIGURES.filter((name) => isGiven(row, name)),
  );

const RANGE = /\d\s*[-–]\s*\d/;
const LIMITS = { preheat: 'preheatMin', interpass: 'interpassMax' } as const;

/** Whether the figure is what a procedure gives, a range or the limit of a temperature, and not what a test has measured. */
const isGiven = (row: WpsRow, name: RowTextName): boolean =>
  RANGE.test(rowText(row, name)) || (name in LIMITS && rowText(row, name) !== '');

/** Whether the record of the test has yet to say what was measured where the procedure gives a range or a limit. */
export const lacksMeasured = ({ rows, otherForm }: WpsRecord): boolean =>
  rows.some((row) => {
    const given = otherForm?.rows?.find(({ id }) => id === row.id);
    return given && FIGURES.some((name) => isGiven(given, name) && rowText(row, name) === '');
  });

/** The temperatures that have one limit for all passes: what was measured on one of them is no limit of its own. */
const limitedForAll = ({ thermal }: Pick<OwnContent, 'thermal'>): (keyof typeof LIMITS)[] =>
  (['preheat', 'interpass'] as const).filter((name) => thermal?.[LIMITS[name]].trim());

const isBlank = (value: unknown) => value === undefined || value === null || value === '';

const completedBy = (own: OwnContent, other: OwnContent): OwnContent =>
  Object.fromEntries(
    Object.entries({ ...own, ...other }).map(([name, more]) => [name, completed(own[name as keyof OwnContent], more)]),
  );

/** With the members that only the other one has; of a list, those of the records with the same ids. */
function completed(own: unknown, other: unknown): unknown {
  if (isBlank(own)) return other;
  if (Array.isArray(own) && Array.isArray(other)) {
    if (own.length === 0) return other;
    const others = new Map(other.map((one) => [one.id, one]));
    return own.map((one) => completed(one, others.get(one.id)));
  }
  if (!isRecord(own) || !isRecord(other)) return own;
  return { ...own, ...Object.fromEntries(Object.entries(other).filter(([name]) => isBlank(own[name]))) };
}

type Figures = Partial<Record<RowTextName, string>>;

/** The row of a procedure after a test of its pass: what is given there stays. */
export function testedRow(row: WpsRow, measured: Figures, wps: Pick<WpsRecord, 'thermal'>): WpsRow {
  const closed: RowTextName[] = [...limitedForAll(wps), ...FIGURES.filter((name) => isGiven(row, name))];
  return changed(
    row,
    Object.fromEntries(Object.entries(measured).filter(([name]) => !closed.some((one) => one === name))),
  );
}

/** The passes on the form of the test, while that of the procedure is shown. */
export const testRows = (wps: WpsRecord): readonly WpsRow[] => wps.otherForm?.rows ?? wps.rows.map(withoutGiven);
