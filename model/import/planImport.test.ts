/*
 * Checks the planning of an import from end to end, with a small made-up kind of record. The
 * helper plan turns semicolon-parted text into a grid, a table and a mapping, drives planImport to
 * its end and hands back the plan; told boils a plan down to short lines that are easy to compare.
 * The heading is row 1, so the first row of data is row 2 in the expectations. Later tests put a
 * plan into effect with applyPlan and print it with planSummary and planReport.
 */
import { expect, test } from 'vitest';
import { CLEAR, type ImportAdapter, type RowValues } from './adapter.ts';
import { textToGrid } from './cells/textTable.ts';
import { applyPlan, type ImportOptions, type ImportPlan } from './plan.ts';
import { planImport } from './planImport.ts';
import { planReport, planSummary } from './planReport.ts';
import { extractTable } from './table.ts';

interface Joint {
  id: string;
  line: string;
  no: string;
  size?: number;
  note: string;
  /**
   * Comes from the file as the number of another joint; the linker below replaces it with that
   * joint's id.
   */
  next?: string;
}

/**
 * The order matters: plan gives each field the column at its own place here, so it has to match
 * the heading Hat;No;Çap;Not;Sonraki.
 */
const FIELDS = [
  { key: 'line', label: { tr: 'Hat', en: 'Line' } },
  { key: 'no', label: { tr: 'No', en: 'No' } },
  { key: 'size', label: { tr: 'Çap', en: 'Size' }, type: 'number' as const },
  { key: 'note', label: { tr: 'Not', en: 'Note' } },
  { key: 'next', label: { tr: 'Sonraki', en: 'Next' } },
];

/**
 * An undefined value leaves its field alone, while CLEAR makes the size undefined. A value for
 * next is ignored here, as it needs the other records and waits for the linker.
 */
const filled = (joint: Joint, { size, note }: RowValues): Joint => ({
  ...joint,
  ...(size !== undefined && { size: size === CLEAR ? undefined : Number(size) }),
  ...(note !== undefined && { note: String(note) }),
});

const adapter: ImportAdapter<Joint, null> = {
  id: 'joints',
  title: { tr: 'Kaynaklar', en: 'Joints' },
  noun: { one: { tr: 'kaynak', en: 'joint' }, many: { tr: 'kaynak', en: 'joints' } },
  fields: FIELDS,
  keys: [{ id: 'line', label: { tr: 'Hat', en: 'Line' }, fields: ['line', 'no'], relaxed: ['line'] }],
  recordId: ({ id }) => id,
  keyText: (joint, field) => (field === 'line' ? joint.line : joint.no),
  // The id is built from the row, so that expectations can name an added joint, as in "new L2/5".
  create: ({ line = '', no = '', ...values }) =>
    filled({ id: `new ${line}/${no}`, line: String(line), no: String(no), note: '' }, values),
  // A joint keeps the line it has, and one without takes the row's. So /5 belongs to L1 after the
  // first row that means it, and later rows for L2 and L3 add joints of their own.
  update: (joint, values) => ({ ...filled(joint, values), line: joint.line || String(values.line ?? '') }),
  /** No size may be there twice. */
  guard(records) {
    const sizes = new Set(records.map(({ size }) => size));
    return {
      // A size that is in use is refused, except to the joint that has it already: 8 for a joint
      // of size 8 is no conflict.
      refusal: (field, value, match) =>
        field === 'size' && match?.size !== value && sizes.has(Number(value)) ? { tr: 'var', en: 'taken' } : undefined,
      // Sizes given out during the import count as well, so two rows of one file can't both get
      // the same new size.
      took: ({ size }) => sizes.add(size),
    };
  },
  linker:
    (records) =>
    (joint, { values: { next } }) => {
      // Looks for the number alone, whatever the line, and takes the first hit.
      const found = records.find(({ no }) => no === next);
      if (next === undefined || found) return { record: found ? { ...joint, next: found.id } : joint };
      return { record: joint, unknown: [{ field: 'next', error: { tr: 'yok', en: 'missing' } }] };
    },
  show: (joint, field) => String(joint[field as keyof Joint] ?? ''),
  describe: ({ line, no }) => `${line}/${no}`,
};

