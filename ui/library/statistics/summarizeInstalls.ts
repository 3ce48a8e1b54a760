// What the installations have told of themselves, counted.
import { addDays, dayStamp, isDay } from '#model/days.ts';
import { type Stored, textOf } from '#model/read.ts';
import { compareVersions } from '#model/versions.ts';

export interface Bucket {
  /** "—" stands for a missing value. */
  key: string;
  count: number;
  /** A version before the latest one. */
  outdated?: boolean;
}

export interface InstallSummary {
  total: number;
  /** In use within so many days. */
  active7: number;
  active30: number;
  latestVersion: string;
  /** The latest comes first. */
  versions: Bucket[];
  installed: number;
  portable: number;
  os: Bucket[];
  demo: number;
  /** One for each of the last 30 days, today last. */
  daily: Bucket[];
}

const DAY = 86_400_000; // ms
const DAYS = 30;

/** The most frequent value comes first. */
export function bucketize(values: readonly string[]): Bucket[] {
  const counts = new Map<string, number>();
  for (const value of values) counts.set(value || '—', (counts.get(value || '—') ?? 0) + 1);
  return [...counts]
    .map(([key, count]) => ({ key, count }))
    .sort((a, b) => b.count - a.count || (a.key < b.key ? -1 : 1));
}

/** "win32 10.0.22631 x64" is "Windows 11 x64"; whatever is not known stays. */
export function osLabel(os: string): string {
  const [, major, minor, build, rest = ''] = /^win32\s+(\d+)\.(\d+)\.(\d+)(?:\s+(\S.*))?$/.exec(os.trim()) ?? [];
  if (major === undefined) return os;
  const version = major === '10' ? (Number(build) >= 22000 ? '11' : '10') : `${major}.${minor}`;
  return `Windows ${version} ${rest}`.trim();
}

const timeOf = (value: unknown): number => Date.parse(textOf(value));

export function summarizeInstalls(rows: readonly Stored[], now = new Date(), appVersion = '0.0.0'): InstallSummary {
  const within = (days: number) => rows.filter((row) => now.getTime() - timeOf(row.lastSeen) <= days * DAY).length;
  const versions = rows.map(({ version }) => textOf(version));
  const latestVersion = versions.reduce(
    (latest, version) => (version && compareVersions(version, latest) > 0 ? version : latest),
    appVersion,
  );
  const today = dayStamp(now);
  const daily = new Map(Array.from({ length: DAYS }, (_, i) => [addDays(today, i + 1 - DAYS), 0]));
  for (const row of rows) for (const day of daysOf(row)) if (daily.has(day)) daily.set(day, (daily.get(day) ?? 0) + 1);
  const installed = rows.filter(({ packaged }) => packaged === true).length;
  const versionOf = ({ key }: Bucket) => (key === '—' ? '0' : key);
  return {
    total: rows.length,
    active7: within(7),
    active30: within(30),
    latestVersion,
    versions: bucketize(versions)
      .map((bucket) => ({
        ...bucket,
        outdated: bucket.key !== '—' && compareVersions(bucket.key, latestVersion) < 0,
      }))
      .sort((a, b) => compareVersions(versionOf(b), versionOf(a))),
    installed,
    portable: rows.length - installed,
    os: bucketize(rows.map(({ os }) => osLabel(textOf(os)))),
    demo: rows.filter(({ demo }) => demo === true).length,
    daily: [...daily].map(([key, count]) => ({ key, count })),
  };
}

/** The days on which it was in use; early versions told only the last one. */
function daysOf({ activeDays, lastSeen }: Stored): Set<string> {
  const told = Array.isArray(activeDays) ? activeDays.map(textOf).filter(isDay) : [];
  const last = timeOf(lastSeen);
  return new Set(told.length > 0 || Number.isNaN(last) ? told : [dayStamp(new Date(last))]);
}
