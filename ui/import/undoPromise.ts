/**
 * A text without what it says of Ctrl+Z. A welder list that is brought in on the way to the weld log is not taken back there:
 * those keys undo an edit of the log.
 */
export const withoutUndo = (text: string): string =>
  text.replace(/; [^;.]*Ctrl\+Z[^.]*\./, '.').replace(/ \([^)]*Ctrl\+Z[^)]*\)| [^.]*Ctrl\+Z[^.]*\./, '');
