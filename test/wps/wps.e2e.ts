import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saveFile } from '#backend/platform/dialogs.ts';
import { createDocument, type DrawingDocument, serializeDocument } from '#model/drawing/document.ts';
import { makePass } from '#model/drawing/objects.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import type { SymbolStandard } from '#model/symbol/weldSymbol.ts';
import { emptyPqrRef } from '#model/wps/emptySections.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { startFullPage } from '../app/fullPage.ts';

vi.mock('#backend/platform/dialogs.ts');

const app = await startFullPage();
const { js, key, type } = app;
afterAll(() => app.end());
beforeEach(() => app.resize(1440, 900));
afterEach(() => js(`setLanguage('tr')`));

const drawing = () => js<DrawingDocument>('useStore.getState().doc');

/** Opens a drawing with three passes in two layers, and its form. */
async function open(standard: SymbolStandard) {
  const doc = createDocument(standard, 'V');
  for (const number of [1, 2, 3])
    doc.objects.push(makePass({ x: number * 4, pts: [], number, layer: Math.ceil(number / 2) }));
  await js(`openText(${JSON.stringify(serializeDocument(doc))})`);
  await key('4');
}

/** Goes to a control by its name, with the keyboard alone. */
async function tabTo(name: string, back = false) {
  const reached = () =>
    js<boolean>(`(() => {
      const { ariaLabel, labels, textContent } = document.activeElement;
      return [ariaLabel, labels?.[0]?.textContent, textContent].includes(${JSON.stringify(name)});
    })()`);
  for (let step = 0; !(await reached()); step++) {
    if (step > 200) throw new Error(`The keyboard never comes to "${name}".`);
    await key(back ? 'Shift+Tab' : 'Tab');
  }
}
async function enter(name: string, text: string, back = false) {
  await tabTo(name, back);
  await key('Control+a');
  await type(text);
  await key('Enter');
}
const shown = (selector: string) => js<string | undefined>(`document.querySelector('${selector}')?.innerText`);

test('the passes get their rows, a finding is read and put right, and all of it is undone, by keyboard alone', async () => {
  await open('ISO2553');
  const { wps: empty } = await drawing();
  await tabTo('Satırları oluştur');
  await key('Enter');
  await expect.poll(async () => (await drawing()).wps.rows.map(({ layer }) => layer)).toEqual(['1', '2', '3']);

  await tabTo('Paso bazında', true);
  await key('ArrowRight', 'Enter');
  await enter('Pasolar arası [°C] 1', '400', true);
  await key('ArrowDown');
  expect(await js('document.activeElement.ariaLabel')).toBe('Pasolar arası [°C] 2');
  await enter('En yüksek pasolar arası [°C]', '250');
  await expect
    .poll(async () => (await drawing()).wps.rows.map(({ interpass }) => interpass))
    .toEqual(['400', '400', undefined]);

  await tabTo('Pasolar arası [°C] 1', true);
  await key('Tab', 'Enter');
  await expect.poll(() => shown('[role=dialog]')).toMatch(/400 °C.*ISO 15614-1.*Madde 8\.4\.9/s);
  await key('Escape');
  await enter('Pasolar arası [°C] 1', '200', true);
  await expect.poll(() => js(`document.querySelector('table [aria-invalid=true]')`)).toBeNull();

  await tabTo('Sil 1');
  await key('Enter');
  await expect.poll(async () => (await drawing()).wps.rows.length).toBe(1);
  await expect.poll(() => js('document.activeElement.ariaLabel')).toBe('Sil 1'); // of the row beside
  await key('Enter');
  await expect.poll(async () => (await drawing()).wps.rows.length).toBe(0);
  await expect.poll(() => js('document.activeElement.textContent')).toBe('Katman / Paso');
  await key('Enter', ...'141', 'Tab', ...'ER70S', 'Enter'); // in the new row
  await expect.poll(async () => (await drawing()).wps.rows).toMatchObject([{ process: '141', filler: 'ER70S' }]);

  for (let step = 0; step < 10; step++) await key('Control+z');
  await expect.poll(async () => (await drawing()).wps).toEqual(empty);
  expect(await js('useStore.getState().canUndo')).toBe(false);
});

test('of a branch connection the pipe that is out of range is marked', async () => {
  const doc = createDocument('ISO2553', 'Dal');
  doc.objects.push(...makeBranchJoint('long').objects);
  doc.wps.joint.type = 'branch';
  const pipes = { '168,3': '10', '60,3': '12' };
  doc.wps.materials = Object.entries(pipes).map(([diameter, thickness]) => newWpsMaterial({ diameter, thickness }));
  doc.wps.pqrRef = { ...emptyPqrRef(), thickness: '5 / 10', diameter: '60,3' };
  await js(`openText(${JSON.stringify(serializeDocument(doc))})`);
  await key('4');
  const marked = `[...document.querySelectorAll('table [aria-invalid=true]')].map(({ ariaLabel }) => ariaLabel)`;
  await expect.poll(() => js(marked)).toEqual(['Kalınlık [mm] 2']);
});

