import type { ReactNode } from 'react';
import type { Citation } from '#model/citation.ts';
import { byDate, dayStamp, dayText } from '#model/days.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { designation } from '#model/qualification/codes/designation.ts';
import { rangeOfQualification } from '#model/qualification/coverage/rangeOfQualification.ts';
import { isIsoFamily, standardName } from '#model/qualification/standards.ts';
import { qualificationStatus } from '#model/qualification/validity/qualificationStatus.ts';
import { STATUS_TEXT } from '#model/qualification/validity/statusTexts.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { citationText } from '#model/wpsrules/findings/citationText.ts';
import { PageFoot } from '#ui/print/PageFoot.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { WholeWords } from './card/WholeWords.tsx';
import styles from './SummarySheet.module.css';
import { SUMMARY_TEXTS } from './summaryTexts.ts';

/** On paper: who the welder is, what each certificate covers until when, and what keeps it alive. */
export function SummarySheet({ welder }: { welder: WelderRecord }) {
  const { name, stamp, company, idNo, photo, qualifications, exams } = welder;
  const text = useTexts(SUMMARY_TEXTS);
  const language = useLanguage();
  const day = (date: string | undefined) => dayText(date, language);
  const today = dayStamp();

  const facts = [
    [text.name, name || '—'],
    [text.stamp, stamp || '—'],
    [text.company, company],
    [text.idNo, idNo],
    [text.day, day(today)],
  ];
  const certificates = qualifications.map((certificate) => ({
    certificate,
    validity: qualificationStatus(certificate, today, qualifications),
    range: rangeOfQualification(certificate).items(),
  }));
  const citations = certificates.flatMap(({ range, validity }) => [
    ...range.flatMap((item) => item.citations),
    ...validity.citations(),
  ]);
  const clause = (citation: Citation) => {
    const { standard, ref } = citationText(citation, language);
    return [standard, ref].filter(Boolean).join(' · ');
  };
  const log = qualifications.flatMap(({ certNo, continuity }) =>
    continuity.toSorted((a, b) => byDate(b, a)).map((entry) => ({ ...entry, certNo })),
  );
  const planned = exams.filter(({ status }) => status === 'planned' || status === 'awaiting');

  function expiryOf({ standard }: QualificationRecord, { expiry, status }: (typeof certificates)[number]['validity']) {
    if (expiry || status === 'incomplete') return day(expiry);
    return isIsoFamily(standard) ? text.certificates.noExpiry : text.certificates.byContinuity;
  }
  return (
    <div className={styles.sheet}>
      <PageFoot of={[stamp, name].filter(Boolean).join(' · ')} />
      <header className={styles.head}>
        {photo && <img className={styles.photo} src={photo} alt="" />}
        <div className={styles.person}>
          <h1>{text.title}</h1>
          <table>
            <tbody>
              {facts.map(
                ([label, value]) =>
                  value && (
                    <tr key={label}>
                      <th>{label}</th>
                      <td>{value}</td>
                    </tr>
                  ),
              )}
            </tbody>
          </table>
        </div>
      </header>

      <h2>{text.certificates.title}</h2>
      <Table
        heads={(['certificate', 'designation', 'range', 'test', 'confirmation', 'expiry', 'status'] as const).map(
          (head) => text.certificates[head],
        )}
      >
        {certificates.map(({ certificate, validity, range }) => (
          <tr key={certificate.id}>
            <td>
              <b>{certificate.certNo || '—'}</b>
              <div className={styles.whole}>{standardName(certificate.standard)}</div>
              <div>{certificate.examiner}</div>
            </td>
            <td>
              <WholeWords text={designation(certificate)} />
            </td>
            <td className={styles.range}>
              {range.map(({ key, label, value }) => (
                <div key={key}>
                  <b>{label[language]}:</b> <WholeWords text={value[language]} />
                </div>
              ))}
            </td>
            <td className={styles.whole}>{day(certificate.testDate)}</td>
            <td className={styles.whole}>{day(validity.nextConfirmation)}</td>
            <td className={styles.whole}>{expiryOf(certificate, validity)}</td>
            <td>
              <span className={styles.status}>{STATUS_TEXT[validity.status][language]}</span>
            </td>
          </tr>
        ))}
      </Table>

      <h2>{text.log.title}</h2>
      <Table heads={(['certificate', 'date', 'kind', 'by', 'evidence'] as const).map((head) => text.log[head])}>
        {log.map(({ id, certNo, date, kind, by, project, evidence }) => (
          <tr key={id}>
            <td>{certNo}</td>
            <td className={styles.whole}>{day(date)}</td>
            <td>{text.log[kind === 'confirm' || kind === 'use' ? kind : 'revalidation']}</td>
            <td>{by}</td>
            <td>{[project, evidence].filter(Boolean).join(' · ')}</td>
          </tr>
        ))}
        {/* For a confirmation by hand. */}
        <tr className={styles.blank}>
          <td />
          <td />
          <td />
          <td />
          <td />
        </tr>
      </Table>

      {planned.length > 0 && (
        <>
          <h2>{text.tests}</h2>
          <Table>
            {planned.map(({ id, date, standard, process, position, testPiece, place, examiner }) => (
              <tr key={id}>
                <td className={styles.whole}>{day(date)}</td>
                <td>{standardName(standard)}</td>
                <td>{[process, position, testPiece].filter(Boolean).join(' ')}</td>
                <td>{place}</td>
                <td>{examiner}</td>
              </tr>
            ))}
          </Table>
        </>
      )}

      <footer className={styles.foot}>
        {citations.length > 0 && `${text.basis}: ${[...new Set(citations.map(clause))].join('; ')}. `}
        {text.rules}
      </footer>
    </div>
  );
}

const Table = ({ heads, children }: { heads?: readonly string[]; children: ReactNode }) => (
  <table>
    {heads && (
      <thead>
        <tr>
          {heads.map((head) => (
            <th key={head}>{head}</th>
          ))}
        </tr>
      </thead>
    )}
    <tbody>{children}</tbody>
  </table>
);
