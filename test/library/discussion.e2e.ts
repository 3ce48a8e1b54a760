/*
 * Tests comments, notifications and chat in one full page where Ada is signed in, while Bora acts
 * only through records written straight into the server's database. The setup runs once at the
 * top: users, configuration, page, and one drawing for each of the two. Both tests share that page
 * and server, so the first has to leave the library closed and its field empty for the second.
 * What the page shows is polled, because news and answers arrive some time after the action.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makePlate } from '#model/drawing/objects.ts';
import { startFullPage } from '../app/fullPage.ts';
import { startLibraryServer } from '../app/libraryServer.ts';

const server = await startLibraryServer();
const [ada, bora] = [server.addUser('Ada'), server.addUser('Bora')];
const folder = await mkdtemp(path.join(tmpdir(), 'trivane-library-'));
await mkdir(path.join(folder, 'app/library'), { recursive: true });
await writeFile(path.join(folder, 'app/library/config.json'), JSON.stringify({ serverUrl: server.url }));

const app = await startFullPage(folder);
const { js, click, key, type } = app;
// The page ends before the server that it talks to, and the folder goes last, when nothing uses it
// any more.
afterAll(async () => {
  await app.end();
  await server.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/** A colleague stores a record. */
function store(name: string, values: object) {
  const collection = server.database.collection(name);
  // A misspelt name stops the test here instead of leaving it to wait for news that never comes.
  if (!collection) throw new Error(`There is no collection "${name}"`);
  return server.database.save(collection, { ...values }, true).id;
}
const stored = (name: string) => [...server.database.records(name).values()];
/**
 * The record already names its file, but the content follows below, once the page has produced a
 * drawing to put there.
 */
const flange = store('drawings', { title: 'Flanş', owner: bora.id, vnl: 'flange.vnl', tags: [] });

const plate = JSON.stringify(makePlate({ id: 'plate' }));
/**
 * The drawing's text is taken from the page's own store, so it is in the form that the page
 * writes. The plate stays in the open drawing, where the second test selects it by its id.
 */
const vnl = await js<string>(`(async () => {
  await getProvider().then((library) => library.login('${ada.identity}', '${ada.password}'));
  useStore.getState().exec('', ({ objects }) => void objects.push(${plate}));
  return JSON.stringify(useStore.getState().doc);
})()`);
// The key is made of collection, record id and the file name in the record's `vnl` field; all
// three have to match for the file to belong to the flange.
server.database.files.set(`drawings/${flange}/flange.vnl`, new TextEncoder().encode(vnl));
/**
 * `vnl` is JSON already. Stringifying it once more makes it a quoted literal inside the script.
 */
const corner = await js<string>(`getProvider()
  .then((library) => library.save({ title: 'Köşe birleşimi, iki yüzden, kök oymalı', tags: [], standard: 'ISO', vnl: ${JSON.stringify(vnl)} }))
  .then(({ meta }) => meta.id)`);
await js('useStore.getState().setLibraryOpen(true)');
await click('[role=dialog] button', 'Kapat');

const field = () => js('document.querySelector("textarea")?.value');
/**
 * An element that is missing and one without text both read as an empty text.
 */
const reads = (selector: string) => js<string>(`document.querySelector('${selector}')?.innerText ?? ''`);
/** The window comes into sight again, and the page asks for what is new until a button tells of it. */
async function pressNews(label: string) {
  const isTold = `document.querySelector('[aria-label="${label}"]') !== null`;
  // `dispatchEvent` returns true for an event that can't be cancelled, so the value of the script
  // is whether the button is there. Each poll sends the event again and so makes the page ask
  // again.
  await expect.poll(() => js(`document.dispatchEvent(new Event('visibilitychange')) && ${isTold}`)).toBe(true);
  await click('button', label);
}

