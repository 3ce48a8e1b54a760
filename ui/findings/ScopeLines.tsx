import type { Citation } from '#model/citation.ts';
import { citationText } from '#model/wpsrules/findings/citationText.ts';
import { scopeFromInputs } from '#model/wpsrules/scope/scopeFromInputs.ts';
import type { ScopeInputs } from '#model/wpsrules/scope/scopeLine.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Cite } from './Cite.tsx';
import { citationLine } from './citationLine.ts';
import styles from './ScopeCalculator.module.css';
import { TEXTS } from './texts.ts';

/** What the test piece qualifies, line by line; null when too little is known of it. */
export function ScopeLines({ inputs }: { inputs: ScopeInputs | null }) {
  const text = useTexts(TEXTS).scope;
  const language = useLanguage();
  return (
    <div aria-live="polite" className={styles.result}>
      {inputs === null ? (
        <p>{text.empty}</p>
      ) : (
        <table aria-label={text.out}>
          <tbody>
            {scopeFromInputs(inputs).map(({ key, value, items, note, citations, severity }) => (
              <tr key={key} data-severity={severity}>
                <th scope="row">{text.keys[key]}</th>
                <td>
                  {value[language]}
                  {items && items.length > 0 && (
                    <ul>
                      {items.map((item) => (
                        <li key={item.en}>{item[language]}</li>
                      ))}
                    </ul>
                  )}
                  {note && <small>{note[language]}</small>}
                  {citations.map((citation) => (
                    <ScopeCiteLine key={citation.detail.en} citation={citation} />
                  ))}
                </td>
                <td>
                  <Cite citations={citations} severity={severity} label={text.keys[key]} />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      )}
    </div>
  );
}

/** On paper a citation is a line: there is no button to open it. */
function ScopeCiteLine({ citation }: { citation: Citation }) {
  const language = useLanguage();
  const { detail } = citationText(citation, language);
  return (
    <small className={styles.cited}>{[citationLine(citation, language), detail].filter(Boolean).join(' — ')}</small>
  );
}
