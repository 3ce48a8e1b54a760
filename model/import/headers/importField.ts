// A field of a record that a column of an imported table can fill.
import type { Bilingual } from '#model/language.ts';
import type { KnownColumn } from '#model/workbook.ts';

/** What the cells of a column are, when its header doesn't tell. */
export type ValueKind = 'date' | 'verdict' | 'position' | 'number';

/** A known column, whose width doesn't matter here. Of two fields that suit a column alike, the first gets it. */
export interface ImportField extends Omit<KnownColumn, 'type' | 'width'> {
  /** Absent: text. */
  type?: KnownColumn['type'] | 'enum';
  required?: boolean;
  group?: Bilingual;
  hint?: Bilingual;
  /** Offered when it is asked for. */
  advanced?: boolean;
  /** The kind of value by which it finds a column whose header says nothing. */
  valueHint?: Exclude<ValueKind, 'number'>;
  /** Other fields that its cells can fill, too. What changes there is shown with it. */
  fills?: readonly string[];
}
