/*
 * Shows the progress of segments as a framed table under a heading that counts them. The rows come
 * in ready-made; the component only turns each into text through its column definitions, which
 * depend on the texts and the language. Opening a row hands its key to onFocus, and no state is
 * kept here.
 */
import { useMemo } from 'react';
import type { SegmentProgressRow } from '#model/tank/dashboard/segmentProgress.ts';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './OpenWork.module.css';
import { Section } from './Section.tsx';
import { TEXTS } from './texts.ts';

interface SegmentTableProps {
  segments: readonly SegmentProgressRow[];
  /** Gets the key of a segment. */
  onFocus(key: string): void;
}

/**
 * Stands outside the component, so that the table gets the same function on every render.
 */
const keyOf = ({ key }: SegmentProgressRow) => key;

/** The long seams, plate by plate. */
export function SegmentTable({ segments, onFocus }: SegmentTableProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { title, note } = text.segments;
  // The column array keeps its identity until the texts or the language change; whatever a column
  // reads from outside its row has to be in the dependency list.
  const columns = useMemo((): TableColumn<SegmentProgressRow>[] => {
    const { weld, state, junctions, full, accepted, rejected } = text.segments;
    // Makes a narrow number column out of a counting function. A count of 3 reads "3", while 0
    // reads "—", so that rows with something to tell stand out.
    const number = (key: string, label: string, count: (row: SegmentProgressRow) => number) => ({
      ...{ key, label, width: 64, kind: 'number' as const },
      text: (row: SegmentProgressRow) => (count(row) === 0 ? '—' : `${count(row)}`),
    });
    return [
      {
        ...{ key: 'code', label: 'Segment', width: 112, kind: 'name', text: ({ code }) => code },
        cell: ({ code }) => <span title={text.showInMap}>{code}</span>,
      },
      {
        ...{ key: 'weld', label: weld, width: 128 },
        // Without a weld number the cell is a dash. With `own` set the number stands alone;
        // otherwise hCode follows it, so "12" with hCode "H2" reads "12 (H2)".
        text: ({ weldNo, own, hCode }) => (weldNo === undefined ? '—' : own ? weldNo : `${weldNo} (${hCode})`),
      },
      { key: 'state', label: state, width: 240, text: (row) => MAP_STATE_LABEL[row.state][language] },
      number('spots', 'Spot', ({ spots }) => spots),
      number('junctions', junctions, (row) => row.junctions),
      number('full', full, (row) => row.full),
      number('done', accepted, ({ done }) => done),
      number('rejected', rejected, (row) => row.rejected),
    ];
  }, [text, language]);
  return (
    <Section title={title} count={segments.length} note={note}>
      <DataTable
        framed
        label={title}
        rows={segments}
        rowKey={keyOf}
        columns={columns}
        className={styles.list}
        onOpen={({ key }) => onFocus(key)}
      />
    </Section>
  );
}
