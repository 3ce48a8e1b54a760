/*
 * Drives the full page against a library server whose connection the tests switch between good and
 * losing answers. Helpers run scripts inside the page to sign in and save, and the outcome is read
 * from the page's store, its dialogs and the server's own records. Server and folder are shared by
 * the whole run, so each test writes its configuration before it starts a page, and a page started
 * later in the same folder finds what an earlier one left there.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startFullPage } from '../app/fullPage.ts';
import { startLibraryServer } from '../app/libraryServer.ts';

const server = await startLibraryServer();
const { identity, password } = server.addUser('Ada');
let folder = '';
beforeAll(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-library-'));
});
afterAll(async () => {
  await server.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

const configure = async (config: object) => {
  await mkdir(path.join(folder, 'app/library'), { recursive: true });
  await writeFile(path.join(folder, 'app/library/config.json'), JSON.stringify(config));
};
type App = Awaited<ReturnType<typeof startFullPage>>;
/**
 * Ends in a plain 0, so that the result of the login needn't come back out of the page.
 */
const signIn = ({ js }: App) =>
  js(`getProvider().then((library) => library.login('${identity}', '${password}')).then(() => 0)`);
/** Saves the open drawing in the way of the library's dialog. */
const save = ({ js }: App, title: string) =>
  js<boolean>(`(async () => {
    const { doc, libRef, setLibRef } = useStore.getState();
    const link = libRef && { id: libRef.id, baseUpdatedAt: libRef.baseUpdatedAt };
    const library = await getProvider();
    const { meta, queued } = await library.save({ ...link, title: '${title}', tags: [], standard: 'ISO', vnl: JSON.stringify(doc) });
    setLibRef({ id: meta.id, baseUpdatedAt: meta.updatedAt, title: meta.title, ownerId: meta.ownerId });
    return queued === true;
  })()`);
const drawings = () => [...server.database.records('drawings').values()].map(({ title }) => title);
/**
 * Undefined when there is no such button, which is how the first test sees that nothing waits any
 * more.
 */
const badge = ({ js }: App) => js('document.querySelector("button[title^=Sunucuya]")?.textContent');

test('who loses the connection goes on, restarts, and finds the drawing on the server once', async () => {
  await configure({ serverUrl: server.url });
  const first = await startFullPage(folder);
  await signIn(first);
  server.connection = 'lostAnswers';
  expect(await save(first, 'Flanş')).toBe(true);
  await expect.poll(() => badge(first)).toBe('1 kayıt bekliyor');
  // Leaves the drawing, so that the title seen below can only come from opening the waiting save.
  await first.js('useStore.getState().newDocument()');
  await first.click('button[title^=Sunucuya]');
  await first.click('[role=dialog] button', 'Aç');
  await expect.poll(() => first.js('useStore.getState().libRef?.title')).toBe('Flanş');
  // The session has to be on the disk before the page ends, or the next start might have nothing
  // to restore.
  await expect.poll(() => readFile(path.join(folder, 'data/Veri/oturum.json'), 'utf8')).toContain('Flanş');
  await first.end();

  const next = await startFullPage(folder);
  expect(await next.js('useStore.getState().libRef.title')).toBe('Flanş');
  server.connection = 'good';
  await signIn(next);
  server.connection = 'lostAnswers';
  expect(await save(next, 'Flanş 2')).toBe(true);
  server.connection = 'good';
  // Only the test server changed its behaviour, so the browser has no reason to send this event by
  // itself.
  await next.js('dispatchEvent(new Event("online"))');
  await expect.poll(() => badge(next)).toBeUndefined();
  // Two saves were queued under different titles, yet there is one record: the second changed the
  // first drawing instead of adding another.
  expect(drawings()).toEqual(['Flanş 2']);
  // False means that the save reached the server at once and wasn't queued.
  expect(await save(next, 'Flanş 3')).toBe(false);
  expect(drawings()).toEqual(['Flanş 3']);
  await next.end();
});

test('the setup tries a server and stores it; the page begins anew with it, and without the old one’s drawing', async () => {
  await configure({ serverUrl: 'http://127.0.0.1:9' });
  const app = await startFullPage(folder);
  const { js, click } = app;
  const status = () => js('document.querySelector("[role=dialog] [role=status]")?.innerText.trim()');
  // A made-up reference to a drawing. Without it, the null at the end of the test would prove
  // nothing.
  await js(`useStore.getState().setLibRef({ id: 'a', baseUpdatedAt: '', title: '', ownerId: '' });
    useStore.getState().setLibrarySetupOpen(true)`);
  await click('button', 'Bağlantıyı dene');
  await expect.poll(status).toContain('Sunucuya ulaşılamadı.');
  // With the old address selected, typing replaces it instead of adding to it.
  await js('document.querySelector("[role=dialog] input").select()');
  await app.type('ftp://x');
  await click('button', 'Kaydet');
  await expect.poll(status).toBe('Adres http:// veya https:// ile başlamalı.');
  await js('document.querySelector("[role=dialog] input").select()');
  await app.type(`${server.url}/`);
  await click('button', 'Bağlantıyı dene');
  await expect.poll(status).toBe('Bağlantı çalışıyor.');
  // A mark that only a newly loaded page lacks. While the page is being replaced scripts may fail,
  // which the poll below counts as not yet.
  await js('globalThis.isOld = true');
  await click('button', 'Kaydet');
  await expect
    .poll(() => js('globalThis.isOld === undefined && globalThis.restoreSession !== undefined').catch(() => false))
    .toBe(true);
  // Restores explicitly before looking, so the missing drawing isn't just one that hadn't been
  // restored yet.
  await js('restoreSession()');
  expect(await js('useStore.getState().libRef')).toBeNull();
  await signIn(app);
  await app.end();
});
