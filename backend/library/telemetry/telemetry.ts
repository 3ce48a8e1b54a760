// The anonymous reports of one run: what is sent when, and which failures are reported at all.
import os from 'node:os';
import path from 'node:path';
import { readText } from '#backend/files/textFile.ts';
import { DEFAULT_SERVER_URL } from '#bridge/library.ts';
import type { Handlers } from '#bridge/requests.ts';
import type { TelemetryRequests } from '#bridge/telemetry.ts';
import { isRecord } from '#model/read.ts';
import { errParts } from './errorReport.ts';
import { TelemetryClient, type TelemetryDeps } from './TelemetryClient.ts';

/** In ms. */
const [FIRST_TICK, TICK] = [8000, 3 * 3600 * 1000];
const [AFTER_ERROR, AFTER_CRASH] = [15_000, 3000];
/** The most errors of one run. A page that fails in a loop fills neither the disk nor the server. */
const MOST_PAGE_ERRORS = 30;

export interface TelemetryOptions extends Pick<TelemetryDeps, 'dir' | 'own'> {
  version(): Promise<string>;
  /** A program in development reports nothing. */
  packaged: boolean;
  /** The user's name in the library. */
  userName(): Promise<string>;
}

/** Never the library server that the user has chosen: it belongs to somebody else. */
export function endpoint(packaged: boolean, env = process.env): string | null {
  if (env.TRIVANE_TELEMETRY === '0') return null;
  return env.TRIVANE_TELEMETRY_URL || (packaged ? DEFAULT_SERVER_URL : null);
}

const orEmpty = (ask: () => string): string => {
  try {
    return ask();
  } catch {
    return '';
  }
};

/** "win32 10.0.22631 x64". What follows the numbers may be a firm's own name for its system. */
const systemText = () => [process.platform, /^[\d.]*\d/.exec(os.release())?.[0] ?? '', process.arch].join(' ');

async function isDemo(dir: string): Promise<boolean> {
  const state: unknown = JSON.parse(await readText(path.join(dir, 'demo.json')));
  return isRecord(state) && state.active === true;
}

export class Telemetry {
  readonly client: TelemetryClient;
  readonly #options: TelemetryOptions;
  /** Names that no report may hold. */
  readonly #names = [orEmpty(() => os.userInfo().username), orEmpty(os.hostname)];
  #pageErrors = 0;
  #flush: NodeJS.Timeout | undefined;

  constructor(options: TelemetryOptions) {
    const { dir, own, packaged } = options;
    this.#options = options;
    this.client = new TelemetryClient({
      dir,
      own,
      endpoint: endpoint(packaged),
      info: async () => ({
        version: await options.version(),
        os: systemText(),
        packaged: !process.env.PORTABLE_EXECUTABLE_DIR,
        locale: orEmpty(() => new Intl.Locale(Intl.DateTimeFormat().resolvedOptions().locale).toString()),
      }),
      isDemo: () => isDemo(dir),
      redact: () => this.#names,
    });
  }

  /** Returns at once: nothing waits for the reports. */
  start(): void {
    process.on('uncaughtExceptionMonitor', (error) =>
      this.client.reportSync({ process: 'main', view: 'main', ...errParts(error) }),
    );
    process.on('unhandledRejection', (reason) => {
      console.error('[main] işlenmemiş söz reddi', reason);
      this.#reportMainError(reason);
    });
    void this.#begin().catch((error) => console.error('[telemetry] başlatma', error));
  }

  async #begin(): Promise<void> {
    this.#names.push(await this.#options.userName().catch(() => ''));
    await this.client.init();
    setTimeout(() => void this.client.tick(), FIRST_TICK).unref();
    setInterval(() => void this.client.tick(), TICK).unref();
  }

  #reportMainError(thrown: unknown, view = 'main'): void {
    void this.client.report({ process: 'main', view, ...errParts(thrown) }).catch(() => {});
    this.#scheduleFlush();
  }

  #scheduleFlush(delay = AFTER_ERROR): void {
    clearTimeout(this.#flush);
    this.#flush = setTimeout(() => void this.client.flush().catch(() => {}), delay).unref();
  }

  /** The page's process has ended. Whoever ends it on purpose kills it. */
  pageEnded({ reason, code }: { reason: string; code: number }): void {
    if (['clean-exit', 'killed'].includes(reason) || [15, 143].includes(code)) return;
    const message = `Renderer süreci kapandı: ${reason} (${code})`;
    void this.client.report({ process: 'renderer', message, view: 'render-process-gone' }).catch(() => {});
    this.#scheduleFlush(AFTER_CRASH);
  }

  readonly handlers: Handlers<TelemetryRequests> = {
    'telemetry:error': async (error) => {
      if (!isRecord(error) || ++this.#pageErrors > MOST_PAGE_ERRORS) return;
      const { message, stack, view, redact } = error;
      await this.client.report({ process: 'renderer', message, stack, view, redact });
      this.#scheduleFlush();
    },
    'telemetry:state': () => this.client.state(),
    'telemetry:setEnabled': async (on) => {
      await this.client.setEnabled(on !== false);
      if (on !== false) void this.client.tick();
      return this.client.state();
    },
    'telemetry:noticeShown': () => this.client.markNoticeShown(),
  };
}
