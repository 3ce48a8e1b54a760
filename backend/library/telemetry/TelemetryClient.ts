// Counts this installation on the server once a day, and reports its errors. All of it is anonymous, and the user can
// switch it off.
import { renameSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import path from 'node:path';
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { readText } from '#backend/files/textFile.ts';
import { Turns } from '#backend/files/turns.ts';
import type { HeartbeatPayload, SendAttempt, TelemetryState } from '#bridge/telemetry.ts';
import { dayStamp } from '#model/days.ts';
import { toldError } from '#model/errText.ts';
import { isRecord, recordsOf, textOf } from '#model/read.ts';
import { trimmedUrl } from '../serverUrl.ts';
import { trustAsTheBrowserDoes } from '../systemCertificates.ts';
import { buildReport, type ErrorReport, enqueue, errorReport, QUEUE_MAX, type RawErrorReport } from './errorReport.ts';
import { type InstallRecord, newRecordId, nextOpening } from './installRecord.ts';
import { installSecret, storeInstallSecret } from './installSecret.ts';
import type { OwnCode } from './scrub.ts';

const TELEMETRY_TIMEOUT_MS = 10_000;
const MOST_DAYS = 31;
const [INSTALLS, ERROR_REPORTS] = ['installs', 'error_reports'];
const recordsPath = (collection: string) => `/api/collections/${collection}/records`;

export interface TelemetryDeps {
  /** The folder of its files. */
  dir: string;
  /** None: nothing is ever sent. */
  endpoint: string | null;
  info(): Promise<Pick<HeartbeatPayload, 'version' | 'os' | 'packaged' | 'locale'>>;
  isDemo(): Promise<boolean>;
  /** Names that must not leave the computer. */
  redact(): readonly string[];
  own: OwnCode;
  now?: () => Date;
}

export type SendResult = SendAttempt['result'] | 'skipped' | 'already';

export class TelemetryClient {
  readonly #deps: TelemetryDeps;
  readonly #jobs = new Turns<never, never>();
  #install: InstallRecord | null = null;
  #reports: ErrorReport[] = [];
  /** The day on which an error was last reported, by its fingerprint. */
  #sentDays: Record<string, string> = {};
  #version = '';
  #stopped = new AbortController();

  constructor(deps: TelemetryDeps) {
    this.#deps = deps;
  }

  #file = (name: string) => path.join(this.#deps.dir, name);
  #now = () => this.#deps.now?.() ?? new Date();

  /** The work on the files, one after the other. */
  #serial = <T>(job: () => Promise<T>): Promise<T> => this.#jobs.take('', job);

  /**
   * Fails when the record is there but can't be read. The user may have switched the reports off in it, so nothing is sent
   * in this run.
   */
  init(): Promise<void> {
    return this.#serial(async () => {
      const { values, damaged } = await readSettings(this.#file('install.json'));
      const { secret, ...kept } = values;
      if (typeof secret === 'string' && secret.length >= 32) await storeInstallSecret(this.#secretFile, secret);
      if (damaged && /"optOut":\s*true/.test(damaged.text)) kept.optOut = true;
      this.#version = (await this.#deps.info()).version;
      const install = nextOpening(kept, this.#now());
      if (install.optOut) await this.#dropReports();
      else await this.#readReports();
      this.#install = install;
      await this.#saveInstall();
    });
  }

  get #secretFile(): string {
    return this.#file('install.key');
  }

  #saveInstall = () => this.#install && writeSettings(this.#file('install.json'), this.#install, 2).catch(() => {});

  async #readReports(): Promise<void> {
    try {
      const stored: unknown = JSON.parse(await readText(this.#file('telemetry-queue.json')));
      if (!isRecord(stored)) return;
      this.#reports = recordsOf(stored.items).slice(-QUEUE_MAX).map(errorReport);
      const days = isRecord(stored.sentDays) ? Object.entries(stored.sentDays) : [];
      this.#sentDays = Object.fromEntries(days.map(([fingerprint, day]) => [fingerprint, textOf(day)]));
    } catch {
      // There are none, or nobody can read them any more.
    }
  }

  get #queue(): object {
    return { items: this.#reports, sentDays: this.#sentDays };
  }

  #saveReports = () => writeSettings(this.#file('telemetry-queue.json'), this.#queue, 2).catch(() => {});

  async #dropReports(): Promise<void> {
    this.#reports = [];
    this.#sentDays = {};
    await rm(this.#file('telemetry-queue.json'), { force: true }).catch(() => {});
  }

  /** The record, if reports may be made. */
  #active(): InstallRecord | null {
    return this.#install?.optOut ? null : this.#install;
  }

  async #payload(install: InstallRecord): Promise<HeartbeatPayload> {
    const now = this.#now();
    const { id, firstSeen, opens, activeDays = [] } = install;
    const { version, os, packaged, locale } = await this.#deps.info();
    return {
      installId: id,
      version,
      os,
      packaged,
      locale,
      firstSeen,
      lastSeen: now.toISOString(),
      opens,
      demo: await this.#deps.isDemo().catch(() => false),
      activeDays: [...new Set([...activeDays, dayStamp(now)])].sort().slice(-MOST_DAYS),
    };
  }

  /** Null without an answer. */
  async #post(path: string, method: 'POST' | 'PATCH', body: object): Promise<Response | null> {
    trustAsTheBrowserDoes();
    const signal = AbortSignal.any([this.#stopped.signal, AbortSignal.timeout(TELEMETRY_TIMEOUT_MS)]);
    const headers = { 'Content-Type': 'application/json' };
    const url = trimmedUrl(this.#deps.endpoint) + path;
    return fetch(url, { method, headers, body: JSON.stringify(body), signal }).catch(() => null);
  }

  /** Gets through once a day at most. */
  heartbeat(): Promise<SendResult> {
    return this.#serial(async () => {
      const install = this.#active();
      if (!install || this.#deps.endpoint === null) return 'skipped';
      const today = dayStamp(this.#now());
      if (install.lastHeartbeatDay === today) return 'already';
      const secret = await installSecret(this.#secretFile).catch(() => null);
      if (secret === null) return 'skipped';
      // A record whose word is lost can't be changed any more.
      if (secret.isNew && install.registered) Object.assign(install, { recordId: newRecordId(), registered: false });

      const payload = await this.#payload(install);
      const answer = await this.#register(install, { ...payload, secret: secret.value });
      install.lastAttempt = await attemptOf(answer, this.#now());
      if (install.lastAttempt.result === 'sent') {
        const { activeDays } = payload;
        Object.assign(install, { registered: true, lastHeartbeatDay: today, activeDays, lastHeartbeat: payload });
      }
      await this.#saveInstall();
      return install.lastAttempt.result;
    });
  }

  /** Makes the record on the server, or changes it. Where we are wrong about which, the server tells. */
  async #register({ recordId, registered }: InstallRecord, values: object): Promise<Response | null> {
    const make = () => this.#post(recordsPath(INSTALLS), 'POST', { id: recordId, ...values });
    const change = () => this.#post(`${recordsPath(INSTALLS)}/${recordId}`, 'PATCH', values);
    const [first, second, wrong] = registered ? [change, make, 404] : [make, change, 400];
    const answer = await first();
    return answer?.status === wrong ? second() : answer;
  }

  report(raw: RawErrorReport): Promise<void> {
    return this.#serial(async () => {
      if (!this.#take(raw)) return;
      await this.#saveReports();
    });
  }

  /** Reports in the last moment of the back end, which waits for nothing. */
  reportSync(raw: RawErrorReport): void {
    try {
      if (!this.#take(raw)) return;
      const file = this.#file('telemetry-queue.json');
      writeFileSync(`${file}.tmp`, JSON.stringify(this.#queue));
      renameSync(`${file}.tmp`, file);
    } catch {
      // There is nobody left to tell.
    }
  }

  #take(raw: RawErrorReport): boolean {
    const install = this.#active();
    if (!install) return false;
    const { redact, own } = this.#deps;
    const context = { installId: install.id, version: this.#version, now: this.#now(), names: redact(), own };
    this.#reports = enqueue(this.#reports, buildReport(raw, context));
    return true;
  }

  /** Sends the reports that wait, each kind of error once a day. It ends with the first one that can't be sent. */
  flush(): Promise<SendResult> {
    return this.#serial(async () => {
      if (!this.#active() || this.#deps.endpoint === null) return 'skipped';
      const today = dayStamp(this.#now());
      const isSent = (fingerprint: string) => this.#sentDays[fingerprint] === today;
      this.#sentDays = Object.fromEntries(Object.entries(this.#sentDays).filter(([, day]) => day === today));
      let result: SendResult = 'already';
      for (const report of [...this.#reports]) {
        if (isSent(report.fingerprint)) continue;
        const answer = await this.#post(recordsPath(ERROR_REPORTS), 'POST', report);
        await answer?.body?.cancel();
        const { ok = false, status = 0 } = answer ?? {};
        if (status === 0 || status === 404 || status === 429 || status >= 500) {
          result = status === 404 ? 'missing' : 'failed';
          break;
        }
        // What the server refuses it would refuse again.
        this.#reports = this.#reports.filter(({ fingerprint }) => fingerprint !== report.fingerprint);
        if (!ok) continue;
        this.#sentDays[report.fingerprint] = today;
        result = 'sent';
      }
      await this.#saveReports();
      return result;
    });
  }

  /** The day's heartbeat, then the errors. */
  async tick(): Promise<void> {
    await this.heartbeat().catch(() => {});
    await this.flush().catch(() => {});
  }

  setEnabled(on: boolean): Promise<void> {
    return this.#serial(async () => {
      const install = { ...this.#known(), optOut: !on };
      await writeSettings(this.#file('install.json'), install, 2); // else the next start would not know
      this.#install = install;
      if (!on) await this.#dropReports();
    });
  }

  markNoticeShown(): Promise<void> {
    return this.#serial(async () => {
      if (!this.#install || this.#install.noticeShown) return;
      this.#install.noticeShown = true;
      await this.#saveInstall();
    });
  }

  #known(): InstallRecord {
    if (!this.#install)
      throw toldError('Kullanım bilgisi ayarı okunamadı.', 'The usage report setting could not be read.');
    return this.#install;
  }

  state(): Promise<TelemetryState> {
    return this.#serial(async () => {
      const install = this.#known();
      const { optOut = false, noticeShown = false, lastHeartbeat, lastAttempt } = install;
      return {
        enabled: !optOut,
        noticeShown,
        sent: lastHeartbeat !== undefined,
        payload: lastHeartbeat ?? (await this.#payload(install)),
        pendingErrors: this.#reports.length,
        endpoint: this.#deps.endpoint !== null,
        ...(lastAttempt && { lastAttempt }),
      };
    });
  }

  /** Gives up what is being sent: the application wants to end. */
  stop(): void {
    this.#stopped.abort();
    this.#stopped = new AbortController();
  }
}

async function attemptOf(answer: Response | null, now: Date): Promise<SendAttempt> {
  const at = now.toISOString();
  if (!answer) return { at, result: 'failed', message: 'Sunucuya ulaşılamadı' };
  const { ok, status } = answer;
  const message = ok ? '' : reasonOf(await answer.json().catch(() => null));
  if (ok) await answer.body?.cancel();
  return { at, result: ok ? 'sent' : status === 404 ? 'missing' : 'failed', status, ...(message && { message }) };
}

/** What the server says against the record, and against each field. */
function reasonOf(body: unknown): string {
  const { message, data } = isRecord(body) ? body : {};
  const faults = Object.entries(isRecord(data) ? data : {}).map(([field, fault]) => {
    const said = textOf(isRecord(fault) && fault.message);
    return said && `${field}: ${said}`;
  });
  return [textOf(message), ...faults].filter(Boolean).join(' · ').slice(0, 300);
}
