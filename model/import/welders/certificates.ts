// Writes the certificate of a row into its welder's list.
import { type Change, changed } from '#model/change.ts';
import { byDate } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import { emptyQualification, type QualificationRecord } from '#model/qualification/certificate.ts';
import { dualPosition, isPipePosition, parsePositionFor } from '#model/qualification/codes/positionCodes.ts';
import { canonicalProcess, dualProcess, parseProcessFor } from '#model/qualification/codes/processCodes.ts';
import { continuityEntry } from '#model/qualification/continuity.ts';
import { isContinuityFamily, type QualStandard } from '#model/qualification/standards.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { normKey } from '#model/search.ts';
import type { AppliedRow, RecordLinker, RowValues } from '../adapter.ts';

const OF_NO_STANDARD: Bilingual = {
  tr: 'standardı tanınmadığından sertifika eklenmedi',
  en: 'certificate not added, as its standard is not recognised',
};
const NOT_PASSED: Bilingual = {
  tr: 'sınav başarılı olmadığından sertifika eklenmedi',
  en: 'certificate not added, as the test was not passed',
};

/** Empty where the row says nothing, or empties the field. */
export const said = (values: RowValues, key: string): string => String(values[key] ?? '').trim();

const processOf = (values: RowValues): string => {
  const text = said(values, 'process');
  const standard = said(values, 'standard') || 'ISO9606-1';
  return text && canonicalProcess(parseProcessFor(text, standard) || text);
};

/**
 * Rows of one list that name different processes are different certificates, also under one number. A number that stood in
 * the register before is still corrected by its row. So all rows must be known before the first one is written.
 */
export function certificateLinker(rows: readonly AppliedRow[]): RecordLinker<WelderRecord> {
  const named = new Set<string>();
  const nameOf = (place: number, values: RowValues, process: string) =>
    [place, normKey(said(values, 'certNo')), process].join('\u0001');
  for (const { place, values } of rows) named.add(nameOf(place, values, processOf(values)));
  /** The ids of the certificates that rows have written. */
  const written = new Set<string>();

  function numbered({ qualifications }: WelderRecord, { place, values }: AppliedRow): QualificationRecord | undefined {
    const [no, process] = [normKey(said(values, 'certNo')), processOf(values)];
    const hits = qualifications.filter(({ certNo }) => normKey(certNo) === no);
    if (!process) return hits[0];
    const own = (one: QualificationRecord) => canonicalProcess(one.process);
    return hits.find((one) => own(one) === process) ?? hits.find((one) => !named.has(nameOf(place, values, own(one))));
  }

  function unnumbered({ qualifications }: WelderRecord, values: RowValues): QualificationRecord | undefined {
    const [process, standard] = [processOf(values), said(values, 'standard')];
    const hits = qualifications.filter(
      (one) => canonicalProcess(one.process) === process && (!standard || one.standard === standard),
    );
    const same = hits.find((one) => patchQual(one, values) === one);
    const [open, other] = hits.filter(({ id }) => !written.has(id));
    return same ?? (other ? undefined : open);
  }

  const findQualification = (welder: WelderRecord, row: AppliedRow) =>
    said(row.values, 'certNo') ? numbered(welder, row) : unnumbered(welder, row.values);

  return function upsertQual(welder, row) {
    const { values, unread } = row;
    if (!said(values, 'certNo') && !said(values, 'process')) return { record: welder };
    if (unread.includes('testResult')) return { record: welder };
    if (!['', 'accept'].includes(said(values, 'testResult')))
      return { record: welder, unknown: [{ field: 'testResult', error: NOT_PASSED }] };
    const found = findQualification(welder, row);
    if (!found && unread.includes('standard')) {
      const field = said(values, 'certNo') ? 'certNo' : 'process';
      return { record: welder, unknown: [{ field, error: OF_NO_STANDARD }] };
    }
    const next = patchQual(found ?? newCertificate(values), values);
    written.add(next.id);
    if (next === found) return { record: welder };
    const { qualifications } = welder;
    const all = found ? qualifications.map((one) => (one === found ? next : one)) : [...qualifications, next];
    return { record: { ...welder, qualifications: all } };
  };
}

function newCertificate(values: RowValues): QualificationRecord {
  const standard = (said(values, 'standard') || 'ISO9606-1') as QualStandard;
  // Many lists don't say what was welded: it shows in the position and the diameter.
  const product = Number(values.diameter) > 0 || isPipePosition(said(values, 'position')) ? 'T' : 'P';
  const weld = /^(?:[1-6]F|P[BD]\b)/i.test(said(values, 'position')) ? 'FW' : 'BW';
  return emptyQualification({ standard, process: isContinuityFamily(standard) ? 'GMAW' : '135', product, weld });
}

const TEXTS = [
  ...['testDate', 'issueDate', 'examiner', 'body', 'wps'],
  ...['materialGroup', 'fillerGroup', 'fillerType', 'filler', 'shieldingGas'],
] as const;
const NUMBERS = ['thickness', 'deposit', 'diameter'] as const;

/** The very same certificate when the row says nothing new. */
function patchQual(certificate: QualificationRecord, values: RowValues): QualificationRecord {
  const change: Record<string, unknown> = {};
  const has = (key: string) => values[key] !== undefined;
  /** An empty cell leaves these as they are, and so does one that says what is `shown` of them. */
  const keep = (key: keyof QualificationRecord, read = (text: string): string => text, shown = certificate[key]) => {
    const text = said(values, key);
    const value = text && text !== shown && read(text);
    if (value && value !== certificate[key]) change[key] = value;
  };
  const now = () => ({ ...certificate, ...change }) as QualificationRecord;
  keep('standard');
  if (certificate.certNo === '') keep('certNo'); // the same number in another writing is no change
  keep('process', (text) => parseProcessFor(text, now().standard) || text, dualProcess(certificate.process));
  keep('product');
  keep('weld');
  const { position, weld, product, progression } = certificate;
  keep(
    'position',
    (text) => parsePositionFor(text, now().standard, now().weld, now().product) || text,
    dualPosition(position, weld, product, progression),
  );
  keep('revalidation', undefined, certificate.revalidation || 'b');
  // Whoever suspends a certificate says so; no list lifts that.
  if (said(values, 'status') === 'suspended' && !certificate.suspended) change.suspended = true;

  const empty = (key: string, stored: unknown, member = key) => {
    const text = said(values, key);
    if (has(key) && text !== String(stored ?? '').trim()) change[member] = text;
  };
  for (const key of TEXTS) empty(key, certificate[key]);
  empty('certNotes', certificate.notes, 'notes');
  const backing = said(values, 'backing').toLowerCase();
  if (has('backing') && backing !== (certificate.backing ?? '').toLowerCase()) change.backing = backing;
  for (const key of [...NUMBERS, 'progression'] as const) if (has(key)) change[key] = values[key] || undefined;
  return confirmed(changed(certificate, change as Change<QualificationRecord>), said(values, 'lastConfirm'));
}

/** With an entry for the day, unless the certificate has one. */
function confirmed(certificate: QualificationRecord, date: string): QualificationRecord {
  const { continuity, standard, testDate } = certificate;
  if (date === '' || date === testDate || continuity.some((entry) => entry.date === date)) return certificate;
  const kind = isContinuityFamily(standard) ? 'use' : 'confirm';
  const entry = continuityEntry.make({ date, kind, evidence: 'Excel' });
  return { ...certificate, continuity: [...continuity, entry].sort(byDate) };
}
