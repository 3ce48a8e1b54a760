// The welder register as the target of an import: each row is a welder, and perhaps one certificate of theirs.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { codeOfCell } from '#model/qualification/codes/codeSystem.ts';
import { dualPosition } from '#model/qualification/codes/positionCodes.ts';
import { dualProcess } from '#model/qualification/codes/processCodes.ts';
import { CardHolders, replaceCardNo } from '#model/qualification/register/cardNumbers.ts';
import { standardName } from '#model/qualification/standards.ts';
import { STATUS_TEXT } from '#model/qualification/validity/statusTexts.ts';
import { emptyWelder, stampOf, type WelderRecord } from '#model/qualification/welder.ts';
import { normKey } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import type { ImportAdapter, ImportKey, RecordGuard, RowValue, RowValues } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import { type ParseOptions, type ParseResult, parseByType } from '../cells/parse.ts';
import { leadingProcess, processOfWorkshop } from '../cells/processes.ts';
import { doubtOfUnit, inStoredUnit, OF_CERTIFICATE } from '../cells/storedUnits.ts';
import { looksLikePosition, testVerdictIn } from '../cells/verdicts.ts';
import type { ImportField } from '../headers/importField.ts';
import { certificateLinker, said } from './certificates.ts';
import { CHOICES, readChoice } from './choices.ts';
import { settled } from './columnRules.ts';
import { CERT_FIELDS, NEVER_READ, WELDER_FIELDS } from './welderFields.ts';

/**
 * Turns the rows of a list into changes to welders. Cells are first read one by one into values,
 * with the day of the context deciding whether a confirmation can already have happened. The
 * welder's own values are then written by one function for new and known welders alike, while the
 * certificates are left to a linker made from the rows. A guard follows the card numbers as rows
 * are taken, so it has to be told of each welder taken. The same texts serve for showing a field
 * and for finding a welder by it.
 */
export interface WeldersContext {
  today: string;
}

/** Positions by their letters, or all of them. */
const LETTERS = /^(?:all|tümü|hepsi|[fhvo](?:\s*[,+/]?\s*[fhvo])*|oh)$/i;
/**
 * Goes out as a warning with the text kept as the value, whereas an unrecognised result is an
 * error and gives no value.
 */
const NO_POSITION: Bilingual = { tr: 'bilinen bir kaynak pozisyonu değil', en: 'not a known welding position' };
/** "Passed? No" */
const NO = /^(?:no|hay[ıi]r)$/i;
const NO_RESULT: Bilingual = {
  tr: 'tanınmayan sonuç; sertifika eklenmez',
  en: 'unrecognised result; no certificate is added',
};
/** Such a column tells until when to confirm. */
const TO_COME: Bilingual = {
  tr: 'gün henüz gelmedi; onay olarak alınmadı',
  en: 'the day is still to come; not taken as a confirmation',
};

/**
 * Gives undefined for a field without fixed choices. A known position ends there too, as CHOICES
 * has no entry for it.
 */
function parseChoice(key: string, text: string, { column }: ParseOptions): ParseResult<string> | undefined {
  // Letters such as "F, H" are no single position but name a range, so they pass without a
  // warning.
  if (key === 'position' && !looksLikePosition(codeOfCell(text)) && !LETTERS.test(text))
    return { ok: true, value: text, text, warn: NO_POSITION };
  if (key === 'process') return { ok: true, value: processOfWorkshop(leadingProcess(text)), text };
  if (key === 'testResult') {
    // A bare "No" is taken as a failure only if testVerdictIn finds no verdict in the text and its
    // column.
    const value = testVerdictIn(text, column) || (NO.test(text) ? 'reject' : '');
    return value ? { ok: true, value, text: value } : { ok: false, error: NO_RESULT };
  }
  const choice = CHOICES[key];
  if (!choice) return undefined;
  const value = readChoice(key, text);
  if (!value) return { ok: false, error: choice.error };
  // For a standard the value is its code and the text its readable name; elsewhere both are the
  // same. "9.3 c" under revalidation gives "c" for both.
  return { ok: true, value, text: key === 'standard' ? standardName(value) : value };
}

/**
 * There are three ways through: a confirmation is checked against today, a field without a unit is
 * tried as a choice, and a measure is brought to the unit in which it is stored.
 */
function parse(
  { key, type }: ImportField,
  cell: CellValue,
  { today }: WeldersContext,
  options: ParseOptions,
): ParseResult<RowValue> | undefined {
  if (key === 'lastConfirm') {
    const day = parseByType(type, cell, options);
    // Days are written year first, so comparing them as text compares them in time. With today at
    // 2025-03-01, 2025-08-01 is refused; today itself still counts.
    return day.ok && String(day.value) > today ? { ok: false, error: TO_COME } : day;
  }
  const text = cellText(cell);
  const unit = OF_CERTIFICATE[key];
  if (!unit) return parseChoice(key, text, options);
  const read = parseByType(type, cell, options);
  if (!read.ok) return read;
  // Both the cell and the header are handed over, as either may name the unit: 0.375 under
  // "Thickness (in)" becomes 9.53, but "10 mm" under the same header stays 10.
  const value = inStoredUnit(unit, read.value, text, options.column?.header);
  // A doubt is raised only about a number that was left as it stood; one that was converted had
  // its unit named.
  const warn = value === read.value ? doubtOfUnit(key, value, options.column) : undefined;
  return { ...read, value, text: String(value), ...(warn && { warn }) };
}

