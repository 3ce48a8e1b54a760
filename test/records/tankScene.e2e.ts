/*
 * Tries the picture of a tank on a canvas with keyboard and pointer. One app serves the whole
 * file: beforeAll builds the scene and keeps it in a global of the page, and it is opened before
 * and closed after each test. What the scene reports gathers in scene.told, and told empties that
 * list as it reads, so a test calls it once beforehand to drop older reports. After a change of
 * the picture, drawn has to be awaited before positions are read.
 */
import { readdir } from 'node:fs/promises';
import path from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { erectionSequence } from '#model/tank/erection/erectionUnits.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { startFullPage } from '../app/fullPage.ts';

let app: Awaited<ReturnType<typeof startFullPage>>;

/**
 * The slash in the tag matters to the last test, which looks at the file name made from it.
 */
const planned = defaultTank({ tag: 'T/1' });
const erection = Object.fromEntries(erectionSequence(planned).map((unit) => [unit, { state: 'erected' as const }]));
/**
 * The weld keeps its id 'w' whatever its number, so showing the project again with another number
 * is an edit of the same weld. The JSON is pasted into page code as a literal.
 */
const projectOf = (tank: TankDefinition, weldNo = 'V1-01') =>
  JSON.stringify(withTanks(newProject('', { welds: [newWeld({ id: 'w', weldNo, date: '2026-03-09' })] }), [tank]));

beforeAll(async () => {
  app = await startFullPage();
  await app.resize(1024, 600);
  const tank = { ...planned, erection };
  await app.js(`sceneBaseline().then(({ tankPicture }) => { globalThis.scene = tankPicture(${projectOf(tank)}); })`);
});
afterAll(() => app.end());
beforeEach(async () => {
  await app.js('scene.open()');
  await drawn();
});
afterEach(() => app.js('scene.close()'));

/**
 * Two frames, because a callback runs before its own frame is painted. When the second one runs,
 * the first has been drawn.
 */
const drawn = () => app.js('new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done(0))))');
const told = () => app.js<[string, string | null][]>('scene.told.splice(0).map(([act, key]) => [act, key])');
/** The seam at which the keyboard is, or was. */
const stop = () =>
  app.js<[code: string, x: number, y: number]>(`(() => {
    const { ariaLabel, offsetLeft, offsetTop } = document.querySelector('canvas').parentElement.nextElementSibling;
    return [ariaLabel, offsetLeft + 12, offsetTop + 12];
  })()`);
test('Tab enters the scene once; the arrow keys walk from seam to seam, and Enter opens one', async () => {
  await app.key('Tab');
  const [first] = await stop();
  await app.key('ArrowRight');
  const [next, x, y] = await stop();
  expect(next).not.toBe(first);
  await app.key('Enter');
  const [opened] = (await told()).filter(([act]) => act === 'seam');
  // The pointer finds the same seam there.
  await app.key('Tab');
  await app.drag([[x, y]]);
  const acts = await told();
  // Coming to the point reports a hover over the key that Enter gave, and the click then reports
  // the very same act and key.
  expect(acts.slice(-2)).toEqual([['hover', opened?.[1]], opened]);
});

test('a drag turns the tank and opens nothing', async () => {
  await app.key('Tab');
  // Goes on until the code begins with H or V, so at least one such seam must be within reach of
  // the arrow keys.
  while (!/^[HV]/.test((await stop())[0])) await app.key('ArrowDown'); // to the near side of the shell
  const [code, x, y] = await stop();
  await told();
  await app.drag([
    [x, y],
    [x + 20, y],
    [x + 40, y],
  ]);
  await drawn();
  const [same, turned] = await stop();
  // The pointer went 40 px to the right; more than 5 px in the same direction is enough, since a
  // point on a round shell does not move evenly.
  expect([same, turned > x + 5]).toEqual([code, true]); // what is pressed goes along with the pointer
  expect((await told()).filter(([act]) => act === 'seam')).toEqual([]);
});

test('a double click on a seam tells that its first click was not meant', async () => {
  await app.key('Tab');
  const [, x, y] = await stop();
  await told();
  await app.drag([[x, y]]);
  await app.drag([[x, y]]);
  // The second click gives 'double' in place of another 'seam', so whoever listens can take back
  // what the first one began.
  expect((await told()).map(([act]) => act).filter((act) => act !== 'hover')).toEqual(['seam', 'double']);
});

test('an edited weld leaves the camera alone', async () => {
  // Moves the camera away from where it starts. Otherwise a camera that was reset by the edit
  // would look the same as one left alone.
  await app.key('Tab', '+', '+');
  await drawn();
  const before = await stop();
  await app.js(`scene.show(${projectOf({ ...planned, erection }, 'V1-02')})`);
  await drawn();
  expect(await stop()).toEqual(before);
});

test('the picture is saved under the tag of the tank', async () => {
  const folder = process.env.TRIVANE_USER_DATA ?? '';
  process.env.TRIVANE_EXPORT_OUT = path.join(folder, 'out');
  await app.click('button', 'PNG');
  // Until the picture is saved the folder may not exist; an empty list then keeps the poll going.
  // The slash of T/1 has become an underscore.
  await expect.poll(() => readdir(path.join(folder, 'out')).catch(() => [])).toEqual(['T_1-3B.png']);
});
