import { type CSSProperties, useMemo, useState } from 'react';
import { placeColumns, SELECTION, type TableColumn } from './tableColumn.ts';
import { useMedia } from './useMedia.ts';

/** The columns of a table, with check boxes if `boxes` names them, and how the room is shared out. Heights are in px. */
export function useTableLayout<Row>(
  columns: readonly TableColumn<Row>[],
  boxes: string | undefined,
  rowHeight: number,
) {
  const all = useMemo((): readonly TableColumn<Row>[] => {
    if (boxes === undefined) return columns;
    return [{ key: SELECTION, label: boxes, width: 36, pinned: 'left', text: () => '' }, ...columns];
  }, [columns, boxes]);
  const [labelWidths, setLabelWidths] = useState<readonly number[]>([]);
  const { placed, style } = useMemo(() => placeColumns(all, labelWidths), [all, labelWidths]);
  const isLow = useMedia('(height <= 680px)');
  const height = isLow && rowHeight === 30 ? 28 : rowHeight;
  return {
    placed,
    height,
    headHeight: isLow ? 28 : 32,
    style: { ...style, '--row': `${height}px` } as CSSProperties,
    setLabelWidths,
  };
}
