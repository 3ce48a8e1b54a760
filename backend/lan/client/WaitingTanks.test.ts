/*
 * Runs two clients against one engine and checks that welds, seams and films stay together when
 * one user rebuilds a tank while the other welds on it. together brings both computers to the same
 * tank with weld a on V:1:1. A test then lets both save, often with one wire cut, and compares
 * what shown tells of their pages. The middle number of a seam key is the course, counted from 0
 * at the bottom, so a course added below turns V:0:2 into V:1:2.
 */
import { cp, readFile } from 'node:fs/promises';
import path from 'node:path';
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { addCourse, removeCourse } from '#model/tank/courses/courseEdits.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { until } from '../../../test/app/until.ts';
import { newRoot, openEngine } from '../engine/engine.fixture.ts';
import { NetError } from '../protocol/errors.ts';
import { openComputer } from './client.fixture.ts';
import type { SyncClient } from './SyncClient.ts';

interface Site {
  welds: Stored[];
  tanks: TankDefinition[];
}

async function siteOf(client: SyncClient): Promise<{ site: Site; mark: string | undefined }> {
  const { text, mark } = await client.load('weldlog');
  return { site: JSON.parse(text ?? '{}').projects?.[0], mark };
}
const save = (client: SyncClient, { welds, tanks }: Site, mark?: string) =>
  client.save('weldlog', JSON.stringify({ projects: [{ id: 'p', welds, tanks, tank: tanks[0] }] }), mark);

const rebuilt = ({ welds, tanks }: Site, edit: (tank: TankDefinition) => TankDefinition): Site => ({
  welds,
  tanks: tanks.map(edit),
});
/** A new weld, with the film that was asked for on its seam. */
const welded = (site: Site, id: string, seam: string): Site => ({
  welds: [...site.welds, { id, weldNo: id }],
  tanks: site.tanks.map((tank) => {
    // The film's key contains its seam, so a move has to change both: on V:1:2 it must read
    // manual:V:1:2:RT:1.
    const marks = [{ key: `manual:${seam}:RT:1`, method: 'RT' }];
    return { ...tank, seamData: { ...tank.seamData, [seam]: { weldId: id, marks } } };
  }),
});
/** The welds with their seams and films; those that have none say so. */
async function shown(client: SyncClient): Promise<string[]> {
  const { site } = await siteOf(client);
  const seams = Object.entries(site.tanks[0]?.seamData ?? {}) as [string, { weldId: string; marks: Stored[] }][];
  const placed = seams.map(([key, { weldId, marks }]) => `${weldId} ${key} ${marks[0]?.key}`);
  // A weld without a seam appears only if unplaced names a tank, as in 'b off T-01'. Sorting makes
  // the result independent of the order of the records.
  return [...placed, ...site.welds.flatMap(({ id, unplaced }) => (unplaced ? `${id} off ${unplaced}` : []))].sort();
}
const on = (id: string, seam: string) => `${id} ${seam} manual:${seam}:RT:1`;

async function together() {
  const folder = await newRoot();
  const { engine } = await openEngine(folder);
  const [ali, ece] = [openComputer(engine, folder, 'ali'), openComputer(engine, folder, 'ece')];
  const [his, hers] = [await ali.start(), await ece.start()];
  await until(() => [his, hers].every(({ status }) => status.state === 'online'));
  await his.load('weldlog');
  await save(his, welded({ welds: [], tanks: [defaultTank()] }, 'a', 'V:1:1'));
  // Without this wait her first save could be made on a site that doesn't have weld a yet.
  await until(async () => (await siteOf(hers)).site !== undefined);
  return { engine, folder, ali, ece, his, hers };
}

const withoutSeam = (seam: string) => (tank: TankDefinition) => ({
  ...tank,
  seamData: Object.fromEntries(Object.entries(tank.seamData).filter(([key]) => key !== seam)),
});
const below = (tank: TankDefinition) => addCourse(tank, 'bottom');
const GONE = [expect.stringContaining('kuşağı kaldırılmış')];

// Weld a lies on V:1:1, b waits for V:0:2 and c for V:1:2. A course below adds one to each course
// number. Removing course 0 takes one from a and c and leaves b without a seam, and only then is a
// notice expected.
test.each<[string, (tank: TankDefinition) => TankDefinition, string[], unknown[]]>([
  ['adds a course below', below, [on('a', 'V:2:1'), on('b', 'V:1:2'), on('c', 'V:2:2')], []],
  ['removes the lowest one', (tank) => removeCourse(tank, 0), [on('a', 'V:0:1'), 'b off T-01', on('c', 'V:0:2')], GONE],
])('a colleague %s: what waits for the connection comes to its own seams', async (_, rebuild, expected, told) => {
  const { ali, his, hers } = await together();
  ali.wire.fault = new NetError('x');
  for (const [id, seam] of Object.entries({ b: 'V:0:2', c: 'V:1:2' })) {
    const { site, mark } = await siteOf(his);
    await save(his, welded(site, id, seam), mark);
  }
  ali.notices.length = 0;
  const { site, mark } = await siteOf(hers);
  await save(hers, rebuilt(site, rebuild), mark);
  ali.wire.fault = undefined;
  his.reconnectNow();
  await until(() => his.status.state === 'online');
  expect([await shown(his), ali.notices]).toEqual([expected, told]);
  // Held edits stay until they are sent again, so being online doesn't empty the list by itself.
  await his.resend();
  expect(his.status).toMatchObject({ unsent: 0, conflicts: 0 });
  await expect.poll(() => shown(hers)).toEqual(expected);
});

