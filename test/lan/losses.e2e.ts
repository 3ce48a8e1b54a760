/*
 * Makes edits on a server and a client, disturbs the server, and then checks which edits each of
 * them shows. The disturbances are a kill at a random moment, a full disk and a restored backup.
 * What a client held back in the meantime goes out through `sendAgain`, which waits until that
 * computer reports `online`, so the server has to be running again before it is called.
 */
import { mkdtemp, rmdir, symlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import type { BackupSet } from '#bridge/data.ts';
import { fillDisk, freeDisk, mountSmallDisk, unmountSmallDisk } from '../../bench/torture/smallDisk.ts';
import type { Computer } from './computer.ts';
import { add, end, expectShown, shownIn, signIn, start, statusOf, twoComputers } from './computers.ts';

/** Sends what was held back as soon as the server is there. */
async function sendAgain(computer: Computer): Promise<void> {
  await computer.ask('lan.reconnect');
  await expect.poll(async () => (await statusOf(computer)).state).toBe('online');
  await computer.ask('lan.resend');
}

test('whenever the server is killed, all that a page saw as saved is there', async () => {
  let [server, site] = await twoComputers();
  const saved = ['A'];
  for (const round of ['B', 'C', 'D']) {
    // The kill falls somewhere in the first 300 ms while both computers are adding, so that it can
    // hit a save at a different stage in each round.
    const killed = sleep(Math.random() * 300).then(() => end(server, 'kill'));
    const work = async (computer: Computer, who: string) => {
      for (let i = 1; i < 10; i++) {
        const name = `${round}${who}${i}`;
        // Only a confirmed name, such as `Bs1`, is recorded. An add that fails or is cut off
        // promises nothing, so its record may turn up later or not.
        if (await add(computer, name).catch(() => false)) saved.push(name);
      }
    };
    await Promise.all([killed, work(server, 's'), work(site, 'c')]);
    server = await start(server.folder);
    await signIn(server);
    await sendAgain(site);
  }
  const missing = async () => {
    const kinds = await shownIn(server);
    // A name is missing as soon as one kind of record lacks it. Names beyond the saved ones are no
    // fault.
    return saved.filter((name) => !kinds.every((names) => names.includes(name)));
  };
  await expect.poll(missing).toEqual([]);
});

test('while the server’s disk is full, each computer keeps its own edits', async ({ skip }) => {
  const disk = await mkdtemp(path.join(tmpdir(), 'trivane-disk-'));
  if (!mountSmallDisk(disk)) skip('Only root may mount a small disk, and only on Linux.');
  onTestFinished(() => {
    // The unmounting comes first, because a folder can't be removed while a disk is mounted on it.
    unmountSmallDisk(disk);
    return rmdir(disk);
  });
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-'));
  await symlink(disk, path.join(folder, 'data'));
  const [server, site] = await twoComputers(folder);
  await fillDisk(disk, 0);
  expect(await add(site, 'B')).toBe(true); // on its own disk
  await expectShown(site, 'A B');
  // The save is refused, yet the page goes on showing C. Nothing has crossed over at this point:
  // the site shows A and B, the server A and C.
  expect(await add(server, 'C')).toBe(false);
  await expectShown(server, 'A C');
  await freeDisk(disk);
  expect(await server.js('flushRecords()')).toBe(true);
  for (const computer of [server, site]) await sendAgain(computer);
  for (const computer of [server, site]) await expectShown(computer, 'A B C');
});

test('a restored backup is there for everybody, and what is typed from then on stays', async () => {
  const [server, site] = await twoComputers();
  await add(server, 'B'); // so that the backup has every kind
  expect(await server.ask('data.backupNow')).toMatchObject({ count: 4 });
  const [newest] = await server.ask<BackupSet[]>('data.listBackups');
  // C is younger than the backup, so the restore has to take it away from both computers. D comes
  // after the restore and has to outlast the kill.
  await add(site, 'C');
  for (const computer of [server, site]) await expectShown(computer, 'A B C');
  await server.reloaded(() => server.ask('data.restore', newest?.stamp));
  for (const computer of [server, site]) await expectShown(computer, 'A B');
  expect(await add(site, 'D')).toBe(true);
  await end(server, 'kill');
  const again = await start(server.folder);
  await signIn(again);
  for (const computer of [again, site]) await expectShown(computer, 'A B D');
});
