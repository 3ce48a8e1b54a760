// The back end's side of the LAN as a test wants it: screens of a network are tried without one. `testStatus` makes the
// states of it.
import type { LanNotifications, LanRequests, RemoteChange } from '#bridge/lan.ts';
import type { LanAdminRequests } from '#bridge/lanAdmin.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { drive } from './driver.ts';
import { until } from './until.ts';

type Requests = LanRequests & LanAdminRequests;
type Call = [channel: string, ...args: unknown[]];

/** From now on every request of the LAN is only noted, and answered as told here, else by nothing. */
export async function standInLan({ js }: Pick<Awaited<ReturnType<typeof drive>>, 'js'>) {
  await until(() => js('useLan.getState().peers !== null')); // the page has asked how the real one stands
  await js('api.lan.locks()');
  await js(`(() => {
    const ask = bridge.request;
    const [calls, answers] = [[], {}];
    globalThis.lanStandIn = { calls, answers };
    bridge.request = async (channel, ...args) => {
      if (!channel.startsWith('lan:')) return ask(channel, ...args);
      calls.push([channel, ...args]);
      const { value, error, held } = answers[channel] ?? {};
      if (held) await new Promise((resolve) => (answers[channel].release = resolve));
      if (error !== undefined) throw new Error(error);
      return value;
    };
  })()`);
  const set = (channel: string, answer: object) =>
    js<void>(`void (lanStandIn.answers[${JSON.stringify(channel)}] = ${JSON.stringify(answer)})`);
  return {
    /** Sends a notification to the page. */
    tell: <Name extends keyof LanNotifications>(name: Name, ...[value]: LanNotifications[Name]) =>
      js<void>(`__shell.notify(${JSON.stringify(name)}, ${JSON.stringify(JSON.stringify(value))})`),
    answer: <Name extends keyof Requests>(channel: Name, value: Awaited<ReturnType<Requests[Name]>>) =>
      set(channel, { value }),
    fail: (channel: keyof Requests, error: string) => set(channel, { error }),
    /** Somebody else changes the records: `change` is the body of a function that gets the file. */
    async colleague(kind: SyncKind, change: string, ...changes: Omit<RemoteChange, 'kind' | 'at'>[]) {
      await js(`flushRecords().then(async () => {
        const file = JSON.parse(await api.${kind}.load());
        ((file) => { ${change} })(file);
        await api.${kind}.save(JSON.stringify(file));
      })`);
      const at = new Date().toISOString();
      await this.tell(
        'lan:remoteChanges',
        changes.map((one) => ({ ...one, kind, at })),
      );
      await this.tell('data:remote', kind); // the records themselves take a while longer
    },
    /** The answer stays away until it is released. */
    hold: <Name extends keyof Requests>(channel: Name, value: Awaited<ReturnType<Requests[Name]>>) =>
      set(channel, { value, held: true }),
    release: (channel: keyof Requests) => js<void>(`lanStandIn.answers[${JSON.stringify(channel)}].release()`),
    /** What the page has asked for since the last look, or of one channel only. */
    async calls(channel?: keyof Requests): Promise<Call[]> {
      const calls = await js<Call[]>('lanStandIn.calls.splice(0)');
      return channel ? calls.filter(([name]) => name === channel) : calls;
    },
  };
}
