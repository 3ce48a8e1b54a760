// The log on paper: the basic columns, whatever the mode.
import { dayStamp } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { codeLabels } from '#model/weldlog/code/governingCode.ts';
import { columnLabel, columnsFor } from '#model/weldlog/columns/columns.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { STATUS_TONE } from '#model/weldlog/tones.ts';
import { unhurried } from '#ui/page/unhurried.ts';
import { PaperPage, roomOf } from '#ui/print/PaperPage.tsx';
import { PaperTable } from '#ui/print/PaperTable.tsx';
import type { Pages } from '#ui/print/printPages.tsx';
import type { PrintPrefs } from '#ui/print/printPrefs.ts';
import { tablePages } from '#ui/print/tablePages.ts';
import { textsNow } from '#ui/text/texts.ts';
import { entryText } from '../weld/weldEntry.ts';
import { TEXTS } from './texts.ts';

interface PrintedLog {
  project: WeldLogProject;
  /** All, or a part of them. */
  welds: readonly WeldRecord[];
  /** Keys of the columns that the user has hidden. */
  hidden: readonly string[];
  language: Language;
}

/** These texts may take several lines. */
const WORDS = ['welders', 'material', 'repair', 'status', 'note'];

export async function logPages({ project, welds, hidden, language }: PrintedLog, paper: PrintPrefs): Promise<Pages> {
  const context = makeCtx(project, language);
  const hasTanks = tanksOf(project).length > 1;
  const columns = columnsFor('basic').filter(({ key }) => !hidden.includes(key) && (key !== 'unit' || hasTanks));
  const statuses = welds.map(context.statusOf);
  const { table, pages } = await unhurried(
    (function* () {
      const texts: string[][] = [];
      for (const weld of welds) {
        texts.push(columns.map((column) => entryText(column, weld, context)));
        yield;
      }
      const heads = columns.map((column) => ({
        head: columnLabel(column, language, project.diameterUnit),
        kind: column.type,
        wraps: WORDS.includes(column.key),
      }));
      return yield* tablePages(heads, texts, roomOf(paper));
    })(),
  );
  const heading = {
    title: `${project.name} — Weld Log (${textsNow(TEXTS).paper[project.mode]})`,
    note: summaryOf(project, statuses, language),
  };
  return pages.map((rows, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: printed once
    <PaperPage key={at} {...heading} at={at} count={pages.length}>
      <PaperTable table={table} rows={rows} toneOf={(row) => STATUS_TONE[statuses[row] ?? 'ndtPending']} />
    </PaperPage>
  ));
}

/** A summary of the welds on the paper; a part of the log says so. */
function summaryOf(project: WeldLogProject, statuses: readonly WeldStatus[], language: Language): string {
  const text = textsNow(TEXTS);
  const count = (...wanted: WeldStatus[]) => statuses.filter((status) => wanted.includes(status)).length;
  const [shown, all] = [statuses.length, project.welds.length];
  return [
    codeLabels(project),
    project.client,
    formatDate(dayStamp(), language),
    shown === all ? `${text.paper.total} ${all}` : text.paper.part({ shown, all }),
    `${text.figures.repairs} ${count('repairRequired')}`,
    `${text.figures.pending} ${count('ndtPending', 'repairNdtPending')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
