// How the keys move about in a table. Row -1 is the header.
export interface Place {
  row: number;
  column: number;
}

interface Size {
  rows: number;
  columns: number;
  /** How many rows are in sight. */
  page: number;
}

/** Where a key leads from a place; undefined when it doesn't move. */
export function moveBy(
  { key, ctrlKey }: { key: string; ctrlKey: boolean },
  { row, column }: Place,
  { rows, columns, page }: Size,
): Place | undefined {
  const to = (nextRow: number, nextColumn: number): Place => ({
    row: Math.max(-1, Math.min(rows - 1, nextRow)),
    column: Math.max(0, Math.min(columns - 1, nextColumn)),
  });
  switch (key) {
    case 'ArrowUp':
      return to(row - 1, column);
    case 'ArrowDown':
      return to(row + 1, column);
    case 'ArrowLeft':
      return to(row, column - 1);
    case 'ArrowRight':
      return to(row, column + 1);
    case 'PageUp':
      return to(Math.max(0, row - page), column);
    case 'PageDown':
      return to(row + page, column);
    case 'Home':
      return to(ctrlKey ? 0 : row, 0);
    case 'End':
      return to(ctrlKey ? rows - 1 : row, columns - 1);
    default:
      return undefined;
  }
}

/** The next cell that is allowed, to the end of the row and on in the next one. */
export function nextPlace(
  { row, column }: Place,
  step: 1 | -1,
  { rows, columns }: Size,
  isAllowed: (place: Place) => boolean,
): Place | undefined {
  const place = { row, column };
  while (place.row >= 0 && place.row < rows) {
    place.column += step;
    if (place.column < 0 || place.column >= columns) {
      place.row += step;
      place.column = step > 0 ? 0 : columns - 1;
    }
    if (isAllowed(place)) return place;
  }
  return undefined;
}
