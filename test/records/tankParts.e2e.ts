/*
 * Checks in the running app how the parts of a tank are edited: the marks of a seam from the
 * drawer of its weld, then an opening, a patch and the heat of a plate from the map. beforeEach
 * saves one project with two tanks and opens the app on it, so the tests share the starting data
 * but no changes. They act through dialogs and then compare the page with the file, which stored
 * reads again at each call. The app has to end before its folder is removed.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { twoTanks } from './twoTanks.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const file = () => path.join(folder, 'data/Veri/weldlog.json');
const press = (button: string) => app.click('button', button);
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
const dialog = () => shown('[role=dialog]');
/**
 * Gives the two tanks by their place in the file and the welds of the project. The plain JSON is
 * compared, with no types to vouch for its shape.
 */
async function stored() {
  const { tanks = [], welds } = JSON.parse(await readFile(file(), 'utf8')).projects[0];
  return { first: tanks[0], second: tanks[1], welds };
}

/** A segment of the second tank has a weld of its own, and that one is on a request. */
function project() {
  const source = { kind: 'request', requestNo: 'NDT-7' };
  const marks = [{ key: 'request:HS:0:2:UT:1', method: 'UT', extent: 'spot', auto: false, source }];
  const [first, second] = tanksOf(twoTanks());
  if (!first || !second) throw new Error('There are two.');
  // The link is by id: 'segment' here is the id of the weld made below. Its number W-7 differs
  // from the code H1-02 of the seam, so the two can't be matched by text.
  const now = withTanks(twoTanks(), [first, { ...second, seamData: { 'HS:0:2': { weldId: 'segment', marks } } }]);
  const weld = newWeld({ id: 'segment', weldNo: 'W-7', tankId: 'T-02', date: '2026-03-04' });
  return { ...now, welds: [...now.welds, weld] };
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-parts-'));
  await mkdir(path.dirname(file()), { recursive: true });
  await writeFile(file(), JSON.stringify({ version: 1, projects: [project()], activeId: 'tanks' }));
  app = await startFullPage(folder);
  await app.resize(1024, 600);
  await app.js(`useStore.getState().setView('tools')`);
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('the drawer of a weld goes by the seam of its own tank, and leads there', async () => {
  const section = '[role=dialog] section[aria-label="Tank haritası"]';
  /** Rows far from the screen are not drawn. */
  const seam = async () => {
    // Has to be repeated at each poll, because the drawer may scroll away again or draw the
    // section late; the ?. covers the time before it exists.
    await app.js(`document.querySelector('${section}')?.scrollIntoView()`);
    return shown(section);
  };
  /** The drawer scrolls to its first field when that gets the focus. */
  const open = async (id: string, weldNo: string) => {
    await app.js(`useWeldLog.getState().setFocusWeld('${id}')`);
    // Waiting for the focus also waits for the scrolling that comes with it, which would otherwise
    // undo the scrolling to the section.
    await expect.poll(() => app.js('document.activeElement.value')).toBe(weldNo);
  };
  await open('segment', 'W-7');
  await expect.poll(seam).toMatch(/Dikiş H1-02 \(Weld Log no W-7\).*Weld Log NDT talebi NDT-7/);
  await app.click('table[aria-label^="NDT işareti · kaynak"] [aria-label="Sil"]');
  // The mark goes, the weld stays linked: an empty list is left beside the same weldId.
  await expect.poll(async () => (await stored()).second.seamData['HS:0:2']).toEqual({ weldId: 'segment', marks: [] });
  await app.key('Escape');

  await open('T-02 V1-01', 'V1-01');
  await expect.poll(seam).toMatch(/Dikiş V1-01 · .* EN 14015/);
  await app.click('table[aria-label^="NDT işareti (kural"] button', 'Kaldır…');
  // The reason must have the focus before typing starts, or the letters would go elsewhere.
  await expect.poll(() => app.js('document.activeElement.labels?.[0]?.textContent')).toContain('gerekçesi');
  await app.type(' tekrar ');
  await press('Tamam');
  await expect.poll(seam).toContain('Kaldırıldı: tekrar · ');
  const decisions = async () => Object.values((await stored()).second.markState ?? {});
  // A mark made by a rule is not deleted like the requested one above. It gets a decision in
  // markState, where the dismissal is kept.
  await expect.poll(decisions).toContainEqual(expect.objectContaining({ dismissed: expect.anything() }));

  await press('Haritada göster');
  await expect.poll(dialog).toBe('');
  await expect.poll(() => shown('[role=tabpanel] [role=tab][aria-selected=true]')).toBe('Tank haritası');
  // activeTank is kept by project, and 'tanks' is the id of this one. The drawer has thus switched
  // the map to the tank of its weld.
  expect(await app.js(`useWeldLog.getState().activeTank.tanks`)).toBe('T-02');
});

test('an opening, a patch and a plate are entered on the map, and nothing typed is lost', async () => {
  const fields = fieldsIn(app, '[role=dialog]');
  await app.resize(1440, 900);
  await app.js(`useWeldLog.getState().setView('map')`);
  await app.click('button', 'Manhol / nozul');
  await expect.poll(() => fields.shown('Etiket')).toBe('M1');
  // Puts the caret before the suggested M1. The a must then come in there, as a capital, and not
  // replace the suggestion.
  await app.js('document.activeElement.setSelectionRange(0, 0)');
  await app.key('a');
  expect(await fields.shown('Etiket')).toBe('AM1');
  await fields.write('Kot — tabandan merkez (mm)', '');
  // Spread into single keys, so the field passes through '1200,' on the way. That unfinished
  // number must not be rewritten while it is typed.
  await app.key(...'1200,5');
  expect(await fields.shown('Kot — tabandan merkez (mm)')).toBe('1200,5');
  // A letter O in the middle: the number can't be read, so saving is barred until it is corrected.
  await fields.write('Boyun dış çapı (mm)', '6O0');
  await expect.poll(() => shown('[role=dialog] [data-kind=primary][aria-disabled=true]')).toBe('Kaydet');
  await fields.write('Boyun dış çapı (mm)', '600');
  await press('Kaydet');
  await expect.poll(dialog).toBe('');
  // The comma has become 1200.5. Nobody typed padDia; it is filled in, here as twice the 600 of
  // the neck.
  const opening = { tag: 'AM1', size: 600, elevation: 1200.5, padDia: 1200 };
  await expect.poll(async () => (await stored()).first.openings).toMatchObject([opening]);

  await app.click('button', 'Yama / insert');
  await fields.write('Genişlik (mm)', '1.800'); // as tables write it
  // Fills in the height from the course, which is the 2400 stored below. The width typed as 1.800
  // is stored as 1800, its point taken for a thousands separator.
  await press('Kuşak yüksekliği');
  await expect.poll(dialog).toContain('8.1.2.2 e');
  await press('Kaydet');
  await expect.poll(async () => (await stored()).first.patches).toMatchObject([{ tag: 'IP1', w: 1800, h: 2400 }]);

  const plate = `document.querySelector('[data-thing="plate:P:0:2"]').getBoundingClientRect()`;
  // Aims below the middle, at 70% of the height: a plate from y = 100 that is 200 px high is
  // clicked at 240.
  const [x = 0, y = 0] = await app.js<number[]>(
    `(({ x, y, width, height }) => [x + width / 2, y + height * 0.7])(${plate})`,
  );
  await app.drag([[x, y]]);
  await fields.enter('Heat no', 'H-123');
  // The plate lies between two vertical seams, so its heat number must reach both welds and no
  // third one.
  await expect
    .poll(async () => (await stored()).welds.filter((weld: { heat1?: string }) => weld.heat1 === 'H-123'))
    .toMatchObject([{ id: 'T-01 V1-01' }, { id: 'T-01 V1-02' }]);
});
