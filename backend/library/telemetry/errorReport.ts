// One error as it is reported: without anything personal, and counted instead of repeated.
import { createHash } from 'node:crypto';
import { thrownText } from '#model/errText.ts';
import { textOf } from '#model/read.ts';
import { choice, closedRecord, numberOr, type RecordOf, text } from '#model/record.ts';
import { type OwnCode, scrubText } from './scrub.ts';

export const errorReport = closedRecord({
  installId: text,
  version: text,
  /** The back end, or the page. */
  process: choice(['main', 'renderer'], 'renderer'),
  message: text,
  stack: text,
  view: text,
  count: numberOr(1),
  fingerprint: text,
  firstAt: text,
  lastAt: text,
});
export interface ErrorReport extends RecordOf<typeof errorReport> {}

export interface RawErrorReport {
  process: ErrorReport['process'];
  message?: unknown;
  stack?: unknown;
  view?: unknown;
  redact?: unknown;
}

/** In bytes; the server takes no more. */
const [MESSAGE_MAX, STACK_MAX_BYTES] = [500, 4096];
const VIEW_MAX = 60;
export const QUEUE_MAX = 50;

const bytesOf = (value: string): number => Buffer.byteLength(value);

/** At most so many bytes, with a sign that something is missing. */
export function cutBytes(value: string, max: number): string {
  if (bytesOf(value) <= max) return value;
  let cut = value.slice(0, max);
  while (bytesOf(cut) > max - 3) cut = cut.slice(0, -16);
  return `${cut.toWellFormed()}…`;
}

const FRAME = /^\s*at /;

/** The same for errors that differ only in numbers, in lines or in the build of the page. */
export function fingerprintOf(message: string, stack: string): string {
  const frames = stack.split('\n').filter((line) => FRAME.test(line));
  const places = frames.slice(0, 3).map((frame) =>
    frame
      .trim()
      .replace(/(?::\d+)+(?=\)?$)/, '')
      .replace(/-[\w-]{8}(?=\.js)/g, ''),
  );
  const whole = [message.replace(/\d+/g, '#').trim(), ...places].join('\n');
  return createHash('sha256').update(whole).digest('hex').slice(0, 16);
}

export interface ReportContext {
  installId: string;
  version: string;
  now: Date;
  names: readonly string[];
  own: OwnCode;
}

export function buildReport(raw: RawErrorReport, { installId, version, now, names, own }: ReportContext): ErrorReport {
  const hidden = [...names, ...(Array.isArray(raw.redact) ? raw.redact.map(textOf) : [])];
  const scrubbed = (value: unknown) => scrubText(textOf(value), hidden, own);
  const said = scrubbed(textOf(raw.message).trim() || 'Bilinmeyen hata');
  const message = cutBytes(said.replace(/\s+/g, ' ').trim(), MESSAGE_MAX);
  const stack = cutBytes(scrubbed(raw.stack), STACK_MAX_BYTES);
  const at = now.toISOString();
  return {
    installId,
    version,
    process: raw.process,
    message,
    stack,
    view: scrubbed(raw.view).slice(0, VIEW_MAX),
    count: 1,
    fingerprint: fingerprintOf(message, stack),
    firstAt: at,
    lastAt: at,
  };
}

/** The reports with this one, which counts towards an equal one. The oldest make room. */
export function enqueue(reports: readonly ErrorReport[], report: ErrorReport): ErrorReport[] {
  const known = reports.find(({ fingerprint }) => fingerprint === report.fingerprint);
  if (!known) return [...reports, report].slice(-QUEUE_MAX);
  const { lastAt, version, view } = report;
  const counted = { ...known, count: known.count + report.count, lastAt, version, view: view || known.view };
  return reports.map((one) => (one === known ? counted : one));
}

/** What can be said of whatever was thrown. */
export const errParts = (thrown: unknown): Pick<RawErrorReport, 'message' | 'stack'> => ({
  message: thrownText(thrown),
  stack: thrown instanceof Error ? thrown.stack : '',
});
