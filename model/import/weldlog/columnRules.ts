// Where a header alone doesn't tell what a column of a weld log is, its cells and the other columns do.
import { fold } from '#model/search.ts';
import { parseWeldType } from '#model/weldlog/columns/cellParsers.ts';
import { cellText } from '../cells/cellText.ts';
import { looksLikeName } from '../cells/stamps.ts';
import { CROSS, verdictOf } from '../cells/verdicts.ts';
import { NAMED_SCORE, NO_GUESS } from '../headers/headerScores.ts';
import { valueKindOf } from '../headers/valueKind.ts';
import { assign, type ColumnMapping, freeColumns } from '../mapping.ts';
import { type ParsedColumn, type ParsedTable, textsIn } from '../table.ts';
import { scoreOf, VERDICT_FIELDS } from './weldFields.ts';

const areAll = (texts: readonly string[], is: (text: string) => boolean) => texts.length > 0 && texts.every(is);
const fieldAt = (mapping: ColumnMapping, column: ParsedColumn | undefined): string =>
  Object.keys(mapping).find((field) => column && mapping[field] === column.index) ?? '';

/** Where the column of a field holds something else, another one that is named after the field takes its place. */
function replaced(mapping: ColumnMapping, table: ParsedTable, field: string, isOther: (text: string) => boolean) {
  const column = mapping[field];
  const holdsOther = (index: number) => areAll(textsIn(table, index), isOther);
  if (column === undefined || !holdsOther(column)) return mapping;
  const own = freeColumns(table, mapping).find(
    ({ raw, index }) => scoreOf(raw, field) >= NO_GUESS && !holdsOther(index),
  );
  return assign(mapping, field, own?.index ?? null);
}

const withStamps = (mapping: ColumnMapping, table: ParsedTable) => replaced(mapping, table, 'welders', looksLikeName);

/** "Kaynak" may be the kind of weld. */
function withNumbers(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const isType = (text: string) => !/\d/.test(text) && parseWeldType(text) !== 'OTHER';
  const next = replaced(mapping, table, 'weldNo', isType);
  return next === mapping || next.weldType !== undefined ? next : assign(next, 'weldType', mapping.weldNo ?? null);
}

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

/** Lines whose welds are numbered anew on each drawing: of the columns that name the line, the one that tells most welds apart. */
function withDrawing(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const { weldNo, line } = mapping;
  const others = freeColumns(table, mapping).filter(({ raw }) => scoreOf(raw, 'line') >= NAMED_SCORE);
  if (weldNo === undefined || line === undefined || others.length === 0) return mapping;
  const weldsBy = (column: number) =>
    new Set(table.rows.map(({ cells }) => `${cellText(cells[column])}\n${cellText(cells[weldNo])}`)).size;
  const [best = line] = [line, ...others.map(({ index }) => index)]
    .map((column) => [column, weldsBy(column)] as const)
    .sort(([, a], [, b]) => b - a)
    .map(([column]) => column);
  return assign(mapping, 'line', best);
}

/** Without a line, the numbers of welds may begin anew in each value of a column before them: in each block, each module. */
function withBlock(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const { weldNo, line } = mapping;
  if (weldNo === undefined || line !== undefined) return mapping;
  const numbers = textsIn(table, weldNo);
  if (new Set(numbers).size === numbers.length) return mapping;
  const block = freeColumns(table, mapping).findLast(({ index }) => {
    const texts = textsIn(table, index);
    const blocks = new Set(texts).size;
    const isInBlocks = blocks < texts.length && texts.filter((text, at) => text !== texts[at - 1]).length === blocks;
    const tellsApart = new Set(texts.map((text, at) => `${text}\n${numbers[at]}`)).size === numbers.length;
    return index < weldNo && isInBlocks && tellsApart && !valueKindOf(table.rows, index);
  });
  return block ? assign(mapping, 'line', block.index) : mapping;
}

