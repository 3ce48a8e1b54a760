import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-demo-'));
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

const data = (...names: string[]) => path.join(folder, 'data', ...names);
/** The user's own files, each with its bytes. */
async function own(): Promise<Record<string, string>> {
  const files = (await listFiles(data())).filter((name) => !name.startsWith('_Demo/'));
  return Object.fromEntries(await Promise.all(files.map(async (name) => [name, await readFile(data(name), 'latin1')])));
}

/** What the page answers as soon as it is there; it may be on its way to another one. */
const shows = <Value>(expression: string) => expect.poll(() => app.js<Value>(expression).catch(() => 'not yet'));
const strip = `document.querySelector('[aria-label="Demo modu"]') !== null`;
const drawing = `useStore.getState().filePath?.split(/[\\\\/]/).at(-1)`;
const buttonOf = (text: string) =>
  `[...document.querySelectorAll('button')].find((one) => one.textContent === '${text}')`;

async function endDemo(): Promise<void> {
  await app.click('button', 'Demoyu bitir');
  await app.click('button', 'Demoyu bitir ve verileri sil');
  await shows(strip).toBe(false);
  await shows('document.querySelector("[role=status]").textContent').toContain('gerçek verilerinizle');
}

const view = 'useStore.getState().view';
const tab = 'document.querySelector("[role=tab][aria-selected=true]").textContent';

/** In the tour's order: what each step opens. */
const STEPS: [shown: string, expected: unknown][] = [
  [view, 1],
  [view, '3d'],
  [view, 'wps'],
  [`${view} + ${drawing}.slice(0, 3)`, 'wps04 '],
  [view, 'wps'],
  [view, 'field'],
  [`${tab} + useWeldLog.getState().view`, expect.stringMatching(/Weld Log.*log$/)],
  [`${tab} + useWeldLog.getState().view`, expect.stringMatching(/Weld Log.*requests$/)],
  [tab, expect.stringContaining('Kaynakçılar')],
  [tab, expect.stringContaining('Sarf malzeme')],
  [`${view} + ${drawing}.slice(0, 3)`, '106 '],
  ['useStore.getState().libraryOpen', true],
];