test('a test in inches is recorded on the form of ASME, referred to by its procedure, and printed in full', async () => {
  await js(`setLanguage('en')`);
  await open('AWSA2.4');
  await enter('WPS no.', 'W-1');
  await tabTo('Form template');
  await key('Enter');
  await expect.poll(() => js('document.activeElement.role')).toBe('option'); // the list hears the keys from then on
  await key('ArrowDown', 'ArrowDown', 'ArrowDown', 'Enter');
  await expect.poll(() => shown('article h2')).toBe('Procedure Qualification Record (PQR)');
  await enter('PQR no.', 'PQR-7', true); // of the record, not of the procedure

  await tabTo('Create rows from passes');
  await key('Enter');
  for (const [column, text] of Object.entries({ Process: '135', 'Current [A]': '200', 'Voltage [V]': '25' }))
    await enter(`${column} 1`, text);
  await enter('Travel speed [in/min] 1', '10');
  await enter('Interpass [°F] 1', '300');
  await tabTo('Fill from pass table');
  await key('Enter');
  await tabTo('Write to WPS PQR reference', true);
  await key('Enter');
  const tested = { process: '135', heatInputMin: '30.00', heatInputMax: '30.00', interpass: '148.9' };
  await expect.poll(async () => (await drawing()).wps.pqrRef).toMatchObject({ ...tested, number: 'PQR-7' });
  expect((await drawing()).wps.header.number).toBe('W-1');

  await tabTo('Row');
  await key('Enter');
  await expect.poll(() => js('document.activeElement.ariaLabel')).toBe('Specimen 1');
  for (const [column, text] of Object.entries({ Width: '20', Thickness: '10' })) await enter(`${column} [mm] 1`, text);
  await enter('Max. load [kN] 1', '95');
  await expect.poll(() => shown('[aria-label^="Tensile"] tbody [data-computed]')).toBe('475');

  const dialog = Promise.withResolvers<null>();
  vi.mocked(saveFile).mockReturnValue(dialog.promise);
  const remarks = 'Welded in the shop, witnessed by the examining body, and accepted without remarks. '
    .repeat(5)
    .trim();
  await enter('Remarks', remarks);
  await app.click('button', 'Save as PDF');
  await expect.poll(() => vi.mocked(saveFile).mock.lastCall?.[1]).toMatchObject({ proposal: 'PQR-7.pdf' });
  await app.window.page('Emulation.setEmulatedMedia', { media: 'print' });
  const paper = await js<string>('document.body.innerText');
  expect(paper).toContain(remarks);
  expect(paper).toMatch(/^Procedure Qualification Record.*Interpass\n°F.*30\.00\s+300.*475/s);
  dialog.resolve(null);
  await app.window.page('Emulation.setEmulatedMedia', { media: '' });
});

test('upright paper has room for every column of a weld from both sides', async () => {
  const doc = createDocument('AWSA2.4', 'X');
  const filled = { process: 'FCAW', filler: 'ER70S-6', wireDia: '0.094', polarity: 'DCEN', transfer: 'Short circuit' };
  const ranges = { wireSpeed: '250-300', current: '160-190', voltage: '23-26', travel: '2.5-3.5' };
  doc.wps.rows = ([undefined, 'B'] as const).map((side, at) =>
    newWpsRow({ ...filled, ...ranges, side, layer: `${at + 1}`, preheat: '100-120', interpass: '150-315' }),
  );
  await js(`openText(${JSON.stringify(serializeDocument(doc))})`);
  await key('4');
  await expect.poll(() => shown('table tbody tr + tr')).toContain('B');
  const dialog = Promise.withResolvers<null>();
  vi.mocked(saveFile).mockClear().mockReturnValue(dialog.promise);
  await app.click('button', 'PDF olarak kaydet');
  await expect.poll(() => vi.mocked(saveFile).mock.calls.length).toBe(1); // the sheet is there until it is answered
  await app.resize(718, 1050); // between the margins of A4
  await app.window.page('Emulation.setEmulatedMedia', { media: 'print' });
  const beyond = `Math.max(...Array.from(document.querySelectorAll('body > [aria-hidden] table'), (table) =>
    table.getBoundingClientRect().right - table.closest('article').getBoundingClientRect().right))`;
  expect(await js<number>(beyond)).toBeLessThan(1);
  dialog.resolve(null);
  await app.window.page('Emulation.setEmulatedMedia', { media: '' });
});

test('in the smallest window every polarity can be read', async () => {
  await app.resize(1024, 600);
  for (const [standard, polarities] of [
    ['ISO2553', ['DC+', 'DC−']],
    ['AWSA2.4', ['DCEP', 'DCEN']],
  ] as const) {
    const doc = createDocument(standard, 'V');
    doc.wps.rows.push(...polarities.map((polarity) => newWpsRow({ polarity })));
    await js(`openText(${JSON.stringify(serializeDocument(doc))})`);
    await key('4');
    await tabTo('Polarite 2');
    const whole = `[...document.querySelectorAll('[aria-label^="Polarite "] > span')]
      .filter(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth).map(({ innerText }) => innerText)`;
    await expect.poll(() => js(whole)).toEqual(polarities);
  }
});
