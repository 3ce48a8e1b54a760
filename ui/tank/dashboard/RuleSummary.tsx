/*
 * Shows what the rules ask for and how much of it is done, as a short form or as a full table with
 * the open notes below. The full form takes both from the plan in the rule model, the summary rows
 * for the table and the pending notes for the list. Opening a row or a note that has a seam passes
 * its key to `onFocus`.
 */
import { useMemo } from 'react';
import type { RuleSummaryRow } from '#model/tank/marks/plannedMark.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PendingNotes } from './PendingNotes.tsx';
import { RuleSet } from './RuleSet.tsx';
import styles from './RuleSummary.module.css';
import { citation, pendingOf, seamOf } from './ruleRows.ts';
import { Section } from './Section.tsx';
import { ShortRuleSummary } from './ShortRuleSummary.tsx';
import { TEXTS } from './texts.ts';

export interface RuleSummaryProps {
  model: TankRuleModel;
  /** Gets the key of a seam. */
  onFocus(key: string): void;
}

const keyOf = ({ id }: RuleSummaryRow) => id;

/** What the rules ask for on this tank, and how much of it is done. `compact`: for the side of the map. */
export const RuleSummary = ({ compact, ...rest }: RuleSummaryProps & { compact?: boolean }) =>
  compact ? <ShortRuleSummary {...rest} /> : <WholeRuleSummary {...rest} />;

function WholeRuleSummary({ model, onFocus }: RuleSummaryProps) {
  const text = useTexts(TEXTS).rules;
  const language = useLanguage();
  const columns = useMemo((): TableColumn<RuleSummaryRow>[] => {
    // Builds a count column whose `look` decides how zeros and notable counts appear. With `none`
    // a 0 becomes a dash, otherwise it stays "0".
    const number = (key: string, label: string, count: (row: RuleSummaryRow) => number, look: Look = {}) => ({
      ...{ key, label, width: 64, kind: 'number' as const, ...(look.hint && { hint: look.hint }) },
      text: (row: RuleSummaryRow) => (count(row) === 0 && look.none ? '—' : `${count(row)}`),
      // The tone applies only above 0, so a column with no rejections stays plain, and 2
      // rejections are shown bold in the class named by the tone.
      cell: (row: RuleSummaryRow) => {
        const shown = count(row) === 0 && look.none ? '—' : `${count(row)}`;
        return look.tone && count(row) > 0 ? <b className={styles[look.tone]}>{shown}</b> : shown;
      },
    });
    // Pending is the one count worked out by a function, `pendingOf`; the others are read from the
    // row as they are.
    return [
      {
        ...{ key: 'group', label: text.group, width: 256, kind: 'name', text: ({ label }) => label[language] },
        cell: (row) => (
          <span title={`${row.label[language]} — ${citation(row.source, language)}`}>{row.label[language]}</span>
        ),
      },
      number('required', text.required, ({ required }) => required),
      number('done', text.done, ({ done }) => done),
      number('pending', text.pending, pendingOf, { tone: 'wait' }),
      number('accepted', text.accepted, ({ accepted }) => accepted),
      number('rejected', text.rejected, ({ rejected }) => rejected, { tone: 'bad' }),
      number('planned', text.planned, ({ planned }) => planned),
      number('dismissed', text.dismissed, ({ dismissed }) => dismissed, { none: true, hint: text.dismissedHint }),
      number('waiting', text.welder, ({ waiting }) => waiting, { none: true, tone: 'wait', hint: text.welderHint }),
      { key: 'clause', label: text.clause, width: 168, text: ({ source }) => citation(source, language, ' · ') },
    ];
  }, [text, language]);
  // The note is an array, so the element in it needs a `key` for React. Of the pending notes 50
  // are written out: 53 would end with "+3".
  return (
    <Section title={text.title} note={['— ', <RuleSet key="set" tank={model.t} />]}>
      <DataTable
        framed
        label={text.title}
        rows={model.plan.summary}
        rowKey={keyOf}
        columns={columns}
        onOpen={(row) => {
          // Not every row leads to a seam; without one, opening it does nothing.
          const seam = seamOf(model, row);
          if (seam) onFocus(seam);
        }}
      />
      <PendingNotes notes={model.plan.pending} most={50} onFocus={onFocus} />
    </Section>
  );
}

interface Look {
  /** The tone of a count that calls for attention. */
  tone?: 'wait' | 'bad';
  /** A dash stands for 0. */
  none?: boolean;
  /**
   * An explanation for the column as a whole, passed on only when it is set.
   */
  hint?: string;
}
