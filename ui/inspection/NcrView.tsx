/*
 * Sorts the inspections that have a report by due day, splits them into open and closed, and shows
 * the chosen list as a table. `ncrLists` is apart from the component because the page needs the
 * same lists for its count and its export. The page also keeps which list is shown; this view just
 * reports a choice and the id of an opened row. Whether a report is late is worked out by
 * `ncrState` against today's date, and not read from the record.
 */
import { ClipboardCheck } from 'lucide-react';
import { useMemo } from 'react';
import { dayStamp, dayText } from '#model/days.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { NCR_STATE, ncrState } from '#model/inspection/record/ncr.ts';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { PageRow } from '#ui/records/page/RecordPage.tsx';
import { RecordTable } from '#ui/records/page/RecordTable.tsx';
import { TwoLines } from '#ui/records/page/TwoLines.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './NcrView.module.css';
import { NCR_TONE } from './record/Marks.tsx';
import { NCR_TEXTS, TEXTS } from './texts.ts';

/**
 * The order of the buttons, and the source of the type below. A word added here makes the compiler
 * ask `ncrLists` for a list and the texts for a label.
 */
const SHOWN = ['open', 'closed', 'all'] as const;
export type ShownNcrs = (typeof SHOWN)[number];

/** A day that is missing comes after all others. */
const dueOf = ({ ncr }: InspectionRecord) => ncr?.due || '~';
/**
 * '~' has a higher character code than digits and letters, which puts a missing day last. On the
 * same due day, or when both have none, the arguments are swapped so that the later inspection
 * comes first.
 */
const byDue = (a: InspectionRecord, b: InspectionRecord) =>
  dueOf(a) === dueOf(b) ? compare(b.date, a.date) : compare(dueOf(a), dueOf(b));
/**
 * Compares by character code and not by the rules of a language, which the '~' above relies on. It
 * may stand below its users because they are called only after the module has run.
 */
const compare = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/** The reports of each list, with those that are due first at the top. */
export function ncrLists(reports: readonly InspectionRecord[]): Record<ShownNcrs, readonly InspectionRecord[]> {
  // `toSorted` gives a new array, so the caller's list keeps its order. The filters below preserve
  // the order, so one sort serves all three lists.
  const sorted = reports.toSorted(byDue);
  // Only the exact status 'closed' closes a report. One without a status, or with another one, is
  // among the open.
  const isClosed = ({ ncr }: InspectionRecord) => ncr?.status === 'closed';
  return { open: sorted.filter((one) => !isClosed(one)), closed: sorted.filter(isClosed), all: sorted };
}

interface NcrViewProps {
  loaded: boolean;
  /** The inspections that have a report. */
  lists: ReturnType<typeof ncrLists>;
  shown: ShownNcrs;
  onShow(shown: ShownNcrs): void;
  onOpen(id: string): void;
}

/** The reports on what does not conform. */
export function NcrView({ loaded, lists, shown, onShow, onOpen }: NcrViewProps) {
  const text = useTexts(NCR_TEXTS);
  // Taken from the texts of the inspection list, so a heat number reads the same in both tables.
  const { heat } = useTexts(TEXTS).list;
  const language = useLanguage();
  // Taken anew at each render and named in the dependencies below: the first render after midnight
  // makes the columns again and finds what has become overdue.
  const today = dayStamp();

  const columns = useMemo((): readonly TableColumn<InspectionRecord>[] => {
    const due = ({ ncr }: InspectionRecord) => (ncr?.due ? dayText(ncr.due, language) : '—');
    // A disposition that has no text of its own is shown as it is stored, and a dash stands for
    // none.
    const disposition = ({ ncr }: InspectionRecord) =>
      ncr?.disposition ? (text.dispositions[ncr.disposition] ?? ncr.disposition) : '—';
    const name = ({ item }: InspectionRecord) => item.description || item.material;
    return [
      { key: 'ncr', label: text.ncr, width: 118, kind: 'name', text: ({ ncrNo }) => ncrNo || '—' },
      { key: 'no', label: text.inspection, width: 118, text: ({ no }) => no || '—' },
      {
        key: 'item',
        label: text.item,
        width: 178,
        text: name,
        // Without a heat number the second line gets the empty value instead of a label with
        // nothing behind it.
        cell: (record) => (
          <TwoLines first={name(record)} second={record.item.heatNo && heat({ heat: record.item.heatNo })} />
        ),
      },
      {
        key: 'description',
        label: text.description,
        width: 170,
        most: 460,
        text: ({ ncr }) => ncr?.description || '—',
        cell: ({ ncr }) => <TwoLines first={ncr?.description || '—'} />,
      },
      { key: 'disposition', label: text.disposition, width: 92, text: disposition },
      { key: 'responsible', label: text.responsible, width: 112, text: ({ ncr }) => ncr?.responsible || '—' },
      {
        key: 'due',
        label: text.due,
        width: 98,
        kind: 'date',
        text: due,
        // Late is what `ncrState` calls overdue. The day is not compared here a second time, so
        // this column cannot contradict the state beside it.
        cell: (record) =>
          ncrState(record.ncr, today) === 'overdue' ? <b className={styles.late}>{due(record)}</b> : due(record),
      },
      {
        key: 'state',
        label: text.state,
        width: 84,
        text: ({ ncr }) => NCR_STATE[ncrState(ncr, today)][language],
        // Tone and word are looked up with the same state, so colour and text belong together.
        cell: ({ ncr }) => {
          const state = ncrState(ncr, today);
          return <Chip tone={NCR_TONE[state]}>{NCR_STATE[state][language]}</Chip>;
        },
      },
    ];
  }, [text, heat, language, today]);

  return (
    <>
      <PageRow>
        <Segmented<ShownNcrs>
          aria-label={text.state}
          value={shown}
          size={28}
          options={SHOWN.map((value) => ({ value, label: text[value]({ count: lists[value].length }) }))}
          onChange={onShow}
        />
      </PageRow>
      <RecordTable
        loaded={loaded}
        label={text.ncr}
        rows={lists[shown]}
        rowKey={({ id }) => id}
        rowHeight={46}
        columns={columns}
        onOpen={({ id }) => onOpen(id)}
        empty={<Empty icon={ClipboardCheck} text={text.none} />}
      />
    </>
  );
}
