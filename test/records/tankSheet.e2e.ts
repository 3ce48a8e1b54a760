/*
 * Prints the map of a tank to PDF and measures the result: the paper of its pages and whether
 * texts on the sheet collide. It also follows a link from the dashboard. The target folder is
 * given by an environment variable that must be set before the app starts, and pages reads the
 * first file it finds there, so a test that prints twice has to empty the folder in between. The
 * check for collisions runs in the page at the moment of printing and leaves its findings in
 * globals.
 */
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startFullPage } from '../app/fullPage.ts';
import { twoTanks } from './twoTanks.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const at = (...names: string[]) => path.join(folder, ...names);
const press = (button: string) => app.click('button', button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
/** In mm, of each page. */
async function pages(): Promise<string[]> {
  const [file = ''] = await readdir(at('out'));
  // latin1 turns each byte into one character, so the compressed parts of the PDF can't spoil the
  // search for the page sizes.
  const sizes = (await readFile(at('out', file), 'latin1')).matchAll(/\/MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/g);
  // A point is 1/72 inch and an inch is 25.4 mm: 1190.55 points give 420 mm. Rounding takes up the
  // small remainder.
  const inMm = (points = '') => Math.round((Number(points) * 25.4) / 72);
  return [...sizes].map(([, width, height]) => `${inMm(width)} × ${inMm(height)}`);
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-sheet-'));
  // Before startFullPage, so that the app finds the variable from its start; afterEach takes it
  // back.
  vi.stubEnv('TRIVANE_PDF_OUT', at('out'));
  await mkdir(at('out'));
  await mkdir(at('data/Veri'), { recursive: true });
  const log = { version: 1, projects: [twoTanks()], activeId: 'tanks' };
  await writeFile(at('data/Veri/weldlog.json'), JSON.stringify(log));
  app = await startFullPage(folder);
  await app.resize(1024, 600);
  await app.js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('map')`);
});
afterEach(async () => {
  await app.end();
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/** Texts that cover each other, and those beyond the frame. The badges of repairs are signs, no texts. */
const CROWDED = `{
  const drawn = [...document.querySelectorAll('body > [aria-hidden] svg text')];
  const texts = drawn.filter((text) => text.textContent !== 'R').map((text) => {
    const { x, width } = text.getBBox();
    const [y, size] = ['y', 'font-size'].map((name) => Number(text.getAttribute(name)));
    return { text: text.textContent, x, right: x + width, top: y - 0.7 * size, y };
  });
  const isOver = (a, b) => a.x < b.right && b.x < a.right && a.top < b.y && b.top < a.y;
  globalThis.crowded = texts.flatMap((a, i) => [
    ...(a.x < 10 || a.right > 410 || a.top < 10 || a.y > 287 ? [a.text] : []),
    ...texts.slice(i + 1).filter((b) => isOver(a, b)).map((b) => a.text + ' ' + b.text),
  ]);
  globalThis.written = texts.length;
}`;

test('the sheet and its lists come out on their paper, whatever happens to the dialog meanwhile', async () => {
  // Wraps the printing so that the check sees the sheet while it is in the document, just before
  // it is handed over. The 0 at the end keeps the function from being the result of the call.
  await app.js(`globalThis.save = api.printPdf; api.printPdf = (sheet) => { ${CROWDED}; return save(sheet); }; 0`);
  await press('Yazdır');
  // The longest text at the left of the shell.
  await app.js(`useWeldLog.getState().mutate(({ tank, ...project }) => {
    const courses = tank.courses.map((course) => ({ ...course, thickness: 10.5 }));
    return { ...project, tank: { ...tank, courses } };
  })`);
  await app.click('label', 'Kuşak kalınlık sütunu (1 → 22 mm)');
  await app.click('label', 'Tolerans sonuçları sayfası');
  await press('PDF kaydet');
  // Pressed while the PDF may still be in the making: the dialog closes, and the file must come
  // out all the same.
  await app.key('Escape');
  await expect.poll(told).toBe('PDF kaydedildi (arşiv kopyası: Tank klasörü).');
  expect(await shown('[role=dialog]')).toBe('');
  expect(await pages()).toEqual(['420 × 297', '420 × 297', '420 × 297']);
  // An empty list of collisions would also come from a selector that finds nothing, so the number
  // of texts is checked with it.
  expect(await app.js('[written > 100, crowded]')).toEqual([true, []]);
  expect(await readdir(at('data/Projeler'), { recursive: true })).toContainEqual(
    expect.stringContaining('T-01 Kaynak haritası'),
  );

  await press('Yazdır');
  await press('A2 yatay');
  // The dialog remembers its choices: this click and the next turn off the two extra pages of the
  // first print, which leaves one.
  await app.click('label', '2. sayfa: RT film listesi');
  await app.click('label', 'Tolerans sonuçları sayfası');
  await rm(at('out'), { recursive: true });
  await mkdir(at('out'));
  // The message of the first print begins the same way. Without clearing it the poll would pass
  // before the second file is there.
  await app.js('useStore.setState({ toast: null }); 0');
  await press('PDF kaydet');
  await expect.poll(told).toMatch(/^PDF kaydedildi/);
  expect(await pages()).toEqual(['594 × 420']);
});

test('each figure of the dashboard leads to its seam', async () => {
  await press('Pano');
  await expect.poll(() => shown('[aria-label^="Proje özeti"]')).toMatch(/T-01 \(seçili\) 1\/2 .* T-02 1\/2/);
  await app.click('[aria-label="Bugün yapılacak"] th[scope=row]', 'V1-02');
  // The list was on the dashboard, so its absence shows that the click has led away from there.
  await expect.poll(() => app.js('document.querySelector("[aria-label^=\\"Bugün\\"]")')).toBeNull();
});
