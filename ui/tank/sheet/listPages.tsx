// The films of a tank and the measurements of its shape as tables that follow the sheet.
import type { ReactNode } from 'react';
import type { Language } from '#model/language.ts';
import { exactText } from '#model/rounding.ts';
import { joined } from '#model/sheetTable.ts';
import { evalTolerance, TOL_LABEL } from '#model/tank/checks/tolerances.ts';
import { type FilmRow, filmRows } from '#model/tank/dashboard/filmRows.ts';
import { filmPlace, filmReason } from '#model/tank/dashboard/filmTexts.ts';
import { citeLine } from '#model/tank/marks/clauses.ts';
import { MARK_KIND_LABEL } from '#model/tank/marks/markKind.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import { sourceLine } from '#model/tank/marks/markText.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { ruleSetLabel } from '#model/tank/record/ruleSetLabel.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { TankPaper } from '#model/tank/sheet/sheetLayout.ts';
import { refText } from '#model/weldlog/code/codeCitations.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { unhurried } from '#ui/page/unhurried.ts';
import { PaperPage, roomOf } from '#ui/print/PaperPage.tsx';
import { PaperTable } from '#ui/print/PaperTable.tsx';
import type { Pages } from '#ui/print/printPages.tsx';
import { type PaperColumn, tablePages } from '#ui/print/tablePages.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import styles from './listPages.module.css';
import { TEXTS } from './texts.ts';

/**
 * What each list hands to pagesOf. Cells carry no name of their column and belong to it by
 * position alone, so a column and its cell have to be added, moved or removed together.
 */
interface PaperList {
  title: string;
  columns: readonly PaperColumn[];
  rows: readonly (readonly string[])[];
  /** Below the last row. */
  foot: ReactNode;
}

/** Kept free for it, in mm. */
const FOOT = 11;
/** In pt. */
const TYPE = { A3: { films: 7.5, tol: 8 }, A2: { films: 9, tol: 9 } };

/** With its number of pages: those behind the sheet are counted through. */
export interface ListPages {
  /**
   * Known before any page is built, since each list has to be told how long the other one is.
   */
  count: number;
  /**
   * The pages of the whole print that lie ahead of this list and after it, its own not included.
   */
  pages(place: { before: number; behind: number }): Pages;
}

/**
 * Works in two steps: the rows are split here, which takes time, and the returned function then
 * builds the pages at once from the finished parts. So the caller can wait for all lists, add up
 * their counts and only then ask for pages.
 */
async function pagesOf({ title, columns, rows, foot }: PaperList, paper: TankPaper, type: number): Promise<ListPages> {
  const { width, height, firstHeight } = roomOf({ paper, landscape: true });
  // The foot is taken off both heights and so off each page, though only the last one shows it:
  // which page is the last is not known until the rows are split.
  const room = { width, height: height - FOOT, firstHeight: firstHeight - FOOT, type };
  const { table, pages } = await unhurried(tablePages(columns, rows, room));
  // The foot hangs on the page at count - 1, so a list without rows can show its note only if
  // tablePages still gives a page for it.
  const count = pages.length;
  return {
    count,
    pages: (place) =>
      pages.map((part, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: printed once
        <PaperPage key={at} {...{ title, at, count, ...place }}>
          <PaperTable table={table} rows={part} />
          {at === count - 1 && <div className={styles.foot}>{foot}</div>}
        </PaperPage>
      )),
  };
}

/**
 * One row for each entry of filmRows, in the order given there. The language is read once and
 * passed on, so that title and cells agree even though the pages are built later.
 */
export function FilmPage(model: TankRuleModel, project: WeldLogProject, paper: TankPaper): Promise<ListPages> {
  const text = textsNow(TEXTS).films;
  const language = currentLanguage();
  const list = {
    title: `${model.t.tag} — ${text.title} — ${ruleSetLabel(model.t, language)} · ${project.name}`,
    columns: [
      { head: text.seam },
      { head: text.filmId },
      { head: text.type, wraps: true },
      { head: text.pos, kind: 'number' },
      { head: text.status, wraps: true },
      { head: text.report },
      { head: text.date, kind: 'date' },
      { head: text.basis, wraps: true },
    ],
    rows: filmRows(model).map((row) => filmCells(row, language)),
    foot: text.note,
  } as const;
  return pagesOf(list, paper, TYPE[paper].films);
}

/**
 * The eight cells follow the order of the columns in FilmPage. A mark without a result leaves its
 * report number empty and hands formatDate no date.
 */
function filmCells(row: FilmRow, language: Language): string[] {
  const { code, filmId, kind, mark } = row;
  const { result, source, dismissInfo } = mark;
  return [
    code,
    filmId,
    `${MARK_KIND_LABEL[kind][language]} · ${filmReason(row, language)}`,
    filmPlace(row, language),
    joined(' — ', SPOT_LABEL[mark.status][language], dismissInfo?.reason),
    result?.reportNo ?? '',
    formatDate(result?.date, language),
    sourceLine(source, language),
  ];
}

/**
 * The type asks for an entry for each standard, so adding one to TankDefinition fails to compile
 * until its clause is named here.
 */
const BASIS: Readonly<Record<TankDefinition['standard'], string>> = {
  API650: 'API 650 (2025) 7.5',
  EN14015: 'EN 14015:2004 16.2 / 16.7',
  API620: 'API 620 (2013 Ek 3 2021) 6.5',
};

/**
 * Evaluates each measurement anew against the tank and its layout, so the verdict printed is not
 * read from the record. A tank without a list of tolerances is treated like one with an empty
 * list.
 */
export function TolPage({ t, layout }: TankRuleModel, project: WeldLogProject, paper: TankPaper): Promise<ListPages> {
  const text = textsNow(TEXTS).tolerances;
  const language = currentLanguage();
  const number = (value: number) => exactText(value, language);
  const rows = (t.tolerances ?? []).map((entry) => {
    // Limit, verdict, method and clause all come from this one result, so they can't disagree
    // within a row.
    const found = evalTolerance(t, layout, entry);
    const { limit, ok, how } = found;
    // Course and limit are compared with undefined because 0 is a value of its own: a limit of 0
    // prints as ±0, not as a dash. The verdict has three outcomes, and an undefined one prints the
    // info text instead of NOK. A kind without a label is printed as it stands.
    return [
      entry.kind ? (TOL_LABEL[entry.kind]?.[language] ?? entry.kind) : '',
      entry.course === undefined ? '—' : courseLabel(t, entry.course, language),
      number(entry.angle),
      number(entry.value),
      limit === undefined ? '—' : `±${number(limit)}`,
      ok === undefined ? text.info : ok ? 'OK' : 'NOK',
      how?.[language] ?? '',
      citeLine(found, language),
      joined(' · ', formatDate(entry.date, language), entry.by),
    ];
  });
  // With rows the foot is false, which React draws as nothing; the text appears only for an empty
  // list. The nine columns match the cells above by position.
  const list = {
    title: `${t.tag} — ${text.title} (${refText(BASIS[t.standard], language)}) · ${project.name}`,
    columns: [
      { head: text.check, wraps: true },
      { head: text.course },
      { head: text.angle, kind: 'number' },
      { head: text.deviation, kind: 'number' },
      { head: text.limit, kind: 'number' },
      { head: text.result },
      { head: text.method, wraps: true },
      { head: text.clause, wraps: true },
      { head: text.date, wraps: true },
    ],
    rows,
    foot: rows.length === 0 && text.none,
  } as const;
  return pagesOf(list, paper, TYPE[paper].tol);
}
