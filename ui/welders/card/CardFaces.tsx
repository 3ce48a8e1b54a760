// The two faces of a wallet card of the size ID-1 (ISO/IEC 7810), on screen and on paper.
import { clsx } from 'clsx';
import { useLayoutEffect, useRef } from 'react';
import { dayStamp, dayText } from '#model/days.ts';
import { type CardRow, cardData } from '#model/qualification/register/welderCard.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './CardFaces.module.css';
import { useEffectiveLogo } from './cardLogo.ts';
import { TEXTS } from './texts.ts';
import { WholeWords } from './WholeWords.tsx';

interface FaceProps {
  welder: WelderRecord;
}

export function CardFront({ welder }: FaceProps) {
  const { name, stamp, company, photo, idNo, cardNo, cardIssued } = welder;
  const text = useTexts(TEXTS).front;
  const language = useLanguage();
  const logo = useEffectiveLogo();
  const today = dayStamp();
  const { validUntil } = cardData(welder, today, language);
  return (
    <div className={styles.card}>
      <div className={styles.band}>
        {logo ? <img className={styles.logo} src={logo} alt="" /> : <b className={styles.line}>{company}</b>}
        <div className={styles.title}>
          <b>{text.title}</b>
          <div>{text.otherTitle}</div>
        </div>
      </div>
      <div className={styles.person}>
        {photo ? <img className={styles.photo} src={photo} alt="" /> : <div className={styles.photo}>{text.photo}</div>}
        <div className={styles.data}>
          <b className={styles.name}>{name || '—'}</b>
          <div ref={useFitting(STAMP_SIZES)} className={clsx(styles.line, styles.stamp)}>
            {stamp || '—'}
          </div>
          {company && <div className={styles.company}>{company}</div>}
          <dl className={styles.facts}>
            {idNo && <Fact label={text.idNo} value={idNo} />}
            <Fact label={text.cardNo} value={cardNo || '—'} />
            <Fact label={text.issued} value={dayText(cardIssued || today, language)} />
            <Fact label={text.validUntil} value={dayText(validUntil, language)} />
          </dl>
        </div>
      </div>
    </div>
  );
}

const Fact = ({ label, value }: { label: string; value: string }) => (
  <>
    <dt>{label}</dt>
    <dd className={styles.line}>{value}</dd>
  </>
);

const COLUMNS = Object.keys(TEXTS.back.columns) as (keyof typeof TEXTS.back.columns)[];
/** So many certificates have room. */
const ROWS = 6;
/** The days of confirmation from left to right; the latest is day 0. */
const DAYS = [3, 2, 1, 0];

export function CardBack({ welder }: FaceProps) {
  const text = useTexts(TEXTS).back;
  const language = useLanguage();
  const { rows, confirmations } = cardData(welder, dayStamp(), language, DAYS.length);
  const cell = (row: CardRow, column: (typeof COLUMNS)[number]) =>
    column === 'validUntil' ? (
      dayText(row.validUntil, language)
    ) : column === 'positions' ? (
      <div className={styles.wrapping}>
        <WholeWords text={row.positions} />
      </div>
    ) : (
      row[column]
    );
  const rest = rows.length > ROWS ? `+${rows.length - ROWS}` : rows.length === 0 && text.none;
  return (
    <div className={styles.card}>
      <div className={styles.back}>
        <div className={styles.heading}>
          {text.title} · {welder.stamp}
        </div>
        <div ref={useFitting(TABLE_SIZES)} className={styles.certificates}>
          <table>
            <thead>
              <tr>
                {COLUMNS.map((column) => (
                  <th key={column}>{text.columns[column]}</th>
                ))}
              </tr>
            </thead>
            <tbody>
              {rows.slice(0, ROWS).map((row) => (
                <tr key={row.qualificationId}>
                  {COLUMNS.map((column) => (
                    <td key={column}>{cell(row, column)}</td>
                  ))}
                </tr>
              ))}
              {rest && (
                <tr>
                  <td colSpan={COLUMNS.length}>{rest}</td>
                </tr>
              )}
            </tbody>
          </table>
        </div>
        <div className={styles.foot}>
          <div className={styles.confirmations}>
            {text.confirmations}
            <div className={styles.days}>
              {DAYS.map((place) => (
                <div key={place}>{confirmations[place] && dayText(confirmations[place], language)}</div>
              ))}
            </div>
          </div>
          <div className={styles.signature}>{text.signature}</div>
        </div>
      </div>
    </div>
  );
}

/** In pt: what is tried in place of the card's own type, down to what can still be read. */
const STAMP_SIZES = [14, 12, 10, 8, 6.5];
const TABLE_SIZES = [4.4, 4.2, 4, 3.8];

/** A long stamp, or certificates for many positions, need more room than there is: then they are set in smaller type. */
function useFitting(sizes: readonly number[]) {
  const ref = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const box = ref.current;
    if (!box) return;
    if (box.style.fontSize) box.style.fontSize = '';
    // Nothing is written to a box that fits: all cards would be laid out anew.
    for (const size of sizes) {
      if (box.scrollHeight <= box.clientHeight && box.scrollWidth <= box.clientWidth) return;
      box.style.fontSize = `${size}pt`;
    }
  });
  return ref;
}
