// The weld log as the target of an import: each row is a weld of the project.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { exactText } from '#model/rounding.ts';
import { fold } from '#model/search.ts';
import { parseRepairState, parseWeldType } from '#model/weldlog/columns/cellParsers.ts';
import { VERDICT_LABEL } from '#model/weldlog/columns/cellTexts.ts';
import { labelIn } from '#model/weldlog/columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext, WeldColumn } from '#model/weldlog/columns/weldColumn.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import type { CellValue } from '#model/workbook.ts';
import type { ImportAdapter, RowValue } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import { parseNumberValue } from '../cells/numbers.ts';
import { type CellColumn, type ParseOptions, type ParseResult, parseByType } from '../cells/parse.ts';
import { looksLikeName } from '../cells/stamps.ts';
import { doubtOfUnit, inStoredUnit, OF_WELD } from '../cells/storedUnits.ts';
import { verdictIn } from '../cells/verdicts.ts';
import type { ImportField } from '../headers/importField.ts';
import { applyValues } from './applyValues.ts';
import { settled } from './columnRules.ts';
import type { Member } from './films.ts';
import { isNobody, parseWelderCell, WELDER_FIELDS_WL, type WelderCell } from './welderStamps.ts';
import { READ_ONLY, VERDICT_FIELDS, WELDLOG_FIELDS } from './weldFields.ts';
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
const A_NAME: Bilingual = { tr: 'damga yerine ad yazılmış', en: 'a name, not a stamp' };
const IMPOSSIBLE: Bilingual = { tr: 'bu alanda olamayacak bir sayı', en: 'a number that this field can’t have' };
const UNKNOWN: Bilingual = { tr: 'tanınmayan değer', en: 'unrecognised value' };
const NO_METHOD: Bilingual = {
  tr: 'tanınmayan yöntem; yanındaki sonuç alınmaz',
  en: 'unknown method; a result beside it is not taken',
};
/** "12 - 15", "3, 4, 5" */
const SEVERAL = /\d *(?:÷|\.\.+|[–—]|,|&| - | to | ile ) *\d/;
const AS_ONE: Bilingual = {
  tr: 'birden çok kaynak gibi görünüyor; tek kaynak sayıldı',
  en: 'looks like several welds; taken as one',
};
const A_DAY: Bilingual = { tr: 'Excel numarayı tarihe çevirmiş', en: 'Excel has made a day of the number' };
const OTHER_TYPE: Bilingual = {
  tr: 'tanınmayan kaynak tipi; “Diğer” sayıldı',
  en: 'unknown weld type; taken as “other”',
};
/**
 * The unknown stamps are put straight after this text, hence the blank at its end.
 */
const UNKNOWN_STAMPS: Bilingual = { tr: 'kaynakçı listesinde yok: ', en: 'not in the welder register: ' };
/**
 * Kept under the project's own unit, but it describes the other one: the entry for `in` has the
 * signs of mm and DN, and the bounds outside which a number can't be inches.
 */
