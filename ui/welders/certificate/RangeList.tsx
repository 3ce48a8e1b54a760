import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { rangeOfQualification } from '#model/qualification/coverage/rangeOfQualification.ts';
import { Cite } from '#ui/findings/Cite.tsx';
import { useLanguage } from '#ui/text/language.ts';
import styles from './RangeList.module.css';

/** What a certificate covers, and the clauses that say so. */
export function RangeList({ certificate }: { certificate: QualificationRecord }) {
  const language = useLanguage();
  const { items, notes } = rangeOfQualification(certificate);
  return (
    <>
      <dl className={styles.range}>
        {items().map(({ key, label, value, citations }) => {
          const words = value[language].replace(/(?<=\d) (?=mm\b)/g, '\u00a0').split(' ');
          const last = words.pop();
          return (
            <div key={key}>
              <dt>{label[language]}</dt>
              <dd>
                {words.join(' ')}{' '}
                <span className={styles.last}>
                  {last} <Cite citations={citations} label={label[language]} />
                </span>
              </dd>
            </div>
          );
        })}
      </dl>
      {notes.map((note) => (
        <p key={note.en} className={styles.note}>
          {note[language]}
        </p>
      ))}
    </>
  );
}
