// Which welder may weld with which process: one row for each welder, one column for each process.
import type { Language } from '#model/language.ts';
import type { QualificationRecord } from '../certificate.ts';
import { canonicalProcess } from '../codes/processCodes.ts';
import { rangeOfQualification, rangeSummary } from '../coverage/rangeOfQualification.ts';
import { qualificationStatus } from '../validity/qualificationStatus.ts';
import { isUsable, type QualificationStatus, STATUS_ORDER } from '../validity/validity.ts';
import type { WelderRecord } from '../welder.ts';

type Welders = readonly WelderRecord[];

/** "135" for "GMAW" and "MAG", too. */
export const processColumn = ({ process }: QualificationRecord): string => canonicalProcess(process);

export const matrixProcesses = (welders: Welders): string[] =>
  [...new Set(welders.flatMap(({ qualifications }) => qualifications.map(processColumn)))].sort();

export interface MatrixCell {
  /** The status of the certificate that is best off. */
  status: QualificationStatus;
  /** All of the process. */
  qualifications: readonly QualificationRecord[];
  /** What the usable ones cover; when there is none, what the best one did. */
  text: (lang: Language) => string;
}

export interface CompetenceMatrix {
  processes: readonly string[];
  /** Worked out when it is asked for; none for a welder without a certificate of the process. */
  cell: (welder: WelderRecord, process: string) => MatrixCell | undefined;
}

export const competenceMatrix = (welders: Welders, today: string): CompetenceMatrix => ({
  processes: matrixProcesses(welders),
  cell: ({ qualifications: all }, process) => {
    const qualifications = all.filter((certificate) => processColumn(certificate) === process);
    const [best, ...others] = qualifications
      .map((certificate) => ({ certificate, status: qualificationStatus(certificate, today, all).status }))
      .sort((a, b) => STATUS_ORDER[b.status] - STATUS_ORDER[a.status]);
    if (best === undefined) return undefined;
    const usable = [best, ...others].filter(({ status }) => isUsable(status));
    const described = usable.length > 0 ? usable : [best];
    return {
      status: best.status,
      qualifications,
      text: (lang) => described.map(({ certificate }) => inShort(certificate, lang)).join(' | '),
    };
  },
});

/** "BW T PA, PF · 3–20 mm" */
function inShort(certificate: QualificationRecord, lang: Language): string {
  const { weld, product } = certificate;
  return `${weld}${product === 'T' ? ' T' : ''} ${rangeSummary(rangeOfQualification(certificate), lang)}`;
}