test('a comment is heard of and answered from the bell; without a connection the answer waits in its field', async () => {
  // One text for three cases: a link, a reference to a drawing by its id, and markup that must be
  // shown as it was typed and not become an image.
  const text = `Bak: https://example.com/a #${flange} <img src=x onerror=alert(1)>`;
  const comment = store('comments', { drawing: corner, author: bora.id, text });
  // The bell's entry is a record of its own that points to the comment by its id, so both have to
  // be stored.
  store('notifications', { user: ada.id, actor: bora.id, kind: 'comment', drawing: corner, comment, text });
  await pressNews('Bildirimler, 1 okunmamış');
  const id = 'document.querySelector("[role=dialog] button[data-unread] code")';
  await expect.poll(() => js(`${id}?.offsetHeight`)).toBe(16); // a line
  await click('[role=dialog] button[data-unread]');
  await expect.poll(() => js('document.querySelector("[role=dialog] li a")?.href')).toBe('https://example.com/a');
  expect(await reads('[role=dialog] li:has(a)')).toContain('<img src=x onerror=alert(1)>');
  server.connection = 'none';
  await type('Evet');
  await key('Control+Enter');
  await expect.poll(() => reads('[role=dialog] [role=status]')).toContain('Çevrimdışı');
  await key('Escape');
  server.connection = 'good';
  // The count is still 1, as the unsent answer isn't among the comments.
  await click('button[title="1 yorum"]');
  await expect.poll(() => js('document.activeElement.value')).toBe('Evet'); // the keyboard comes a moment after the field
  await key('Control+Enter');
  await expect.poll(field).toBe('');
  // The first entry may be anything, being Bora's comment. The lengths have to agree too, so the
  // answer was stored exactly once.
  expect(stored('comments')).toMatchObject([{}, { text: 'Evet', author: ada.id }]);
  await key('Escape', 'Escape');
  await expect.poll(() => js('useStore.getState().libraryOpen')).toBe(false);
});

test('a message takes a drawing and its picture along; Escape closes one thing at a time', async () => {
  await click('button', 'Sohbeti aç');
  for (const word of ['Bakar mısınız @flan', '@birle']) {
    await type(word);
    await key('Enter'); // long before the drawing is found
    await expect.poll(field).toBe('Bakar mısınız ');
  }
  await click('button', 'Çizimin ekran görüntüsünü ekle');
  // The button to remove the picture shows that it is attached; sending earlier could leave it
  // out.
  await expect.poll(() => js('document.querySelector("[aria-label=\\"Resmi kaldır\\"]") !== null')).toBe(true);
  await click('button', 'Gönder');
  // The drawings come in the order in which they were mentioned, and the space at the end of the
  // text is gone.
  await expect
    .poll(() => stored('chat_messages'))
    .toMatchObject([{ text: 'Bakar mısınız', drawings: [flange, corner] }]);
  await click('[role=log] button:has(img)');
  await expect.poll(() => js('document.querySelector("[role=dialog] img") !== null')).toBe(true);
  await key('Escape');
  // The focus has to return to the conversation when the picture closes, not to the page as a
  // whole.
  await expect.poll(() => js('document.activeElement.closest("[role=log]") !== null')).toBe(true);
  // With something selected and no field in focus, the first Escape clears the selection and
  // leaves the chat open. Only the second closes it.
  await js('useStore.getState().select(["plate"])');
  await js('document.activeElement.blur()');
  await key('Escape');
  expect(await js('useStore.getState().selection')).toEqual([]);
  expect(await reads('[role=log]')).not.toBe('');
  await key('Escape');
  expect(await reads('[role=log]')).toBe('');
  // Stored while the chat is closed, so it has to show up as unread on the button.
  store('chat_messages', { channel: 'genel', author: bora.id, text: 'Tamam' });
  await pressNews('Sohbeti aç · 1 okunmamış mesaj');
  expect(await reads('[role=status]')).toBe('Bora: Tamam');
  await click('[role=log] button', 'Aç');
  await click('[role=alertdialog] button', 'Devam et');
  await expect.poll(() => reads('[role=status]')).toBe('Çizim açıldı.');
  // The page has moved from its own drawing to Bora's, whose file the setup put on the server.
  expect(await js('useStore.getState().libRef.id')).toBe(flange);
});
