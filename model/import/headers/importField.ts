// A field of a record that a column of an imported table can fill.
import type { Bilingual } from '#model/language.ts';
import type { KnownColumn } from '#model/workbook.ts';

/** A number goes by several words: "Belge No" is "Belge Numarası" and "Belge Kodu", too. */
export const withNumbers = (names: readonly string[]): string[] =>
  names.flatMap((name) => {
    const thing = / no$/.exec(name) && name.slice(0, -3);
    return thing && thing !== 'id'
      ? [name, ...['number', 'id', 'code', 'numarası', 'kodu'].map((word) => `${thing} ${word}`)]
      : [name];
  });

/** What the cells of a column are, when its header doesn't tell. */
export type ValueKind = 'date' | 'verdict' | 'position' | 'process' | 'method' | 'number';

/** A field of an import. The first one of those that suit a column alike gets it. */
export interface ImportField extends Pick<KnownColumn, 'key' | 'label'> {
  /** What else it is called. A name with "?" is that of other things, too. */
  aliases?: readonly string[];
  /** Absent: text. */
  type?: KnownColumn['type'] | 'enum';
  required?: boolean;
  group?: Bilingual;
  hint?: Bilingual;
  /** Offered when it is asked for. */
  advanced?: boolean;
  /** Whether a cell can be a value of it. Asked where the same header may mean several things. */
  suits?(text: string): boolean;
  /** The field whose text goes on with its own. */
  joins?: string;
  /** The kind of value by which it finds a column whose header says nothing. */
  valueHint?: Exclude<ValueKind, 'number'>;
  /** Other fields that its cells can fill, too. What changes there is shown with it. */
  fills?: readonly string[];
}
