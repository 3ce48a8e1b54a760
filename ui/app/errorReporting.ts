// Failures of the page, as telemetry gets them.
import type { PageError } from '#bridge/telemetry.ts';
import { thrownText } from '#model/errText.ts';
import { fileName } from '#model/fileName.ts';
import { useStore } from '#ui/drawing/store.ts';

const MOST_REPORTS = 30; // of one page load
const IGNORE = [/ResizeObserver loop/i, /^Script error\.?$/i];

let calls = 0;
let installed = false;
let send: (report: PageError) => void = () => {}; // telemetry is off

/** Telemetry takes the reports from here on. */
export function sendReportsTo(receiver: (report: PageError) => void): void {
  send = receiver;
}

/** Reports what nobody caught. */
export function installErrorReporting(): void {
  if (installed) return;
  installed = true;
  addEventListener('error', (event) => {
    if (event instanceof ErrorEvent) reportError(event.error ?? event.message); // others tell of files that did not load
  });
  addEventListener('unhandledrejection', ({ reason }) => reportError(reason));
}

/** Never fails: a report must not cause the next one. */
export function reportError(error: unknown, extraStack = ''): void {
  if (++calls > MOST_REPORTS) return;
  try {
    const known = error instanceof Error;
    const message = thrownText(error);
    if (IGNORE.some((pattern) => pattern.test(known ? error.message : message))) return;
    const stack = [known ? error.stack : '', extraStack].filter(Boolean).join('\n--\n');
    send({ message, stack, view: currentView(), redact: redactList() });
  } catch {
    // There is nobody left to tell.
  }
}

export function currentView(): string {
  try {
    return String(useStore.getState().view);
  } catch {
    return '';
  }
}

/** The names of the open drawing. */
export function redactList(): string[] {
  try {
    const name = fileName(useStore.getState().filePath ?? '');
    return [name, name.replace(/\.[^.]*$/, '')].filter((part) => part.length >= 3);
  } catch {
    return [];
  }
}
