/*
 * Takes one stored flange inspection through its checks to the printed report, and through adding
 * and removing attachments. The setup writes the record to disk before the application starts,
 * then opens it in the page. The first test fills the checks mostly by typing and Enter, and
 * compares where the keyboard stands, what is saved and what the report says. The second drops
 * files on the photo and document sections and follows their copies in the data folder.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { defaultContext } from '#model/inspection/record/context.ts';
import { type CheckEntry, emptyRecord, type InspectionRecord } from '#model/inspection/record/inspection.ts';
import { findStandard } from '#model/inspection/registry.ts';
import { startFullPage } from '../app/fullPage.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const at = (...names: string[]) => path.join(folder, ...names);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
/**
 * The names come relative to the folder given, with subfolders in them, as in
 * `2026-03-05/MM-2026-0001 - F-12.pdf`.
 */
const names = (part: string) => listFiles(at(part));
const row = (check: string) => `article[aria-label="${check}"]`;
const isShown = (check: string) => app.js<boolean>(`document.querySelector('${row(check)}') !== null`);
/** What the control is called that has the keyboard. */
const reached = () =>
  app.js<string>(`(({ ariaLabel, labels, textContent }) => ariaLabel ?? labels?.[0]?.textContent ?? textContent)(
    document.activeElement)`);
async function stored(): Promise<InspectionRecord> {
  return JSON.parse(await readFile(at('data/Veri/muayene.json'), 'utf8')).records[0];
}
/**
 * Undefined as long as nothing is recorded for the check, so a poll can wait on it.
 */
const entry = async (id: string): Promise<CheckEntry | undefined> =>
  (await stored()).checks.find(({ checkId }) => checkId === id);

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-checks-'));
  vi.stubEnv('TRIVANE_PDF_OUT', at('out'));
  for (const part of ['out', 'data/Veri']) await mkdir(at(part), { recursive: true });
  const standard = findStandard('b16.5');
  // The tag contains a slash, which can't be part of a file name. The report is expected to be
  // called `F-12`.
  const record = emptyRecord({
    id: 'r',
    no: 'MM-2026-0001',
    date: '2026-03-05',
    family: 'flange',
    standardId: 'b16.5',
    context: standard && defaultContext(standard),
    item: { ...emptyRecord().item, tag: 'F/12' },
  });
  await writeFile(at('data/Veri/muayene.json'), JSON.stringify({ v: 1, records: [record], seq: {} }));
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools')`);
  await app.click('[role=tab] > span', 'Malzeme muayene');
  // The row header holds number and date without a space between them, so the text to find is both
  // run together.
  await app.click('tbody th', 'MM-2026-000105.03.2026');
});
afterEach(async () => {
  await app.end();
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a flange is measured without a look at the screen, and its report says what failed', async () => {
  await app.click('button', 'Kontrollere geç →');
  await expect.poll(reached).toBe('Radyal uzunluk');
  const [finish, serration, thickness] = ['Yüzey pürüzlülüğü (Ra)', 'Diş sıklığı (tavsiye)', 'Flanş kalınlığı (tf)'];
  // Shows just the checks that are still open, so one that gets decided has to leave the list.
  // That is what `isShown` is asked about below.
  await app.js(`[...document.querySelectorAll('button')].find((one) => one.textContent.startsWith('Açık')).click()`);

  // Decided with its first digit, a check stays while it is written in and until the next press is over.
  await app.click(`${row(finish)} input`);
  await app.type('4,1');
  // The next box is scrolled into sight before it is measured, as the pointer goes to fixed
  // coordinates.
  const { x, y } = await app.js<{ x: number; y: number }>(`(() => {
    const next = document.querySelector('${row(serration)} input');
    next.scrollIntoView({ block: 'center' });
    return next.getBoundingClientRect().toJSON();
  })()`);
  // The callback looks while the button is still down. If the finished check vanished at that
  // moment, the rows would move up and the release would miss the box that was pressed.
  await app.drag([[x + 9, y + 9]], {}, async () => expect(await isShown(finish)).toBe(true));
  await expect.poll(() => isShown(finish)).toBe(false);
  expect(await reached()).toBe('Diş / inç');

  // Enter leads from box to box and on into the next check: 50 goes to the threads per inch, 24,1
  // to the measured and 23,9 to the nominal thickness.
  for (const value of ['50', '24,1', '23,9']) {
    await app.type(value);
    await app.key('Enter');
  }
  expect(await isShown(thickness)).toBe(false);
  await expect.poll(() => entry('dim.thk')).toMatchObject({ values: { measured: '24,1', nominal: '23,9' } });

  // A flaw has three boxes: depth, radial length and place. Enter in the last one reaches the
  // button that adds another flaw, and pressing that leads to the depth of the new one.
  await app.click(`${row('Yüzey kusuru — kanal dibini geçen (derinlik ve radyal uzunluk)')} input`);
  for (const value of ['1', '2', 'saat 3']) {
    await app.type(value);
    await app.key('Enter');
  }
  expect(await reached()).toBe('Kusur ekle');
  await app.key('Enter');
  await expect.poll(reached).toBe('Derinlik');
  // The second flaw gets no place. Its 4 mm and 9 mm are both above the limit of 3 mm, while the
  // first, with 1 and 2, is within it, so the report's rejection comes from the second.
  for (const value of ['4', '9']) {
    await app.type(value);
    await app.key('Enter');
  }
  await expect
    .poll(() => entry('face.deep'))
    .toMatchObject({
      items: [
        { depth: '1', radial: '2', loc: 'saat 3' },
        { depth: '4', radial: '9' },
      ],
    });
  await app.click(`${row('Diş üstünde çıkıntı (çapak, kabarma) yok')} button`, 'OK');
  await expect.poll(() => entry('face.protrusion')).toMatchObject({ manual: 'ok' });

  // Takes the text of the sheet at the moment of printing, then lets the real call go on. The
  // closing 0 makes the script's result a plain value instead of a function.
  await app.js(`globalThis.save = api.printPdf; api.printPdf = (sheet) => {
    globalThis.printed = document.querySelector('body > [aria-hidden]').textContent;
    return save(sheet);
  }; 0`);
  await app.click('button', 'Rapor');
  await expect.poll(told).toBe('PDF kaydedildi (kopyası Belgeler\\Trivane arşivinde).');
  const printed = await app.js<string>('printed');
  expect(printed).toContain('RED (NOK)');
  expect(printed).toContain('2. Derinlik: 4 mm; Radyal uzunluk: 9 mm → NOK (derinlik ve radyal ≤ 3 mm (0.12 in))');
  expect(printed).toContain('Ölçülen kalınlık: 24,1 mm; Nominal kalınlık: 23,9 mm');
  // The report is saved twice: where the user wants it, and in the archive under the date of the
  // inspection.
  expect(await names('out')).toEqual(['MM-2026-0001 - F-12.pdf']);
  expect(await names('data/Malzeme Muayene')).toEqual(['2026-03-05/MM-2026-0001 - F-12.pdf']);

  // Still saves, but reports that no archive copy was made. The message must then not mention the
  // archive.
  await app.js(`api.printPdf = async (sheet) => ({ ...(await save(sheet)), archived: null }); 0`);
  await app.click('button', 'Rapor');
  await expect.poll(told).toBe('PDF kaydedildi.');
});

