import { type ComponentProps, useState } from 'react';
import { type FormColumn, FormTable } from '#ui/kit/forms/FormTable.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { FieldEntry } from './FieldEntry.tsx';
import type { RecordField, TakeChange } from './recordField.ts';

type TableProps<Item> = Omit<ComponentProps<typeof FormTable<Item>>, 'columns' | 'rowKey' | 'rows' | 'onChange'>;

interface RecordRowsProps<Item> extends TableProps<Item> {
  records: readonly Item[];
  fields: readonly RecordField<Item>[];
  /** Their order is the user's. Without it, all keep their places while one is being edited. */
  ordered?: boolean;
  onChange(record: Item, ...change: Parameters<TakeChange<Item>>): boolean;
}

/** Small records in a table, each a row of its fields. */
export function RecordRows<Item extends { id: string }>(props: RecordRowsProps<Item>) {
  const { records, fields, ordered, onChange, ...rest } = props;
  const language = useLanguage();
  const [order, setOrder] = useState<readonly string[]>();
  const rows = order ? records.toSorted((a, b) => order.indexOf(a.id) - order.indexOf(b.id)) : records;
  const columns = fields.map((field, place): FormColumn<Item> => {
    const name = typeof field.label === 'function' ? undefined : field.label[language];
    return {
      key: String(place),
      label: field.head?.[language] ?? name ?? '',
      title: field.head && name,
      width: field.width ?? 100,
      names: field.names,
      cell: (record) =>
        field.shown?.(record) !== false && (
          <FieldEntry record={record} field={field} onChange={(...change) => onChange(record, ...change)} />
        ),
    };
  });
  return (
    <FormTable
      columns={columns}
      rows={rows}
      rowKey={({ id }) => id}
      least={1}
      onFocus={() => ordered || setOrder(rows.map(({ id }) => id))}
      onBlur={({ currentTarget, relatedTarget }) => currentTarget.contains(relatedTarget) || setOrder(undefined)}
      {...rest}
    />
  );
}
