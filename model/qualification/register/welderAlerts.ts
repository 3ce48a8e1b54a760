// What needs attention in the register: certificates that have lapsed or soon will, and planned tests.
import { byDate, daysBetween, dayText, isRealDay } from '#model/days.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { oncePerVersionAndDay } from '#model/perRecord.ts';
import type { QualificationRecord } from '../certificate.ts';
import type { ExamPlanEntry } from '../exam.ts';
import { isContinuityFamily, standardName } from '../standards.ts';
import { qualificationStatus } from '../validity/qualificationStatus.ts';
import type { WelderRecord } from '../welder.ts';

/** The most urgent first. */
export const ALERT_ORDER = [
  'expired',
  'confirmationOverdue',
  'confirmationDue',
  'renewalDue',
  'examSoon',
  'examAwaiting',
] as const;
export type AlertKind = (typeof ALERT_ORDER)[number];

/** A planned test is announced from so many days before it on. */
export const EXAM_WARN_DAYS = 60;

export interface WelderAlert {
  kind: AlertKind;
  welderId: string;
  /** The alert is about a certificate or about a planned test. */
  qualificationId?: string;
  examId?: string;
  date: string;
  /** From today to that day. */
  daysLeft: number;
  text: () => Bilingual;
}

/** Which day of a certificate's validity each kind is about. */
const DAY_OF = {
  expired: 'lapsedOn',
  confirmationOverdue: 'lapsedOn',
  confirmationDue: 'nextConfirmation',
  renewalDue: 'expiry',
} as const;
const CERTIFICATE_KINDS = Object.keys(DAY_OF) as (keyof typeof DAY_OF)[];

const RENEWAL = { tr: 'yeniden geçerlilik/sınav', en: 'revalidation/retest' };
const CONFIRMATION = { tr: '6 aylık onay', en: '6-monthly confirmation' };
const USE = { tr: 'süreklilik kaydı', en: 'continuity record' };
const DAYS = { tr: 'gün', en: 'days' };

const nameOf = ({ name, stamp }: WelderRecord) => name || stamp;

function certificateAlerts(welder: WelderRecord, certificate: QualificationRecord, today: string): WelderAlert[] {
  const validity = qualificationStatus(certificate, today, welder.qualifications);
  const { certNo, standard, process, position } = certificate;
  return CERTIFICATE_KINDS.flatMap((kind) => {
    const date = validity[DAY_OF[kind]];
    if (date === undefined || !validity.flags.includes(kind)) return [];
    const daysLeft = daysBetween(today, date);
    const due = kind === 'renewalDue' ? RENEWAL : isContinuityFamily(standard) ? USE : CONFIRMATION;
    const text = () =>
      inBoth((lang) => {
        const what =
          DAY_OF[kind] === 'lapsedOn'
            ? validity.reason()[lang]
            : `${due[lang]} ${dayText(date, lang)} (${daysLeft} ${DAYS[lang]})`;
        return `${nameOf(welder)}: ${certNo || standard} (${process} ${position}) — ${what}`;
      });
    return [{ kind, welderId: welder.id, qualificationId: certificate.id, date, daysLeft, text }];
  });
}

/** None for a test without a day or with a result, or that lies further ahead. */
export function examAlerts(welder: WelderRecord, exam: ExamPlanEntry, today: string): WelderAlert | undefined {
  const { date, status, place } = exam;
  if (!isRealDay(date)) return undefined;
  const daysLeft = daysBetween(today, date);
  const isAwaiting = status === 'awaiting' || (status === 'planned' && daysLeft < 0);
  if (!isAwaiting && (status !== 'planned' || daysLeft > EXAM_WARN_DAYS)) return undefined;
  const text = () => {
    const standard = standardName(exam.standard);
    const what = [standard, exam.process, exam.position].filter(Boolean).join(' ');
    const [tr, en] = [dayText(date, 'tr'), dayText(date, 'en')];
    const who = nameOf(welder);
    if (isAwaiting)
      return {
        tr: `${who}: ${what} sınavı (${tr}) sonucu bekleniyor`,
        en: `${who}: ${what} test (${en}) result pending`,
      };
    const where = place ? `, ${place}` : '';
    return {
      tr: `${who}: ${what} sınavı ${tr}${where} (${daysLeft} gün)`,
      en: `${who}: ${what} test on ${en}${where} (${daysLeft} days)`,
    };
  };
  return { kind: isAwaiting ? 'examAwaiting' : 'examSoon', welderId: welder.id, examId: exam.id, date, daysLeft, text };
}

/** Who has left raises none. */
const alertsOf = oncePerVersionAndDay((welder: WelderRecord, today): WelderAlert[] =>
  welder.inactive
    ? []
    : [
        ...welder.qualifications.flatMap((certificate) => certificateAlerts(welder, certificate, today)),
        ...welder.exams.flatMap((exam) => examAlerts(welder, exam, today) ?? []),
      ],
);

/** The alerts, the most urgent ones first, and those of one urgency by day. */
export function welderAlerts(welders: readonly WelderRecord[], today: string): WelderAlert[] {
  const byKind = Map.groupBy(
    welders.flatMap((welder) => alertsOf(welder, today)),
    ({ kind }) => kind,
  );
  return ALERT_ORDER.flatMap((kind) => (byKind.get(kind) ?? []).sort(byDate));
}

export const alertCount = (welders: readonly WelderRecord[], today: string): number =>
  welders.reduce((count, welder) => count + alertsOf(welder, today).length, 0);