interface OtherUnit {
  sign: RegExp;
  header: RegExp;
  /** No pipe is smaller or larger in the project's own unit. */
  least: number;
  most: number;
  warn: Bilingual;
}
/** The number is taken as it stands. */
const OTHER_UNIT: Readonly<Record<WeldLogContext['unit'], OtherUnit>> = {
  in: {
    ...{ least: 0, most: 120 },
    sign: /^\s*dn|\d\s*[mc]m\b/i,
    header: /\b(mm|dn)\b/i,
    warn: { tr: 'çap mm ile verilmiş, proje birimi inç', en: 'size given in mm, the project uses inches' },
  },
  mm: {
    ...{ least: 6, most: Number.POSITIVE_INFINITY },
    sign: /^\s*nps|\d\s*(?:["″”]|''|inch|in[çc]?\b)/i,
    header: /\b(in|inch|nps)\b|inç|["″”]/i,
    warn: { tr: 'çap inç ile verilmiş, proje birimi mm', en: 'size given in inches, the project uses mm' },
  },
};

/** What is to be told when the header of the sizes names another unit than the project's. */
export function otherUnitIn(header: string, unit: WeldLogContext['unit']): Bilingual | undefined {
  // A header that names both units, such as "NPS / DN", decides nothing and gives no warning.
  return OTHER_UNIT[unit].header.test(header) && !OTHER_UNIT[unit === 'in' ? 'mm' : 'in'].header.test(header)
    ? OTHER_UNIT[unit].warn
    : undefined;
}

/** DN sizes that no pipe has in inches, and sizes in inches that are also small ones in mm. */
const ONLY_DN = new Set([15, 25, 65, 80, 100, 125]);
/**
 * For a project in mm. All bare sizes of the column have to be in this set before they look like
 * inches: 6, 8 and 10 do, but a 50 among them ends the doubt.
 */
const INCHES = new Set([6, 8, 10, 12, 14, 16, 18, 20, 24, 30, 36, 42, 48]);

/** A column may have them in the other unit, though a single one could be in the project's own. What names its unit doesn't count. */
const sizesIn = oncePerVersion((column: CellColumn) =>
  [...column.texts()].filter((text) => /^[\d.,/ ]+$/.test(text)).flatMap((text) => parseNumberValue(text) || []),
);
function isInOtherUnit(
  text: string,
  size: number,
  column: CellColumn | undefined,
  unit: WeldLogContext['unit'],
): boolean {
  const { sign, least, most } = OTHER_UNIT[unit];
  // What the cell itself shows is enough here, whatever the column holds: in a project in inches
  // "DN200" by its sign, and a bare 150 because it is over 120.
  if (sign.test(text) || size < least || size > most) return true;
  const sizes = column ? sizesIn(column) : [];
  // The other sizes are evidence only for a number that stands in the column without a unit. With
  // no column the list is empty, and the answer is no.
  if (!sizes.includes(size)) return false;
  // One impossible size casts doubt on the bare ones beside it: in inches a 4 is fine alone, but
  // not in a column that also has 200.
  if (sizes.some((one) => one < least || one > most)) return true;
  // In inches a single size such as 25 is enough, since no pipe has it; in mm small sizes do
  // exist, so there the whole column has to agree.
  return unit === 'in' ? sizes.some((one) => ONLY_DN.has(one)) : sizes.every((one) => INCHES.has(one));
}

/**
 * The special fields answer first and return; only what is left goes through the general parser
 * and then the checks of units. A result carries one warning at most, so the order of the checks
 * decides which one is told.
 */
function parse(
  field: ImportField,
  cell: CellValue,
  context: WeldLogContext,
  options: ParseOptions,
): ParseResult<RowValue<WelderCell>> {
  const { key, type } = field;
  const text = cellText(cell);
  if (VERDICT_FIELDS.has(key)) {
    const verdict = verdictIn(text, options.column);
    return verdict
      ? { ok: true, value: verdict, text: labelIn(VERDICT_LABEL, verdict, context.lang) }
      : { ok: false, error: BAD_VERDICT };
  }
  if (WELDER_FIELDS_WL.includes(key)) {
    // Has to come before the stamps are read: "Osman Koç" has no digit, so parseWelderCell would
    // fall back to the whole text and make the stamps OSMAN and KOÇ of it.
    if (looksLikeName(text)) return { ok: false, error: A_NAME };
    const read = parseWelderCell(text);
    // A cell of mere signs, such as "-", gives an empty list. "Yok" would pass as a stamp, so it
    // is asked for separately.
    if (!read.list || isNobody(text)) return { ok: false, error: NO_STAMP };
    // Only the field for all welders keeps who did root, fill and cap; the fields for one of these
    // take the plain list.
    return { ok: true, value: key === 'welders' ? read : read.list, text: read.list };
  }
  // Asks the cell and not its text: a typed "1-2" that has become a date can't be turned back into
  // the number.
  if (key === 'weldNo' && cell instanceof Date) return { ok: false, error: A_DAY };
  // The whole text stays the number. "4 - 6" is warned of, while "1-3" passes as an ordinary
  // number, because a hyphen counts only with blanks around it.
  if (key === 'weldNo' && SEVERAL.test(text)) return { ok: true, value: text, text, warn: AS_ONE };
  const column = COLUMN_BY_KEY.get(key);
  if (type === 'enum' && column && !enumRecognised(column, text, context))
    // Beside a result the text still says that it is of no other examination.
    return key === 'ndtRequired' ? { ok: true, value: text, text, warn: NO_METHOD } : { ok: false, error: UNKNOWN };
  const read = parseByType(type === 'enum' ? undefined : type, cell, options);
  // Judges the number as it was written, before inStoredUnit may change it.
  if (read.ok && typeof read.value === 'number' && !isPossible(key, read.value))
    return { ok: false, error: IMPOSSIBLE };
  if (!read.ok) return read;
  // parseWeldType also gives OTHER for what it doesn't know, so the text is asked whether it says
  // so itself: "xyz" gets the warning, "Other" doesn't.
  if (key === 'weldType' && parseWeldType(text) === 'OTHER' && !/^(other|diger)/.test(fold(text)))
    return { ...read, warn: OTHER_TYPE };
  const value = inStoredUnit(OF_WELD[key], read.value, text, options.column?.header);
  // The preview then shows the number that is stored, not the one in the cell. A converted value
  // skips the doubts about units below.
  if (value !== read.value) return { ok: true, value, text: String(value) };
  const thin = doubtOfUnit(key, value, options.column);
  if (thin) return { ...read, warn: thin };
  // Only a warning: the size is stored as it was read, so DN200 in a project in inches stays 200.
  const isOther = key === 'diameter' && isInOtherUnit(text, Number(value), options.column, context.unit);
  return isOther ? { ...read, warn: OTHER_UNIT[context.unit].warn } : read;
}

/**
 * Zero passes, and so does 100 for the percentage; negative numbers are refused in every field.
 */
const isPossible = (key: string, value: number) => value >= 0 && (key !== 'ndtPercent' || value <= 100);

const KEPT = 4000; // answers
/**
 * Lives as long as the module, across imports. Whatever may change an answer has to be in its key:
 * column, language and text.
 */
const enumCache = new Map<string, boolean>();

/** Whether the column can make anything of the text. */
function enumRecognised(column: WeldColumn, text: string, context: ColumnContext): boolean {
  if (column.key === 'repair') return parseRepairState(text) !== undefined; // "Yok" says what a new weld says
  const key = [column.key, context.lang, text].join('\u0001');
  const known = enumCache.get(key);
  // Compared with undefined because `false` is a stored answer too.
  if (known !== undefined) return known;
  // The type is blank so that setting any type shows as a change.
  const probe = newWeld({ weldType: '' });
  const said = (weld: WeldRecord) => String(column.get(weld, context) ?? '');
  // Writes the text into the probe and compares what the column shows before and after. A column
  // that can't be set leaves the probe as it was, which counts as not recognised.
  const answer = said(column.set?.(probe, text, context) ?? probe) !== said(probe);
  // Emptied as a whole once it has grown past the limit; the answers are worked out again when
  // needed.
  if (enumCache.size > KEPT) enumCache.clear();
  enumCache.set(key, answer);
  return answer;
}

function warn(field: string, value: RowValue<WelderCell>, { knownWelders }: WeldLogContext): Bilingual | undefined {
  // An empty register says nothing about anyone; without this test each stamp would be told as
  // unknown.
  if (!WELDER_FIELDS_WL.includes(field) || knownWelders.size === 0) return undefined;
  // `welders` comes as an object with its list, the other fields as text; both part their stamps
  // by "/".
  const stamps = (typeof value === 'object' ? value.list : String(value)).split('/');
  const unknown = stamps.filter((stamp) => !knownWelders.has(stamp)).join(', ');
  return unknown ? { tr: UNKNOWN_STAMPS.tr + unknown, en: UNKNOWN_STAMPS.en + unknown } : undefined;
}

/** A value as the preview shows it. For a method those are the values of all its films: a row may change any of them. */
function show(weld: WeldRecord, field: string, context: ColumnContext): string {
  // Must stand before the pattern, which would take "R1" for a method and "welders" for a member
  // of its films, and so show nothing.
  if (field === 'R1.welders') return weld.repairs.find(({ cycle }) => cycle === 1)?.welders ?? '';
  // "R1.RT.result" gives the repair mark, RT and result; "RT.result" gives no mark, so films of
  // every cycle are shown; "diameter" has no member and goes on to the columns.
  const [, isRepair, method, member] = /^(R1\.)?(\w+)\.(\w+)$/.exec(field) ?? [];
  if (member)
    return weld.ndt
      .filter((film) => film.method === method && (!isRepair || film.cycle === 1))
      .map((film) => film[member as Member] ?? '')
      .map((value) => (member === 'result' ? labelIn(VERDICT_LABEL, value, context.lang) : value))
      .filter(Boolean)
      .join(', ');
  const value = COLUMN_BY_KEY.get(field)?.get(weld, context) ?? '';
  return typeof value === 'number' ? exactText(value, context.lang) : String(value);
}

/** "12 R1", "W-12/R", "12T2", "12 tamir": the repair of a weld. */
const REPAIR_ROW = /^(.*\d\)?)(?:[-_/. (]*(?:R|T|RW|RS)[- ]?\d\)?|[-_/. (]+(?:R|REP(?:AIR)?|TAM[İI]R)\)?)$/i;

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
  // Only the fields that the keys above use have a text here; a key with another field needs it
  // added.
  keyText: (weld, field) => (field === 'line' || field === 'weldNo' || field === 'spool' ? weld[field] : ''),
  parse,
  warn,
  repairOf(texts) {
    // "2 R1" gives "2", and the other texts of the key stay as they are. A number without such an
    // ending gives undefined: the row is no repair.
    const [, weldNo] = REPAIR_ROW.exec(texts.weldNo ?? '') ?? [];
    return weldNo === undefined ? undefined : { ...texts, weldNo };
  },
  // Each film has its report and day.
  isSingle: (field) => !/\.(?!result)/.test(field),
  create(values, context) {
    const [line, weldNo] = [values.line, values.weldNo].map((text = '') => String(text).trim());
    const made = applyValues(newWeld({ line, weldNo, weldType: '' }), values, context, ['line', 'weldNo']);
    // Still blank means that the row has set no type. assumedIn tells of the BW that is filled in
    // here.
    return made.weldType === '' ? { ...made, weldType: 'BW' } : made;
  },
  update(weld, values, context, { fields }) {
    const next = applyValues(weld, values, context, ['weldNo', ...fields]);
    const line = String(values.line ?? '').trim();
    // The key may find a weld that has no line yet, as `line` is relaxed in the first one. The
    // weld then takes the line of the row; one that it has already is not written here.
    return fields.includes('line') && weld.line === '' ? changed(next, { line }) : next;
  },
  linker: (welds) => weldLinker(welds),
  contextAfter(welds, context) {
    // Links hold ids, but people read numbers. Made from the welds passed in, so a link to a weld
    // of the same list can be shown too.
    const numbers = new Map(welds.map(({ id, weldNo }) => [id, weldNo]));
    return { ...context, weldNoById: (id) => numbers.get(id) };
  },
  show,
  describe: ({ line, weldNo }) => (line ? `${line} / ${weldNo}` : weldNo),
};
