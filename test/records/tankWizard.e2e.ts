/*
 * Goes through the making of a tank in a new project, from the first dialog to the saved file. The
 * app starts on an empty data folder, so the project must be made in the test before the wizard
 * can open. The steps build on each other: the diameter typed first and the capacity give the
 * courses, and a later change of the plates has to be noticed. Between steps the test waits for
 * the focus on the next title, so that a press does not fall on the step before.
 */
import { mkdir, mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const press = (button: string) => app.click('button', button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
const focused = () => app.js<string>('document.activeElement.textContent');
/**
 * The last project is the one just made.
 */
const stored = async (): Promise<WeldLogProject> =>
  JSON.parse(await readFile(path.join(folder, 'data/Veri/weldlog.json'), 'utf8')).projects.at(-1);

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-wizard-'));
  await mkdir(path.join(folder, 'data/Veri'), { recursive: true });
  app = await startFullPage(folder);
  await app.resize(1024, 600);
  await app.js(`useStore.getState().setView('tools')`);
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a new project gets its tank from a capacity, and nothing typed is lost on the way', async () => {
  const fields = fieldsIn(app, '[role=dialog]');
  await press('Proje oluştur');
  await press('Oluştur ve tank tanımla');
  await press('Tank oluştur');
  await fields.write('Tank etiketi', 'TK-100');
  await press('İleri');
  await expect.poll(focused).toBe('Gövde ve plakalar');

  // A press beside the dialog, in the middle of a number.
  await fields.write('İç çap D (mm)', '12 000,5');
  // A press at the left edge of the window, outside the dialog. Half-entered work must lead to a
  // question and not simply be lost.
  await app.drag([[4, 300]]);
  await expect.poll(() => shown('[role=alertdialog]')).toContain('Girilenler atılsın mı?');
  // The focus is on going on with the editing, so a hasty Enter would discard nothing.
  await expect.poll(focused).toBe('Düzenlemeye devam et');
  await app.key('Escape');
  await expect.poll(() => shown('[role=alertdialog]')).toBe('');
  // Escape has answered the question without closing the wizard. The number is still there, its
  // space for the thousands taken out.
  expect(await fields.shown('İç çap D (mm)')).toBe('12000,5');

  await app.click('[role=dialog] [role=combobox]');
  await app.click('[data-open] [role=option]', 'Kapasite (m³)');
  await expect.poll(() => shown('[role=dialog] section')).toContain('→ H = ');
  const capacity =
    '[...document.querySelectorAll("label")].find((one) => one.textContent.startsWith("Kapasite")).control';
  await app.js(`${capacity}.select()`);
  await app.type('1100');
  await press('Kuşakları hesapla');
  // By geometry alone, 1100 m³ over a diameter of 12.0005 m needs about 9.7 m of height; it comes
  // out as five courses, K5 on top.
  await expect.poll(() => shown('[aria-label="Kuşaklar"]')).toMatch(/K5 .* K1 taban/);
  // A thickness is taken, and the next text takes its place.
  const thickness = `document.querySelector('[aria-label="t (mm) K5"]')`;
  await app.js(`${thickness}.focus(); ${thickness}.select()`);
  await app.key('7', 'Enter', '8', 'Enter');
  expect(await app.js(`${thickness}.value`)).toBe('8');
  // The wheel goes on over the drawing, which is only to be seen here.
  const scrolled = () => app.js<number>('document.querySelector("[role=dialog] section").parentElement.scrollTop');
  const [x, y] = await app.js<[number, number]>(`(() => {
    const drawing = document.querySelector('[role=dialog] [role=img]').parentElement;
    drawing.scrollIntoView({ block: 'end' });
    const { left, top } = drawing.getBoundingClientRect();
    return [left + 40, top + 40];
  })()`);
  // The drawing was scrolled to the lower edge before this, which leaves room to scroll back up.
  const before = await scrolled();
  // Sent through the browser's own input, since a wheel event made by a script would not scroll
  // the page. A negative deltaY goes up, so scrollTop must fall.
  await app.window.page('Input.dispatchMouseEvent', { type: 'mouseWheel', x, y, deltaX: 0, deltaY: -60 });
  await expect.poll(scrolled).toBeLessThan(before);

  // A number that can't be read doesn't stay behind unseen.
  await fields.write('İç çap D (mm)', '12 bin');
  await press('İleri');
  // The step is refused: the focus is back in the field, and the text is kept as it was typed.
  await expect.poll(() => app.js('document.activeElement.value')).toBe('12 bin');
  await fields.write('İç çap D (mm)', '12000,5');
  await fields.write('Plaka boyu', '8000'); // and the courses are not computed anew
  await press('İleri');
  await expect.poll(told).toMatch(/^Yazılan ölçüler kuşaklara uygulanmadı/);
  // Answers the open question for the five courses at once, which is why each of them is stored as
  // closed.
  await press('Tümüne Evet');
  for (const title of ['Taban', 'Numaralandırma ve kodlar', 'Özet']) {
    await press('İleri');
    await expect.poll(focused).toBe(title);
  }
  await press('Kaydet');
  await expect.poll(told).toBe('Tank oluşturuldu.');
  await expect.poll(async () => (await stored()).tank?.tag).toBe('TK-100');
  const { tank, discipline } = await stored();
  expect(discipline).toBe('Tank');
  // The filled array also demands exactly five courses. The capacity is still the 1100 typed,
  // although the diameter was written again afterwards.
  expect(tank).toMatchObject({ diameter: 12_000.5, capacity: 1100, courses: Array(5).fill({ closure: 'closed' }) });
});