/** What stands under "Hat;No;Çap;Not;Sonraki", against joints told as "line/no". */
function plan(rows: string, joints: readonly string[] = [], options: Partial<ImportOptions> = {}): ImportPlan<Joint> {
  const { grid } = textToGrid(`Hat;No;Çap;Not;Sonraki\n${rows}`, ';');
  const table = extractTable(grid, { headerRow: 1, headerRows: 1, dataRow: 2, stopAtEmpty: false, skipHidden: true });
  // Every existing joint starts with size 8 and the note "eski", which is what the expectations
  // below compare against. "/5" splits into an empty line and the number 5.
  const records = joints.map((joint) => {
    const [line = '', no = ''] = joint.split('/');
    return { id: joint, line, no, size: 8, note: 'eski' };
  });
  const mapping = Object.fromEntries(FIELDS.map(({ key }, column) => [key, column]));
  const work = planImport({ adapter, records, table, mapping, keyId: 'line', context: null, options });
  // The pauses of the generator carry no value; only the step that is done holds the plan.
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
  }
}

/**
 * Row numbers in a template text are joined by commas, hence "2,3,4" for a joint made of three
 * rows.
 */
const told = ({ items, skipped }: ImportPlan<Joint>) => [
  ...items.map(({ kind, id, rows }) => `${kind} ${id}: ${rows}`),
  ...skipped.map(({ rowNo, reason, key }) => `${reason} ${key}: ${rowNo}`),
];

// Each entry holds a name, the rows, the joints already there, the options and the lines expected
// from told. 1.11 and 1-11 are the same number, but 11-1 is another one. The line is relaxed, so
// L1;5 finds the joint /5; with two such joints the row is skipped as ambiguous. Of three rows for
// L1/5, merging puts 2, 3 and 4 into one item, while "first" uses row 2 and reports 3 and 4 as
// duplicates.
test.each<[string, string, string[], Partial<ImportOptions>, string[]]>([
  ['the line and number decide', 'L1;5;9\nL2;5;7', ['L1/5'], {}, ['update L1/5: 2', 'add new L2/5: 3']],
  [
    'a joint without a line takes one only',
    'L1;5;9\nL2;5;7\nL3;5;6',
    ['/5'],
    {},
    ['update /5: 2', 'add new L2/5: 3', 'add new L3/5: 4'],
  ],
  ['two joints without a line', 'L1;5', ['/5', '/5'], {}, ['ambiguous L1 / 5: 2']],
  ['a row without a line', ';5', ['L1/5'], {}, ['add new /5: 2']],
  ['digits parted elsewhere', 'L1;11-1;9\nL1;1.11;7', ['L1/1-11'], {}, ['add new L1/11-1: 2', 'update L1/1-11: 3']],
  ['other signs and blanks', 'l 1;w-1 2;9', ['L-1/W12'], {}, ['update L-1/W12: 2']],
  ['zeros count', 'L1;W-012;9', ['L1/W12'], {}, ['add new L1/W-012: 2']],
  [
    'zeros do not count',
    'L1;W-012;9\nL1;01-02;7',
    ['L1/W12', 'L1/1-2'],
    { ignoreLeadingZeros: true },
    ['update L1/W12: 2', 'update L1/1-2: 3'],
  ],
  ['nothing new', 'L1;5;8;eski', ['L1/5'], {}, ['same L1/5: 2']],
  ['no number', 'L1;;9\nL1;-;9', [], {}, ['emptyKey L1: 2', 'emptyKey L1: 3']],
  [
    'merged cells',
    'L1;5\n;6\n;7',
    [],
    { fillDownKeys: true },
    ['add new L1/5: 2', 'add new L1/6: 3', 'add new L1/7: 4'],
  ],
  ['rows of one joint', 'L1;5;1\nL1;5;2\nL1;5;3', [], {}, ['add new L1/5: 2,3,4']],
  [
    'its first row',
    'L1;5;1\nL1;5;2\nL1;5;3',
    [],
    { duplicates: 'first' },
    ['add new L1/5: 2', 'duplicate L1 / 5: 3', 'duplicate L1 / 5: 4'],
  ],
  ['its last row', 'L1;5;1\nL1;5;2', [], { duplicates: 'last' }, ['add new L1/5: 3', 'duplicate L1 / 5: 2']],
  ['none of its rows', 'L1;5;1\nL1;5;2', [], { duplicates: 'skip' }, ['duplicate L1 / 5: 2', 'duplicate L1 / 5: 3']],
])('%s', (_, rows, joints, options, expected) => expect(told(plan(rows, joints, options))).toEqual(expected));

