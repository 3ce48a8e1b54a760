import { beforeEach, expect, test, vi } from 'vitest';
import { isRecord } from '#model/read.ts';
import { useStore } from '#ui/drawing/store.ts';
import { confirmUndoBy, RecordStore } from './recordStore.ts';
import { useUnsaved } from './unsaved.ts';

interface Entry {
  id: string;
  note: string;
}
interface Register {
  welders: Entry[];
}

const page = new EventTarget();
vi.stubGlobal('window', page);
const told = vi.fn();
useStore.setState({ showToast: told });
beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  told.mockClear();
});

/** Registers are written as "a b:note". */
const write = ({ welders }: Register) => welders.map(({ id, note }) => (note ? `${id}:${note}` : id)).join(' ');
const entries = (text: string): Entry[] =>
  text
    .split(' ')
    .filter(Boolean)
    .map((entry) => ({ id: entry.split(':')[0] ?? '', note: entry.split(':')[1] ?? '' }));

/** A store with a back end whose answers can be held up or fail. */
function site(content: string) {
  const disk = { text: JSON.stringify({ welders: entries(content) }), reads: 0, writes: 0, fails: false };
  let held: Promise<void> | undefined;
  let release = () => {};
  const answer = async () => {
    await held;
    if (disk.fails) throw new Error('EBUSY');
  };
  const store = new RecordStore<Register>({
    kind: 'welders',
    read: (stored) => ({ welders: isRecord(stored) && Array.isArray(stored.welders) ? stored.welders : [] }),
    delay: 400,
    undoes: ['welders'],
    failed: { load: { tr: 'okunamadı', en: 'not read' }, save: { tr: 'kaydedilemedi', en: 'not saved' } },
    channel: {
      load: async () => {
        disk.reads++;
        const { text } = disk;
        await answer();
        return text;
      },
      save: async (text) => {
        disk.writes++;
        await answer();
        disk.text = text;
      },
    },
  });
  const put = (text: string) => (file: Register) => {
    const [entry] = entries(text);
    const others = file.welders.filter(({ id }) => id !== entry?.id);
    return entry ? { ...file, welders: [...others, entry].sort((a, b) => a.id.localeCompare(b.id)) } : file;
  };
  return {
    store,
    disk,
    load: () => store.load(),
    /** A user's edit, long enough after the one before to be a step of its own. */
    async edit(text: string) {
      await vi.advanceTimersByTimeAsync(310);
      store.edit(put(text));
    },
    amend: (text: string) => store.amend(put(text)),
    undo: () => store.undo(),
    redo: () => store.redo(),
    wait: () => vi.advanceTimersByTimeAsync(1000),
    /** Someone else writes the file, and the store is told. */
    colleague(text: string) {
      disk.text = JSON.stringify({ welders: entries(text) });
      return store.reload();
    },
    hold() {
      held = new Promise((resolve) => {
        release = resolve;
      });
    },
    async release() {
      release();
      await vi.advanceTimersByTimeAsync(0);
    },
  };
}
type Site = ReturnType<typeof site>;

const situations: [situation: string, (site: Site) => Promise<unknown>, page: string, disk: string][] = [
  [
    'an edit is saved',
    async ({ load, edit, wait }) => {
      await load();
      await edit('a:1');
      await wait();
    },
    'a:1 b',
    'a:1 b',
  ],
  [
    'an edit before the load joins what is stored',
    async ({ load, edit, disk }) => {
      await edit('c');
      expect(disk.writes).toBe(0);
      await load();
    },
    'a b c',
    'a b c',
  ],
  [
    'undo after such an edit does not bring back the empty list',
    async ({ load, edit, undo }) => {
      await edit('c');
      await load();
      await undo();
    },
    'a b',
    'a b',
  ],
  [
    'a file that can not be read is left alone until it can',
    async ({ load, edit, wait, disk }) => {
      disk.fails = true;
      expect(await load()).toBe(false);
      await edit('c');
      await wait();
      expect([disk.writes, told.mock.calls]).toEqual([0, [['okunamadı', true]]]);
      disk.fails = false;
      await load();
    },
    'a b c',
    'a b c',
  ],
  [
    "a keystroke during a colleague's change takes nothing back",
    async ({ load, edit, colleague, hold, release }) => {
      await load();
      hold();
      const reloaded = colleague('a:2 b d');
      await edit('b:1');
      await release();
      await reloaded;
    },
    'a:2 b:1 d',
    'a:2 b:1 d',
  ],
  [
    'nothing is sent while an answer is awaited',
    async ({ load, edit, colleague, hold, release, wait, disk }) => {
      await load();
      hold();
      void colleague('a b d');
      await edit('b:1');
      await wait();
      expect(disk.writes).toBe(0);
      await release();
    },
    'a b:1 d',
    'a b:1 d',
  ],
  [
    "undo takes back the user's own step only",
    async ({ load, edit, colleague, undo, wait }) => {
      await load();
      await edit('a:1');
      await wait();
      await colleague('a:1 b:2 c');
      await undo();
    },
    'a b:2 c',
    'a b:2 c',
  ],
  [
    "undo, once agreed, goes behind what a colleague has made of the user's own change",
    async ({ load, edit, colleague, undo, wait }) => {
      await load();
      await edit('a:1');
      await wait();
      await colleague('a:2 b');
      await undo();
    },
    'a b',
    'a b',
  ],
  [
    "redo keeps a colleague's change",
    async ({ load, edit, colleague, undo, redo, wait }) => {
      await load();
      await edit('a:1');
      await undo();
      await wait();
      await colleague('a b:2');
      await redo();
    },
    'a:1 b:2',
    'a:1 b:2',
  ],
  [
    'undo leaves what came without a step',
    async ({ load, edit, amend, undo }) => {
      await load();
      await edit('a:1');
      amend('c:KK-2025-0001');
      await edit('a:2');
      await undo();
      await undo();
    },
    'a b c:KK-2025-0001',
    'a b c:KK-2025-0001',
  ],
  [
    'a failed save stays to be saved',
    async ({ load, edit, wait, store, disk }) => {
      await load();
      disk.fails = true;
      await edit('a:1');
      await wait();
      expect(await store.flush()).toBe(false);
      expect([write(JSON.parse(disk.text)), told.mock.calls]).toEqual(['a b', [['kaydedilemedi', true]]]);
      expect(useUnsaved.getState().kinds).toHaveLength(1);
      disk.fails = false;
      expect(await store.flush()).toBe(true);
      expect(useUnsaved.getState().kinds).toEqual([]);
    },
    'a:1 b',
    'a:1 b',
  ],
  [
    'an edit during a save is saved after it',
    async ({ load, edit, hold, release, wait }) => {
      await load();
      await edit('a:1');
      hold();
      await wait();
      await edit('a:2');
      await release();
    },
    'a:2 b',
    'a:2 b',
  ],
];

