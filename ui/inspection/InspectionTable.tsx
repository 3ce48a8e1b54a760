/*
 * Draws the inspections handed to it as a table of four columns: number, item, marks and result.
 * It neither filters nor keeps a selection; both come from the caller, and a click or key goes
 * back through `onSelect`. Verdicts come from `summaryOf`, for the colour of the row as well as
 * for the result column, so the two agree. Each column gives a plain text and, beside it, a richer
 * cell.
 */
import { ClipboardCheck } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { dayText } from '#model/days.ts';
import { familyLabel } from '#model/inspection/families.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { codeOf } from '#model/inspection/registry.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { Empty } from '#ui/kit/states/Empty.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { RecordTable } from '#ui/records/page/RecordTable.tsx';
import { TwoLines } from '#ui/records/page/TwoLines.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './InspectionTable.module.css';
import { LotChip, NcrChip } from './record/Marks.tsx';
import { TEXTS } from './texts.ts';
import { VERDICT_TONE, Verdict } from './verdict/Verdict.tsx';

interface InspectionTableProps {
  /**
   * The page also passes false while a filter by result waits for the judging, not just while the
   * records are being loaded.
   */
  loaded: boolean;
  records: readonly InspectionRecord[];
  /**
   * Empty when nothing is open. The id may also be missing from `records`, when a filter hides the
   * open one.
   */
  selected: string;
  /** Whether there is any record at all. */
  isEmpty: boolean;
  /**
   * `byKey` is passed on untouched from the table to the caller.
   */
  onSelect(id: string, byKey: boolean): void;
}

/** The inspections as a list. */
export function InspectionTable({ loaded, records, selected, isEmpty, onSelect }: InspectionTableProps) {
  const text = useTexts(TEXTS);
  const { orUnseen } = useAccess('inspection');
  const columns = useColumns();
  return (
    <RecordTable
      loaded={loaded}
      label={text.tab}
      rows={records}
      rowKey={({ id }) => id}
      rowHeight={46}
      columns={columns}
      tone={toneOf}
      open={selected}
      onOpen={({ id }, byKey) => onSelect(id, byKey)}
      empty={<Empty icon={ClipboardCheck} text={isEmpty ? orUnseen(text.list.none) : text.list.noMatch} />}
    />
  );
}

/**
 * An undecided inspection has no tone, so the rows that stand out are those with a verdict.
 */
function toneOf(record: InspectionRecord) {
  const { final } = summaryOf(record);
  return final === 'open' ? undefined : VERDICT_TONE[final];
}

/**
 * The array stays the same object until the texts or the language change, so a render for another
 * reason does not hand the table new columns.
 */
function useColumns(): readonly TableColumn<InspectionRecord>[] {
  const text = useTexts(TEXTS).list;
  const language = useLanguage();
  return useMemo(() => {
    // `||` and not `??`, because a field that was left blank may be an empty string. With no
    // description and the tag V-101 the name is V-101; with neither it is the label of the family.
    const nameOf = ({ item, family }: InspectionRecord) =>
      item.description || item.tag || familyLabel(family)[language];
    // Parts that are empty drop out together with their dot: without a heat number the line is the
    // code of the standard and the project. The main project comes before the project when both
    // are set.
    const restOf = ({ item, standardId, mainProject, project }: InspectionRecord) =>
      [codeOf(standardId, language), item.heatNo && text.heat({ heat: item.heatNo }), mainProject || project]
        .filter(Boolean)
        .join(' · ');
    return [
      {
        key: 'no',
        label: text.no,
        width: 124,
        kind: 'name',
        // The text holds the number alone; the date is added in the cell.
        text: ({ no }) => no || '—',
        cell: ({ no, date }) => <TwoLines first={no || '—'} second={dayText(date, language)} />,
      },
      {
        key: 'item',
        label: text.item,
        width: 180,
        text: (record) => `${nameOf(record)} · ${restOf(record)}`,
        cell: (record) => <TwoLines first={nameOf(record)} second={restOf(record)} />,
      },
      {
        key: 'marks',
        label: text.marks,
        width: 116,
        // An empty text when the record has neither a lot nor a report number; with one of them
        // there is no dot.
        text: ({ lot, ncrNo }) => [lot?.id, ncrNo].filter(Boolean).join(' · '),
        cell: (record): ReactNode => (
          <div className={styles.marks}>
            <LotChip record={record} short />
            <NcrChip record={record} />
          </div>
        ),
      },
      {
        key: 'result',
        label: text.result,
        width: 112,
        text: (record) => VERDICT_TEXT[summaryOf(record).final][language],
        cell: (record) => <Verdict verdict={summaryOf(record).final} />,
      },
    ];
  }, [text, language]);
}
