import { Info, UserRound } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { dayText } from '#model/days.ts';
import { dualProcess } from '#model/qualification/codes/processCodes.ts';
import { welderStatus } from '#model/qualification/validity/qualificationStatus.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { Avatar } from '#ui/kit/states/Avatar.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useMedia } from '#ui/kit/tables/useMedia.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { RecordTable } from '#ui/records/page/RecordTable.tsx';
import { TwoLines } from '#ui/records/page/TwoLines.tsx';
import { useWelders } from '#ui/records/weldersStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { StatusChip } from './StatusChip.tsx';
import { TEXTS } from './texts.ts';
import styles from './WelderTable.module.css';
import { nextDue, nextTest, oldNoMatch } from './welderList.ts';

interface WelderTableProps {
  loaded: boolean;
  welders: readonly WelderRecord[];
  today: string;
  query: string;
  selected: string | undefined;
  /** Whether the register has any welder at all. */
  isEmpty: boolean;
  /** The buttons that end the emptiness. */
  children: ReactNode;
  onSelect(welder: string, byKey: boolean): void;
}

/** The register as a list. */
export function WelderTable({
  loaded,
  welders,
  today,
  query,
  selected,
  isEmpty,
  children,
  onSelect,
}: WelderTableProps) {
  const text = useTexts(TEXTS);
  const { orUnseen } = useAccess('welders');
  const register = useWelders((state) => state.welders);
  const hasTests = useMemo(() => register.some((welder) => nextTest(welder, today)), [register, today]);
  const columns = useColumns(today, query, hasTests);
  return (
    <RecordTable
      loaded={loaded}
      label={text.tab}
      rows={welders}
      rowKey={({ id }) => id}
      rowHeight={46}
      columns={columns}
      tone={({ inactive }) => (inactive ? 'off' : undefined)}
      open={selected}
      onOpen={({ id }, byKey) => onSelect(id, byKey)}
      empty={
        <Empty icon={UserRound} text={isEmpty ? orUnseen(text.list.none) : text.list.noMatch}>
          {children}
        </Empty>
      }
    />
  );
}

function useColumns(today: string, query: string, hasTests: boolean): readonly TableColumn<WelderRecord>[] {
  const text = useTexts(TEXTS).list;
  const language = useLanguage();
  const isTight = useMedia('(1100px <= width < 1310px)'); // the open welder stands beside the list, with the photo
  return useMemo(() => {
    const processes = ({ qualifications }: WelderRecord) => [
      ...new Set(qualifications.map(({ process }) => dualProcess(process))),
    ];
    const due = (welder: WelderRecord) => dayText(nextDue(welder, today), language);
    const columns: readonly TableColumn<WelderRecord>[] = [
      {
        key: 'photo',
        label: '',
        width: 38,
        text: () => '',
        cell: ({ photo, name, inactive }) => (
          <span role="img" aria-label={name || text.unnamed} data-off={inactive || undefined} className={styles.photo}>
            <Avatar src={photo} name={name} />
          </span>
        ),
      },
      { key: 'stamp', label: text.stamp, width: 64, kind: 'name', text: ({ stamp }) => stamp || '—' },
      {
        key: 'cardNo',
        label: text.cardNo,
        width: 102,
        text: ({ cardNo }) => cardNo || '—',
        cell: (welder) => (
          <TwoLines small first={welder.cardNo || '—'} second={oldNoMatch(welder, query) && text.oldNo} />
        ),
      },
      {
        key: 'name',
        label: text.welder,
        width: 100,
        most: 210,
        text: ({ name }) => name || text.unnamed,
        cell: ({ name, company }) => <TwoLines first={name || text.unnamed} second={company} />,
      },
      {
        key: 'processes',
        label: text.processes,
        width: 98,
        text: (welder) => processes(welder).join(', ') || '—',
        // A line ends only between two of them.
        cell: (welder) => <TwoLines first={processes(welder).join(',\n').replaceAll(' ', '\u00a0') || '—'} />,
      },
      {
        key: 'status',
        label: text.status,
        width: 107,
        text: (welder) => welderStatus(welder, today),
        cell: (welder) => <StatusChip wraps status={welderStatus(welder, today)} />,
      },
      {
        key: 'due',
        label: text.due,
        width: hasTests ? 132 : 102,
        kind: 'date',
        text: due,
        cell: (welder) => {
          const test = nextTest(welder, today);
          const day = test && (
            <span title={text.plannedTest}>
              <Info size={12} strokeWidth={1.75} aria-hidden /> {text.test} {dayText(test, language)}
            </span>
          );
          return <TwoLines first={due(welder)} second={day} />;
        },
      },
    ];
    return isTight ? columns.slice(1) : columns;
  }, [text, language, today, query, hasTests, isTight]);
}
