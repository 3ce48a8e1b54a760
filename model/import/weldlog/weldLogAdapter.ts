// The weld log as the target of an import: each row is a weld of the project.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import { VERDICT_LABEL } from '#model/weldlog/columns/cellTexts.ts';
import { labelIn } from '#model/weldlog/columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext, WeldColumn } from '#model/weldlog/columns/weldColumn.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import type { CellValue } from '#model/workbook.ts';
import type { ImportAdapter, RowValue } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import { type ParseOptions, type ParseResult, parseByType } from '../cells/parse.ts';
import { inStoredUnit, OF_WELD } from '../cells/storedUnits.ts';
import { verdictOf } from '../cells/verdicts.ts';
import { headerScores, NAMED_SCORE } from '../headers/headerScores.ts';
import type { ImportField } from '../headers/importField.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedColumn, ParsedTable } from '../table.ts';
import { applyValues } from './applyValues.ts';
import { contradict, type Member } from './examinations.ts';
import { parseWelderCell, WELDER_FIELDS_WL, type WelderCell } from './welderStamps.ts';
import { READ_ONLY, WELDLOG_FIELDS } from './weldFields.ts';
import { weldLinker } from './weldLinks.ts';

export interface WeldLogContext extends ColumnContext {
  /** The stamps of the register and of the project's own list, in capitals. */
  knownWelders: ReadonlySet<string>;
}

