// What an imported list can tell of a welder and of one certificate. Most columns are those of the register's own workbook.
import type { Bilingual } from '#model/language.ts';
import { CERT_COLS, CERT_COLUMN_ALIASES, type CertColumn } from '#model/qualification/register/certificateColumns.ts';
import type { KnownColumn } from '#model/workbook.ts';
import type { ImportField } from '../headers/importField.ts';

const WELDER: Bilingual = { tr: 'Kaynakçı', en: 'Welder' };
const CERTIFICATE: Bilingual = { tr: 'Sertifika', en: 'Certificate' };

type More = Omit<Partial<ImportField>, 'aliases' | 'key'>;

/** A column of the workbook, with what else it is called. */
const known =
  (group: Bilingual) =>
  (key: CertColumn, aliases: readonly string[] = [], more: More = {}): ImportField => {
    const { label, type, aliases: own = [] } = CERT_COLUMN_ALIASES[key];
    return { key, label, ...(type && { type }), aliases: [...own, ...aliases], group, ...more };
  };
const other =
  (group: Bilingual) =>
  (key: string, tr: string, en: string, aliases: readonly string[], more: More = {}): ImportField => ({
    ...{ key, label: { tr, en }, aliases, group },
    ...more,
  });
const [welder, ownWelder] = [known(WELDER), other(WELDER)];
const [certificate, ownCertificate] = [known(CERTIFICATE), other(CERTIFICATE)];

const same = (text: string): Bilingual => ({ tr: text, en: text });
const advanced = true;

// biome-ignore format: one line is one field
export const WELDER_FIELDS: readonly ImportField[] = [
  welder('stamp', ['kaynakçı damgası', 'welder stamp', 'stamp no.'], { hint: { tr: 'Anahtar olarak önerilir', en: 'Recommended as key' } }),
  welder('name', ['adı soyadı', 'ad soyadı', 'ad-soyad', 'full name', 'name surname']),
  welder('company', ['firma adı', 'taşeron', 'subcontractor']),
  welder('idNo', ['tc kimlik', 'tc kimlik no', 't.c. kimlik no', 't.c. kimlik', 't.c. no', 'tckn', 'kimlik no', 'id no', 'tc no', 'kimlik numarası', 'national id', 'passport', 'pasaport', 'pasaport no', 'identification', 'kimlik'], {
    label: { tr: 'TC kimlik / kimlik no', en: 'National ID / ID no' },
    hint: { tr: 'Boşluklar yok sayılarak anahtar olabilir', en: 'Can be used as key (spaces ignored)' },
  }),
  welder('cardNo', [], { hint: { tr: 'Başka kaynakçıda kullanılıyorsa atlanır', en: 'Skipped if used by another welder' } }),
  ownWelder('phone', 'Telefon', 'Phone', ['tel', 'telefon no', 'gsm', 'cep', 'cep telefonu', 'mobile', 'phone number'], { advanced }),
  ownWelder('email', 'E-posta', 'E-mail', ['eposta', 'e mail', 'mail', 'email address'], { advanced }),
  ownWelder('notes', 'Kaynakçı notu', 'Welder notes', ['not', 'notlar', 'açıklama', 'remarks', 'notes', 'welder notes']),
  certificate('certNo', [], { hint: { tr: 'Sertifika satırı için sertifika no veya proses gerekir', en: 'Certificate rows need a certificate no or process' } }),
  certificate('standard', [], { type: 'enum', hint: same('ISO 9606-1, ISO 14732, ASME IX, AWS D1.1') }),
  certificate('process', [], { hint: same('135, 141, GTAW, SMAW …') }),
  certificate('testDate', [], { valueHint: 'date' }),
  ownCertificate('testResult', 'Sınav sonucu', 'Test result', ['sonuç', 'result', 'test sonucu', 'exam result', 'değerlendirme'], { type: 'enum', advanced, hint: { tr: 'Yalnız başarılı sınavın sertifikası eklenir', en: 'Only a passed test adds a certificate' } }),
  ownCertificate('issueDate', 'Düzenleme tarihi', 'Issue date', ['issue date', 'date of issue', 'düzenlenme tarihi', 'veriliş tarihi', 'belge tarihi'], { type: 'date', advanced }),
  certificate('examiner'),
  certificate('body', ['sınav kurumu', 'belgelendiren kuruluş', 'certifying body'], { advanced }),
  certificate('wps'),
  certificate('product', [], { type: 'enum', hint: { tr: 'P (plaka) / T (boru)', en: 'P (plate) / T (pipe)' } }),
  certificate('weld', ['joint type', 'birleştirme tipi'], { type: 'enum', hint: { tr: 'BW (alın) / FW (köşe)', en: 'BW (butt) / FW (fillet)' } }),
  certificate('materialGroup'),
  certificate('fillerGroup', [], { advanced }),
  certificate('fillerType', [], { advanced }),
  certificate('filler'),
  certificate('shieldingGas', [], { advanced }),
  certificate('thickness'),
  certificate('deposit', [], { advanced }),
  certificate('diameter'),
  certificate('position', ['kaynak pozisyonu'], { valueHint: 'position' }),
  certificate('backing', [], { advanced }),
  certificate('progression', [], { type: 'enum', advanced, hint: same('up / down') }),
  certificate('revalidation', [], { type: 'enum', advanced, hint: same('a / b / c (ISO 9606-1 9.3)') }),
  certificate('lastConfirm', [], { hint: { tr: 'Süreklilik / 6 aylık onay kaydı eklenir', en: 'Adds a continuity / confirmation entry' } }),
  ownCertificate('certNotes', 'Sertifika notu', 'Certificate notes', ['sertifika notu', 'certificate notes', 'cert notes'], { advanced }),
];

/** The keys of the fields that belong to a certificate. */
export const CERT_FIELDS: ReadonlySet<string> = new Set(
  WELDER_FIELDS.filter(({ group }) => group === CERTIFICATE).map(({ key }) => key),
);

/** What the workbook tells of a certificate and nobody can bring in. */
export const NEVER_READ: readonly KnownColumn[] = CERT_COLS.filter(
  ({ key }) => key !== 'notes' && !WELDER_FIELDS.some((field) => field.key === key),
);
