/*
 * Tests ChatFeed against a provider held in memory, whose messages are numbered in the order of
 * writing. Each test writes some, has the feed poll, page back or send, and compares the numbers
 * shown, oldest first.
 */
import { expect, test } from 'vitest';
import { OfflineError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { ChatInput, ChatMessage, ChatQuery } from '../provider/records.ts';
import { ChatFeed } from './ChatFeed.ts';
import { NO_DRAFT } from './chatDraft.ts';

/** A chat whose messages are numbers, the time of each included. */
function makeChat(count: number) {
  let last = 0;
  const stored: ChatMessage[] = [];
  const write = (authorId = 'b', id = `${last + 1}`) => {
    // The padding lets strings compare like numbers: "0010" comes after "0009", while "10" would
    // come before "9".
    const created = `${++last}`.padStart(4, '0');
    const message = { id, channel: '', authorId, authorName: '', text: `${last}`, drawings: [], created };
    stored.unshift(message);
    return message;
  };
  for (let n = 0; n < count; n++) write();
  const ids: string[] = [];
  const provider = {
    isDown: false,
    async listChat({ after = '', before = '~', limit = 30 }: ChatQuery) {
      if (provider.isDown) throw new OfflineError();
      // The newest lie at the front, so a limit cuts off the oldest. The default bounds "" and "~"
      // enclose every padded number.
      return stored.filter(({ created }) => created > after && created < before).slice(0, limit);
    },
    async sendChat({ newId }: ChatInput) {
      ids.push(newId ?? '');
      if (provider.isDown) throw new OfflineError();
      return write('a', newId);
    },
  };
  const feed = new ChatFeed(provider as unknown as LibraryProvider);
  const shown = () => feed.shown.getState().messages.map(({ text }) => Number(text));
  return { provider, feed, shown, write, ids };
}
const upTo = (last: number, count: number) => Array.from({ length: count }, (_, n) => last - count + 1 + n);

test('the newest page comes first, and older ones until there are no more', async () => {
  const { feed, shown } = makeChat(60);
  await feed.poll();
  expect(shown()).toEqual(upTo(60, 30));
  await feed.older();
  // The second page is exactly full, so the feed must still expect more; only the third, empty
  // answer settles it.
  expect([shown(), feed.shown.getState().hasOlder]).toEqual([upTo(60, 60), true]);
  await feed.older();
  expect(feed.shown.getState().hasOlder).toBe(false);
});

test('what a colleague wrote shortly before an own message comes, too', async () => {
  const { feed, shown, write } = makeChat(2);
  await feed.poll();
  write();
  await feed.send({ ...NO_DRAFT, text: 'x' });
  // Sending shows just the own message 4 and leaves the polling mark at 2. The next poll therefore
  // asks for what follows 2 and gets 3 and 4, of which 4 is already known by its id.
  expect(shown()).toEqual([1, 2, 4]);
  await feed.poll();
  expect(shown()).toEqual([1, 2, 3, 4]);
});

test('of more new messages than one answer holds none is left out in silence', async () => {
  const { feed, shown, write } = makeChat(2);
  await feed.poll();
  for (let n = 0; n < 70; n++) write();
  await feed.poll();
  // The 70 new messages exceed the limit of 50, so the list begins anew with 23 to 72, and paging
  // back brings 1 to 22.
  expect([shown(), feed.shown.getState().hasOlder]).toEqual([upTo(72, 50), true]);
  await feed.older();
  expect(shown()).toEqual(upTo(72, 72));
});

test('without a connection a message waits with its sender, and goes out under the same id', async () => {
  const { feed, provider, ids } = makeChat(1);
  await feed.poll();
  provider.isDown = true;
  const draft = { ...NO_DRAFT, text: 'x' };
  await expect(feed.send(draft)).rejects.toThrow();
  await expect(feed.poll()).rejects.toThrow();
  expect(feed.shown.getState()).toMatchObject({ isOffline: true, messages: [{ id: '1' }] });
  provider.isDown = false;
  await feed.send(draft);
  // A copy with the same content counts as another message, since its id differs from that of the
  // draft it was made from.
  await feed.send({ ...draft });
  expect([ids[0] === ids[1], ids[1] === ids[2], feed.shown.getState().isOffline]).toEqual([true, false, false]);
});
