// The computers of a site for a test, and what their users do with the records of all four kinds.
import { rm } from 'node:fs/promises';
import { afterEach, expect } from 'vitest';
import type { LanAnswer, LanStatus, LoginAnswer } from '#bridge/lan.ts';
import type { ProbeResult } from '#bridge/lanPeers.ts';
import { freePort } from '../app/freePort.ts';
import { type Computer, startComputer } from './computer.ts';

const ADMIN = { username: 'sef', password: 'gizli-1234' };
/** The port of the server. Tests that run at the same time have others. */
const PORT = await freePort();

const running = new Set<Computer>();
const folders = new Set<string>();

/** Whatever still runs at the end of a test is ended then, and its folder removed. */
export async function start(...args: Parameters<typeof startComputer>): Promise<Computer> {
  const computer = await startComputer(...args);
  running.add(computer);
  folders.add(computer.folder);
  return computer;
}
export async function end(computer: Computer, how: 'end' | 'kill' = 'end'): Promise<void> {
  running.delete(computer);
  await computer[how]();
}
/** Ends all computers, for a test whose network ends before the application would. */
export async function endAll(): Promise<void> {
  for (const computer of [...running].reverse()) await end(computer);
  for (const folder of folders) await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  folders.clear();
}
afterEach(endAll);

export async function setUpServer(computer: Computer): Promise<void> {
  const setup = { serverName: `Büro ${PORT}`, port: PORT, name: '', ...ADMIN };
  expect(await computer.ask<LanAnswer>('lan.serverSetup', setup)).toEqual({ ok: true });
}

/** Chooses the server at this address; its fingerprint is what the user has compared. */
export async function choose(computer: Computer, host = '127.0.0.1'): Promise<void> {
  const { fingerprint } = await computer.ask<ProbeResult>('lan.probe', host, PORT);
  await computer.ask('lan.trust', host, PORT, fingerprint);
}

export const signIn = (computer: Computer, who = ADMIN): Promise<LoginAnswer> =>
  computer.ask('lan.login', { ...who, remember: true });

export const statusOf = (computer: Computer): Promise<LanStatus> => computer.ask('lan.status');

const LOADED = 'Promise.all([useWeldLog, useWelders, useInspection, useField].map((store) => store.getState().load()))';

/** Adds a record of each kind, all with this name. True when the page knows all of them as saved. */
export const add = (computer: Computer, name: string): Promise<boolean> =>
  computer.js(`${LOADED}.then(() => {
    const [log, field] = [useWeldLog.getState(), useField.getState()];
    if (log.projects.length === 0) log.addProject('Ünite 3');
    log.addWeld({ weldNo: '${name}' });
    useWelders.getState().addWelder({ stamp: '${name}' });
    useInspection.getState().add({ item: { heatNo: '${name}' } });
    field.update(field.addSession(), { title: '${name}' });
    return !useLan.getState().status.readOnly && flushRecords();
  })`);

const SHOWN = `${LOADED}.then(() => [
  useWeldLog.getState().projects.flatMap(({ welds }) => welds).map(({ weldNo }) => weldNo),
  useWelders.getState().welders.map(({ stamp }) => stamp),
  useInspection.getState().records.map(({ item }) => item.heatNo),
  useField.getState().sessions.map(({ title }) => title),
])`;

/** The names that its page shows, for each kind. */
export const shownIn = (computer: Computer) => computer.js<string[][]>(SHOWN);

/** Waits until its page shows just these names in every kind. */
export function expectShown(computer: Computer, names: string): Promise<void> {
  const shown = async () => (await shownIn(computer)).map((found) => found.sort().join(' '));
  return expect.poll(shown).toEqual([names, names, names, names]);
}

/** A server with the records "A", and a computer that has joined it. The folder is the server's. */
export async function twoComputers(folder?: string): Promise<[server: Computer, site: Computer]> {
  const [server, site] = [await start(folder), await start()];
  await add(server, 'A');
  await setUpServer(server);
  await choose(site);
  await site.reloaded(() => signIn(site));
  await expectShown(site, 'A');
  return [server, site];
}
