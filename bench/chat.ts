// What a letter typed into the chat costs until it is drawn, with few messages above it and with many.
import path from 'node:path';
import { startLibraryServer } from '../test/app/libraryServer.ts';
import { frameTimer } from './frames.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const COUNTS = [30, 1000];
const LETTERS = 60;

/** The chat with all of its messages, ready to write in. */
const opened = (identity: string, count: number) => `(async () => {
  await (await getProvider()).login('${identity}', 'password');
  for (const open of [true, false]) useStore.getState().setLibraryOpen(open);
  const frame = () => new Promise(requestAnimationFrame);
  while (!document.querySelector('[aria-label^="Sohbeti aç"]')) await frame();
  document.querySelector('[aria-label^="Sohbeti aç"]').click();
  while (document.querySelectorAll('[role=log] time').length < ${count}) {
    document.querySelector('[role=log] > div > button:not([disabled])')?.click();
    await frame();
  }
  document.querySelector('textarea').focus();
})()`;

export default async function bench(): Promise<void> {
  const [few = 0, many = 0] = [await letterOf(COUNTS[0] ?? 0), await letterOf(COUNTS[1] ?? 0)];
  console.log(`  a letter with ${COUNTS[0]} messages ${few.toFixed(2)} ms, with ${COUNTS[1]} ${many.toFixed(2)} ms`);
  console.log(`  ${within(many / few, 1.5)}`);
}

async function letterOf(count: number): Promise<number> {
  const server = await startLibraryServer();
  const { id: author, identity } = server.addUser('Ada');
  const chat = server.database.collection('chat_messages');
  if (!chat) throw new Error('The server has no chat.');
  for (let n = 0; n < count; n++)
    server.database.save(chat, { channel: 'genel', author, text: `Kök açıklığı ${n} mm`, drawings: [] }, true);
  const config = { 'library/config.json': JSON.stringify({ serverUrl: server.url }) };
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { js, window, end } = await openPage({ page, start: '/dev/app.html' }, config);
  try {
    while (!(await js('globalThis.getProvider !== undefined')));
    const time = await frameTimer(window); // before the chat opens: many messages keep the page busy for a while
    await js(opened(identity, count));
    const letters = Array(LETTERS).fill(() => window.page('Input.insertText', { text: 'a' }));
    return median(await time(letters));
  } finally {
    await end();
    await server.end();
  }
}
