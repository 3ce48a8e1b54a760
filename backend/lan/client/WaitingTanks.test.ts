import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { addCourse, removeCourse } from '#model/tank/courses/courseEdits.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { until } from '../../../test/app/until.ts';
import { newRoot, openEngine } from '../engine/testEngine.ts';
import { NetError } from '../protocol/errors.ts';
import type { SyncClient } from './SyncClient.ts';
import { openComputer } from './testClient.ts';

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
    const marks = [{ key: `manual:${seam}:RT:1`, method: 'RT' }];
    return { ...tank, seamData: { ...tank.seamData, [seam]: { weldId: id, marks } } };
  }),
});
/** The welds with their seams and films; those that have none say so. */
async function shown(client: SyncClient): Promise<string[]> {
  const { site } = await siteOf(client);
  const seams = Object.entries(site.tanks[0]?.seamData ?? {}) as [string, { weldId: string; marks: Stored[] }][];
  const placed = seams.map(([key, { weldId, marks }]) => `${weldId} ${key} ${marks[0]?.key}`);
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
  await until(async () => (await siteOf(hers)).site !== undefined);
  return { ali, his, hers };
}

const below = (tank: TankDefinition) => addCourse(tank, 'bottom');
const GONE = [expect.stringContaining('kuşağı kaldırılmış')];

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
  await his.resend();
  expect(his.status).toMatchObject({ unsent: 0, conflicts: 0 });
  await expect.poll(() => shown(hers)).toEqual(expected);
});

test('a weld that is saved in the very moment in which a colleague adds a course below comes to its own seam', async () => {
  const { his, hers } = await together();
  const [mine, theirs] = [await siteOf(his), await siteOf(hers)];
  const next = welded(mine.site, 'b', 'V:0:2');
  await Promise.all([save(hers, rebuilt(theirs.site, below), theirs.mark), save(his, next, mine.mark)]);
  await expect.poll(() => shown(hers)).toEqual([on('a', 'V:2:1'), on('b', 'V:1:2')]);
  // The page has not heard of it yet. It has to, before it can go on.
  expect(await save(his, welded(next, 'c', 'V:0:3'), mine.mark)).toEqual({ refusal: 'stale' });
});
