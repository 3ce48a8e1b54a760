// Where a header alone doesn't tell what a column is, its cells and the other columns do.
import { fold } from '#model/search.ts';
import { isMethodsInput, parseWeldType } from '#model/weldlog/columns/cellParsers.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { looksLikeName } from '../cells/stamps.ts';
import { verdictOf } from '../cells/verdicts.ts';
import { NAMED_SCORE, NO_GUESS } from '../headers/headerScores.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedColumn, ParsedTable } from '../table.ts';
import { scoreOf, VERDICT_FIELDS } from './weldFields.ts';

/** The log's own sheets have a column for each stage of approval, which says nothing of a signature. */
const APPROVAL = /^(Onay|Approval): /;

/** Between "Kök" and "Kapak", "Dolgu" is no filler metal, and beside "Root" neither "Cap" nor "Fill/Cap" is a diameter. */
function withPasses(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const [root, fill, cap] = [/^(kok|root|bead)( ?\/|$)/, /^(dolgu|fill(er)?)$/, /(^|\/ ?)(kapak|cap)$/].map((name) => {
    const isNamed = (raw: string) => name.test(fold(raw).replace(/ pas[so]$| ?\(.*\)$/, '')) && !/ç/i.test(raw);
    return columns.find(({ raw }) => isNamed(raw))?.index;
  });
  if (root === undefined || cap === undefined || root === cap) return mapping;
  const next = assign(assign(mapping, 'welderRoot', root), 'welderCap', cap);
  return fill !== undefined && root < fill && fill < cap ? assign(next, 'welderFill', fill) : next;
}

const CROSS = /^[x×✗✘☒]$/i;
const NO = /^(?:no|n|hay[ıi]r|h|yok)$/i;

/** Where all marks are crosses or none is a verdict, or some a "no", they say what is asked for or done, not how it ended. */
function isTicked({ rows }: ParsedTable, column: number): boolean {
  const marks = rows.flatMap(({ cells }) => (isBlankValue(cells[column]) ? [] : cellText(cells[column])));
  if (marks.length > 1 && marks.every((mark) => verdictOf(mark) === '')) return true;
  return marks.length > 0 && (marks.every((mark) => CROSS.test(mark)) || marks.some((mark) => NO.test(mark)));
}

/** Lines whose welds are numbered anew on each drawing: of two columns that name the line, the one that tells them apart. */
function withDrawing(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  const { weldNo } = mapping;
  if (weldNo === undefined) return mapping;
  const taken = new Set(Object.values(mapping));
  const welds = (line: number | undefined) =>
    new Set(rows.map(({ cells }) => `${line === undefined ? '' : cellText(cells[line])}\n${cellText(cells[weldNo])}`))
      .size;
  let [best, most] = [mapping.line, welds(mapping.line)];
  for (const { raw, index } of columns) {
    if (taken.has(index) || scoreOf(raw, 'line') < NAMED_SCORE) continue;
    const count = welds(index);
    if (count > most) [best, most] = [index, count];
  }
  return best === undefined || best === mapping.line ? mapping : assign(mapping, 'line', best);
}

