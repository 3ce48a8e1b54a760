import { Plus, X } from 'lucide-react';
import { useMemo } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { type FormColumn, FormTable } from '#ui/kit/forms/FormTable.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useFormTerms } from '../fields/formTerms.ts';
import { pqrOf } from './pqrEdits.ts';
import type { PqrTest, TestName, TestRow } from './pqrTests.ts';
import { ResultSelect } from './ResultSelect.tsx';
import { TEXTS } from './texts.ts';

interface TestTableProps<Name extends TestName> {
  test: PqrTest<Name>;
  rows: readonly TestRow<Name>[];
}

/** The specimens of one test, a row each, with what follows from their readings. */
export function TestTable<Name extends TestName>({ test, rows }: TestTableProps<Name>) {
  const { edit } = useFormTerms();
  const language = useLanguage();
  const text = useTexts(TEXTS);
  const title = test.title[language];

  const { columns, tools } = useMemo(() => {
    /** An undo may have taken the row meanwhile. */
    const change = (id: string, member: string, value: string | null) =>
      edit(title, ({ pqr }) => {
        const row = pqr?.[test.name].find((one) => one.id === id);
        if (row) Object.assign(row, { [member]: value });
      });
    const remove = (id: string) =>
      edit(title, ({ pqr }) => {
        const place = pqr?.[test.name].findIndex((row) => row.id === id) ?? -1;
        if (place >= 0) pqr?.[test.name].splice(place, 1);
      });
    const columns = test.columns.map(({ member, figure, suggestions, width, ...column }): FormColumn<TestRow<Name>> => {
      const label = column.label[language];
      const cell = (row: TestRow<Name>, index: number) =>
        member ? (
          <CommitInput
            aria-label={`${label} ${index + 1}`}
            value={String(row[member] ?? '')}
            suggestions={suggestions}
            onCommit={(value) => change(row.id, member, value)}
          />
        ) : (
          figure?.(row)
        );
      return { key: label, label, width, computed: figure !== undefined, cell };
    });
    columns.push({
      key: 'result',
      label: text.result,
      width: 130,
      cell: ({ id, result }, index) => (
        <ResultSelect
          bare
          aria-label={`${text.result} ${index + 1}`}
          value={result}
          onChange={(next) => change(id, 'result', next)}
        />
      ),
    });
    const tools = ({ id }: TestRow<Name>, index: number) => (
      <Btn
        icon={X}
        label={`${text.delete} ${index + 1}`}
        size={24}
        {...tooltip(text.delete)}
        onClick={() => remove(id)}
      />
    );
    return { columns, tools };
  }, [test, title, language, text, edit]);

  const add = () => edit(title, (doc) => void (pqrOf(doc)[test.name] as TestRow<Name>[]).push(test.make()));
  return (
    <FormTable
      label={title}
      columns={columns}
      rows={rows}
      rowKey={({ id }) => id}
      tools={tools}
      add={
        <Button kind="quiet" size={24} icon={Plus} onClick={add}>
          {text.addRow}
        </Button>
      }
    />
  );
}