test.each(situations)('%s', async (_, happens, page, disk) => {
  const here = site('a b');
  await happens(here);
  await here.wait();
  expect([write(here.store.file), write(JSON.parse(here.disk.text))]).toEqual([page, disk]);
});

test('what is not saved yet goes when the page goes', async () => {
  const { load, edit, wait, colleague, hold, disk } = site('a');
  await load();
  await edit('a:1');
  page.dispatchEvent(new Event('beforeunload'));
  expect(disk.writes).toBe(1); // at once: the page has no time to wait
  await wait();
  hold();
  void colleague('a b');
  await vi.advanceTimersByTimeAsync(0);
  const { writes } = disk;
  await edit('a:2');
  page.dispatchEvent(new Event('beforeunload'));
  expect(disk.writes).toBe(writes); // it would take back what the answer brings
});

test('a long save that is still being written does not follow the later one of a page that goes', async () => {
  const { store, load, wait, disk } = site('a');
  await load();
  const slow = { id: 'b', note: 'first', toJSON: () => vi.advanceTimersByTime(20) && { id: 'b', note: 'first' } };
  store.edit((file) => ({ ...file, welders: [...file.welders, slow] }));
  const saved = store.flush();
  for (let turn = 0; turn < 5; turn++) await Promise.resolve(); // it rests, to let the page draw
  store.edit((file) => ({ ...file, welders: entries('a b:second') }));
  page.dispatchEvent(new Event('beforeunload'));
  await saved;
  expect(write(JSON.parse(disk.text))).toBe('a b:second');
  await wait();
});

test('who types without a pause loses 5 seconds at most, also while a long file is being written', async () => {
  const { store, load, disk } = site('a');
  await load();
  let keys = 0;
  const type = (whileWritten = () => {}) => {
    const welder = { id: 'b', note: `${keys++}` };
    const watched = { ...welder, toJSON: () => whileWritten() ?? welder };
    store.edit((file) => ({ ...file, welders: [...entries('a'), watched] }));
  };
  while (keys < 64) {
    type();
    await vi.advanceTimersByTimeAsync(250);
  }
  expect(disk.writes).toBe(3);
  type(type);
  await store.flush();
  expect(write(JSON.parse(disk.text))).toBe('a b:64');
});

test('all who ask at once share one read', async () => {
  const { load, disk } = site('a');
  expect(await Promise.all([load(), load(), load()])).toEqual([true, true, true]);
  expect([await load(), disk.reads]).toEqual([true, 1]);
});

test('signals that come in a row are one reload, and none is missed', async () => {
  const { store, load, colleague, hold, release, disk } = site('a');
  await load();
  hold();
  const first = colleague('a b');
  await vi.advanceTimersByTimeAsync(0); // it is being read
  const others = [colleague('a b c'), colleague('a b c d')];
  await release();
  await Promise.all([first, ...others]);
  expect([write(store.file), disk.reads]).toEqual(['a b c d', 3]);
});

test('a page that does not change is not drawn anew', async () => {
  const { store, load, colleague } = site('a b');
  const shown = vi.fn();
  const first = store.shownIn(shown);
  await load();
  const before = shown.mock.lastCall?.[0];
  expect([first.loaded, before?.loaded]).toEqual([false, true]);
  await colleague('a b');
  expect(shown.mock.lastCall?.[0].welders).toBe(before?.welders);
  await colleague('a b:1');
  expect(shown.mock.lastCall?.[0].welders[0]).toBe(before?.welders[0]);
});

test('the user may decide against an undo', async () => {
  const { store, load, edit, undo } = site('a');
  await load();
  expect(await undo()).toBe(false);
  await edit('a:1');
  confirmUndoBy(async () => false);
  expect(await undo()).toBe(false);
  confirmUndoBy(async () => true);
  expect(write(store.file)).toBe('a:1');
});

test('an agreed undo leaves what a colleague has changed while the question stood', async () => {
  const { store, load, edit, colleague, undo, redo } = site('a b');
  await load();
  await edit('a:1');
  await store.flush();
  confirmUndoBy(async () => {
    await colleague('a:1 b:2');
    await colleague('a:1 b:3 c');
    return true;
  });
  expect([await undo(), write(store.file)]).toEqual([true, 'a b:3 c']);
  confirmUndoBy(async () => true);
  expect([await redo(), write(store.file)]).toEqual([true, 'a:1 b:3 c']);
});
