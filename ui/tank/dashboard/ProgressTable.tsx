/*
 * Shows how far welding, NDT and approvals have come, one row per part of the tank or per type of
 * seam. `of` selects between the two: it changes the first column and the table's label, and adds
 * the erection state for parts. The counts arrive ready in the rows and are only turned into text
 * here, with a dash where there is nothing to count.
 */
import { useMemo } from 'react';
import { inPercent } from '#model/rounding.ts';
import type { DashboardRow } from '#model/tank/dashboard/progressRow.ts';
import { ERECTION_LABEL } from '#model/tank/erection/erectionUnits.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ErectionChip } from '../look/ErectionChip.tsx';
import styles from './ProgressTable.module.css';
import { TEXTS } from './texts.ts';

interface ProgressTableProps {
  rows: readonly DashboardRow[];
  /** What the rows are about: parts of the tank, or types of seams. */
  of: 'units' | 'types';
  /** Gets the key of a seam. */
  onFocus(key: string): void;
}

const keyOf = ({ id }: DashboardRow) => id;
const orNone = (count: number) => (count === 0 ? '—' : `${count}`);
/**
 * The planned number comes first: 12 planned and 5 taken read "12 / 5". The seams column is the
 * other way round, with the active part before the total. With nothing planned a dash is shown,
 * even if films were taken.
 */
const ofPlanned = (planned: number, taken: number) => (planned === 0 ? '—' : `${planned} / ${taken}`);

export function ProgressTable({ rows, of, onFocus }: ProgressTableProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const columns = useMemo((): TableColumn<DashboardRow>[] => {
    const { progress } = text;
    // Builds a narrow count column. `hint` is added only when given, so columns without one don't
    // carry the property at all.
    const number = (key: string, label: string, value: (row: DashboardRow) => string, hint?: string) => ({
      ...{ key, label, width: 72, kind: 'number' as const, text: value },
      ...(hint && { hint }),
    });
    const isUnits = of === 'units';
    // Done and accepted take their dash from `ndtRequired`, not from their own count: 0 done of 4
    // required reads "0", while a dash means that nothing was required.
    return [
      {
        ...{ key: 'label', label: isUnits ? progress.part : progress.byType, width: isUnits ? 96 : 168, kind: 'name' },
        text: ({ label }) => label[language],
        cell: ({ label }) => <span title={text.showInMap}>{label[language]}</span>,
      },
      ...(isUnits
        ? [
            {
              ...{ key: 'erection', label: progress.erection, width: 96 },
              text: ({ erection }: DashboardRow) => (erection ? ERECTION_LABEL[erection][language] : ''),
              cell: ({ erection }: DashboardRow) => <ErectionChip state={erection} />,
            },
          ]
        : []),
      number('seams', progress.seams, ({ active, seams }) => `${active}/${seams}`),
      {
        ...{ key: 'welded', label: progress.welded, width: 120, text: ({ welded }) => inPercent(welded, language) },
        // `welded` is already a percentage and serves directly as the width of the bar, so 80
        // fills 80% of it. It has to stay between 0 and 100 for the bar to fit.
        cell: ({ welded }) => (
          <span className={styles.share} title={inPercent(welded, language)}>
            <i>
              <i style={{ width: `${welded}%` }} />
            </i>
            {inPercent(welded, language)}
          </span>
        ),
      },
      number('required', progress.required, ({ ndtRequired }) => orNone(ndtRequired), progress.requiredHint),
      number('done', progress.done, ({ ndtRequired, ndtDone }) => (ndtRequired === 0 ? '—' : `${ndtDone}`)),
      number('accepted', progress.accepted, ({ ndtRequired, ndtAccepted }) =>
        ndtRequired === 0 ? '—' : `${ndtAccepted}`,
      ),
      number('repairs', progress.repairs, ({ repairs }) => orNone(repairs)),
      number('spots', progress.spots, ({ rtPlan, rtTaken }) => ofPlanned(rtPlan, rtTaken), progress.spotsHint),
      number(
        'junctions',
        progress.junctions,
        ({ rtJunction, rtJunctionTaken }) => ofPlanned(rtJunction, rtJunctionTaken),
        progress.junctionsHint,
      ),
      number('full', progress.full, ({ rtFull, rtFullDone }) => ofPlanned(rtFull, rtFullDone), progress.fullHint),
      number('approvals', '3P', ({ approvals }) => orNone(approvals), progress.approvalsHint),
    ];
  }, [text, language, of]);
  // A row without a `focus` has no seam to go to, so opening it does nothing.
  return (
    <DataTable
      framed
      label={of === 'units' ? text.progress.byUnit : text.progress.byType}
      rows={rows}
      rowKey={keyOf}
      columns={columns}
      onOpen={({ focus }) => focus && onFocus(focus)}
    />
  );
}
