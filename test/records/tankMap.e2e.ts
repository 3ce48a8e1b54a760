/*
 * Drives the app through its tank map and checks what is shown, what has the focus and what lands
 * in the project file. A test hands start a project and a view; start writes the project into a
 * fresh temporary folder, opens the app on it and leaves the page in `app`, through which the
 * helpers work. Results are read from the page, its stores or the file on disk, mostly by polling,
 * as drawing and saving may end later than the act that caused them. So start has to come before
 * the helpers, and the app is ended before its folder is removed.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { addJunctionMark } from '#model/tank/marks/storedMarks.ts';
import { junctions, type SeamJunction } from '#model/tank/numbering/junctions.ts';
import type { ToleranceRecord } from '#model/tank/record/seamEntry.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld } from '#model/weldlog/record/weld.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { later } from '../app/later.ts';
import { twoTanks } from './twoTanks.ts';

let folder = '';
/**
 * Set by start and not by beforeEach, because the tests need different projects in the file before
 * the app opens. afterEach counts on the test having called start.
 */
let app: Awaited<ReturnType<typeof startFullPage>>;
/**
 * Without an area the selector is a bare button anywhere on the page. With one, say
 * '[role=alertdialog]', it is narrowed to the buttons inside, which matters where two places have
 * a button of the same text.
 */