test.each([
  ['before', true],
  ['after', false],
])(
  'a weld that is saved %s a colleague adds a course below, and not known there, comes to its own seam',
  async (_, isFirst) => {
    const { his, hers } = await together();
    const [mine, theirs] = [await siteOf(his), await siteOf(hers)];
    await save(hers, theirs.site, theirs.mark);
    const next = welded(mine.site, 'b', 'V:0:2');
    const acts = [() => save(his, next, mine.mark), () => save(hers, rebuilt(theirs.site, below), theirs.mark)];
    // Both saves start without waiting for each other, each on the site loaded before, so neither
    // page knows of the other's change. In either order b has to move from V:0:2 to V:1:2.
    await Promise.all((isFirst ? acts : acts.toReversed()).map((act) => act()));
    const expected = [on('a', 'V:2:1'), on('b', 'V:1:2')];
    await expect.poll(() => Promise.all([his, hers].map(shown))).toEqual([expected, expected]);
    // The page has not heard of it yet. It has to, before it can go on.
    expect(await save(his, welded(next, 'c', 'V:0:3'), mine.mark)).toEqual({ refusal: 'stale' });
  },
);

test.each<[string, (tank: TankDefinition) => TankDefinition, string[]]>([
  ['added a course below', below, [on('b', 'V:1:2'), on('c', 'V:2:2')]],
  ['removed the lowest one', (tank) => removeCourse(tank, 0), ['b off T-01', on('c', 'V:0:2')]],
])('who has %s without a connection takes along what colleagues have welded since', async (_, rebuild, expected) => {
  const { ece, his, hers } = await together();
  const { site, mark } = await siteOf(hers);
  ece.wire.fault = new NetError('x');
  await save(hers, rebuilt(site, rebuild), mark);
  for (const [id, seam] of Object.entries({ b: 'V:0:2', c: 'V:1:2' })) {
    const now = await siteOf(his);
    await save(his, welded(now.site, id, seam), now.mark);
  }
  const now = await siteOf(his);
  // Taking weld a off its seam must follow the rebuild as well. Her tank has that seam on V:2:1 or
  // V:0:1 by then, and neither expected list contains a.
  await save(his, rebuilt(now.site, withoutSeam('V:1:1')), now.mark);
  ece.wire.fault = undefined;
  hers.reconnectNow();
  await until(() => hers.status.state === 'online');
  expect(await shown(hers)).toEqual(expected);
  await hers.resend();
  expect(hers.status).toMatchObject({ unsent: 0, conflicts: 0 });
  await expect.poll(() => shown(his)).toEqual(expected);
});

test('a rebuild of which the answer was lost is not made a second time', async () => {
  const { ece, his, hers } = await together();
  const { site, mark } = await siteOf(hers);
  // The engine carries out the rebuild but its answer doesn't reach her, so for her the edit still
  // waits.
  ece.wire.swallows = true;
  await save(hers, rebuilt(site, below), mark);
  ece.wire.fault = new NetError('x');
  await hers.stop();
  const now = await siteOf(his);
  await save(his, welded(now.site, 'b', 'V:0:2'), now.mark);
  Object.assign(ece.wire, { swallows: false, fault: undefined });
  const again = await ece.start();
  await until(() => again.status.state === 'online');
  await again.resend();
  // A second rebuild would put a on V:3:1 and b on V:1:2. He welded b on a tank that already had
  // the new course, so it stays on V:0:2.
  const expected = [on('a', 'V:2:1'), on('b', 'V:0:2')];
  await expect.poll(() => Promise.all([his, again].map(shown))).toEqual([expected, expected]);
});

test('after a power failure what waits is on its own seam, however old the copy is', async () => {
  const { engine, folder, ali, his, hers } = await together();
  ali.wire.fault = new NetError('x');
  const { site, mark } = await siteOf(his);
  await save(his, welded(site, 'b', 'V:0:2'), mark);
  await his.flush();
  const after = await newRoot();
  const keep = (name: string) => cp(path.join(folder, 'ali', name), path.join(after, 'ali', name));
  // The copy is taken before the rebuild and the waiting edits after it, as if only the latter had
  // been written in time.
  await keep('kayitlar.json');
  const theirs = await siteOf(hers);
  await save(hers, rebuilt(theirs.site, below), theirs.mark);
  ali.wire.fault = undefined;
  his.reconnectNow();
  const waiting = () => readFile(path.join(folder, 'ali/gonderilemedi.json'), 'utf8');
  await expect.poll(waiting).toContain('V%3A1%3A2');
  await keep('gonderilemedi.json');
  const again = await openComputer(engine, after, 'ali').start();
  await until(() => again.status.state === 'online');
  // The waiting edit already lies on V:1:2 while the old copy still has the tank without the new
  // course. Catching up must not move it once more, to V:2:2.
  expect(await shown(again)).toEqual([on('a', 'V:2:1'), on('b', 'V:1:2')]);
});
