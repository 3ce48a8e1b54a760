// The form of a certificate. Every field is written as the certificate's standard writes it.
import { changed } from '../../../model/change.ts';
import type { Bilingual } from '../../../model/language.ts';
import type { ManualRange, QualificationRecord } from '../../../model/qualification/certificate.ts';
import {
  BACKING_OPTIONS,
  LAYER_OPTIONS,
  PROGRESSION_OPTIONS,
} from '../../../model/qualification/certificateChoices.ts';
import { fillerOptions } from '../../../model/qualification/codes/fillerCodes.ts';
import { materialOptions } from '../../../model/qualification/codes/materialCodes.ts';
import { processOptions } from '../../../model/qualification/codes/processCodes.ts';
import {
  isIsoFamily,
  QUAL_STANDARD_NAMES,
  QUAL_STANDARD_SCOPE,
  QUAL_STANDARDS,
} from '../../../model/qualification/standards.ts';
import type { RecordField } from '../../records/fields/recordField.ts';
import {
  changePosition,
  changeStandard,
  positions,
  readFiller,
  readMaterial,
  readPosition,
  readProcess,
} from './typedCodes.ts';

type Certificate = QualificationRecord;
type Field = RecordField<Certificate>;

const isIso = ({ standard }: Certificate) => isIsoFamily(standard);
const isAmerican = (certificate: Certificate) => !isIso(certificate);
const isButt = ({ weld }: Certificate) => weld === 'BW';
const isPipe = ({ product }: Certificate) => product === 'T';
/** A text for the ISO family, another one for ASME IX and AWS D1.1. */
const by =
  <Text>(iso: Text, american: Text) =>
  (certificate: Certificate) =>
    isIso(certificate) ? iso : american;

/** Where no rules tell what a test covers, it is written on the certificate. */
const hasOwnRange = (certificate: Certificate) =>
  certificate.standard === 'AWS-D1.1'
    ? isPipe(certificate)
    : certificate.standard !== 'ISO9606-1' && certificate.standard !== 'ASME-IX';

const STANDARDS = QUAL_STANDARDS.map((value) => {
  const { tr, en } = QUAL_STANDARD_SCOPE[value];
  const name = QUAL_STANDARD_NAMES[value];
  return { value, label: { tr: `${name} — ${tr}`, en: `${name} — ${en}` } };
});

const REVALIDATION: readonly (readonly [method: 'a' | 'b' | 'c', iso9606: Bilingual, iso14732?: Bilingual])[] = [
  [
    'a',
    { tr: '9.3 a) 3 yılda yeniden test', en: '9.3 a) retest every 3 years' },
    { tr: '6.3 a) 6 yılda yeniden test', en: '6.3 a) retest every 6 years' },
  ],
  [
    'b',
    { tr: '9.3 b) 2 yılda RT/UT/tahribatlı', en: '9.3 b) RT/UT/destructive every 2 years' },
    { tr: '6.3 b) 3 yılda RT/UT/tahribatlı', en: '6.3 b) RT/UT/destructive every 3 years' },
  ],
  ['c', { tr: 'c) kalite sistemi (ISO 3834-2/-3)', en: 'c) quality system (ISO 3834-2/-3)' }],
];

/** A field of the range that is written on the certificate. */
const ofRange = <Name extends keyof ManualRange>(name: Name) => ({
  shown: hasOwnRange,
  value: ({ manualRange }: Certificate) => manualRange?.[name] ?? undefined,
  change: (value: ManualRange[Name] | undefined, { manualRange = {} }: Certificate) => ({
    manualRange: changed<ManualRange>(manualRange, { [name]: value }),
  }),
});

