import { clsx } from 'clsx';
import { UserRound } from 'lucide-react';
import { useMemo } from 'react';
import { dayStamp } from '#model/days.ts';
import { dualProcess } from '#model/qualification/codes/processCodes.ts';
import { competenceMatrix, type MatrixCell } from '#model/qualification/register/competenceMatrix.ts';
import { STATUS_TEXT } from '#model/qualification/validity/statusTexts.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { Empty } from '#ui/kit/states/Empty.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useMedia } from '#ui/kit/tables/useMedia.ts';
import tones from '#ui/kit/tone.module.css';
import { RecordTable } from '#ui/records/page/RecordTable.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './MatrixView.module.css';
import { STATUS_TONE, StatusChip } from './StatusChip.tsx';
import { TEXTS } from './texts.ts';

interface MatrixViewProps {
  loaded: boolean;
  welders: readonly WelderRecord[];
  onPick(welder: string): void;
}

const LEGEND = ['valid', 'confirmationDue', 'renewalDue', 'confirmationOverdue', 'expired', 'suspended'] as const;

/** Who may weld with which process, and what of it the certificates cover. */
export function MatrixView({ loaded, welders, onPick }: MatrixViewProps) {
  const text = useTexts(TEXTS);
  const isLow = useMedia('(height <= 680px)');
  return (
    <>
      <RecordTable
        loaded={loaded}
        label={text.matrix}
        rows={welders}
        rowKey={({ id }) => id}
        rowHeight={isLow ? 46 : 62}
        columns={useColumns(welders, onPick)}
        className={styles.matrix}
        tone={({ inactive }) => (inactive ? 'off' : undefined)}
        onOpen={({ id }) => onPick(id)}
        empty={<Empty icon={UserRound} text={text.inMatrix.none} />}
      />
      <div className={styles.legend}>
        {LEGEND.map((status) => (
          <StatusChip key={status} status={status} />
        ))}
        <span>{text.inMatrix.note}</span>
      </div>
    </>
  );
}

function useColumns(
  welders: readonly WelderRecord[],
  onPick: (welder: string) => void,
): readonly TableColumn<WelderRecord>[] {
  const text = useTexts(TEXTS).inMatrix;
  const language = useLanguage();
  const today = dayStamp();
  return useMemo(() => {
    const { processes, cell } = competenceMatrix(welders, today);
    const ofProcess = (process: string): TableColumn<WelderRecord> => ({
      key: `process ${process}`,
      label: dualProcess(process),
      width: 150,
      text: (welder) => cell(welder, process)?.text(language) ?? '—',
      cell(welder) {
        const found = cell(welder, process);
        return found ? <Competence cell={found} /> : <span className={styles.none}>—</span>;
      },
      onPress: (welder) => cell(welder, process) && onPick(welder.id),
    });
    return [
      {
        key: 'welder',
        label: text.welder,
        width: 200,
        pinned: 'left',
        kind: 'name',
        text: ({ stamp, name }) => `${stamp} ${name}`,
        cell: ({ stamp, name }) => (
          <div className={styles.welder}>
            {stamp} <span>{name}</span>
          </div>
        ),
      },
      { key: 'company', label: text.company, width: 130, text: ({ company = '' }) => company },
      ...processes.map(ofProcess),
    ];
  }, [welders, today, text, language, onPick]);
}

function Competence({ cell: { status, qualifications, text } }: { cell: MatrixCell }) {
  const language = useLanguage();
  const state = STATUS_TEXT[status][language];
  const covered = text(language);
  const numbers = qualifications.map(({ certNo }) => certNo).join(', ');
  return (
    <div className={clsx(styles.cell, tones[STATUS_TONE[status]])} title={`${state} — ${numbers}\n${covered}`}>
      <b>{state}</b>
      <div>{covered}</div>
    </div>
  );
}