/** No two welders ever have the same card number. */
function guard(welders: readonly WelderRecord[]): RecordGuard<WelderRecord> {
  const holders = new CardHolders(welders);
  return {
    refusal(field, value, match) {
      // An empty number is never refused, and the id of the matched welder is left out of the
      // search, so that their own card is no clash.
      const other = field === 'cardNo' && normKey(String(value)) ? holders.other(String(value), match?.id) : undefined;
      if (!other) return undefined;
      const who = other.stamp || other.name;
      return {
        tr: `kart no başka kaynakçıda (${who}); atlandı`,
        en: `card no used by another welder (${who}); skipped`,
      };
    },
    // Without this a later row could claim a number that an earlier row of the same list has just
    // given away.
    took: (welder, before) => holders.put(welder, before),
  };
}

/**
 * The card number isn't among these, because a new one also has to move the old one into the
 * history.
 */
const WELDER_TEXT = ['stamp', 'name', 'company', 'idNo', 'phone', 'email', 'notes'] as const;

/** What of the row is the welder's own. `fixed` is the field by which the welder was found. */
function patchWelder(welder: WelderRecord, values: RowValues, { today }: WeldersContext, fixed?: string): WelderRecord {
  // The field that found the welder isn't written: "AYŞE INCE" finds "Ayşe İnce" and must not
  // overwrite that spelling.
  const texts = WELDER_TEXT.filter((key) => key !== fixed && values[key] !== undefined).map((key) => [
    key,
    said(values, key),
  ]);
  const news = texts.filter(([key, text]) => text !== (welder[key as (typeof WELDER_TEXT)[number]] ?? '').trim());
  const next = changed(welder, Object.fromEntries(news));
  const cardNo = fixed === 'cardNo' ? '' : said(values, 'cardNo');
  // Numbers that normKey makes equal are the same card, so another spelling starts no new one.
  if (cardNo === '' || normKey(cardNo) === normKey(welder.cardNo ?? '')) return next;
  // A first card keeps a day of issue that is already there and otherwise gets today.
  return welder.cardNo
    ? replaceCardNo(next, cardNo, today, 'manual')
    : { ...next, cardNo, cardIssued: welder.cardIssued || today };
}

/**
 * Fields not listed here are shown as they are stored.
 */
const CERTIFICATE_TEXT: Readonly<Record<string, (certificate: QualificationRecord) => string | undefined>> = {
  standard: ({ standard }) => standardName(standard),
  process: ({ process }) => dualProcess(process),
  position: ({ position, weld, product, progression }) => dualPosition(position, weld, product, progression),
  lastConfirm: ({ continuity }) => continuity.map(({ date }) => date).join(', '), // a list may bring older ones
  certNotes: ({ notes }) => notes,
  status: ({ suspended }) => (suspended ? `${STATUS_TEXT.suspended.tr} / ${STATUS_TEXT.suspended.en}` : ''),
};

function qualText(certificate: QualificationRecord, field: string): string {
  const text = CERTIFICATE_TEXT[field];
  return String((text ? text(certificate) : certificate[field as keyof QualificationRecord]) ?? '');
}

/**
 * A certificate field joins the texts of all the welder's certificates and drops the empty ones:
 * numbers "C-1", "C-2" and "" show as "C-1, C-2".
 */
function show(welder: WelderRecord, field: string): string {
  if (!CERT_FIELDS.has(field)) return String(welder[field as keyof WelderRecord] ?? '');
  return welder.qualifications
    .map((one) => qualText(one, field))
    .filter(Boolean)
    .join(', ');
}

const key = (id: string, tr: string, en: string): ImportKey => ({ id, label: { tr, en }, fields: [id] });

export const weldersAdapter: ImportAdapter<WelderRecord, WeldersContext> = {
  id: 'welders',
  title: { tr: 'Kaynakçılar', en: 'Welders' },
  noun: { one: { tr: 'kaynakçı', en: 'welder' }, many: { tr: 'kaynakçı', en: 'welders' } },
  fields: WELDER_FIELDS,
  exportOnly: NEVER_READ,
  settled,
  keys: [
    key('stamp', 'Damga / sicil no', 'Stamp / welder no'),
    key('cardNo', 'Kart no', 'Card no'),
    key('idNo', 'TC kimlik / kimlik no', 'National ID'),
    key('name', 'Ad soyad', 'Name'),
  ],
  recordId: ({ id }) => id,
  keyText: (welder, field) => show(welder, field),
  parse,
  isSingle: (field) => !CERT_FIELDS.has(field),
  guard,
  // No field is fixed here, so the one used as key is written too.
  create: (values, context) => patchWelder(emptyWelder(), values, context),
  update: (welder, values, context, { id }) => patchWelder(welder, values, context, id),
  linker: (_, __, rows) => certificateLinker(rows),
  show,
  describe: ({ stamp, name, cardNo, idNo }) => [stamp, name].filter(Boolean).join(' — ') || cardNo || idNo || '—',
};

/** Welders with nothing but a stamp, where a weld log names one that the register doesn't know. */
export function minimalWelders(stamps: readonly string[], welders: readonly WelderRecord[]): WelderRecord[] {
  // The empty text counts as known, which keeps blank stamps from becoming welders.
  const known = new Set(['', ...welders.map(stampOf)]);
  // Trimming and upper case come before the set, so " k7" and "K7" make one welder.
  const missing = new Set(stamps.map((stamp) => stamp.trim().toUpperCase()).filter((stamp) => !known.has(stamp)));
  return [...missing].map((stamp) => emptyWelder({ stamp, name: stamp }));
}
