// What an imported list can tell of a welder and of one certificate. Most columns are those of the register's own workbook.
import type { Bilingual } from '#model/language.ts';
import { CERT_COLS, CERT_COLUMN_BY_KEY, type CertColumn } from '#model/qualification/register/certificateColumns.ts';
import type { KnownColumn } from '#model/workbook.ts';
import { looksLikeProcess } from '../cells/processes.ts';
import { looksLikeStamp } from '../cells/stamps.ts';
import { looksLikePosition } from '../cells/verdicts.ts';
import { type ImportField, withNumbers } from '../headers/importField.ts';
import { readChoice } from './choices.ts';
import { COLUMN_NAMES } from './columnNames.ts';

/**
 * Lays down the fields that an import can fill, those of the welder first and then those of one
 * certificate. Fields that the register's workbook also has take their label and type from its
 * column table, and the rest bring their own. The group is more than a heading: the set of
 * certificate fields is filtered by it, and the list of columns that can't be brought in is worked
 * out from what the field table leaves over. Adding or removing a field can therefore shift both.
 */
const WELDER: Bilingual = { tr: 'Kaynakçı', en: 'Welder' };
/**
 * CERT_FIELDS compares groups with this very object, so a certificate field must carry this
 * constant. An equal copy would make the field count as the welder's.
 */
const CERTIFICATE: Bilingual = { tr: 'Sertifika', en: 'Certificate' };

/**
 * The key and the aliases stay out because they belong together: the key is what finds the aliases
 * in COLUMN_NAMES.
 */
type More = Omit<Partial<ImportField>, 'aliases' | 'key'>;

/**
 * Takes the group first, so that one call gives a maker for all fields of that group. A key
 * without an entry in COLUMN_NAMES gets an empty list of names instead of failing. Further
 * settings are spread last and win, as with idNo, whose own label replaces that of the workbook
 * column.
 */
const named =
  (group: Bilingual) =>
  (key: string, tr: string, en: string, more: More = {}): ImportField => ({
    ...{ key, label: { tr, en }, aliases: withNumbers(COLUMN_NAMES[key] ?? []), group },
    ...more,
  });
/** A column of the register's own workbook. */
const known =
  (group: Bilingual) =>
  (key: CertColumn, more: More = {}): ImportField => {
    const { label, type } = CERT_COLUMN_BY_KEY[key];
    // The column's type goes in before the caller's settings, so the 'enum' that a field asks for
    // stands whatever the column says.
    return named(group)(key, label.tr, label.en, { ...(type && { type }), ...more });
  };
/**
 * The first maker accepts only keys of the workbook's columns; the second takes any key and needs
 * both labels.
 */
const [welder, ownWelder] = [known(WELDER), named(WELDER)];
const [certificate, ownCertificate] = [known(CERTIFICATE), named(CERTIFICATE)];

const same = (text: string): Bilingual => ({ tr: text, en: text });
const advanced = true;
/**
 * A text suits exactly when readChoice can read it, so recognising and reading can't drift apart:
 * for product, "boru" gives T and suits, while "x" gives undefined and doesn't. This isn't for
 * status, whose reader answers 'other' to whatever it doesn't know and would suit any text.
 */
const choice = (key: string): More => ({ type: 'enum', suits: (text) => readChoice(key, text) !== undefined });

// biome-ignore format: one line is one field
export const WELDER_FIELDS: readonly ImportField[] = [
  welder('stamp', { suits: looksLikeStamp, hint: { tr: 'Anahtar olarak önerilir', en: 'Recommended as key' } }),
  welder('name', { suits: (text) => !looksLikeStamp(text) }),
  ownWelder('surname', 'Soyad', 'Surname', { advanced, joins: 'name', hint: { tr: 'Adın yanına yazılır', en: 'Joins the name' } }),
  welder('company'),
  welder('idNo', {
    label: { tr: 'TC kimlik / kimlik no', en: 'National ID / ID no' },
    hint: { tr: 'Boşluklar yok sayılarak anahtar olabilir', en: 'Can be used as key (spaces ignored)' },
  }),
  welder('cardNo', { hint: { tr: 'Başka kaynakçıda kullanılıyorsa atlanır', en: 'Skipped if used by another welder' } }),
  ownWelder('phone', 'Telefon', 'Phone', { advanced }),
  ownWelder('email', 'E-posta', 'E-mail', { advanced }),
  ownWelder('notes', 'Kaynakçı notu', 'Welder notes'),
  certificate('certNo', { hint: { tr: 'Sertifika satırı için sertifika no veya proses gerekir', en: 'Certificate rows need a certificate no or process' } }),
  certificate('standard', { ...choice('standard'), hint: same('ISO 9606-1, ISO 14732, ASME IX, AWS D1.1') }),
  certificate('process', { valueHint: 'process', suits: looksLikeProcess, hint: same('135, 141, GTAW, SMAW …') }),
  certificate('testDate', { valueHint: 'date' }),
  ownCertificate('testResult', 'Sınav sonucu', 'Test result', { type: 'enum', valueHint: 'verdict', advanced, hint: { tr: 'Yalnız başarılı sınavın sertifikası eklenir', en: 'Only a passed test adds a certificate' } }),
  ownCertificate('issueDate', 'Düzenleme tarihi', 'Issue date', { type: 'date', advanced }),
  certificate('examiner'),
  certificate('body', { advanced }),
  certificate('wps'),
  certificate('product', { ...choice('product'), hint: { tr: 'P (plaka) / T (boru)', en: 'P (plate) / T (pipe)' } }),
  certificate('weld', { ...choice('weld'), hint: { tr: 'BW (alın) / FW (köşe)', en: 'BW (butt) / FW (fillet)' } }),
  certificate('materialGroup'),
  certificate('fillerGroup', { advanced }),
  certificate('fillerType', { advanced }),
  certificate('filler'),
  certificate('shieldingGas', { advanced }),
  certificate('thickness'),
  certificate('deposit', { advanced }),
  certificate('diameter'),
  certificate('position', { valueHint: 'position', suits: looksLikePosition }),
  certificate('backing', { advanced }),
  certificate('progression', { type: 'enum', advanced, hint: same('up / down') }),
  certificate('revalidation', { type: 'enum', advanced, hint: same('a / b / c (ISO 9606-1 9.3)') }),
  certificate('lastConfirm', { hint: { tr: 'Süreklilik / 6 aylık onay kaydı eklenir', en: 'Adds a continuity / confirmation entry' } }),
  certificate('status', { advanced, hint: { tr: 'Yalnız “Askıda” okunur', en: 'Only “Suspended” is read' } }),
  ownCertificate('certNotes', 'Sertifika notu', 'Certificate notes', { advanced }),
];

/** The keys of the fields that belong to a certificate. */
export const CERT_FIELDS: ReadonlySet<string> = new Set(
  WELDER_FIELDS.filter(({ group }) => group === CERTIFICATE).map(({ key }) => key),
);

/** What the workbook tells of a certificate and nobody can bring in. */
export const NEVER_READ: readonly KnownColumn[] = CERT_COLS.filter(
  ({ key }) => key !== 'notes' && !WELDER_FIELDS.some((field) => field.key === key),
);
