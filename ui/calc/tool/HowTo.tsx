import type { ReactNode } from 'react';
import type { CalcSource } from '#model/calc/calcSource.ts';
import type { Words } from '#model/language.ts';
import { formulaText } from '#model/rounding.ts';
import { Disclosure } from '#ui/kit/surfaces/Disclosure.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './HowTo.module.css';
import { TEXTS } from './texts.ts';

interface HowToProps {
  /** Blanks and line breaks stay. */
  formulas?: readonly Words[];
  sources?: readonly CalcSource[];
  /** Stands between them, as a `CitationBlock` does. */
  children?: ReactNode;
}

/** How a result comes about, and where that is written. */
export function HowTo({ formulas = [], sources = [], children }: HowToProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const say = (words: Words) => (typeof words === 'string' ? formulaText(words, language) : words[language]);
  return (
    <Disclosure title={text.how} className={styles.how}>
      {formulas.length > 0 && (
        <ul className={styles.formulas}>
          {formulas.map((formula) => (
            <li key={say(formula)}>{say(formula)}</li>
          ))}
        </ul>
      )}
      {children}
      {sources.length > 0 && (
        <div className={styles.sources}>
          <h4>{text.sources}</h4>
          {sources.map(({ title, ref, note }) => (
            <p key={title}>
              <b>{title}</b>
              {ref && ` · ${say(ref)}`}
              {note && <span>{note[language]}</span>}
            </p>
          ))}
        </div>
      )}
    </Disclosure>
  );
}
