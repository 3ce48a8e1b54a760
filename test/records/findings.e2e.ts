import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { newSession } from '#model/field/fieldSession.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

const pass = { process: '135', polarity: 'DC+', current: '150', voltage: '25', travel: '20' };
const doc = createDocument();
doc.wps.qualification = { impactRequired: true };
doc.wps.materials = [newWpsMaterial({ thickness: '12' })];
doc.wps.rows = [newWpsRow({ ...pass, layer: '1', current: '250' })];

const folder = await mkdtemp(path.join(tmpdir(), 'trivane-findings-'));
const session = newSession();
const tested = {
  ...session,
  binding: { kind: 'doc', docId: doc.id, title: '' },
  passes: session.passes.map((one) => ({ ...one, ...pass })),
};
await mkdir(path.join(folder, 'data/Veri'), { recursive: true });
await writeFile(path.join(folder, 'data/Veri/field.json'), JSON.stringify({ version: 1, sessions: [tested] }));

const app = await startFullPage(folder);
const { js, key } = app;
await js(`useStore.getState().loadDocument(${JSON.stringify(doc)}, null); useStore.getState().setView('wps')`);
afterAll(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a value that breaks the limits of the linked test is found, explained, and settled by another value', async () => {
  const badge = `document.querySelector('[aria-label^="Hata — 1 bulgu: Paso 1: ısı girdisi"]')`;
  await expect.poll(() => js(`${badge} !== null`)).toBe(true);
  await js(`${badge}.focus()`);
  await key('Enter');
  await expect.poll(() => js(`document.querySelector('[role=dialog]')?.innerText`)).toContain('Madde 8.4.7');
  await key('Escape');
  await js(`document.querySelector('[aria-label="Akım [A] 1"]').select()`);
  await app.type('150');
  await key('Enter');
  await expect.poll(() => js(`${badge} === null`)).toBe(true);
  await js('useStore.getState().undo()');
  await expect.poll(() => js(`${badge} !== null`)).toBe(true);
});

test('the calculator follows what is typed, and goes back to the drawing', async () => {
  const range = () => js(`document.querySelector('table[aria-label=Kapsam] td')?.firstChild.textContent`);
  await expect.poll(range).toBe('3–12 mm');
  await fieldsIn(app, 'section').write('Test parçası kalınlığı t', '20');
  await expect.poll(range).toBe('10–40 mm');
  await app.click('button', 'Belgeden al');
  await expect.poll(range).toBe('3–12 mm');
});

test('what holds for many passes is one item that names them, and counts for each', async () => {
  const many = createDocument();
  many.wps.qualificationStandard = 'ASME-IX';
  many.wps.rows = Array.from({ length: 20 }, (_, at) =>
    newWpsRow({ ...pass, pass: at + 1, layer: `${at + 1}`, filler: at === 0 ? 'ER70S-3' : 'ER70S-6' }),
  );
  await js(`useStore.getState().loadDocument(${JSON.stringify(many)}, null); useStore.getState().setView('wps')`);
  const head = `document.querySelector('[aria-label="Standart bulguları"] > button')`;
  await expect.poll(() => js(`${head}?.innerText`)).toContain('41');
  await js(`${head}.click()`);
  const items = () =>
    js<string[]>(`[...document.querySelectorAll('[aria-label="Standart bulguları"] > ol > li > :first-child')]
      .map(({ innerText }) => innerText.replace(/\\s+/g, ' '))`);
  const [one, others] = ['Bilgi Katman / Paso 1', 'Bilgi Katman / Paso 2–20'];
  await expect.poll(items).toEqual(['Bilgi', one, others, one, others]);
});
