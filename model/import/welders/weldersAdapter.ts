// The welder register as the target of an import: each row is a welder, and perhaps one certificate of theirs.
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { dualPosition } from '#model/qualification/codes/positionCodes.ts';
import { dualProcess } from '#model/qualification/codes/processCodes.ts';
import { CardHolders, replaceCardNo } from '#model/qualification/register/cardNumbers.ts';
import { parseStandard, standardName } from '#model/qualification/standards.ts';
import { emptyWelder, stampOf, type WelderRecord } from '#model/qualification/welder.ts';
import { fold, normKey } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import type { ImportAdapter, ImportKey, RecordGuard, RowValue, RowValues } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import { type ParseOptions, type ParseResult, parseByType } from '../cells/parse.ts';
import { inStoredUnit, OF_CERTIFICATE } from '../cells/storedUnits.ts';
import { verdictOf } from '../cells/verdicts.ts';
import { foldName } from '../cells/words.ts';
import type { ImportField } from '../headers/importField.ts';
import { assign, type ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';
import { certificateLinker, said } from './certificates.ts';
import { CERT_FIELDS, NEVER_READ, WELDER_FIELDS } from './welderFields.ts';

export interface WeldersContext {
  today: string;
}

type Way = readonly [value: string, text: RegExp];
const oneOf =
  (...ways: readonly Way[]) =>
  (text: string) =>
    ways.find(([, way]) => way.test(text))?.[0];

/** How a field with fixed choices reads the folded text. */
const CHOICES: Readonly<Record<string, { read(text: string): string | undefined; error: Bilingual }>> = {
  product: {
    read: oneOf(['T', /^(t|boru|pipe)/], ['P', /^(p|sac|levha)/]),
    error: { tr: 'P veya T bekleniyor', en: 'P or T expected' },
  },
  weld: {
    read: oneOf(['FW', /^(fw|kose|fillet)/], ['BW', /^(bw|alin|butt|groove|oluk)/]),
    error: { tr: 'BW veya FW bekleniyor', en: 'BW or FW expected' },
  },
  progression: {
    read: oneOf(['up', /^(up|yukar|pf|3g\s*up)/], ['down', /^(down|asag|pg)/]),
    error: { tr: 'up veya down bekleniyor', en: 'up or down expected' },
  },
  revalidation: {
    read: (text) => (/^\(?([abc])\)?$/.exec(text) ?? /9\.3\s*\(?([abc])/.exec(text))?.[1],
    error: { tr: 'a, b veya c bekleniyor', en: 'a, b or c expected' },
  },
};
/** A bare "ISO" is the one for steel; another number of ISO is another standard. */
const STANDARD = /iso(?![^a-z]*\d)|9606|14732|asme|qw|aws|d1\.?1/;
const NO_STANDARD: Bilingual = { tr: 'tanınmayan standart', en: 'unrecognised standard' };
const NO_RESULT: Bilingual = { tr: 'tanınmayan sonuç', en: 'unrecognised result' };

function parseChoice(key: string, text: string): ParseResult<string> | undefined {
  const folded = fold(text).trim();
  if (key === 'standard') {
    if (!STANDARD.test(folded.replace(/\s/g, ''))) return { ok: false, error: NO_STANDARD };
    const value = parseStandard(text);
    return { ok: true, value, text: standardName(value) };
  }
  if (key === 'testResult') {
    const value = verdictOf(text);
    return value ? { ok: true, value, text: value } : { ok: false, error: NO_RESULT };
  }
  const choice = CHOICES[key];
  if (!choice) return undefined;
  const value = choice.read(folded);
  return value ? { ok: true, value, text: value } : { ok: false, error: choice.error };
}

function parse(
  { key, type }: ImportField,
  cell: CellValue,
  _: WeldersContext,
  options: ParseOptions,
): ParseResult<RowValue> | undefined {
  const text = cellText(cell);
  const unit = OF_CERTIFICATE[key];
  if (!unit) return parseChoice(key, text);
  const read = parseByType(type, cell, options);
  if (!read.ok) return read;
  const value = inStoredUnit(unit, read.value, text, options.header);
  return { ...read, value, text: String(value) };
}

/** No two welders ever have the same card number; two people in one list may have been given the same stamp. */
function guard(welders: readonly WelderRecord[]): RecordGuard<WelderRecord> {
  const holders = new CardHolders(welders);
  /** The names that rows have written, by the ids of the welders. */
  const names = new Map<string, string>();
  return {
    refusal(field, value, match) {
      const other = field === 'cardNo' && normKey(String(value)) ? holders.other(String(value), match?.id) : undefined;
      if (!other) return undefined;
      const who = other.stamp || other.name;
      return {
        tr: `kart no başka kaynakçıda (${who}); atlandı`,
        en: `card no used by another welder (${who}); skipped`,
      };
    },
    doubt(field, value, match) {
      if (field !== 'name' || !match) return undefined;
      const name = String(value).trim();
      const other = names.get(match.id);
      names.set(match.id, name);
      if (!other || fold(other) === fold(name)) return undefined;
      return {
        tr: `aynı kaynakçı dosyada başka adla da geçiyor (${other}); son ad alınır`,
        en: `the list has another name for the same welder (${other}); the last one is taken`,
      };
    },
    took(welder, before) {
      holders.put(welder, before);
      if (!before) names.set(welder.id, welder.name);
    },
  };
}

const WELDER_TEXT = ['stamp', 'name', 'company', 'idNo', 'phone', 'email', 'notes'] as const;

/** What of the row is the welder's own. `fixed` is the field by which the welder was found. */
function patchWelder(welder: WelderRecord, values: RowValues, { today }: WeldersContext, fixed?: string): WelderRecord {
  const texts = WELDER_TEXT.filter((key) => key !== fixed && values[key] !== undefined).map((key) => [
    key,
    said(values, key),
  ]);
  const news = texts.filter(([key, text]) => text !== (welder[key as (typeof WELDER_TEXT)[number]] ?? '').trim());
  const next = changed(welder, Object.fromEntries(news));
  const cardNo = fixed === 'cardNo' ? '' : said(values, 'cardNo');
  if (cardNo === '' || normKey(cardNo) === normKey(welder.cardNo ?? '')) return next;
  return welder.cardNo
    ? replaceCardNo(next, cardNo, today, 'manual')
    : { ...next, cardNo, cardIssued: welder.cardIssued || today };
}

const CERTIFICATE_TEXT: Readonly<Record<string, (certificate: QualificationRecord) => string | undefined>> = {
  standard: ({ standard }) => standardName(standard),
  process: ({ process }) => dualProcess(process),
  position: ({ position, weld, product, progression }) => dualPosition(position, weld, product, progression),
  lastConfirm: ({ continuity }) => continuity.map(({ date }) => date).join(', '), // a list may bring older ones
  certNotes: ({ notes }) => notes,
};

function qualText(certificate: QualificationRecord, field: string): string {
  const text = CERTIFICATE_TEXT[field];
  return String((text ? text(certificate) : certificate[field as keyof QualificationRecord]) ?? '');
}

function show(welder: WelderRecord, field: string): string {
  if (!CERT_FIELDS.has(field)) return String(welder[field as keyof WelderRecord] ?? '');
  return welder.qualifications
    .map((one) => qualText(one, field))
    .filter(Boolean)
    .join(', ');
}

/** The register's own list of welders counts their certificates. */
const COUNTED = ['durumenkotu', 'statusworst'];
const NOTES = ['not', 'notes'];

function settled(mapping: ColumnMapping, { columns }: ParsedTable): ColumnMapping {
  const headed = (...names: string[]) => columns.filter(({ raw }) => names.includes(foldName(raw)));
  if (headed(...COUNTED).length > 0) return assign(mapping, 'certNo', null);
  const [note] = headed(...NOTES);
  const isOfOne = mapping.certNo !== undefined && mapping.certNotes === undefined;
  return note && isOfOne ? assign(mapping, 'certNotes', note.index) : mapping;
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
  guard,
  create: (values, context) => patchWelder(emptyWelder(), values, context),
  update: (welder, values, context, { id }) => patchWelder(welder, values, context, id),
  linker: (_, __, rows) => certificateLinker(rows),
  show,
  describe: ({ stamp, name, cardNo, idNo }) => [stamp, name].filter(Boolean).join(' — ') || cardNo || idNo || '—',
};

/** Welders with nothing but a stamp, where a weld log names one that the register doesn't know. */
export function minimalWelders(stamps: readonly string[], welders: readonly WelderRecord[]): WelderRecord[] {
  const known = new Set(['', ...welders.map(stampOf)]);
  const missing = new Set(stamps.map((stamp) => stamp.trim().toUpperCase()).filter((stamp) => !known.has(stamp)));
  return [...missing].map((stamp) => emptyWelder({ stamp, name: stamp }));
}
