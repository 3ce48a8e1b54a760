/*
 * Lists the samples that share a lot with the open inspection, each with its verdict, and counts
 * how many are OK and NOK. The members are picked from the inspection store by the lot's id, so a
 * change to another sample shows up here as well. A click on a row moves the store's focus to that
 * sample, and a note appears once one of them is NOK.
 */
import { useMemo } from 'react';
import type { InspectionLot } from '#model/inspection/record/inspection.ts';
import { lotMembers } from '#model/inspection/record/lots.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useTexts } from '#ui/text/texts.ts';
import rows from '../heats/OpenRow.module.css';
import { OpenRow } from '../heats/OpenRow.tsx';
import { Verdict } from '../verdict/Verdict.tsx';
import styles from './LotPanel.module.css';
import { LOT_TEXTS } from './texts.ts';

interface LotPanelProps {
  /** The id of the open inspection. */
  id: string;
  /**
   * Its id selects the members, and its size is only shown in the heading.
   */
  lot: InspectionLot;
}

/** All samples of the lot. */
export function LotPanel({ id, lot }: LotPanelProps) {
  const text = useTexts(LOT_TEXTS);
  const records = useInspection((state) => state.records);
  // The records are searched again only when the store's list or the lot changes.
  const members = useMemo(() => lotMembers(records, lot.id), [records, lot.id]);
  // Same order as members, so finals[place] is the verdict of the row at that place.
  const finals = members.map((one) => summaryOf(one).final);
  const count = (verdict: string) => finals.filter((final) => final === verdict).length;
  // With an empty size the && gives the empty text, and the heading shows just the number of
  // samples.
  const samples = text.samples({ count: members.length }) + (lot.size && text.size({ size: lot.size }));
  return (
    <RecordSection
      title={text.title({ lot: lot.id })}
      tools={<span className={styles.counts}>{`${samples} · OK ${count('ok')} · NOK ${count('nok')}`}</span>}
    >
      <div className={rows.rows}>
        {members.map((one, place) => (
          <OpenRow
            key={one.id}
            name={`#${one.lot?.sample} · ${one.no}`}
            about={one.item.tag || one.item.description}
            current={one.id === id}
            onOpen={() => useInspection.getState().focus(one.id)}
          >
            <Verdict verdict={finals[place] ?? 'open'} />
          </OpenRow>
        ))}
      </div>
      {count('nok') > 0 && <Note tone="wait">{text.nok}</Note>}
    </RecordSection>
  );
}
