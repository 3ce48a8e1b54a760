/*
 * Lists in one table what an import passes over or remarks on, and offers the same findings as a
 * report for the clipboard or a saved file. Skipped rows and repeated keys come from the plan,
 * remarks come in as a prop, and the three kinds go through one row builder in a fixed order. The
 * caps on lines touch the table only; the report is built from the uncut plan.
 */
import { Copy, Download } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { api } from '#bridge/api.ts';
import { type ImportPlan, type ImportRemark, rowRanges, type SkippedRow } from '#model/import/plan.ts';
import { LEVELS, planReport, REASONS } from '#model/import/planReport.ts';
import { told } from '#ui/feedback/told.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import type { Tone } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { baseName } from '../importFile.ts';
import styles from './lists.module.css';
import { rowsText } from './shownText.ts';
import { PREVIEW_TEXTS } from './texts.ts';

/**
 * MAX_ROWS caps skipped lines and remarks separately, so with 50 groups of repeated keys the table
 * can reach 200 + 200 + 50 lines. NAMED limits the rows or keys written out within a line: five of
 * them show as four and an ellipsis.
 */
const [MAX_ROWS, GROUPS, NAMED] = [200, 50, 4];
const SAID = 1600; // ms

/**
 * Keyed by LEVELS, so a level added there doesn't compile until it has a tone here.
 */
const TONES: Readonly<Record<keyof typeof LEVELS, Tone>> = {
  skipped: 'off',
  error: 'bad',
  warning: 'wait',
  repeat: 'off',
};

interface ProblemListProps {
  plan: ImportPlan<unknown>;
  /**
   * The table shows these, while plan.issues is only counted here and handed on with the plan to
   * the report.
   */
  remarks: readonly ImportRemark[];
  fileName: string;
}

/** What of the file is left out, and why; the report has all of it. */
export function ProblemList({ plan, remarks, fileName }: ProblemListProps) {
  const text = useTexts(PREVIEW_TEXTS);
  const language = useLanguage();
  const [isCopied, setCopied] = useState(false);
  // Takes the “copied” label back after SAID. The cleanup stops the timer if the component goes
  // away first. Copying again while the label still shows leaves the state true, so the running
  // timer isn't restarted.
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), SAID);
    return () => clearTimeout(timer);
  }, [isCopied]);
  const { skipped, issues, duplicates } = plan;
  const isReported = skipped.length + issues.length > 0;

  const copy = () =>
    navigator.clipboard.writeText(planReport(plan, language)).then(
      () => setCopied(true),
      () => {}, // the button goes on offering it
    );
  const save = () => {
    // The byte order mark in front lets spreadsheet programs recognise the text as UTF-8, which
    // the Turkish letters need.
    const data = new TextEncoder().encode(`\ufeff${planReport(plan, language)}`);
    // A base name of “list” gives “list-dogrulama.tsv”; an empty one falls back to
    // “ice-aktarma-dogrulama.tsv”.
    const defaultName = `${baseName(fileName) || 'ice-aktarma'}-dogrulama.tsv`;
    return told(() => api.saveExport({ data, defaultName, ext: 'tsv' }), text.saved, text.notSaved);
  };
  // Titles, sums and the like have one line together.
  const left = Map.groupBy(skipped, ({ reason, rowNo }) => (reason === 'noRecord' ? reason : rowNo));
  // The level picks both the colour and the word of the chip, so the two can't disagree.
  const line = (key: string, rows: string, level: keyof typeof TONES, message: ReactNode) => (
    <tr key={key}>
      <td className={styles.rows}>{rows}</td>
      <td>
        <Chip tone={TONES[level]}>{LEVELS[level][language]}</Chip>
      </td>
      <td>{message}</td>
    </tr>
  );
  return (
    <>
      <div className={styles.report}>
        <span className={styles.quiet}>{text.rowsNote}</span>
        <Button size={28} icon={Copy} disabled={!isReported && duplicates.length === 0} onClick={copy}>
          {isCopied ? text.copied : text.copy}
        </Button>
        <JobButton size={28} icon={Download} disabled={!isReported} job={save}>
          {text.save}
        </JobButton>
      </div>
      <table className={styles.list}>
        <thead>
          <tr>
            <th scope="col">{text.row}</th>
            <th scope="col">{text.level}</th>
            <th scope="col">{text.message}</th>
          </tr>
        </thead>
        <tbody>
          {[...left.values()].slice(0, MAX_ROWS).map((rows) => {
            // Grouping makes no empty group, so there is a first entry, and it speaks for the
            // group: its row number goes into the React key and its reason into the message.
            const [{ rowNo, reason }] = rows as [SkippedRow];
            // Entries without a key add nothing. Keys A and B of one row give “A”, “B”: and then
            // the reason; with no keys the reason stands alone.
            const keys = rows.flatMap(({ key }) => (key ? `“${key}”` : []));
            const message = (keys.length > 0 ? `${rowsText(keys, NAMED)}: ` : '') + REASONS[reason][language];
            return line(
              `skipped ${rowNo}`,
              rowsText(rowRanges(rows.map((row) => row.rowNo)), NAMED),
              'skipped',
              message,
            );
          })}
          {remarks.slice(0, MAX_ROWS).map(({ rows, column, value, error, level }, at) =>
            line(
              `issue ${at}`,
              rowsText(rowRanges(rows), NAMED),
              level,
              <>
                {column && <b>{column}</b>}
                {value && ` = “${value}”`}
                {column && ': '}
                {error[language]}
                {level === 'error' && text.cellSkipped}
              </>,
            ),
          )}
          {duplicates
            .slice(0, GROUPS)
            .map(({ key, rows }) =>
              line(`group ${key}`, rowsText(rows, NAMED), 'repeat', text.onRows({ key, count: rows.length })),
            )}
          {!isReported && duplicates.length === 0 && (
            <tr>
              <td colSpan={3}>{text.noIssues}</td>
            </tr>
          )}
        </tbody>
      </table>
    </>
  );
}
