import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { LibraryConfig } from '#bridge/library.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { startLibraryServer } from '../app/libraryServer.ts';

const home = await mkdtemp(path.join(tmpdir(), 'trivane-library-'));
const server = await startLibraryServer();
afterAll(async () => {
  await server.end();
  await rm(home, { recursive: true, force: true, maxRetries: 5 });
});

/** An installation of its own, with the library open. */
async function install(name: string, config: Partial<LibraryConfig>) {
  const folder = path.join(home, name);
  await mkdir(path.join(folder, 'app/library'), { recursive: true });
  await writeFile(path.join(folder, 'app/library/config.json'), JSON.stringify(config));
  const app = await startFullPage(folder);
  const { js, click, key } = app;
  const { write } = fieldsIn(app, '[role=dialog]');
  const openLibrary = () => click('button', 'Kütüphane');
  const focusCard = (title: string) => js(`(${FOCUS})(${JSON.stringify(title)})`);
  await openLibrary();
  return {
    ...app,
    write,
    openLibrary,
    async signIn({ identity, password }: { identity: string; password: string }) {
      await write('Kullanıcı adı veya e-posta', identity);
      await write('Şifre', password);
      await key('Enter');
    },
    /** Saves the open drawing under this title. */
    async save(title: string) {
      await click('button', 'Kütüphaneye kaydet');
      await write('Başlık', title);
      await key('Enter');
    },
    /** Opens a drawing by the keyboard. */
    async open(title: string) {
      await expect.poll(() => focusCard(title)).toBe(true);
      await key('Enter');
      await expect.poll(() => js('useStore.getState().libraryOpen')).toBe(false);
    },
    cards: () =>
      js(`[...document.querySelectorAll('[role=group][data-tile]')].map((card) => card.ariaLabel.split(' #')[0])`),
    title: () => js('useStore.getState().doc.meta.title'),
    /** What the form on top reads. */
    form: () => js(`[...document.querySelectorAll('[role=dialog]')].at(-1)?.textContent`),
  };
}
const FOCUS = `(title) => {
  const card = [...document.querySelectorAll('[data-tile]')].find(({ ariaLabel }) => ariaLabel?.startsWith(title + ' #'));
  card?.focus();
  return card !== undefined;
}`;

test('a drawing is saved, found, opened and improved by a team, and nobody overwrites a colleague unasked', async () => {
  const config = { mode: 'pocketbase', serverUrl: server.url } as const;
  const ada = await install('ada', config);
  await ada.click('button', 'Hesap oluştur');
  const account = { 'Ad soyad': 'Ada', 'E-posta': 'ada@firma.com', Şifre: 'password', 'Şifre (tekrar)': 'password' };
  for (const [label, text] of Object.entries(account)) await ada.write(label, text);
  await ada.key('Enter');
  await ada.save('Flanş');
  await expect.poll(ada.cards).toEqual(['Flanş']);

  const bora = await install('bora', config);
  await bora.signIn(server.addUser('Bora', 'admin'));
  await bora.click('[role=tab]', 'Tümü');
  await bora.open('Flanş');
  expect(await bora.title()).toBe('Flanş');

  await ada.save('Flanş DN 50');
  await expect.poll(ada.cards).toEqual(['Flanş DN 50']);
  await bora.openLibrary();
  await bora.click('[role=tab]', 'Tümü');
  await bora.save('Flanş PN 16');
  await bora.click('button', 'Kopya olarak kaydet');
  await expect.poll(bora.cards).toEqual(['Flanş PN 16', 'Flanş DN 50']);

  await bora.open('Flanş DN 50');
  await ada.save('Flanş DN 80');
  await expect.poll(ada.cards).toEqual(['Flanş DN 80']);
  await bora.openLibrary();
  await bora.save('Flanş DN 100');
  await bora.click('button', 'Üzerine yaz');
  await expect.poll(() => bora.js(`document.querySelectorAll('[role=dialog]').length`)).toBe(1); // it is saved
  await ada.click('[role=tab]', 'Tümü');
  await expect.poll(ada.cards).toEqual(['Flanş DN 100', 'Flanş PN 16']);

  await ada.click('button', 'İşlemler: Flanş DN 100');
  await ada.click('[role=menuitem]', 'Revizyonlar');
  await expect.poll(() => ada.js(`document.querySelectorAll('[role=dialog] li').length`)).toBe(4);
  await ada.key('Escape');
  await ada.click('button', 'İşlemler: Flanş DN 100');
  await ada.click('[role=menuitem]', 'Sil');
  await ada.click('[role=alertdialog] button', 'Sil');
  await expect.poll(ada.cards).toEqual(['Flanş PN 16']);
  await Promise.all([ada.end(), bora.end()]);
});

test('in a shared folder a name is enough to save, and the drawing shows with its picture', async () => {
  const folderPath = path.join(home, 'shared');
  await mkdir(folderPath);
  const app = await install('folder', { mode: 'folder', folderPath });
  await app.click('[role=tab]', 'Şablonlar');
  await app.click('[data-tile] button');
  await expect.poll(app.title).toMatch(/^Tek V/);
  await app.openLibrary();
  await app.write('Adın', 'Ada');
  await app.key('Enter');
  await app.save('Levha');
  await expect.poll(() => app.js(`document.querySelector('[data-tile] img')?.naturalWidth > 100`)).toBe(true);
  await app.click('button', 'Kütüphaneye kaydet');
  await expect.poll(app.form).toContain('Revizyon notu');
  await app.write('Revizyon notu', 'Kök aralığı 3 mm');
  await app.write('Başlık', 'Levha');
  await app.key('Enter');
  await expect.poll(() => app.js(`document.querySelectorAll('[role=dialog]').length`)).toBe(1); // it is saved
  await app.click('button', 'İşlemler: Levha');
  await app.click('[role=menuitem]', 'Revizyonlar');
  await expect.poll(app.form).toContain('Sonraki değişiklik: Kök aralığı 3 mm'); // Rev 1 is what it was before
  await app.key('Escape', 'Escape');
  await app.click('button', 'Bildirimler');
  await app.click('button', 'Kütüphaneyi aç'); // nobody signs in here
  await expect.poll(() => app.js('useStore.getState().libraryOpen')).toBe(true);

  const bora = await install('folder-bora', { mode: 'folder', folderPath, userName: 'Bora' });
  await bora.click('[role=tab]', 'Tümü');
  await bora.open('Levha');
  await bora.openLibrary();
  await bora.click('button', 'Kütüphaneye kaydet');
  await expect.poll(bora.form).toContain('"Levha" başkasının çizimi');
  expect(await bora.form()).not.toContain('Revizyon notu'); // a folder would lose that of a new drawing
  await bora.key('Escape', 'Escape');
  await Promise.all([app.end(), bora.end()]);
});
