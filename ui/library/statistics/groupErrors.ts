// The errors that installations have reported, each kind once.
import { isFiniteNumber, type Stored, textOf } from '#model/read.ts';
import { compareVersions } from '#model/versions.ts';

export interface ErrorGroup {
  fingerprint: string;
  /** The message of the latest report, like its screen and its stack. */
  message: string;
  view: string;
  stack: string;
  process: string;
  /** The latest comes first. */
  versions: string[];
  count: number;
  /** How many installations it has met. */
  installs: number;
  lastAt: string;
}

/** The most frequent comes first. */
export function groupErrors(rows: readonly Stored[]): ErrorGroup[] {
  const kinds = Map.groupBy(rows, ({ fingerprint, message }) => textOf(fingerprint) || textOf(message));
  const groups = [...kinds].map(([fingerprint, reports]): ErrorGroup => {
    const latest = reports.reduce((last, report) => (textOf(report.lastAt) > textOf(last.lastAt) ? report : last));
    const versions = new Set(reports.map(({ version }) => textOf(version)).filter(Boolean));
    return {
      fingerprint,
      message: textOf(latest.message),
      view: textOf(latest.view),
      stack: textOf(latest.stack),
      process: textOf(reports[0]?.process),
      versions: [...versions].sort((a, b) => compareVersions(b, a)),
      count: reports.reduce((sum, { count }) => sum + (isFiniteNumber(count) && count >= 1 ? count : 1), 0),
      installs: new Set(reports.map(({ installId }) => textOf(installId))).size,
      lastAt: textOf(latest.lastAt),
    };
  });
  return groups.sort((a, b) => b.count - a.count || (a.lastAt > b.lastAt ? -1 : 1));
}
