/*
 * Keeps a list of calculated welds, shows it with totals and saves it as a workbook. Adding turns
 * the current estimate into a row of its own, so later edits to the entries do not alter the rows
 * already kept. The list lives in component state and is written to page storage on every addition
 * or removal, while the name being typed belongs to the shared tool state. Export and table both
 * work from the same rows.
 */
import { FileSpreadsheet, Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { ConsumablesToolState, Estimate } from '#model/calc/consumables/estimate.ts';
import { type ConsumablesListRow, newRow, readRows, totalsOf } from '#model/calc/consumables/listRow.ts';
import { consumablesSheets } from '#model/calc/consumables/workbook.ts';
import { dayStamp } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { fx, typedText } from '#model/rounding.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';
import type { TakeChange } from '#ui/records/fields/recordField.ts';
import { withReason } from '#ui/text/failure.ts';
import { currentLanguage, useLanguage } from '#ui/text/language.ts';
import { textsNow, useTexts } from '#ui/text/texts.ts';
import { saveXlsx } from '#ui/workbook/xlsx.ts';
import { ToolResult } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import { TEXTS } from './texts.ts';

/**
 * Separate from the key of the entries, so that the list and the current calculation are stored
 * independently.
 */
const LIST_KEY = 'vnl.tools.consumables.list';

interface WeldListProps {
  state: ConsumablesToolState;
  change: TakeChange<ConsumablesToolState>;
  now: Estimate;
}

/** The saved calculations of a project, and their sum. */
export function WeldList({ state, change, now }: WeldListProps) {
  const text = useTexts(TEXTS).list;
  const { rowName } = useTexts(TEXTS).word;
  const language = useLanguage();
  // Passed as a function so that storage is read for the first render and not again on each later
  // one. From then on the component state leads and storage follows.
  const [rows, setRows] = useState(() => readRows(readStored(LIST_KEY)));
  const { section, result, length } = now;

  // The single way to change the list. It takes the complete next list, not a difference, and sets
  // display and storage together; calling setRows alone would lose the change on the next load.
  function keep(next: ConsumablesListRow[]) {
    setRows(next);
    writeStored(LIST_KEY, next);
  }
  function add() {
    // The button is disabled without a result, but Enter in the name field calls this too, so the
    // check is needed here as well.
    if (!section || !result) return;
    // A name of blanks alone is trimmed to nothing and replaced by one made from the joint and
    // length.
    const label = state.label.trim() || nameOf(state, length, language);
    const row = newRow({ label, process: state.proc, joint: state.joint, length, section, result }, language);
    keep([...rows, row]);
    // Empties the name so that the next weld does not inherit it.
    change({ label: '' });
  }
  return (
    <ToolResult
      title={text.title}
      actions={
        <>
          <Input
            size={28}
            aria-label={rowName}
            placeholder={rowName}
            value={state.label}
            onChange={(event) => change({ label: event.target.value })}
            onKeyDown={({ key }) => key === 'Enter' && add()}
          />
          <Button size={28} kind="primary" icon={Plus} disabled={!result} onClick={add}>
            {text.add}
          </Button>
          <Button size={28} icon={FileSpreadsheet} onClick={() => saveList(rows, state)}>
            {text.save}
          </Button>
        </>
      }
    >
      {rows.length === 0 ? (
        <p>{text.none}</p>
      ) : (
        <Rows rows={rows} currency={state.currency} onRemove={(id) => keep(rows.filter((row) => row.id !== id))} />
      )}
    </ToolResult>
  );
}

/** "V 12 mm — NPS 6 ×20"; a fillet has no thickness, but a leg or a throat. */
function nameOf(state: ConsumablesToolState, length: number, language: Language): string {
  const { joint, t, leg, u, lenMode, nps, pipeCount } = state;
  // Modes other than pipe and tank are not in the lookup and fall through to the length. A V joint
  // with t 12 in mm and a length of 8.5 becomes “V 12 mm — 8.5 m”, give or take the decimals and
  // the decimal sign of the language.
  const where = { pipe: `NPS ${nps} ×${pipeCount}`, tank: 'Tank' }[lenMode] ?? `${fx(length, 2, language)} m`;
  return `${joint} ${typedText(joint === 'fillet' ? leg : t, language)} ${u} — ${where}`;
}

/**
 * Runs on a click, outside rendering, where hooks cannot be used; hence the texts and the language
 * are asked for directly.
 */
async function saveList(rows: readonly ConsumablesListRow[], state: ConsumablesToolState): Promise<void> {
  const { file, failed } = textsNow(TEXTS).list;
  try {
    // Building the sheets happens inside the try as well, so a failure there is reported in the
    // same toast as a failed save.
    await saveXlsx({ sheets: consumablesSheets(rows, state, dayStamp(), currentLanguage()) }, file);
  } catch (error) {
    showToast(withReason(failed, error), true);
  }
}

interface RowsProps {
  rows: readonly ConsumablesListRow[];
  currency: string;
  onRemove(id: string): void;
}

function Rows({ rows, currency, onRemove }: RowsProps) {
  const { word, list } = useTexts(TEXTS);
  const language = useLanguage();
  const number = (value: number, digits: number) => fx(value, digits, language);
  const total = totalsOf(rows);
  // Makes a column whose name is a member of the row and of the totals alike, so cell and foot use
  // the same digits. Columns written out without it, such as the area, have no total.
  const sum = (name: keyof typeof total, label: string, digits: number) => ({
    label,
    number: true,
    // A missing figure is passed on as NaN rather than 0, so that it is not taken for a real zero.
    // The foot treats a cost total of 0 the same way.
    cell: (row: ConsumablesListRow) => number(row[name] ?? Number.NaN, digits),
    foot: number(name === 'cost' ? total.cost || Number.NaN : total[name], digits),
  });
  return (
    <ToolTable
      label={list.title}
      rows={rows}
      rowKey={({ id }) => id}
      columns={[
        {
          label: word.rowName,
          names: true,
          minWidth: 176,
          foot: word.total,
          cell: ({ label, joint }) => (
            <>
              {label}
              <small>{joint}</small>
            </>
          ),
        },
        { label: word.process, cell: ({ process }) => process },
        { label: 'mm²', number: true, cell: ({ area }) => number(area, 1) },
        sum('length', 'm', 2),
        sum('deposit', `${word.deposit} kg`, 2),
        sum('filler', `${word.filler} kg`, 2),
        { label: word.unitCount, number: true, cell: ({ unitCount }) => unitCount },
        sum('gasM3', list.gas, 2),
        sum('manHours', word.manHours, 1),
        sum('cost', currency, 0),
        {
          label: '',
          cell: ({ id }) => <Btn icon={Trash2} label={list.remove} size={24} onClick={() => onRemove(id)} />,
        },
      ]}
    />
  );
}