test('a plan changes only the records for which it was made, and none of them in place', () => {
  const made = plan('L1;5;9;yeni\nL2;6;3', ['L1/5', 'L9/9']);
  // A deep copy, since a second reference to the same records would change along with them and
  // prove nothing.
  const before = JSON.parse(JSON.stringify(made.records));
  expect(applyPlan(made.records, made)?.map(({ id, size, note }) => [id, size, note])).toEqual([
    ['L1/5', 9, 'yeni'],
    ['L9/9', 8, 'eski'],
    ['new L2/6', 3, ''],
  ]);
  expect(made.records).toEqual(before);
  // The copy holds the very same records, but applyPlan compares the arrays by identity.
  expect(applyPlan([...made.records], made)).toBeNull();
  expect(made.items[0]?.changes).toEqual([
    { field: 'size', label: { tr: 'Çap', en: 'Size' }, before: '8', after: '9' },
    { field: 'note', label: { tr: 'Not', en: 'Note' }, before: 'eski', after: 'yeni' },
  ]);
});

test('empty cells keep what is there, unless they are to clear it', () => {
  // L2/6 has two rows, so this also shows what an empty cell does to a value from an earlier row
  // of the same file.
  const sizes = (emptyClears: boolean) =>
    plan('L1;5;;\nL2;6;4;a\nL2;6;;', ['L1/5'], { emptyClears }).items.map(({ after }) => [after.size, after.note]);
  expect(sizes(false)).toEqual([
    [8, 'eski'],
    [4, 'a'],
  ]);
  // The second row of L2/6 clears the 4 and the "a" that the first one brought.
  expect(sizes(true)).toEqual([
    [undefined, ''],
    [undefined, ''],
  ]);
});

test('cells that cannot be used are told, and the rest of their row counts', () => {
  // Row 2 has a size that is no number, row 3 a size that L1/5 holds and a next that no joint has,
  // and row 4 lacks its number. Row 5 gets size 2, so row 6 is refused it.
  const made = plan('L1;1;abc;x\nL1;2;8;#N/A;7\nL1;;;\nL1;3;2;;1\nL1;4;2', ['L1/5']);
  // Only row 4 is lost as a whole. The warning about #N/A is not counted among the 4 invalid
  // cells.
  expect(planSummary(made, 'tr')).toBe('4 yeni, 0 güncellenen, 1 atlanan satır, 4 geçersiz hücre');
  expect(planReport(made, 'en').split('\n')).toEqual([
    'Row\tLevel\tColumn\tValue\tMessage',
    '2\terror\tÇap\tabc\tnot a number',
    '3\twarning\tNot\t#N/A\tExcel error value; treated as empty',
    '3\terror\tÇap\t8\ttaken',
    '3\terror\tSonraki\t7\tmissing',
    '4\tskipped\t\tL1\tempty key',
    '6\terror\tÇap\t2\ttaken',
  ]);
  // The reference is to a joint that this same import adds, so it resolves to the new id.
  expect(made.items.find(({ id }) => id === 'new L1/3')?.after.next).toBe('new L1/1');
});
