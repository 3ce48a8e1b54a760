// The certificates of a register as rows of a workbook. What a cell says is worked out when it is written.
import { dayToDate, maxDay } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import type { CellValue } from '#model/workbook.ts';
import type { QualificationRecord } from '../certificate.ts';
import { designation } from '../codes/designation.ts';
import { dualPosition } from '../codes/positionCodes.ts';
import { dualProcess } from '../codes/processCodes.ts';
import { type RangeCoverage, rangeLabel } from '../coverage/qualifiedRange.ts';
import { rangeOfQualification } from '../coverage/rangeOfQualification.ts';
import { isIsoFamily, standardName } from '../standards.ts';
import { qualificationStatus } from '../validity/qualificationStatus.ts';
import { STATUS_TEXT } from '../validity/statusTexts.ts';
import type { QualificationValidity } from '../validity/validity.ts';
import type { WelderRecord } from '../welder.ts';
import type { CertColumn } from './certificateColumns.ts';

/** An empty cell for what is no day. */
export const dayCell = (day: string | undefined): Date | null => dayToDate(day ?? '');

export const yes = (flag: boolean | undefined, lang: Language): string =>
  flag ? (lang === 'tr' ? 'Evet' : 'Yes') : '';

/** The last day on which the certificate was confirmed, by any kind of entry. */
const lastConfirmation = ({ continuity }: QualificationRecord): string | undefined =>
  maxDay(...continuity.map(({ date }) => date));

export interface CertificateRow {
  welder: WelderRecord;
  certificate: QualificationRecord;
  validity: QualificationValidity;
}
interface Source extends CertificateRow {
  coverage: RangeCoverage;
  lang: Language;
}

const VALUES: Readonly<Record<CertColumn, (source: Source) => CellValue>> = {
  stamp: ({ welder }) => welder.stamp,
  cardNo: ({ welder }) => welder.cardNo,
  name: ({ welder }) => welder.name,
  company: ({ welder }) => welder.company,
  idNo: ({ welder }) => welder.idNo,
  standard: ({ certificate: { standard } }) => standardName(standard),
  certNo: ({ certificate }) => certificate.certNo,
  examiner: ({ certificate }) => certificate.examiner,
  body: ({ certificate }) => certificate.body,
  testDate: ({ certificate }) => dayCell(certificate.testDate),
  wps: ({ certificate }) => certificate.wps,
  process: ({ certificate }) => dualProcess(certificate.process),
  product: ({ certificate }) => certificate.product,
  weld: ({ certificate }) => certificate.weld,
  supplementaryFillet: ({ certificate, lang }) => yes(certificate.supplementaryFillet, lang),
  materialGroup: ({ certificate }) => certificate.materialGroup,
  fillerGroup: ({ certificate }) => certificate.fillerGroup,
  fillerType: ({ certificate }) => certificate.fillerType,
  filler: ({ certificate }) => certificate.filler,
  shieldingGas: ({ certificate }) => certificate.shieldingGas,
  thickness: ({ certificate }) => certificate.thickness,
  deposit: ({ certificate }) => certificate.deposit,
  diameter: ({ certificate }) => certificate.diameter,
  position: ({ certificate: { position, weld, product, progression } }) =>
    dualPosition(position, weld, product, progression),
  backing: ({ certificate }) => certificate.backing,
  layers: ({ certificate: { layerTechnique, layers } }) => layerTechnique || (layers && String(layers)),
  progression: ({ certificate }) => certificate.progression,
  revalidation: ({ certificate: { standard, revalidation } }) => (isIsoFamily(standard) ? revalidation || 'b' : ''),
  lastConfirm: ({ certificate }) => dayCell(lastConfirmation(certificate)),
  designation: ({ certificate }) => designation(certificate),
  rangePositions: ({ certificate, coverage }) =>
    (certificate.weld === 'FW' ? coverage.filletPositions : coverage.groovePositions).join(', '),
  rangeThickness: ({ certificate, coverage, lang }) =>
    rangeLabel(certificate.weld === 'FW' ? coverage.filletThickness : coverage.grooveThickness, lang),
  rangeDiameter: ({ coverage, lang }) => coverage.pipeDiameter && rangeLabel(coverage.pipeDiameter, lang),
  nextConfirm: ({ validity }) => dayCell(validity.nextConfirmation),
  expiry: ({ validity }) => dayCell(validity.expiry),
  status: ({ validity, lang }) => STATUS_TEXT[validity.status][lang],
  notes: ({ certificate }) => certificate.notes,
};

export const certificateRows = (welders: readonly WelderRecord[], today: string): CertificateRow[] =>
  welders.flatMap((welder) =>
    welder.qualifications.map((certificate) => ({
      welder,
      certificate,
      validity: qualificationStatus(certificate, today, welder.qualifications),
    })),
  );

export const certificateCell = (row: CertificateRow, column: CertColumn, lang: Language): CellValue =>
  VALUES[column]({ ...row, coverage: rangeOfQualification(row.certificate).coverage, lang });
