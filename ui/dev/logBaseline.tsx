// For measurements of the weld log's table: its baseline is a bare table of the same texts, which knows nothing of welds.
import { useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { fold } from '#model/search.ts';
import { columnsFor } from '#model/weldlog/columns/columns.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { entryText } from '#ui/weldlog/weld/weldEntry.ts';
import { costs } from './costs.ts';

interface Row {
  key: string;
  texts: readonly string[];
  /** What the search looks into. */
  all: string;
}

let search = (_: string) => {};

function Bare({ rows }: { rows: readonly Row[] }) {
  const [log, setLog] = useState(rows);
  const [typed, setTyped] = useState('');
  search = setTyped;
  const shown = useMemo(() => (typed ? log.filter(({ all }) => all.includes(typed)) : log), [log, typed]);
  const columns = useMemo(
    () =>
      columnsFor('full').map(({ key, label, width }, place) => ({
        ...{ key: String(place), label: label.tr, width: width * 7 + 16, text: (row: Row) => row.texts[place] ?? '' },
        entry: {},
        ...(key === 'weldNo' && { kind: 'name' as const, pinned: 'left' as const }),
      })),
    [],
  );
  const edit = (row: Row, column: string, text: string) =>
    setLog(log.map((one) => (one === row ? { ...row, texts: row.texts.with(Number(column), text) } : one)));
  return (
    <DataTable
      label="Bare"
      rows={shown}
      rowKey={({ key }) => key}
      columns={columns}
      onEdit={edit}
      style={{ position: 'fixed', inset: '290px 14px 44px', zIndex: 100 }}
    />
  );
}

/** Until what has been done is drawn, in ms. */
export function drawn(work: () => void): Promise<number> {
  const begin = performance.now();
  work();
  return new Promise((resolve) => {
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve(performance.now() - begin);
      port2.postMessage(0);
    });
  });
}

function rowsOf(project: WeldLogProject): Row[] {
  const context = makeCtx(project, 'tr');
  return project.welds.map((weld) => {
    const texts = columnsFor('full').map((column) => entryText(column, weld, context));
    const { weldNo, line, spool, wps, welders, material, note } = weld;
    return { key: weld.id, texts, all: fold([weldNo, line, spool, wps, welders, material, note].join(' ')) };
  });
}

/** Shows the bare table over the page, and answers how long that took and how it is taken away. */
export async function showBareLog(project: WeldLogProject) {
  const rows = rowsOf(project);
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const ms = await drawn(() => flushSync(() => root.render(<Bare rows={rows} />)));
  return {
    ms,
    search: (typed: string) => drawn(() => flushSync(() => search(fold(typed)))),
    remove() {
      root.unmount();
      place.remove();
    },
  };
}

export const showLog = () => drawn(() => flushSync(() => useWeldLog.getState().setView('log')));
export const searchLog = (typed: string) =>
  drawn(() => flushSync(() => useWeldLog.getState().setFilter(typed ? { search: typed } : {})));

/** What it costs the page to take what is being written into a cell. A true key comes at any moment of a frame. */
export const enter = () =>
  costs([
    () => {
      const key = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
      flushSync(() => document.activeElement?.dispatchEvent(key));
    },
  ]);