const press = (button: string, area = '') => app.click(`${area} button`, button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
/**
 * Line breaks and runs of spaces become one space, so a text spread over several lines or cells
 * compares with a single string. A missing element gives '', and that is how the tests see that a
 * menu or dialog is closed.
 */
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
/**
 * Reads the disk anew at each call, so a value seen here has been saved and is not just in the
 * page. The first project is the one that start wrote.
 */
const stored = async (): Promise<WeldLogProject> =>
  JSON.parse(await readFile(path.join(folder, 'data/Veri/weldlog.json'), 'utf8')).projects[0];

/** The middle of a thing in the drawing that comes last: the one that fills the screen, if any does. */
async function middleOf(thing: string): Promise<[number, number]> {
  // A piece of page code, not an element: it is looked up afresh wherever it is pasted in, so a
  // redraw between the two calls does no harm.
  const last = `[...document.querySelectorAll('[data-thing="${thing}"]')].at(-1)`;
  // The drawing may not be there yet right after a change of view. Without this wait the next line
  // would ask undefined for its rectangle.
  await expect.poll(() => app.js(`!!${last}`)).toBe(true);
  return app.js(`(({ x, y, width, height }) => [x + width / 2, y + height / 2])(${last}.getBoundingClientRect())`);
}
/**
 * A path of one point has no movement in it, so the drag amounts to a click at that point.
 */
const clickOn = async (thing: string) => app.drag([await middleOf(thing)]);

async function start(project: WeldLogProject, view: 'log' | 'map') {
  // The file has to be complete before the app starts, so that the project comes in as a saved one
  // would.
  await writeFile(
    path.join(folder, 'data/Veri/weldlog.json'),
    JSON.stringify({ version: 1, projects: [project], activeId: project.id }),
  );
  app = await startFullPage(folder);
  // The size is settled before the map is opened; points on the screen measured later would be off
  // if the window changed after them.
  await app.resize(1440, 900);
  // Two stores are involved: the outer one picks the tools, the inner one picks the log or the map
  // within them.
  await app.js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('${view}')`);
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-map-'));
  // writeFile creates no folders, so the one for the project file must exist before start.
  await mkdir(path.join(folder, 'data/Veri'), { recursive: true });
});
afterEach(async () => {
  // The order matters: a running app could still write to the folder or hold files in it open. The
  // retries of rm cover files that are let go a little late.
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a tank is erected and welded from its map; each act is one step back, and all is there after a restart', async () => {
  await start(twoTanks(), 'map');
  await press('Montaja başla: Taban');
  await later();
  await press('Taban kuruldu');
  await expect.poll(() => shown('main')).toContain('K2 kuruldu');
  await later();
  await clickOn('seam:HS:0:1');
  await press('Ekle ve aç');
  await expect.poll(() => shown('[role=dialog] h2')).toBe('H1-01');
  const { welds } = twoTanks();
  await expect.poll(async () => (await stored()).welds.length).toBe(welds.length + 1);
  // Escape closes the dialog of the new weld first, so that Control+z is met by the page and not
  // by a text field.
  await app.key('Escape', 'Control+z');
  await expect.poll(async () => (await stored()).welds.length).toBe(welds.length);
  await app.key('Control+z');
  await expect.poll(() => shown('main')).toContain('Taban kuruldu');
  // Two steps back need two forward: the first brings back the erection, the second the weld. The
  // count gets to one more than at the start only when both have worked.
  await app.key('Control+y', 'Control+y');
  await expect.poll(async () => (await stored()).welds.length).toBe(welds.length + 1);

  // The poll just before has seen the weld in the file, so the reload can't overtake the save.
  // What shows afterwards comes from what was stored, not from the memory of the page.
  await app.reload();
  await app.js(`useStore.getState().setView('tools')`);
  await app.click('[role=tab]', 'Tank haritası');
  await expect.poll(() => shown('main')).toContain('K2 kuruldu');
  await clickOn('seam:HS:0:1');
  await expect.poll(() => shown('[role=dialog] h2')).toBe('H1-01');
});

test('on the whole screen codes are found, and Escape closes one thing at a time', async () => {
  await start(twoTanks(), 'map');
  const FULL = 'section[aria-label="Tank haritası — tam ekran"]';
  // A pair: whether the whole screen is open, and the outer view. The second half shows that an
  // Escape too many does not leave the tools.
  const where = () => app.js(`[document.querySelector('${FULL}') !== null, useStore.getState().view]`);
  await press('Kuşak ekle');
  const [x, y] = await middleOf('plate:P:0:2');
  // The pointer moves 9 px before it is let go, which makes this a drag and no click. The key f
  // must still open the whole screen after it.
  await app.drag([
    [x, y],
    [x + 9, y],
  ]);
  await app.key('f');
  await app.click(`${FULL} input[type=search]`);
  await app.type('yok');
  await app.key('Enter');
  await expect.poll(told).toBe('"yok" bulunamadı.');
  // Selects the old text so that typing replaces it; otherwise the search would be for both texts
  // run together.
  await app.js('document.activeElement.select()');
  await app.type('sk03');
  await app.key('Enter');
  // The bottom wasn't shown before.
  await expect.poll(() => shown(`${FULL} [aria-pressed=true]`)).toBe('İkisi');

  // The menu stays open: its button has not moved away under the pointer.
  await app.click(`${FULL} tr:last-child [aria-label="Kuşak menüsü"]`);
  await later();
  await expect.poll(() => shown('[role=menu]')).toContain('Haritada göster');
  await app.key('Escape');
  await expect.poll(() => shown('[role=menu]')).toBe('');
  // The first Escape has closed the menu alone: the whole screen is still there. The second closes
  // that, and the third finds nothing left to close.
  expect(await where()).toEqual([true, 'tools']);
  await app.key('Escape');
  await expect.poll(where).toEqual([false, 'tools']);
  await app.key('Escape');
  expect(await where()).toEqual([false, 'tools']);

  // Its key works where its button is, too.
  await app.js(`document.querySelector('main [data-tip^="Tam ekran (F"]').focus()`);
  await app.key('f');
  await expect.poll(where).toEqual([true, 'tools']);
  await app.key('Escape');
});

test('a double click edits a code, and codes that clash lead to their seams', async () => {
  await start(twoTanks(), 'map');
  // Measured once and used for both presses, since a double click needs them at the same place,
  // whatever the first one opens over the seam.
  const seam = await middleOf('seam:V:0:1');
  await app.drag([seam]);
  await app.drag([seam]);
  await expect.poll(() => app.js('document.activeElement.value')).toBe('V1-01');
  // The field opens with its text selected, so this replaces V1-01 instead of adding to it. The
  // new code differs from the V1-02 of the neighbouring seam just in case, and still counts as a
  // clash.
  await app.type('v1-02');
  await app.key('Enter');
  // The number in brackets counts codes, not seams: one code clashes, and its two seams are listed
  // as #1 and #2.
  await expect.poll(() => shown('main [role=alert]')).toContain('Kod çakışması (1): v1-02 #1 · K1');
  await press('Pano');
  await press('v1-02 #2 · K1');
  await expect.poll(() => shown('[aria-label="Görünüm"] [aria-pressed=true]')).toBe('Harita');
  // Looks for a part of the class name, whatever stands before or after it.
  const sought = () => app.js(`document.querySelectorAll('[class*=sought]').length`);
  await expect.poll(sought).toBe(1);
  // The next tank has a seam with the same key.
  await app.click('[role=tab]', 'T-02 8');
  await expect.poll(() => shown('main h2')).toContain('Tank T-02');
  // Read once and not polled: from the moment the heading of the new tank shows, the mark must be
  // gone.
  expect(await sought()).toBe(0);
});

test('the keyboard comes back to a seam from all that it has opened', async () => {
  await start(twoTanks(), 'map');
  const seam = '[data-thing="seam:V:0:1"]';
  const focused = () => app.js(`document.activeElement.matches('${seam}')`);
  // Called for its wait, not for the point: the seam must be drawn before it can be given the
  // focus.
  await middleOf('seam:V:0:1');
  await app.js(`document.querySelector('${seam}').focus()`);
  // The four keys open different things. For each, the test first waits until the focus has left
  // the seam; without that, the check after Escape could pass before anything had opened.
  for (const key of ['Shift+F10', 'F2', 'Enter', 'f']) {
    await app.key(key);
    await expect.poll(focused).toBe(false);
    await app.key('Escape');
    await expect.poll(focused).toBe(true);
  }
  await expect.poll(() => shown('body')).toContain('Plakalar / heat'); // the card of the seam
  // One Tab goes from the seam to the zoom button and not to another seam, so for the keyboard the
  // drawing is a single stop.
  await app.key('Tab');
  await expect.poll(() => app.js('document.activeElement.ariaLabel')).toBe('Yakınlaştır');
});

test('a filter of the whole screen is told on the page, and taken away there', async () => {
  await start(twoTanks(), 'map');
  await press('Tam ekran');
  await app.click('[aria-label="Durum süzgeci"]');
  await app.click('[role=option]', 'Kesildi (cut-out)');
  await press('Çık');
  // Back on the page, the filter stands as a button with its own name, and pressing that takes the
  // filter away. This is why the word must then be gone from the whole of main.
  await press('Kesildi (cut-out)');
  await expect.poll(() => shown('main')).not.toContain('Kesildi');
});

test('a weld that lies on no seam is dragged from the list onto one', async () => {
  const site = twoTanks();
  // The number matches no code of a seam, so the weld belongs to the tank without a place on its
  // map.
  const weld = newWeld({ id: 'loose', weldNo: 'Braket', tankId: 'T-02' });
  await start({ ...site, welds: [...site.welds, weld] }, 'map');
  // The tab counts the loose weld too: the 8 of the project as it comes, and this one, make 9.
  await app.click('[role=tab]', 'T-02 9');
  await expect.poll(() => shown('[aria-label="Yerleşmemiş kaynaklar"]')).toBe('Braket');
  const at = await middleOf('seam:HS:0:2');
  // The events are made by hand and share one DataTransfer, so the drop reads what dragstart has
  // put in. They must bubble, as the drop is sent to whatever element lies topmost at the point.
  // The outer braces keep the names out of the global scope.
  await app.js(`{
    const dataTransfer = new DataTransfer();
    const drag = (type, [clientX, clientY]) =>
      new DragEvent(type, { bubbles: true, cancelable: true, clientX, clientY, dataTransfer });
    document.querySelector('[aria-label="Yerleşmemiş kaynaklar"] button').dispatchEvent(drag('dragstart', [0, 0]));
    document.elementFromPoint(...${JSON.stringify(at)}).dispatchEvent(drag('drop', ${JSON.stringify(at)}));
  }`);
  await expect.poll(told).toBe('Braket → H1-02 bağlandı.');
});

test('the film beside a rejected one names it, and of many loose welds the menu shows the first', async () => {
  const site = twoTanks();
  const rejected: NdtResult = { id: 'rt', method: 'RT', cycle: 0, result: 'reject' };
  // Copies the list and changes one weld, the one on V:0:2; the others go in as they are.
  const welds = site.welds.map((weld) => (weld.id === 'T-01 V1-02' ? { ...weld, ndt: [rejected] } : weld));
  // Sixty are more than the menu draws at first, which is 40, so the rest has to come by
  // scrolling.
  const loose = Array.from({ length: 60 }, (_, at) => newWeld({ weldNo: `Braket ${at}`, tankId: 'T-01' }));
  await start({ ...site, welds: [...welds, ...loose] }, 'map');
  const extra = '[data-thing="mark:auto:V:0:2:RT:lowRand:xR"]';
  await expect.poll(() => app.js(`!!document.querySelector('${extra}')`)).toBe(true);
  await app.key('Tab'); // only for the keyboard does a card show where the focus is
  await app.js(`document.querySelector('${extra}').focus()`);
  // What keeps the code on one line stands in it.
  await expect.poll(() => shown('[role=tooltip]')).toMatch(/Reddedilen spot: V1-.?02\/2/);

  await app.js(`document.querySelector('[data-thing="seam:V:0:2"]').focus()`);
  await app.key('Shift+F10');
  await app.click('[role=menuitem]', 'Yerleşmemiş kaynağı bağla…');
  // Counts by the beginning of the text, so that other entries of the open menus stay out.
  const offered = () =>
    app.js(
      `[...document.querySelectorAll('[role=menuitem]')].filter((one) => one.textContent.startsWith('Braket')).length`,
    );
  await expect.poll(offered).toBe(40);
  // The last menu in the document is the one opened last. The distance is far more than its
  // height; the browser stops at the end, and that brings in the other 20.
  await app.js(`[...document.querySelectorAll('[role=menu]')].at(-1).scrollTo(0, 1e6)`);
  await expect.poll(offered).toBe(60);
});

test('of a repaired tank, too, the menu of a seam shows all that can be done', async () => {
  const site = twoTanks();
  const tanks = tanksOf(site).map((tank) => ({ ...tank, api653: { enabled: true } }));
  await start(withTanks(site, tanks), 'map');
  await middleOf('seam:V:0:1');
  await app.js(`document.querySelector('[data-thing="seam:V:0:1"]').focus()`);
  await app.key('Shift+F10');
  await expect.poll(() => shown('[role=menu]')).toContain('Kaynak bağını kaldır');
  // How much of the menu lies outside its box: a content of 520 px in a box of 480 px would give
  // 40. Zero means that nothing has to be scrolled to.
  const hidden = `(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)(document.querySelector('[role=menu]'))`;
  await expect.poll(() => app.js(hidden)).toBe(0);
});

test('a film of a junction can be given a result of the horizontal weld', async () => {
  const site = twoTanks();
  // The type allows a project without a tank; this one is known to have it.
  const tank = site.tank as TankDefinition;
  const layout = layoutOf(tank);
  const junction = junctions(layout).find(({ v, end }) => v === 'V:0:2' && end === 'top') as SeamJunction;
  // The weld takes the code of the horizontal segment at the junction as its number, which ties it
  // to that seam. The id 'h' of its result is what the mark must name in the end.
  const along = newWeld({
    ...{ weldNo: layout.segments.find(({ key }) => key === junction.seg)?.code, tankId: tank.id, date: '2026-03-02' },
    ndt: [{ id: 'h', method: 'RT', cycle: 0, result: 'accept', reportNo: 'RT-1' }],
  });
  // Puts the marked tank in the first place of a copied list. This holds as long as the tank of
  // the project is also the first of its tanks.
  const tanks = tanksOf(site).with(0, addJunctionMark(tank, layout, junction));
  await start(withTanks({ ...site, welds: [...site.welds, along] }, tanks), 'map');
  await clickOn('mark:manual:V:0:2:RT:1:T');
  await expect.poll(() => shown('[role=menu]')).toContain(`V1-02 × ${along.weldNo} ·`);
  await app.click('[role=menuitem]', 'Sonuç: otomatik (sıra ile)');
  await app.click('[role=menuitemcheckbox]', `${along.weldNo} · RT · Kabul · RT-1`);
  // The choice is stored under the key of the mark, which is the name of the thing in the drawing
  // without its leading 'mark:'.
  await expect
    .poll(async () => (await stored()).tank?.markState)
    .toMatchObject({
      'manual:V:0:2:RT:1:T': { resultId: 'h' },
    });
});

test('a measurement that cannot be read is refused, and only the one that was clicked is deleted', async () => {
  // Both records get the same id, kind, course and angle and differ in value alone, so a deletion
  // that went by the id would take both.
  const twin = { id: 'tol', kind: 'peak', course: 0, angle: 0 } as const;
  const measured: readonly ToleranceRecord[] = [
    { ...twin, value: 3 },
    { ...twin, value: 20 },
  ];
  const [first, ...others] = twoTanks().tanks ?? [];
  if (!first) throw new Error('There is no tank.');
  await start(withTanks(twoTanks(), [{ ...first, tolerances: measured }, ...others]), 'map');
  const PANEL = '[data-side-panel=tol]';
  const fields = fieldsIn(app, PANEL);
  const values = async () => (await stored()).tanks?.[0]?.tolerances?.map(({ value }) => value);
  await expect.poll(() => shown(PANEL)).toContain('1 OK · 1 NOK');
  // The second character is the letter O, not a zero. This entry, the empty one and the 4 with a
  // day that February doesn't have must all leave the list untouched.
  await fields.enter('Sapma mm', '1O');
  await fields.enter('Sapma mm', '');
  await fields.write('Tarih', '31.02.2016');
  await fields.enter('Sapma mm', '4');
  // The date is at fault, not the 4, so the focus goes to the date and its text stays there to be
  // corrected.
  expect(await app.js('document.activeElement.value')).toBe('31.02.2016');
  await fields.write('Tarih', '14.05.2016');
  await fields.enter('Sapma mm', '-12,5');
  await app.key('Enter'); // nobody has measured the next one yet
  // One poll settles several things: the refused entries left nothing behind, the comma was read
  // as a decimal sign, a negative value is allowed, and the second Enter added no copy.
  await expect.poll(values).toEqual([3, 20, -12.5]);
  await app.key('Control+z');
  await expect.poll(values).toEqual([3, 20]);
  await app.key('Control+y');
  await expect.poll(values).toEqual([3, 20, -12.5]);

  await press('Sil', `${PANEL} tr:nth-child(4)`);
  await press('Sil', '[role=alertdialog]');
  // The 20 is gone while the 3 with the same id is still there.
  await expect.poll(values).toEqual([3, -12.5]);
});