/** The fields of each test: whether it is asked for, how it ended, and what was measured. */
const TESTS = [
  ['pmiRequired', 'pmiVerdict'],
  ['hardnessRequired', 'hardnessVerdict', 'hardnessResult'],
] as const;
const YES_OR_NO = /^(?:yes|no|[ynehx✓]|evet|hay[ıi]r|var|yok)$/i;

/** Under a bare "PMI" or "Sertlik" the cells say which of them the column is. */
const withTests = (mapping: ColumnMapping, table: ParsedTable): ColumnMapping =>
  TESTS.reduce((next, [required, verdict, measured]) => {
    const column = next[required];
    if (column === undefined) return next;
    const texts = textsIn(table, column);
    const isJudged = texts.some((text) => verdictOf(text) && !YES_OR_NO.test(text));
    const field = areAll(texts, (text) => /\d\d/.test(text)) ? measured : isJudged && verdict;
    return field && next[field] === undefined ? assign(next, field, column) : next;
  }, mapping);

const OF_PRESSURE = /pressure|hydro|hidro|pneu|pnom|basinc|sizdirmaz/;

/** Any test has a day and a report, and all kinds of things come in lots: such a name counts beside others only. */
function withoutStrangers(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const isPressure = columns.some(({ raw }) => OF_PRESSURE.test(fold(raw)));
  const isStranger = (field: string, at: number, header: string) =>
    field === 'fillerBatch'
      ? /^(lot|batch|parti)\b/.test(header) && fieldAt(mapping, columns[at - 1]) !== 'filler'
      : field.startsWith('pressureTest') && /^(test|deney)/.test(header) && !isPressure;
  return columns.reduce((next, column, at) => {
    const field = fieldAt(mapping, column);
    return isStranger(field, at, fold(column.raw)) ? assign(next, field, null) : next;
  }, mapping);
}

const NO = /^(?:no|n|hay[ıi]r|h|yok)$/i;

/** Where all marks are crosses or none is a verdict, or some a "no", they say what is asked for or done, not how it ended. */
function isTicked(marks: readonly string[]): boolean {
  if (marks.length > 1 && marks.every((mark) => verdictOf(mark) === '')) return true;
  return areAll(marks, (mark) => CROSS.test(mark)) || marks.some((mark) => NO.test(mark));
}

/** The log's own sheets have a column for each stage of approval, which says nothing of a signature. */
const APPROVAL = /^(Onay|Approval): /;

const BARE_DAY = /^(?:tarih|date|tarih ?[/|\n] ?date|date ?[/|\n] ?tarih)$/;
/** Fields that tell how a weld was made. */
const MADE_WITH = ['welders', 'welderRoot', 'welderFill', 'welderCap', 'wps', 'process', 'filler'];

/** In a list that tells of examinations and nothing of welding, a bare "Tarih" is no day of welding. */
function withoutDayOfExam(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const day = columns.find(({ index }) => index === mapping.date);
  const isOfExam = Object.keys(mapping).some((field) => field === 'ndtRequired' || VERDICT_FIELDS.has(field));
  const isOfWeld = MADE_WITH.some((field) => mapping[field] !== undefined);
  return day && BARE_DAY.test(fold(day.raw).trim()) && isOfExam && !isOfWeld ? assign(mapping, 'date', null) : mapping;
}

const RULES = [
  withoutDayOfExam,
  withNumbers,
  withPasses,
  withStamps,
  withDrawing,
  withTests,
  withoutStrangers,
  withBlock,
];

export function settled(mapping: ColumnMapping, table: ParsedTable): ColumnMapping {
  const next = RULES.reduce((mapped, rule) => rule(mapped, table), mapping);
  return table.columns.reduce((mapped, column) => {
    const field = fieldAt(mapped, column);
    const isOther = VERDICT_FIELDS.has(field) && isTicked(textsIn(table, column.index));
    return field && (isOther || APPROVAL.test(column.raw)) ? assign(mapped, field, null) : mapped;
  }, next);
}