/** "Kaynak" may be the kind of weld; then another column numbers them. */
function withNumbers(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  const { weldNo, weldType } = mapping;
  const isKind = (column: number) => {
    const texts = rows.map(({ cells }) => cellText(cells[column])).filter(Boolean);
    return texts.length > 0 && texts.every((text) => !/\d/.test(text) && !['', 'OTHER'].includes(parseWeldType(text)));
  };
  if (weldNo === undefined || !isKind(weldNo)) return mapping;
  const taken = new Set(Object.values(mapping));
  const other = columns.find(
    ({ raw, index }) => !taken.has(index) && scoreOf(raw, 'weldNo') >= NO_GUESS && !isKind(index),
  );
  const next = assign(mapping, 'weldNo', other?.index ?? null);
  return weldType === undefined ? assign(next, 'weldType', weldNo) : next;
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

/** Beside a column of stamps, one of names is none. */
function withStamps(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  const isNames = (column: number) => {
    const texts = rows.map(({ cells }) => cellText(cells[column])).filter(Boolean);
    return texts.length > 0 && texts.every(looksLikeName);
  };
  const { welders } = mapping;
  if (welders === undefined || !isNames(welders)) return mapping;
  const taken = new Set(Object.values(mapping));
  const stamps = columns.find(
    ({ raw, index }) => !taken.has(index) && scoreOf(raw, 'welders') >= NO_GUESS && !isNames(index),
  );
  return assign(mapping, 'welders', stamps?.index ?? null);
}

/** Names that mean a field only beside others: any test has a day and a report, and all kinds of things come in lots. */
const BESIDE: readonly (readonly [fields: readonly string[], bare: RegExp, isAtHome: (of: Neighbours) => boolean])[] = [
  [
    ['pressureTestDate', 'pressureTestReport'],
    /^(test|deney)/,
    ({ columns }) => columns.some(({ raw }) => /pressure|hydro|hidro|pneu|pnom|basinc|sizdirmaz/.test(fold(raw))),
  ],
  [
    ['fillerBatch'],
    /^(lot|batch|parti)\b/,
    ({ columns, mapping, place }) => columns[place - 1]?.index === mapping.filler && mapping.filler !== undefined,
  ],
];
interface Neighbours {
  columns: readonly ParsedColumn[];
  mapping: ColumnMapping;
  place: number;
}

function withoutStrangers(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const strangers = BESIDE.flatMap(([fields, bare, isAtHome]) =>
    fields.filter((field) => {
      const place = columns.findIndex(({ index }) => index === mapping[field]);
      return place >= 0 && bare.test(fold(columns[place]?.raw ?? '')) && !isAtHome({ columns, mapping, place });
    }),
  );
  return strangers.reduce((next, field) => assign(next, field, null), mapping);
}

/** Without a line, the numbers of welds may begin anew in each value of a column before them: in each block, each module. */
function withGroup(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  const { weldNo, line } = mapping;
  if (weldNo === undefined || line !== undefined) return mapping;
  const taken = new Set(Object.values(mapping));
  const textsOf = (column: number) => rows.map(({ cells }) => cellText(cells[column]));
  const numbers = textsOf(weldNo);
  if (new Set(numbers).size === numbers.length) return mapping;
  const end = columns.findIndex(({ index }) => index === weldNo);
  const group = columns.slice(0, end).findLast(({ index }) => {
    const texts = textsOf(index);
    const runs = texts.filter((text, at) => text !== texts[at - 1]).length;
    const isNamed = texts.every(
      (text) => /[^\d.,]/.test(text) && parseDateValue(text) === '' && verdictOf(text) === '',
    );
    const isWhole = new Set(texts.map((text, at) => `${text}\n${numbers[at]}`)).size === numbers.length;
    return !taken.has(index) && isNamed && isWhole && runs === new Set(texts).size && runs < texts.length;
  });
  return group ? assign(mapping, 'line', group.index) : mapping;
}

/** Beside a result, a column of nothing but methods says whose it is, whatever it is called. */
function withMethodColumn(mapping: ColumnMapping, { columns, rows }: ParsedTable): ColumnMapping {
  if (mapping.ndtResult === undefined || mapping.ndtRequired !== undefined) return mapping;
  const taken = new Set(Object.values(mapping));
  const isOfMethods = (index: number) => {
    const texts = rows.map(({ cells }) => cellText(cells[index])).filter(Boolean);
    return texts.length > 0 && texts.every((text) => !/\d/.test(text) && isMethodsInput(text)); // MT-44 is a report
  };
  const isNamed = (raw: string) =>
    /^(?:(?:ndt|nde|muayene) )?(?:yontemi?|method|muayene|ndt|nde)$/.test(fold(raw).trim());
  const free = columns.filter(({ index }) => !taken.has(index));
  const column = free.find(({ index }) => isOfMethods(index)) ?? free.find(({ raw }) => isNamed(raw));
  return column ? assign(mapping, 'ndtRequired', column.index) : mapping;
}

/** In a list of results, a bare "Tarih" is the day of the examination. What tells how a weld was made makes it a weld log. */
function withExamDay(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const { ndtResult, ndtRequired, date } = mapping;
  const isLog = ['welders', 'welderRoot', 'wps', 'diameter', 'thickness'].some((field) => mapping[field] !== undefined);
  const isBare = columns.some(({ index, raw }) => index === date && /^(?:tarih|date)$/.test(fold(raw).trim()));
  if (ndtResult === undefined || ndtRequired === undefined || date === undefined || isLog || !isBare) return mapping;
  return mapping['RT.date'] === undefined ? assign(assign(mapping, 'date', null), 'RT.date', date) : mapping;
}

const RULES = [
  withMethodColumn,
  withExamDay,
  withNumbers,
  withPasses,
  withStamps,
  withDrawing,
  withTests,
  withoutStrangers,
  withGroup,
];

export function settled(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const { columns } = table;
  const approvals = new Set(columns.filter(({ raw }) => APPROVAL.test(raw)).map(({ index }) => index));
  return Object.fromEntries(
    Object.entries(RULES.reduce((next, rule) => rule(next, table), mapping)).filter(
      ([field, column]) =>
        column !== undefined && !approvals.has(column) && !(VERDICT_FIELDS.has(field) && isTicked(table, column)),
    ),
  );
}
