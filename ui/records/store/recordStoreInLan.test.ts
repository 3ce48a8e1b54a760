import { beforeEach, expect, test, vi } from 'vitest';
import { isRecord } from '#model/read.ts';
import { useStore } from '#ui/drawing/store.ts';
import { RecordStore } from './recordStore.ts';

interface Register {
  welders: { id: string; note: string }[];
}

const page = new EventTarget();
vi.stubGlobal('window', page);
const told = vi.fn();
useStore.setState({ showToast: told });
beforeEach(() => {
  vi.useFakeTimers();
  told.mockClear();
});

const register = (note: string): Register => ({ welders: [{ id: 'a', note }] });
const noteIn = ({ welders }: Register) => welders[0]?.note;
/** Finds the note in a whole file as well as in what has changed in it. */
const noteOf = (text: string) => /"note":"(\w+)"/.exec(text)?.[1];

/** A page whose records come from the server of a LAN. Each load gets the next mark; its answers can be held up. */
async function open() {
  const server = {
    note: 'first',
    marks: 0,
    refuses: '',
    wantsAll: false,
    saves: [] as string[],
    texts: [] as string[],
  };
  let held: Promise<void> | undefined;
  const store = new RecordStore<Register>({
    kind: 'welders',
    read: (stored) => ({ welders: isRecord(stored) && Array.isArray(stored.welders) ? stored.welders : [] }),
    delay: 400,
    failed: { load: { tr: 'okunamadı', en: '' }, save: { tr: 'kaydedilemedi', en: '' } },
    channel: {
      async load() {
        const answer = { text: JSON.stringify(register(server.note)), mark: String(++server.marks) };
        await held;
        return answer;
      },
      async save(text, mark, save) {
        if (mark === server.refuses) return 'stale';
        server.texts.push(text);
        if (save?.since !== undefined && server.wantsAll) return 'part';
        server.saves.push(`${mark}:${noteOf(text)}`);
        return undefined;
      },
    },
  });
  return {
    store,
    server,
    type: (note: string) => store.edit(() => register(note)),
    wait: () => vi.advanceTimersByTimeAsync(1000),
    /** Answers the function that lets the next answers arrive. */
    hold() {
      const { promise, resolve } = Promise.withResolvers<void>();
      held = promise;
      return resolve;
    },
  };
}

test('a save names the load from which it grew', async () => {
  const { store, server, type, wait } = await open();
  await store.load();
  type('mine');
  await wait();
  await store.reload();
  type('more');
  await wait();
  expect(server.saves).toEqual(['1:mine', '2:more']);
});

test('where a colleague has changed the same, the server decides, and the page shows what it says', async () => {
  const { store, server, type } = await open();
  await store.load();
  type('mine');
  server.note = 'theirs';
  await store.reload();
  expect([server.saves, noteIn(store.file)]).toEqual([['1:mine'], 'theirs']);
});

test('an edit under a mark that the back end has forgotten is saved under a new one, without a message', async () => {
  const { store, server, type, wait } = await open();
  await store.load();
  server.refuses = '1';
  type('mine');
  await wait();
  expect([server.saves, told.mock.calls]).toEqual([['2:mine'], []]);
});

test('news that arrive before the first records do are not missed', async () => {
  const { store, server, hold } = await open();
  const arrive = hold();
  const loaded = store.load();
  await vi.advanceTimersByTimeAsync(0);
  server.note = 'newer';
  const reloaded = store.reload();
  arrive();
  await Promise.all([loaded, reloaded]);
  expect(noteIn(store.file)).toBe('newer');
});

test('what is typed while an answer is on its way is saved also when the page goes', async () => {
  const { store, server, type, hold } = await open();
  await store.load();
  hold();
  void store.reload();
  await vi.advanceTimersByTimeAsync(0);
  type('mine');
  page.dispatchEvent(new Event('beforeunload'));
  expect(server.saves).toEqual(['1:mine']);
});

test('the back end gets what has changed, and all of it when it asks for that', async () => {
  const { store, server, type } = await open();
  await store.load();
  for (const note of ['mine', 'more', 'last']) {
    server.wantsAll = note === 'more';
    type(note);
    expect(await store.flush()).toBe(true);
  }
  const part = (note: string) => `{"wd.welder|a":{"id":"a","note":"${note}"}}`;
  expect(server.texts).toEqual([part('mine'), part('more'), JSON.stringify(register('more')), part('last')]);
});

test('empty members that were only added when a record was read are not saved, but what was worked out is', async () => {
  const channel = {
    load: async () => ({ text: '{"welders":[{"id":"a"},{"id":"b"}]}', mark: '1' }),
    save: vi.fn(async (_text: string) => undefined),
  };
  const store = new RecordStore<Register>({
    kind: 'welders',
    read: (stored) => ({
      welders:
        (stored as Register | undefined)?.welders.map((one) => ({ ...one, note: '', stamp: '', day: '2025-03-14' })) ??
        [],
    }),
    delay: 400,
    failed: { load: { tr: '', en: '' }, save: { tr: '', en: '' } },
    channel,
  });
  await store.load();
  store.edit(({ welders }) => ({ welders: welders.map((one) => (one.id === 'b' ? { ...one, note: 'typed' } : one)) }));
  await store.flush();
  expect(channel.save.mock.lastCall?.[0]).toBe('{"wd.welder|b":{"id":"b","note":"typed","day":"2025-03-14"}}');
  store.edit(({ welders }) => ({ welders: welders.slice(0, 1) }));
  page.dispatchEvent(new Event('beforeunload'));
  expect(channel.save.mock.lastCall?.[0]).toBe('{"welders":[{"id":"a"}]}');
});