test('files are dropped on an inspection, and their copies come and go with them', async () => {
  await app.click('[role=tab] > span', 'Sonuç ve ekler');
  for (const name of ['a.txt', 'b.jpg', 'c.pdf']) await writeFile(at(name), 'x');
  const list = (title: string) => `section[aria-label^="${title}"]`;
  const said = (title: string) => app.js<string>(`document.querySelector('${list(title)}').innerText`);
  const copies = () => names('data/Veri/ekler');
  // Alone, a file of the wrong kind gets the general refusal. Dropped together with a good one, it
  // is named, and the good one is still added.
  await app.drop(list('Fotoğraflar'), at('a.txt'));
  await expect.poll(() => said('Fotoğraflar')).toContain('Bu türde dosya kabul edilmiyor.');
  await app.drop(list('Fotoğraflar'), at('a.txt'), at('b.jpg'));
  await expect.poll(() => said('Fotoğraflar')).toContain('Eklenemedi: a.txt');
  // The same text file that isn't a photo is accepted as a document.
  await app.drop(list('Belgeler'), at('a.txt'), at('c.pdf'));
  await expect.poll(async () => (await stored()).docs.map(({ name }) => name)).toEqual(['a.txt', 'c.pdf']);
  expect((await stored()).photos).toMatchObject([{ name: 'b.jpg' }]);

  await app.click('button', 'Tümünü kaldır');
  await app.click('[role=alertdialog] button', 'Tümünü kaldır');
  // Removing doesn't delete the copies at once: those of the two documents get a name beginning
  // with `_kaldırılan`. That is why undo can bring them back, after which no such name is left.
  await expect.poll(async () => (await copies()).filter((name) => name.startsWith('_kaldırılan')).length).toBe(2);
  await app.click('button', 'Geri al');
  await expect.poll(async () => (await copies()).filter((name) => name.startsWith('_kaldırılan')).length).toBe(0);
  expect(await said('Belgeler')).toContain('c.pdf');
});