test('a newcomer stands in the example with one press, is led through it, and finds nothing of it in the end', async () => {
  app = await startFullPage(folder, undefined, true);
  const source = `new MutationObserver(() => { globalThis.greeting ??= document.querySelector('[role=dialog]')?.textContent; })
    .observe(document, { childList: true, subtree: true })`;
  await app.window.page('Page.addScriptToEvaluateOnNewDocument', { source });
  await app.reload();
  await shows('globalThis.greeting').toContain('anonim'); // whole at once: nothing moves under the pointer
  await app.key('Escape');
  await app.click('button', 'Deneme veri setiyle keşfet');
  await shows(strip).toBe(true);
  await shows(drawing).toMatch(/^01 .*velkor$/);
  for (const [step, [shown, expected]] of STEPS.entries()) {
    await app.click('[aria-expanded][data-demo-tour]');
    await app.js(`document.querySelectorAll('section[data-demo-tour] li > button:last-child')[${step}].click()`);
    await shows(shown).toEqual(expected);
  }
  await app.js('useStore.getState().setLibraryOpen(false)');
  await app.end();

  app = await startFullPage(folder);
  await shows('document.querySelector("[aria-expanded][data-demo-tour]")?.textContent').toContain(`${STEPS.length}/12`);
  expect(await app.js('document.title')).toMatch(/^[^(]* \(Demo\)$/);
  await app.js(`useStore.getState().exec('', ({ meta }) => { meta.title = 'tried'; })`);
  await app.key('Control+s');
  await shows('useStore.getState().revision === useStore.getState().savedRevision').toBe(true);
  expect(await readFile(data('_Demo/Çizimler', await app.js(drawing)), 'utf8')).toContain('tried');
  await endDemo();
  expect(await readdir(data())).not.toContain('_Demo');
  expect(await app.js('Object.keys(localStorage).filter((key) => key.startsWith("vnl.demo."))')).toEqual([]);
  expect(await app.js('document.querySelector("[role=dialog]")')).toBeNull();
});

test('who chooses English in the greeting reads the greeting and the example in English', async () => {
  app = await startFullPage(folder, undefined, true);
  await app.click('button', 'English');
  await app.click('button', 'Explore with the sample data set');
  await shows(drawing).toMatch(/^01 Single-V plate butt/);
  const notes = `useStore.getState().doc.objects.flatMap(({ text = [] }) => text).join()`;
  expect(await app.js(notes)).toContain('Root: 141');
});

test('own work comes back as it was: the unsaved drawing, what was half typed, every record and every choice', async () => {
  app = await startFullPage(folder);
  await app.js(`useStore.getState().exec('', ({ meta }) => { meta.title = 'Köprü'; });
    useWeldLog.getState().addProject('Saha');
    localStorage.setItem('vnl.tools.tab', 'data');
    useStore.getState().setView('wps')`);
  const { write, shown } = fieldsIn(app, 'main');
  await write('WPS no', 'WPS 7');
  await app.js('useStore.getState().setSettingsOpen(true)');
  await shows(`${buttonOf('Demo veri setini başlat')} !== undefined`).toBe(true);
  await app.js(`${buttonOf('Demo veri setini başlat')}.click()`); // which leaves the keyboard in the field
  await app.click('button', 'Kaydetmeden devam');
  await shows(strip).toBe(true);
  const before = await own();
  expect(before['Veri/weldlog.json']).toContain('Saha');
  expect(await app.js(`localStorage.getItem('vnl.tools.tab')`)).toBe('weldlog');

  await app.js(`useWeldLog.getState().addProject('tried'); useStore.getState().setView('tools');
    localStorage.setItem('vnl.tools.tab', 'welders')`);
  await endDemo();
  expect(await own()).toEqual(before);
  expect(await readdir(data())).not.toContain('_Demo');
  expect(await app.js(`localStorage.getItem('vnl.tools.tab')`)).toBe('data');
  await shows('useStore.getState().doc.meta.title').toBe('Köprü');
  expect(await app.js('useStore.getState().revision !== useStore.getState().savedRevision')).toBe(true);
  await app.js(`useStore.getState().setView('wps')`);
  await expect.poll(() => shown('WPS no')).toBe('WPS 7');
});

test('an own drawing that was opened in the demo does not lose its changes without a question', async () => {
  app = await startFullPage(folder);
  await app.js(
    `useStore.getState().setView('tools'); dispatchEvent(new CustomEvent('vnl:tools-tab', { detail: 'data' }))`,
  );
  await app.click('[role=tab]', 'Veri ve yedek');
  await app.click('button', 'Demo veri setini başlat');
  await shows(drawing).toMatch(/^01 /);
  await app.js(`useStore.getState().setView('tools')`);
  await app.click('[role=tab]', 'Veri ve yedek');
  await shows(`${buttonOf('Şimdi yedekle')}?.ariaDescription`).toContain('Demo'); // there would be none
  await app.js(
    `useStore.setState({ filePath: '/home/own.velkor' }); useStore.getState().exec('', ({ meta }) => { meta.title = 'mine'; })`,
  );
  await app.click('button', 'Demoyu bitir');
  await app.click('button', 'Demoyu bitir ve verileri sil');
  await shows('document.querySelectorAll("[role=alertdialog]").length').toBe(2);
  await app.asked();
  await app.key('Escape');
  await shows('document.querySelector("[role=alertdialog]")').toBeNull();
  expect(await app.js('useStore.getState().doc.meta.title')).toBe('mine');
  await app.js(`useStore.getState().markSaved('/home/own.velkor', useStore.getState().revision)`);
  await endDemo();
});