export const CERTIFICATE_FIELDS: readonly Field[] = [
  {
    kind: 'choice',
    member: 'standard',
    label: { tr: 'Standart', en: 'Standard' },
    span: 'wide',
    options: STANDARDS,
    change: changeStandard,
  },
  { member: 'certNo', label: { tr: 'Sertifika no', en: 'Certificate no.' } },
  { kind: 'day', member: 'testDate', label: { tr: 'Test (kaynak) tarihi', en: 'Test (welding) date' } },
  { member: 'examiner', label: { tr: 'Sınav yetkilisi', en: 'Examiner' } },
  { member: 'body', label: { tr: 'Sınav kuruluşu', en: 'Examining body' }, optional: true },
  { member: 'wps', label: { tr: 'WPS', en: 'WPS' }, optional: true },
  {
    kind: 'combo',
    member: 'process',
    label: { tr: 'Proses', en: 'Process' },
    placeholder: by('141 / GTAW', 'GTAW / 141'),
    options: ({ standard }) => processOptions(standard),
    read: readProcess,
  },
  {
    kind: 'choice',
    member: 'product',
    label: { tr: 'Ürün', en: 'Product' },
    options: [
      { value: 'P', label: { tr: 'Plaka (P)', en: 'Plate (P)' } },
      { value: 'T', label: { tr: 'Boru (T)', en: 'Pipe (T)' } },
    ],
  },
  {
    kind: 'choice',
    member: 'weld',
    label: { tr: 'Kaynak türü', en: 'Weld type' },
    options: by(
      [
        { value: 'BW', label: { tr: 'Alın (BW)', en: 'Butt (BW)' } },
        { value: 'FW', label: { tr: 'Köşe (FW)', en: 'Fillet (FW)' } },
      ],
      [
        { value: 'BW', label: { tr: 'Oluk (groove)', en: 'Groove' } },
        { value: 'FW', label: { tr: 'Köşe (fillet)', en: 'Fillet' } },
      ],
    ),
  },
  {
    kind: 'combo',
    member: 'position',
    label: { tr: 'Test pozisyonu', en: 'Test position' },
    placeholder: by('PF / 3G', '3G / PF'),
    options: positions,
    read: readPosition,
    change: changePosition,
  },
  {
    kind: 'combo',
    member: 'materialGroup',
    label: { tr: 'Malzeme grubu', en: 'Material group' },
    optional: true,
    placeholder: by('1.2 / P-1', 'P-1 / 1.2'),
    options: ({ standard }) => materialOptions(standard),
    read: readMaterial,
  },
  {
    kind: 'combo',
    member: 'fillerGroup',
    label: by(
      { tr: 'Dolgu grubu (FM · F-No)', en: 'Filler group (FM · F-No)' },
      { tr: 'F-No (· FM)', en: 'F-No. (· FM)' },
    ),
    optional: true,
    placeholder: by('FM1 / F6', '6 / FM1'),
    options: ({ standard, process }) => fillerOptions(standard, process),
    read: readFiller,
  },
  {
    member: 'fillerType',
    label: { tr: 'Dolgu/örtü türü', en: 'Filler/covering type' },
    shown: isIso,
    optional: true,
    placeholder: 'S, M, B, RB…',
    change: (value) => ({ fillerType: value?.toUpperCase() }),
  },
  {
    member: 'filler',
    label: { tr: 'Dolgu malzemesi', en: 'Filler material' },
    optional: true,
    placeholder: 'G3Si1 / ER70S-6',
  },
  {
    member: 'shieldingGas',
    label: { tr: 'Koruyucu gaz', en: 'Shielding gas' },
    optional: true,
    placeholder: 'M21 / I1',
  },
  { member: 'auxiliaries', label: { tr: 'Yardımcılar', en: 'Auxiliaries' }, optional: true },
  { kind: 'number', member: 'thickness', label: { tr: 'Kalınlık t (mm)', en: 'Thickness t (mm)' }, min: 0 },
  {
    kind: 'number',
    member: 'deposit',
    label: by(
      { tr: 'Yığılan metal s (mm)', en: 'Deposit s (mm)' },
      { tr: 'Kaynak metali t (mm)', en: 'Weld metal t (mm)' },
    ),
    shown: isButt,
    placeholder: '= t',
    min: 0,
  },
  {
    kind: 'number',
    member: 'diameter',
    label: { tr: 'Dış çap D (mm)', en: 'Outside diameter D (mm)' },
    shown: isPipe,
    min: 0,
  },
  {
    kind: 'choice',
    member: 'backing',
    label: { tr: 'Altlık', en: 'Backing' },
    span: 'wide',
    optional: true,
    options: by(BACKING_OPTIONS, BACKING_OPTIONS.slice(0, 2)),
  },
  {
    kind: 'choice',
    member: 'layerTechnique',
    label: { tr: 'Katman tekniği', en: 'Layer technique' },
    span: 'wide',
    shown: (certificate) => isIso(certificate) && !isButt(certificate),
    optional: true,
    options: LAYER_OPTIONS,
  },
  {
    kind: 'number',
    member: 'layers',
    label: { tr: 'Katman sayısı', en: 'Number of layers' },
    shown: isAmerican,
    min: 0,
    whole: true,
  },
  {
    kind: 'choice',
    member: 'progression',
    label: { tr: 'Düşey ilerleme', en: 'Vertical progression' },
    span: 'wide',
    optional: true,
    options: PROGRESSION_OPTIONS,
  },
  {
    kind: 'choice',
    member: 'revalidation',
    label: { tr: 'Uzatma yöntemi', en: 'Revalidation method' },
    span: 'wide',
    shown: isIso,
    options: ({ standard }) =>
      REVALIDATION.map(([value, iso9606, iso14732 = iso9606]) => ({
        value,
        label: standard === 'ISO14732' ? iso14732 : iso9606,
      })),
  },
  { member: 'tests', label: { tr: 'Testler', en: 'Tests' }, optional: true, placeholder: 'VT, RT, BT…' },
  {
    kind: 'attachment',
    member: 'attachment',
    label: { tr: 'Sertifika belgesi', en: 'Certificate document' },
    span: 'full',
    scope: 'welders',
  },
  {
    member: 'document',
    label: { tr: 'Eski belge notu (yol / bağlantı)', en: 'Legacy document note (path / link)' },
    span: 'full',
    shown: ({ document }) => Boolean(document),
    optional: true,
  },
  {
    kind: 'flag',
    member: 'supplementaryFillet',
    label: { tr: 'Ek köşe test parçası (5.4)', en: 'Supplementary fillet test (5.4)' },
    span: 'full',
    shown: (certificate) => certificate.standard === 'ISO9606-1' && isButt(certificate),
  },
  {
    kind: 'number',
    label: { tr: 'Kapsam: kalınlık min (mm)', en: 'Range: thickness min (mm)' },
    min: 0,
    ...ofRange('thicknessMin'),
  },
  {
    kind: 'number',
    label: { tr: 'Kapsam: kalınlık maks (boş = sınırsız)', en: 'Range: thickness max (empty = unlimited)' },
    min: 0,
    ...ofRange('thicknessMax'),
  },
  {
    kind: 'number',
    label: { tr: 'Kapsam: en küçük çap (mm)', en: 'Range: min. diameter (mm)' },
    min: 0,
    ...ofRange('diameterMin'),
  },
  {
    label: { tr: 'Kapsam: pozisyonlar', en: 'Range: positions' },
    optional: true,
    placeholder: 'PA, PC, PF',
    ...ofRange('positions'),
  },
  {
    kind: 'flag',
    member: 'suspended',
    label: { tr: 'Askıya al / iptal (9.4, QW-322.2)', en: 'Suspend / revoke (9.4, QW-322.2)' },
    span: 'full',
  },
  {
    member: 'suspendReason',
    label: { tr: 'Askı nedeni', en: 'Reason' },
    span: 'full',
    shown: ({ suspended }) => suspended === true,
    optional: true,
  },
  { kind: 'notes', member: 'notes', label: { tr: 'Not', en: 'Notes' }, span: 'full', optional: true },
];
