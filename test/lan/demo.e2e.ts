// The demo on a computer of a site: it never takes part, and everybody goes on afterwards.
import { expect, test } from 'vitest';
import { SERVER_IN_DEMO } from '#bridge/lan.ts';
import type { Computer } from './computer.ts';
import { add, end, expectShown, signIn, start, statusOf, twoComputers } from './computers.ts';

const startDemo = (computer: Computer) => computer.reloaded(() => computer.ask('demo.start'));
const endDemo = (computer: Computer) => computer.reloaded(() => computer.ask('demo.end'));
const again = async (computer: Computer) => {
  await end(computer);
  return start(computer.folder);
};
const isInDemo = async (computer: Computer) => (await statusOf(computer)).demo;

test('who tries the demo on a joined computer keeps what was typed last, and finds the latest records afterwards', async () => {
  const [server, member] = await twoComputers();
  await member.reloaded(() =>
    member.js(`void api.demo.start(); useWelders.getState().addWelder({ stamp: 'last' }); undefined`),
  );
  const stamps = (computer: Computer) =>
    computer.js<string[]>(`useWelders.getState().load().then(() =>
    useWelders.getState().welders.map(({ stamp }) => stamp))`);
  await expect.poll(() => stamps(server)).toEqual(['A', 'last']);
  expect(await stamps(member)).not.toContain('last');
  await member.js(`useWelders.getState().addWelder({ stamp: 'tried' }); flushRecords()`);

  const later = await again(member);
  expect(await isInDemo(later)).toBe(true);
  await server.js(`useWelders.getState().addWelder({ stamp: 'meanwhile' }); flushRecords()`);
  await endDemo(later);
  await signIn(later); // without a keyring nobody is remembered over a restart
  await expect.poll(() => stamps(later)).toEqual(['A', 'last', 'meanwhile']);
  await expect.poll(() => later.js('useLan.getState().status.readOnly')).toBe(false); // the page hears of it a moment later
  await later.js(`useWelders.getState().addWelder({ stamp: 'after' }); flushRecords()`);
  await expect.poll(() => stamps(server)).toEqual(['A', 'last', 'meanwhile', 'after']);
});

test('while the server computer runs the demo its colleagues read on and are told why, and nothing is lost', async () => {
  const [server, member] = await twoComputers();
  await startDemo(server);
  const banner = () => member.js(`document.querySelector('section[aria-label="Yerel ağ"]')?.textContent`);
  await expect.poll(banner).toContain(SERVER_IN_DEMO);
  await expectShown(member, 'A');
  expect(await add(member, 'refused')).toBe(false);

  const later = await again(server);
  expect([await isInDemo(later), (await statusOf(member)).readOnly]).toEqual([true, true]);
  await endDemo(later);
  await signIn(later);
  await expectShown(later, 'A');
  await member.ask('lan.reconnect');
  await expect.poll(async () => (await statusOf(member)).state).toBe('online');
  expect(await add(member, 'B')).toBe(true);
  for (const computer of [later, member]) await expectShown(computer, 'A B');
});
