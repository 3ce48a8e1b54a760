import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { startFullPage } from '../app/fullPage.ts';

let app: Awaited<ReturnType<typeof startFullPage>>;

const opening = {
  id: 'o1',
  tag: 'M1',
  type: 'manhole',
  zone: 'shell',
  size: 600,
  elevation: 1200,
  padDia: 1200,
} as const;
const tank = defaultTank({ openings: [{ ...opening, pos: { mode: 'angle', angle: 55 } }] });
const welds = ['V1-01', 'V1-02', 'V1-03'].map((weldNo) => newWeld({ id: weldNo, weldNo, date: '2026-03-09' }));
const project = withTanks(newProject('', { welds }), [tank]);

beforeAll(async () => {
  app = await startFullPage();
  await app.resize(1400, 400);
  await app.js(
    `mapBaseline().then(({ showTankMap }) => { globalThis.map = showTankMap(${JSON.stringify(project)}); })`,
  );
});
afterAll(() => app.end());
beforeEach(() => told());

/** Since it was asked last, apart from what was pointed at. */
const told = () => app.js<unknown[][]>(`map.told.splice(0).filter(([act]) => !act.endsWith('hover'))`);
const middleOf = async (thing: string): Promise<[number, number]> => {
  const box = `document.querySelector('[data-thing="${thing}"]').getBoundingClientRect()`;
  return app.js(`(({ x, y, width, height }) => [x + width / 2, y + height / 2])(${box})`);
};
const FILM = 'mark:auto:V:0:1:RT:lowRand';
const by = ([x, y]: [number, number], right: number, down: number): [number, number] => [x + right, y + down];
const focused = () => app.js<string>(`document.activeElement.closest('[data-thing]')?.dataset.thing ?? ''`);

test('a drag moves a film, a manhole or the drawing, and is no click', async () => {
  const film = await middleOf(FILM);
  await app.drag([film, by(film, 0, -3)]);
  expect(await told()).toEqual([
    ['mark.menu', expect.stringContaining('lowRand'), expect.any(Number), expect.any(Number)],
  ]);
  await app.drag([film, by(film, 0, -3), by(film, 0, -5)]);
  expect(await told()).toEqual([['mark.move', expect.stringContaining('lowRand'), 'V:0:1', expect.any(Number)]]);

  const manhole = await middleOf('opening:o1');
  await app.drag([manhole, by(manhole, 40, -40)], { shift: true });
  const target = { angle: expect.any(Number), elevation: expect.any(Number), course: 1 };
  const [[act, id, { angle, elevation }]] = (await told()) as [[string, string, typeof target]];
  expect([act, id, angle % 1, elevation % 50]).toEqual(['opening.move', 'o1', 0, 0]);

  const plate = await middleOf('plate:P:1:3');
  await app.drag([plate, by(plate, 30, 0)]);
  expect(await told()).toEqual([]);
  expect((await middleOf('plate:P:1:3'))[0]).toBeCloseTo(plate[0] + 30, 0);
});

test('Escape gives a drag up, and ends nothing else', async () => {
  await app.js(`globalThis.escapes = 0; addEventListener('keydown', () => { escapes += 1; })`);
  const film = await middleOf(FILM);
  await app.drag([film, by(film, 0, -9)], {}, () => app.key('Escape'));
  expect([await told(), await app.js('escapes')]).toEqual([[], 0]);
});

test('a double click edits the code, whatever its first click has opened above the drawing', async () => {
  const [x, y] = await middleOf('plate:P:1:3');
  const press = async (clickCount: number) => {
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await app.window.page('Input.dispatchMouseEvent', { type, x, y, button: 'left', clickCount });
  };
  await press(1);
  await app.js(`{
    globalThis.above = document.body.appendChild(document.createElement('button'));
    above.style.cssText = 'position: fixed; inset: 0';
    above.onclick = () => map.told.push(['above']);
  }`);
  await press(2);
  await app.js('above.remove()');
  expect((await told()).map(([act]) => act)).toEqual(['plate.click', 'plate.edit']);
});

test('Tab enters the drawing once, the arrow keys walk through it', async () => {
  await app.click('button[aria-label="Yakınlaştır"]');
  await app.key('Shift+Tab');
  expect(await focused()).not.toBe('');
  await app.key('Home', 'ArrowRight', 'Enter', 'F2', 'End');
  const [pressed, edited] = await told();
  expect([pressed?.[0], edited?.[0]]).toEqual(['plate.click', 'plate.edit']);
  // The end of the row was out of sight.
  const [x] = await middleOf(await focused());
  expect(x).toBeLessThan(1400);
  await app.key('Tab');
  expect(await focused()).toBe('');
  await app.click('button', 'Sığdır');
});

test('a weld dropped on a seam is handed on, anything else is refused', async () => {
  const seam = await middleOf('seam:V:1:2');
  const drop = (type: string) =>
    app.js(`{
      const dataTransfer = new DataTransfer();
      dataTransfer.setData('${type}', 'w7');
      const [clientX, clientY] = ${JSON.stringify(by(seam, 0, 12))};
      const drop = new DragEvent('drop', { bubbles: true, cancelable: true, clientX, clientY, dataTransfer });
      document.elementFromPoint(clientX, clientY).dispatchEvent(drop);
    }`);
  await drop('text/plain');
  await drop('application/x-vnl-weld');
  expect(await told()).toEqual([['seam.drop', 'V:1:2', 'w7']]);
});

test('an edited weld changes only its own seam and films', async () => {
  const changed = await app.js<string[]>(`(async () => {
    const changes = [];
    const observer = new MutationObserver((records) => changes.push(...records));
    observer.observe(document.body, { subtree: true, childList: true, attributes: true });
    const project = ${JSON.stringify(project)};
    map.edit({ ...project, welds: project.welds.map((weld) => weld.id === 'V1-02' ? { ...weld, date: '' } : weld) });
    await new Promise(requestAnimationFrame);
    const nodes = changes.flatMap(({ target, addedNodes, removedNodes }) => [target, ...addedNodes, ...removedNodes]);
    return nodes.flatMap((node) => node.closest?.('[data-thing]')?.dataset.thing ?? []);
  })()`);
  expect(changed).toContain('seam:V:0:2');
  expect(changed.filter((thing) => !thing.includes(':V:0:2'))).toEqual([]);
});
