/*
 * Condenses the rule plan of a tank into a small table that compares what is required with what is
 * done, and puts the pending notes of the plan below it. The rows come from the summary in the
 * model; the helpers of ruleRows add the citation, the open number and the seam to which a row
 * leads. Choosing a row name or a note reports through onFocus.
 */
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PendingNotes } from './PendingNotes.tsx';
import { RuleSet } from './RuleSet.tsx';
import styles from './RuleSummary.module.css';
import type { RuleSummaryProps } from './RuleSummary.tsx';
import { citation, pendingOf, seamOf } from './ruleRows.ts';
import { TEXTS } from './texts.ts';

/** "K1 düşey · t 10 mm (≤ 10)" is "K1 düşey t10 mm". */
const shortLabel = (label: string): string => {
  // For the example above, this step gives "K1 düşey t10 mm (≤ 10)", and the next one cuts from
  // the first " (" to the end. A label that does not end with ")" keeps any brackets it has
  // further in.
  const joined = label.replace(' · t ', ' t');
  return joined.endsWith(')') ? joined.replace(/ \(.*$/, '') : joined;
};

/** Its title stands on the panel that holds it. */
export function ShortRuleSummary({ model, onFocus }: RuleSummaryProps) {
  const text = useTexts(TEXTS).rules;
  const language = useLanguage();
  // Rows of the kind VT are left out; the others keep the order of the plan.
  const rows = model.plan.summary.filter(({ kind }) => kind !== 'VT');
  return (
    <div className={styles.short}>
      <p>
        <RuleSet tank={model.t} />
      </p>
      <table>
        <thead>
          <tr>
            <th>{text.group}</th>
            <th>{text.required}</th>
            <th>{text.done}</th>
            <th>{text.pending}</th>
            <th title={text.welderHint}>{text.welder}</th>
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => {
            const { id, label, source, required, done, waiting } = row;
            // Undefined when the kind is neither V nor H, or when no mark of the plan lies on a
            // fitting seam. The name is then plain text instead of a button.
            const seam = seamOf(model, row);
            const name = shortLabel(label[language]);
            // 5 required and 3 done leave 2. With more done than required this is negative, and
            // the cell shows 0.
            const pending = pendingOf(row);
            return (
              <tr key={id}>
                <th title={`${label[language]} — ${citation(source, language)}`}>
                  {seam ? (
                    <button type="button" onClick={() => onFocus(seam)}>
                      {name}
                    </button>
                  ) : (
                    name
                  )}
                </th>
                <td>{required}</td>
                <td>{done}</td>
                <td>{pending > 0 ? <b className={styles.wait}>{pending}</b> : 0}</td>
                <td>{waiting > 0 ? <b className={styles.wait}>{waiting}</b> : '—'}</td>
              </tr>
            );
          })}
        </tbody>
      </table>
      <PendingNotes notes={model.plan.pending} most={4} onFocus={onFocus} />
    </div>
  );
}
