// What is dragged from one place of the mapping to another.
import type { DragEvent } from 'react';

export const DT_COL = 'application/x-imp-col';
export const DT_FIELD = 'application/x-imp-field';

export const isDragged = ({ dataTransfer }: DragEvent, ...types: readonly string[]): boolean =>
  types.some((type) => dataTransfer.types.includes(type));

/** With the field that it fills, if any. */
export function dragColumn({ dataTransfer }: DragEvent, column: number, field?: string): void {
  dataTransfer.setData(DT_COL, String(column));
  if (field) dataTransfer.setData(DT_FIELD, field);
  dataTransfer.effectAllowed = 'move';
}
