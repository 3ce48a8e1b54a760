// A sheet of a workbook, told column by column.
import type { Bilingual, Language } from './language.ts';
import type { Argb, CellValue, SheetModel, WorkbookColumn } from './workbook.ts';

/** Without a value a column shows the item's member of that name. */
export type Column<Item> =
  | readonly [key: keyof Item & string, tr: string, en: string, width: number]
  | readonly [
      key: string,
      tr: string,
      en: string,
      width: number,
      value: (item: Item, lang: Language) => CellValue,
      type?: WorkbookColumn['type'],
    ];

export interface Table<Item> {
  name: Bilingual;
  columns: readonly Column<Item>[];
  items: readonly Item[];
  fill?: (item: Item) => Argb | undefined;
}

/** A sheet of many thousand rows: what they hold is worked out as they are written. */
export function longSheetOf<Item extends object>(
  { name, columns, items, fill }: Table<Item>,
  lang: Language,
): SheetModel<Item> & Required<Pick<SheetModel<Item>, 'value'>> {
  const values = new Map(columns.map(([key, , , , value]) => [key, value]));
  return {
    name: name[lang],
    columns: columns.map(([key, tr, en, width, , type]) => ({ key, header: { tr, en }[lang], width, type })),
    rows: items,
    value(item, key) {
      const value = values.get(key);
      return value ? value(item, lang) : (item as Record<string, CellValue>)[key];
    },
    rowFill: (item) => fill?.(item),
  };
}

/** Its rows are finished, and may be followed by others. */
export function sheetOf<Item extends object>(table: Table<Item>, lang: Language): SheetModel {
  const { value, ...sheet } = longSheetOf(table, lang);
  return {
    ...sheet,
    rows: table.items.map((item) => Object.fromEntries(sheet.columns.map(({ key }) => [key, value(item, key)]))),
    rowFill: (_, index) => table.fill?.(table.items[index] as Item),
  };
}

/** Picks the text of the sheet's language: `const say = sayIn(lang); say('Kaynak', 'Weld')`. */
export const sayIn = (lang: Language) => (tr: string, en: string) => (lang === 'tr' ? tr : en);

/** The parts that say something, with a mark between them. */
export const joined = (by: string, ...parts: (string | false | undefined)[]): string =>
  parts.filter((part) => part && part.trim() !== '').join(by);