const BAD_VERDICT: Bilingual = {
  tr: 'tanınmayan sonuç (OK / Kabul / RED / Ret … bekleniyor)',
  en: 'unrecognised result (OK / Accept / Reject … expected)',
};
const NO_STAMP: Bilingual = { tr: 'damga okunamadı', en: 'no stamp found' };
const NOBODY = /^(?:yok|hay[ıi]r|no)$/i;
const IMPOSSIBLE: Bilingual = { tr: 'bu alanda olamayacak bir sayı', en: 'a number that this field can’t have' };
const UNKNOWN: Bilingual = { tr: 'tanınmayan değer', en: 'unrecognised value' };
const UNKNOWN_STAMPS: Bilingual = { tr: 'kaynakçı listesinde yok: ', en: 'not in the welder register: ' };
/** The number is taken as it stands. */
const OTHER_UNIT: Readonly<Record<WeldLogContext['unit'], { sign: RegExp; header: RegExp; warn: Bilingual }>> = {
  in: {
    sign: /^\s*dn|\d\s*[mc]m\b/i,
    header: /\b(mm|dn)\b/i,
    warn: { tr: 'çap mm ile verilmiş, proje birimi inç', en: 'size given in mm, the project uses inches' },
  },
  mm: {
    sign: /^\s*nps|\d\s*(?:["″”]|''|inch|in[çc]?\b)/i,
    header: /\b(in|inch|nps)\b|inç|["″”]/i,
    warn: { tr: 'çap inç ile verilmiş, proje birimi mm', en: 'size given in inches, the project uses mm' },
  },
};

/** What is to be told when the header of the sizes names another unit than the project's. */
export function otherUnitIn(header: string, unit: WeldLogContext['unit']): Bilingual | undefined {
  return OTHER_UNIT[unit].header.test(header) && !OTHER_UNIT[unit === 'in' ? 'mm' : 'in'].header.test(header)
    ? OTHER_UNIT[unit].warn
    : undefined;
}

const VERDICT_FIELDS = new Set(
  WELDLOG_FIELDS.map(({ key }) => key).filter((key) => /^vt$|result$|verdict$/i.test(key) && key !== 'hardnessResult'),
);

function parse(
  field: ImportField,
  cell: CellValue,
  context: WeldLogContext,
  options: ParseOptions,
): ParseResult<RowValue<WelderCell>> {
  const { key, type } = field;
  const text = cellText(cell);
  if (VERDICT_FIELDS.has(key)) {
    const verdict = verdictOf(text);
    return verdict ? { ok: true, value: verdict, text: verdict } : { ok: false, error: BAD_VERDICT };
  }
  if (WELDER_FIELDS_WL.includes(key)) {
    const read = parseWelderCell(text);
    if (!read.list || NOBODY.test(text)) return { ok: false, error: NO_STAMP };
    return { ok: true, value: key === 'welders' ? read : read.list, text: read.list };
  }
  const column = COLUMN_BY_KEY.get(key);
  if (type === 'enum' && key !== 'repair' && column && !enumRecognised(column, text, context))
    return { ok: false, error: UNKNOWN };
  const read = parseByType(type === 'enum' ? undefined : type, cell, options);
  if (read.ok && typeof read.value === 'number' && !isPossible(key, read.value))
    return { ok: false, error: IMPOSSIBLE };
  if (!read.ok) return read;
  const value = inStoredUnit(OF_WELD[key], read.value, text, options.header);
  if (value !== read.value) return { ok: true, value, text: String(value) };
  const { sign, warn } = OTHER_UNIT[context.unit];
  return key === 'diameter' && sign.test(text) ? { ...read, warn } : read;
}

const isPossible = (key: string, value: number) => value >= 0 && (key !== 'ndtPercent' || value <= 100);

const KEPT = 4000; // answers
const enumCache = new Map<string, boolean>();

/** Whether the column can make anything of the text. */
function enumRecognised(column: WeldColumn, text: string, context: ColumnContext): boolean {
  const key = [column.key, context.lang, text].join('\u0001');
  const known = enumCache.get(key);
  if (known !== undefined) return known;
  const probe = newWeld({ weldType: '' });
  const said = (weld: WeldRecord) => String(column.get(weld, context) ?? '');
  const answer = said(column.set?.(probe, text, context) ?? probe) !== said(probe);
  if (enumCache.size > KEPT) enumCache.clear();
  enumCache.set(key, answer);
  return answer;
}

function warn(field: string, value: RowValue<WelderCell>, { knownWelders }: WeldLogContext): Bilingual | undefined {
  if (!WELDER_FIELDS_WL.includes(field) || knownWelders.size === 0) return undefined;
  const stamps = (typeof value === 'object' ? value.list : String(value)).split('/');
  const unknown = stamps.filter((stamp) => !knownWelders.has(stamp)).join(', ');
  return unknown ? { tr: UNKNOWN_STAMPS.tr + unknown, en: UNKNOWN_STAMPS.en + unknown } : undefined;
}

/**
 * A value as the preview shows it. For RT those are the films before the first repair, which has fields of its own, and
 * those of the latest cycle.
 */
function show(weld: WeldRecord, field: string, context: ColumnContext): string {
  if (field === 'R1.welders') return weld.repairs.find(({ cycle }) => cycle === 1)?.welders ?? '';
  const [, isRepair, member] = /^(R1\.)?RT\.(\w+)$/.exec(field) ?? [];
  if (!member) return String(COLUMN_BY_KEY.get(field)?.get(weld, context) ?? '');
  const said = (cycle: number) =>
    weld.ndt
      .filter((one) => one.method === 'RT' && one.cycle === cycle)
      .map((one) => one[member as Member] ?? '')
      .map((value) => (member === 'result' ? labelIn(VERDICT_LABEL, value, context.lang) : value))
      .filter(Boolean)
      .join(', ');
  if (isRepair) return said(1);
  const last = Math.max(0, ...weld.ndt.map(({ method, cycle }) => (method === 'RT' ? cycle : 0)));
  return last < 2 || !said(last) ? said(0) : `${said(0)} · R${last}: ${said(last)}`;
}

/** The log's own sheets have a column for each stage of approval, which says nothing of a signature. */
const APPROVAL = /^(Onay|Approval): /;

/** Between "Kök" and "Kapak", "Dolgu" is no filler metal, and beside "Root" neither "Cap" nor "Fill/Cap" is a diameter. */
function withPasses(mapping: ColumnMapping, columns: readonly ParsedColumn[]): ColumnMapping {
  const [root, fill, cap] = [/^(kok|root|bead)( ?\/|$)/, /^(dolgu|fill(er)?)$/, /(^|\/ ?)(kapak|cap)$/].map((name) => {
    const isNamed = (raw: string) => name.test(fold(raw).replace(/ pas[so]$/, '')) && !/ç/i.test(raw);
    return columns.find(({ raw }) => isNamed(raw))?.index;
  });
  if (root === undefined || cap === undefined || root === cap) return mapping;
  const next = assign(assign(mapping, 'welderRoot', root), 'welderCap', cap);
  return fill !== undefined && root < fill && fill < cap ? assign(next, 'welderFill', fill) : next;
}

const CROSS = /^[x×✗✘☒]$/i;
const NO = /^(?:no|n|hay[ıi]r|h|yok)$/i;

/** Where all marks are crosses, or some a "no", they say what is asked for or done, not how it ended. */
function isTicked({ rows }: ParsedTable, column: number): boolean {
  const marks = rows.map(({ cells }) => cellText(cells[column])).filter(Boolean);
  return marks.length > 0 && (marks.every((mark) => CROSS.test(mark)) || marks.some((mark) => NO.test(mark)));
}

/** Lines whose welds are numbered anew on each drawing: of two columns that name the line, the one that tells them apart. */
function withDrawing(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  const { weldNo } = mapping;
  if (weldNo === undefined) return mapping;
  const place = WELDLOG_FIELDS.findIndex(({ key }) => key === 'line');
  const taken = new Set(Object.values(mapping));
  const welds = (line: number | undefined) =>
    new Set(rows.map(({ cells }) => `${line === undefined ? '' : cellText(cells[line])}\n${cellText(cells[weldNo])}`))
      .size;
  let [best, most] = [mapping.line, welds(mapping.line)];
  for (const { raw, index } of columns) {
    if (taken.has(index) || (headerScores(raw, WELDLOG_FIELDS).get(place) ?? 0) < NAMED_SCORE) continue;
    const count = welds(index);
    if (count > most) [best, most] = [index, count];
  }
  return best === undefined || best === mapping.line ? mapping : assign(mapping, 'line', best);
}

/** The fields of each test: whether it is asked for, how it ended, and what was measured. */
const TESTS = [
  ['pmiRequired', 'pmiVerdict'],
  ['hardnessRequired', 'hardnessVerdict', 'hardnessResult'],
] as const;
const YES_OR_NO = /^(?:yes|no|[ynehx✓]|evet|hay[ıi]r|var|yok)$/i;

/** Under a bare "PMI" or "Sertlik" the cells say which of them the column is. */
function withTests(mapping: ColumnMapping, { rows }: ParsedTable): ColumnMapping {
  return TESTS.reduce((next, [required, verdict, measured]) => {
    const column = next[required];
    if (column === undefined) return next;
    const texts = rows.map(({ cells }) => cellText(cells[column])).filter(Boolean);
    const isMeasured = texts.length > 0 && texts.every((text) => /\d\d/.test(text));
    const isJudged = texts.some((text) => verdictOf(text) && !YES_OR_NO.test(text));
    const field = isMeasured ? measured : isJudged && verdict;
    return field && next[field] === undefined ? assign(next, field, column) : next;
  }, mapping);
}

function settled(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const { columns } = table;
  const approvals = new Set(columns.filter(({ raw }) => APPROVAL.test(raw)).map(({ index }) => index));
  return Object.fromEntries(
    Object.entries(withTests(withDrawing(withPasses(mapping, columns), table), table)).filter(
      ([field, column]) =>
        column !== undefined && !approvals.has(column) && !(VERDICT_FIELDS.has(field) && isTicked(table, column)),
    ),
  );
}

export const weldLogAdapter: ImportAdapter<WeldRecord, WeldLogContext, WelderCell> = {
  id: 'weldlog',
  title: { tr: 'Weld Log', en: 'Weld Log' },
  noun: { one: { tr: 'kaynak', en: 'weld' }, many: { tr: 'kaynak', en: 'welds' } },
  fields: WELDLOG_FIELDS,
  exportOnly: READ_ONLY,
  settled,
  keys: [
    {
      id: 'lineWeld',
      label: { tr: 'Hat / çizim no + kaynak no', en: 'Line / drawing no + weld no' },
      fields: ['line', 'weldNo'],
      relaxed: ['line'],
    },
    {
      id: 'spoolWeld',
      label: { tr: 'Hat + spool + kaynak no', en: 'Line + spool + weld no' },
      fields: ['line', 'spool', 'weldNo'],
    },
    { id: 'weldNo', label: { tr: 'Yalnız kaynak no', en: 'Weld no only' }, fields: ['weldNo'] },
  ],
  recordId: ({ id }) => id,
  keyText: (weld, field) => (field === 'line' || field === 'weldNo' || field === 'spool' ? weld[field] : ''),
  parse,
  warn,
  contradict,
  create({ line = '', weldNo = '', ...values }, context) {
    const weld = newWeld({ line: String(line).trim(), weldNo: String(weldNo).trim(), weldType: '' });
    const made = applyValues(weld, values, context, []);
    return made.weldType === '' ? { ...made, weldType: 'BW' } : made;
  },
  update(weld, values, context, { fields }) {
    const next = applyValues(weld, values, context, ['weldNo', ...fields]);
    const line = String(values.line ?? '').trim();
    return fields.includes('line') && weld.line === '' ? changed(next, { line }) : next;
  },
  linker: weldLinker,
  contextAfter(welds, context) {
    const numbers = new Map(welds.map(({ id, weldNo }) => [id, weldNo]));
    return { ...context, weldNoById: (id) => numbers.get(id) };
  },
  show,
  describe: ({ line, weldNo }) => (line ? `${line} / ${weldNo}` : weldNo),
};
