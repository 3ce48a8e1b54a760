/*
 * Runs the demo's library against a shared folder from a test helper. Before each test the folder
 * gets two drawings, a comment, notices and ten chat messages, with a few damaged entries among
 * them, and the provider gets a clock that stands still at 9 May, later than any stored time. The
 * tests then work through the provider alone, so what they read back has passed through the stored
 * files. Since the clock never moves, they also show that replies still get later times and ids of
 * their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ipcFs } from '../folder/libraryFs.ts';
import { DEMO_REPLIER, DemoProvider } from './DemoProvider.ts';

/** The page's files know no types of Node, in which it runs. */
const FOLDER = '../../../test/library/sharedFolder.ts';
const NDT = 'NDT Uzmanı · Kocaeli';
const PERSON = 'Demo Mühendisi';
/**
 * V is filled with a picture and a comment; T has neither.
 */
const [V, T] = ['dmtekv000000000', 'dmkose000000000'];
/**
 * Takes a day of one digit only: the zero before it is fixed.
 */
const at = (day: number) => `2026-05-0${day}T08:00:00.000Z`;

let folder: {
  root: string;
  request(): Promise<unknown>;
  write(file: string, text: string): Promise<void>;
  read(file: string): Promise<string>;
  end(): Promise<void>;
};
let library: DemoProvider;
beforeEach(async () => {
  // The path comes from a constant typed as string, so the type checker does not follow it into a
  // file that needs Node's types.
  folder = await (await import(FOLDER)).makeSharedFolder();
  vi.stubGlobal('bridge', { boot: { demo: { active: true } }, request: folder.request });
  // The user's name is also the id under which the demo knows them, so records written with PERSON
  // count as the user's own.
  library = new DemoProvider({ root: folder.root, fs: ipcFs, userName: PERSON, now: () => Date.parse(at(9)) });
  await fill();
});
afterEach(() => folder.end());

/** Fills the storage as the start of the demo leaves it. */
async function fill(): Promise<void> {
  const files: Record<string, unknown> = {};
  const items = [V, T].map((id, place) => {
    const owner = { ownerId: PERSON, ownerName: PERSON, updatedById: PERSON, updatedByName: PERSON };
    // V is updated on day 2 and T on day 3, so the list, latest first, begins with T.
    const times = { createdAt: at(1), updatedAt: at(place + 2) };
    const meta = { id, title: `Çizim ${place}`, tags: ['demo'], standard: 'ISO', ...owner, ...times, deleted: false };
    files[`drawings/${id}/meta.json`] = { meta, revisions: [], nextRev: 1 };
    files[`drawings/${id}/drawing.vnl`] = { id };
    return meta;
  });
  const comment = { drawingId: V, authorId: NDT, authorName: NDT, text: 'Güzel', createdAt: at(3) };
  // Even numbers are the colleague's and odd ones the user's. The replacement hits the seconds:
  // message 7 is of 08:00:07.
  const messages = Array.from({ length: 10 }, (_, n) => ({
    ...{ id: `demochat000000${n}`, channel: 'genel', authorId: n % 2 ? PERSON : NDT, authorName: 'x', text: `${n}` },
    ...{ drawings: [], created: at(4).replace(':00.', `:0${n}.`) },
  }));
  // The days are out of order, so that sorting shows, and only the notice of day 4 is read.
  const notices = [3, 5, 4].map((day) => ({
    ...{ id: `n${day}`, kind: 'comment', actorId: NDT, actorName: NDT, drawingId: V, drawingTitle: 'Çizim 0' },
    ...{ commentId: `${V}:c1`, text: 'Güzel', read: day === 4, createdAt: at(day) },
  }));
  Object.assign(files, {
    'index.json': { version: 1, items },
    [`drawings/${V}/comments.json`]: [{ id: `${V}:c1`, ...comment }, null, 7],
    'notifications.json': [...notices, 'damaged'],
    'chat.json': messages,
  });
  for (const [file, content] of Object.entries(files)) await folder.write(file, JSON.stringify(content));
  await folder.write(`drawings/${V}/thumb.svg`, '<svg><text>ğ</text></svg>');
}

test('a drawing shows the picture that the demo has drawn for it', async () => {
  const { items } = await library.list({});
  // The first is T, which has no thumb.svg and so no address; the second is V.
  const [saved, drawn] = items.map(({ thumbUrl }) => thumbUrl);
  expect(saved).toBeUndefined();
  const [, text = ''] = drawn?.split('base64,') ?? [];
  // atob gives one character for each byte, so the bytes must be decoded as UTF-8 before the ğ can
  // be found.
  expect(new TextDecoder().decode(Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0)))).toContain('ğ');
});

test('a colleague answers a comment, and the bell tells it', async () => {
  expect((await library.listNotifications()).map(({ id }) => id)).toEqual(['n5', 'n4', 'n3']);
  const own = await library.addComment(V, ' Kök açıklığı? ');
  expect(own).toMatchObject({ authorId: PERSON, text: 'Kök açıklığı?' });
  const comments = await library.listComments(V);
  expect(comments.map(({ authorId }) => authorId)).toEqual([NDT, PERSON, DEMO_REPLIER]);
  // Unread are n3, n5 and the notice of the new reply; n4 was read from the start.
  expect(await library.unreadCount()).toBe(3);
  const [latest] = await library.listNotifications({ unreadOnly: true });
  expect(latest).toMatchObject({ kind: 'reply', drawingId: V, drawingTitle: 'Çizim 0', commentId: comments[2]?.id });
  await library.markNotificationsRead([latest?.id ?? '']);
  expect(await library.unreadCount()).toBe(2);
  await library.markNotificationsRead();
  expect(await library.unreadCount()).toBe(0);
});

test('a colleague answers in the chat, which keeps pictures and drawings', async () => {
  // T is removed before the message is sent, so its reference must come back as missing and
  // without a title.
  await library.remove(T);
  const image = new Blob([new Uint8Array([1])], { type: 'image/png' });
  const sent = await library.sendChat({ text: 'Bakar mısınız?', image, drawingIds: [V, T] });
  expect(sent.imageUrl).toBe('data:image/png;base64,AQ==');
  expect(sent.drawings).toEqual([
    { id: V, title: 'Çizim 0', ownerName: PERSON },
    { id: T, title: '', missing: true },
  ]);
  await library.sendChat({ text: 'Teşekkürler' });
  const chat = await library.listChat({ after: at(5) });
  // Ten stored messages choose the reply at 10 % 4 = 2. With the first message and its reply there
  // are twelve, and 12 % 4 = 0 chooses the first one.
  expect(chat.map(({ text }) => text)).toEqual([
    'Teşekkürler, faydalı bilgi.',
    'Teşekkürler',
    'Şablonu kütüphaneden açtım, kendi projeme uyarlayacağım.',
    'Bakar mısınız?',
  ]);
  expect(new Set(chat.map(({ id }) => id)).size).toBe(4);
  expect(await library.listChat({ before: at(5), limit: 500 })).toHaveLength(10);
  // A limit of 0 is raised to 1, while the 500 above is cut to 100 and still covers all ten.
  expect(await library.listChat({ limit: 0 })).toHaveLength(1);
  await library.deleteChat(sent.id);
  await expect(library.deleteChat(sent.id)).rejects.toMatchObject({ name: 'NotFoundError' });
  // Message 0 is the colleague's, and only the author may delete.
  await expect(library.deleteChat('demochat0000000')).rejects.toMatchObject({ name: 'PermissionError' });
  await expect(library.sendChat({ text: ' ' })).rejects.toThrow('Boş mesaj');
});
