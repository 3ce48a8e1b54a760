/*
 * Lists the measurements of a tank, each judged anew by evalTolerance when its row is drawn, so no
 * verdict is read from the record. The table takes its rows from useSome and passes the word for
 * the clause down to them. That word decides whether a row gets its second line, which holds both
 * the clause and the button that deletes. A compact table passes none and therefore offers no
 * deleting.
 */
import { Trash2 } from 'lucide-react';
import { exactText } from '#model/rounding.ts';
import { evalTolerance, TOL_LABEL } from '#model/tank/checks/tolerances.ts';
import { citeLine } from '#model/tank/marks/clauses.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import type { ToleranceRecord } from '#model/tank/record/seamEntry.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useSome } from '../../look/useSome.ts';
import styles from './TolerancePanel.module.css';
import { TEXTS } from './texts.ts';
import { removeTolerance } from './toleranceActs.ts';

interface ToleranceTableProps {
  model: TankRuleModel;
  /** Only to be read, and without the clauses. */
  compact?: boolean;
}

/** Each measurement with its verdict. */
export function ToleranceTable({ model, compact }: ToleranceTableProps) {
  const text = useTexts(TEXTS);
  const { some, onScroll } = useSome(model.t.tolerances ?? []);
  // Stands after the hooks, since React needs the same hooks in each render, also when the list is
  // empty.
  if (some.length === 0) return <p className={styles.none}>{text.none}</p>;
  // `clause` is no heading of a column: it is the word that opens the second line of each row.
  const { kind, where, value, result, clause } = text.columns;
  return (
    <div className={styles.scroller} onScroll={onScroll}>
      <table className={styles.table}>
        <thead>
          <tr>
            <th>{kind}</th>
            <th>{where}</th>
            <th>{value}</th>
            <th>{text.limit}</th>
            <th>{result}</th>
          </tr>
        </thead>
        <tbody>
          {some.map((entry, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two may bear the same id
            <Row key={place} {...{ model, entry }} clause={compact ? undefined : clause} />
          ))}
        </tbody>
      </table>
    </div>
  );
}

interface RowProps {
  model: TankRuleModel;
  entry: ToleranceRecord;
  /** The word for it; without one the clause is left out. */
  clause: string | undefined;
}

/**
 * Gives one or two table rows. The second spans the five columns as 4 + 1, so another column in
 * the head needs a wider colSpan here.
 */
function Row({ model: { t, layout }, entry, clause: word }: RowProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const access = useAccess('tank');
  // Kind, course and date may be missing, and their part of the cell is then left out. The course
  // is compared with undefined because 0 is a course too. A kind without a label is shown by its
  // own name.
  const { kind, course, angle, value, date } = entry;
  const verdictOf = evalTolerance(t, layout, entry);
  const { ok, limit } = verdictOf;
  // `ok` has three states. Undefined must be asked for first, or a measurement without a verdict
  // would read NOK.
  const verdict = ok === undefined ? text.info : ok ? 'OK' : 'NOK';
  return (
    <>
      <tr>
        <td>{kind && (TOL_LABEL[kind]?.[language] ?? kind)}</td>
        <td className={styles.place}>
          {course !== undefined && `${courseLabel(t, course, language)} · `}
          {exactText(angle, language)}°{date && <small>{formatDate(date, language)}</small>}
        </td>
        <td>{exactText(value, language)}</td>
        <td>{limit === undefined ? '—' : `±${exactText(limit, language)}`}</td>
        <td data-ok={ok ?? 'unknown'}>{verdict}</td>
      </tr>
      {word && (
        <tr className={styles.clause}>
          <td colSpan={4}>
            {word}: {citeLine(verdictOf, language)}
          </td>
          <td>
            <Btn
              size={24}
              icon={Trash2}
              tone="danger"
              label={text.remove}
              onClick={() => void removeTolerance(entry)}
              {...access.props('edit')}
            />
          </td>
        </tr>
      )}
    </>
  );
}
