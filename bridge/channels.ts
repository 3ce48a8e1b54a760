// The page's side of every channel. The global `bridge` is there when the page runs in the application's window.
import type { DemoState } from './demo.ts';
import type { LanStatus } from './lan.ts';
import type { Notifications } from './notifications.ts';
import type { Requests } from './requests.ts';

/** The values that the back end gives a page at its load. */
export interface Boot {
  demo: DemoState;
  /** Null when nobody can tell: then no records can be loaded either. */
  lan: LanStatus | null;
}

interface PageBridge {
  boot: Boot;
  request(channel: string, ...args: unknown[]): Promise<unknown>;
  on(channel: string, callback: (...payload: unknown[]) => void): () => void;
  pathForFile(file: File): string;
}
declare global {
  var bridge: PageBridge | undefined;
}

/** False in a plain browser: requests fail there and listeners hear nothing. */
export const hasBridge = () => globalThis.bridge !== undefined;

/** Bytes that are handed over have to stay as they are until the answer comes: large ones leave piece by piece. */
export function request<Name extends keyof Requests>(channel: Name) {
  return (...args: Parameters<Requests[Name]>) => {
    if (!globalThis.bridge) return Promise.reject(new Error('Trivane penceresi dışında bu işlem yapılamaz.'));
    return globalThis.bridge.request(channel, ...args) as Promise<Awaited<ReturnType<Requests[Name]>>>;
  };
}

/** Subscribes to a notification; the answer removes exactly this subscription. */
export function listener<Name extends keyof Notifications>(channel: Name) {
  return (callback: (...payload: Notifications[Name]) => void): (() => void) =>
    globalThis.bridge?.on(channel, callback as (...payload: unknown[]) => void) ?? (() => {});
}
