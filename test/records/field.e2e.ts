import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { saveFile } from '#backend/platform/dialogs.ts';
import { dayStamp } from '#model/days.ts';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { makePlate } from '#model/drawing/objects.ts';
import { type FieldSession, newSession } from '#model/field/fieldSession.ts';
import { rebuildPlan } from '#model/field/passPlan.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

vi.mock('#backend/platform/dialogs.ts');

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const press = (button: string) => app.click('button', button);
/** In one line. */
const shown = async (selector: string) =>
  (await app.js<string | undefined>(`document.querySelector('${selector}')?.innerText`))?.replace(/\s+/g, ' ');
const strip = () => shown('[role=toolbar][aria-label="Çalışan kronometreler"]');
const cell = (name: string) => `[aria-label="${name}"]`;

async function start() {
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.key('5');
  await expect.poll(() => shown('nav h2')).toBe('Saha kaydı');
}
/** The tests as they lie on the disk. */
async function stored(): Promise<FieldSession[]> {
  const file = await readFile(path.join(folder, 'data/Veri/field.json'), 'utf8').catch(() => '{"sessions":[]}');
  return JSON.parse(file).sessions;
}
async function enter(name: string, text: string) {
  await expect.poll(() => app.js(`document.querySelector('${cell(name)}') !== null`)).toBe(true);
  await app.js(`document.querySelector('${cell(name)}').select()`);
  await app.type(text);
  await app.key('Enter');
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-field-'));
  await start();
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('two tests are timed at once, and go on counting while nothing runs', async () => {
  await press('+ Yeni test');
  await app.key(' '); // after a press on a button the key is the stopwatch's
  await press('+ Yeni test');
  await app.key(' ');
  await expect.poll(strip).toMatch(/PQR-01 Paso 1.*PQR-02 Paso 1.*Tümünü durdur/);
  const running = ({ passes }: FieldSession) => passes.some(({ timer }) => timer.startedAt !== null);
  await expect.poll(async () => (await stored()).filter(running).length).toBe(2);
  await app.end(); // without a word to the page

  const [first] = await stored();
  const began = first?.passes[0]?.timer.startedAt ?? 0;
  await start();
  const seconds = async () => Number(/PQR-01.*?0:(\d\d)/.exec((await strip()) ?? '')?.[1]);
  await expect.poll(seconds).toBeGreaterThanOrEqual(Math.floor((Date.now() - began) / 1000) - 1);

  // Who only looks at a time that runs does not stop it.
  await app.js(`document.querySelector('tr[data-running] [aria-live=off]').click()`);
  await app.key('Tab');
  await expect.poll(strip).toMatch(/PQR-02 Paso 1/);
  await press('Tümünü durdur');
  await expect.poll(strip).toBe('Çalışan kronometre yok');
});

test('a test of a joint with two sides is planned, timed, written into its drawing and taken back', async () => {
  const drawing = createDocument('ISO2553', 'X alın');
  const bevel = { angle: 30, rootFace: 0, double: true };
  drawing.objects = [makePlate({ t: 20, x: -16, bevelR: bevel }), makePlate({ t: 20, x: 16, bevelL: bevel })];
  await app.js(`openText(${JSON.stringify(serializeDocument(drawing))}); useStore.getState().setView('field')`);

  await press('+ Yeni test');
  await press('Çizime bağla…');
  await app.js(
    `[...document.querySelectorAll('[role=dialog] button')].find((one) => one.innerText.includes('X alın')).click()`,
  );
  await expect.poll(() => shown('section h4[data-side=B]')).toContain('Arka taraf (B)');
  const { enter: plan } = fieldsIn(app, 'section');
  await plan('Katman başına paso', '1, 2');
  await plan('B paso sayısı', '2');
  await enter('Proses · Paso 1', '135');
  await enter('I [A] · Paso 1', '200');
  await enter('U [V] · Paso 1', '25');
  await enter('Uzunluk [mm] · Paso 1', '300');
  await app.js(`document.querySelector('tr[data-active] [aria-live]').click()`);
  await app.type('2:00');
  await app.key('Enter');
  await expect.poll(() => shown('tr[data-active]')).toMatch(/2:00\.0\*.*1\.6/);

  const written = () =>
    app.js<unknown>(`(({ doc }) => [doc.objects.filter(({ type }) => type === 'pass').length, doc.wps.rows.length,
      doc.wps.rows[0]?.travel ?? ''])(useStore.getState())`);
  await press('Çizime uygula');
  await expect.poll(written).toEqual([5, 5, '15']);
  await app.key('Control+z');
  await expect.poll(written).toEqual([0, 0, '']);

  await plan('PQR no', 'P-7');
  vi.mocked(saveFile).mockResolvedValue(path.join(folder, 'P-7.pdf'));
  await press('PDF olarak kaydet');
  const saved = async () => (await listFiles(folder)).filter((file) => file.endsWith('.pdf')).sort();
  await expect.poll(saved).toEqual(['P-7.pdf', `data/Saha PQR/${dayStamp()} P-7/rapor.pdf`]);
});

test('what is signed lists what was welded, on one sheet as long as it fits', async () => {
  await app.end();
  const values = { process: '135', polarity: 'DC/+', current: '150', voltage: '25', lengthMm: '300' };
  const planned = rebuildPlan(newSession({ title: 'T' }), { count: 4, grouping: [1, 3] }, { count: 2, grouping: [2] });
  const header = { ...planned.header, thicknessMm: '20', position: 'PA' };
  const passes = planned.passes.map((pass) => (pass.number < 4 ? { ...pass, ...values, done: true } : pass));
  await writeFile(
    path.join(folder, 'data/Veri/field.json'),
    JSON.stringify({ sessions: [{ ...planned, header, passes }] }),
  );
  await start();
  const pdf = path.join(folder, 'T.pdf');
  vi.mocked(saveFile).mockResolvedValue(pdf);
  await app.js(`globalThis.save = api.printPdf;
    api.printPdf = (sheet) => {
      globalThis.printed = [
        document.querySelectorAll('body > [aria-hidden] tbody tr').length,
        [...document.querySelectorAll('body > [aria-hidden] p')].map((line) => line.textContent).join(' '),
      ];
      return save(sheet);
    }; 0`);
  await press('PDF olarak kaydet');
  const pages = async () => (await readFile(pdf, 'latin1').catch(() => '')).match(/\/Type\s*\/Page\b/g)?.length;
  await expect.poll(pages).toBe(1);
  expect(await app.js('printed')).toEqual([3, expect.stringMatching(/Paso planı: 6 · .*\(A\): 4.*\(B\): 2/)]); // none of B is welded
});

test.each([
  [1440, 900],
  [1024, 600],
])('at %i × %i the open test is in sight among many, and so is what comes of each pass', async (width, height) => {
  await app.resize(width, height);
  const below = `document.querySelector('section[aria-label="Saha kaydı"]').getBoundingClientRect().bottom -
    document.querySelector('[data-record-detail] > :last-child').getBoundingClientRect().bottom`;
  await expect.poll(() => app.js(below)).toBeLessThan(3); // no test yet, and the page is full all the same
  await app.end();
  const side = { count: 2, grouping: [] };
  const sessions = Array.from({ length: 20 }, (_, at) => {
    const planned = rebuildPlan(newSession({ title: 'Tank gövdesi' }), side, side);
    return { ...planned, header: { ...planned.header, pqrNo: `PQR-${180 + at}` } };
  });
  await writeFile(path.join(folder, 'data/Veri/field.json'), JSON.stringify({ version: 1, activeId: null, sessions }));
  await start();
  await app.resize(width, height);
  const listed = () => app.js(`document.querySelectorAll('nav li').length`);
  await press('+ Yeni test');
  await expect.poll(listed).toBe(21);
  /** Whether both ends of each can be seen. */
  const inSight = (selector: string) =>
    app.js<boolean[]>(`[...document.querySelectorAll('${selector}')].map((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const isThere = (x) => element.contains(document.elementFromPoint(x, y + height / 2));
      return isThere(x + 2) && isThere(x + width - 2);
    })`);
  await expect.poll(() => inSight('nav [aria-current=true]')).toEqual([true]);

  await app.js(`document.querySelector('nav li button').click()`);
  const firstOfB = 'tr[data-side=A] + tr[data-side=B]';
  await expect.poll(() => shown(firstOfB)).toBeDefined();
  await app.js(`document.querySelector('${firstOfB}').scrollIntoView({ block: 'center' })`);
  // In a small window the number, and at the other end heat input, findings and buttons.
  const cells = width < 1440 ? ':is(:first-child, :nth-last-child(-n + 3))' : '*';
  const results = await inSight(`${firstOfB} > ${cells}`);
  expect(results).toEqual(Array(width < 1440 ? 4 : 20).fill(true));
});
